import { day } from '../clock';
import { eventList, featured } from '../events';
import { activityCommands, countDay, daysAway } from '../events/activities';
import { mailLastBirthdayPass } from '../events/birthdayPass';
import { countVisit, remindToSign } from '../events/calendars';
import { giftCommands } from '../events/gifts';
import { mailLastTopUps } from '../events/ladders';
import { bringLetter } from '../events/letters';
import { welcomeBack } from '../events/returning';
import { clearOldBadges } from '../events/treasure';
import { payForOldCoins } from '../events/wishingWell';
import { payForOldWords } from '../events/words';
import type { Context } from '../feature';
import { noteSeen } from '../friends/friends';
import { circlePass } from '../modes/circle';
import { renewCoopTries } from '../modes/coop';
import { callToBattle } from '../modes/royale';
import { mailLastPass } from '../seasons/crownPass';
import { pushCrownState } from '../seasons/crowns';
import { countOldRounds } from '../seasons/honours';
import { announceSeason, endSeason, enterSeason } from '../seasons/season';
import { pushBubbles } from '../shop/bubbles';
import { cardStates } from '../shop/cards';
import { changeTokens } from '../shop/exchange';
import { recruitingNow } from '../shop/recruiting';
import { count } from './counters';

type Hook = (context: Context) => unknown;

/** Once for each day on which a player is there: at the first log-in, or at midnight if the player is online. */
const onNewDay: Hook[] = [
  ({ player, realm }) => count(player, realm.now(), 'logins'),
  renewCoopTries,
  payForOldWords,
  payForOldCoins,
  changeTokens,
  clearOldBadges,
  ({ player }) => Object.assign(player.record, { feedbacktime: 3, bubbles: 0 }),
];

/** Once when a player is first there in a new season, in the same way. */
const onNewSeason: Hook[] = [endSeason];

/** At every log-in and every midnight, after those above. The account record and the fight page show some of the results. */
const onVisit: Hook[] = [
  noteSeen,
  countVisit,
  countOldRounds,
  ({ player, realm }) => cardStates(player, realm.now()),
  circlePass,
  ({ player }) => pushCrownState(player),
];

/** At a log-in only: what its notices show, and the call to a royale. */
const onLogIn: Hook[] = [remindToSign, bringLetter, offerPoster, pushBubbles, callToBattle];

/** At midnight only: pushes of what a client asks for by itself when it logs in. */
const onMidnight: Hook[] = [
  (context) => context.player.push('ACTIVITY_PUSH', featured(context)),
  (context) => context.player.push('ACTIVITY_MAIN', eventList(context)),
  (context) => context.player.push('LOGINGIFT_INFO', activityCommands.LOGINGIFT_INFO(context)),
  (context) => context.player.push('SPECIALGIFT_INFO', giftCommands.SPECIALGIFT_INFO(context)),
];

/** The poster of the week's offer is shown once a day, but not at level 1. */
function offerPoster({ player, realm }: Context) {
  const today = player.periodic('offerPoster', day, realm.now(), () => ({ isShown: false }));
  player.record.upactivityshopid = !today.isShown && player.record.level > 1 ? recruitingNow(realm.now()).id : 0;
  today.isShown = true;
}

/**
 * Mails the rewards that were left in passes and top-up events that are over. Must run before anything is counted in the new ones,
 * which replace them: at a log-in, and also before a battle or a purchase counts for a player who has not come back yet.
 */
export function mailOldRewards(context: Context) {
  for (const mail of [mailLastTopUps, mailLastBirthdayPass, mailLastPass]) mail(context);
}

/** Brings a player's account up to the present day and season. Returns whether the season is new to the player. */
function catchUp(context: Context): boolean {
  const { player, realm } = context;
  mailOldRewards(context);
  const absence = daysAway(player, realm.now());
  const isNewDay = countDay(player, realm.now());
  const isNewSeason = enterSeason(context);
  welcomeBack(context, absence);
  for (const hook of [...(isNewDay ? onNewDay : []), ...(isNewSeason ? onNewSeason : []), ...onVisit]) hook(context);
  return isNewSeason;
}

export function welcome(context: Context) {
  catchUp(context);
  for (const hook of onLogIn) hook(context);
}

/** Begins the new day for a player who is online at midnight, as a log-in would. */
export function beginDay(context: Context) {
  const isNewSeason = catchUp(context);
  context.player.synchronise();
  for (const hook of onMidnight) hook(context);
  if (isNewSeason) announceSeason(context);
}
