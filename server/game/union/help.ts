/*
 * Lets members of a union ask for copies of a die and give them to one another. A request goes
 * into `union.wishes`; gifts from members and delayed gifts from residents both pass through
 * `giveCopy`, which removes the wish once it is full. The player's rank sets how much may be asked
 * for and given. Opening the list and a timer both end expired wishes, and opening it also posts
 * wishes for residents.
 */
import { contribution } from '../../../content/tables/itemIds';
import { Currency, HelpType, Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { day } from '../clock';
import { collectionOf } from '../dice/collection';
import { type Commands, type Context, type Realm, refuse } from '../feature';
import { grant, take } from '../player/items';
import type { Player } from '../player/player';
import {
  actLater,
  allUnions,
  contribute,
  ownUnion,
  refreshHelp,
  removeWish,
  residentsOf,
  type Union,
  unionById,
  unionWith,
  type Wish,
} from './registry';
import { copiesPerSwap, endWishes, moveCopies, noteGift, ownedDie, qualityOf, swapTerms } from './swaps';

/** A wish stands until the next may be made. */
export const wishLife = 8 * 3_600_000;
const resetPrice = 30;
/** What a giver gets for a copy: gold, and contribution to the union. */
const thanks = [
  { id: Currency.gold, num: 20 },
  { id: contribution, num: 1 },
];

/** 1 for Silver, 2 for Gold, 3 for Diamond and 4 for King, each of which covers five ranks. */
const leagueOf = ({ record }: Player) => Math.ceil(record.rank / 5);
/** Copies that the player may ask for, by quality. */
const copiesAllowed = (player: Player) => [20 + 10 * leagueOf(player), 10 + 5 * leagueOf(player), 0, 0];
/**
 * A player of rank 7 is in league 2 and may give 10 + 20 = 30 copies a day.
 */
const giftsADay = (player: Player) => 10 + 10 * leagueOf(player);

const giftsToday = ({ player, realm }: Context) => player.periodic('unionGifts', day, realm.now(), () => ({ given: 0 }));
const lastRequest = ({ player }: Context) => player.part('unionWish', () => ({ at: 0 }));
/**
 * Milliseconds until the next request: 3 hours after one, 5 hours or 18000000 are left. An `at` of
 * 0 lies so far back that there is no wait.
 */
const waitOf = (context: Context) => Math.max(0, lastRequest(context).at + wishLife - context.realm.now());

export const shownWish = ({ player, realm }: Context, { id, uid, diceid, num, maxnum, type, endtime, offers }: Wish) => ({
  id,
  uid,
  diceid,
  num,
  maxnum,
  type,
  endtime,
  playername: realm.player(uid)?.record.playername ?? '',
  remainingnum: uid === player.uid ? 0 : 1,
  diceget: { diceid, num: maxnum },
  dicesend: offers.map((offer) => ({ diceid: offer, num: maxnum })),
});

/** Gives one copy to the member who made the wish. */
function giveCopy({ player, realm }: Context, union: Union, wish: Wish) {
  // The copy is not taken from the giver here: `UNION_HELP_OTHER` does so beforehand, while a
  // resident's gift costs the resident nothing.
  const asker = realm.player(wish.uid)!;
  wish.num++;
  moveCopies(asker, wish.diceid, 1);
  noteGift(asker, player.record.playername, wish.diceid);
  realm.tellChanges(asker);
  if (wish.num >= wish.maxnum) removeWish(realm, union, wish);
  else refreshHelp(realm, union, player);
}

// Residents help other members, and have wishes and offers of their own.

const helpPause = 12_000;
const helpsPerWish = 5;

/**
 * The five turns come 12 seconds apart, from 12 to 60 seconds, and go round the residents: with
 * two of them the first helps three times.
 */
export function helpLater(realm: Realm, union: Union, wish: Wish) {
  const residents = residentsOf(realm, union);
  for (let turn = 0; turn < helpsPerWish && residents.length > 0; turn++) {
    const helper = residents[turn % residents.length];
    // The union and the wish are looked up again when the time comes, so a wish that was filled or
    // withdrawn meanwhile gets nothing more.
    actLater(realm, helpPause * (turn + 1), union, wish, (...found) => giveCopy({ player: helper, realm }, ...found));
  }
}

/** Ends expired wishes and offers at once and then every minute: an offer holds dice and a coin. */
export function endOldWishes(realm: Realm) {
  // Booked before the sweep, so that an error in it does not stop the later ones.
  realm.after(60_000, () => endOldWishes(realm));
  const isOver = ({ endtime }: Wish) => endtime <= realm.now();
  for (const { unionid, wishes } of allUnions(realm))
    if (wishes.some(isOver)) endWishes(realm, unionById(realm, unionid)!, isOver);
}

/** Makes sure that there is always a resident to help and one to swap with. */
function postResidentWishes({ player, realm }: Context, union: Union) {
  const [asker, trader] = residentsOf(realm, union);
  // One standing wish of a type by any resident is enough, so opening the list repeatedly does not
  // pile them up.
  const isMissing = (type: number) => !union.wishes.some((wish) => wish.type === type && realm.isResident(wish.uid));
  const post = (wish: Pick<Wish, 'uid' | 'diceid' | 'maxnum' | 'type' | 'offers'>) =>
    union.wishes.push({ ...wish, id: ++union.lastId, num: 0, endtime: realm.now() + wishLife });
  // Picks a die that this player has copies of and whose quality may be asked for; the last two
  // qualities allow 0 copies, which counts as false.
  const spare = collectionOf(player).dice.find(
    ({ diceid, hasnum }) => hasnum > 0 && copiesAllowed(player)[qualityOf(diceid) - 1],
  );
  if (asker && spare && isMissing(HelpType.request)) {
    const { diceid } = spare;
    post({ uid: asker.uid, diceid, maxnum: copiesAllowed(asker)[qualityOf(diceid) - 1], type: HelpType.request, offers: [] });
  }
  if (!trader || !isMissing(HelpType.swap)) return;
  const epic = DataBase.getTableByName('dice').filter(({ quality, show }) => quality === Quality.epic && show !== 1);
  // The first epic die is the one wanted, the next two are offered for it.
  const [diceid, ...offers] = epic.slice(0, 3).map(({ id }) => id);
  post({ uid: trader.uid, diceid, maxnum: copiesPerSwap[Quality.epic], type: HelpType.swap, offers });
}

export const unionHelpCommands: Commands = {
  UNION_HELP_LIST(context) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const now = realm.now();
    // Comes before the residents' wishes are posted, or an expired one would still count as
    // standing and not be replaced.
    endWishes(realm, union, ({ endtime }) => endtime <= now);
    postResidentWishes(context, union);
    return {
      exchangeinfo: union.wishes.map((wish) => shownWish(context, wish)),
      remainingtime: waitOf(context),
      nowtime: now,
      remainingtotalnum: giftsADay(player) - giftsToday(context).given,
      articlenum: resetPrice,
      maininfo: swapTerms(player),
    };
  },
  UNION_HELP_INFO(context) {
    unionWith('help', context);
    return { nums: copiesAllowed(context.player) };
  },
  UNION_HELP_REQUEST(context, { id }) {
    const { player, realm } = context;
    const union = unionWith('help', context);
    if (!ownedDie(player, id)) refuse('尚未拥有该骰子');
    // This needs `||` and not `??`, because qualities that cannot be asked for have 0 here.
    const maxnum = copiesAllowed(player)[qualityOf(id) - 1] || refuse('设置无效');
    if (waitOf(context) > 0) refuse('冷却中');
    // Set after the last refusal, so that a rejected request does not start the wait.
    lastRequest(context).at = realm.now();
    const wish: Wish = {
      id: ++union.lastId,
      uid: player.uid,
      diceid: id,
      num: 0,
      maxnum,
      type: HelpType.request,
      endtime: realm.now() + wishLife,
      offers: [],
    };
    union.wishes.push(wish);
    refreshHelp(realm, union, player);
    helpLater(realm, union, wish);
    return { id, exinfo: shownWish(context, wish), cdtime: wishLife };
  },
  UNION_HELP_OTHER(context, { lid }) {
    const { player, realm } = context;
    const union = unionWith('help', context);
    // Tests the end time as well, because the sweep runs once a minute and an expired wish can
    // still be in the list.
    const wish = union.wishes.find(({ id, type, endtime }) => id === lid && type === HelpType.request && endtime > realm.now());
    if (!wish || wish.uid === player.uid) refuse('请求已失效');
    if (giftsToday(context).given >= giftsADay(player)) refuse('今日捐赠次数已用完');
    moveCopies(player, wish.diceid, -1);
    giftsToday(context).given++;
    giveCopy(context, union, wish);
    contribute(union, player, 1);
    return { award: grant(player, thanks, realm.random), lid };
  },
  UNION_HELP_RESET(context) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    // Costs diamonds while the wait is running and nothing after it.
    if (waitOf(context) > 0) take(player, Currency.diamond, resetPrice);
    lastRequest(context).at = 0;
    const own = union.wishes.find(({ uid, type }) => uid === player.uid && type === HelpType.request);
    // Copies already received stay with the player, as `giveCopy` hands each over at once.
    if (own) removeWish(realm, union, own);
    return { lid: own?.id ?? 0 };
  },
};
