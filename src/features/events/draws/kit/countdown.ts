import { rich, timeLeft } from '../../../../common';
import { ClientObject, keep } from '../../../../model';
import type { CommandName } from '../../../../protocol';
import { t } from '../../../../tables';

/** The time that a reply says is left, from then on by the second. */
export class Countdown extends ClientObject {
  remainingtime = 0;

  constructor(command: CommandName) {
    super();
    keep<Countdown>(this, { [command]: 'whole' }, ['remainingtime']);
  }
}

/** Markup of how long something still runs; `over` names the text for when it does not. */
export const endsIn = (key: string, milliseconds: number, over = ''): string =>
  milliseconds > 0 ? rich(key, timeLeft(milliseconds)) : t(over);
