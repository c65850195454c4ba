import { clock, timers } from '../../engine';
import { runIsolated } from '../actions';
import { DataWorker } from '../workers';

/** Something that counts down once a second. */
export interface QueueElement {
  /** The command id under which the tick is announced. */
  type: number;
  /** Called with the whole seconds that have passed; returning false ends the countdown. */
  execution(seconds: number): boolean;
}

const wallSecond = () => Math.floor(clock.date() / 1000);

/** One timer for all countdowns of the client. Announces every id that has a countdown, once a tick. */
export class QueueDataWorker extends DataWorker<'.queue'> {
  private list: QueueElement[] = [];
  private second = 0;

  addElement(element: QueueElement): void {
    if (this.list.includes(element)) return;
    this.list = [...this.list, element];
    this.second = wallSecond();
    timers.loop(1000, this, this.tick);
  }

  checkElement(type: number): boolean {
    return this.list.some((element) => element.type === type);
  }

  private tick(): void {
    const now = wallSecond();
    // The player may set the clock back; remaining times must not grow by that.
    const seconds = Math.max(0, now - this.second);
    this.second = now;
    const types = new Set(this.list.map(({ type }) => type));
    for (const element of this.list) {
      let goesOn = false;
      runIsolated(() => {
        goesOn = element.execution(seconds);
      });
      if (!goesOn) this.list = this.list.filter((one) => one !== element);
    }
    for (const type of types) this.dispatchAction(`${this.command}${type}`);
    if (!this.list.length) timers.clear(this, this.tick);
  }
}
