/*
 * Runs the tournament screen: signing up, waiting, matching and, for those who are out, watching
 * others. Panel and worker both read the shared store `royaleInfo`; on new info the panel picks
 * its buttons and its middle view from it, and the worker plans the next request. Views emit
 * events, the panel passes them on, and the worker turns them into requests. While the player
 * searches or fights, `stopCount` holds back the clock and the requests for battles.
 */
import {
  addMsg,
  CloseType,
  changeSecondToHourString,
  costButton,
  currencyEnough,
  enterWatching,
  openRanking,
  rankRows,
} from '../../../common';
import { openPrizes, type Prize } from '../../../common/activity';
import { button, label, Node, picture, row, timers } from '../../../engine';
import { latest, onReply, onTick, send, userInfo } from '../../../model';
import type { Message } from '../../../protocol';
import { t } from '../../../tables';
import { Strip } from '../blocks';
import { ModeGraphWorker, ModeModule, ModePanel } from '../frame';
import { ActiveType } from '../modes';
import { RoyaleResultPanel, RoyaleWatchFightPanel } from './dialogs';
import { royaleInfo as info, Phase, Standing } from './info';
import { type RoyaleStateBase, viewOf } from './views';

type Watching = Message<'Watching'>;

const betweenInfos = 5000;
const heartbeat = 1000;
const watchedAtOnce = 3;
/** What the server is told of a player in the tournament. */
enum Beat {
  searching,
  fighting,
  finished,
  cancelled,
}

class RoyalePanel extends ModePanel {
  readonly btnRank = this.sign('active/royale_rank.png');
  private readonly prizeBg = new Strip(this.main, { height: 76 });
  private readonly prizes = row(this.prizeBg, { centerX: 0, y: 12, space: 12, align: 'middle' });
  readonly btnReward = button(this.prizeBg, { skin: 'library/btn_help.png', right: 16, y: 10, visible: false });
  private readonly foot = new Node(this.main, { width: this.width, height: 80 });
  /**
   * Both buttons take the same place in the foot, so showButtons must leave at most one of them
   * visible.
   */
  private readonly entry = { look: 'yellow', width: 250, centerX: 0, visible: false } as const;
  readonly btnSign = costButton(this.foot, { ...this.entry, text: t('报名'), currency: 'diamond' });
  readonly btnConfirm = button(this.foot, this.entry);
  /**
   * Undefined before the first setInfo and after clearView, which is why the worker reaches it
   * through `?.`.
   */
  view: RoyaleStateBase | undefined;

  constructor() {
    super(t('吃鸡战场'), ActiveType.royale);
    this.stack([this.prizeBg, this.foot]);
  }

  setInfo(): void {
    this.showButtons();
    const isSignUp = info.state === Phase.signUp;
    const isCurrent = info.state === Phase.closed || info.state === Phase.running;
    this.btnReward.visible = isCurrent;
    const { windiamond, wingold, lastwindiamond, lastwingold } = info;
    // A closed or running tournament shows its own prize. In the unannounced states the last prize
    // is shown if there was a champion; otherwise no amounts are passed and the strip shows its
    // message.
    if (isCurrent) this.showItemReward(windiamond, wingold);
    else if (!isSignUp && info.hasChampion) this.showItemReward(lastwindiamond, lastwingold);
    else this.showItemReward();
    // This leaves a view in place whether or not the class has changed, so the `!` on the next
    // line holds.
    this.changeStateView(viewOf(info));
    const view = this.view!;
    view.setInfo(info);
    // Reads what showButtons has set above, so that call has to come first. The stack is built
    // anew each time because the view may have been replaced.
    const hasButton = this.btnSign.visible || this.btnConfirm.visible;
    this.stack([this.prizeBg, view, ...(hasButton ? [this.foot] : [])]);
  }

  private showButtons(): void {
    const { state, issignup, nowpeople, totalpeople, signupdiamond } = info;
    const { btnSign, btnConfirm } = this;
    const confirm = (text: string, grey: boolean) => {
      btnConfirm.text = t(text);
      btnConfirm.grey = grey;
      btnConfirm.visible = true;
    };
    btnSign.price = signupdiamond;
    // Both are hidden first. A running tournament without the player shows neither, and setInfo
    // then leaves the foot out of the stack.
    btnSign.visible = btnConfirm.visible = false;
    if (state === Phase.running) {
      if (info.isIn) confirm('开始匹配', false);
    } else if (state === Phase.closed) confirm(issignup ? '等待开始' : '未报名', true);
    else if (state === Phase.signUp && issignup) confirm('已报名', true);
    else if (state === Phase.signUp && nowpeople >= totalpeople) confirm('已满员', true);
    else {
      btnSign.visible = true;
      btnSign.grey = state !== Phase.signUp;
    }
  }

