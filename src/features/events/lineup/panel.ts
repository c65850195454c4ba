/*
 * Draws the line-up window with its reward steps and dice, and the alert that lists where each die
 * comes from. Data enters through setInfo, which turns the reply into list entries and rebuilds
 * the row of dice, while setTime can refresh the clock alone. Presses leave as the '.click' event
 * or through a callback given to the alert, so sending requests and opening other windows is left
 * to the worker.
 */
import { CloseType, coarseTimeLeft, comboValue, DiceIcon, ItemGrid, richText, StageClosePanel } from '../../../common';
import { ActivityRow, claimButton, disabledButton, type RowView, showButton, yellowButton } from '../../../common/eventWindow';
import { button, label, list, markup, Node, picture, type Row, row } from '../../../engine';
import { diceList } from '../../../model';
import type { Message } from '../../../protocol';
import { AppConfig, ColorEnum, DataBase, Locale, t } from '../../../tables';
import type { NoviceCombinationInfo } from './model';

export type Step = Message<'ActivationDice'>;
export type Source = Message<'RecommendedDice'>;
type Combo = NoviceCombinationInfo['combo'];

/** A step of the line-up. The last one shows the `combo` that all five dice make. */
interface Entry {
  step: Step;
  isLast: boolean;
  combo: Combo;
}

const width = 612;
const { COLOR_YELLOW_TEXT: yellow, COLOR_RED_TEXT: red } = ColorEnum;

/**
 * Only the last step has a text without a count, as it asks for the full set; the others put
 * `hasnum` into the text in red.
 */
const viewOf = ({ step: { hasnum, rewards, status }, isLast }: Entry): RowView => ({
  state: status,
  text: isLast ? richText('全部获取激活', [], yellow) : richText('任意获得x个骰子', hasnum, red),
  rewards,
  button: claimButton(status, yellowButton('未获取')),
  isGrand: isLast,
});

/** A reward for owning some of the dice. The last one also shows what all five do together. */
class NoviceCombinationElement extends ActivityRow<Entry> {
  /**
   * Not touchable, so that a tap on this decoration still reaches the row below it. Field
   * initialisers run after the base constructor, so `face` exists by then.
   */
  private readonly combo = new Node(this.face, { touchable: false });
  private readonly nameIcon;
  private readonly valueTxt;

  constructor(parent: Node, press: (entry: Entry, index: number) => void) {
    super(parent, { width, arrangement: 'titled', view: viewOf, press });
    picture(this.combo, { src: 'novicecombination/light.png', x: width - 110, y: -14 });
    this.nameIcon = picture(this.combo, { y: 8, width: 160, height: 40, fit: 'inside' });
    this.valueTxt = markup(this.combo, { look: 'small', y: 6, height: 44, align: 'right', valign: 'middle', overflow: 'shrink' });
  }

  override show(entry: Entry, index: number): void {
    super.show(entry, index);
    const { combo, isLast } = entry;
    // Set before the early return, so a row that is shown again with another entry does not keep
    // an old combo on screen. When it returns early, the old icon and text stay in place but are
    // hidden.
    this.combo.visible = isLast && !!combo;
    if (!combo) return;
    const { group, skill } = combo;
    this.nameIcon.src = skill.nameIcon;
    // Laid out from left to right, which needs the text that super.show has set. With the text at
    // 20 and 200 wide, the icon starts at 225, the value at 225 + 160 + 5 = 390, and the value
    // gets 612 - 390 - 16 = 206 of width.
    this.nameIcon.x = this.text.x + this.text.textWidth + 5;
    this.valueTxt.x = this.nameIcon.x + this.nameIcon.width + 5;
    this.valueTxt.width = width - this.valueTxt.x - 16;
    this.valueTxt.text = Locale.getHtmlString('组合技的数值', [group.describe, yellow, comboValue(skill, group)]) ?? '';
  }
}

