/*
 * Builds the daily section of the shop: a few goods, the time until they change, and a button that
 * refreshes them early. A refresh is paid with diamonds, with an advert or by the month card.
 * `setInfo` dresses the button and `refresh` picks the way, both from `getAdOpen` and `isFree`, so
 * a change to one has to be made in the other.
 */
import { AdvertisementManager, addMsg, currencyButton, setComponentRed } from '../../common';
import { type Node, picture } from '../../engine';
import { AdvertisementCollection, redDots, userInfo } from '../../model';
import { RefreshPayment } from '../../protocol';
import { AppConfig, ColorEnum, Locale, t } from '../../tables';
import { GoodsCell } from './goodsCell';
import { type Goods, SaleState, type ShopInfo } from './model';
import { Notice, timeText } from './notice';
import { ShopGrid, shelves, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

/**
 * `getAdOpen` is called without its object from here on, so it must not rely on `this`.
 */
const { getAdOpen, DAILY_SHOP_REFRESH } = AdvertisementCollection;

class DailyShopElement extends GoodsCell {
  constructor(parent: Node, goods: Goods) {
    // Goods at price 0 that are already sold show neither the free label nor the red dot.
    const isFree = goods.price === 0 && goods.state !== SaleState.sold;
    super(parent, goods, isFree ? { text: t('免费') } : undefined);
    this.markNewDie();
    setComponentRed(this, isFree);
  }
}

/** A few goods a day at good prices. */
export class DailyShop extends ShopGrid {
  private readonly clock = new Notice(this.content);
  private readonly goods = shelves(this.content);
  private readonly btnRefresh = currencyButton(this.content, { look: 'yellow', width: 300, height: 76 });
  private readonly hint = new Notice(this.content);
  private shop: ShopInfo | undefined;

  constructor(target: Target) {
    super(ShopEnum.DAILY_SHOP, target);
    picture(this.content, { src: `${AppConfig.BG_URL}daily_banner.png`, width: 650, height: 124, under: true });
    this.btnRefresh.on('tap', () => this.refresh());
  }

  override setInfo(shop: ShopInfo): void {
    // Has to be stored before `isFree` is read below, which would otherwise judge by the previous
    // data.
    this.shop = shop;
    this.goods.clear();
    for (const goods of shop.everydayList) {
      new DailyShopElement(this.goods, goods).on('tap', () => this.raise('.shop.buy.everyday.goods', goods));
    }
    const { btnRefresh } = this;
    const isVideo = getAdOpen(DAILY_SHOP_REFRESH);
    btnRefresh.disabled = shop.islook === 1;
    btnRefresh.currency = isVideo ? 'video' : 'diamond';
    btnRefresh.price = isVideo ? t(this.isFree ? '月卡免费刷新' : '刷新特价商品') : shop.advdiamond;
    setComponentRed(btnRefresh, redDots.has('EVERYDAY_SHOP_TIP_ID'));
  }

  override showTime({ cdtime, advertisementtime, islook, needrefreshnum }: ShopInfo): void {
    const { COLOR_YELLOW_TEXT: yellow } = ColorEnum;
    // The colour is passed twice, around the number, because the text has a coloured place before
    // and after it.
    const hint = (key: string) => Locale.getHtmlString(key, [yellow, needrefreshnum, yellow]) ?? '';
    this.clock.text = timeText('商品刷新倒计时X', cdtime);
    // While `islook` is 1 the button is disabled, and the hint puts the waiting time above the
    // number of refreshes.
    this.hint.text =
      islook === 1
        ? `${timeText('倒计时时间', advertisementtime)}<br/>${hint('最多手动刷新x')}`
        : hint('最多再看x次必刷新传说骰子');
  }

  /**
   * False until the first `setInfo`, as there is no shop data yet.
   */
  private get isFree(): boolean {
    return userInfo.monthcard === 1 && this.shop?.isviplook === 0;
  }

  /**
   * With adverts off, diamonds are the only way, even for holders of the month card. The card and
   * a confirmed advert both raise `RefreshPayment.free`; the card just skips the advert and says
   * so.
   */
  private refresh(): void {
    const choose = (way: RefreshPayment) => this.raise('.daily.shop.refresh', way);
    if (!getAdOpen(DAILY_SHOP_REFRESH)) choose(RefreshPayment.diamonds);
    else if (this.isFree) {
      choose(RefreshPayment.free);
      addMsg(t('月卡免除本次观看广告'));
    } else AdvertisementManager.confirmAd(DAILY_SHOP_REFRESH, () => choose(RefreshPayment.free));
  }
}
