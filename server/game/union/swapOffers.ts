/*
 * Lets union members swap copies of dice of equal quality. Sending an offer takes the coin and the
 * offered copies from the poster at once, so the offer in `union.wishes` holds them until somebody
 * takes it or it ends. A player and a resident both take an offer through `swapDice`, which pays
 * out what the offer holds. Cancelling goes through `endWishes`, which returns it. The same list
 * holds other kinds of wishes, so lookups here also test for `HelpType.swap`.
 */
import { HelpRecordType, HelpType } from '../../../src/protocol';
import { gainDice } from '../dice/collection';
import { type Commands, type Context, type Realm, type RedDots, refuse } from '../feature';
import { amountOf, grant, take } from '../player/items';
import { helpLater, shownWish, wishLife } from './help';
import {
  actLater,
  allUnions,
  ownUnion,
  refreshHelp,
  removeWish,
  residentsOf,
  type Union,
  unionWith,
  type Wish,
} from './registry';
import { copiesPerSwap, endWishes, exchangeCoin, helpLogOf, moveCopies, noteHelp, ownedDie, qualityOf, swapTerms } from './swaps';

/** How long an offer stands before a resident takes it. */
const answerTime = 45_000;

/** Carries out a swap. `id` is the offered die that the player who takes the offer has chosen. */
function swapDice({ player, realm }: Context, union: Union, offer: Wish, id: number) {
  const poster = realm.player(offer.uid)!;
  const { diceid, maxnum } = offer;
  const coin = exchangeCoin(qualityOf(diceid));
  // The coin is checked before any copies move. `moveCopies` then refuses by itself if the player
  // is short of copies, so a swap that fails on either count has changed nothing.
  if (amountOf(player, coin) < 1) refuse('道具不足');
  moveCopies(player, diceid, -maxnum);
  take(player, coin, 1);
  moveCopies(player, id, maxnum);
  moveCopies(poster, diceid, maxnum);
  // The poster parted with all offered dice when the offer was sent, so the ones not chosen go
  // back now. With offers [a, b, c], `maxnum` 250 and b chosen, the poster gets 250 of a and 250
  // of c.
  for (const rest of offer.offers) if (rest !== id) moveCopies(poster, rest, maxnum);
  const [wanted, given] = [
    { diceid, num: maxnum },
    { diceid: id, num: maxnum },
  ];
  // The two entries mirror each other: what one side gave is what the other side got.
  noteHelp(player, { type: HelpRecordType.swap, other: poster.record.playername, out: wanted, got: given, back: [] });
  noteHelp(poster, { type: HelpRecordType.swap, other: player.record.playername, out: given, got: wanted, back: [] });
  realm.tellChanges(poster);
  // Everything the offer held has been paid out by now. The refund in `endWishes` must not run for
  // it, or the poster would get the copies twice.
  removeWish(realm, union, offer);
}

/** Lets a resident take the offer if nobody else does. */
function takeLater(realm: Realm, union: Union, wish: Wish) {
  const [resident] = residentsOf(realm, union);
  if (!resident) return;
  actLater(realm, answerTime, union, wish, (union, offer) => {
    // The resident receives the copies and the coin just before `swapDice` collects them, so its
    // checks apply to residents as they do to players. For quality 1 that is 251 copies, of which
    // the swap takes 250.
    gainDice(resident, offer.diceid, offer.maxnum + 1);
    grant(resident, [{ id: exchangeCoin(qualityOf(offer.diceid)), num: 1 }], realm.random);
    swapDice({ player: resident, realm }, union, offer, offer.offers[0]);
  });
}

/** After a restart, lets residents answer the wishes and offers that were open. */
export function answerWishes(realm: Realm) {
  for (const union of allUnions(realm)) {
    for (const wish of union.wishes) {
      // Residents do not answer each other's wishes, and a wish whose time has run out gets no
      // answer.
      if (realm.isResident(wish.uid) || wish.endtime <= realm.now()) continue;
      (wish.type === HelpType.swap ? takeLater : helpLater)(realm, union, wish);
    }
  }
}

