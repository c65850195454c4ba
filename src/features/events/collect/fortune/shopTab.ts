/*
 * Draws the fortune shop: rows of packs sold for money and, on the first page, a strip with a free
 * gift. Each row looks up its shop entry by id and lays out the items, the two prices and the
 * discount. Nothing is bought or claimed here; taps emit an event on the target node given by the
 * owner, with the pack or gift as payload. `LuckShopElement` also works outside
 * `GoodLuckShopContainer`, in any column with a target.
 */
import {
  discountText,
  entityOf,
  InfoMode,
  type Item,
  nameAndCount,
  ShakeRewardGrid,
  showChoiceChest,
  showDiceChest,
  showDiceInfo,
} from '../../../../common';
import { button, column, label, Node, Picture, picture } from '../../../../engine';
import { diceList } from '../../../../model';
import { LuckyPackState, type Message, RewardState } from '../../../../protocol';
import { AppConfig, type ArticleEntity, ColorEnum, DataBase, type ShopVo, t } from '../../../../tables';
import type { Luck } from './signTab';

export type Pack = Message<'LuckyShop'>;
const width = 616;

/**
 * Draws one item around the horizontal centre `middle`; an entry without an article draws nothing.
 * The order of the tests matters: dice chests, gold and diamonds get fixed pictures, and whatever
 * remains uses its own icon and the colour of its quality.
 */
function addItem(parent: Node, { article, num }: ArticleEntity, middle: number, isLarge: boolean): void {
  if (!article) return;
  const [icon, color] = article.isdicechest
    ? ['shop/gift_chest.png', ColorEnum.COLOR_YELLOW_TEXT]
    : article.isgold
      ? ['shop/gold_1.png', ColorEnum.COLOR_YELLOW_TEXT]
      : article.isdiamond
        ? ['shop/diamond_1.png', ColorEnum.COLOR_GREEN_TEXT]
        : [article.iconUrl, ColorEnum.getColorByDiceQuality(article.pinzhi)];
  const light = isLarge ? 170 : 140;
  const size = isLarge ? 112 : 96;
  const place = new Node(parent, { x: middle - 120, y: 44, width: 240, height: 160 });
  picture(place, {
    src: `shop/light_${isLarge ? 'l' : 's'}.png`,
    x: 120 - light / 2,
    y: 58 - light / 2,
    width: light,
    height: light,
  });
  picture(place, { src: icon, x: 120 - size / 2, y: 58 - size / 2, width: size, height: size, fit: 'inside' });
  label(place, {
    look: 'amount',
    text: nameAndCount(article.name, num),
    color,
    width: 240,
    y: 116,
    align: 'center',
    overflow: 'shrink',
  });
}

/**
 * Walks down the whole tree, because pictures such as icons and badges sit inside other nodes.
 */
function greyPictures(node: Node): void {
  if (node instanceof Picture) node.grey = true;
  for (const child of node.children) if (child instanceof Node) greyPictures(child);
}

const Contents = { chest: 1, die: 2, choiceChest: 3 };

/**
 * Opens the window that fits the contents of the pack. An unknown type, or a die that cannot be
 * found, opens nothing.
 */
function explain({ articleType, boxid, reward }: ShopVo): void {
  const die = diceList.getDiceAlways(entityOf({ id: boxid }).article?.secondid ?? 0);
  if (articleType === Contents.chest) showDiceChest(boxid);
  else if (articleType === Contents.die && die) showDiceInfo(die, InfoMode.viewOnly);
  else if (articleType === Contents.choiceChest) showChoiceChest(reward);
}

