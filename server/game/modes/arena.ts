/*
 * Runs a challenge in which a player buys a ticket, picks a line-up from a random offer and fights
 * with it until three losses or the top of a prize ladder. The run is one object kept with the
 * player, and the commands and battle hooks change it in place. Its steps have a fixed order: buy,
 * redraw if wanted, choose, fight and claim, end. `combatantOf` asks for the refusal before it
 * takes the dice, and `finishBattle` reports the result back.
 */
import { diamond, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { arenaGivenUp, lineUpSize } from '../../../src/protocol';
import { type Commands, refuse } from '../feature';
import { take } from '../player/items';
import type { Player } from '../player/player';
import { ready } from '../player/progress';
import { requireUnlocked } from '../player/unlocks';
import { claimRung, type Ladder, rungs } from '../rewards';
import { dealIfBot, dealKinds } from './dealing';
import { type EventMode, levelled } from './mode';

const ticketPrice = 50;
const newOfferPrice = 20;
const offered = 15;
const lossesToEnd = 3;
/** Everybody's dice are of this level here. */
const level = 10;

const ladder: Ladder = [
  [1, gold, 200],
  [2, gold, 400],
  [3, ironChest, 1],
  [4, diamond, 20],
  [5, gold, 1000],
  [6, goldenChest, 1],
  [7, diamond, 50],
  [8, gold, 3000],
  [9, diamond, 100],
  [10, kingsChest, 1],
];

const newRun = () => ({
  entered: false,
  offer: [] as number[],
  dice: [] as number[],
  wins: 0,
  losses: 0,
  claimed: [] as number[],
});
const runOf = (player: Player) => player.part('arena', newRun);
/**
 * The ladder's length is also the limit on wins, so another rung makes runs longer. With ten rungs
 * a run has at most 12 battles: after 9 wins and 2 losses the next result ends it.
 */
const isOver = ({ wins, losses }: ReturnType<typeof newRun>) => losses >= lossesToEnd || wins >= ladder.length;

const draw = (random: () => number) =>
  dealKinds(offered, random)
    .map(({ id }) => id)
    .sort((a, b) => a - b);

export const arena: EventMode = {
  unlock: 'arena',
  refusal({ player }) {
    const run = runOf(player);
    if (!run.entered) return '请先购买门票';
    return run.dice.length === 0 ? '请选择5个上阵的骰子' : isOver(run) ? '本轮挑战已结束' : undefined;
  },
  dice: ({ player }) => runOf(player).dice.map((diceid) => ({ diceid, level, awakennum: 0 })),
  seat: ({ random }, players) => ({ players: players.map((player) => levelled(dealIfBot(player, random), level)) }),
  // Returns no award, as prizes are claimed from the ladder. `finishBattle` does not call this for
  // a battle in a room, so such a battle leaves the run as it was.
  finish({ player }, { won }) {
    const run = runOf(player);
    if (won) run.wins++;
    else run.losses++;
    return {};
  },
};

/** The run as the overview of the event modes shows it. */
export const arenaTicket = (player: Player) => {
  const { entered, wins, losses } = runOf(player);
  return { type: entered ? 1 : 0, winnum: wins, failnum: losses, ticket: ticketPrice };
};

/** Clients take the usual status of a refusal, 1, for a success of this command. */
const badLineUp = { status: 2, info: '请选择5个上阵的骰子' };

export const arenaCommands: Commands = {
  ACTIVE_ARENA({ player }) {
    const { entered, dice, wins, losses, claimed } = runOf(player);
    return {
      type: entered ? 1 : 0,
      winnum: wins,
      failnum: losses,
      dices: dice.map((id) => ({ id, level })),
      articlelist: rungs(ladder, wins, claimed).map(({ articlelist }) => articlelist),
    };
  },
  ACTIVE_ARENA_BUY({ player, realm }) {
    requireUnlocked(player, arena.unlock);
    const run = runOf(player);
    if (run.entered) refuse('你已经有门票了');
    take(player, diamond, ticketPrice);
    Object.assign(run, newRun(), { entered: true, offer: draw(realm.random) });
    return {};
  },
  ACTIVE_ARENA_DICE_SELECT_LIST({ player }) {
    const { offer, dice } = runOf(player);
    return {
      listdiceinfo: offer.map((diceid) => ({ diceid, level })),
      dices: dice.map((id) => ({ id, level })),
      randomarenatick: newOfferPrice,
    };
  },
  ACTIVE_ARENA_DICE_SELECT({ player }, { intlist }) {
    const run = runOf(player);
    const chosen = [...new Set(intlist)].filter((id) => run.offer.includes(id));
    // Both lengths matter: six entries with one repeated still give five distinct dice, and five
    // with one repeated give four. Before a ticket is bought the offer is empty, so no choice
    // passes.
    if (run.dice.length > 0 || intlist.length !== lineUpSize || chosen.length !== lineUpSize) return badLineUp;
    run.dice = chosen;
    return {};
  },
  ACTIVE_ARENA_RESET_DICE({ player, realm }) {
    const run = runOf(player);
    if (!run.entered || run.dice.length > 0) refuse('现在不能更换骰子');
    take(player, diamond, newOfferPrice);
    run.offer = draw(realm.random);
    return {};
  },
  ACTIVE_ARENA_REWARD_GET(context, { id }) {
    const run = runOf(context.player);
    return { id, ...claimRung(context, ladder, run.wins, run.claimed, id) };
  },
  ACTIVE_ARENA_END({ player }, { type }) {
    const run = runOf(player);
    if (type !== arenaGivenUp && !isOver(run)) refuse('本轮挑战还没有结束');
    // Giving up skips the check above but not this one: the reset below wipes the wins and claims
    // on which a waiting reward depends.
    if (rungs(ladder, run.wins, run.claimed).some(({ articlelist }) => articlelist.state === ready)) refuse('请先领取奖励');
    Object.assign(run, newRun());
    return {};
  },
};