export const unionExchangeCommands: Commands = {
  UNION_CHANGE_INFO(context) {
    unionWith('swaps', context);
    return { maininfo: swapTerms(context.player) };
  },
  UNION_CHANGE_SEND(context, { id, str }) {
    const { player, realm } = context;
    const union = unionWith('swaps', context);
    if (!ownedDie(player, id)) refuse('尚未拥有该骰子');
    const quality = qualityOf(id);
    // The set drops repeated ids: "12,12,30" becomes [12, 30]. Without it the same copies would be
    // checked once but taken twice.
    const offers = [...new Set(str.split(',').map(Number))];
    if (offers.length > 3 || offers.includes(id) || offers.some((offer) => qualityOf(offer) !== quality)) refuse('设置无效');
    const num = copiesPerSwap[quality];
    if (union.wishes.some(({ uid, type }) => uid === player.uid && type === HelpType.swap)) refuse('请先撤回之前的交换请求');
    // Tests all offered dice before anything is taken. `moveCopies` looks at one die at a time, so
    // relying on it alone could take the first die and then refuse the second.
    if (offers.some((offer) => (ownedDie(player, offer)?.hasnum ?? 0) < num)) refuse('骰子碎片不足');
    take(player, exchangeCoin(quality), 1);
    // Each offered die is held in full although only one will be chosen. Three dice of quality 1
    // tie up 750 copies.
    for (const offer of offers) moveCopies(player, offer, -num);
    const endtime = realm.now() + wishLife;
    const wish: Wish = {
      id: ++union.lastId,
      uid: player.uid,
      diceid: id,
      num: 0,
      maxnum: num,
      type: HelpType.swap,
      endtime,
      offers,
    };
    union.wishes.push(wish);
    refreshHelp(realm, union, player);
    takeLater(realm, union, wish);
    return { exinfo: shownWish(context, wish) };
  },
  UNION_CHANGE_DICE(context, { id, lid }) {
    const { player, realm } = context;
    const union = unionWith('swaps', context);
    const offer = union.wishes.find((wish) => wish.id === lid && wish.type === HelpType.swap && wish.endtime > realm.now());
    // The chosen die must be among the offered ones, since `swapDice` pays it out without checking
    // that the offer holds it.
    if (!offer || offer.uid === player.uid || !offer.offers.includes(id)) refuse('请求已失效');
    if (!ownedDie(player, id)) refuse('尚未拥有该骰子');
    swapDice(context, union, offer, id);
    return { lid };
  },
  UNION_CHANGE_CANCEL(context, { lid }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const offer =
      union.wishes.find(({ id, uid, type }) => id === lid && uid === player.uid && type === HelpType.swap) ??
      refuse('请求已失效');
    // Compares by identity, so just this offer ends. The copies and the coin return, but the log
    // gets no entry unless the time had already run out.
    endWishes(realm, union, (wish) => wish === offer);
    refreshHelp(realm, union, player);
    return { lid };
  },
  UNION_HELP_RECORD({ player }) {
    const log = helpLogOf(player);
    // Reading the log puts out the `Union_Help_Tip` dot until `noteHelp` sets the flag again.
    log.isNew = false;
    // The list is newest first and ids are positions in it, so an entry's id grows as newer ones
    // arrive. `anum` is 1 if a coin came back and 0 otherwise.
    return {
      recordlist: log.list.map(({ type, other, out, got, back, coin = 0 }, index) => ({
        id: index + 1,
        playername: other,
        type,
        diceout: out,
        diceget: got,
        dicesend: back,
        aid: coin,
        anum: coin && 1,
      })),
    };
  },
};

export const unionExchangeDots: RedDots = {
  Union_Help_Tip: ({ player }) => player.record.unionid > 0 && helpLogOf(player).isNew,
};
