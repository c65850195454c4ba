/*
 * Builds the shop sections that are made of large banners: purchase gifts, a recruiting poster and
 * three plain links. Taps are passed on through raise, with the gift's index or a Recruit value
 * where the listener has to tell them apart. FirstChargeShop and FragmentGiftShop follow the shop
 * data in setInfo; the other sections are finished in their constructors. FirstChargeShop also
 * remembers the last status, so that a reply with the same one leaves its banners in place.
 */
import { changeTimeToDateFormat, costButton, RotationStack, setComponentRed } from '../../common';
import { button, column, label, Node, picture, row } from '../../engine';
import { redDots } from '../../model';
import { TopUpGift, TopUpGiftsLeft } from '../../protocol';
import { AppConfig, ColorEnum, DataBase, t } from '../../tables';
import { fullPrice, type ShopInfo } from './model';
import { ShopGrid, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

const bannerSize = { width: 720, height: 304 };
const { first, sum } = TopUpGift;
/** The banners to show, by the gifts that are left. */
const bannersOf: Record<number, number[]> = { [TopUpGiftsLeft.first]: [first], [TopUpGiftsLeft.both]: [first, sum] };

/** The gifts for a first purchase and for a sum. */
export class FirstChargeShop extends ShopGrid {
  private readonly frame = new Node(this.content, { width: bannerSize.width, height: bannerSize.height + 24 });
  private readonly rotationStack = new RotationStack(this.frame, { ...bannerSize, autoMove: true });
  /**
   * With -1 here, a first status of 0 or more gets past the comparison in setInfo and builds the
   * banners.
   */
  private lastRechargestatus = -1;

  constructor(target: Target) {
    super(ShopEnum.FIRST_RECHARGE, target);
    this.rotationStack.on('.stop.move.scene', (isStopped: boolean) => this.raise('.stop.move.scene', isStopped));
  }

  override setInfo({ rechargestatus }: ShopInfo): void {
    // Stands before the early return, because the red dots can change while the status stays the
    // same.
    this.showTip();
    if (rechargestatus === this.lastRechargestatus) return;
    this.lastRechargestatus = rechargestatus;
    // A status without an entry in bannersOf shows the sum gift alone.
    const banners = (bannersOf[rechargestatus] ?? [sum]).map((index) => {
      // File numbers start at 1, so index 0 loads banner_01.png. The banners are made without a
      // parent because the stack receives them below.
      const banner = picture(null, { src: `${AppConfig.BG_URL}banner_0${index + 1}.png`, ...bannerSize });
      banner.on('tap', () => this.raise('.first.charge.shop', index));
      return banner;
    });
    this.rotationStack.addContainers(banners);
  }

  override onSelect(): void {
    this.rotationStack.stopMove();
    this.rotationStack.select(0, false);
  }

  override showTip(): void {
    setComponentRed(this.frame, redDots.has('Any_Amount_Tip', 'GIFT_Bag_Tip'), 1, { x: 44, y: 10 });
  }
}

/**
 * Only help has a set value and the rest count up from it: once is 0, tenTimes 1 and die 2. A
 * plain truth test would therefore take once for no choice.
 */
export enum Recruit {
  help = -1,
  once,
  tenTimes,
  die,
}

/** Recruits legendary dice for diamonds; one kind comes more often than the others. */
export class FragmentGiftShop extends ShopGrid {
  private readonly poster = picture(this.content, { width: 650, height: 304 });
  private readonly dieImg = picture(this.poster, { width: 220, height: 220, x: 20, y: 28, fit: 'grow' });
  private readonly words = column(this.poster, { x: 256, y: 34, space: 6 });
  private readonly buttons = row(this.poster, { right: 22, y: 190, space: 12 });
  /**
   * The order of these fields matters: addButton needs this.buttons, and the mark below needs
   * this.tenTimes.
   */
  private readonly single = this.addButton(1, Recruit.once);
  private readonly tenTimes = this.addButton(10, Recruit.tenTimes);
  private readonly mark = picture(this.tenTimes, { src: 'shop/fragment_nine.png', right: -16, top: -52, scale: 0.85 });

  constructor(target: Target) {
    super(ShopEnum.FRAGMENT_GIFT_SHOP, target);
    picture(this.poster, { src: 'shop/light_l.png', width: 260, height: 260, x: 2, y: 16 });
    // The light was added after the die's picture, so the die is added again to stand in front of
    // it.
    this.poster.add(this.dieImg);
    this.dieImg.on('tap', () => this.choose(Recruit.die));
    button(this.poster, { skin: 'library/btn_help.png', right: 18, y: 18, onTap: () => this.choose(Recruit.help) });
  }

  override setInfo({ upactivityshop }: ShopInfo): void {
    const row = upactivityshop && DataBase.getElementById('shop', upactivityshop.id);
    // Without an event, or without its row in the shop table, the poster stays as it was.
    if (!row) return;
    const { diceid, discount, money1, money2, starttime, endtime } = upactivityshop;
    const die = DataBase.getElementById('dice', diceid);
    this.poster.src = row.banner;
    this.dieImg.src = die?.article?.iconUrl ?? '';
    this.words.clear();
    label(this.words, { look: 'title', text: die?.article?.name ?? '', width: 316, overflow: 'shrink' });
    label(this.words, { look: 'value', text: row.content, color: ColorEnum.COLOR_YELLOW_TEXT });
    // Shown at a discount of 9, for example, and hidden at 10, the full price.
    this.mark.visible = discount !== fullPrice;
    // Both prices come from the event's data, not from the shop table. They are set here because
    // the buttons are built before any data is known.
    this.single.price = money1;
    this.tenTimes.price = money2;
    const days = `${changeTimeToDateFormat(starttime, 'YYYY/MM/dd')}-${changeTimeToDateFormat(endtime, 'MM/dd')}`;
    label(this.words, { look: 'caption', text: t('开启时间x', [days]) });
  }

  private addButton(times: number, recruit: Recruit) {
    const look = recruit === Recruit.once ? 'blue' : 'yellow';
    const onTap = () => this.choose(recruit);
    return costButton(this.buttons, { look, width: 180, height: 84, text: t('招募x次', [times]), currency: 'diamond', onTap });
  }

  private choose(recruit: Recruit): void {
    this.raise('.fragment.gift.click', recruit);
  }
}

/** Leads to the smelting of spare dice into awakening crystals. */
export class AwakeShop extends ShopGrid {
  constructor(target: Target) {
    super(ShopEnum.AWAKE_SMELTING, target);
    const banner = picture(this.content, { src: `${AppConfig.BG_URL}banner_awake.png`, width: 650, height: 220 });
    banner.on('tap', () => this.raise('awake.smelting.shop'));
  }
}

/** Leads to the card flip. Not in use: the list of sections has a plain title for its type. */
export class LuckyShop extends ShopGrid {
  constructor(target: Target) {
    super(ShopEnum.LUCKY_BRAND, target);
    const banner = picture(this.content, { src: `${AppConfig.BG_URL}banner_lucky.png`, width: 650, height: 220 });
    banner.on('tap', () => this.raise('.lucky.card'));
  }
}

/** Leads to the crown pass. */
export class CrownShop extends ShopGrid {
  constructor(target: Target) {
    super(ShopEnum.CROWN_GIFT, target);
    const banner = picture(this.content, { src: `${AppConfig.BG_URL}crown_recharge.png`, width: 650, height: 220 });
    // The event carries no value; the listener learns only that the banner was tapped.
    banner.on('tap', () => this.raise('.shop.crown'));
  }
}
