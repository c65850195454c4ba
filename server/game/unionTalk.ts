/*
 * Runs a union's chat and its requests for copies of dice, and lets the server's residents take
 * part in both. A command finds the caller's union, checks everything it needs, changes the shared
 * union and pushes the news to members who are online. A request fills up copy by copy, through
 * gifts of members and timed gifts of residents, which go the same way, and leaves the list once
 * it is full. Listing the wishes also changes them: expired ones end, and residents post new ones.
 */
import { DataBase } from '../../src/tables';
import { collectionOf, gainDice } from './collection';
import { day } from './counters';
import { currency } from './currency';
import { type Commands, type Context, type Realm, refuse } from './feature';
import { sharedDice } from './friends';
import { grant, take } from './items';
import { copies, endWishes, noteGift, qualityOf, swapTerms } from './swaps';
import { contribute, mayRead, membersOnline, ownUnion, refreshHelp, removeWish, speak, type Union, type Wish } from './unionBook';

const [message, toOne, emote, lineup] = [1, 3, 4, 5];
const { diamond } = currency;
/**
 * Eight hours in milliseconds, the least time between two requests of one player.
 */
const pause = 8 * 3_600_000;
const wishLife = day;
const giftsADay = 20;
const resetPrice = 30;
/** Copies that one may ask for, by quality. */
const wishes = [40, 20, 0, 0];
const [gold, unionPoints] = [currency.gold, 1000017];
const thanks = 20;

const limits = ({ player, realm }: Context) => player.periodic('unionGifts', day, realm.now(), () => ({ given: 0 }));
/**
 * The time of the last request. Setting it to 0 ends the wait, which is how `UNION_HELP_RESET`
 * works.
 */
const askedAt = ({ player }: Context) => player.part('unionWish', () => ({ at: 0 }));

/**
 * The view depends on who looks: `remainingnum` is 0 for the owner of the wish and 1 for others. A
 * request for help offers nothing, so its `dicesend` is empty.
 */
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

const ownedDie = ({ player }: Context, id: number) => collectionOf(player).dice.find(({ diceid }) => diceid === id);

/** Somebody's wish comes true by one copy. */
function receive({ player, realm }: Context, union: Union, wish: Wish) {
  // The asker must exist, which `UNION_HELP_OTHER` checks beforehand. Nothing is taken from the
  // giver here, so a member's copy has to be deducted by the caller, while residents give without
  // losing any.
  const asker = realm.player(wish.uid)!;
  wish.num++;
  gainDice(asker, wish.diceid, 1);
  noteGift(asker, player.record.playername, wish.diceid);
  realm.save(asker);
  if (wish.num >= wish.maxnum) removeWish(realm, union, wish);
  else refreshHelp(realm, union, player);
}

// Those who live on this server keep the union company.

const answers = ['来一局？', '今天手气不错！', '等我合完这颗就来。', '哈哈！'];
const thinking = 3000;
const helpPause = 12_000;
const helpings = 5;

const residentsOf = (realm: Realm, union: Union) =>
  union.members.flatMap(({ uid }) => (realm.isResident(uid) ? [realm.player(uid)!] : []));

/**
 * With `asked` 0 a random resident answers everybody. Otherwise only the addressed player answers,
 * privately, and only if he is a resident of this union; a message to anybody else gets no reply.
 * Speaker and words are chosen at once, and only the speaking waits.
 */
function answerLater({ player, realm }: Context, union: Union, asked: number) {
  const residents = residentsOf(realm, union);
  const speaker = asked ? residents.find(({ uid }) => uid === asked) : residents[Math.floor(realm.random() * residents.length)];
  if (!speaker) return;
  const { playername, photo, unionposition } = speaker.record;
  const listener = asked ? { type: toOne, touid: player.uid, toplayername: player.record.playername } : { type: message };
  const content = answers[Math.floor(realm.random() * answers.length)];
  realm.after(thinking, () =>
    speak(realm, union, { senduid: speaker.uid, playername, photo, unionposition, ...listener, content }),
  );
}

