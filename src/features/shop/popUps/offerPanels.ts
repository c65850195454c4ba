/*
 * Draws the windows of timed offers and the adverts of the shop, and leaves buying and timing to
 * whoever owns a window. A caller fills an offer through setInfo and feeds it the remaining
 * seconds through setTime. A shared base holds the buy button, the countdown and the row of goods;
 * pushed packs add one hook that their subclasses implement to lay out their own content. setInfo
 * may run again on an open window, so the row of goods is replaced each time.
 */
import { changeSecondToHourString, DiceIcon, discountText, entityOf, richText, StageClosePanel } from '../../../common';
import { button, type Layout, label, Node, picture, row } from '../../../engine';
import { diceList } from '../../../model';
import { AppConfig, type ArticleEntity, ColorEnum, type ShopVo, t } from '../../../tables';
import type { Pack } from '../model';
import { Notice } from '../notice';
import { starTag, struckPrice } from '../priceTag';

const paragraph = { look: 'paper', width: 520, centerX: 0, align: 'center', valign: 'middle', wrap: true } as const;

/** What the windows of all timed offers have: a row of goods, a buy button and a countdown. */
abstract class OfferPanel extends StageClosePanel {
  readonly btnBuy = button(this.body, { look: 'yellow', width: 240, height: 76, centerX: 0, bottom: 98 });
  private readonly clock = new Notice(this.body).set({ centerX: 0, bottom: 50 });
  /**
   * The row now on display, kept so that the next call of showGoods can destroy it.
   */
  private goods: Layout | undefined;

  constructor(
    background: string,
    private readonly timeKey: string,
  ) {
    super({ picture: AppConfig.BG_URL + background });
  }

  setTime(seconds: number): void {
    this.clock.text = richText(this.timeKey, changeSecondToHourString(seconds), ColorEnum.COLOR_RED_TEXT);
  }

  /** One cell for each item, in one row that shrinks where it would leave the paper. */
  protected showGoods(items: ArticleEntity[], y: number, make: (parent: Node, item: ArticleEntity) => Node): void {
    this.goods?.destroy();
    const goods = row(this.body, { centerX: 0, y, space: 12 });
    for (const item of items) make(goods, item);
    // Must come after the cells are made, as it needs the full width of the row. With a panel 640
    // wide and a row 700 wide, fit is 560 / 700 = 0.8. A row that is narrow enough keeps a scale
    // of 1.
    const fit = Math.min(1, (this.width - 80) / goods.width);
    // Moves the shrunken row down by half the height it loses, so its middle stays in place: a
    // height of 160 at 0.8 loses 32 and moves by 16.
    this.goods = goods.set({ scale: fit, y: y + (goods.height * (1 - fit)) / 2 });
  }
}

/** Shows what the server pushed. Emits '.click' with an item that the player wants explained. */
export abstract class PushedPackPanel extends OfferPanel {
  constructor(background: string) {
    super(background, '礼包消失倒计时');
  }

  /**
   * Puts the price on the button, turns the pushed articles into entities and passes them to the
   * subclass through showPack.
   */
  setInfo({ articlelist }: Pack, shopVo: ShopVo): void {
    this.btnBuy.text = t('x元', [shopVo.displaynum]);
    this.showPack(
      articlelist.map((item) => entityOf(item)),
      shopVo,
    );
  }

  protected abstract showPack(items: ArticleEntity[], shopVo: ShopVo): void;

  /**
   * The subclass supplies the class of its cells; the tap is wired here, so that each cell reports
   * its own item through the panel.
   */
  protected showItems(items: ArticleEntity[], y: number, Cell: new (parent: Node, item: ArticleEntity) => Node): void {
    this.showGoods(items, y, (parent, item) => {
      const cell = new Cell(parent, item);
      cell.on('tap', () => this.emit('.click', item));
      return cell;
    });
  }
}

class DiceGrowGiftGrid extends Node {
  constructor(parent: Node, { article, num }: ArticleEntity) {
    super(parent, { width: 160, height: 160 });
    picture(this, { src: 'shop/light_y.png', width: 160, height: 160, y: -16 });
    picture(this, { src: article?.iconUrl, width: 119, height: 119, centerX: 0, y: 4, fit: 'grow' });
    label(this, { look: 'value', size: 26, text: `x${num}`, centerX: 0, y: 124 });
  }
}

/** Offered after a new die. */
export class DiceGrowGiftPanel extends PushedPackPanel {
  /**
   * Static, because the module needs the name to list the picture among its assets before a panel
   * exists.
   */
  static readonly background = 'dicegrowgift_bg.png';
  private readonly description = label(this.body, { ...paragraph, y: 496, height: 64 });

  constructor() {
    super(DiceGrowGiftPanel.background);
    label(this.body, { look: 'paperTitle', text: t('购买后立即获得'), centerX: 0, y: 286 });
  }

  protected showPack(items: ArticleEntity[], { content1 }: ShopVo): void {
    this.showItems(items, 334, DiceGrowGiftGrid);
    this.description.text = content1;
  }
}

class GradeGrowthGrid extends Node {
  constructor(parent: Node, { article, num }: ArticleEntity) {
    super(parent, { width: 167, height: 211 });
    picture(this, { src: 'library/grade_yellow.png' });
    label(this, { look: 'small', text: article?.name, x: 10, y: 14, width: 147, align: 'center', overflow: 'shrink' });
    picture(this, { src: article?.iconUrl, width: 100, height: 100, centerX: 0, y: 52, fit: 'grow' });
    label(this, { look: 'value', size: 26, text: `x${num}`, centerX: 0, y: 162 });
  }
}