  /** What the champion gets. */
  private showItemReward(...amounts: [diamonds?: number, gold?: number]): void {
    this.prizeBg.message = amounts.length ? '' : t('赛事官正在统计');
    this.prizes.clear();
    // The position picks the icon: the first amount is diamonds, the second gold.
    amounts.forEach((amount, i) => {
      picture(this.prizes, { src: `library/icon_${i ? 'gold' : 'diamond'}.png`, width: 48, height: 48 });
      label(this.prizes, { look: 'value', text: amount });
    });
  }

  private changeStateView(View: new () => RoyaleStateBase): void {
    // A refresh with the same class keeps the view, and with it the ten-second loop of the
    // situation view, which a new instance would start from the beginning.
    if (this.view instanceof View) return;
    this.clearView();
    this.view = new View();
    // The worker listens on the panel once. Passing the events on spares it from subscribing again
    // whenever the view is replaced.
    for (const type of ['.royale.open.state.situation', '.royale.watch.click', '.royale.watch.cell.click']) {
      this.view.on(type, (battle?: Watching) => this.emit(type, battle));
    }
    // Added only after its events are wired, because the situation view emits a request as soon as
    // it enters.
    this.main.add(this.view);
  }

  clearView(): void {
    this.view?.destroy();
    this.view = undefined;
  }
}

class RoyaleGraphWorker extends ModeGraphWorker<RoyalePanel> {
  /** From the search for an opponent to the end of the battle nothing else matters. */
  private stopCount = false;
  private hasFought = false;
  /** The player wants to see all battles. */
  private wantsList = false;

  constructor(panel: RoyalePanel) {
    super('RoyaleGraphWorker', panel, ActiveType.royale);
    onTick(this, 'ROYALE_INFO', () => this.showTime());
    // A refusal is shown to the player, and fresh info is requested in either case.
    onReply(this, 'ROYALE_SIGN', ({ status, info: refusal }) => {
      if (status) addMsg(refusal);
      this.ask();
    });
    this.hear('ROYALE_RANK_REWARD', ({ rewardlist }) => {
      // The last row stands for all other places, in the server's own words.
      const rankText = ({ rank }: Prize, index: number) => (index === rewardlist.length - 1 ? rank : t('第x名', [rank]));
      openPrizes(rewardlist, { title: t('本届奖励说明'), closeType: CloseType.button, rankText, asAmounts: true });
    });
    this.hear('ROYALE_RANK_INFO', () => this.showRanking());
    onReply(this, 'ROYALE_WATCHING_INFO', ({ wat }) => this.showWatch(wat));
    this.on('.start.royale.match', () => this.beatHeart(Beat.searching));
    this.on('.cancel.royale.match', () => this.beatHeart(Beat.cancelled));
    this.on('.royale.game.start', () => this.beatHeart(Beat.fighting));
    this.on('.royale.game.end', () => this.beatHeart(Beat.finished));
    this.on('.watch.fight.end', () => this.refreshSituation());
    this.on('.unselect.active', () => this.rest());
    panel.btnSign.on('tap', () => this.confirm());
    panel.btnConfirm.on('tap', () => this.confirm());
    panel.btnRank.on('tap', () => send('ROYALE_RANK_INFO'));
    panel.btnReward.on('tap', () => send('ROYALE_RANK_REWARD'));
    panel.on('.royale.open.state.situation', () => this.onChangeSituation());
    panel.on('.royale.watch.click', () => {
      this.wantsList = true;
      send('ROYALE_WATCHING_INFO', { type: 1 });
    });
    panel.on('.royale.watch.cell.click', (battle: Watching) => enterWatching(battle));
  }

  protected override showInfo(): void {
    this.base.setInfo();
    // Only the info that follows a battle tells whether the player is out or has won, so the
    // result window waits for it. The flag is cleared below, or each later refresh would open the
    // window again.
    if (this.hasFought && info.gameover !== Standing.fights) {
      new RoyaleResultPanel(info.gameover === Standing.hasWon).openAlert();
    }
    this.hasFought = false;
    // The five seconds count from the info just shown, so a slow answer delays the next request
    // instead of overlapping it.
    timers.once(betweenInfos, this, this.ask);
  }

