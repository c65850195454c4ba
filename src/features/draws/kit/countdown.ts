import { ClientObject, countDown, keep, type Timed } from '../../../model';
import type { CommandName } from '../../../protocol';

/** The time that a reply says is left, from then on by the second. */
export class Countdown extends ClientObject implements Timed {
  remainingtime = 0;

  constructor(command: CommandName) {
    super();
    keep<Countdown>(this, { [command]: 'whole' });
  }

  refreshTime(seconds: number): boolean {
    return countDown(this, ['remainingtime'], seconds);
  }
}
