import { AdvertisementManager, addMsg, currencyButton, setComponentRed } from '../../common';
import { button, label, picture, row } from '../../engine';
import { redDots, userInfo } from '../../model';
import { AdvertisementCollection, AppConfig, ColorEnum, Locale, t } from '../../tables';
import { GoodsCell, pictureOf } from './goodsCell';
import type { ShopInfo } from './model';
import { Notice, ShopGrid, shelves, type Target, timeText } from './shopGrid';
import { ShopEnum } from './shopTypes';

const { getAdOpen, DAILY_SHOP_REFRESH, HIGH_MALL_SHOP_ADD } = AdvertisementCollection;
/** How new goods are paid for. */
export enum Refresh {
  free,
  diamonds,
  coins,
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
    this.shop = shop;
    this.goods.clear();
    for (const goods of shop.everydayList) {
      new GoodsCell(this.goods, goods).on('tap', () => this.raise('.shop.buy.everyday.goods', goods));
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
    const hint = (key: string) => Locale.getHtmlString(key, [yellow, needrefreshnum, yellow]) ?? '';
    this.clock.text = timeText('商品刷新倒计时X', cdtime);
    this.hint.text =
      islook === 1
        ? `${timeText('倒计时时间', advertisementtime)}<br/>${hint('最多手动刷新x')}`
        : hint('最多再看x次必刷新传说骰子');
  }

  private get isFree(): boolean {
    return userInfo.monthcard === 1 && this.shop?.isviplook === 0;
  }

  private refresh(): void {
    const choose = (way: Refresh) => this.raise('.daily.shop.refresh', way);
    if (!getAdOpen(DAILY_SHOP_REFRESH)) choose(Refresh.diamonds);
    else if (this.isFree) {
      choose(Refresh.free);
      addMsg(t('月卡免除本次观看广告'));
    } else AdvertisementManager.confirmAd(DAILY_SHOP_REFRESH, () => choose(Refresh.free));
  }
}

/** Rare goods, each at its own discount. */
export class HighMallShop extends ShopGrid {
  private readonly coins = row(this.content, { space: 6, align: 'middle' });
  private readonly goods = shelves(this.content);
  private readonly buttons = row(this.content, { space: 16, align: 'middle' });
  private readonly btnRefresh = currencyButton(this.buttons, { look: 'yellow', width: 300, height: 76, price: t('刷新商品') });
  private readonly btnFree = button(this.buttons, { look: 'yellow', width: 300, height: 76, text: t('特权免费刷新') });
  private readonly btnVideo = button(this.buttons, { skin: 'shop/high_mall_game_count.png', scale: 1.3 });
  private readonly clock = new Notice(this.content);
  private shop: ShopInfo | undefined;

  constructor(target: Target) {
    super(ShopEnum.HIGH_MALL_SHOP, target);
    this.btnRefresh.on('tap', () => this.refresh());
    for (const free of [this.btnFree, this.btnVideo]) free.on('tap', () => this.refreshFree());
  }

  override setInfo(shop: ShopInfo): void {
    this.shop = shop;
    const coin = pictureOf(shop.legendrefarticle?.id ?? 0);
    this.coins.clear();
    label(this.coins, { look: 'value', text: t('拥有刷新币数量：') });
    picture(this.coins, { src: coin, width: 44, height: 44, fit: 'inside' });
    label(this.coins, { look: 'value', text: shop.legendrefarticle?.num ?? 0, color: ColorEnum.COLOR_YELLOW_TEXT });
    this.goods.clear();
    for (const goods of shop.highMallList) {
      new GoodsCell(this.goods, goods).on('tap', () => this.raise('.shop.bug.high.mall.goods', goods));
    }
    this.btnRefresh.setIcon(coin);
    const hasFree = getAdOpen(HIGH_MALL_SHOP_ADD) && shop.legendshopref > 0;
    this.btnFree.visible = hasFree && this.isExempt;
    this.btnRefresh.visible = !this.btnFree.visible;
    this.btnVideo.visible = hasFree && shop.legendshopexemptref <= 0 && userInfo.monthcardbig === 0;
  }

  override showTime({ cdtime }: ShopInfo): void {
    this.clock.text = timeText('商品刷新倒计时X', cdtime);
  }

  private get isExempt(): boolean {
    return userInfo.monthcardbig === 1 && (this.shop?.legendshopexemptref ?? 0) > 0;
  }

  private refresh(): void {
    const { legendrefarticle, legendrefnum = 0 } = this.shop ?? {};
    this.raise('.shop.high.mall', (legendrefarticle?.num ?? 0) >= legendrefnum ? Refresh.coins : Refresh.diamonds);
  }

  private refreshFree(): void {
    const choose = () => this.raise('.shop.high.mall', Refresh.free);
    if (this.isExempt) {
      choose();
      addMsg(t('特权免费刷新'));
    } else AdvertisementManager.confirmAd(HIGH_MALL_SHOP_ADD, choose);
  }
}
