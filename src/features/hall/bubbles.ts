import { ClientObject, countDown, keep, type Timed } from '../../model';
import type { Reply } from '../../protocol';

/** Offers that call from the shop's tab for a while. */
class BubbleList extends ClientObject implements Timed {
  bubblelist: Reply<'BUBBLE_LIST'>['bubblelist'] = [];

  /** The one that calls now. */
  get current() {
    return this.bubblelist.find(({ cdtime }) => cdtime > 0);
  }

  refreshTime(seconds: number): boolean {
    return this.bubblelist.map((bubble) => countDown(bubble, ['cdtime'], seconds)).includes(true);
  }
}

export const bubbles = keep(new BubbleList(), { BUBBLE_LIST: 'copy' });
