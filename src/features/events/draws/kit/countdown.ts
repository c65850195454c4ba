import { richText, timeLeft } from '../../../../common';
import { bindReplies, ClientObject } from '../../../../model';
import type { CommandName } from '../../../../protocol';
import { t } from '../../../../tables';

/** The remaining time that a reply names, counted down every second. */
export class Countdown extends ClientObject {
  remainingtime = 0;

  constructor(command: CommandName) {
    super();
    bindReplies<Countdown>(this, { [command]: 'whole' }, ['remainingtime']);
  }
}

/** Markup of the remaining time; `over` is the key of the text for when there is none. */
export const endsIn = (key: string, milliseconds: number, over = ''): string =>
  milliseconds > 0 ? richText(key, timeLeft(milliseconds)) : t(over);
