/*
 * Shows the goods of highMallList and up to three buttons that refresh them: paid, free by
 * privilege, or for an advert. setInfo stores the shop, redraws coins and goods and picks the
 * visible buttons, while showTime only rewrites the countdown. The refresh handlers read the
 * stored shop, so they go by the latest setInfo. Purchases and refreshes leave through raise.
 */
import { AdvertisementManager, addMsg, currencyButton } from '../../common';
import { button, label, type Node, picture, row } from '../../engine';
import { AdvertisementCollection, userInfo } from '../../model';
import { RefreshPayment } from '../../protocol';
import { ColorEnum, t } from '../../tables';
import { type Badges, badgeBelowName, GoodsCell, pictureOf, shopBadges } from './goodsCell';
import type { Goods, ShopInfo } from './model';
import { Notice, timeText } from './notice';
import { ShopGrid, shelves, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

const { getAdOpen, HIGH_MALL_SHOP_ADD } = AdvertisementCollection;
const badges: Badges = { ...shopBadges, 6: 'shop/six.png', 8: 'shop/eight.png', 9: 'shop/nine.png' };

class HighMallElement extends GoodsCell {
  constructor(parent: Node, goods: Goods) {
    super(parent, goods);
    // A missing discount becomes 0, which has no badge, and neither does 10, the full price.
    this.addBadge(badges[goods.discount ?? 0], badgeBelowName);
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
    // Has to come before the buttons are set, because isExempt reads it.
    this.shop = shop;
    const coin = pictureOf(shop.legendrefarticle?.id ?? 0);
    this.coins.clear();
    label(this.coins, { look: 'value', text: t('拥有刷新币数量：') });
    picture(this.coins, { src: coin, width: 44, height: 44, fit: 'inside' });
    label(this.coins, { look: 'value', text: shop.legendrefarticle?.num ?? 0, color: ColorEnum.COLOR_YELLOW_TEXT });
    this.goods.clear();
    for (const goods of shop.highMallList) {
      new HighMallElement(this.goods, goods).on('tap', () => this.raise('.shop.bug.high.mall.goods', goods));
    }
    this.btnRefresh.setIcon(coin);
    const hasFree = getAdOpen(HIGH_MALL_SHOP_ADD) && shop.legendshopref > 0;
    this.btnFree.visible = hasFree && this.isExempt;
    // The paid button gives way only to the free one, so it can stand beside the advert button.
    // With the advert open, legendshopref 2, monthcardbig 1 and legendshopexemptref 1, btnFree
    // shows alone; with monthcardbig 0 and legendshopexemptref 0, btnRefresh and btnVideo show.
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
    // Coins are used when they suffice: against a legendrefnum of 5, holding 5 gives coins and
    // holding 3 gives diamonds.
    this.raise('.shop.high.mall', (legendrefarticle?.num ?? 0) >= legendrefnum ? RefreshPayment.coins : RefreshPayment.diamonds);
  }

  private refreshFree(): void {
    const choose = () => this.raise('.shop.high.mall', RefreshPayment.free);
    // Decided by the state at the tap, not by which button was tapped. Without the exemption the
    // request is handed to confirmAd as a callback.
    if (this.isExempt) {
      choose();
      addMsg(t('特权免费刷新'));
    } else AdvertisementManager.confirmAd(HIGH_MALL_SHOP_ADD, choose);
  }
}
