import { addComponentImage, currencyButton, entityOf, type Item, setComponentRed } from '../../../common';
import { claimButton, disabledButton, greyButton, showButton } from '../../../common/eventWindow';
import { button, label, Node, picture } from '../../../engine';
import { Currency, RewardState } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';

/** One day of a calendar as its cell shows it. */
export interface Day {
  title: string;
  /** The gift of the day; its `state` is that of the day. */
  item: Item;
  ground: string;
  width?: number;
  /** Missed, but it can be made up: with an advert or with diamonds. */
  makeUp?: 'advert' | 'diamonds';
  /** An advert doubles the gift. */
  isDouble?: boolean;
  /** Amounts of gold and diamonds have colours of their own. */
  tintsCurrency?: boolean;
  /** Missed for good. Without this, every state beyond 'ready' means claimed. */
  isMissed?: boolean;
  /** The button of a claimed day still answers, unless this is set. */
  isSilentOnceClaimed?: boolean;
}

export interface CellLayout {
  width: number;
  height: number;
  /** A picture that covers claimed days. */
  cover?: string;
  /** Days without a button are claimed by a tap anywhere, and have their name above them. */
  isPlain?: boolean;
}

const titleHeight = 32;
const amountColors: Record<number, string> = {
  [Currency.gold]: ColorEnum.COLOR_YELLOW_TEXT,
  [Currency.diamond]: ColorEnum.COLOR_GREEN_TEXT,
};

/** Emits '.sign.grown' for a tap on the button, or anywhere if `isPlain`, and '.show.sign.animation' for one on the gift. */
export class DayCell extends Node {
  constructor(parent: Node, { height, cover = 'scene/icon_mask.png', isPlain, ...layout }: CellLayout, day: Day) {
    const { title, item, ground, width = layout.width, isDouble, isMissed, tintsCurrency } = day;
    super(parent, { width, height: height + (isPlain ? titleHeight : 0), touchable: true });
    const { article, num } = entityOf(item);
    const { state = 0 } = item;
    const top = isPlain ? 0 : titleHeight;
    const card = picture(this, { src: ground, y: isPlain ? titleHeight : 0, width, height });
    const line = { width: width - 12, x: 6, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(this, { ...line, look: 'amount', text: title, y: isPlain ? 0 : 7, height: 30 });
    const side = Math.min(width - 40, height - top - (isPlain ? 44 : 104));
    const icon = picture(card, {
      src: article?.iconUrl,
      x: (width - side) / 2,
      y: top + 14,
      width: side,
      height: side,
      fit: 'inside',
    });
    const color = tintsCurrency ? amountColors[article?.id ?? 0] : undefined;
    const amount = { ...line, color, text: `×${num}`, y: top + 12 + side, height: 26 };
    label(card, { ...amount, look: 'amount' });
    if (isDouble) addComponentImage(card, 'sign/double.png').set({ x: width - 60, y: top + 10 });
    if (state >= RewardState.claimed && !isMissed) {
      picture(card, { src: cover, slice: '20,20,20,20', width, height: height - 4, touchable: false });
      picture(card, { src: 'scene/icon_get.png', centerX: 0, y: top + side / 2 - 16, touchable: false });
    }
    if (isPlain) {
      setComponentRed(card, state === RewardState.ready);
      this.on('tap', () => this.emit('.sign.grown'));
    } else {
      icon.on('tap', () => this.emit('.show.sign.animation'));
      this.addButton(state, day);
    }
  }

  /** A day that is still to come or was missed for good has a word in place of the button. */
  private addButton(state: number, { makeUp, isMissed, isSilentOnceClaimed }: Day): void {
    const place = { width: this.width - 22, height: 46, x: 11, bottom: 18 };
    if (!makeUp && (state === RewardState.waiting || isMissed)) {
      const text = t(isMissed ? '未签到' : '待领取');
      label(this, { ...place, look: 'amount', text, align: 'center', valign: 'middle', overflow: 'shrink' });
      return;
    }
    const btn =
      makeUp === 'advert'
        ? currencyButton(this, { ...place, look: 'red-small', currency: 'video', price: t('补签') })
        : button(this, { ...place, look: 'green-small' });
    if (!makeUp) showButton(btn, claimButton(state, null, (isSilentOnceClaimed ? disabledButton : greyButton)('已领取')));
    else if (makeUp === 'diamonds') showButton(btn, { text: '补签', look: 'red-small' });
    btn.on('tap', () => this.emit('.sign.grown'));
  }
}

/** A wide last day for the login gifts. Their window makes all days alike at present. */
export class MoreLoginLastElement extends DayCell {
  constructor(parent: Node, day: Omit<Day, 'ground'>) {
    super(parent, { width: 200, height: 160 - titleHeight, isPlain: true }, { ...day, ground: 'morelogin/last_item_bg.png' });
  }
}
