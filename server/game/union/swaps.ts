import { HelpRecordType, HelpType } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { collectionOf, gainDice } from '../dice/collection';
import { type Realm, refuse } from '../feature';
import { amountOf, grant } from '../player/items';
import { capped } from '../player/limits';
import type { Player } from '../player/player';
import type { Union, Wish } from './registry';

/** Each side of an exchange pays one coin of the dice's quality. */
export const exchangeCoin = (quality: number) => 1000044 + quality;

interface Copies {
  diceid: number;
  num: number;
}

/** An entry of a member's help log. */
interface Entry {
  /** A `HelpRecordType`. */
  type: number;
  other: string;
  out?: Copies;
  got?: Copies;
  back: Copies[];
  /** The coin that came back too. */
  coin?: number;
}

export const helpLogOf = (player: Player) => player.part('exchanges', () => ({ list: [] as Entry[], isNew: false }));

export function noteHelp(player: Player, entry: Entry) {
  const log = helpLogOf(player);
  log.list = [entry, ...log.list].slice(0, 30);
  log.isNew = true;
}

/** Notes a gift. Equal gifts in a row from one player share an entry. */
export function noteGift(player: Player, other: string, diceid: number) {
  const last = helpLogOf(player).list[0];
  if (last?.type === HelpRecordType.gift && last.other === other && last.got?.diceid === diceid) last.got.num++;
  else noteHelp(player, { type: HelpRecordType.gift, other, got: { diceid, num: 1 }, back: [] });
}

/** The copies that change hands, by quality. */
export const copiesPerSwap = [0, 250, 50, 10, 1];

/** What a swap takes, by quality. */
export const swapTerms = (player: Player) =>
  [1, 2, 3, 4].map((quality) => ({
    quality,
    articleid: exchangeCoin(quality),
    articlenum: amountOf(player, exchangeCoin(quality)),
    exchangenum: copiesPerSwap[quality],
    shopid: quality,
  }));

export const qualityOf = (id: number) => DataBase.getElementById('dice', id)?.quality ?? 0;

export const ownedDie = (player: Player, id: number) => collectionOf(player).dice.find(({ diceid }) => diceid === id);

/** Adds copies of a die to a collection, or takes them out of it. */
export function moveCopies(player: Player, diceid: number, num: number) {
  const die = ownedDie(player, diceid);
  if (num < 0 && (!die || die.hasnum < -num)) refuse('骰子碎片不足');
  if (die) die.hasnum = capped(die.hasnum + num);
  else gainDice(player, diceid, num);
  const changed = ownedDie(player, diceid)!;
  player.push('DICE_CHANGE', { diceinfo: [{ ...changed, isnew: die ? 0 : 1 }] });
}

/** Takes wishes off a union's list. What an exchange offer held goes back to its owner. */
export function endWishes(realm: Realm, union: Union, isOver: (wish: Wish) => boolean) {
  const over = union.wishes.filter(isOver);
  union.wishes = union.wishes.filter((wish) => !over.includes(wish));
  for (const { type, uid, diceid, maxnum, offers, endtime } of over) {
    const player = type === HelpType.swap ? realm.player(uid) : undefined;
    if (!player) continue;
    for (const id of offers) moveCopies(player, id, maxnum);
    const coin = exchangeCoin(qualityOf(diceid));
    grant(player, [{ id: coin, num: 1 }], realm.random);
    const back = offers.map((id) => ({ diceid: id, num: maxnum }));
    if (endtime <= realm.now()) noteHelp(player, { type: HelpRecordType.expired, other: '', back, coin });
    realm.tellChanges(player);
  }
}
