import { changeSecondToHourString, richText, secondsLeft } from '../../common';
import { markup, Node, picture } from '../../engine';

/** A line or two on a dark plate, where the sky alone would be too bright. Without a text it takes no room. */
export class Notice extends Node {
  private readonly plate = picture(this, { src: 'shop/notice.png', slice: '18,20,18,20' });
  private readonly words = markup(this, { look: 'caption', centerX: 0, y: 7, align: 'center', leading: 4 });

  /** The plate grows in steps, so that a countdown does not make it tremble. */
  constructor(
    parent: Node,
    text = '',
    private readonly widths = { narrowest: 360, step: 60 },
  ) {
    super(parent);
    this.text = text;
  }

  set text(text: string) {
    const { words, plate } = this;
    words.text = text;
    this.visible = !!text;
    const { narrowest, step } = this.widths;
    plate.resize(Math.max(narrowest, Math.ceil(words.textWidth / step) * step + 40), words.textHeight + 15);
    this.resize(plate.width, plate.height);
  }
}

/** A line about a remaining time; the time stands out. */
export const timeText = (key: string, milliseconds: number): string =>
  richText(key, changeSecondToHourString(secondsLeft(milliseconds)));