/** A pack for real money. Emits '.lucksign.shop.buy' on the target. */
export class LuckShopElement extends Node {
  constructor(parent: Node, pack: Pack, target: Node) {
    super(parent, { width, height: 214 });
    const row = DataBase.getElementById('shop', pack.shopid);
    const ground = picture(this, { src: `${AppConfig.BG_URL}shopGift.png` });
    // A pack unknown to the shop table keeps its empty background and gets no tap handler.
    if (!row) return;
    const isSold = pack.type === LuckyPackState.sold;
    label(this, { look: 'value', text: row.name, x: 24, y: 14, width: 220, overflow: 'shrink' });
    // One gift is drawn large in the middle, at 308. With two, the first stands large at 431.2 and
    // the second small at 184.8, with a plus between them; further gifts are not drawn.
    const [first, second] = row.giftList;
    if (row.giftList.length === 1) addItem(this, first, width / 2, true);
    else if (first) {
      addItem(this, first, width * 0.7, true);
      addItem(this, second, width * 0.3, false);
      picture(this, { src: 'goodlucksign/add_flag.png', centerX: 0, y: 84 });
    }
    this.addPrice(row, isSold);
    const badge = picture(this, { src: 'goodlucksign/discount.png', right: -8, y: -12 });
    const middle = { width: 84, height: 80, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(badge, { ...middle, look: 'caption', text: discountText(row) });
    // Has to follow the items, the price and the badge to reach their pictures. The help button is
    // added afterwards and keeps its colours.
    if (isSold) greyPictures(this);
    // Stops taps on a sold pack, while its help button goes on working.
    ground.touchable = !isSold;
    ground.on('tap', () => target.emit('.lucksign.shop.buy', pack));
    if (row.boxid) button(this, { skin: 'library/btn_help.png', right: 16, bottom: 22, onTap: () => explain(row) });
  }

  private addPrice({ price, displaynum }: ShopVo, isSold: boolean): void {
    const line = new Node(this, { right: 92, y: 12, width: 270, height: 36 });
    if (isSold) {
      label(line, { look: 'good', size: 25, text: t('已购买'), width: 270, align: 'right' });
      return;
    }
    const now = label(line, { look: 'heading', text: t('符号价格', [displaynum]), y: -6 });
    // Prices are placed from the right by their measured width. If the new one is 80 wide and the
    // old one 100, they start at 190 and 190 - 100 - 18 = 72, and the stroke runs from 67 over
    // 110.
    now.x = 270 - now.textWidth;
    const before = label(line, { look: 'amount', text: t('原价符号价格', [price]), y: 2 });
    before.x = now.x - before.textWidth - 18;
    picture(line, { src: 'goodlucksign/line_xie.png', x: before.x - 5, y: 15, width: before.textWidth + 10, height: 6 });
  }
}

/** Packs on two pages, and a free gift on the first. */
export class GoodLuckShopContainer extends Node {
  private readonly rows = column(this, { x: 32, y: 14, space: 14 });
  readonly costBtn = button(this, { look: 'blue', width: 240, centerX: 0, y: 610 });

  constructor(private readonly target: Node) {
    super(null, { width: 680, height: 700 });
    picture(this, { src: 'goodlucksign/shelf.png', x: 18, y: 2, under: true });
  }

  /**
   * Rebuilds the rows for page 0 or the page after it. Without shop data the list is empty, but
   * the button still gets its caption, which names the page it leads to.
   */
  setInfo(luckshop: Luck['luckshop'], page: number): void {
    const { rows, target } = this;
    rows.clear();
    // Added before the packs, since the column stacks its rows in the order they arrive.
    if (page === 0 && luckshop?.freebox) this.addFreeGift(luckshop.freebox);
    const packs = (page === 0 ? luckshop?.shop : luckshop?.shop2) ?? [];
    // Sorts a copy, because sorting in place would reorder the list inside the reply.
    for (const pack of [...packs].sort((a, b) => a.shopid - b.shopid)) new LuckShopElement(rows, pack, target);
    this.costBtn.text = t(page === 0 ? '下一页' : '上一页');
  }

  private addFreeGift(gift: Item): void {
    const isReady = gift.state === RewardState.ready;
    const strip = new Node(this.rows, { width, height: 128 });
    picture(strip, { src: `${AppConfig.BG_URL}gift_bg.png` });
    const text = { look: 'value', x: 30, width: 410, height: 118, valign: 'middle', wrap: true } as const;
    label(strip, { ...text, text: t('吉祥商店免费礼物领取') });
    const ground = picture(strip, {
      src: `library/reward_${isReady ? 'can_get' : 'haveget_bg'}.png`,
      x: 476,
      y: 10,
      width: 100,
      height: 100,
    });
    const cell = new ShakeRewardGrid(ground, { x: 10, y: 8, width: 80, height: 80 });
    cell.setInfo(gift, gift.state ?? 0);
    // The item's tip is offered only while there is nothing to claim.
    cell.showTip = !isReady;
    label(ground, { look: 'caption', text: `x${entityOf(gift).num}`, width: 92, y: 72, align: 'right' });
    cell.on('.select', () => this.target.emit('.lucksign.gift.get.reward', gift));
  }
}
