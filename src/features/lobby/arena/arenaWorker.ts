/*
 * Runs the arena from the picking of dice to the end of a run. The state of the run is not stored
 * here but read from the latest ACTIVE_ARENA reply, so the getters and the buttons follow the
 * server. Each pick or reset asks for the next offer, until the line-up is full and the panel
 * leaves its picking state.
 */
import { Alert, addMsg, onAccepted, showAlert } from '../../../common';
import type { Step } from '../../../common/eventWindow';
import { latest, onReply, send } from '../../../model';
import { arenaGivenUp, lineUpSize, type Reply, RewardState } from '../../../protocol';
import { t } from '../../../tables';
import { ActiveType } from '../modes';
import { lend } from '../run';
import { RunGraphWorker } from '../runWorker';
import { type ArenaPanel, isOver, type Run } from './panel';

/** A `status` of the pick that counts as a success. */
const alreadyPicked = 1;

export class ArenaGraphWorker extends RunGraphWorker<ArenaPanel> {
  constructor(panel: ArenaPanel) {
    super('ArenaGraphWorker', panel, ActiveType.arena, 'ACTIVE_ARENA_DICE_SELECT');
    this.onClaim('ACTIVE_ARENA_REWARD_GET');
    onAccepted(this, 'ACTIVE_ARENA_DICE_SELECT_LIST', (reply) => this.showSelect(reply));
    // Status 0 and alreadyPicked both lead on to the next offer, so a repeated pick does not leave
    // the player stuck. Any other status shows the server's message.
    onReply(this, 'ACTIVE_ARENA_DICE_SELECT', ({ status, info }) =>
      status && status !== alreadyPicked ? addMsg(info) : send('ACTIVE_ARENA_DICE_SELECT_LIST'),
    );
    onAccepted(this, 'ACTIVE_ARENA_RESET_DICE', () => send('ACTIVE_ARENA_DICE_SELECT_LIST', undefined, true));
    onAccepted(this, 'ACTIVE_ARENA_END', () => this.close());
    // This button serves two states: it ends a finished run, and otherwise opens the pick for an
    // incomplete line-up.
    panel.btnChoice.on('tap', () => (this.isOver ? this.endGame() : send('ACTIVE_ARENA_DICE_SELECT_LIST')));
    panel.btnSkip.on('tap', () => this.giveUp());
    panel.btnStart.on('tap', () => (this.isOver ? this.endGame() : this.match()));
    panel.btnReset.on('tap', () => this.resetDice());
    panel.ladder.on('.select', (index: number, { item }: Step) => this.pickReward('ACTIVE_ARENA_REWARD_GET', index, item));
  }

  private get run(): Run | undefined {
    return latest('ACTIVE_ARENA');
  }
  /**
   * False as well while no run has arrived.
   */
  private get isOver(): boolean {
    return !!this.run && isOver(this.run);
  }

  protected override showInfo(isFirst: boolean): void {
    if (!this.run) return;
    // The answer to the pick may have been lost.
    if (this.run.dices.length === lineUpSize) this.base.isPicking = false;
    this.base.setInfo(this.run, isFirst);
  }

  private showSelect({ dices, listdiceinfo, randomarenatick }: Reply<'ACTIVE_ARENA_DICE_SELECT_LIST'>): void {
    const { base } = this;
    // With fewer dice than lineUpSize the picker stays and gets the new offer. Once the line-up is
    // full there is nothing to offer, so the worker asks instead.
    base.isPicking = dices.length < lineUpSize;
    if (!base.isPicking) {
      this.ask();
      return;
    }
    base.btnReset.price = randomarenatick;
    base.picker.offer(listdiceinfo.map((die) => lend(die)));
  }

  /** Warns of a reward that ending the run would lose. */
  private hasClaimedAll(): boolean {
    // One reward in the ready state is enough to block the end. Without a run nothing is pending
    // and the check passes.
    const isPending = this.run?.articlelist.some(({ state }) => state === RewardState.ready);
    if (isPending) showAlert(t('竞技场奖励还未领取'));
    return !isPending;
  }

  private endGame(): void {
    if (this.hasClaimedAll()) send('ACTIVE_ARENA_END');
  }

  private giveUp(): void {
    // The type tells the server that the run was given up; endGame sends the same command without
    // it.
    const confirm = () => send('ACTIVE_ARENA_END', { type: arenaGivenUp });
    if (this.hasClaimedAll()) showAlert(t('是否放弃'), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  private resetDice(): void {
    // The price comes from the last offer, the same value that btnReset shows, and is 0 before any
    // offer. The diamonds are checked first, so the question appears only to a player who can pay.
    const price = latest('ACTIVE_ARENA_DICE_SELECT_LIST')?.randomarenatick ?? 0;
    if (!this.hasDiamonds(price)) return;
    const confirm = () => send('ACTIVE_ARENA_RESET_DICE', undefined, true);
    showAlert(t('花费钻石重置所有骰子', [price]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }
}
