/*
 * Holds three gift windows, each with a panel that draws, a worker that claims or buys, and a
 * module that joins the two. The first works from the latest 'GOOD_INFO' reply, while the others
 * read the shared oneGift and specialGift models, so they can redraw their clock or red dots
 * without a new reply. In the last one the worker also keeps the chosen day, which it resets at
 * each opening.
 */
import {
  addMsg,
  entityOf,
  gotoRecharge,
  type Item,
  ItemGrid,
  ItemNumElement,
  RechargeManager,
  RechargeType,
  richText,
  ShopEnum,
  StageClosePanel,
  setComponentRed,
} from '../../../common';
import { ActivityGraphWorker, type ActivityWindow, activityModule, Rewards } from '../../../common/eventWindow';
import { button, label, markup, Node, picture, row, shape, tabs } from '../../../engine';
import { latest, onReply, onTick, redDots, send } from '../../../model';
import { type Reply, RewardState, SpecialGiftType } from '../../../protocol';
import { AppConfig, ColorEnum, DataBase, t } from '../../../tables';
import { oneGift, specialGift } from './models';

class GoodGiftPanel extends StageClosePanel {
  private readonly gifts = new Rewards(this.body, { centerX: 0, y: 296, size: 150, space: 30 });
  readonly btn = button(this.body, { look: 'yellow', width: 260, centerX: 0, y: 484, text: t('领取') });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}good_gift_bg.png` });
  }

  /**
   * The reward state arrives in `oldid` and picks the button text by position: 0 offers the
   * recharge, 1 the claim, 2 says it is claimed. Any other value falls back to the claim text.
   */
  setInfo({ articlelist, oldid: state }: Reply<'GOOD_INFO'>): void {
    this.gifts.setItems(articlelist);
    this.btn.text = t(['前往充值', '领取', '已领取'][state] ?? '领取');
    this.btn.grey = state === RewardState.claimed;
  }
}

class GoodGiftGraphWorker extends ActivityGraphWorker<GoodGiftPanel, 'GOOD_INFO'> {
  constructor(panel: GoodGiftPanel) {
    super('GoodGiftGraphWorker', panel, 'GOOD_INFO');
    // Kept apart from setInfo because the red dots can change without new gift data. It runs after
    // each reply and on each 'NEW_TIP'.
    const showTip = () => setComponentRed(panel.btn, redDots.has('To_Pupsend_Props_Tip'));
    this.onInfo((reply) => {
      panel.setInfo(reply);
      showTip();
    });
    onReply(this, 'NEW_TIP', showTip);
    this.onClaim('GOOD_GET_REWARD');
    panel.btn.on('tap', () => {
      // Read at the tap, so the latest reply counts. Before the first reply the state is
      // undefined, and the tap does nothing.
      const state = latest('GOOD_INFO')?.oldid;
      if (state === RewardState.ready) send('GOOD_GET_REWARD');
      // Also ends the handler after a claim was sent, so only a waiting gift closes the window and
      // leads to the shop.
      if (state !== RewardState.waiting) return;
      panel.closePanel();
      gotoRecharge(ShopEnum.GOLD_SHOP);
    });
  }
}

/** A gift for making a purchase. */
export const GoodGiftModule = activityModule({
  pictures: ['good_gift_bg.png'],
  panel: () => new GoodGiftPanel(),
  worker: (panel) => new GoodGiftGraphWorker(panel),
});

/** An item of the one-time gift; the two featured dice have a caption. */
class GiftCard extends Node {
  private readonly icon;
  private readonly nameTxt;
  private readonly countTxt;

  /**
   * The caption decides the size as well as the look: 220 by 244 with one, 186 by 200 without.
   */
  constructor(parent: Node, caption = '') {
    const width = caption ? 220 : 186;
    super(parent, { width, height: caption ? 244 : 200 });
    picture(this, { src: `library/task_${caption ? 'grand' : 'open'}.png`, slice: '24,24,24,24', width, height: this.height });
    const line = { width: width - 24, x: 12, height: 30, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    if (caption) label(this, { ...line, look: 'emphasis', text: t(caption), y: 14 });
    const top = caption ? 46 : 14;
    // The 76 below the icon is room for the name and the count, whose upper line reaches 44 + 30 =
    // 74 from the bottom. With a caption the icon is 244 - 46 - 76 = 122 high, without one 200 -
    // 14 - 76 = 110.
    this.icon = new ItemGrid(this, { x: 12, y: top, width: width - 24, height: this.height - top - 76 });
    this.icon.showTip = true;
    this.nameTxt = label(this, { ...line, look: 'small', bottom: 44 });
    this.countTxt = label(this, { ...line, look: 'emphasis', bottom: 17 });
  }

  setInfo(item: Item): void {
    this.icon.setInfo(item);
    this.nameTxt.text = entityOf(item).article?.name ?? '';
    // A count of zero or none leaves the label empty instead of showing 'X0'.
    this.countTxt.text = item.num ? `X${item.num}` : '';
  }
}

class OneGiftPanel extends StageClosePanel {
  private readonly cells: GiftCard[];
  private readonly timeTxt = markup(this.body, { look: 'value', x: 20, y: 742, width: 640, height: 32, align: 'center' });
  readonly btn = button(this.body, { look: 'yellow', width: 290, height: 78, centerX: 0, y: 790 });
  /**
   * Lies on top of the button, so it must not be touchable, or it would take the taps meant for
   * the button.
   */
  private readonly price = new Node(this.btn, { width: 290, height: 70, touchable: false });
  private readonly oldPriceTxt = label(this.price, {
    look: 'value',
    x: 20,
    width: 100,
    height: 68,
    align: 'center',
    valign: 'middle',
  });
  private readonly newPriceTxt = label(this.price, {
    look: 'yellow',
    x: 130,
    width: 140,
    height: 68,
    align: 'center',
    valign: 'middle',
  });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}one_gift_bg.png` });
    const dice = row(this.body, { centerX: 0, y: 268, space: 20 });
    const others = row(this.body, { centerX: 0, y: 526, space: 14 });
    // The order matters, because setInfo pairs cells and rewards by index: rewards 0 and 1 go to
    // the captioned cards, 2 to 4 to the plain ones.
    this.cells = [
      ...['单体高攻', '群体利器'].map((caption) => new GiftCard(dice, caption)),
      ...[0, 1, 2].map(() => new GiftCard(others)),
    ];
    // Strikes out the old price. The bar runs from 28 to 112 and so has its middle at 70, the same
    // as the label, which starts at 20 and is 100 wide.
    shape(this.price, { x: 28, y: 31, draw: (pen) => pen.roundRect(0, 0, 84, 5, 2, ColorEnum.COLOR_RED_STROKE) });
    label(this.body, { look: 'caption', text: t('终身限购一次'), centerX: 0, y: 880 });
  }

  setInfo({ reward, shopid }: typeof oneGift): void {
    this.cells.forEach((cell, i) => {
      // A reward list shorter than the five cells leaves the remaining cards as they are.
      if (reward[i]) cell.setInfo(reward[i]);
    });
    const offer = DataBase.getElementById('shop', shopid);
    const { isBought } = oneGift;
    // The prices and the button's own text share one place, so one is emptied or hidden while the
    // other shows.
    this.price.visible = !isBought;
    this.oldPriceTxt.text = t('xRMB', [offer?.price ?? '']);
    this.newPriceTxt.text = t('xRMB', [offer?.displaynum ?? 1]);
    this.btn.text = isBought ? t('已购买') : '';
    this.btn.grey = isBought;
    this.setTime();
  }

  /**
   * Reads the model itself and takes no argument, since the tick calls it between replies. After
   * the purchase the wording changes from a limited offer to a plain countdown.
   */
  setTime(): void {
    this.timeTxt.text = richText(oneGift.isBought ? '活动倒计时' : '限时抢购X后消失', oneGift.timeLeft, ColorEnum.COLOR_WHITE);
  }
}

