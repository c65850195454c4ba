/*
 * Draws two sections of money offers from the same kind of cell: diamonds for real money, and gold
 * for diamonds. Each setInfo clears its shelf and builds the cells anew, so price colours and
 * badges hold as of that call. A tap on a cell raises the offer itself, a recharge tier or a Goods
 * entry. The recharge section also has a banner whose visibility, light effect and die follow the
 * shop data.
 */
import { EffectDirectMove, showArticleTip } from '../../common';
import { Node, picture } from '../../engine';
import { ColorEnum, DataBase, t } from '../../tables';
import { priceOf, ShelfCell, shopBadges } from './goodsCell';
import type { ShopInfo } from './model';
import { ShopGrid, shelves, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

const height = 220;

/** A heap of money that grows with the offer. */
function addMoneyCell(parent: Node, currency: 'gold' | 'diamond', index: number, amount: string): ShelfCell {
  // The lower height also moves the price line up: addPrice puts it at 220 - 49 = 171.
  const cell = new ShelfCell(parent, { height });
  picture(cell, { src: 'shop/light_s.png', centerX: 0, y: 4 });
  picture(cell, { src: `shop/${currency}_${index + 1}.png`, width: 130, height: 130, centerX: 0, y: 6 });
  cell.addCount(amount, 130, currency === 'gold' ? ColorEnum.COLOR_YELLOW_TEXT : undefined);
  return cell;
}

/** Diamonds for real money. */
export class RechargeShop extends ShopGrid {
  private readonly banner = new Node(this.content, { width: 650, height: 180, visible: false });
  private readonly tiers = shelves(this.content);
  private readonly shine: EffectDirectMove;
  /**
   * Kept for the banner's tap handler, which is set up once, before a die is known.
   */
  private dieId = 0;

  constructor(target: Target) {
    super(ShopEnum.RECHARGE_DIAMOND, target);
    picture(this.banner, { src: 'shop/recharge_bg.png', y: 30 });
    const die = picture(this.banner, { src: 'shop/tou_zi.png', right: 40 });
    const clipArea = new Node(die, { x: 20, y: 28, width: 110, height: 110 });
    clipArea.clip = true;
    this.shine = new EffectDirectMove(clipArea, 'shop/big_animation.png', 200);
    this.banner.on('tap', () => {
      const row = DataBase.getElementById('dice', this.dieId);
      if (row) showArticleTip(row.articleid);
    });
  }

  override setInfo({ diamondlist, firststate, firstdiceid }: ShopInfo): void {
    this.dieId = firstdiceid;
    this.banner.visible = firststate === 1;
    if (this.banner.visible) this.shine.playEffect();
    else this.shine.stopEffect();
    this.tiers.clear();
    diamondlist.forEach((tier, i) => {
      const { diamond, chargediamond, activitedouble, showmoney } = tier;
      // Either zero doubles the offer, so a diamond value of 60 reads 60+60. If both are zero, the
      // badge for activitedouble wins.
      const isDoubled = activitedouble === 0 || chargediamond === 0;
      const cell = addMoneyCell(this.tiers, 'diamond', i, isDoubled ? `${diamond}+${diamond}` : `${diamond}`);
      cell.addPrice({ text: t('x元', [showmoney]) });
      if (isDoubled) cell.addBadge(activitedouble === 0 ? 'shop/active_double.png' : 'shop/double.png');
      cell.on('tap', () => this.raise('.shop.recharge', tier));
    });
  }
}

/** Gold for diamonds. */
export class GoldShop extends ShopGrid {
  private readonly offers = shelves(this.content);

  constructor(target: Target) {
    super(ShopEnum.GOLD_SHOP, target);
  }

  override setInfo({ goldList }: ShopInfo): void {
    this.offers.clear();
    goldList.forEach((goods, i) => {
      // The doubled index skips pictures: offers 0, 1 and 2 use gold_1, gold_3 and gold_5.
      const cell = addMoneyCell(this.offers, 'gold', 2 * i, `${goods.item.num}`);
      cell.addPrice(priceOf(goods));
      // goldList gives the offers before the last one a discount of 10, the full price, which has
      // no badge.
      cell.addBadge(shopBadges[goods.discount ?? 0]);
      cell.on('tap', () => this.raise('.shop.buy.gold', goods));
    });
  }
}
