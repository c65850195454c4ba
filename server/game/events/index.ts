/*
 * Joins the commands and red dots of the single events into one table each, and works out which
 * events are running now. `running` walks through the schedule and builds a row for each event
 * with time left; the event list and the battle button are two selections from those rows. Both
 * tables leave through wrappers from the schedule, so the exported commands and dots depend on
 * whether their event runs.
 */
import { DataBase } from '../../../src/tables';
import { hour, localDate } from '../clock';
import type { Commands, Context } from '../feature';
import { awakeningCommands, awakeningDots } from './awakening';
import { birthdayPassCommands, birthdayPassDots } from './birthdayPass';
import { bonusCounts, bonuses, unlistedBonuses } from './bonus';
import { calendarCommands, calendarDots } from './calendars';
import { criticalCommands } from './criticals';
import { deckCommands, deckDots } from './decks';
import { drawCommands, drawDots } from './draws';
import { giftCommands, giftDots } from './gifts';
import { jigsawCommands, jigsawDots } from './jigsaw';
import { koiCommands } from './koi';
import { ladderCommands, ladderDots } from './ladders';
import { legendCommands, legendDots } from './legends';
import { letterCommands, letterDots } from './letters';
import { luckyDiceCommands, luckyDiceDots } from './luckyDice';
import { planCommands, planDots } from './plan';
import { quizCommands, quizDots } from './quiz';
import { returningCommands, returningDots } from './returning';
import { lengthOf, litWhileRunning, schedule, whileRunning } from './schedule';
import { moneyBackToday, Special, specialCommands, specialDots } from './specials';
import { stickCommands, stickDots } from './sticks';
import { topUpCommands, topUpDots } from './topUps';
import { treasureCommands, treasureDots } from './treasure';
import { treeCommands, treeDots } from './wishingTree';
import { wellCommands, wellDots } from './wishingWell';
import { wordCommands, wordDots } from './words';

function running(context: Context) {
  const now = context.realm.now();
  const hidden = hiddenBanners(context);
  // `place` counts skipped events too, so an event keeps its `sort` value when others end. The
  // first entry of the schedule gets the highest one.
  return [...schedule].flatMap(([id, left], place) => {
    // `time` is what is left until the end, and the dates are worked back from it. For a week that
    // ends at midnight before the 21st, the end less one millisecond gives the 20th as last day,
    // and the end less seven days gives the 14th as first.
    const time = left(context);
    if (time <= 0 || !DataBase.getElementById('activity', id)) return [];
    return [
      {
        id,
        num: id === Special.moneyBack ? moneyBackToday(context) : (bonusCounts(context)[id] ?? 0),
        time,
        isopen: 1,
        tip: hidden.includes(id) ? 1 : 0,
        // An hour into the first day: the clock has moved on while the time left was worked out.
        timestr: `${localDate(now + time + hour - lengthOf(context, id))},${localDate(now + time - 1)}`,
        sort: schedule.size - place,
      },
    ];
  });
}

/**
 * Returns the stored list itself, not a copy: `ACTIVITY_TIPS` pushes into it to remember a hidden
 * banner.
 */
const hiddenBanners = ({ player }: Context) => player.part('banners', () => ({ hidden: [] as number[] })).hidden;

export const eventList = (context: Context) => ({
  huodonglist: running(context).filter(({ id }) => !unlistedBonuses.includes(id)),
});

/** The events whose progress stands on the battle button. Clients keep showing one until they are told that it is closed. */
export function featured(context: Context) {
  // Goes through `bonuses` and not through the rows, so that a bonus that has ended still gets a
  // row, with `isopen` 0.
  const rows = running(context);
  return { huodonglist: bonuses.map((id) => rows.find((row) => row.id === id) ?? { id, isopen: 0 }) };
}

/**
 * If two features use the same command name, the later spread replaces the earlier one without an
 * error.
 */
const commands: Commands = {
  ...awakeningCommands,
  ...birthdayPassCommands,
  ...calendarCommands,
  ...criticalCommands,
  ...deckCommands,
  ...drawCommands,
  ...giftCommands,
  ...koiCommands,
  ...ladderCommands,
  ...letterCommands,
  ...specialCommands,
  ...stickCommands,
  ...jigsawCommands,
  ...wordCommands,
  ...luckyDiceCommands,
  ...legendCommands,
  ...planCommands,
  ...quizCommands,
  ...returningCommands,
  ...topUpCommands,
  ...treasureCommands,
  ...treeCommands,
  ...wellCommands,
  ACTIVITY_MAIN: eventList,
  ACTIVITY_PUSH: featured,
  ACTIVITY_TIPS(context, { id }) {
    const hidden = hiddenBanners(context);
    // Unknown ids are ignored and known ones stored once, so the list cannot outgrow the schedule.
    // The answer is the same in each case.
    if (schedule.has(id) && !hidden.includes(id)) hidden.push(id);
    return { state: 1 };
  },
};

/**
 * Just the wrapped table is exported; a command added to `commands` gets the check on its event
 * this way.
 */
export const eventCommands = whileRunning(commands);

export const eventDots = litWhileRunning({
  ...awakeningDots,
  ...birthdayPassDots,
  ...calendarDots,
  ...deckDots,
  ...drawDots,
  ...giftDots,
  ...jigsawDots,
  ...ladderDots,
  ...legendDots,
  ...letterDots,
  ...luckyDiceDots,
  ...planDots,
  ...quizDots,
  ...returningDots,
  ...specialDots,
  ...stickDots,
  ...topUpDots,
  ...treasureDots,
  ...treeDots,
  ...wellDots,
  ...wordDots,
});