class OneGiftGraphWorker extends ActivityGraphWorker<OneGiftPanel, 'ONEGIFT_INFO'> {
  constructor(panel: OneGiftPanel) {
    super('OneGiftGraphWorker', panel, 'ONEGIFT_INFO', { refusal: 'told' });
    this.onInfo(() => panel.setInfo(oneGift));
    // Renews just the time on a tick; the cards and prices wait for a reply.
    onTick(this, 'ONEGIFT_INFO', () => panel.setTime());
    this.askAfterPurchase();
    panel.btn.on('tap', () => {
      // The shop entry is looked up at the tap with the model's current id. A gift already bought
      // or without an entry starts no payment.
      const offer = DataBase.getElementById('shop', oneGift.shopid);
      if (!oneGift.isBought && offer) RechargeManager.startRecharge(offer.num, RechargeType.pack, offer.id);
    });
  }
}

export const OneGiftModule = activityModule({
  pictures: ['one_gift_bg.png'],
  panel: () => new OneGiftPanel(),
  worker: (panel) => new OneGiftGraphWorker(panel),
  releasesOnClose: true,
});

class SpecialGiftPanel extends StageClosePanel {
  readonly days = tabs(this.body, { centerX: 0, y: 272, space: 14, index: 0, button: { width: 190, height: 50, textSize: 24 } });
  private readonly items = row(this.body, { centerX: 0, y: 346, space: 18 });
  readonly btnClaim = button(this.body, { look: 'green', width: 240, y: 578 });
  readonly btnBuy = button(this.body, { look: 'yellow', width: 240, x: 352, y: 578 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}specialgift_bg.png` });
    this.days.names = [0, 1, 2].map((day) => t(`day_${day}`));
  }

  setInfo({ specialgiftreward, type, showmoney }: typeof specialGift, index: number): void {
    // A day without data shows as an empty row with state 0, so the panel can be drawn for any
    // tab.
    const { state, articlelist } = specialgiftreward[index] ?? { state: 0, articlelist: [] };
    this.days.index = index;
    // The item cells are built anew for each day, so those of the day shown before have to go
    // first.
    this.items.clear();
    for (const item of articlelist) new ItemNumElement(this.items, { width: 170, height: 214, bg: '' }).setInfo(item);
    this.btnClaim.text = t(state === RewardState.claimed ? '已领取' : '领取');
    this.btnClaim.grey = state === RewardState.claimed;
    setComponentRed(this.btnClaim, state === RewardState.ready);
    this.btnBuy.text = t('符号价格', [showmoney]);
    this.btnBuy.visible = type === SpecialGiftType.onSale;
    // Both places centre the buttons on 340. Side by side they span 88 to 592 with a gap of 24,
    // and the claim button alone spans 220 to 460.
    this.btnClaim.x = this.btnBuy.visible ? 88 : 220;
    this.setTips();
  }

  /**
   * Separate from setInfo so that a 'NEW_TIP' can renew the dots without rebuilding the items. A
   * day without an entry gets no dot.
   */
  setTips(): void {
    const tips = specialGift.getRewardsTips();
    this.days.buttons.forEach((tab, i) => {
      setComponentRed(tab, tips[i] ?? false);
    });
  }
}

class SpecialGiftGraphWorker extends ActivityGraphWorker<SpecialGiftPanel, 'SPECIALGIFT_INFO'> {
  /**
   * The value -1 means that no day has been chosen since the window was opened.
   */
  private day = -1;

  constructor(panel: SpecialGiftPanel) {
    super('SpecialGiftGraphWorker', panel, 'SPECIALGIFT_INFO', { refusal: 'told' });
    this.onInfo(() => {
      // Chooses a day only on the first reply, so later ones leave the player's tab alone. A
      // negative index from the model becomes 0, the first day.
      if (this.day < 0) this.day = Math.max(0, specialGift.getCanRewardsIndex());
      panel.setInfo(specialGift, this.day);
    });
    this.onClaim('SPECIALGIFT_REWARDS', { showsFirst: true });
    this.askAfterPurchase();
    onReply(this, 'NEW_TIP', () => panel.setTips());
    // The day is stored as well as shown, because both the claim and the next reply use it.
    panel.days.on('change', (day: number) => {
      this.day = day;
      panel.setInfo(specialGift, day);
    });
    panel.btnBuy.on('tap', () => RechargeManager.startRecharge(specialGift.money, RechargeType.specialGift));
    panel.btnClaim.on('tap', () => this.claim());
  }

  override begin(window: ActivityWindow): void {
    // Cleared before the base method starts the window, so that the first reply chooses a day
    // afresh.
    this.day = -1;
    super.begin(window);
  }

  /**
   * The state of the whole gift is checked before that of the day: while it is on sale each day
   * answers that it must be bought first, and once it is over each day counts as claimed. Only
   * then does the day's own state matter, and a day without data gets the message that it is too
   * early. The id sent is the day's index from 0.
   */
  private claim(): void {
    const { type, specialgiftreward } = specialGift;
    const state = specialgiftreward[this.day]?.state;
    if (type === SpecialGiftType.onSale) addMsg(t('请先购买'));
    else if (type === SpecialGiftType.over) addMsg(t('已领取'));
    else if (state === RewardState.ready) send('SPECIALGIFT_REWARDS', { id: this.day });
    else addMsg(t(state === RewardState.claimed ? '已领取' : '还未到达领取天数！'));
  }
}

export const SpecialGiftModule = activityModule({
  pictures: ['specialgift_bg.png'],
  panel: () => new SpecialGiftPanel(),
  worker: (panel) => new SpecialGiftGraphWorker(panel),
  releasesOnClose: true,
});
