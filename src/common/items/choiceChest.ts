/*
 * Builds a panel from a chest's article row: a title, a rule, a grid of rewards and a button. The
 * base class lays everything out and leaves the making of cells to a callback, so one subclass can
 * explain its rewards on a tap while the other selects them. In the choosing panel each tap goes
 * through toggle, which replaces the list of chosen indexes, and then update, which renews the
 * header and the button. The confirm tap closes the panel and hands that list to the caller.
 */
import { type Button, button, grid, type Markup, markup, type Node } from '../../engine';
import { app } from '../../framework';
import { type ArticleEntity, type ArticleVo, DataBase, Locale, parseRewards, t } from '../../tables';
import { addMsg } from '../windows/messages';
import { CloseType, paper, StageClosePanel } from '../windows/windows';
import { selectionCover } from './diceIcons';
import { GiftElement } from './giftPanels';
import type { Item } from './itemCells';
import { chestOnTop } from './treasurePanels';

const top = 116;

/** A chest from which the player picks some of the rewards. */
class ChoiceChestBasePanel<Cell extends GiftElement> extends StageClosePanel {
  readonly cells: Cell[];
  protected readonly header: Markup;
  protected readonly btnConfirm: Button;
  /** How many can be picked. */
  protected readonly maxNum: number;

  /**
   * Calls `cell` while the subclass is still inside super(), so the callback may use `this` only
   * in handlers that run later, as the tap handler does.
   */
  constructor(chest: Item, cell: (parent: Node, item: ArticleEntity, index: number) => Cell) {
    const article = DataBase.getElementById('article', chest.id ?? 0) as ArticleVo;
    super({ closeType: CloseType.button, title: article.name });
    this.titleSp.top = 22;
    // Has to be set before the header, since the rule text reads it. The `type` of the article row
    // serves as the number of picks.
    this.maxNum = article.type;
    chestOnTop(this, article.iconopenUrl);
    paper(this, { y: top, insetX: 30, insetY: top + 165 });
    this.header = markup(this.body, { look: 'paper', size: 26, y: top + 26, width: this.width, align: 'center' });
    this.header.text = this.rule;
    const rows = grid(this.body, { y: top + 78, columns: 4, spaceX: 20, spaceY: 10 });
    this.cells = parseRewards(article.ids).map((item, i) => cell(rows, item, i));
    rows.x = (this.width - rows.width) / 2;
    // The rows start at 116 + 78 = 194, which leaves 200 below them for the button. Rows 330 high
    // make a panel of 724.
    this.height = rows.height + 394;
    this.btnConfirm = button(this.body, { look: 'yellow', width: 200, text: t('确定'), centerX: 0, bottom: 62 });
  }

  protected get rule(): string {
    return Locale.getHtmlString('任选X个奖励', [this.maxNum]) ?? '';
  }
}

/** Tells what can be picked later. */
export class ChoiceChestDescPanel extends ChoiceChestBasePanel<GiftElement> {
  constructor(chest: Item) {
    super(chest, (parent, item) => {
      const cell = new GiftElement(parent);
      cell.setInfo(item);
      cell.showTip = true;
      return cell;
    });
    markup(this.body, { look: 'caption', text: t('礼包领取后，请前往邮箱中开启'), centerX: 0, bottom: 22 });
    this.btnConfirm.on('tap', () => this.closePanel());
  }
}

class ChoiceChestElement extends GiftElement {
  private readonly cover = selectionCover(this, 118, 118);

  get select(): boolean {
    return this.cover.visible;
  }
  set select(value: boolean) {
    this.cover.visible = value;
  }
}

/** The choice itself; `claim` gets the indexes of the chosen rewards, in the order of choice. */
export class ChoiceChestPanel extends ChoiceChestBasePanel<ChoiceChestElement> {
  private chosen: number[] = [];

  constructor(chest: Item, claim?: (chosen: number[]) => void) {
    super(chest, (parent, item, index) => {
      const cell = new ChoiceChestElement(parent);
      cell.setInfo(item);
      cell.on('tap', () => this.toggle(index));
      return cell;
    });
    this.btnConfirm.text = t('领取');
    this.btnConfirm.on('tap', () => {
      this.closePanel();
      claim?.(this.chosen);
    });
    // Cannot move into the base constructor, because `chosen` gets its empty list only after
    // super() returns.
    this.update();
  }

  override openAlert(): void {
    app.popUpManager.addPopUp(this, { destroy: true });
  }

  /**
   * With maxNum 2 and [0, 3] chosen, a tap on 3 leaves [0], and a tap on 5 then gives [0, 5]. A
   * further tap on 1 only brings the message, as a choice has to be taken back first.
   */
  private toggle(index: number): void {
    const { cells, chosen, maxNum } = this;
    const wasChosen = chosen.includes(index);
    if (!wasChosen && chosen.length >= maxNum) {
      addMsg(t('已经选择了X个', [maxNum]));
      return;
    }
    this.chosen = wasChosen ? chosen.filter((one) => one !== index) : [...chosen, index];
    cells[index].select = !wasChosen;
    this.update();
  }

  private update(): void {
    const { chosen, maxNum } = this;
    this.header.text = this.rule + (Locale.getHtmlString('已选奖励', ['#c07a00', chosen.length, maxNum]) ?? '');
    this.btnConfirm.disabled = chosen.length < maxNum;
  }
}
