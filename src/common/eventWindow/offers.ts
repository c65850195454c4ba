/*
 * Shows a discounted pack as a row with its rewards, price button and remaining purchases. The
 * caller's `view` turns an entry into what is shown, while both prices come from the shop table
 * through `shopId`. Taps go back to the caller through `press`, with the entry shown last.
 */
import { button, label, markup, Node, picture, type Row } from '../../engine';
import { ColorEnum, DataBase, t } from '../../tables';
import { discountFigure, type Item, richText } from '..';
import { type ButtonView, greyButton, RewardShelf, showButton, yellowButton } from './rows';

/** "2.4": what is left of the price, in tenths. */
export const tenthsOf = (newPrice: number, oldPrice: number): string => `${(newPrice * 10) / oldPrice}`.slice(0, 3);

/** A pack of the shop at a lower price. */
export interface PackView {
  shopId: number;
  rewards: Item[];
  /** How many more can be bought. */
  left: number;
  /** In place of the price. */
  button?: ButtonView;
}

/**
 * Width kept free at the right end for the button and the count below it.
 */
const endWidth = 170;
const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** A pack with its discount in the corner. Its button takes taps in every state. */
export class PackRow<T> extends Node implements Row<T> {
  private readonly shelf;
  private readonly btn;
  private readonly leftTxt;
  private readonly badge;
  private readonly badgeTxt;
  private readonly view: (pack: T) => PackView;
  private pack!: T;

  constructor(parent: Node, options: { width: number; view: (pack: T) => PackView; press: (pack: T) => void }) {
    super(parent, { width: options.width, height: 140 });
    const { width, height } = this;
    this.view = options.view;
    picture(this, { src: 'library/task_open.png', slice: '24,24,24,24', width, height });
    this.shelf = new RewardShelf(this, { x: 62, y: 22, scrolls: true });
    // Reads the field at the time of the tap, so a row that is given another pack reports the new
    // one.
    const onTap = () => options.press(this.pack);
    this.btn = button(this, { look: 'yellow-small', right: 27, y: 24, width: 140, height: 56, onTap });
    this.leftTxt = markup(this, { ...centred, look: 'small', right: 12, y: 86, width: endWidth, height: 28 });
    this.badge = picture(this, { src: 'library/discount_badge.png', touchable: false });
    this.badgeTxt = label(this.badge, { ...centred, look: 'small', x: 5, y: 3, width: 52, height: 50, leading: -4 });
  }

  show(pack: T): void {
    this.pack = pack;
    const { shopId, rewards, left, button: instead } = this.view(pack);
    const { displaynum = '', price = 0 } = DataBase.getElementById('shop', shopId) ?? {};
    const [newPrice, oldPrice] = [Number(displaynum), Number(price)];
    // A row 600 wide leaves the rewards 600 - 62 - 170 - 12 = 356.
    this.shelf.setItems(rewards, this.width - this.shelf.x - endWidth - 12);
    // Without a shop entry the old price is 0; hiding the badge then also hides its text, whose
    // quotient would be meaningless.
    this.badge.visible = oldPrice > 0;
    this.badgeTxt.text = t('x折换行', [discountFigure(newPrice / oldPrice, tenthsOf(newPrice, oldPrice))]);
    this.leftTxt.text = richText('剩余购买次数', left, left ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT);
    // A button from `view` wins even when nothing is left. The grey one is not disabled, so
    // `press` must expect packs that are sold out.
    showButton(this.btn, instead ?? (left ? yellowButton(t('符号价格', [displaynum])) : greyButton('已购买')));
  }
}
