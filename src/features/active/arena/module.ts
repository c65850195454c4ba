/*
 * Runs the random arena, from picking five lent dice through the matches to the end of the run.
 * The controller keeps no copy of the run: it reads the latest `ACTIVE_ARENA` reply and hands it
 * to the panel. Picking goes through the list reply, which either opens the picker or, once the
 * line-up is complete, asks for the run again. Ending or giving up is held back while a reward
 * waits to be claimed, and the screen closes only on the server's answer.
 */
import { Alert, addMsg, costButton, hear, PackageGrid, rich, showAlert } from '../../../common';
import type { Step } from '../../../common/activity';
import { button, markup, Node } from '../../../engine';
import { latest, onReply, send } from '../../../model';
import { type Reply, RewardState } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import { centred, LadderSection, Strip } from '../blocks';
import { ModeModule } from '../frame';
import { ActiveType } from '../modes';
import { LineUpBox, Losses, lent, lossesToEnd, RunPanel } from '../run';
import { RunGraphWorker } from '../runGraphWorker';

type Run = Reply<'ACTIVE_ARENA'>;

/**
 * Decides both when the picker closes and when a run may be fought.
 */
const lineUpSize = 5;
/** A status of the pick that goes on like a success. */
const alreadyPicked = 1;
const givingUp = 1;

/**
 * There is one reward per win, so the run is complete when the wins reach the number of rewards:
 * with 12 rewards, at the 12th win. It also ends at `lossesToEnd` losses, whichever comes first.
 * An empty reward list counts as over at once.
 */
const isOver = ({ winnum, failnum, articlelist }: Run) => winnum >= articlelist.length || failnum >= lossesToEnd;

class ArenaPanel extends RunPanel {
  private readonly rewards = new LadderSection(this.main, { shape: { side: 60, interval: 200 }, marker: 'always' });
  readonly ladder = this.rewards.ladder;
  private readonly prizeItem = new PackageGrid(this.rewards, { centerX: 130, y: -20, width: 76, height: 76 });
  private readonly lineUp = new LineUpBox(this.main, 202);
  private readonly chances = new Strip(this.main, { height: 88 });
  private readonly losses = new Losses(this.chances, { x: 30, y: 12 });
  private readonly foot = new Node(this.main, { width: this.width, height: 80 });
  readonly btnChoice = button(this.foot, { look: 'yellow', width: 250, centerX: 0, visible: false });
  readonly btnSkip = button(this.foot, { look: 'blue', text: t('放弃'), width: 230, centerX: -135, visible: false });
  readonly btnStart = button(this.foot, { look: 'yellow', text: t('开始竞赛'), width: 230, centerX: 135, visible: false });
  /**
   * Belongs to the picker, not to `main`, and shares its bottom row with the picker's own button,
   * which the constructor moves to the right.
   */
  readonly btnReset = costButton(this.picker, {
    look: 'blue',
    text: t('换一批'),
    currency: 'diamond',
    width: 230,
    centerX: -135,
    bottom: 12,
  });

  constructor() {
    super(t('随机竞技场'), ActiveType.arena, { done: t('确定') });
    this.prizeItem.showTip = true;
    this.picker.btnDone.centerX = 135;
    const text = rich('将结束本轮竞赛', lossesToEnd, ColorEnum.COLOR_YELLOW_TEXT);
    markup(this.chances, { look: 'value', text, x: 250, width: 400, height: 84, ...centred, overflow: 'shrink' });
    this.stack([this.rewards, this.lineUp, this.chances, this.foot]);
  }

  setInfo(run: Run, scrolls: boolean): void {
    const { winnum, failnum, dices, articlelist } = run;
    // Exactly one of two states shows: the choice button alone, or the pair to give up and start.
    // The choice button serves for both an incomplete line-up and a finished run, and its text
    // tells which.
    const canFight = !isOver(run) && dices.length === lineUpSize;
    this.lineUp.setInfo(dices.map(({ id, level }) => lent(id, level)));
    this.losses.setInfo(failnum);
    this.btnChoice.visible = !canFight;
    this.btnChoice.text = t(isOver(run) ? '结束' : '阵容挑选');
    this.btnSkip.visible = this.btnStart.visible = canFight;
    // The position gives the wins needed: the item at index 0 needs one win, the one at index 4
    // needs five.
    const steps = articlelist.map((item, i) => ({ needed: i + 1, item }));
    this.ladder.setInfo(steps, winnum, scrolls);
    this.rewards.title = rich('最高奖励', articlelist.length, ColorEnum.COLOR_YELLOW_TEXT);
    const top = articlelist.at(-1);
    if (top) this.prizeItem.setInfo(top);
  }
}

