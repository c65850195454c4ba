import { addMsg, CloseType, type Item, ItemNumGrid, norTabs, StageClosePanel } from '../../../../common';
import { label, list, markup, Node, picture, type Row } from '../../../../engine';
import { unlimitedOffer } from '../../../../protocol';
import { t } from '../../../../tables';
import { endsIn } from './countdown';
import { iconOf, textOf } from './prizes';

export interface Good {
  id: number;
  /** What one exchange gives. */
  articlelist: Item[];
  price: number;
  /** How often the good can be bought, and how often it was; both are `unlimitedOffer` if there is no limit. */
  number: number;
  buynum: number;
}

/** A good as its shop shows it. */
export interface Offer extends Good {
  /** The coin that pays, and how many the player has. */
  coin: Item;
  /** Markup of what is left of a limited good. */
  limit: string;
  isBargain?: boolean;
}

export interface Shelf {
  offers: Offer[];
  /** What the counter above it shows. */
  coin: Item;
}

export const remainingOf = ({ number, buynum }: Good): number =>
  number === unlimitedOffer && buynum === unlimitedOffer ? Number.POSITIVE_INFINITY : number - buynum;

class OfferCell extends Node implements Row<Offer> {
  constructor(parent: Node) {
    super(parent, { width: 139, height: 268 });
  }

  show({ articlelist: [item = {}], price, number, coin, limit, isBargain }: Offer): void {
    this.clear();
    const { width } = this;
    picture(this, { src: 'diceres/lottery_item_bg.png', slice: '25,20,72,25', width, height: 192 });
    picture(this, { src: iconOf(item), x: 17, y: 12, width: 105, height: 100, fit: 'inside' });
    if (isBargain) picture(this, { src: 'wish/wish_five.png' });
    const band = { x: 11, y: 115, width: width - 22, height: 64, align: 'center', valign: 'middle' } as const;
    label(this, { ...band, look: 'caption', text: textOf(item), wrap: true, overflow: 'shrink' });
    const tag = picture(this, { src: 'library/button_green_small.png', slice: '0,17,0,17', y: 198, width, height: 44 });
    picture(tag, { src: iconOf(coin), x: 24, y: 2, width: 36, height: 36, fit: 'inside' });
    label(tag, { look: 'green-small', text: price, x: 64, height: 40, valign: 'middle' });
    if (number <= 0) return;
    markup(this, { look: 'small', text: limit, x: -4, y: 246, width: width + 8, align: 'center', overflow: 'shrink' });
  }
}

interface ExchangeOptions {
  /** The dialog that asks how many. */
  QuantityAlert: new (
    good: Good,
    coin: Item,
    confirm: (count: number) => void,
  ) => StageClosePanel;
  exchange: (id: number, count: number) => void;
  /** Text key of a line at the foot. */
  note?: string;
}

/** Trades the coins of an event for goods: two shelves, each with its coin. */
export class ExchangePanel extends StageClosePanel {
  private readonly tabs = norTabs(this.body, { width: this.width, height: 60, tabY: 84 });
  private readonly coins;
  private readonly offers;
  private readonly timeTxt;
  private shelves: readonly Shelf[] = [];

  constructor(private readonly options: ExchangeOptions) {
    super({ height: 860, closeType: CloseType.both, title: t('兑换') });
    const size = { width: 630, height: 660 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', slice: '20,20,20,20', centerX: 0, y: 146, ...size });
    this.coins = new ItemNumGrid(ground, { width: 130, right: 20, y: 24 });
    this.timeTxt = markup(ground, { look: 'amount', x: 20, y: 26 });
    const place = { x: 18, y: 80, width: 595, height: ground.height - 100, columns: 4, spaceX: 13, space: 18 };
    this.offers = list<Offer>(ground, { ...place, row: (parent) => new OfferCell(parent) });
    this.offers.on('pick', (offer: Offer) => this.pick(offer));
    const foot = { bottom: 22, width: this.width, align: 'center', overflow: 'shrink' } as const;
    if (options.note) label(this.body, { ...foot, look: 'small', text: t(options.note) });
    for (const name of ['普通商店', '高级商店']) this.tabs.addTab(t(name), new Node());
    this.tabs.on('.select', this.showShelf, this);
  }

  private get shelf(): Shelf {
    return this.shelves[this.tabs.selectIndex] ?? { offers: [], coin: {} };
  }

  setInfo(shelves: readonly Shelf[]): void {
    this.shelves = shelves;
    this.showShelf();
  }

  setTime(remaining: number): void {
    this.timeTxt.text = endsIn('距离兑换结束', remaining);
  }

  private showShelf(): void {
    const { offers, coin } = this.shelf;
    this.offers.items = offers;
    this.coins.iconName = iconOf(coin);
    this.coins.value = coin.num ?? 0;
  }

  private pick(offer: Offer): void {
    const { QuantityAlert, exchange } = this.options;
    const confirm = (count: number) => {
      // A newer list may have arrived while the dialog was open.
      const now = this.shelf.offers.find(({ id }) => id === offer.id) ?? offer;
      if (remainingOf(now) > 0) exchange(offer.id, count);
      else addMsg(t('已超过购买次数上限！'));
    };
    if (remainingOf(offer) > 0) new QuantityAlert(offer, offer.coin, confirm).openAlert();
    else addMsg(t('该商品兑换次数已用完！'));
  }
}
