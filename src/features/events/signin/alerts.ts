/*
 * Two windows that ask the player something about a sign-in gift: whether to pay for a missed day,
 * and whether to double a gift with an advert or take it plain. Neither sends a command itself;
 * the caller passes callbacks, and a choice runs its callback first and then closes the window.
 */
import {
  CloseType,
  costButton,
  currencyButton,
  durationInWords,
  type Item,
  PackageGrid,
  paper,
  richText,
  StageClosePanel,
} from '../../../common';
import { label, markup, timers } from '../../../engine';
import { t } from '../../../tables';

const middle = { centerX: 0, align: 'center' } as const;

/** Asks whether a missed day is worth its price. */
export class RepairSignAlert extends StageClosePanel {
  constructor(price: number, left: number, confirm: () => void) {
    super({ height: 430, closeType: CloseType.button, title: t('补签') });
    const ground = paper(this, { y: 80, insetX: 60, insetY: 280 });
    const line = { ...middle, width: ground.width - 40, wrap: true };
    label(ground, {
      ...line,
      look: 'paper',
      size: 28,
      text: t('是否花费x钻石进行补签', [price]),
      height: ground.height,
      valign: 'middle',
    });
    markup(this.body, { ...middle, look: 'amount', text: richText('剩余补签次数x', left), bottom: 30 });
    const onTap = () => {
      confirm();
      this.closePanel();
    };
    const face = { look: 'yellow', text: t('补签'), currency: 'diamond', price, width: 220, height: 90 } as const;
    costButton(this.body, { ...face, centerX: 0, bottom: 78, onTap });
    this.isOffer = true;
  }
}

/** Seconds until the plain claim is offered beside the double one. */
const plainClaimDelay = 2;

export class DoubleGrownAlert extends StageClosePanel {
  /**
   * Built as soon as the base constructor has returned, so `body` exists by then, and before the
   * rest of the constructor, which attaches the tap and the text.
   */
  private readonly plain = label(this.body, { look: 'value', size: 28, bottom: 36, ...middle });
  private pause = plainClaimDelay;

  constructor(item: Item, double: () => void, single: () => void) {
    super({ height: 500, closeType: CloseType.button, title: t('领取') });
    const ground = paper(this, { y: 80, insetX: 60, insetY: 280 });
    const cell = new PackageGrid(ground, { width: 130, height: 130, centerX: 0, centerY: 0 });
    cell.setInfo(item);
    const choose = (claim: () => void) => () => {
      claim();
      this.closePanel();
    };
    const face = { look: 'yellow', currency: 'video', price: t('双倍领取'), width: 280 } as const;
    currencyButton(this.body, { ...face, centerX: 0, bottom: 96, onTap: choose(double) });
    // The label is visible from the start and shows the countdown; until `pause` reaches 0 a tap
    // on it does nothing.
    this.plain.on('tap', () => !this.pause && choose(single)());
    timers.loop(1000, this, this.countPause);
    this.showPause();
  }

  private countPause(): void {
    this.pause--;
    // The loop must end exactly at 0. One more tick would make `pause` -1, which counts as true,
    // so the label would show a time again and refuse taps.
    if (!this.pause) timers.clear(this, this.countPause);
    this.showPause();
  }

  private showPause(): void {
    this.plain.text = this.pause ? durationInWords(this.pause) : t('普通领取');
  }
}