/** Offered after a new level. A pack with a chest has a button for its contents in place of its words. */
export class GradeGrowthPanel extends PushedPackPanel {
  static readonly background = 'gradeGrowth_bg.png';
  private readonly checkbtn = button(this.body, {
    look: 'yellow-small',
    text: t('查看宝箱详情'),
    width: 230,
    centerX: 0,
    y: 538,
  });
  /**
   * Groups the title and the description, so that one visible flag swaps both for the chest
   * button.
   */
  private readonly words = new Node(this.body, { y: 508, left: 0, right: 0 });
  private readonly nameTxt = label(picture(this.words, { src: 'library/grade_title_bg.png', centerX: 0 }), {
    look: 'amount',
    centerX: 0,
    centerY: 0,
  });
  private readonly description = label(this.words, { ...paragraph, y: 46, height: 64 });
  private readonly worth = starTag(this.body, '', 116);
  private chest: ArticleEntity | undefined;

  constructor() {
    super(GradeGrowthPanel.background);
    // A negative bottom puts the button below the panel's edge: with a height of 76 it is -88,
    // which leaves a gap of 12.
    this.btnBuy.bottom = -(this.btnBuy.height + 12);
    // The chest is read at the tap, so the button explains the pack shown last. It is hidden while
    // a pack has no chest.
    this.checkbtn.on('tap', () => this.emit('.click', this.chest));
  }

  protected showPack(items: ArticleEntity[], { content, content1, price, displaynum }: ShopVo): void {
    this.showItems(items, 288, GradeGrowthGrid);
    // The worth as a percentage of what is paid: a price of 30 against a displaynum of 6 gives
    // 500%. Number() lets the division work on values held as text.
    this.worth.text = `${Math.round((Number(price) / Number(displaynum)) * 100)}%`;
    this.chest = items.find(({ article }) => article?.isdicechest);
    this.checkbtn.visible = !!this.chest;
    this.words.visible = !this.chest;
    this.nameTxt.text = content;
    this.description.text = content1;
  }
}

/** A die with its count, and its name in the colour of its quality; a tap explains it. */
class FormatGiftDiceElement extends Node {
  constructor(parent: Node, { article, num }: ArticleEntity) {
    super(parent, { width: 132, height: 186 });
    const place = { width: 104, height: 106, centerX: 0, y: 14 };
    // A die gets a DiceIcon, found through secondid. Other articles, and a missing article, fall
    // through to the plain picture.
    const die = article?.isdice ? diceList.getDiceAlways(article.secondid) : undefined;
    if (die) {
      const icon = new DiceIcon(this, place);
      icon.setInfo(die);
      icon.showTip = true;
      icon.bg.visible = icon.levelBg.visible = false;
    } else picture(this, { ...place, src: article?.iconUrl, fit: 'grow' });
    // Quality 0 stands in when the article is missing, so the colour lookups still get a number.
    const quality = article?.pinzhi ?? 0;
    const colours = { color: ColorEnum.getColorByDiceQuality(quality), stroke: ColorEnum.getStrokeByDiceQuality(quality) };
    label(this, { look: 'value', text: `x${num}`, centerX: 0, y: 120 });
    label(this, { look: 'value', text: article?.name, y: 152, width: 132, align: 'center', overflow: 'shrink', ...colours });
  }
}

/** Offers the dice of a recommended line-up. */
export class FormatGiftPanel extends OfferPanel {
  static readonly background = 'format_gift_bg.png';
  private readonly nameTxt = label(this.body, { look: 'paperTitle', centerX: 0, y: 284 });
  private readonly description = label(this.body, { ...paragraph, y: 518, height: 96 });
  /**
   * A layer of its own on the buy button, so that setInfo can clear the prices and the star
   * without touching the button.
   */
  private readonly prices = new Node(this.btnBuy, { width: 240, height: 92 });

  constructor() {
    super(FormatGiftPanel.background, '礼包剩余时间x');
    // Higher than the 76 of the base, to make room for two lines: the struck price at 8 and the
    // price to pay at 36.
    this.btnBuy.height = 92;
  }

  /**
   * A row without a format falls back to its own name and an empty description.
   */
  setInfo(shopVo: ShopVo): void {
    const { format, giftList, price, displaynum } = shopVo;
    const { prices } = this;
    this.nameTxt.text = format?.name ?? shopVo.name;
    this.description.text = format?.describe ?? '';
    // The cells come without a '.click' event here, since the dice icons show their own tip.
    this.showGoods(giftList, 326, (parent, item) => new FormatGiftDiceElement(parent, item));
    // Without this, a second call would draw the new prices over the old ones.
    prices.clear();
    struckPrice(prices, t('符号价格', [price]), { look: 'yellow-small', size: 22, centerX: 0, y: 8 });
    label(prices, { look: 'yellow', text: t('符号价格', [displaynum]), centerX: 0, y: 36 });
    starTag(prices, discountText(shopVo), 84, { x: -42, y: -26 });
  }
}

/** Advertises a section of the shop. */
export class CommodityPanel extends StageClosePanel {
  /**
   * The caller decides what a visit means, so the panel needs no knowledge of the shop's sections.
   */
  constructor(src: string, visit: () => void) {
    super({ picture: AppConfig.BG_URL + src });
    const onTap = () => {
      visit();
      this.closePanel();
    };
    button(this.body, { look: 'yellow', width: 240, text: t('前往购买'), centerX: 0, bottom: 70, onTap });
  }
}
