import { comeToday, daysAway } from './activities';
import { count, day } from './counters';
import { remindToSign } from './events/calendars';
import { bringLetter } from './events/letters';
import { welcomeBack } from './events/returning';
import type { Context } from './feature';
import { circlePass } from './modes/circle';
import { coopTimes } from './prices';
import { stateOf } from './seasons/crownPass';
import { endSeason } from './seasons/season';
import { cardsOf } from './shop/cards';
import { recruitingNow } from './shop/recruiting';

/** What happens when a player comes: the day's allowances, and what the fight page shows without asking. */
export function welcome(context: Context) {
  const { player, realm } = context;
  const now = realm.now();
  const absence = daysAway(player, now);
  const isFirstVisit = comeToday(player, now);
  if (isFirstVisit) count(player, now, 'logins');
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
  // The poster of the week's offer is shown once a day, and to nobody who has only just begun.
  player.record.upactivityshopid = isFirstVisit && player.record.level > 1 ? recruitingNow(now).id : 0;
  player.push('CROWN_STATE_INFO', stateOf(context));
}
