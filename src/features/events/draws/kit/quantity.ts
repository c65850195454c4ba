/*
 * Dialogs that ask for the quantity of an exchange and pass it to a `confirm` callback; they send
 * nothing themselves. The buttons go through `change`, which holds the bounds of the count, and on
 * to `setCount`, which stores it and refreshes count and cost. The base dialog lets the count
 * exceed what the coins pay for and refuses at the end, while the derived one refuses at each
 * step.
 */
import { addMsg, CloseType, type Item, ItemGrid, paper, StageClosePanel, showArticleTip } from '../../../../common';
import { button, label, Node, picture } from '../../../../engine';
import { ColorEnum, t } from '../../../../tables';
import { type Good, remainingOf } from './exchange';
import { explainDie, iconOf, nameOf, textOf } from './prizes';

const centred = { align: 'center', valign: 'middle' } as const;

/** Asks how many of a good the player wants. It leaves the good's limit to the server. */
export class MidExchangeAlert extends StageClosePanel {
  protected readonly ground = paper(this, { y: 90, insetX: 30, insetY: 130 });
  private readonly countTxt;
  private readonly costTxt;
  private count = 1;

  constructor(
    protected readonly good: Good,
    protected readonly coin: Item,
    private readonly confirm: (count: number) => void,
  ) {
    super({ height: 600, closeType: CloseType.both, title: t('兑换') });
    const { ground } = this;
    const [item = {}] = good.articlelist;
    const icon = new ItemGrid(ground, { width: 140, height: 140, centerX: 0, y: 20 });
    icon.setInfo(item);
    // Looks up `explain` at the time of the tap, so an override in a subclass takes effect.
    icon.on('tap', () => this.explain(item));
    label(ground, { ...centred, look: 'paperTitle', text: textOf(item), y: 168, width: ground.width });
    const box = picture(ground, {
      src: 'scene/cup_count_bg.png',
      slice: '0,12,0,12',
      width: 200,
      height: 46,
      centerX: 0,
      y: 222,
    });
    this.countTxt = label(box, { look: 'value', width: 200, height: 44, ...centred });
    const step = (name: string, x: number, by: number) =>
      button(ground, { name, skin: `union/btn_${name}.png`, x, y: 219, width: 52, height: 52 }).on('tap', () =>
        this.change(this.count + by),
      );
    step('minus', 150, -1);
    // 202 is the 150 of the minus button plus the width of 52, which leaves both buttons equally
    // far from their edges.
    step('plus', ground.width - 202, 1);
    const line = new Node(ground, { width: 300, height: 50, centerX: 0, y: 290 });
    label(line, { look: 'paper', text: t('消耗数量：'), width: 130, height: 50, valign: 'middle', align: 'right' });
    picture(line, { src: iconOf(coin), x: 138, width: 50, height: 50, fit: 'inside' });
    this.costTxt = label(line, { look: 'paperTitle', x: 196, height: 50, valign: 'middle' });
    button(ground, { look: 'blue', text: t('取消'), x: 80, bottom: 30, onTap: () => this.closePanel() });
    button(ground, { name: 'btnConfirm', look: 'yellow', text: t('兑换'), right: 80, bottom: 30, onTap: () => this.finish() });
    this.setCount(1);
    this.isOffer = true;
  }

  protected explain(item: Item): void {
    explainDie(item);
  }

  protected change(count: number): void {
    this.setCount(Math.max(1, count));
  }

  protected canAfford(count: number): boolean {
    return count * this.good.price <= (this.coin.num ?? 0);
  }

  /**
   * Sets the count unchecked; bounds belong in `change`. A cost beyond the player's coins turns
   * red.
   */
  protected setCount(count: number): void {
    this.count = count;
    this.countTxt.text = count;
    this.costTxt.text = count * this.good.price;
    this.costTxt.color = this.canAfford(count) ? ColorEnum.COLOR_WORD_TEXT : ColorEnum.COLOR_RED_STROKE;
  }

  /**
   * Too few coins leave the dialog open, so the player can lower the count and try again.
   */
  private finish(): void {
    if (!this.canAfford(this.count)) {
      addMsg(t('兑换道具不足', [nameOf(this.coin)]));
      return;
    }
    this.confirm(this.count);
    this.closePanel();
  }
}

/** Counts from 0 up to what the coins and the good's limit allow. */
export class WishExchangeAlert extends MidExchangeAlert {
  constructor(good: Good, coin: Item, confirm: (count: number) => void) {
    super(good, coin, confirm);
    const owned = coin.num ?? 0;
    // With 25 coins, a price of 10 and 5 exchanges left this is min(2, 5) = 2. A good without a
    // limit has infinitely many left, so the coins alone decide.
    const most = Math.min(Math.floor(owned / good.price), remainingOf(good));
    // A price of 0 can make `most` infinite or NaN; the tap then does nothing.
    const onTap = () => Number.isFinite(most) && this.change(most);
    button(this.ground, { look: 'yellow-small', text: t('最大数量'), right: 12, y: 222, width: 130, onTap });
    this.setCount(good.price < owned ? 1 : 0);
  }

  protected override explain(item: Item): void {
    showArticleTip(item);
  }

  /**
   * A refused step shows a message and keeps the previous count. The limit is tested before the
   * coins, so when both are exceeded only the limit is reported. Going below 0 is silent and stays
   * at 0.
   */
  protected override change(count: number): void {
    if (count > remainingOf(this.good)) addMsg(t('超出兑换次数'));
    else if (!this.canAfford(count)) addMsg(t('许愿池兑换币不足'));
    else this.setCount(Math.max(0, count));
  }
}
