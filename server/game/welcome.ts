import { comeToday, daysAway } from './activities';
import { cardsOf } from './cards';
import { count, day } from './counters';
import { stateOf } from './crownPass';
import { remindToSign } from './events/calendars';
import { bringLetter } from './events/letters';
import { welcomeBack } from './events/returning';
import type { Context } from './feature';
import { circlePass } from './modes/circle';
import { coopTimes } from './prices';
import { endSeason } from './season';

/** What happens when a player comes: the day's allowances, and what the fight page shows without asking. */
export function welcome(context: Context) {
  const { player, realm } = context;
  const now = realm.now();
  const absence = daysAway(player, now);
  if (comeToday(player, now)) count(player, now, 'logins');
  welcomeBack(context, absence);
  player.periodic('allowances', day, now, () => {
    const { record } = player;
    Object.assign(record, { coordinationtime: Math.max(coopTimes, record.coordinationtime), lookadvmax: 3, feedbacktime: 3 });
    return {};
  });
  cardsOf(player, now);
  circlePass(context);
  endSeason(context);
  remindToSign(context);
  bringLetter(context);
  player.push('CROWN_STATE_INFO', stateOf(context));
}
