import { bar, label, Node, timers } from '../../engine';
import { app } from '../../framework';

const height = 36;
const margin = 20;
/** The fewest frames that the bar takes to fill, however fast the files load. */
const shortestLoad = 60;

/** A bar with a percentage, along the lower edge of a screen that waits for its files. */
export class LoadingBar extends Node {
  private readonly bar = bar(this, {
    skin: 'loading/loadingbarbg.png',
    fill: 'loading/loadingbar.png',
    slice: '0,10,0,10',
    width: this.width,
    height,
  });
  private readonly percent = label(this, { look: 'value', align: 'center', valign: 'middle', width: this.width, height });

  /** How much has arrived, from 0 to 1. */
  loadedPart = 0;
  private frames = 0;

  constructor(parent: Node) {
    super(parent, { width: app.StageWidth - 2 * margin, height, centerX: 0, bottom: app.isFit ? margin : 50 });
    this.progress = 0;
  }

  /** Follows `loadedPart` from nothing, frame by frame, and calls back when it is full. */
  fill(done: () => void): void {
    this.loadedPart = this.frames = 0;
    timers.everyFrame(this, this.step, done);
  }

  private step(done: () => void): void {
    this.progress = Math.min(this.loadedPart, ++this.frames / shortestLoad);
    if (this.progress < 1) return;
    timers.clear(this);
    done();
  }

  get progress(): number {
    return this.bar.value;
  }
  set progress(part: number) {
    this.bar.value = part;
    this.percent.text = `${Math.round(this.bar.value * 100)}%`;
  }
}
