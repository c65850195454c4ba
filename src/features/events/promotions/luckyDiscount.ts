/*
 * Lets the player draw a discount on a turning wheel and then offers packs in a side window. An
 * info reply fills the panel; a draw sends the extract command, whose reply sets the wheel in
 * motion and locks the buttons. When the wheel reports its end, the worker unlocks them and asks
 * for the info again, and that reply opens the window with the packs. The wheel knows nothing of
 * the server: it is given values, and tells its end by an event.
 */
import {
  AdvertisementManager,
  addMsg,
  advertiseButton,
  CloseType,
  changeTimeToDateFormat,
  currencyEnough,
  RechargeManager,
  RechargeType,
  StageClosePanel,
} from '../../../common';
import { ActivityGraphWorker, activityModule, PackRow } from '../../../common/eventWindow';
import { button, ease, label, list, Node, type NodeOptions, type Picture, picture, tween } from '../../../engine';
import { AdvertisementCollection, latest } from '../../../model';
import { DiscountPayment, type Message, type Reply } from '../../../protocol';
import { AppConfig, DataBase, t } from '../../../tables';

type Pack = Message<'DiscountGift'>;

const cell = { width: 360, height: 104 };
const step = cell.height + 10;
const slots = 5;
const [usualLowest, highest] = [4, 9];
const laps = 8;

/** Discounts that run past a window; the drawn one stops in its middle. */
export class DiscountWheel extends Node {
  private readonly belt = new Node(this, { width: cell.width, height: slots * step - 10 });
  private values: number[] = [];
  private cells: Picture[] = [];
  private turned = 0;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { ...options, width: cell.width, height: slots * step - 10 });
    this.belt.clip = true;
    picture(this, { src: 'luckydiscount/select_bg.png', centerX: 0, y: 2 * step - 10, touchable: false });
  }

  /** The wheel runs from the lowest discount up, and has at least enough cells to fill its window. */
  setValues([lowest = 1]: number[]): void {
    // Just the first entry of the list matters. A lowest of 6 still starts at 4 and gives six
    // cells, 4 to 9; a lowest of 1, or an empty list, gives nine. Six is one more than the five
    // slots, so a cell can wrap around out of sight.
    const first = Math.min(lowest, usualLowest);
    this.values = Array.from({ length: highest - first + 1 }, (_, i) => first + i);
    this.belt.clear();
    this.cells = this.values.map((value) => {
      const card = picture(this.belt, { src: `luckydiscount/${value}.png`, ...cell });
      // Makes the scaling at the end of a turn work around the centre of the card.
      card.origin.set(cell.width / 2, cell.height / 2);
      return card;
    });
    // Goes through the setter, which places the new cards.
    this.offset = 0;
  }

  get offset(): number {
    return this.turned;
  }
  set offset(value: number) {
    this.turned = value;
    const round = this.cells.length * step;
    for (const [i, card] of this.cells.entries()) {
      // The remainder of a negative number is negative, so a round is added before the second
      // remainder is taken. Positions then run from -114 up to, but not including, round - 114.
      // With six cells that is 570, below the window's height of 560, so a card leaves and returns
      // unseen.
      const y = (((i + 1) * step - value) % round) + round;
      card.position.set(0, (y % round) - step);
    }
  }

  /** Moves a discount to the middle; does nothing if it is not on the wheel. */
  select(value: number): void {
    const place = this.values.indexOf(value);
    // The middle is the third slot, hence the 2. For the first of six values the offset is 4
    // steps, 456, which puts its card at 228, two steps down.
    if (place >= 0) this.offset = step * ((place - 2 + this.values.length) % this.values.length);
  }

  /** Emits '.luckydiscount.select.end' when the wheel has stopped. Returns false if the discount is not on it. */
  turnTo(value: number): boolean {
    const place = this.values.indexOf(value);
    // No end event follows in this case, so the caller has to finish the draw itself.
    if (place < 0) return false;
    // Eight rounds are added to the target so that the wheel keeps running forward. For the fourth
    // of six values that is 49 steps; select then brings the offset back to 1 step, which looks
    // the same because 48 steps are whole rounds.
    tween(this)
      .to({ offset: step * (laps * this.values.length + place - 2) }, 3000, ease.circleInOut)
      .call(() => {
        this.select(value);
        tween(this.cells[place]).from({ scale: 1.5 }, 400, ease.circleInOut);
      })
      .wait(500)
      .call(() => this.emit('.luckydiscount.select.end'));
    return true;
  }
}

class LuckyDiscountPanel extends StageClosePanel {
  readonly wheel = new DiscountWheel(this.body, { x: 160, y: 280 });
  readonly btnPacks = button(this.body, { look: 'blue', text: t('查看礼包'), width: 270, height: 76, x: 54, y: 868 });
  readonly btnFree;
  readonly btnPaid;
  private readonly timeTxt = label(this.body, { look: 'amount', centerX: 0, y: 958 });

  constructor(private readonly isVideo: boolean) {
    super({ picture: `${AppConfig.BG_URL}lucky_discount_bg.png` });
    // Only one of the two buttons is shown, once it is known whether the next draw is free.
    const draw = { look: 'yellow', text: t('抽取折扣'), width: 270, height: 76, x: 356, y: 868, visible: false } as const;
    this.btnFree = button(this.body, draw);
    this.btnPaid = advertiseButton(this.body, { ...draw, isVideo });
  }

