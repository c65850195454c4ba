import { bindReplies, ClientObject, countDown, type Timed } from '../../model';
import type { Reply } from '../../protocol';

/** The timed offers that a bubble over the shop's tab advertises. */
class BubbleList extends ClientObject implements Timed {
  bubblelist: Reply<'BUBBLE_LIST'>['bubblelist'] = [];

  /** The bubble that is shown: the one with the longest time left. */
  get current() {
    return this.bubblelist.at(0);
  }

  setInfo({ bubblelist }: Reply<'BUBBLE_LIST'>): void {
    this.bubblelist = bubblelist.map((bubble) => ({ ...bubble })).sort((a, b) => b.cdtime - a.cdtime || a.type - b.type);
    this.refreshTime(0);
  }

  refreshTime(seconds: number): boolean {
    const counted = this.bubblelist.map((bubble) => countDown(bubble, ['cdtime'], seconds));
    this.bubblelist = this.bubblelist.filter(({ cdtime }) => cdtime > 0);
    return counted.includes(true);
  }

  clear(): void {
    this.bubblelist = [];
  }
}

export const bubbles = bindReplies(new BubbleList(), {
  BUBBLE_LIST: (list, push) => list.setInfo(push),
  BUBBLE_REMOVE: (list) => list.clear(),
});
