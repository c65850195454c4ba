import { diamondChest, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { DrawDayState, PickState, Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { seeded } from '../../random';
import { evening, eveningEnd } from '../clock';
import { anyReady, type Commands, type Realm, type RedDots, refuse } from '../feature';
import { sendMail } from '../mail';
import { amountOf, take } from '../player/items';
import type { Player } from '../player/player';
import { finishTask, progressOf, tasksFor } from './tasks';

// Lucky dice: players pick up to four kinds a day, and win if theirs are drawn in the evening.

const pickTicket = 1000013;
const picksADay = 4;
/** One pick each, so that none is earned in vain. */
const pickTasks = tasksFor(pickTicket).slice(0, picksADay);
const { undecided, hit, miss } = PickState;
const offered = 15;
/** Relative to the day whose picks are open. */
const shownDays = [-2, -1, 0, 1, 2];
/** For one to four hits. */
const chests = [ironChest, goldenChest, diamondChest, kingsChest];

const diceOnOffer = () =>
  DataBase.getTableByName('dice')
    .filter((row) => row.quality >= Quality.rare && row.show !== 1)
    .slice(0, offered)
    .map(({ id }) => id);

function drawFour(random: () => number): number[] {
  const kinds = diceOnOffer();
  return Array.from({ length: picksADay }, () => kinds.splice(Math.floor(random() * kinds.length), 1)[0]);
}

/** What was drawn on the last evenings, by the number of the day. */
const draws = (realm: Realm) =>
  realm.shared<Record<number, number[]>>('lucky dice drawn', () => {
    // Earlier versions kept no draws: they followed from the number of the day.
    const past = shownDays.filter((offset) => offset < 0).map((offset) => evening(realm.now()) + offset);
    return Object.fromEntries(past.map((number) => [number, drawFour(seeded(number ** 2))]));
  });

/** Draws when the evening is over, so that nobody can know before; then these four stand for everybody. */
function drawnOn(realm: Realm, number: number): number[] {
  const drawn = draws(realm);
  drawn[number] ??= drawFour(realm.random);
  return drawn[number];
}

const picksOf = (player: Player) => player.part('luckyDice', () => ({ picks: {} as Record<number, number[]> })).picks;

/** By player id, the day of the picks that still wait for their draw. */
const unpaid = (realm: Realm) => realm.shared<Record<number, number>>('lucky dice', () => ({}));

/** Mails the winnings of every draw that has taken place. */
export function payLuckyDice(realm: Realm): void {
  const waiting = unpaid(realm);
  for (const [uid, number] of Object.entries(waiting)) {
    if (number >= evening(realm.now())) continue;
    delete waiting[Number(uid)];
    const player = realm.player(Number(uid));
    if (!player) continue;
    const picks = picksOf(player);
    const hits = picks[number].filter((id) => drawnOn(realm, number).includes(id)).length;
    if (hits > 0) sendMail(player, realm.now(), '幸运骰子', '你选的骰子中奖了！', [{ id: chests[hits - 1], num: 1 }]);
    for (const day of Object.keys(picks).map(Number)) if (day < number + shownDays[0]) delete picks[day];
    realm.tellChanges(player);
  }
  for (const day of Object.keys(draws(realm)).map(Number)) {
    if (day < evening(realm.now()) + shownDays[0]) delete draws(realm)[day];
  }
}

export const luckyDiceCommands = {
  LUCKY_DICE_INFO(context) {
    const { player, realm } = context;
    const picks = picksOf(player);
    const today = evening(realm.now());
    const left = Math.min(amountOf(player, pickTicket), picksADay - (picks[today]?.length ?? 0));
    const daydice = shownDays
      .map((offset) => today + offset)
      .map((number) => ({
        day: number,
        dicelist: number < today ? drawnOn(realm, number) : [],
        open: number < today ? DrawDayState.drawn : DrawDayState.waiting,
        opentime: eveningEnd(number),
        remainingnum: { id: pickTicket, num: number === today ? left : 0 },
        selectdice: (picks[number] ?? []).map((id) => {
          return { id, num: 1, state: number >= today ? undecided : drawnOn(realm, number).includes(id) ? hit : miss };
        }),
      }));
    return { daydice, dicelist: diceOnOffer(), openday: shownDays.indexOf(0) };
  },
  LUCKY_DICE_SELECT_DICE(context, { id }) {
    payLuckyDice(context.realm);
    const picks = picksOf(context.player);
    const today = evening(context.realm.now());
    picks[today] ??= [];
    if (!diceOnOffer().includes(id) || picks[today].includes(id) || picks[today].length >= picksADay) refuse('设置无效');
    take(context.player, pickTicket, 1);
    picks[today].push(id);
    unpaid(context.realm)[context.player.uid] = today;
    return {};
  },
  LUCKY_DICE_TASK_INFO: (context) => ({
    tasklist: progressOf(context, 'picks', pickTasks, 'evening').map(({ id, name, describe, num, hasnum, status, reward }) => {
      return {
        id,
        taskdescribe: describe,
        taskname: name,
        tasknum: num,
        completenum: hasnum,
        state: status,
        article: reward[0],
      };
    }),
  }),
  LUCKY_DICE_TASK_GET: (context, { id }) => finishTask(context, 'picks', pickTasks, id, 'evening'),
} satisfies Commands;

export const luckyDiceDots: RedDots = {
  LUCKY_DICE_COUNT_TIP: ({ player, realm }) =>
    amountOf(player, pickTicket) > 0 && (picksOf(player)[evening(realm.now())]?.length ?? 0) < picksADay,
  LUCKY_DICE_TASK_TIP: (context) => anyReady(luckyDiceCommands.LUCKY_DICE_TASK_INFO(context).tasklist),
};
