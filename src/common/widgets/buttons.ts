/*
 * Draws buttons on which an icon and an amount share one line, with or without a caption above
 * them. Setting the currency, price, icon or skin changes a child and then repeats one private
 * layout, which reads all its input from the button itself. That layout needs the icon, the label
 * and the proportions, so the constructor creates these before it applies a currency.
 */
import { Button, type ButtonOptions, type Label, label, type Node, type Picture, picture } from '../../engine';
import { AppConfig, type ArticleVo } from '../../tables';

type CurrencyName = 'gold' | 'diamond' | 'video';
const currencies: CurrencyName[] = ['gold', 'diamond', 'video'];

/** Currencies also go by their numbers: 0 gold, 1 diamonds, 2 a video. */
export function currencyIcon(currency: CurrencyName | number): string {
  // A number is an index into the list, so it has to be 0, 1 or 2; 1 gives 'diamond'.
  const name = typeof currency === 'number' ? currencies[currency] : currency;
  return `library/icon_${name === 'video' && AppConfig.device.miniGameHost === 'tt' ? 'video_1' : name}.png`;
}

export interface PriceOptions extends ButtonOptions {
  currency?: CurrencyName | number;
  price?: string | number;
}

const gap = 10;

/** A button with an icon and an amount, which are centred as a pair. */
export class CurrencyButton extends Button {
  readonly currencyIcon: Picture;
  readonly priceTxt: Label;
  /** The layout of the pair, in parts of the button's height: its top, the icon's height and the amount's text size. */
  protected readonly proportions: { top: number; icon: number; text: number };

  constructor(parent?: Node | null, options: PriceOptions = {}, proportions = { top: 0.1, icon: 0.7, text: 0.4 }) {
    super(parent, options);
    this.proportions = proportions;
    this.currencyIcon = picture(this, { fit: 'inside' });
    this.priceTxt = label(this, { look: this.look, valign: 'middle', text: options.price ?? '' });
    if (options.currency !== undefined) this.currency = options.currency;
    this.layOut();
  }

  set currency(value: CurrencyName | number) {
    this.currencyIcon.src = currencyIcon(value);
    this.layOut();
  }

  set price(value: string | number) {
    this.priceTxt.text = value;
    this.layOut();
  }

  setIcon(src: string): void {
    this.currencyIcon.src = src;
    this.layOut();
  }

  setArticle(article: ArticleVo): void {
    this.setIcon(article.iconUrl);
  }

  override get skin(): string {
    return super.skin;
  }
  override set skin(name: string) {
    super.skin = name;
    // Until the constructor has made the label, a skin goes to the base class alone.
    if (!this.priceTxt) return;
    this.priceTxt.look = this.look;
    this.layOut();
  }

  protected override arrange(): void {
    super.arrange();
    if (this.priceTxt) this.layOut();
  }

  /**
   * Fits the amount and centres the pair. At 200 by 80 with the default proportions the icon is 56
   * wide and the text starts at size 32, leaving 180 - 56 - 10 = 114 for the amount. If that
   * measures 152, its size drops to 32 * 114 / 152 = 24. The width is read again after shrinking,
   * so the pair is centred by what is really shown. Without an icon or a text the gap is dropped
   * too.
   */
  private layOut(): void {
    const { width, height, proportions, currencyIcon, priceTxt } = this;
    const side = currencyIcon.src ? height * proportions.icon : 0;
    priceTxt.size = Math.ceil(height * proportions.text);
    const space = side && priceTxt.text ? gap : 0;
    const room = width * 0.9 - side - space;
    if (priceTxt.textWidth > room) priceTxt.size = Math.floor((priceTxt.size * room) / priceTxt.textWidth);
    const left = (width - side - space - priceTxt.textWidth) / 2;
    currencyIcon.set({ x: left, y: height * proportions.top, width: side, height: side });
    priceTxt.set({ x: left + side + space, y: height * proportions.top, height: height * proportions.icon });
  }
}

/** A caption over a price. */
export class NCostButton extends CurrencyButton {
  constructor(parent?: Node | null, options: PriceOptions = {}) {
    // At a height of 100 the price row runs from 43 to 88, below most of the caption's box, which
    // is 50 high.
    super(parent, options, { top: 0.43, icon: 0.45, text: 0.38 });
    this.caption.size = Math.ceil(this.height * 0.32);
    this.raise();
  }

  protected override arrange(): void {
    super.arrange();
    // Comes after the inherited arrangement, so that the caption height set here is the one that
    // stays.
    this.raise();
  }

  private raise(): void {
    this.caption.height = this.height * 0.5;
  }
}

/** Pays with an advert, or with diamonds where there is none. */
export const advertiseButton = (
  parent: Node | null | undefined,
  { text, isVideo, price, ...options }: PriceOptions & { isVideo: boolean },
): CurrencyButton =>
  isVideo
    ? new CurrencyButton(parent, { ...options, currency: 'video', price: text })
    : new NCostButton(parent, { ...options, text, currency: 'diamond', price });

export const currencyButton = (parent?: Node | null, options?: PriceOptions): CurrencyButton =>
  new CurrencyButton(parent, options);
export const costButton = (parent?: Node | null, options?: PriceOptions): NCostButton => new NCostButton(parent, options);
