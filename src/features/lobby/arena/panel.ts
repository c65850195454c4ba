/*
 * Lays out the arena: the reward ladder, the line-up, the losses so far and the buttons. setInfo
 * redraws all of it from one run, and isOver gives the panel and its worker the same test for the
 * end, so that button texts and button actions agree.
 */
import { costButton, PackageGrid, richText } from '../../../common';
import { button, markup, Node } from '../../../engine';
import { lineUpSize, type Reply } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import { centred, LadderSection, Strip } from '../blocks';
import { ActiveType } from '../modes';
import { LineUpBox, Losses, lend, lossesToEnd, pickButtonsY, RunPanel } from '../run';

export type Run = Reply<'ACTIVE_ARENA'>;

/**
 * A run ends with one win for each reward or with lossesToEnd defeats. With 12 rewards, the
 * twelfth win ends it. An empty reward list counts as over at once, as 0 wins already reach it.
 */
export const isOver = ({ winnum, failnum, articlelist }: Run) => winnum >= articlelist.length || failnum >= lossesToEnd;

export class ArenaPanel extends RunPanel {
  private readonly rewards = new LadderSection(this.main, { spacing: { side: 60, interval: 200 }, marker: 'always' });
  /**
   * Public so that the worker can listen for a tap on a step.
   */
  readonly ladder = this.rewards.ladder;
  private readonly prizeItem = new PackageGrid(this.rewards, { centerX: 130, y: -20, width: 76, height: 76 });
  private readonly lineUp = new LineUpBox(this.main, 202);
  private readonly chances = new Strip(this.main, { height: 88 });
  private readonly losses = new Losses(this.chances, { x: 30, y: 12 });
  private readonly foot = new Node(this.main, { width: this.width, height: 80 });
  readonly btnChoice = button(this.foot, { look: 'yellow', width: 250, centerX: 0, visible: false });
  /**
   * Skip and start are 230 wide with centres 270 apart, which leaves a gap of 40.
   */
  readonly btnSkip = button(this.foot, { look: 'blue', text: t('放弃'), width: 230, centerX: -135, visible: false });
  readonly btnStart = button(this.foot, { look: 'yellow', text: t('开始竞赛'), width: 230, centerX: 135, visible: false });
  readonly btnReset = costButton(this.picker, {
    look: 'blue',
    text: t('换一批骰子'),
    currency: 'diamond',
    width: 230,
    centerX: -135,
    y: pickButtonsY,
  });

  constructor() {
    super(t('随机竞技场'), ActiveType.arena, { done: t('确定') });
    this.prizeItem.showTip = true;
    this.picker.btnDone.centerX = 135;
    const text = richText('将结束本轮竞赛', lossesToEnd, ColorEnum.COLOR_YELLOW_TEXT);
    markup(this.chances, { look: 'value', text, x: 250, width: 400, height: 84, ...centred, overflow: 'shrink' });
    this.stack([this.rewards, this.lineUp, this.chances, this.foot]);
  }

  setInfo(run: Run, scrolls: boolean): void {
    const { winnum, failnum, dices, articlelist } = run;
    // Exactly one set of buttons shows: skip and start for a running game with a full line-up,
    // otherwise btnChoice, whose text tells an ended run from an unfinished pick.
    const canFight = !isOver(run) && dices.length === lineUpSize;
    this.lineUp.setInfo(dices.map(({ id, level }) => lend({ diceid: id, level })));
    this.losses.setInfo(failnum);
    this.btnChoice.visible = !canFight;
    this.btnChoice.text = t(isOver(run) ? '结束' : '阵容挑选');
    this.btnSkip.visible = this.btnStart.visible = canFight;
    // The reward at index 0 needs 1 win, the next one 2, and so on.
    const steps = articlelist.map((item, i) => ({ needed: i + 1, item }));
    this.ladder.setInfo(steps, winnum, scrolls);
    this.rewards.title = richText('最高奖励', articlelist.length, ColorEnum.COLOR_YELLOW_TEXT);
    // The last reward is the highest. With an empty list the grid keeps what it showed before.
    const top = articlelist.at(-1);
    if (top) this.prizeItem.setInfo(top);
  }
}
