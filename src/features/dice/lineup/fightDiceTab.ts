/*
 * Lays out the line-up tab: the chosen line-up on top, a bar with counts and buttons, and below it
 * either the scrolling dice lists or the swap view. It sends no requests; taps and drops leave as
 * events, and its owner answers by calling setGroup, setInfo, setDices and changeMode. The field
 * changeDice tells which of the two lower views is on, and changeMode keeps it in step with them.
 */
import { CellGrid, DiceCard, type FormationDice, formationDiceSize, LineTitle, tray } from '../../../common';
import { button, label, markup, Node, type Point, picture, scroll } from '../../../engine';
import { app } from '../../../framework';
import type { DiceEntity, DiceGroup, DiceList } from '../../../model';
import { ColorEnum, Locale, t } from '../../../tables';
import { makeDraggable } from '../makeDraggable';
import { DiceElement, UnActiveDice } from './cells';
import { FormationPanel } from './formationPanel';
import { DiceSortView } from './sortView';

const sectionGap = 20;
const titleHeight = 56;
const listTop = 396;
const gridOptions = { cell: formationDiceSize, columns: 4, x: 33, spaceX: 10, spaceY: 10 };

/**
 * The player's line-ups and dice. Emits '.formation.dice.select', '.normal.dice.select' and '.dice.check' with the die tapped,
 * and '.replace' with the die of the line-up that is replaced.
 */
export class FightDiceTabContainer extends Node {
  readonly formation = new FormationPanel(this, { centerX: 0, y: 8 });
  readonly hbox = this.formation.hbox;
  private readonly mylabel = new Node(this, { x: 15, y: 330, width: 690, height: 62 });
  private readonly getTxt;
  private readonly critTxt;
  readonly btnCrit;
  readonly btnSort;
  /** Opens the exchange mall; not offered at present. */
  readonly btnExchange;
  /**
   * Has no parent until showCritDes puts it on the effect layer, so it is drawn outside this tab.
   */
  readonly critdesbg = picture(null, { src: 'scene/sabog_icon.png', touchable: false });

  /**
   * Field initialisers run after super, so width and height are already set here.
   */
  readonly panel = scroll(this, { y: listTop, width: this.width, height: this.height - listTop });
  readonly mydiceBox = new CellGrid<DiceEntity, DiceElement>(this.panel.content, {
    ...gridOptions,
    y: 8,
    make: (parent) => new DiceElement(parent),
  });
  private readonly missing = new Node(this.panel.content, { width: this.width });
  private readonly undiceBox = new CellGrid<DiceEntity, UnActiveDice>(this.missing, {
    ...gridOptions,
    y: titleHeight,
    make: (parent) => new UnActiveDice(parent),
  });

  private readonly exchangeSp = new Node(this, { y: listTop, width: this.width, visible: false });
  readonly changeIcon = new DiceCard(this.exchangeSp, { x: (this.width - formationDiceSize.width) / 2, y: 190 });
  readonly btnCancel = button(this.exchangeSp, { look: 'blue', text: t('取消'), centerX: 0, y: 390 });
  readonly sortView = new DiceSortView(this, { right: 18, y: 390, visible: false });
  /** The owned die chosen in swap mode. */
  changeDice: DiceEntity | undefined;

