import { CloseType, costButton, paper, StageClosePanel, showArticleTip, TreasureListPanel, TreasurePanel } from '../../common';
import { label, picture } from '../../engine';
import { t } from '../../tables';
import { pictureOf } from './goodsCell';
import type { Goods } from './model';

type Priced = Pick<Goods, 'price' | 'currency'>;

function addBuyButton(panel: StageClosePanel, { price, currency }: Priced, bottom: number, buy: () => void): void {
  const onTap = () => {
    buy();
    panel.closePanel();
  };
  const options = { look: 'yellow', width: 220, height: 84, text: t('购买'), price, centerX: 0, bottom, onTap } as const;
  costButton(panel.body, options).setIcon(pictureOf(currency));
}

/** Shows something on sale from close by. */
export class GoodsPanel extends StageClosePanel {
  constructor({ item, ...goods }: Goods, title: string, buy: () => void) {
    super({ height: 518, title, closeType: CloseType.both });
    paper(this, { y: 90, across: 30, down: 230 });
    picture(this.body, { src: 'shop/light_y.png', width: 220, height: 220, centerX: 0, y: 92 });
    const icon = picture(this.body, { src: item.article?.iconUrl, width: 170, height: 170, centerX: 0, y: 112, fit: 'grow' });
    icon.on('tap', () => showArticleTip(item));
    const text = `${item.article?.name ?? ''} ×${item.num}`;
    label(this.body, { look: 'paperTitle', text, y: 310, width: 560, centerX: 0, align: 'center', overflow: 'shrink' });
    addBuyButton(this, goods, 34, buy);
  }
}

/** A chest on sale: what is inside, and its price. */
export function offerChest(chestId: number, goods: Priced, buy: () => void): void {
  const panel = new TreasurePanel(chestId, { foot: 20 });
  panel.btnConfirm.visible = false;
  addBuyButton(panel, goods, 46, buy);
  panel.openAlert();
}

/** The same for a chest that gives one of a few dice. */
export function offerDice(chestId: number, goods: Priced, buy: () => void): void {
  const panel = new TreasureListPanel(chestId);
  panel.btnConfirm.visible = false;
  addBuyButton(panel, goods, 28, buy);
  panel.openAlert();
}
