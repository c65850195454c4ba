/*
 * Runs a weekly challenge in which players pick a lineup from the week's offered dice, fight with
 * it at top level and collect wins until three losses end the run. The run record from `runOf` and
 * the score in `contest` both go by the same week, and the mode hooks, commands and red dot all
 * read that record. A lineup must be chosen before `refusal` lets a player in. `finish` then books
 * each result, which moves the ladder rewards and the ranking. Paying diamonds clears the losses,
 * so the run can go on.
 */
import { diamond, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { FullFirePhase, lineUpSize, Quality } from '../../../src/protocol';
import { isPast, periodOf, untilNext, week } from '../clock';
import { combosIn } from '../dice/codex';
import { type Commands, type Context, type Realm, type RedDots, refuse } from '../feature';
import { areFriends } from '../friends/friends';
import { take } from '../player/items';
import type { Player } from '../player/player';
import { claimRung, hasReadyRung, type Ladder, rungs } from '../rewards';
import { addScore, boardOf, newContest, playerRow, scoreOf } from './contest';
import { dealIfBot, lendableKinds } from './dealing';
import { type EventMode, evenCritical, levelled, type ModeDie, topLevel } from './mode';

const lossesToEnd = 3;
const newLivesPrice = 50;
const [pointsWon, pointsLost] = [30, 10];
const topComboLevel = 6;

/**
 * Each rung holds the wins it needs, then the item and its amount. Wins survive a paid reset, so a
 * run can climb further than three losses would otherwise allow.
 */
const ladder: Ladder = [
  [1, gold, 300],
  [2, ironChest, 1],
  [3, gold, 600],
  [4, diamond, 20],
  [5, goldenChest, 1],
  [6, gold, 1500],
  [7, diamond, 40],
  [8, goldenChest, 1],
  [9, diamond, 80],
  [10, kingsChest, 1],
];

/**
 * Residents get a score from their trophies instead of from battles: 0 trophies give 30, and 400
 * give 30 + 20 * 4 = 110.
 */
const contest = newContest({ name: 'openFire', period: week, residentScore: (trophies) => 30 + Math.sqrt(trophies) * 4 });

interface Lineup {
  dice: number[];
  wins: number;
}

/**
 * Callers change the returned record in place, so it has to be the stored one and not a copy. The
 * factory supplies the empty run for a new week.
 */
const runOf = (player: Player, { now }: Realm) =>
  player.periodic('openFire', week, now(), () => ({
    dice: [] as number[],
    wins: 0,
    losses: 0,
    done: [] as number[],
    lineups: [] as Lineup[],
  }));

const turns = 3;

/** All dice, except that each week a different third of the legends is left out. */
function offeredKinds({ now }: Realm): number[] {
  // Legends rest by their position in the table: with seven of them and a period number that
  // leaves remainder 1, those at indexes 1 and 4 rest. Reordering the table therefore changes the
  // rotation.
  const resting = lendableKinds()
    .filter(({ quality }) => quality === Quality.legendary)
    .filter((_, index) => index % turns === periodOf(week, now()) % turns);
  // `includes` compares row objects by identity, so both `lendableKinds` calls must yield the same
  // objects.
  return lendableKinds().flatMap((row) => (resting.includes(row) ? [] : row.id));
}

const topDie = (diceid: number): ModeDie => ({ diceid, level: topLevel, awakennum: 0 });

export const openFire: EventMode = {
  unlock: 'fullFire',
  refusal({ player, realm }) {
    const { dice, losses } = runOf(player, realm);
    return dice.length === 0 ? '请选择5个上阵的骰子' : losses >= lossesToEnd ? '本轮挑战已结束' : undefined;
  },
  dice: ({ player, realm }) => runOf(player, realm).dice.map(topDie),
  comboLevel: topComboLevel,
  seat: ({ random }, players) => ({ players: players.map((player) => levelled(dealIfBot(player, random), topLevel)) }),
  finish({ player, realm }, { began, won }) {
    // The run of this battle ended with its week.
    if (isPast(week, began, realm.now())) return {};
    const run = runOf(player, realm);
    // Read before `addScore`, so that `jifenadd` is the change in the score as stored and not just
    // the nominal 30 or -10.
    const before = scoreOf(realm, contest, player);
    const points = addScore(realm, contest, player, won ? pointsWon : -pointsLost);
    if (won) run.wins++;
    else run.losses++;
    // The comparison depends on order: the same dice picked in another order count as a separate
    // lineup. Lineups enter the list only with their first win.
    const lineup = run.lineups.find(({ dice }) => String(dice) === String(run.dice));
    if (won && lineup) lineup.wins++;
    else if (won) run.lineups.push({ dice: run.dice, wins: 1 });
    return { jifentotal: points, winnumtotal: run.wins, jifenadd: points - before };
  },
};

function ranking({ player, realm }: Context, size?: number) {
  const { rows, score, ranking } = boardOf(realm, contest, player, size);
  const list = rows.map((row) => ({
    ...row,
    ranking: row.place,
    soce: row.score,
    isfriend: areFriends(player, row.player) ? 1 : 0,
  }));
  // A missing or zero rank goes to the client as -1.
  return { list, score, ranking: ranking || -1 };
}

export const openFireCommands: Commands = {
  ACTIVE_FULLFIRE_INFO(context) {
    const { player, realm } = context;
    const { dice, wins, losses, done } = runOf(player, realm);
    const { list, score } = ranking(context, 10);
    return {
      rewardInfoList: rungs(ladder, wins, done).map(({ at, articlelist }) => ({ round: at, articlelist })),
      openFireRankList: list,
      dicelist: dice.map(topDie),
      winnum: wins,
      buymoney: newLivesPrice,
      countdown: untilNext(week, realm.now()),
      isopen: FullFirePhase.running,
      failcount: losses,
      combinationskillfight: combosIn(player, dice, topComboLevel),
      strikecount: evenCritical / 10,
      integral: score,
    };
  },
  ACTIVE_FULLFIRE_DICELIST: ({ realm }) => ({ dicelist: offeredKinds(realm).map(topDie) }),
  ACTIVE_FULLFIRE_CHOICEDICE({ player, realm }, { intlist }) {
    const offered = offeredKinds(realm);
    const chosen = [...new Set(intlist)].filter((id) => offered.includes(id));
    // Both lengths matter: a repeated or unoffered id makes `chosen` too short, while an overlong
    // list could still filter down to the right size.
    if (intlist.length !== lineUpSize || chosen.length !== lineUpSize) refuse('请选择5个上阵的骰子');
    // Assigns a new array instead of editing the old one, which recorded lineups may still share.
    // Wins and losses carry over to the new choice.
    runOf(player, realm).dice = chosen;
    return {};
  },
  ACTIVE_FULLFIRE_DICEGROUP({ realm }, { lid }) {
    const player = realm.player(lid) ?? refuse('玩家不存在');
    const { lineups, wins } = runOf(player, realm);
    // Residents are in the ranking without having fought, so their usual dice are shown.
    const resident = { dice: playerRow(player).dicelist, wins: Math.ceil(scoreOf(realm, contest, player) / pointsWon) };
    // A resident's wins are estimated from the score, rounded up: 110 / 30 gives 4. The identity
    // check on `list` below then picks the matching total.
    const list = realm.isResident(player.uid) ? [resident] : lineups;
    return {
      lineuplist: list.map((one) => ({ dicelist: one.dice.map(topDie), winnum: one.wins })),
      winnum: list === lineups ? wins : resident.wins,
    };
  },
  ACTIVE_FULLFIRE_RANK(context) {
    const { list, score, ranking: own } = ranking(context);
    return { rankinfo: list, score, ranking: own };
  },
  ACTIVE_FULLFIRE_REWARDS(context, { id }) {
    const { wins, done } = runOf(context.player, context.realm);
    return claimRung(context, ladder, wins, done, id);
  },
  ACTIVE_FULLFIRE_RESET({ player, realm }) {
    const run = runOf(player, realm);
    if (run.losses < lossesToEnd) refuse('你还有挑战次数');
    // Payment comes before the losses are cleared, so if `take` throws, the run stays ended.
    take(player, diamond, newLivesPrice);
    run.losses = 0;
    return {};
  },
};

export const openFireDots: RedDots = {
  FULLFIRE_TIP_ID({ player, realm }) {
    const { wins, done } = runOf(player, realm);
    return hasReadyRung(ladder, wins, done);
  },
};
