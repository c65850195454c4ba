/*
 * Runs the week, month and big month card windows from a table with one entry per card. An entry
 * names the card's two commands and pictures and has a state function that reads the kept replies.
 * One panel class draws that state and one worker class sends the commands, both without knowing
 * which card they serve, save for how a claimed reward is shown. Starting a module requests the
 * info, whose reply fills the panel; claims, payments and expiry request it again.
 */
import {
  Alert,
  changeSecondToDateString,
  EffectDirectMove,
  getArticle,
  hear,
  PanelModule,
  RechargeManager,
  RechargeType,
  StageClosePanel,
  showAlert,
  showCurrencyEffect,
  showGiftReward,
} from '../../../common';
import { button, label, markup, Node, picture, pointer } from '../../../engine';
import { factories, GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import { countDown, holding, keep, onReply, onTick, refresh, send, sock, type Timed, userInfo } from '../../../model';
import { AdvertisementCollection, AppConfig, Locale, t } from '../../../tables';
import { seconds } from '../shopGrid';

const { getAdOpen, openAd, HIGH_MALL_SHOP_ADD } = AdvertisementCollection;

class WeekCardVo extends holding('WeekcardMain') implements Timed {
  refreshTime(seconds: number): boolean {
    // Counts cdtime down for an owned card; otherwise nothing runs and the result is false.
    return this.weeklycard === 1 && countDown(this, ['cdtime'], seconds);
  }
}
class MonthlyCardList extends holding('MonthMain') {}
class BigMonthlyCardInfo extends holding('MonthbigMain') {}
const week = keep(new WeekCardVo(), { SHOP_WEEK_INFO: 'whole' });
const month = keep(new MonthlyCardList(), { MONTH_INFO: 'whole' }, ['cdtime']);
const bigMonth = keep(new BigMonthlyCardInfo(), { MONTH_BIG_INFO: 'whole' }, ['endtime']);

interface CardState {
  isOwned: boolean;
  isClaimed: boolean;
  /** Can be bought again while it still runs. */
  canRenew: boolean;
  /** Milliseconds left. */
  time: number;
  /**
   * The number handed to the recharge; price is the text written on the button.
   */
  amount: number;
  price: string;
  /** What it has brought so far. */
  note?: string;
}

interface CardKind {
  info: 'SHOP_WEEK_INFO' | 'MONTH_INFO' | 'MONTH_BIG_INFO';
  claim: 'SHOP_WEEK_GET_REWARD' | 'MONTH_REWORD' | 'SHOP_MONTH_GET_REWARD';
  /** What the card promises depends on whether there are adverts to be spared. */
  picture: () => string;
  gems: string;
  /**
   * A function and not a value, because replies and ticks change the kept objects; each call sees
   * the latest numbers.
   */
  state: () => CardState;
}

const kinds = {
  week: {
    info: 'SHOP_WEEK_INFO',
    claim: 'SHOP_WEEK_GET_REWARD',
    picture: () => 'week_card_bg.png',
    gems: 'week_diamond',
    state: () => ({
      isOwned: week.weeklycard === 1,
      isClaimed: week.reward === 1,
      canRenew: false,
      time: week.cdtime,
      amount: week.money,
      price: week.showmoney,
    }),
  },
  month: {
    info: 'MONTH_INFO',
    claim: 'MONTH_REWORD',
    // openAd was taken off its object above, so call() gives it back its this.
    picture: () => (openAd.call(AdvertisementCollection) ? 'monthly_card_bg.png' : 'monthly_card_bg_1.png'),
    gems: 'monthly_dimand',
    state: () => ({
      isOwned: month.monthcard === 1,
      isClaimed: month.reward === 1,
      canRenew: month.state === 1,
      time: month.cdtime,
      amount: month.money,
      price: month.showmoney,
    }),
  },
  bigMonth: {
    info: 'MONTH_BIG_INFO',
    claim: 'SHOP_MONTH_GET_REWARD',
    picture: () => (getAdOpen(HIGH_MALL_SHOP_ADD) ? 'big_monthly_card_02.png' : 'big_monthly_card_01.png'),
    gems: 'big_monthly_dimand',
    // Ownership and price are read from userInfo, while claim, renewal and time come from the
    // card's own reply. The note caps the trophies at the maximum: 120 of 100 is written as 100 of
    // 100.
    state: () => ({
      isOwned: userInfo.monthcardbig === 1,
      isClaimed: bigMonth.type === 1,
      canRenew: bigMonth.state === 1,
      time: bigMonth.endtime,
      amount: userInfo.monthcardbigmoney,
      price: userInfo.showmonthcardbigmoney,
      note: Locale.getHtmlString('(已获得奖杯x)', [
        '#1a7c58',
        Math.min(bigMonth.trophy, bigMonth.maxntrophy),
        bigMonth.maxntrophy,
      ]),
    }),
  },
} satisfies Record<string, CardKind>;

/** What a card brings, with one button that buys it, claims today's reward or buys it again. */
class CardPanel extends StageClosePanel {
  /**
   * Hidden until the first setInfo, as there is neither a state nor a price to show before a
   * reply.
   */
  readonly btn = button(this.body, { look: 'yellow', width: 260, centerX: 0, bottom: 82, visible: false });
  private readonly timeTxt = label(this.body, { look: 'paper', centerX: 0, bottom: 50 });
  private readonly noteTxt = markup(this.body, { look: 'paperSmall', x: 140, y: 438 });

  constructor(private readonly kind: CardKind) {
    super({ picture: AppConfig.BG_URL + kind.picture() });
    const gems = picture(this.body, { src: `shop/${kind.gems}.png`, width: 150, height: 150, centerX: 0, y: 22 });
    // Clips the moving shine to the middle of the picture: 20 + 110 + 20 = 150, so an edge of 20
    // stays free on each side.
    const window = new Node(gems, { x: 20, y: 20, width: 110, height: 110 });
    window.clip = true;
    new EffectDirectMove(window, 'shop/monthcard_effect.png', 150).playEffect();
  }

  /**
   * The button has four faces: price when not owned, claim when today's reward waits, renewal
   * price when claimed and renewable, and a disabled "claimed" otherwise.
   */
  setInfo(): void {
    const { isOwned, isClaimed, canRenew, price, note = '' } = this.kind.state();
    const { btn } = this;
    this.noteTxt.text = isOwned ? note : '';
    btn.visible = true;
    btn.disabled = isOwned && isClaimed && !canRenew;
    btn.look = isOwned && !isClaimed ? 'green' : 'yellow';
    if (!isOwned) btn.text = t('符号价格', [price]);
    else if (!isClaimed) btn.text = t('领取');
    else btn.text = canRenew ? t('符号价格x', [price]) : t('已领取');
    this.setTime();
  }

  /**
   * Called on ticks as well, so it touches the time text alone. The time is kept in milliseconds
   * and has to pass through seconds() before it is formatted.
   */
  setTime(): void {
    const { isOwned, time } = this.kind.state();
    const left = changeSecondToDateString(seconds(time));
    this.timeTxt.text = isOwned ? t('特权剩余时间') + left : '';
  }
}

class CardGraphWorker extends GraphWorker<CardPanel> {
  constructor(name: string, panel: CardPanel, { info, claim, state }: CardKind) {
    super(name, panel);
    // Follows the same order as the button's text: a waiting reward is claimed before any payment
    // starts. An owned, claimed card that cannot be renewed does nothing.
    panel.btn.on('tap', () => {
      const { isOwned, isClaimed, canRenew, amount } = state();
      if (isOwned && !isClaimed) send(claim);
      else if (!isOwned || canRenew) RechargeManager.startRecharge(amount, RechargeType.card);
    });
    // A refusal leaves the panel undrawn; confirming its message closes the window.
    onReply(this, info, ({ status, info: text }) => {
      if (!status) panel.setInfo();
      else showAlert(text, { flag: Alert.SINGLE_CONFIRM, confirm: () => panel.closePanel() });
    });
    // The reply's shape picks the display: without an article list a diamond effect, with one
    // either the reward window for the big month card or getArticle. Both infos are then
    // requested, so that this window and the shop show the claim.
    hear(this, claim, (reply) => {
      if (!('articlelist' in reply)) showCurrencyEffect(pointer.last, 'diamond');
      else if (claim === 'SHOP_MONTH_GET_REWARD') showGiftReward(reply.articlelist, t('恭喜获得'));
      else getArticle(reply.articlelist);
      send(info);
      send('SHOP_INFO');
    });
    // The tap on a price changes nothing in the panel; the new state arrives through this request.
    onReply(this, 'RECHARGE_PUSH', () => send(info));
    onTick(this, info, () => {
      const { isOwned, time } = state();
      // Without the ownership test, a card not owned, with its time at 0, would request its info
      // on every tick.
      if (isOwned && time <= 0) refresh(info);
      else panel.setTime();
    });
  }
}

/**
 * Makes a module class for one card. The panel field must stay above graphWorkers, whose
 * initializer uses it.
 */
const cardModule = (name: string, kind: CardKind) =>
  class extends PanelModule {
    static assets = () => [{ url: AppConfig.BG_URL + kind.picture(), kind: 'picture' as const }];
    override readonly dataWorkers = [sock, queue];
    readonly panel = new CardPanel(kind);
    override readonly graphWorkers = [new CardGraphWorker(name, this.panel, kind)];

    override start(): void {
      super.start();
      send(kind.info);
    }
  };

export const WeekCardModule = cardModule('WeekCardGraphWorker', kinds.week);
export const BigMonthlyCardModule = cardModule('BigMonthlyCardGraphWorker', kinds.bigMonth);

/** Also one of the notices after the log-in: the next one waits for its end. */
export class MonthlyCardModule extends cardModule('MonthlyCardGraphWorker', kinds.month) {
  /**
   * Closes first and calls the next notice afterwards, so that this window's own closing is done
   * by then.
   */
  protected override close(): void {
    super.close();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