  setInfo(event: Reply<'LUCKY_DISCOUNT_INFO'>): void {
    const { discountlist, discount, giftids, extractnum, diamonds, isfree, begintime, endtime } = event;
    this.wheel.setValues(discountlist);
    // The reply names the discount by its index in the list, not by its value. This must follow
    // setValues, which rebuilds the cards and resets the offset.
    this.wheel.select(discountlist[discount]);
    this.btnPacks.grey = !giftids.length;
    this.btnFree.grey = this.btnPaid.grey = extractnum === 0;
    this.btnFree.visible = isfree === 1;
    this.btnPaid.visible = isfree !== 1;
    if (!this.isVideo) this.btnPaid.price = diamonds;
    const [from, to] = [begintime, endtime].map((time) => changeTimeToDateFormat(time, 'YYYY/MM/dd'));
    this.timeTxt.text = t('活动时间x', [`${from}-${to}`]);
  }

  set isTurning(value: boolean) {
    for (const btn of [this.btnPacks, this.btnFree, this.btnPaid]) btn.disabled = value;
  }
}

/**
 * A pack without an entry in the shop table is shown with no rewards.
 */
const packView = ({ id, num }: Pack) => ({ shopId: id, rewards: DataBase.getElementById('shop', id)?.giftList ?? [], left: num });

class DiscountGiftPanel extends StageClosePanel {
  readonly packs;

  constructor(buy: (pack: Pack) => void) {
    super({ picture: `${AppConfig.BG_URL}discount_bg.png`, closeType: CloseType.both });
    const row = (parent: Node) => new PackRow(parent, { width: 632, view: packView, press: buy });
    this.packs = list<Pack>(this.body, { x: 24, y: 268, width: 632, height: 440, space: 10, row });
    const onTap = () => this.closePanel();
    button(this.body, { look: 'blue', text: t('再次抽取'), width: 260, centerX: 0, y: 726, onTap });
  }
}

const advertSlot = AdvertisementCollection.LUCKY_DISCOUNT;

class LuckyDiscountGraphWorker extends ActivityGraphWorker<LuckyDiscountPanel, 'LUCKY_DISCOUNT_INFO'> {
  private readonly packs = this.sideWindow(() => new DiscountGiftPanel((pack) => this.buy(pack)));
  /** Whether the next reply, which names the packs, also opens their window. */
  private hasDrawn = false;

  constructor(panel: LuckyDiscountPanel) {
    super('LuckyDiscountGraphWorker', panel, 'LUCKY_DISCOUNT_INFO', { refusal: 'told' });
    const showTips = this.trackRedDots([panel.btnFree, 'DISCOUNT_GIFT_TIP_ID'], [panel.btnPaid, 'DISCOUNT_GIFT_TIP_ID']);
    this.onInfo((event) => {
      panel.setInfo(event);
      // A window that is already open is refreshed too, so the numbers left stay current after a
      // purchase.
      if (this.hasDrawn || this.packs.shown) this.packs.open().packs.items = event.giftids;
      this.hasDrawn = false;
      showTips();
    });
    this.askAfterPurchase();
    this.onDraw('LUCKY_DISCOUNT_EXTRACT', ({ discount }) => this.turn(discount));
    panel.wheel.on('.luckydiscount.select.end', () => {
      panel.isTurning = false;
      this.endShow();
      this.ask();
    });
    for (const btn of [panel.btnFree, panel.btnPaid]) btn.on('tap', () => this.draw());
    panel.btnPacks.on('tap', () => {
      const { giftids = [] } = latest('LUCKY_DISCOUNT_INFO') ?? {};
      if (giftids.length) this.packs.open().packs.items = giftids;
      else addMsg(t('请先抽取折扣'));
    });
  }

  private draw(): void {
    const event = latest('LUCKY_DISCOUNT_INFO');
    if (!event || this.mustWait()) return;
    if (event.extractnum === 0) {
      addMsg(t('抽取次数已用完'));
      return;
    }
    const isVideo = AdvertisementCollection.getAdOpen(advertSlot);
    const type = isVideo ? DiscountPayment.advert : DiscountPayment.diamonds;
    const go = () => this.sendDraw('LUCKY_DISCOUNT_EXTRACT', { type });
    // A free draw comes before both ways of paying. Otherwise the request is handed to the
    // advert's confirmation, or sent once there are enough diamonds.
    if (event.isfree === 1) go();
    else if (isVideo) AdvertisementManager.confirmAd(advertSlot, go);
    else if (currencyEnough('diamond', event.diamonds, this.goShop)) go();
  }

  private turn(index: number): void {
    // A missing entry becomes 0, which is not on a wheel that starts at 1 or above.
    const value = latest('LUCKY_DISCOUNT_INFO')?.discountlist[index] ?? 0;
    const isTurning = this.base.wheel.turnTo(value);
    this.hasDrawn = true;
    this.base.isTurning = isTurning;
    // Without a turn the wheel emits no end event, so the show ends here and the packs open with
    // the next info reply.
    if (!isTurning) this.endShow();
  }

  private buy({ id, num }: Pack): void {
    // The pack's own num is how many are left, whereas the one passed to the recharge comes from
    // the shop table.
    const offer = DataBase.getElementById('shop', id);
    if (num === 0) addMsg(t('已购买'));
    else if (offer) RechargeManager.startRecharge(offer.num, RechargeType.pack, id);
  }
}

/** Draws a discount, then sells packs for that much less. */
export default activityModule({
  pictures: ['lucky_discount_bg.png', 'discount_bg.png'],
  panel: () => new LuckyDiscountPanel(AdvertisementCollection.getAdOpen(advertSlot)),
  worker: (panel) => new LuckyDiscountGraphWorker(panel),
  releasesOnClose: true,
});