/** Emits '.click' with a step and its index. */
export class NoviceCombinationPanel extends StageClosePanel {
  private readonly strip = picture(this.body, { src: 'novicecombination/shouji_dj.png', centerX: 0, y: 340 });
  private readonly dice = row(this.strip, { centerX: 0, y: 14, space: 30 });
  private readonly hint = picture(this.body, { src: 'novicecombination/shouji_content_4.png', centerX: 0, y: 466 });
  readonly contentbtn = button(this.hint, { look: 'blue-small', text: t('获取途径'), width: 150, right: 8, centerY: 0 });
  private readonly steps;
  private readonly timeTxt = label(this.body, { look: 'caption', width: 680, bottom: 22, height: 28, align: 'center' });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}shouji_bg.png`, closeType: CloseType.both });
    picture(this.body, { src: 'novicecombination/banner.png', centerX: 0, y: 238 });
    const text = t('单体爆发、群攻输出、升点补给、伤害加深');
    label(this.hint, { look: 'small', text, x: 16, width: 430, height: 56, valign: 'middle', overflow: 'shrink' });
    // Listeners get the bare step and its position in the list, not the entry; the worker sends
    // that position as the id of the claim.
    const make = (parent: Node) => new NoviceCombinationElement(parent, ({ step }, index) => this.emit('.click', step, index));
    this.steps = list<Entry>(this.body, { x: 34, y: 534, width, height: 504, space: 8, row: make });
  }

  setInfo(event: NoviceCombinationInfo): void {
    const { dicellist, combo } = event;
    // The last step is known by its position alone, so the list must arrive in display order. With
    // four steps, index 3 is the last. An empty list gives no entries and so no combo.
    this.steps.items = dicellist.map((step, index) => ({ step, combo, isLast: index === dicellist.length - 1 }));
    // The cells are made anew on each call; without the clear, a second reply would add its dice
    // after the old ones.
    this.dice.clear();
    for (const { diceid } of event.dice) {
      const cell = new Node(this.dice, { width: 84, height: 92 });
      const die = diceList.getDiceAlways(diceid);
      const icon = new DiceIcon(cell, { x: 7, width: 70, height: 70 });
      icon.setInfo(die);
      icon.levelBg.visible = icon.typeImg.visible = false;
      // A die without an entry counts as inactive: its icon turns grey here and its name below
      // becomes empty.
      icon.dice.grey = !die?.active;
      icon.showTip = true;
      const name = die?.dice?.article?.name ?? '';
      label(cell, { look: 'small', text: name, x: -10, y: 70, width: 104, align: 'center', overflow: 'shrink' });
    }
    this.setTime(event);
  }

  /**
   * Changes just the text, so the countdown can call it often without rebuilding the steps and
   * dice.
   */
  setTime({ enttime }: NoviceCombinationInfo): void {
    this.timeTxt.text = t('活动倒计时x', [coarseTimeLeft(enttime)]);
  }
}

/** Picture names, indexed by `DieSource`. */
const sourcePictures = ['guiche', 'shensheng', 'zhanqi', 'jiping', 'moxing'];
/** The `type` of a die that the player has. */
const owned = 1;

class NoviceCombinationAlertElement extends Node implements Row<Source> {
  private readonly ground = picture(this, { src: 'library/task_open.png', slice: '24,24,24,24', width: 608, height: 152 });
  private readonly strip = picture(this.ground, {
    src: 'library/jiemian8.png',
    slice: '12,12,12,12',
    x: 6,
    y: 6,
    width: 596,
    height: 48,
  });
  private readonly sourceImg = picture(this.strip, { x: 4, y: 2 });
  private readonly die = new ItemGrid(this, { x: 16, y: 58, width: 80, height: 80 });
  private readonly sourceTxt = label(this, {
    look: 'amount',
    x: 110,
    y: 58,
    width: 310,
    height: 80,
    valign: 'middle',
    wrap: true,
  });
  private readonly btn = button(this, { look: 'yellow-small', right: 18, y: 70, width: 150, height: 56 });
  /**
   * Unset until the first show; the tap handler relies on it.
   */
  private source!: Source;

  constructor(parent: Node, press: (source: Source) => void) {
    super(parent, { width: 608, height: 152 });
    this.die.showTip = true;
    // Reads `source` at the moment of the tap, so one handler made here serves whichever source
    // was shown last.
    this.btn.on('tap', () => press(this.source));
  }

  show(source: Source): void {
    const { diceid, getid, getname, type } = source;
    this.source = source;
    // The check keeps a `getid` beyond the table from asking for a picture named after
    // 'undefined'; such a row has no source picture.
    this.sourceImg.src = sourcePictures[getid] ? `novicecombination/tz_${sourcePictures[getid]}.png` : '';
    // The grid wants the id of an article, not of a die, so the die's record is looked up first.
    // An unknown die leaves the id undefined.
    this.die.setInfo({ id: DataBase.getElementById('dice', diceid)?.articleid });
    // A die that the player lacks is dimmed, and its button below offers the way to get it instead
    // of stating that it is owned.
    this.die.alpha = type === owned ? 1 : 0.6;
    this.sourceTxt.text = getname;
    showButton(this.btn, type === owned ? disabledButton('已获取') : yellowButton('前往获取'));
  }
}

/** Where to get each die of the line-up. */
export class NoviceCombinationAlert extends StageClosePanel {
  constructor(dice: Source[], choose: (source: Source) => void) {
    super({ height: 900, closeType: CloseType.shade, title: t('获取途径') });
    // The choice is handled first and the alert closes afterwards, so each choice ends with the
    // alert gone, even when the source leads nowhere.
    const press = (source: Source) => {
      choose(source);
      this.closePanel();
    };
    const make = (parent: Node) => new NoviceCombinationAlertElement(parent, press);
    // The rows are filled once from the list given here. Later replies do not reach an open alert;
    // the worker makes a new one for each opening.
    list<Source>(this.body, { x: 24, y: 76, width: 608, height: 796, space: 8, row: make, items: dice });
  }
}
