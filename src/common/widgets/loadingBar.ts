import { bar, label, Node } from '../../engine';
import { app } from '../../framework';

const height = 36;

/** Fills along the lower edge of a screen that waits for its files, and says how far. */
export class LoadingBar extends Node {
  private readonly bar = bar(this, {
    skin: 'loading/loadingbarbg.png',
    fill: 'loading/loadingbar.png',
    slice: '0,10,0,10',
    width: this.width,
    height,
  });
  private readonly percent = label(this, { look: 'value', align: 'center', valign: 'middle', width: this.width, height });

  constructor(parent: Node) {
    super(parent, { width: app.StageWidth, height, bottom: app.isFit ? 0 : 50 });
    this.progress = 0;
  }

  get progress(): number {
    return this.bar.value;
  }
  set progress(part: number) {
    this.bar.value = part;
    this.percent.text = `${Math.round(this.bar.value * 100)}%`;
  }
}