function helpLater({ realm }: Context, union: Union, wish: Wish) {
  const residents = residentsOf(realm, union);
  // Residents take turns: two of them help in the order A, B, A, B, A, after 12, 24, 36, 48 and 60
  // seconds.
  for (let turn = 0; turn < helpings && residents.length > 0; turn++) {
    const helper = residents[turn % residents.length];
    // The wish may have been filled, reset or ended in the meantime, so each turn first looks
    // whether it is still listed.
    realm.after(helpPause * (turn + 1), () => union.wishes.includes(wish) && receive({ player: helper, realm }, union, wish));
  }
}

/** There is always somebody to help, and somebody who wants to swap. */
function wishOfResidents({ player, realm }: Context, union: Union) {
  const [beggar, trader] = residentsOf(realm, union);
  // One open wish of each type by any resident is enough, so listing again does not pile up more.
  const isMissing = (type: number) => !union.wishes.some((wish) => wish.type === type && realm.isResident(wish.uid));
  const post = (wish: Pick<Wish, 'uid' | 'diceid' | 'maxnum' | 'type' | 'offers'>) =>
    union.wishes.push({ ...wish, id: ++union.lastId, num: 0, endtime: realm.now() + wishLife });
  // The resident asks for a kind of which the visiting player holds a copy, so that this player is
  // able to help. Qualities 3 and 4 have 0 in `wishes` and are passed over.
  const spare = collectionOf(player).dice.find(({ diceid, hasnum }) => hasnum > 0 && wishes[qualityOf(diceid) - 1]);
  if (beggar && spare && isMissing(0)) {
    const { diceid } = spare;
    post({ uid: beggar.uid, diceid, maxnum: wishes[qualityOf(diceid) - 1], type: 0, offers: [] });
  }
  // The trader is the second resident, so a union with only one never gets a swap offer this way.
  if (!trader || !isMissing(1)) return;
  const epic = DataBase.getTableByName('dice').filter(({ quality, show }) => quality === 3 && show !== 1);
  // The first of up to three kinds is wanted, and the others are offered for it.
  const [diceid, ...offers] = epic.slice(0, 3).map(({ id }) => id);
  post({ uid: trader.uid, diceid, maxnum: copies[3], type: 1, offers });
}

