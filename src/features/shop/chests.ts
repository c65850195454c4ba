/*
 * Builds the royal chest section of the shop: the panel of points, the banner of the dice event,
 * the shelf of chests and a notice. `setInfo` rebuilds the dice and the chests from the shop data,
 * while `showTime` rewrites only the two countdowns and can run often. Nothing is bought here: a
 * tap on the points or on a chest is raised as an event, and the chest goes along with its own.
 */
import {
  changeSecondToHourString,
  chestOf,
  durationInWords,
  EffectDirectMove,
  secondsLeft,
  setComponentRed,
  showArticleTip,
  showHelpAlert,
} from '../../common';
import { button, ease, label, Node, picture, row, type Touch, tween } from '../../engine';
import { Currency } from '../../protocol';
import { AppConfig, ColorEnum, DataBase, t } from '../../tables';
import { type Badges, pictureOf, priceOf, ShelfCell, shopBadges } from './goodsCell';
import type { RoyalChest, ShopInfo } from './model';
import { Notice } from './notice';
import { ShopGrid, shelves, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

/**
 * These lines are keys for `t`, which `help` looks up at the tap and not when the module loads.
 */
const pointsHelp = [
  '1.开启【皇家宝箱】中三档宝箱可获得【宝箱积分】',
  '2.【宝箱积分】可在【积分兑换】中兑换骰子',
  '3.开启宝箱的积分获取数量如下',
  '黄金宝箱  10积分',
  '钻石宝箱  30积分',
  '王者宝箱  100积分',
];
const eventHelp = ['1.活动开启期间，界面上所展示的骰子抽取概率翻倍'];
/**
 * Stopping the touch keeps it from the points panel, which holds one of the help buttons and would
 * raise its own event.
 */
const help = (keys: string[]) => (touch: Touch) => {
  touch.stop();
  showHelpAlert(keys.map((key) => t(key)).join('<br/>'));
};

/**
 * Keyed by the discount of the chest; a discount that is not listed gets no badge.
 */
const eventBadges: Badges = { 5: 'shop/active_five.png', 7: 'shop/active_seven_discount.png' };

/** Sells a heap of gold with a chest as a gift, for diamonds or for a key. */
class ChestBuyElement extends ShelfCell {
  constructor(parent: Node, chest: RoyalChest, index: number, isLast: boolean) {
    super(parent, { height: 330, skin: isLast ? 'shop/item_oriange_bg.png' : undefined });
    const { item, key, isEvent, discount = 0 } = chest;
    // The amount comes from the chest's own reward list. It is 0 if the chest is unknown or holds
    // no gold.
    const gold = chestOf(item.id)?.treasure.rewardList.find(({ id }) => id === Currency.gold)?.num ?? 0;
    // The heaps grow with the position: index 0, 1 and 2 take pictures 2, 4 and 6, and from index
    // 3 on the cap keeps it at 7.
    picture(this, { src: `shop/gold_${Math.min(2 * index + 2, 7)}.png`, width: 104, height: 104, centerX: 0, y: 10 });
    this.addCount(`${gold}`, 100, ColorEnum.COLOR_YELLOW_TEXT);
    picture(this, { src: item.article?.iconUrl, width: 140, height: 128, centerX: 0, y: 138, fit: 'grow' });
    picture(this, { src: 'shop/send.png', right: 8, y: 132, scale: 0.85 });
    if (isLast) picture(this, { src: 'shop/legend_icon.png', centerX: 0, y: 230, scale: 0.8 });
    // One key is enough to replace the price: with three keys the cell shows the key and `3/1`,
    // and a red dot.
    const hasKey = key.num >= 1;
    this.addPrice(hasKey ? { icon: key.article?.iconUrl, text: `${key.num}/1` } : priceOf(chest));
    this.addBadge((isEvent ? eventBadges : shopBadges)[discount]);
    setComponentRed(this, hasKey);
  }
}

/** Where one, two or three dice lie on the banner: x, y, size. */
const places = [
  [[22, -33, 156]],
  [
    [26, -30, 106],
    [82, 20, 98],
  ],
  [
    [50, -30, 105],
    [3, 20, 98],
    [106, 20, 98],
  ],
];

/** A die that comes more often: a light runs over it, and the first one sparkles. */
class ChestDiceIcon extends Node {
  constructor(parent: Node, id: number, [x, y, size]: number[], isFirst: boolean) {
    super(parent, { x, y, width: size, height: size });
    const item = DataBase.getElementById('dice', id)?.article;
    picture(this, { src: item?.iconUrl, width: size, height: size, fit: 'grow' });
    // Cuts the running light down to the middle of the picture. For a size of 100 the window is 68
    // by 66, starting at 16, 20.
    const clipArea = new Node(this, { x: size * 0.16, y: size * 0.2, width: size * 0.68, height: size * 0.66 });
    clipArea.clip = true;
    new EffectDirectMove(clipArea, 'shop/big_animation.png', size).playEffect();
    if (isFirst) {
      const star = picture(this, { src: 'shop/shop_star.png', x: size * 0.9, y: size * 0.14, pivotX: 30, pivotY: 30, alpha: 0 });
      // One round takes 3 seconds: 2300 ms hidden, 100 ms to appear, 600 ms to turn and fade. The
      // last step takes no time and turns the star back while it is invisible, so the next round
      // starts from angle 0.
      tween(star).wait(2300).to({ alpha: 1 }, 100).to({ angle: 100, alpha: 0 }, 600, ease.quadIn).to({ angle: 0 }, 0).repeat();
    }
    // A die missing from the table has no picture, and a tap on it does nothing.
    this.on('tap', () => item && showArticleTip(item));
  }
}

/** The royal chests, their points and the banner of the dice with raised odds. */
export class ChestShop extends ShopGrid {
  /**
   * The outer node holds the place in the content. The inner one starts 20 lower, which makes room
   * for the icon that sticks out above it.
   */
  private readonly points = new Node(new Node(this.content, { width: 650, height: 140 }), { y: 20, width: 650, height: 116 });
  private readonly pointsIcon;
  private readonly pointsTime;
  private readonly pointsHeldIcon;
  private readonly pointsHeld;
  private readonly eventBanner = picture(this.content, {
    src: `${AppConfig.ACTIVE_BANNER_URL}chest_shop_banner.png`,
    width: 650,
    height: 124,
  });
  private readonly eventTime;
  private readonly eventDice = new Node(this.eventBanner, { x: 10 });
  private readonly chests = shelves(this.content);

  constructor(target: Target) {
    super(ShopEnum.ROYAL_CHEST, target);
    const { points, eventBanner } = this;
    picture(points, { src: 'shop/chest_shop_bg.png', slice: '20,20,25,20', x: 60, width: 590, height: 100 });
    this.pointsIcon = picture(points, { x: 15, y: -30, width: 110, height: 96, fit: 'grow', touchable: true });
    picture(points, { src: 'shop/chest_timer_bg.png', y: 82 });
    this.pointsTime = label(points, { look: 'caption', y: 82, width: 140, height: 34, align: 'center', valign: 'middle' });
    label(points, {
      look: 'emphasis',
      size: 19,
      text: t('积分兑换'),
      x: -4,
      y: 56,
      width: 148,
      align: 'center',
      overflow: 'shrink',
    });
    label(points, { look: 'amount', text: t('购买宝箱获得'), x: 170, y: 14 });
    const held = row(points, { x: 170, y: 44, space: 6, align: 'middle' });
    label(held, { look: 'amount', text: t('已拥有积分：') });
    this.pointsHeldIcon = picture(held, { width: 40, height: 40, fit: 'inside' });
    this.pointsHeld = label(held, { look: 'emphasis' });
    button(points, { skin: 'library/btn_help.png', right: 20, y: 22, onTap: help(pointsHelp) });
    points.on('tap', () => this.raise('.shop.chest.points'));
    this.eventTime = label(eventBanner, { look: 'value', x: 250, y: 72, width: 290, align: 'center' });
    button(eventBanner, { skin: 'library/btn_help.png', right: 18, y: 40, onTap: help(eventHelp) });
    new Notice(this.content, t('赠送的宝箱会立即打开'));
  }

  /**
   * Can be called again with new data: dice and chests are cleared first, or they would pile up.
   */
  override setInfo({ chestList, mallacticle, pointarticle, rateupid }: ShopInfo): void {
    this.pointsIcon.src = pictureOf(pointarticle?.id ?? 0);
    this.pointsHeldIcon.src = pictureOf(mallacticle?.id ?? 0);
    this.pointsHeld.text = mallacticle?.num ?? 0;
    // Without raised dice the whole banner goes, help button and countdown included, since they
    // are its children.
    this.eventBanner.visible = rateupid.length > 0;
    this.eventDice.clear();
    // The layout is picked by the number of dice. Five have no layout of their own, so they fall
    // back to the one for three, and the loop below shows only the first three. With none, the
    // loop does not run.
    const layout = places[rateupid.length - 1] ?? places[2];
    // The first one lies above the others.
    for (let i = Math.min(rateupid.length, layout.length) - 1; i >= 0; i--) {
      new ChestDiceIcon(this.eventDice, rateupid[i], layout[i], i === 0);
    }
    this.chests.clear();
    chestList.forEach((chest, i) => {
      // Only the last chest of the list gets the special ground and the legend picture, so the
      // order of `chestList` matters.
      const cell = new ChestBuyElement(this.chests, chest, i, i === chestList.length - 1);
      cell.on('tap', () => this.raise('.shop.chest.box', chest));
    });
  }

  /**
   * The seconds left are worked out anew on each call, so calling this repeatedly with the same
   * data makes both texts count down.
   */
  override showTime({ pointtime, activityuptime }: ShopInfo): void {
    this.pointsTime.text = changeSecondToHourString(secondsLeft(pointtime));
    this.eventTime.text = `${t('活动时间')} ${durationInWords(secondsLeft(activityuptime))}`;
  }
}