  constructor(width: number, height: number) {
    super(null, { width, height });
    const { mylabel, exchangeSp } = this;
    tray(this, mylabel.y, height);
    picture(mylabel, { src: 'hall/top_bg.png', slice: '20,20,25,20', width: 690, height: 62 });
    label(mylabel, { look: 'tab', text: t('我的骰子'), x: 20, y: 4 });
    this.getTxt = markup(mylabel, { look: 'small', x: 20, y: 34 });
    this.critTxt = label(mylabel, { look: 'caption', x: 190, height: 58, valign: 'middle' });
    this.btnCrit = button(mylabel, { skin: 'library/btn_help.png', centerY: -2, scale: 0.8 });
    this.btnSort = button(mylabel, { look: 'blue-small', text: t('排序'), right: 16, centerY: -2 });
    this.btnExchange = button(mylabel, { skin: 'diceres/btnexchange.png', right: 146, centerY: -2, visible: false });
    label(exchangeSp, { look: 'heading', text: t('选择要替换掉的骰子'), y: 120, width, align: 'center' });
    picture(exchangeSp, { src: 'diceres/full_arrow_b.png', centerX: 0, y: 40 });
    new LineTitle(this.missing, { title: t('未获得'), width });
    this.formation.on('.formation.dice.select', (die?: DiceEntity) => this.emit('.formation.dice.select', die));
    this.mydiceBox.on('pick', (die: DiceEntity) => this.emit('.normal.dice.select', die));
    this.undiceBox.on('pick', (die: DiceEntity) => this.emit('.dice.check', die));
    // Dropping the die on a slot has the same result as tapping that slot in swap mode; a drop
    // elsewhere emits no replacement.
    makeDraggable(this.changeIcon, {
      onHold: (isHeld) => this.emit('.stop.move.scene', isHeld),
      onDrop: (point) => {
        const slot = this.testPoint(point);
        if (slot) this.emit('.replace', slot.vo);
      },
    });
  }

  get myDiceList(): DiceElement[] {
    return this.mydiceBox.cells;
  }

  setGroup(group: DiceGroup): void {
    this.formation.setGroup(group);
  }

  setInfo({ diceList, totalNum, criticalstrike }: DiceList): void {
    const owned = [ColorEnum.COLOR_GREEN_TEXT, diceList.length, totalNum];
    this.getTxt.text = Locale.getHtmlString('已获得x', owned) ?? '';
    this.critTxt.text = t('暴击伤害x', [criticalstrike / 10]);
    // Runs after the text is set, because the button follows its width: at x 190, with a text 150
    // wide and a pivot of 20, it goes to 190 + 150 + 10 + 20 = 370.
    this.btnCrit.x = this.critTxt.x + this.critTxt.textWidth + 10 + this.btnCrit.pivotX;
  }

  /**
   * The owned grid is filled first, as its height decides where the missing section starts. With
   * the grid at y 8 and 500 high, the section begins at 8 + 500 + 20 = 528.
   */
  setDices(owned: DiceEntity[], missing: DiceEntity[]): void {
    this.mydiceBox.show(owned);
    this.undiceBox.show(missing);
    this.missing.visible = missing.length > 0;
    this.missing.y = this.mydiceBox.y + this.mydiceBox.height + sectionGap;
    // Set by hand so that the title and the bottom gap count: a grid of 200 gives 56 + 200 + 20 =
    // 276.
    this.missing.height = titleHeight + this.undiceBox.height + sectionGap;
  }

  /** Enters swap mode with a die; without one, leaves it. */
  changeMode(die?: DiceEntity): void {
    // The die, the two views and the wobble change together here; setting changeDice alone would
    // leave the screen in the other mode.
    this.changeDice = die;
    this.panel.visible = !die;
    this.exchangeSp.visible = !!die;
    this.formation.isSwapping = !!die;
    if (die) this.changeIcon.show(die);
  }

  testPoint({ x, y }: Point): FormationDice | undefined {
    return this.formation.slots.find((slot) => slot.hits(x, y));
  }

  showCritDes(): void {
    const { critdesbg, btnCrit } = this;
    // The middle of the button's lower edge goes through stage coordinates into those of the
    // effect layer, because the tip hangs there and not in this tab.
    const tip = btnCrit.toStage(btnCrit.width / 2, btnCrit.height);
    const { x, y } = app.effectLayer.fromStage(tip.x, tip.y);
    app.effectLayer.add(critdesbg);
    // Centred under that point: with x 300 and a tip 200 wide, it starts at 200.
    critdesbg.position.set(x - critdesbg.width / 2, y + 4);
  }

  hideCritDes(): void {
    this.critdesbg.remove();
  }
}
