/*
 * Lets the player trade event coins for goods. The panel holds two shelves but one list: a tab
 * change or new data redraws that list and the coin counter from the chosen shelf. Picking a good
 * that can still be had opens an alert, which settles the count and hands it back to the panel;
 * the panel then emits an event. The exchange itself is left to whoever listens, and new stock and
 * coin figures arrive through setInfo.
 */
import {
  addMsg,
  CloseType,
  entityOf,
  type Item,
  ItemGrid,
  ItemNumGrid,
  norTabs,
  paper,
  rich,
  StageClosePanel,
} from '../../../common';
import { button, label, list, markup, Node, picture, type Row } from '../../../engine';
import { ColorEnum, t } from '../../../tables';
import { endsIn } from './countdown';
import { iconOf } from './pay';

export interface Good {
  id: number;
  /** What one exchange gives. */
  articlelist: Item[];
  price: number;
  /** How often it can be had, and how often it was; both -1 without a limit. */
  number: number;
  buynum: number;
  subtype: number;
  /** Marks a bargain. */
  icon?: string | number;
}

export interface Shelf {
  goods: Good[];
  /** The coin that pays, and how many the player has. */
  coin: Item;
}

const nameOf = (item: Item) => entityOf(item).article?.name ?? '';
/**
 * Both figures must be -1; a limited good that was never bought has a buynum of 0 and is not
 * meant.
 */
const isUnlimited = ({ number, buynum }: Good) => number === -1 && buynum === -1;
/**
 * Infinity lets the comparisons with a count work without a special case. A limit of 10 with 3
 * taken leaves 7.
 */
const leftOf = (good: Good) => (isUnlimited(good) ? Number.POSITIVE_INFINITY : good.number - good.buynum);
const centred = { align: 'center', valign: 'middle' } as const;

/** Asks how many, and never for more than the player can have. */
class ExchangeAlert extends StageClosePanel {
  private readonly countTxt;
  private readonly costTxt;
  /**
   * Stays at 1 or more. Starting at 1 is within the limit because the panel opens the alert just
   * for goods with something left.
   */
  private count = 1;

  constructor(
    private readonly good: Good,
    private readonly coin: Item,
    confirm: (count: number) => void,
  ) {
    super({ height: 600, closeType: CloseType.both, title: t('兑换') });
    const [item] = good.articlelist;
    const ground = paper(this, { y: 90, across: 30, down: 130 });
    const icon = new ItemGrid(ground, { width: 140, height: 140, centerX: 0, y: 20 });
    icon.setInfo(item);
    icon.showTip = true;
    label(ground, {
      look: 'paperTitle',
      text: `${nameOf(item)} x${item.num ?? 1}`,
      y: 168,
      width: ground.width,
      align: 'center',
    });
    const box = picture(ground, {
      src: 'scene/cup_count_bg.png',
      slice: '0,12,0,12',
      width: 200,
      height: 46,
      centerX: 0,
      y: 222,
    });
    this.countTxt = label(box, { look: 'value', width: 200, height: 44, ...centred });
    // `by` is added to the count as it stands at the tap, not as it was when the button was made.
    const step = (src: string, x: number, by: number) =>
      button(ground, { skin: src, x, y: 219, width: 52, height: 52, onTap: () => this.change(this.count + by) });
    step('union/btn_minus.png', 150, -1);
    step('union/btn_plus.png', ground.width - 202, 1);
    // The smaller of purse and stock: coins for 4 and 7 left give 4. Coins for none give 0, which
    // change() lifts to 1, so the cost then shows in red.
    const most = () => this.change(Math.min(this.affordable, leftOf(good)));
    button(ground, { look: 'blue-small', text: t('最大数量'), x: ground.width - 142, y: 222, width: 130, onTap: most });
    const line = new Node(ground, { width: 300, height: 50, centerX: 0, y: 290 });
    label(line, { look: 'paper', text: t('消耗数量：'), width: 130, height: 50, valign: 'middle', align: 'right' });
    picture(line, { src: iconOf(coin), x: 138, width: 50, height: 50, fit: 'inside' });
    this.costTxt = label(line, { look: 'paperTitle', x: 196, height: 50, valign: 'middle' });
    const give = () => {
      // The count may exceed the purse until this point, since the plus button checks the stock
      // alone. A refusal leaves the alert open with its count.
      if (this.count > this.affordable) {
        addMsg(t('兑换道具不足', [nameOf(coin)]));
        return;
      }
      confirm(this.count);
      this.closePanel();
    };
    button(ground, { look: 'blue', text: t('取消'), x: 80, bottom: 30, onTap: () => this.closePanel() });
    button(ground, { look: 'yellow', text: t('兑换'), right: 80, bottom: 30, onTap: give });
    this.write();
  }

  /**
   * Whole goods that the coins pay for: 25 coins at a price of 10 make 2. An absent amount counts
   * as 0.
   */
  private get affordable(): number {
    return Math.floor((this.coin.num ?? 0) / this.good.price);
  }

  /**
   * A count beyond the stock is refused with a message and the old one stays; a count below 1
   * becomes 1. What the player can afford is not tested here but shown by write() in the colour of
   * the cost.
   */
  private change(count: number): void {
    if (count > leftOf(this.good)) addMsg(t('超出兑换次数'));
    else {
      this.count = Math.max(1, count);
      this.write();
    }
  }

