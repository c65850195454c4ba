/*
 * Runs a mode that a player enters with a pool of fifteen owned dice and a ticket that lasts for
 * one battle. Both are kept with the player, but only the ticket is used up, so the pool serves
 * again next time. They can be obtained in either order, and `combatantOf` lets nobody fight until
 * both are there.
 */
import { diamond, gold } from '../../../content/tables/itemIds';
import { combosIn } from '../dice/codex';
import { collectionOf } from '../dice/collection';
import { type Commands, refuse } from '../feature';
import { grant, take } from '../player/items';
import type { Player } from '../player/player';
import { requireUnlocked } from '../player/unlocks';
import { diceLike } from './leagueDice';
import type { EventMode } from './mode';

const ticketPrice = 20;
const poolSize = 15;
const award = { id: gold, num: 800 };

const entryOf = (player: Player) => player.part('ban', () => ({ ticket: false, pool: [] as number[] }));

export const ban: EventMode = {
  unlock: 'ban',
  refusal({ player }) {
    const { ticket, pool } = entryOf(player);
    return pool.length < poolSize ? '需要十五种骰子' : ticket ? undefined : '请先购买门票';
  },
  pool: ({ player }) => entryOf(player).pool,
  seat: (realm, players) => ({
    players: players.map((player) =>
      player.botSkill === undefined ? player : { ...player, pool: diceLike(realm, players[0], player.pool!) },
    ),
    // Combos are worked out from the ids passed in, as the pool is larger than the line-up that is
    // played.
    combosOf: ({ uid }, diceids) => combosIn(realm.player(uid)!, diceids),
  }),
  finish({ player, realm }, { won }) {
    const entry = entryOf(player);
    // Read before the ticket is cleared, because the award depends on it. A defeat uses up the
    // ticket as well.
    const paid = entry.ticket;
    entry.ticket = false;
    return { award: won && paid ? grant(player, [award], realm.random) : [] };
  },
};

export const banCommands: Commands = {
  ACTIVITY_BANFIGHT_INFO({ player }) {
    const { ticket, pool } = entryOf(player);
    return { hasticket: ticket ? 1 : 0, needdiamond: ticketPrice, dices: pool };
  },
  ACTIVITY_BANFIGHT_BUYTICKET({ player }) {
    requireUnlocked(player, ban.unlock);
    const entry = entryOf(player);
    if (entry.ticket) refuse('你已经有门票了');
    take(player, diamond, ticketPrice);
    entry.ticket = true;
    return {};
  },
  ACTIVITY_BANFIGHT_CHIOCEDICE({ player }, { intlist }) {
    const { dice } = collectionOf(player);
    // Repeated ids and dice that the player does not own drop out before the count, so fifteen
    // entries with one repeated are refused and the old pool stays.
    const chosen = [...new Set(intlist)].filter((id) => dice.some((die) => die.diceid === id));
    if (chosen.length !== poolSize) refuse('需要十五种骰子');
    entryOf(player).pool = chosen;
    return {};
  },
};
