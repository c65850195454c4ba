import { DataBase } from '../../../src/tables';
import { day, untilNext, week } from '../counters';
import type { Commands, Context } from '../feature';
import { awakeningCommands } from './awakening';
import { birthdayPassCommands } from './birthdayPass';
import { bonusCounts, bonusToday } from './bonus';
import { calendarCommands, isWeekend, untilWeekendEnds } from './calendars';
import { criticalCommands } from './criticals';
import { deckCommands } from './decks';
import { drawCommands } from './draws';
import { newcomer } from './event';
import { giftCommands } from './gifts';
import { koiCommands } from './koi';
import { ladderCommands } from './ladders';
import { letterCommands } from './letters';
import { luckCommands } from './luck';
import { planCommands } from './plan';
import { quizCommands } from './quiz';
import { returningCommands } from './returning';
import { topUpCommands } from './topUps';
import { treasureCommands } from './treasure';
import { wishCommands } from './wishes';

const newcomers = (context: Context) => newcomer(context).left;
const thisWeek = ({ realm }: Context) => untilNext(week, realm.now());
const bonus = (id: number) => (context: Context) => (bonusToday(context) === id ? untilNext(day, context.realm.now()) : 0);

/** The events that this server holds, by their ids in the activity table: how long each still runs; 0 when it does not. */
const running: Record<number, (context: Context) => number> = {
  1: bonus(1),
  2: newcomers,
  3: thisWeek,
  4: bonus(4),
  5: bonus(5),
  6: bonus(6),
  7: thisWeek,
  8: thisWeek,
  9: thisWeek,
  10: thisWeek,
  13: thisWeek,
  15: thisWeek,
  17: (context) => (isWeekend(context) ? untilWeekendEnds(context) : 0),
  18: newcomers,
  20: thisWeek,
  21: thisWeek,
  22: thisWeek,
  23: thisWeek,
  24: thisWeek,
  25: thisWeek,
  26: thisWeek,
  27: thisWeek,
  28: thisWeek,
  29: thisWeek,
  30: thisWeek,
  31: thisWeek,
  32: thisWeek,
  33: thisWeek,
  34: thisWeek,
  35: thisWeek,
  40: thisWeek,
  41: thisWeek,
  43: thisWeek,
  45: thisWeek,
  46: thisWeek,
  47: thisWeek,
  48: thisWeek,
  49: thisWeek,
  50: newcomers,
  54: newcomers,
  55: newcomers,
  56: thisWeek,
  57: newcomers,
  58: thisWeek,
  59: newcomers,
  60: thisWeek,
  62: thisWeek,
  63: newcomers,
  64: thisWeek,
  65: thisWeek,
  66: thisWeek,
  67: newcomers,
};

const date = (time: number) => new Date(time).toISOString().slice(0, 10).replace(/-0?/g, '/');

function listed(context: Context) {
  const now = context.realm.now();
  const hidden = hiddenBanners(context);
  return Object.entries(running).flatMap(([key, left]) => {
    const id = Number(key);
    const time = left(context);
    if (time <= 0 || !DataBase.getElementById('activity', id)) return [];
    return [
      {
        id,
        num: bonusCounts(context)[id] ?? 0,
        time,
        isopen: 1,
        tip: hidden.includes(id) ? 1 : 0,
        timestr: `${date(now + time - week)},${date(now + time)}`,
        sort: 1000 - id,
      },
    ];
  });
}

const hiddenBanners = ({ player }: Context) => player.part('banners', () => ({ hidden: [] as number[] })).hidden;

export const eventCommands: Commands = {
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
  ...luckCommands,
  ...planCommands,
  ...quizCommands,
  ...returningCommands,
  ...topUpCommands,
  ...treasureCommands,
  ...wishCommands,
  ACTIVITY_MAIN: (context) => ({ huodonglist: listed(context) }),
  /** Those whose progress stands beside the battle button. */
  ACTIVITY_PUSH: (context) => ({
    huodonglist: listed(context).filter(({ id }) => DataBase.getElementById('activity', id)!.content > 0),
  }),
  ACTIVITY_TIPS(context, { id }) {
    const hidden = hiddenBanners(context);
    if (running[id] && !hidden.includes(id)) hidden.push(id);
    return { state: 1 };
  },
};
