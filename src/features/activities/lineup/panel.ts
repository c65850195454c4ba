/*
 * Shows a line-up of dice that belong together, with rewards for owning more and more of them and
 * the time that is left. `setInfo` keeps the event, fills the list of steps and rebuilds the row
 * of dice, then sets the clock, which `setTime` can also do alone. A second window lists where
 * each die is to be had and closes once a source is chosen. Neither window sends anything: steps
 * leave as '.click', and sources go to the function that the caller passes in.
 */
import { CloseType, changeSecondToDateString1, comboValue, DiceIcon, rich, StageClosePanel } from '../../../common';
import { ActivityRow, buttonOf, type RowView, word } from '../../../common/activity';
import { button, type List, label, list, Node, picture, row } from '../../../engine';
import { diceList } from '../../../model';
import type { Message } from '../../../protocol';
import { AppConfig, ColorEnum, DataBase, Locale, t } from '../../../tables';
import type { NoviceCombinationInfo } from './model';

export type Step = Message<'ActivationDice'>;
export type Source = Message<'RecommendedDice'>;

const width = 612;
/**
 * The value of `type` that marks a die as owned, for the dice in the row as well as for the
 * sources.
 */
const owned = 1;

/** A reward for owning some of the dice. The last one tells what all five together do. */
function stepView({ hasnum, rewards, status }: Step, combo: NoviceCombinationInfo['skill']): RowView {
  const view = { state: status, rewards, button: buttonOf(status, word('未获取')) };
  const yellow = ColorEnum.COLOR_YELLOW_TEXT;
  if (!combo) return { ...view, text: rich('任意获得x个骰子', hasnum, yellow) };
  const { group, skill } = combo;
  const note = Locale.getHtmlString('组合技的数值', [group.describe, yellow, comboValue(skill, group)]);
  return { ...view, name: skill.name, text: rich('全部获取激活', '', yellow), note, isGrand: true };
}

/** Emits '.click' with a step and its index. */
export class NoviceCombinationPanel extends StageClosePanel {
  /**
   * Kept because the rows are drawn by a function that gets just the step, while the last row also
   * needs the skill.
   */
  private event: NoviceCombinationInfo | undefined;
  private readonly strip = picture(this.body, { src: 'novicecombination/shouji_dj.png', centerX: 0, y: 340 });
  private readonly dice = row(this.strip, { y: 14, space: 30 });
  private readonly hint = picture(this.body, { src: 'novicecombination/shouji_content_4.png', centerX: 0, y: 466 });
  readonly contentbtn = button(this.hint, { look: 'blue-small', text: t('获取途径'), width: 150, right: 8, centerY: 0 });
  private readonly steps: List<Step>;
  private readonly timeTxt = label(this.body, { look: 'caption', width: 680, bottom: 22, height: 28, align: 'center' });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}shouji_bg.png`, closeType: CloseType.both });
    picture(this.body, { src: 'novicecombination/banner.png', centerX: 0, y: 238 });
    const text = t('单体爆发、群攻输出、升点补给、伤害加深');
    label(this.hint, { look: 'small', text, x: 16, width: 430, height: 56, valign: 'middle', wrap: true, overflow: 'shrink' });
    const press = (step: Step, index: number) => this.emit('.click', step, index);
    // Reads `this.steps`, which is assigned further down. This works because the list is made
    // without items, so no row is drawn before the constructor has set the field.
    const isLast = (index: number) => index === this.steps.items.length - 1;
    const view = (step: Step, index: number): RowView => stepView(step, isLast(index) ? this.event?.skill : undefined);
    const make = (parent: Node) => new ActivityRow(parent, { width, view, press });
    this.steps = list<Step>(this.body, { x: 34, y: 534, width, height: 504, space: 8, row: make });
  }

  setInfo(event: NoviceCombinationInfo): void {
    // Has to come before the items are set, as drawing the last row reads the skill from it.
    this.event = event;
    this.steps.items = event.dicellist;
    // The dice are made anew each time, so a second call would otherwise add them again behind the
    // first ones.
    this.dice.clear();
    for (const { diceid, type } of event.dice) {
      const cell = new Node(this.dice, { width: 84, height: 92 });
      // Dice the player does not own are listed as well, so the lookup may not be limited to his
      // own.
      const die = diceList.getDiceAlways(diceid);
      const icon = new DiceIcon(cell, { x: 7, width: 70, height: 70 });
      icon.setInfo(die);
      // Done after `setInfo` of the icon, so that filling it cannot bring the level and the type
      // back. Here they would just distract from whether the die is owned.
      icon.levelBg.visible = icon.typeImg.visible = false;
      icon.dice.grey = type !== owned;
      icon.showTip = true;
      const name = die?.dice?.article?.name ?? '';
      label(cell, { look: 'small', text: name, x: -10, y: 70, width: 104, align: 'center', overflow: 'shrink' });
    }
    // Centred by hand once all cells are in, since the width depends on their number. Five cells
    // of 84 with gaps of 30 make 540, so x becomes (612 - 540) / 2 = 36.
    this.dice.x = (width - this.dice.width) / 2;
    this.setTime(event);
  }

  setTime({ enttime }: NoviceCombinationInfo): void {
    // `enttime` is in milliseconds and is cut to whole seconds: 90500 gives 90. After the end it
    // stays at 0 instead of counting below it.
    this.timeTxt.text = t('活动倒计时x', [changeSecondToDateString1(Math.max(0, Math.floor(enttime / 1000)))]);
  }
}

/**
 * A die that is missing from the table still gets its row, with an empty name and no reward. The
 * button depends on `type` alone: a word for an owned die, a way to the source for the others.
 */
const sourceView = ({ diceid, getname, type }: Source): RowView => {
  const article = DataBase.getElementById('dice', diceid)?.article;
  return {
    text: article?.name ?? '',
    note: getname,
    rewards: article ? [{ id: article.id, num: 1 }] : [],
    button: type === owned ? word('已获取') : { text: '前往获取', look: 'blue-small' },
  };
};

/** Where each die of the line-up is to be had. */
export class NoviceCombinationAlert extends StageClosePanel {
  constructor(dice: Source[], choose: (source: Source) => void) {
    super({ height: 730, closeType: CloseType.both, title: t('获取途径') });
    // The choice is passed on first, and the window closes after it, whatever the source is.
    const press = (source: Source) => {
      choose(source);
      this.closePanel();
    };
    const make = (parent: Node) => new ActivityRow(parent, { view: sourceView, press });
    // The sources are given once, at the construction, so a changed line-up needs a new window.
    list<Source>(this.body, { x: 24, y: 76, width: 608, height: 626, space: 8, row: make, items: dice });
  }
}
