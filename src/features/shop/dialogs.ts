import { CloseType, costButton, paper, StageClosePanel, TreasureListPanel, TreasurePanel } from '../../common';
import { button, label, picture, row } from '../../engine';
import { Currency } from '../../protocol';
import { type ArticleEntity, type ShopVo, t } from '../../tables';
import { pictureOf } from './goodsCell';
import type { FreeChest, Goods, RoyalChest } from './model';

type Priced = Pick<Goods, 'price' | 'currency'>;

function addBuyButton(panel: StageClosePanel, { price, currency }: Priced, bottom: number, buy: () => void): void {
  const onTap = () => {
    buy();
    panel.closePanel();
  };
  const options = { look: 'yellow', width: 220, height: 84, text: t('购买'), price, centerX: 0, bottom, onTap } as const;
  costButton(panel.body, options).setIcon(pictureOf(currency));
  panel.isOffer = true;
}

interface GoodsOptions {
  title: string;
  /** The sign before the count. */
  timesSign: string;
  buy: () => void;
  /** What a tap on the picture of the goods does. */
  explain: (item: ArticleEntity) => void;
}

/** The buy dialog for anything but a chest. */
export class GoodsPanel extends StageClosePanel {
  constructor({ item, ...goods }: Goods, { title, timesSign, buy, explain }: GoodsOptions) {
    super({ height: 518, title, closeType: CloseType.both });
    paper(this, { y: 90, insetX: 30, insetY: 230 });
    picture(this.body, { src: 'shop/light_y.png', width: 220, height: 220, centerX: 0, y: 92 });
    const place = { width: 170, height: 170, centerX: 0, y: 112 };
    picture(this.body, { ...place, name: 'goodsIcon', src: item.article?.iconUrl, fit: 'grow' }).on('tap', () => explain(item));
    const text = `${item.article?.name ?? ''} ${timesSign}${item.num}`;
    label(this.body, { look: 'paperTitle', text, y: 310, width: 560, centerX: 0, align: 'center', overflow: 'shrink' });
    addBuyButton(this, goods, 34, buy);
  }
}

/** The buy dialog for a chest: what is inside, and its price. */
export class ChestTreasurePanel extends TreasurePanel {
  constructor(chest: Goods, buy: () => void) {
    super(chest.item.id, { foot: 20 });
    this.btnConfirm.visible = false;
    addBuyButton(this, chest, 46, buy);
  }
}

/** Opens royal chests with keys. Its chooser of a count is switched off, so one confirmation opens one chest. */
export class OpenChestBoxPanel extends TreasurePanel {
  private readonly chooser = row(this.body, { centerX: 0, bottom: 124, space: 16, align: 'middle', visible: false });
  private readonly count;
  private selectNum = 0;

  constructor(
    private readonly offer: RoyalChest,
    open: (count: number) => void,
  ) {
    super(offer.item.id, { label: t('开启'), confirm: () => open(this.selectNum) });
    const step = (text: string, by: number) =>
      button(this.chooser, { look: 'blue-small', width: 56, text, onTap: () => this.select(this.selectNum + by) });
    step('-', -1);
    picture(this.chooser, { src: offer.key.article?.iconUrl, width: 44, height: 44, fit: 'inside' });
    this.count = label(this.chooser, { look: 'value' });
    step('+', 1);
    this.select(1);
    this.isOffer = true;
  }

  private select(count: number): void {
    const held = this.offer.key.num;
    this.selectNum = Math.max(0, Math.min(count, held));
    this.count.text = `${this.selectNum}/${held}`;
  }
}

/** A chest for adverts. */
export class FreeChestTreasurePanel extends TreasurePanel {
  constructor({ articleid, isEarned }: FreeChest, take: () => void) {
    super(articleid, { label: t(isEarned ? '打开' : '观看广告'), confirm: take });
  }
}

/** The buy dialog of a hot sale: the dice of which the chest gives one. */
export class DiceListPanel extends TreasureListPanel {
  constructor({ reward, name, num }: ShopVo, buy: () => void) {
    super(reward.id, { hasCounts: false });
    this.title = name;
    this.btnConfirm.visible = false;
    addBuyButton(this, { price: num, currency: Currency.diamond }, 28, buy);
  }
}
