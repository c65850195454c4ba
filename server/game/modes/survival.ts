/*
 * Runs a weekly contest in which the points of all battles add up, while tries are counted by the
 * day. Finishing a battle spends a try, adds its score to the week's total and stores the final
 * standings in the player's history. The week's total decides both the place on the board and
 * which rewards can be claimed.
 */
import { diamond, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import type { Combatant } from '../../battle/combatant';
import { day, isPast, untilNext, week } from '../clock';
import { type Commands, type Context, refuse } from '../feature';
import type { Player } from '../player/player';
import { claimRung, type Ladder, rungs } from '../rewards';
import { addScore, boardOf, newContest, type Prize, prizeTable, scoreOf } from './contest';
import type { EventMode } from './mode';
import { buyTries, spendTry, triesADay, triesOf, triesPrice, watchForTry } from './tries';

/** By the points of the week; a battle brings a few hundred. */
const ladder: Ladder = [
  [300, gold, 200],
  [1000, ironChest, 1],
  [2000, gold, 800],
  [3500, diamond, 30],
  [5500, goldenChest, 1],
  [8000, diamond, 80],
  [12000, kingsChest, 1],
];

/**
 * `to` is the last place of a band that begins after the row above: place 7 gets 80 diamonds, and
 * places after 100 have no prize. The rows must stay in ascending order.
 */
const prizes: Prize[] = [
  { to: 1, items: [{ id: diamond, num: 300 }] },
  { to: 2, items: [{ id: diamond, num: 200 }] },
  { to: 3, items: [{ id: diamond, num: 150 }] },
  { to: 10, items: [{ id: diamond, num: 80 }] },
  { to: 100, items: [{ id: gold, num: 1000 }] },
];

const contest = newContest({
  name: 'survival',
  period: week,
  // A resident with 400 trophies gets 600 + 20 * 90 = 2400 points.
  residentScore: (trophies) => 600 + Math.sqrt(trophies) * 90,
  title: '血战到底',
  prizes,
});

/**
 * Uses the same period as the contest, so that claimed rewards and points start over together.
 */
const claims = ({ player, realm }: Context) => player.periodic('survival', week, realm.now(), () => ({ done: [] as number[] }));

type Entry = ReturnType<typeof entryOf>;
const records = (player: Player) => player.part('survivalRecords', () => ({ list: [] as Entry[][] }));
const recordsKept = 10;
const advertsADay = 2;

/**
 * `dicelist` and `diceawaken` run in parallel: the same index means the same dice in both.
 */
const entryOf = (place: number, score: number, { uid, name, rank, dice }: Combatant) => ({
  bloodyrank: place,
  playername: name,
  rank,
  score,
  serveruid: uid,
  dicelist: dice.map(({ id }) => id),
  diceawaken: dice.map(({ awaken }) => awaken),
});

export const survival: EventMode = {
  unlock: 'survival',
  refusal: (context) => (triesOf(context, 'survival').left <= 0 ? '今日次数已用完' : undefined),
  finish(context, { began, score, standings }) {
    const { player, realm } = context;
    spendTry(context, 'survival', began);
    // A battle that began in an earlier week adds no points to this one, but still spends a try
    // and enters the history.
    if (!isPast(week, began, realm.now())) addScore(realm, contest, player, score);
    const { list } = records(player);
    // Players who still fight are ahead of the others, in the order of their scores so far.
    const ahead = standings.filter(({ place }) => place === 0);
    const order = [...ahead, ...standings.filter(({ place }) => place > 0)];
    // Place 0 means still fighting, so the position in the order stands in for it: with two
    // players left, they get 1 and 2, and the one beaten at place 3 keeps 3.
    list.unshift(order.map((one, index) => entryOf(one.place || index + 1, one.score, one.player)));
    // The newest battle is first, so the oldest drops off. Without the minimum, a shorter list
    // would be stretched with empty slots.
    list.length = Math.min(list.length, recordsKept);
    return {};
  },
};

export const survivalCommands: Commands = {
  BLOODY_INFO(context) {
    const { player, realm } = context;
    const { rows, score } = boardOf(realm, contest, player, 10);
    const tries = triesOf(context, 'survival');
    return {
      rewardlist: rungs(ladder, score, claims(context).done).map(({ at, articlelist }) => ({ score: at, articlelist })),
      ranklist: rows.map((row) => ({ ...row, bloodyrank: row.place, diceawakenlist: row.diceawaken })),
      maxnum: triesADay,
      hasnum: tries.left,
      overtime: untilNext(week, realm.now()),
      cdtime: untilNext(day, realm.now()),
      money: triesPrice,
      score,
      lookmax: advertsADay - tries.watched,
    };
  },
  BLOODY_RANK_INFO({ player, realm }) {
    const { rows, score, ranking } = boardOf(realm, contest, player);
    return {
      rankinfo: rows.map((row) => ({ ...row, bloodyrank: row.place, diceawakenlist: row.diceawaken })),
      score,
      ranking,
    };
  },
  BLOODY_REWARD(context, { id }) {
    const reached = scoreOf(context.realm, contest, context.player);
    return { id, ...claimRung(context, ladder, reached, claims(context).done, id) };
  },
  BLOODY_RANK_REWAED: () => ({ rewardlist: prizeTable(prizes) }),
  BLOODY_RECORD_LIST: ({ player }) => ({ recordlist: records(player).list.map((recordlist) => ({ recordlist })) }),
  BLOODY_RESET: (context) => buyTries(context, 'survival', 1),
  BLOODY_ADVERTISEMENT(context) {
    // Checked before the try is granted: after two adverts the third is refused, just when
    // `lookmax` has come down to 0.
    if (triesOf(context, 'survival').watched >= advertsADay) refuse('今日次数已用完');
    return watchForTry(context, 'survival');
  },
};
