/*
 * Drives the royale page: taps and view events become requests, and replies become messages,
 * dialogs or a redrawn panel. A refresh asks for the info every five seconds, while a heartbeat
 * repeats each second as long as the player searches. Both run on timers owned by this worker, so
 * leaving the page or ending a battle clears them together. The stopCount flag, set by the
 * heartbeat, holds back clocks and watch requests during a search or a battle.
 */
import { addMsg, CloseType, currencyEnough, enterWatching, onAccepted } from '../../../common';
import { openPrizes, type Prize } from '../../../common/eventWindow';
import { timers } from '../../../engine';
import { onReply, send, userInfo } from '../../../model';
import { type Message, RoyaleBeat, RoyalePhase, RoyaleStanding } from '../../../protocol';
import { t } from '../../../tables';
import { ActiveType } from '../modes';
import { ModeGraphWorker } from '../modeWorker';
import { RoyaleRankPanel } from '../rankings/modeRankings';
import { RoyaleResultPanel, RoyaleWatchFightPanel } from './dialogs';
import { royaleInfo as info } from './info';
import type { RoyalePanel } from './panel';

type Watching = Message<'Watching'>;

const infoInterval = 5000;
const heartbeat = 1000;
const watchedAtOnce = 3;
/**
 * The view's regular question sends periodic, and a tap on the watch button sends whole.
 */
const WatchRequest = { periodic: 0, whole: 1 } as const;

export class RoyaleGraphWorker extends ModeGraphWorker<RoyalePanel> {
  /** Stops countdowns and watch lists from the search for an opponent to the end of the battle. */
  private stopCount = false;
  /**
   * Set after a log-in and cleared by the next showInfo, so the result dialog opens at most once
   * for each log-in.
   */
  private hasFought = false;
  /** Whether the player wants to see all battles. */
  private wantsList = false;

  constructor(panel: RoyalePanel) {
    super('RoyaleGraphWorker', panel, ActiveType.royale, { anyLogInCounts: true });
    this.onCountdown(
      () => this.isLate,
      () => this.stopCount || panel.view?.showTime(info),
    );
    // The info is asked for again after a refusal too, so the panel shows the current state either
    // way.
    onReply(this, 'ROYALE_SIGN', ({ status, info: refusal }) => {
      if (status) addMsg(refusal);
      this.ask();
    });
    onAccepted(this, 'ROYALE_RANK_REWARD', ({ rewardlist }) => {
      // The last row stands for all other places, in the server's own words.
      const rankText = ({ rank }: Prize, index: number) => (index === rewardlist.length - 1 ? rank : t('第x名', [rank]));
      openPrizes(rewardlist, { title: t('本届奖励说明'), closeType: CloseType.button, rankText, asAmounts: true });
    });
    onAccepted(this, 'ROYALE_RANK_INFO', (reply) => new RoyaleRankPanel(reply).openAlone());
    onReply(this, 'ROYALE_WATCHING_INFO', ({ wat }) => this.showWatch(wat));
    this.on('.start.royale.match', () => this.beatHeart(RoyaleBeat.searching));
    this.on('.cancel.royale.match', () => this.beatHeart(RoyaleBeat.cancelled));
    this.on('.royale.game.start', () => this.beatHeart(RoyaleBeat.fighting));
    this.on('.royale.game.end', () => this.beatHeart(RoyaleBeat.finished));
    this.on('.watch.fight.end', () => this.refreshSituation());
    this.on('.unselect.active', () => this.pause());
    panel.btnSign.on('tap', () => this.confirm());
    panel.btnConfirm.on('tap', () => this.confirm());
    panel.btnRank.on('tap', () => send('ROYALE_RANK_INFO'));
    panel.btnReward.on('tap', () => send('ROYALE_RANK_REWARD'));
    panel.on('.royale.open.state.situation', () => this.onChangeSituation());
    panel.on('.royale.watch.click', () => {
      // Both kinds of watch request are answered through showWatch, so this flag is what tells it
      // to open the dialog.
      this.wantsList = true;
      send('ROYALE_WATCHING_INFO', { type: WatchRequest.whole });
    });
    panel.on('.royale.watch.cell.click', (battle: Watching) => enterWatching(battle));
  }