  private showTime(): void {
    if (this.stopCount) return;
    // In the running phase only a player who still fights waits for `cdtime`; one who is out
    // relies on the five-second refresh. In the other phases a `remainingtime` of 0 or less asks
    // again.
    const isLate = info.state === Phase.running ? info.gameover === Standing.fights && info.cdtime <= 0 : info.remainingtime <= 0;
    if (isLate) this.ask();
    this.base.view?.showTime(info);
  }

  /**
   * Serves both buttons and decides from the current info, not from the button tapped, since the
   * phase may have changed after the last drawing.
   */
  private confirm(): void {
    const { state, issignup, nowpeople, totalpeople, gameover } = info;
    if (state === Phase.running) {
      if (!issignup) addMsg(t('本届游戏未报名'));
      else if (gameover === Standing.fights) this.match();
      else this.leave();
    } else if (state === Phase.closed) addMsg(t(issignup ? '请等待游戏开始' : '本届游戏未报名'));
    else if (state !== Phase.signUp || issignup) addMsg(t('游戏暂未开启，请等待游戏开始'));
    else if (nowpeople >= totalpeople) addMsg(t('当前报名人数已满，下次早点来哦！'));
    else this.signup();
  }

  private signup(): void {
    if (userInfo.level < info.signuplevel) addMsg(t('当前等级不够，无法报名'));
    else if (currencyEnough('diamond', info.signupdiamond)) send('ROYALE_SIGN');
  }

  private beatHeart(kind: Beat): void {
    send('ROYALE_BEAT_HEART', { id: kind });
    // Set by searching and fighting, released by finished and cancelled. Each start therefore
    // needs its end or cancel event before the clock moves again.
    this.stopCount = kind === Beat.searching || kind === Beat.fighting;
    // Clearing first keeps at most one beat pending. Searching repeats by planning itself each
    // second, and a beat of another kind ends that chain.
    timers.clear(this, this.beatHeart);
    if (kind === Beat.searching) timers.once(heartbeat, this, this.beatHeart, kind);
    if (kind === Beat.cancelled) this.ask();
  }

  private onChangeSituation(): void {
    if (!this.stopCount && info.watchingstate === 1) send('ROYALE_WATCHING_INFO', { type: 0 });
  }

  private refreshSituation(): void {
    // Only a player who isn't in has the view with the battles, so for others there is nothing to
    // refresh after watching.
    if (info.state === Phase.running && !info.isIn) this.onChangeSituation();
  }

  private showWatch(battles: Watching[]): void {
    // Answers to the regular look and to the player's tap arrive here alike. Either fills the view
    // with the first three battles; the window with the whole list opens only if `wantsList` is
    // set, and the reset makes it open once for a tap.
    this.base.view?.setWatchInfo(battles.slice(0, watchedAtOnce));
    if (this.wantsList) new RoyaleWatchFightPanel(battles, enterWatching).openAlert();
    this.wantsList = false;
  }

  private showRanking(): void {
    const { rankling = [], ranking = 0, time = 0, winnum = 0 } = latest('ROYALE_RANK_INFO') ?? {};
    // The time is in milliseconds and is cut to whole seconds: 65,900 counts as 65.
    const figures = (one: { time: number; winnum: number }) => [
      { caption: t('存活时长:'), text: changeSecondToHourString(Math.floor(one.time / 1000)) },
      { caption: t('胜场:'), text: one.winnum },
    ];
    const rows = rankling.map((one) => ({ ...one, place: one.hungerrank, figures: figures(one) }));
    // A ranking of 0 means the player has no place, and the figures stay empty.
    const own = { place: ranking, figures: ranking > 0 ? figures({ time, winnum }) : [] };
    openRanking(rows, own, { row: rankRows({ badges: ['level'], hasLineUp: true }) });
  }

  protected override fightEnd(): void {
    timers.clear(this);
    // Set before the base class handles the end, so that info shown from then on counts as the
    // first after the battle.
    this.hasFought = true;
    super.fightEnd();
  }

  /** Nobody sees the screen: it asks for nothing until the player comes back. */
  private rest(): void {
    timers.clear(this);
    // Without this, a late answer to the player's tap would open the list of battles over another
    // screen.
    this.wantsList = false;
    this.base.clearView();
  }

  override onRemove(): void {
    timers.clear(this);
  }
}

export default class RoyaleModule extends ModeModule {
  override readonly graphWorkers = [new RoyaleGraphWorker(new RoyalePanel())] as const;
}
