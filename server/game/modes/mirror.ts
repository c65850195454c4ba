/*
 * Runs battles in which both players fight with the same random dice at one level, paid for by a
 * ticket. Buying stores the ticket on the player, `refusal` demands it before a battle, and
 * `finish` uses it up and grants its award to a winner.
 */
import { diamond } from '../../../content/tables/itemIds';
import { MirrorTicket } from '../../../src/protocol';
import { type Commands, refuse } from '../feature';
import { grant, type Item, take } from '../player/items';
import type { Player } from '../player/player';
import { requireUnlocked } from '../player/unlocks';
import { dealKinds, withDice } from './dealing';
import { type EventMode, levelled } from './mode';

const level = 10;

/** Tickets for one battle each, and what winning it brings. */
const tickets: { price: number; award: Item }[] = [
  { price: 10, award: { id: diamond, num: 18 } },
  { price: 50, award: { id: diamond, num: 90 } },
];

/** The `MirrorTicket` that the player holds. */
const held = (player: Player) => player.part('mirror', () => ({ ticket: 0 }));

export const mirrorTicket = (player: Player) => held(player).ticket;

export const mirror: EventMode = {
  unlock: 'mirror',
  refusal: ({ player }) => (held(player).ticket === MirrorTicket.none ? '请先购买门票' : undefined),
  // Ticket numbers start at 1 and the table at 0: ticket 2 reads index 1 and gives 50. A ticket
  // must be held here, which `refusal` checks.
  stake: ({ player }) => tickets[held(player).ticket - 1].price,
  seat({ random }, players) {
    // The dice are drawn once, before the players are mapped, so that all of them get the same
    // set.
    const dice = dealKinds(5, random).map(({ id }) => ({ id, level, awaken: 0 }));
    return { players: players.map((player) => levelled(withDice(player, dice), level)) };
  },
  finish({ player, realm }, { won }) {
    // The ticket is read before it is cleared, as the award depends on it. Losers use theirs up
    // too.
    const used = tickets[held(player).ticket - 1];
    held(player).ticket = MirrorTicket.none;
    return { award: won && used ? grant(player, [used.award], realm.random) : [] };
  },
};

const text = ({ id, num }: Item) => `${id}:${num}`;

export const mirrorCommands: Commands = {
  ACTIVE_MIRROR({ player }) {
    const [normal, elite] = tickets;
    const { ticket } = held(player);
    return {
      ticketdiamond: normal.price,
      award: text(normal.award),
      type: ticket === MirrorTicket.normal ? 1 : 0,
      ticketdiamond2: elite.price,
      award2: text(elite.award),
      type2: ticket === MirrorTicket.elite ? 1 : 0,
    };
  },
  ACTIVE_MIRROR_BUY({ player }, { type }) {
    requireUnlocked(player, mirror.unlock);
    const own = held(player);
    if (own.ticket !== MirrorTicket.none) refuse('你已经有门票了');
    // Types 0 and 1 exist; others are refused before any diamonds are taken.
    const ticket = tickets[type] ?? refuse('商品不存在');
    take(player, diamond, ticket.price);
    own.ticket = type + 1;
    return {};
  },
};