export const unionTalkCommands: Commands = {
  UNION_CHAT_LIST({ player, realm }) {
    return {
      chatinfo: ownUnion(realm, player).chat.filter(mayRead(player.uid)),
      useexpressions: DataBase.getChatWordsByType(0).map(({ id }) => id),
    };
  },
  UNION_CHAT_SEND(context, { type, touid, img, content, roomid, roomtype, subtype }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const text = content.trim().slice(0, 200);
    // Emotes and lineups need no text, and neither does a message that carries a room.
    if (![message, toOne, emote, lineup].includes(type) || ((type === message || type === toOne) && !text && !roomid))
      refuse('请输入内容');
    const { playername, photo, unionposition } = player.record;
    const toplayername = realm.player(touid)?.record.playername ?? '';
    const userdice = type === lineup || roomid ? sharedDice(player, type === lineup ? img : undefined) : [];
    const who = { senduid: player.uid, playername, photo, unionposition, touid, toplayername };
    // A lineup is announced by the name of the chosen group, whatever text came with it; an
    // unknown group gives an empty line.
    const words = type === lineup ? (collectionOf(player).groups[img]?.groupname ?? '') : text;
    const what = { type, subtype: roomid ? 1 : subtype, img, content: words, roomid, roomtype, userdice };
    speak(realm, union, { ...who, ...what });
    if (type === message || type === toOne) answerLater(context, union, type === toOne ? touid : 0);
  },
  UNION_CHAT_DELETE({ player, realm }, { lid }) {
    const union = ownUnion(realm, player);
    // Sender and addressee may both delete a line, and it then disappears for the whole union. For
    // anybody else nothing happens.
    if (!union.chat.some(({ id, senduid, touid }) => id === lid && (senduid === player.uid || touid === player.uid)))
      return undefined;
    union.chat = union.chat.filter(({ id }) => id !== lid);
    for (const member of membersOnline(realm, union)) member.push('UNION_CHAT_DELETE_PUSH', { status: 0, id: lid });
    return undefined;
  },
  UNION_CHAT_DELETE_ROOM({ player, realm }, { lid }) {
    // Only the addressee can turn an invitation down. The line itself stays in the chat; the
    // sender is told which room it was about.
    const line = ownUnion(realm, player).chat.find(({ id, touid }) => id === lid && touid === player.uid) ?? refuse('邀请已失效');
    realm.player(line.senduid!)?.push('UNION_CHAT_DELETE_ROOM', { status: 0, id: lid, roomid: line.roomid });
    return { id: lid, roomid: 0 };
  },
  UNION_HELP_LIST(context) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const now = realm.now();
    // Expired wishes must go first: a resident's old wish would otherwise count as open and keep
    // `wishOfResidents` from posting a new one.
    endWishes(realm, union, ({ endtime }) => endtime <= now);
    wishOfResidents(context, union);
    return {
      exchangeinfo: union.wishes.map((wish) => shownWish(context, wish)),
      remainingtime: Math.max(0, askedAt(context).at + pause - now),
      nowtime: now,
      remainingtotalnum: giftsADay - limits(context).given,
      articlenum: resetPrice,
      maininfo: swapTerms(player),
    };
  },
  UNION_HELP_INFO: () => ({ nums: wishes }),
  UNION_HELP_REQUEST(context, { id }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const row = ownedDie(context, id) && DataBase.getElementById('dice', id);
    if (!row) refuse('尚未拥有该骰子');
    // Quality 1 allows 40 copies and quality 2 allows 20. The 0 of the higher qualities is falsy
    // and so leads to the refusal.
    const maxnum = wishes[row.quality - 1] || refuse('设置无效');
    if (askedAt(context).at + pause > realm.now()) refuse('冷却中');
    // The wait starts only after the checks, so a refused request costs no time.
    askedAt(context).at = realm.now();
    const wish: Wish = {
      id: ++union.lastId,
      uid: player.uid,
      diceid: id,
      num: 0,
      maxnum,
      type: 0,
      endtime: realm.now() + wishLife,
      offers: [],
    };
    union.wishes.push(wish);
    // The asker is left out, as the reply already brings him the new wish.
    refreshHelp(realm, union, player);
    helpLater(context, union, wish);
    return { id, exinfo: shownWish(context, wish), cdtime: pause };
  },
  UNION_HELP_OTHER(context, { lid }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    // Swap offers share this list and its ids, so the type is compared as well.
    const wish = union.wishes.find(({ id, type }) => id === lid && type === 0);
    const asker = wish && realm.player(wish.uid);
    if (!wish || !asker || asker === player || wish.num >= wish.maxnum) refuse('请求已失效');
    const die = ownedDie(context, wish.diceid);
    if (!die || die.hasnum < 1) refuse('骰子数量不足');
    if (limits(context).given >= giftsADay) refuse('今日捐赠次数已用完');
    // From here on nothing is refused by this command's own checks: the gift is counted, the copy
    // leaves the giver, and only then does `receive` pass it on.
    limits(context).given++;
    die.hasnum--;
    player.push('DICE_CHANGE', { diceinfo: [{ ...die, isnew: 0 }] });
    receive(context, union, wish);
    contribute(realm, union, player, 1);
    const award = [
      { id: gold, num: thanks },
      { id: unionPoints, num: 1 },
    ];
    return { award: grant(player, award, realm.random), lid };
  },
  UNION_HELP_RESET(context) {
    take(context.player, diamond, resetPrice);
    askedAt(context).at = 0;
    const union = ownUnion(context.realm, context.player);
    // The open request is withdrawn along with the wait. Copies already received stay with the
    // player, and pending turns of residents find the wish gone and do nothing.
    const own = union.wishes.find(({ uid, type }) => uid === context.player.uid && type === 0);
    union.wishes = union.wishes.filter((wish) => wish !== own);
    return { lid: own?.id ?? 0 };
  },
};
