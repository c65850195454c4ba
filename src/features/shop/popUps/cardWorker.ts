/*
 * Runs the windows of the week, month and big month card. Starting a module asks the server for
 * the card's info; the reply is kept in a shared object, a getter turns that into a CardState, and
 * the panel draws it. The base worker handles taps, ticks, payments and refusals alike for the
 * three cards, while its subclasses supply the getter and what follows a claim. Claiming or
 * running out of time leads back to the same info request.
 */
import {
  Alert,
  getArticle,
  onAccepted,
  PanelModule,
  RechargeManager,
  RechargeType,
  showAlert,
  showCurrencyEffect,
} from '../../../common';
import { pointer } from '../../../engine';
import { factories, GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import {
  bindReplies,
  countPastZero,
  messageModel,
  onNewDay,
  onReply,
  onTick,
  refresh,
  send,
  sock,
  type Timed,
  userInfo,
} from '../../../model';
import {
  BigMonthlyCardPanel,
  BigMonthlyCardRewardItem,
  type CardPanel,
  type CardState,
  MonthlyCardPanel,
  WeekCardPanel,
} from './cardPanels';

class WeekCardVo extends messageModel('WeekcardMain') implements Timed {
  /** A time of 0 still brings one tick, so that a card that the server calls owned is asked for again. */
  refreshTime(seconds: number): boolean {
    // A week card that is not owned does not count down at all.
    return this.weeklycard === 1 && countPastZero(this, ['cdtime'], seconds);
  }
}
class MonthlyCardList extends messageModel('MonthMain') {}
class BigMonthlyCardInfo extends messageModel('MonthbigMain') {}
const weekCard = bindReplies(new WeekCardVo(), { SHOP_WEEK_INFO: 'whole' });
/**
 * The month cards name their time field here; the week card brings its own refreshTime instead.
 */
const monthCard = bindReplies(new MonthlyCardList(), { MONTH_INFO: 'whole' }, ['cdtime']);
const bigMonthCard = bindReplies(new BigMonthlyCardInfo(), { MONTH_BIG_INFO: 'whole' }, ['endtime']);

type InfoCommand = 'SHOP_WEEK_INFO' | 'MONTH_INFO' | 'MONTH_BIG_INFO';
type ClaimCommand = 'SHOP_WEEK_GET_REWARD' | 'MONTH_REWORD' | 'SHOP_MONTH_GET_REWARD';

/** Buys, claims and renews a card, and follows its time. */
abstract class CardGraphWorker extends GraphWorker<CardPanel> {
  constructor(
    name: string,
    panel: CardPanel,
    private readonly info: InfoCommand,
    claim: ClaimCommand,
  ) {
    super(name, panel);
    // The state is read at the tap, not when the button was drawn. An unclaimed reward comes
    // first, so a renewable card is claimed before it can be paid for again; owned, claimed and
    // not renewable does nothing.
    panel.btn.on('tap', () => {
      const { isOwned, isClaimed, canRenew, amount } = this.card;
      if (isOwned && !isClaimed) send(claim);
      else if (!isOwned || canRenew) RechargeManager.startRecharge(amount, RechargeType.card);
    });
    // A status other than 0 is a refusal. The getter builds a new CardState from the kept reply,
    // so the panel draws the current values.
    onReply(this, info, (reply) => (reply.status ? this.onRefused(reply.info) : panel.setInfo(this.card)));
    onReply(this, 'RECHARGE_PUSH', () => send(info, undefined, true));
    onNewDay(this, () => this.startup());
    // A card that does not run has no time and never asks again from here. At 0 or below the info
    // is requested, otherwise just the time text changes.
    onTick(this, info, () => {
      const { time } = this.card;
      if (time !== undefined && time <= 0) this.ask(refresh);
      else panel.setTime(this.card);
    });
  }

  /**
   * Built anew at each read; changing the returned object would not change the card.
   */
  protected abstract get card(): CardState;

  startup(): void {
    send(this.info);
  }

  /** The shop page behind the window shows the card too. */
  protected ask(request: typeof refresh): void {
    request('SHOP_INFO');
    request(this.info);
  }

  /**
   * Redraws with what is known. For a card neither owned nor priced, the panel then keeps its
   * button hidden.
   */
  protected onRefused(_text: string): void {
    this.base.setInfo(this.card);
  }
}

class WeekCardGraphWorker extends CardGraphWorker {
  constructor(panel: CardPanel) {
    super('WeekCardGraphWorker', panel, 'SHOP_WEEK_INFO', 'SHOP_WEEK_GET_REWARD');
    onAccepted(this, 'SHOP_WEEK_GET_REWARD', ({ articlelist }) => {
      getArticle(articlelist);
      this.ask(send);
    });
  }

  /**
   * Any reward value but 0 counts as claimed. Since the week card cannot be renewed, its button is
   * then disabled until the info changes.
   */
  protected get card(): CardState {
    const { weeklycard, reward, cdtime, money, showmoney } = weekCard;
    const isOwned = weeklycard === 1;
    return {
      isOwned,
      isClaimed: reward !== 0,
      canRenew: false,
      time: isOwned ? cdtime : undefined,
      amount: money,
      price: showmoney,
    };
  }
}

class MonthlyCardGraphWorker extends CardGraphWorker {
  constructor(panel: CardPanel) {
    super('MonthlyCardGraphWorker', panel, 'MONTH_INFO', 'MONTH_REWORD');
    // This claim shows a diamond effect from the last touched point and reads no article list. It
    // sends SHOP_INFO itself, because this class's ask leaves that request out.
    onAccepted(this, 'MONTH_REWORD', () => {
      showCurrencyEffect(pointer.lastPoint, 'diamond');
      send('MONTH_INFO');
      send('SHOP_INFO');
    });
  }

  protected get card(): CardState {
    const { monthcard, reward, state, cdtime, money, showmoney } = monthCard;
    const isOwned = monthcard === 1;
    return {
      isOwned,
      isClaimed: reward !== 0,
      canRenew: state === 1,
      time: isOwned ? cdtime : undefined,
      amount: money,
      price: showmoney,
    };
  }

  protected override ask(request: typeof refresh): void {
    request('MONTH_INFO');
  }

  /**
   * Here a refusal ends the visit: its text is shown, and confirming closes the window.
   */
  protected override onRefused(text: string): void {
    showAlert(text, { flag: Alert.SINGLE_CONFIRM, confirm: () => this.base.closePanel() });
  }
}

class BigMonthlyCardGraphWorker extends CardGraphWorker {
  constructor(panel: CardPanel) {
    super('BigMonthlyCardGraphWorker', panel, 'MONTH_BIG_INFO', 'SHOP_MONTH_GET_REWARD');
    onAccepted(this, 'SHOP_MONTH_GET_REWARD', ({ articlelist }) => {
      new BigMonthlyCardRewardItem(articlelist).openAlert();
      this.ask(send);
    });
  }

  /**
   * Ownership and price come from userInfo, the rest from the card's own reply. The time also
   * needs cardstate 1, so an owned card can be without a countdown. Trophies are capped: 120
   * gained of at most 100 gives [100, 100].
   */
  protected get card(): CardState {
    const { type, state, cardstate, endtime, trophy, maxntrophy } = bigMonthCard;
    const isOwned = userInfo.monthcardbig === 1;
    return {
      isOwned,
      isClaimed: type !== 0,
      canRenew: state === 1,
      time: isOwned && cardstate === 1 ? endtime : undefined,
      amount: userInfo.monthcardbigmoney,
      price: userInfo.showmonthcardbigmoney,
      trophies: [Math.min(trophy, maxntrophy), maxntrophy],
    };
  }
}

/**
 * The panel class must offer a static background, so that the picture can be listed as an asset
 * before a panel exists. In the class below the field order matters: the worker needs the panel,
 * and graphWorkers needs the worker.
 */
const cardModule = (Panel: (new () => CardPanel) & { background(): string }, Worker: new (panel: CardPanel) => CardGraphWorker) =>
  class extends PanelModule {
    static assets = () => [{ url: Panel.background(), kind: 'picture' as const }];
    override readonly dataWorkers = [sock, queue];
    readonly panel = new Panel();
    private readonly worker = new Worker(this.panel);
    override readonly graphWorkers = [this.worker];

    override start(): void {
      super.start();
      this.worker.startup();
    }
  };

export const WeekCardModule = cardModule(WeekCardPanel, WeekCardGraphWorker);
export const BigMonthlyCardModule = cardModule(BigMonthlyCardPanel, BigMonthlyCardGraphWorker);

/** Also one of the notices after the log-in: the next one waits for its end. */
export class MonthlyCardModule extends cardModule(MonthlyCardPanel, MonthlyCardGraphWorker) {
  /**
   * The next notice is called after the parent's close has run, not before.
   */
  protected override close(): void {
    super.close();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
