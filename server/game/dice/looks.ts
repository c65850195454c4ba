/*
 * Manages skins and emotes: which ones a player owns, uses, can buy or has not looked at yet.
 * Owned and unseen ones are lists kept with the items, while the choice for battle is stored here.
 * Looks that come with a privilege or a rank are not granted at the moment they are earned, but
 * when the window or a red dot next asks.
 */
import { Currency, FaceSource, MoneyType } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { addLook, ownedOf, take, unseenOf } from '../player/items';
import type { Player } from '../player/player';

const { gold, diamond } = Currency;

/** The skin and the emotes that the player takes into battle. */
export const styleOf = (player: Player) =>
  player.part('style', () => ({ skin: ownedOf(player, 'skins')[0] ?? 0, emotes: ownedOf(player, 'emotes').slice(0, 5) }));

/**
 * Callers pass a price of 0 for what is not on sale or not in the table, and it is refused here
 * before anything is taken. The new id is pushed into the very list that `ownedOf` returns.
 */
function buy({ player }: Context, what: 'skins' | 'emotes', id: number, price: number, currency: number) {
  const owned = ownedOf(player, what);
  if (owned.includes(id)) refuse('已经拥有了');
  if (!(price > 0)) refuse('商品不存在');
  take(player, currency, price);
  owned.push(id);
}

/** Comes with the season privilege, and is sold nowhere. */
export const seasonSkin = 11;
const firstKingRank = 16;

/** Skins and emotes that come with a privilege or a rank. */
const earned: { what: 'skins' | 'emotes'; id: number; isDue: (record: Player['record']) => boolean }[] = [
  { what: 'skins', id: seasonSkin, isDue: ({ rankvip }) => rankvip === 1 },
  { what: 'skins', id: 12, isDue: ({ maxrank }) => maxrank >= firstKingRank },
  { what: 'emotes', id: 1021, isDue: ({ monthcard }) => monthcard === 1 },
];

/** Grants what has been earned, and returns the skins and emotes marked as new. */
function newLooks(player: Player) {
  // Runs at each query, also for looks granted long ago, so `addLook` has to cope with ids that
  // are already owned.
  for (const { what, id, isDue } of earned) if (isDue(player.record)) addLook(player, what, id);
  return unseenOf(player);
}

/**
 * Returns what is still unseen, which the client gets as its new list. An id that is not marked
 * changes nothing.
 */
function markSeen(player: Player, what: 'skins' | 'emotes', id: number) {
  const unseen = unseenOf(player);
  unseen[what] = unseen[what].filter((one) => one !== id);
  return unseen[what];
}

/** Battlefields and emotes: what is owned, what is in use, and what can be bought. */
export const lookCommands: Commands = {
  USER_INDIVIDUATION({ player }) {
    const { skin, emotes } = styleOf(player);
    // Has to come before the owned lists are read below, so that a look granted just now appears
    // there too and not only among the new ones.
    const unseen = newLooks(player);
    return {
      skinnew: unseen.skins,
      expressionnew: unseen.emotes,
      skinlist: ownedOf(player, 'skins'),
      expressionlist: ownedOf(player, 'emotes'),
      useskin: skin,
      useexpression: emotes,
    };
  },
  USER_SKIN_NEW: ({ player }, { id }) => ({ skinnew: markSeen(player, 'skins', id) }),
  REMOVE_FACE_NEW: ({ player }, { id }) => ({ expressionnew: markSeen(player, 'emotes', id) }),
  USER_USE_SKIN({ player }, { id }) {
    if (!ownedOf(player, 'skins').includes(id)) refuse('尚未拥有该皮肤');
    styleOf(player).skin = id;
    // Whoever puts a skin on has seen it, so its mark goes as well.
    markSeen(player, 'skins', id);
    return { useskin: id };
  },
  USER_BUY_SKIN(context, { id }) {
    const row = DataBase.getElementById('skin', id);
    // Only rows with channel 0 have a price here. Anything but the diamond type is paid in gold.
    buy(context, 'skins', id, row?.channel === 0 ? row.num : 0, row?.type === MoneyType.diamond ? diamond : gold);
    return { skinid: id };
  },
  USER_USE_FACE({ player }, { intlist }) {
    const owned = ownedOf(player, 'emotes');
    // The number of emotes in use is fixed by the present choice: with five in use, a list of four
    // is refused. Their order is kept as sent.
    if (intlist.length !== styleOf(player).emotes.length || intlist.some((id) => !owned.includes(id))) refuse('尚未拥有该表情');
    if (new Set(intlist).size < intlist.length) refuse('设置无效');
    styleOf(player).emotes = [...intlist];
  },
  USER_BUY_FACE(context, { id }) {
    const row = DataBase.getElementById('expression', id);
    // The other way round than for skins: anything but the gold type is paid in diamonds.
    buy(context, 'emotes', id, row?.isdefault === FaceSource.sold ? row.num : 0, row?.type === MoneyType.gold ? gold : diamond);
    return { expressionid: id };
  },
};

/**
 * Asking for a dot also grants what is due, so a new privilege shows up without the window being
 * opened first.
 */
export const lookDots: RedDots = {
  NEW_SKIN_TIP: ({ player }) => newLooks(player).skins.length > 0,
  NEW_FACE_TIP: ({ player }) => newLooks(player).emotes.length > 0,
};