  private write(): void {
    this.countTxt.text = this.count;
    this.costTxt.text = this.count * this.good.price;
    this.costTxt.color = this.count > this.affordable ? ColorEnum.COLOR_RED_STROKE : ColorEnum.COLOR_WORD_TEXT;
  }
}

/**
 * One good on the shelf: picture, name, price and what is left. What pays for it is asked for at
 * each show, not kept.
 */
class GoodCell extends Node implements Row<Good> {
  constructor(
    parent: Node,
    private readonly coinOf: (good: Good) => Item,
  ) {
    super(parent, { width: 139, height: 268 });
  }

  show(good: Good): void {
    // Everything is built anew for the good, so the parts of the one shown before have to go
    // first.
    this.clear();
    const { width } = this;
    const [item] = good.articlelist;
    picture(this, { src: 'diceres/lottery_item_bg.png', slice: '25,20,72,25', width, height: 192 });
    picture(this, { src: iconOf(item), x: 17, y: 12, width: 105, height: 100, fit: 'inside' });
    if (good.icon) picture(this, { src: 'wish/wish_five.png' });
    const text = `${nameOf(item)} x${item.num ?? 1}`;
    label(this, {
      look: 'caption',
      text,
      x: 6,
      y: 122,
      width: width - 12,
      height: 64,
      ...centred,
      wrap: true,
      overflow: 'shrink',
    });
    const price = picture(this, { src: 'library/button_green_small.png', slice: '0,17,0,17', y: 198, width, height: 44 });
    picture(price, { src: iconOf(this.coinOf(good)), x: 24, y: 2, width: 36, height: 36, fit: 'inside' });
    label(price, { look: 'green-small', text: good.price, x: 64, height: 40, valign: 'middle' });
    // Goods without a limit get an empty text, otherwise the line would speak of infinitely many.
    const left = isUnlimited(good) ? '' : rich('剩余兑换次数', leftOf(good), ColorEnum.COLOR_WHITE);
    markup(this, { look: 'small', text: left, x: -4, y: 246, width: width + 8, align: 'center', overflow: 'shrink' });
  }
}

/** Trades the coins of an event for goods: two shelves, each with its coin. Emits '.exchange' with a good's id and how many. */
export class ExchangePanel extends StageClosePanel {
  private readonly tabs = norTabs(this.body, { width: this.width, height: 60, tabY: 84 });
  private readonly coins;
  private readonly goods;
  private readonly timeTxt;
  private shelves: readonly Shelf[] = [];
  /**
   * By default the coin of the shelf in view pays. It is looked up when called, so it follows the
   * tab.
   */
  private coinOf = (_good: Good): Item => this.shelf.coin;

  constructor(note = '') {
    super({ height: 860, closeType: CloseType.both, title: t('兑换') });
    const ground = picture(this.body, {
      src: 'library/centerbg2.png',
      slice: '20,20,20,20',
      centerX: 0,
      y: 146,
      width: 630,
      height: 660,
    });
    this.coins = new ItemNumGrid(ground, { width: 130, right: 20, y: 24 });
    this.timeTxt = markup(ground, { look: 'amount', x: 20, y: 26 });
    // Goes through the field at each call, so a `coinOf` handed to setInfo later also reaches
    // cells that exist already.
    const row = (parent: Node) => new GoodCell(parent, (good) => this.coinOf(good));
    const place = { x: 18, y: 80, width: 595, height: ground.height - 100, columns: 4, spaceX: 13, space: 18 };
    this.goods = list<Good>(ground, { ...place, row });
    this.goods.on('pick', (good: Good) => this.pick(good));
    label(this.body, { look: 'small', text: t(note), bottom: 22, width: this.width, align: 'center', overflow: 'shrink' });
    // The tabs get empty nodes as content because both share the one list, which draw() refills.
    for (const name of ['普通商店', '高级商店']) this.tabs.addTab(t(name), new Node());
    this.tabs.on('.select', this.draw, this);
  }

  private get shelf(): Shelf {
    // Before any shelves are set, or for a tab without one, an empty shelf gives an empty list and
    // a count of 0.
    return this.shelves[this.tabs.selectIndex] ?? { goods: [], coin: {} };
  }

  /** `coinOf` tells what pays for a good where that is not the coin of its shelf. */
  setInfo(shelves: readonly Shelf[], coinOf?: (good: Good) => Item): void {
    this.shelves = shelves;
    // Set before drawing, as the cells ask for it while they are shown. A later call without it
    // keeps the one given earlier.
    if (coinOf) this.coinOf = coinOf;
    this.draw();
  }

  setTime(remaining: number): void {
    this.timeTxt.text = endsIn('距离兑换结束:', remaining);
  }

  /**
   * The counter shows the shelf's own coin, even where `coinOf` names another for single goods.
   */
  private draw(): void {
    const { goods, coin } = this.shelf;
    this.goods.items = goods;
    this.coins.iconName = iconOf(coin);
    this.coins.value = coin.num ?? 0;
  }

  private pick(good: Good): void {
    // Sold-out goods get a message instead of the alert; unlimited ones pass, as Infinity is above
    // 0.
    if (leftOf(good) <= 0) addMsg(t('该商品兑换次数已用完！'));
    else new ExchangeAlert(good, this.coinOf(good), (count) => this.emit('.exchange', good.id, count)).openAlert();
  }
}
