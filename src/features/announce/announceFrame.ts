import { htmlTransform } from '../../common';
import { markup, Node, picture, timers } from '../../engine';
import { app } from '../../framework';

const height = 40;
/** Pixels that the line moves every third frame. */
const step = 6;

/** A strip across which one line of text scrolls. Emits '.complete' when the line has passed. */
export class AnnounceFrame extends Node {
  readonly bg = picture(this, { src: 'library/announce_bg.png', slice: '0,15,0,15', width: app.StageWidth, height });
  private readonly line = markup(this, { size: 24, strokeWidth: 3, height, valign: 'middle' });

  constructor() {
    super(null, { width: app.StageWidth, height, y: 112 + app.fitdown, touchable: false });
    this.clip = true;
  }

  tweenText(text: string): void {
    this.line.text = htmlTransform(text);
    this.line.x = this.width;
    app.topEffectLayer.add(this);
    timers.loopFrames(3, this, this.move);
  }

  private move(): void {
    this.line.x -= step;
    if (this.line.x >= -this.line.textWidth) return;
    this.stop();
    this.emit('.complete');
  }

  stop(): void {
    timers.clear(this);
    this.line.text = '';
  }
}