  protected override showInfo(): void {
    this.base.setInfo();
    if (this.hasFought && info.gameover !== RoyaleStanding.fighting) {
      new RoyaleResultPanel(info.gameover === RoyaleStanding.won).openAlert();
    }
    this.hasFought = false;
    timers.once(infoInterval, this, this.refreshPanel);
  }

  /** Keeps asking even if replies are refused or lost; an accepted one restarts the wait. */
  private refreshPanel(): void {
    timers.once(infoInterval, this, this.refreshPanel);
    this.ask();
  }

  /**
   * Before and after the game remainingtime decides; while it runs, cdtime decides, and only for a
   * player who is still fighting. A knocked-out player with cdtime 0 is therefore not late, but a
   * sign-up phase with remainingtime 0 is.
   */
  private get isLate(): boolean {
    if (this.stopCount) return false;
    if (info.state !== RoyalePhase.running) return info.remainingtime <= 0;
    return info.gameover === RoyaleStanding.fighting && info.cdtime <= 0;
  }

  /**
   * Both buttons end here, and the order of the tests picks the message. A player who has signed
   * up is told to wait even when the royale is full, because issignup is tested before the head
   * count; with 100 of 100 places taken, only a newcomer reads that it is full.
   */
  private confirm(): void {
    const { state, issignup, nowpeople, totalpeople, gameover } = info;
    if (state === RoyalePhase.running) {
      if (!issignup) addMsg(t('本届游戏未报名'));
      else if (gameover === RoyaleStanding.fighting) this.match();
      else this.leave();
    } else if (state === RoyalePhase.closed) addMsg(t(issignup ? '请等待游戏开始' : '本届游戏未报名'));
    else if (state !== RoyalePhase.signUp || issignup) addMsg(t('游戏暂未开启，请等待游戏开始'));
    else if (nowpeople >= totalpeople) addMsg(t('当前报名人数已满，下次早点来哦！'));
    else this.signup();
  }

  /**
   * The level is tested first, so a player below it never reaches the diamond check.
   */
  private signup(): void {
    if (userInfo.level < info.signuplevel) addMsg(t('当前等级不够，无法报名'));
    else if (currencyEnough('diamond', info.signupdiamond)) send('ROYALE_SIGN');
  }

  /**
   * A search keeps itself alive: each call with searching sends one beat and sets a timer for the
   * next. Clearing the old timer first prevents two chains after a repeated start, and any other
   * kind ends the chain because no new timer is set.
   */
  private beatHeart(kind: number): void {
    send('ROYALE_BEAT_HEART', { id: kind });
    this.stopCount = kind === RoyaleBeat.searching || kind === RoyaleBeat.fighting;
    timers.clear(this, this.beatHeart);
    if (kind === RoyaleBeat.searching) timers.once(heartbeat, this, this.beatHeart, kind);
    if (kind === RoyaleBeat.cancelled) this.ask();
  }

  private onChangeSituation(): void {
    if (!this.stopCount && info.watchingstate === 1) send('ROYALE_WATCHING_INFO', { type: WatchRequest.periodic });
  }

  private refreshSituation(): void {
    // A survivor gets the match view, which has no list of battles to fill.
    if (info.state === RoyalePhase.running && !info.isSurvivor) this.onChangeSituation();
  }

  private showWatch(battles: Watching[]): void {
    // With five battles the view gets the first three, while the dialog below gets all five.
    this.base.view?.setWatchInfo(battles.slice(0, watchedAtOnce));
    if (this.wantsList) new RoyaleWatchFightPanel(battles, enterWatching).openAlone();
    // Without this reset the next periodic reply would open the dialog again.
    this.wantsList = false;
  }

  protected override fightEnd(): void {
    // Ends the heartbeat and the pending refresh before the base class handles the end of the
    // battle.
    timers.clear(this);
    super.fightEnd();
  }

  /** Only an info requested after the log-in knows the result of the battle. */
  protected override reconnectOk(): void {
    super.reconnectOk();
    this.hasFought = true;
    this.refreshSituation();
  }

  /** The player has left the page: the refresh stops until they come back. */
  private pause(): void {
    timers.clear(this);
    this.wantsList = false;
    this.base.clearView();
  }

  override onRemove(): void {
    timers.clear(this);
  }
}
