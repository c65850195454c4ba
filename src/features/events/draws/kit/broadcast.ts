import { htmlTransform } from '../../../../common';
import { markup, Node, type NodeOptions, picture, tween } from '../../../../engine';

/** A strip over which the server's messages pass; it is hidden between them. */
abstract class NewsStrip extends Node {
  /** Pixels a second. */
  protected abstract readonly speed: number;
  private readonly ground;
  private readonly text;

  constructor(parent: Node, { width = 600, height = 36, ...options }: NodeOptions = {}) {
    super(parent, { ...options, width, height, touchable: false });
    this.ground = picture(this, { src: 'scene/cup_count_bg.png', slice: '0,12,0,12', width, height, visible: false });
    this.text = markup(this, { look: 'caption', strokeWidth: 4, height, valign: 'middle' });
    this.clip = true;
    this.on('leave', () => this.stop());
  }

  protected get isBusy(): boolean {
    return this.ground.visible;
  }

  /** Starts the next message, if there is one and the strip is free. */
  protected abstract next(): void;

  protected stop(): void {
    tween.cancel(this.text);
    this.text.text = '';
    this.ground.visible = false;
  }

  protected pass(line: string): void {
    const { text, width } = this;
    this.ground.visible = true;
    text.text = htmlTransform(line);
    text.x = width;
    tween(text)
      .to({ x: -text.textWidth }, (1000 * (width + text.textWidth)) / this.speed)
      .call(() => {
        this.stop();
        this.next();
      });
  }
}

/** Repeats its messages for as long as it is seen. */
export class Broadcast extends NewsStrip {
  protected readonly speed = 170;
  private lines: readonly string[] = [];
  private index = 0;

  /** A list with a new first message starts at once; otherwise the passing message continues. */
  setLines(lines: readonly string[]): void {
    if (lines[0] !== this.lines[0]) {
      this.stop();
      this.index = 0;
    }
    this.lines = lines;
    this.next();
  }

  protected next(): void {
    if (this.isBusy || !this.lines.length) return;
    this.index %= this.lines.length;
    this.pass(this.lines[this.index++]);
  }
}

/** Shows each message once. */
export class SeekingNoticeBox extends NewsStrip {
  protected readonly speed = 120;
  private waiting: string[] = [];

  /** If a message is still passing, the first of the new ones is skipped. */
  setLines(lines: readonly string[]): void {
    this.waiting = [...lines];
    this.next();
  }

  protected next(): void {
    const line = this.waiting.shift();
    if (line && !this.isBusy) this.pass(line);
  }
}
