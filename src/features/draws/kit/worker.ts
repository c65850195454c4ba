/*
 * Gives the workers of the draws a common base: it keeps the latest info reply and offers ready
 * flows for spinning, paying, ranking, goals and exchange. A subclass registers the flows it needs
 * in its constructor, and their side windows open when the answer to a command arrives, so a
 * button just has to send that command. After a claim or a purchase the list command goes out
 * again, and its answer redraws the window. `info` is undefined until the first reply, so
 * subclasses have to check it before they draw.
 */
import { addMsg, CloseType, hear, type Item, openers, type StageClosePanel } from '../../../common';
import { ActivityGraphWorker, itemsOf, openPrizes, type Prize } from '../../../common/activity';
import type { Node } from '../../../engine';
import { factories } from '../../../framework';
import { onTick, send } from '../../../model';
import type { CommandName, Reply } from '../../../protocol';
import { RewardState } from '../../../protocol';
import { t } from '../../../tables';
import type { Countdown } from './countdown';
import { ExchangePanel } from './exchange';
import { type Goal, GoalsPanel } from './goals';
import { isFree, type Price, payDiamonds, ticketsFor } from './pay';
import { DrawRankingPanel, type Ranking } from './ranking';

/** A command whose answer names prizes by places. */
type PrizesCommand = 'LUCKY_BUY_RANK_REWARD' | 'BLIND_BOX_RANK_REWARD_INFO' | 'SEEKING_TREASURES_RANK_REWARDS';

/**
 * `read` turns the reply of the list command into goals, so the window doesn't depend on the
 * reply's own field names. `claim` is sent with the goal's `id` and is also the command whose
 * answer shows the reward.
 */
interface GoalsOptions<C extends CommandName> {
  title: string;
  claim: CommandName;
  read: (reply: Reply<C>) => { goals: Goal[]; note?: string };
  /** Told when the player tries to claim what he has not reached. */
  refusal?: string;
  /** A ladder keeps its order. */
  isLadder?: boolean;
}

/** Leads a draw, with its ranking, goals and exchange. These open with the answers that they show. */
export class DrawGraphWorker<
  Panel extends StageClosePanel = StageClosePanel,
  Info extends CommandName = CommandName,
> extends ActivityGraphWorker<Panel, Info> {
  /** What the window shows. */
  protected info: Reply<Info> | undefined;

  protected override onInfo(draw: (reply: Reply<Info>) => void): void {
    // The reply is stored before `draw` runs, so whatever `draw` calls can already read the new
    // `info`.
    super.onInfo((reply) => {
      this.info = reply;
      draw(reply);
    });
  }

  /** Keeps taps away until the light has stopped on the drawn cell. */
  protected spin(ring: Node & { startTurn(index: number): void }, index: number, done: () => void): void {
    this.lock(true);
    // The listener is added before the turn starts, so the end can't be missed, and with `once`,
    // so that a second spin of the same ring doesn't run an old `done` again.
    ring.once('.complete', () => {
      this.lock(false);
      done();
      factories.get('HallFactory').dispatchAction('.check.get.new.dice');
    });
    ring.startTurn(index);
  }

  /** Draws for tickets; `each` is what a missing one costs. */
  protected payTickets(
    price: Price | undefined,
    tickets: Item | undefined,
    each: number,
    question: string,
    draw: () => void,
  ): void {
    // With a price of 10 tickets, 7 in hand and 100 for `each`, 3 are missing and 300 is charged.
    // A free draw or a surplus of tickets gives 0, and no ticket item counts as none in hand.
    const missing = isFree(price) ? 0 : Math.max(0, ticketsFor(price) - (tickets?.num ?? 0));
    payDiamonds(question, missing * each, this.goShop, draw);
  }

  /** `unit` is the text that says how often somebody drew. */
  protected ranks<C extends CommandName>(
    command: C,
    unit: string,
    read: (reply: Reply<C>) => Ranking,
    { prizes, hasHelp = false }: { prizes?: PrizesCommand; hasHelp?: boolean } = {},
  ): void {
    const window = this.sideWindow(() => {
      const panel = new DrawRankingPanel(unit);
      panel.btnHelp.visible = hasHelp;
      if (prizes) panel.btnHelp.on('tap', () => send(prizes));
      return panel;
    });
    // The answer opens the window; the button that leads here sends `command` and nothing more.
    hear(this, command, (reply) => window.open().showRanking(read(reply)), { refusal: 'ignored' });
    if (!prizes) return;
    hear(this, prizes, (reply) => openPrizes((reply as { rewardlist: Prize[] }).rewardlist, { closeType: CloseType.button }));
  }

  protected goals<C extends CommandName>(command: C, { title, claim, read, refusal, isLadder }: GoalsOptions<C>) {
    const window = this.sideWindow(() => {
      const panel = new GoalsPanel(title);
      // The panel just reports the goal that was tapped. What follows depends on its state and is
      // decided in `press`.
      panel.on('.select', (goal: Goal) => this.press(goal, claim, refusal));
      return panel;
    });
    hear(this, command, (reply) => {
      const { goals, note } = read(reply);
      const panel = window.open();
      panel.setInfo(goals, note);
      if (isLadder) panel.scrollToReady();
    });
    hear(this, claim, (reply) => {
      // Asking for the list again brings the new states of the goals through the listener above,
      // while `ask` renews the main window.
      send(command);
      this.ask();
      this.showReward(itemsOf(reply));
    });
    return window;
  }

  /**
   * The order of the cases matters: a ready goal is claimed and a claimed one is answered before
   * its destination counts. `gotos` defaults to -1 because 0 is a valid destination. Without
   * destination or refusal text, the first reward is opened instead.
   */
  private press({ id, status, rewards, gotos = -1, shop = 0 }: Goal, claim: CommandName, refusal?: string): void {
    if (status === RewardState.ready) (send as (command: CommandName, fields: object) => void)(claim, { id });
    else if (status === RewardState.claimed) addMsg(t('已领取'));
    else if (gotos >= 0) this.goTo(gotos, shop);
    else if (refusal) addMsg(t(refusal));
    else if (rewards[0]) openers.article(rewards[0]);
  }

  /** Trades coins for goods. `list` brings the shelves, `buy` changes them. */
  protected trades<C extends CommandName>(
    list: C,
    buy: 'MID_TURN_SHOP_BUY' | 'WISH_POOL_SHOP_EXCHANGE',
    { note, time, show }: { note?: string; time: Countdown; show: (panel: ExchangePanel, reply: Reply<C>) => void },
  ): void {
    const window = this.sideWindow(() => {
      const panel = new ExchangePanel(note);
      panel.on('.exchange', (id: number, type: number) => send(buy, { id, type }));
      return panel;
    });
    hear(this, list, (reply) => {
      const panel = window.open();
      show(panel, reply);
      panel.setTime(time.remainingtime);
    });
    // Uses `shown` rather than `open`, so that a tick doesn't bring up a window the player has
    // closed.
    onTick(this, list, () => window.shown?.setTime(time.remainingtime));
    hear(this, buy, (reply) => {
      // The purchase changes the shelves, so the list is fetched again; its answer goes through
      // the listener above.
      send(list);
      addMsg(t('兑换成功！'));
      this.showReward(itemsOf(reply));
    });
  }
}
