import { DataBase } from '../../../src/tables';
import { seeded } from '../../random';
import { day } from '../counters';
import { type Commands, type Context, refuse } from '../feature';
import { holds, take } from '../items';
import { sendMail } from '../social/mail';
import { claimsOf, diamondChest, evening, eveningEnds, goldenChest, ironChest, kingsChest } from './event';
import { finishTask, progressOf, tasksFor } from './tasks';

// Lucky dice: up to four kinds a day; those that are drawn in the evening pay.

const pick = 1000013;
const pickTasks = tasksFor(pick);
const picksADay = 4;
const freePick = (context: Context) => (claimsOf(context, 'free pick', day).length ? 0 : 1);
const offered = 15;
/** For one to four hits. */
const chests = [ironChest, goldenChest, diamondChest, kingsChest];

const diceOnOffer = () =>
  DataBase.getTableByName('dice')
    .filter((row) => row.quality >= 2 && row.show !== 1)
    .slice(0, offered)
    .map(({ id }) => id);

/** The same four for everybody, by the number of the day. */
const drawnOn = (number: number) => {
  const kinds = diceOnOffer();
  const random = seeded(number ** 2);
  return Array.from({ length: picksADay }, () => kinds.splice(Math.floor(random() * kinds.length), 1)[0]);
};

function picksOf({ player, realm }: Context): Record<number, number[]> {
  const today = evening(realm.now());
  const book = player.part('luckyDice', () => ({ picks: {} as Record<number, number[]>, paid: today }));
  for (; book.paid < today; book.paid++) {
    const hits = (book.picks[book.paid] ?? []).filter((id) => drawnOn(book.paid).includes(id)).length;
    if (hits > 0) sendMail(player, realm.now(), '幸运骰子', '你选的骰子中奖了！', [{ id: chests[hits - 1], num: 1 }]);
    delete book.picks[book.paid - 7];
  }
  return book.picks;
}

export const luckyDiceCommands: Commands = {
  LUCKY_DICE_INFO(context) {
    const { player, realm } = context;
    const picks = picksOf(context);
    const today = evening(realm.now());
    const daydice = [today - 2, today - 1, today].map((number) => ({
      day: number,
      dicelist: number < today ? drawnOn(number) : [],
      open: number < today ? 1 : 0,
      opentime: eveningEnds(number),
      remainingnum: { id: pick, num: number === today ? holds(player, pick) + freePick(context) : 0 },
      selectdice: (picks[number] ?? []).map((id) => {
        return { id, num: 1, state: number === today ? 0 : drawnOn(number).includes(id) ? 1 : 2 };
      }),
    }));
    return { daydice, dicelist: diceOnOffer(), openday: 2 };
  },
  LUCKY_DICE_SELECT_DICE(context, { id }) {
    const picks = picksOf(context);
    const today = evening(context.realm.now());
    picks[today] ??= [];
    if (!diceOnOffer().includes(id) || picks[today].includes(id) || picks[today].length >= picksADay) refuse('设置无效');
    if (freePick(context)) claimsOf(context, 'free pick', day).push(0);
    else take(context.player, pick, 1);
    picks[today].push(id);
    return {};
  },
  LUCKY_DICE_TASK_INFO: (context) => ({
    tasklist: progressOf(context, 'picks', pickTasks, 'day').map(({ id, describe, num, hasnum, status, reward }) => {
      return {
        id,
        taskdescribe: describe,
        taskname: describe,
        tasknum: num,
        completenum: hasnum,
        state: status,
        article: reward[0],
      };
    }),
  }),
  LUCKY_DICE_TASK_GET: (context, { id }) => finishTask(context, 'picks', pickTasks, id, 'day'),
};