class ArenaGraphWorker extends RunGraphWorker<ArenaPanel> {
  constructor(panel: ArenaPanel) {
    super('ArenaGraphWorker', panel, ActiveType.arena, 'ACTIVE_ARENA_DICE_SELECT');
    this.onClaim('ACTIVE_ARENA_REWARD_GET');
    hear(this, 'ACTIVE_ARENA_DICE_SELECT_LIST', (reply) => this.showSelect(reply));
    // Status 0 and `alreadyPicked` both go on to the list, whose reply shows whether the line-up
    // is complete. Any other status only shows the server's message and leaves the picker as it
    // is.
    onReply(this, 'ACTIVE_ARENA_DICE_SELECT', ({ status, info }) =>
      status && status !== alreadyPicked ? addMsg(info) : send('ACTIVE_ARENA_DICE_SELECT_LIST'),
    );
    // The reset reply is not used for the new dice; they come with the list requested here.
    hear(this, 'ACTIVE_ARENA_RESET_DICE', () => send('ACTIVE_ARENA_DICE_SELECT_LIST'));
    hear(this, 'ACTIVE_ARENA_END', () => this.close());
    // The same button ends a finished run or opens the picking, in step with the text that
    // `setInfo` gave it.
    panel.btnChoice.on('tap', () => (this.isOver ? this.endGame() : send('ACTIVE_ARENA_DICE_SELECT_LIST')));
    panel.btnSkip.on('tap', () => this.giveUp());
    panel.btnStart.on('tap', () => (this.isOver ? this.endGame() : this.match()));
    panel.btnReset.on('tap', () => this.resetDice());
    panel.ladder.on('.select', (index: number, { item }: Step) => this.claimOrExplain('ACTIVE_ARENA_REWARD_GET', index, item));
  }

  private get run(): Run | undefined {
    return latest('ACTIVE_ARENA');
  }
  private get isOver(): boolean {
    return !!this.run && isOver(this.run);
  }

  protected override showInfo(isFirst: boolean): void {
    if (this.run) this.base.setInfo(this.run, isFirst);
  }

  private showSelect({ dices, listdiceinfo, randomarenatick }: Reply<'ACTIVE_ARENA_DICE_SELECT_LIST'>): void {
    const { base } = this;
    // Fewer than five dice keep the picker open. With five, the run is asked for anew, and its
    // info redraws the screen with the new line-up.
    base.isPicking = dices.length < lineUpSize;
    if (!base.isPicking) {
      this.ask();
      return;
    }
    base.btnReset.price = randomarenatick;
    base.picker.offer(listdiceinfo.map(({ diceid, level }) => lent(diceid, level)));
  }

  /** Says so where a reward would be lost with the run. */
  private hasClaimedAll(): boolean {
    // Without a run nothing can be pending, so the check passes.
    const isPending = this.run?.articlelist.some(({ state }) => state === RewardState.ready);
    if (isPending) showAlert(t('竞技场奖励还未领取'));
    return !isPending;
  }

  private endGame(): void {
    if (this.hasClaimedAll()) send('ACTIVE_ARENA_END');
  }

  private giveUp(): void {
    // The type tells the server that the run is given up; `endGame` sends the same command without
    // it.
    const confirm = () => send('ACTIVE_ARENA_END', { type: givingUp });
    if (this.hasClaimedAll()) showAlert(t('是否放弃'), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  private resetDice(): void {
    // The price is the one from the latest list reply, the same that the button shows. Too few
    // diamonds stop here, before the question is asked.
    const price = latest('ACTIVE_ARENA_DICE_SELECT_LIST')?.randomarenatick ?? 0;
    if (!this.hasDiamonds(price)) return;
    const confirm = () => send('ACTIVE_ARENA_RESET_DICE');
    showAlert(t('花费钻石重置所有骰子', [price]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }
}

export default class ArenaModule extends ModeModule {
  override readonly graphWorkers = [new ArenaGraphWorker(new ArenaPanel())] as const;
}
