/*
 * Lets members of a union swap dice of equal quality, with an exchange coin as the fee on both
 * sides. The offered copies leave the poster's collection when the offer is posted, and the offer
 * holds them until somebody accepts it. The accepting member then pays with the wanted kind and
 * picks one of the offered ones, and the poster gets the rest back. Offers live in the union's
 * list of wishes as type 1, beside the requests for help.
 */
import { collectionOf } from './collection';
import { day } from './counters';
import { type Commands, type Context, refuse } from './feature';
import { grant, holds, take } from './items';
import { endWishes, exchangeCoin, exchanges, moveCopies, noteExchange, qualityOf } from './swaps';
import { membersOnline, ownUnion, type Union, type Wish } from './unionBook';
import { shownWish } from './unionTalk';

const diamond = 1000002;
const coinPrice = 20;
const qualities = [1, 2, 3, 4];
/** The copies that change hands, by quality. */
const copies = [0, 20, 10, 2, 1];

/**
 * Only tells the clients; the offer must be taken from the union's list separately.
 */
const tell = ({ realm }: Context, union: Union, lid: number) => {
  for (const member of membersOnline(realm, union)) member.push('UNION_HELP_DELETE', { status: 0, id: lid });
};

export const unionExchangeCommands: Commands = {
  UNION_CHANGE_INFO: ({ player }) => ({
    maininfo: qualities.map((quality) => ({
      quality,
      articleid: exchangeCoin,
      articlenum: holds(player, exchangeCoin),
      needdiamond: coinPrice,
      exchangenum: copies[quality],
      shopid: 1,
    })),
  }),
  UNION_CHANGE_COIN_BUY({ player, realm }) {
    take(player, diamond, coinPrice);
    grant(player, [{ id: exchangeCoin, num: 1 }], realm.random);
    return {};
  },
  UNION_CHANGE_SEND(context, { id, str }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const quality = qualityOf(id);
    // Repeated kinds are dropped, so "5,5,7" puts up kinds 5 and 7 once each.
    const offers = [...new Set(str.split(',').map(Number))];
    // Wanted and offered kinds must share one quality, because a single number of copies,
    // `maxnum`, is used for both directions.
    if (offers.length > 3 || offers.includes(id) || offers.some((offer) => qualityOf(offer) !== quality)) refuse('设置无效');
    const num = copies[quality];
    const { dice } = collectionOf(player);
    if (offers.some((offer) => !dice.some(({ diceid, hasnum }) => diceid === offer && hasnum >= num))) refuse('骰子数量不足');
    take(player, exchangeCoin, 1);
    // Each offered kind is withdrawn in full, though only one will be swapped: three kinds of
    // quality 2 cost 30 copies for now.
    for (const offer of offers) moveCopies(player, offer, -num);
    const endtime = realm.now() + day;
    const wish: Wish = { id: ++union.lastId, uid: player.uid, diceid: id, num: 0, maxnum: num, type: 1, endtime, offers };
    union.wishes.push(wish);
    for (const member of membersOnline(realm, union)) if (member !== player) member.push('UNION_HELP_REFRESH', {});
    return { exinfo: shownWish(context, wish) };
  },
  UNION_CHANGE_DICE(context, { id, lid }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    // An offer past its end can still be in the list, so the time is checked here as well.
    const offer = union.wishes.find((wish) => wish.id === lid && wish.type === 1 && wish.endtime > realm.now());
    const poster = offer && realm.player(offer.uid);
    if (!offer || !poster || poster === player || !offer.offers.includes(id)) refuse('请求已失效');
    const { diceid, maxnum } = offer;
    // Checked before any copies move, so that a missing coin does not leave the swap half done.
    if (holds(player, exchangeCoin) < 1) refuse('道具不足');
    moveCopies(player, diceid, -maxnum);
    take(player, exchangeCoin, 1);
    moveCopies(player, id, maxnum);
    moveCopies(poster, diceid, maxnum);
    // With quality 3, somebody wants A and offers B and C. Whoever picks B loses 2 A and gains 2
    // B; the poster gains 2 A and gets his 2 C back. His B were already withdrawn at posting.
    for (const rest of offer.offers) if (rest !== id) moveCopies(poster, rest, maxnum);
    const [wanted, given] = [
      { diceid, num: maxnum },
      { diceid: id, num: maxnum },
    ];
    noteExchange(player, { type: 1, other: poster.record.playername, out: wanted, got: given, back: [] });
    noteExchange(poster, { type: 1, other: player.record.playername, out: given, got: wanted, back: [] });
    // The poster did not send this command and may be offline, so his record is saved explicitly.
    realm.save(poster);
    union.wishes = union.wishes.filter((wish) => wish !== offer);
    tell(context, union, lid);
    return { lid };
  },
  UNION_CHANGE_CANCEL(context, { lid }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    // The end time is not checked, so an expired offer that is still listed can be cancelled too.
    const offer =
      union.wishes.find(({ id, uid, type }) => id === lid && uid === player.uid && type === 1) ?? refuse('请求已失效');
    endWishes(realm, union, (wish) => wish === offer);
    tell(context, union, lid);
    return { lid };
  },
  UNION_HELP_RECORD: ({ player }) => ({
    recordlist: exchanges(player).list.map(({ type, other, out, got, back }, index) => ({
      id: index + 1,
      playername: other,
      type,
      diceout: out,
      diceget: got,
      dicesend: back,
      aid: type === 2 ? exchangeCoin : 0,
      anum: type === 2 ? 1 : 0,
    })),
  }),
};
