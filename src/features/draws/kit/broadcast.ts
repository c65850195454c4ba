/*
 * Lets lines of text run from right to left across a clipped strip, over and over. Setting lines
 * starts a pass; when its tween ends, the strip is reset and the next line starts, while a busy
 * flag keeps two passes from running at once.
 */
import { htmlTransform } from '../../../common';
import { markup, Node, type NodeOptions, picture, tween } from '../../../engine';

/** Pixels a second. */
const speed = 170;

/** The server's messages pass one after another, for as long as there are any. */
export class Broadcast extends Node {
  private readonly ground;
  private readonly text;
  private lines: readonly string[] = [];
  private next = 0;
  private isBusy = false;

  constructor(parent: Node, { width = 600, height = 36, ...options }: NodeOptions = {}) {
    super(parent, { ...options, width, height, touchable: false });
    this.ground = picture(this, { src: 'scene/cup_count_bg.png', slice: '0,12,0,12', width, height, visible: false });
    this.text = markup(this, { look: 'caption', strokeWidth: 4, height, valign: 'middle' });
    this.clip = true;
    this.on('leave', () => this.stop());
  }

  /** Other messages interrupt the one on its way; the same ones go on. */
  setLines(lines: readonly string[]): void {
    // Just the first line is compared, so a list that begins alike replaces the old one without a
    // break.
    const isNew = lines[0] !== this.lines[0];
    this.lines = lines;
    if (isNew) {
      this.stop();
      this.next = 0;
    }
    this.pass();
  }

  private stop(): void {
    tween.cancel(this.text);
    this.text.text = '';
    this.ground.visible = this.isBusy = false;
  }

  private pass(): void {
    if (this.isBusy || !this.lines.length) return;
    const { text, width, lines } = this;
    this.ground.visible = this.isBusy = true;
    text.text = htmlTransform(lines[this.next % lines.length]);
    this.next = (this.next + 1) % lines.length;
    text.x = width;
    // For a width of 600 and a text of 250, 850 pixels take 5000 ms.
    tween(text)
      .to({ x: -text.textWidth }, (1000 * (width + text.textWidth)) / speed)
      .call(() => {
        // Must come before the next pass, which returns at once while the strip is busy.
        this.stop();
        this.pass();
      });
  }
}
