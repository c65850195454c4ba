import { type Label, label, Node, type NodeOptions, picture, row, timers } from '../../engine';
import { t } from '../../tables';

/** An hourglass and the seconds left. Emits '.complete' a second after it has shown 1. */
export class Hourglass extends Node {
  private readonly pair = row(this, { space: 20, align: 'middle', centerX: 0 });
  private readonly secondsTxt;
  private secondsLeft = 0;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, options);
    picture(this.pair, { src: 'library/funnel.png' });
    this.secondsTxt = label(this.pair, { look: 'good', size: 50 });
    this.on('leave', this.stop, this);
  }

  /** Time does not pass while `isPaused` returns true. */
  start(seconds: number, isPaused?: () => boolean): void {
    this.secondsLeft = seconds;
    timers.loop(1000, this, this.tick, isPaused);
    this.tick();
  }

  stop(): void {
    timers.clear(this, this.tick);
  }

  private tick(isPaused?: () => boolean): void {
    if (isPaused?.()) return;
    if (this.secondsLeft > 0) {
      this.secondsTxt.text = this.secondsLeft--;
      return;
    }
    this.stop();
    this.emit('.complete');
  }
}

const dotTime = 500;
const mostDots = 3;

/** Lets dots come and go in a label, after `words`, for as long as it is on the stage. */
export function runDots(text: Label, words = ''): void {
  let dots = 0;
  const step = () => {
    dots = (dots + 1) % (mostDots + 1);
    text.text = words + t('。').repeat(dots);
  };
  timers.loop(dotTime, text, step);
  step();
}
