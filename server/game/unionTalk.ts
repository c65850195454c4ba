import { DataBase } from '../../src/tables';
import { collectionOf, gainDice } from './collection';
import { day } from './counters';
import { type Commands, type Context, refuse } from './feature';
import { sharedDice } from './friends';
import { grant, take } from './items';
import { endWishes } from './swaps';
import { type Line, membersOnline, ownUnion, type Union, type Wish } from './unionBook';

const kept = 100;
const [message, toOne, emote, lineup] = [1, 3, 4, 5];
const diamond = 1000002;
const pause = 8 * 3_600_000;
const wishLife = day;
const giftsADay = 20;
const resetPrice = 30;
/** Copies that one may ask for, by quality. */
const copies = [40, 20, 4, 1];

const mayRead = (uid: number) => (line: Line) => line.type !== toOne || line.senduid === uid || line.touid === uid;

function send({ realm }: Context, union: Union, line: Line) {
  union.chat = [...union.chat, line].slice(-kept);
  for (const member of membersOnline(realm, union)) {
    if (mayRead(member.uid)(line)) member.push('UNION_CHAT_PUSH', { status: 0, chatinfo: line });
  }
}

const limits = ({ player, realm }: Context) => player.periodic('unionGifts', day, realm.now(), () => ({ given: 0 }));
const askedAt = ({ player }: Context) => player.part('unionWish', () => ({ at: 0 }));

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
    if (![message, toOne, emote, lineup].includes(type) || ((type === message || type === toOne) && !text && !roomid))
      refuse('请输入内容');
    const { playername, photo, unionposition } = player.record;
    const toplayername = realm.player(touid)?.record.playername ?? '';
    const userdice = type === lineup || roomid ? sharedDice(player, type === lineup ? img : undefined) : [];
    const who = { senduid: player.uid, playername, photo, unionposition, touid, toplayername };
    const what = { type, subtype: roomid ? 1 : subtype, img, content: text, roomid, roomtype, userdice, time: realm.now() };
    send(context, union, { id: ++union.lastId, ...who, ...what });
  },
  UNION_CHAT_DELETE({ player, realm }, { lid }) {
    const union = ownUnion(realm, player);
    if (!union.chat.some(({ id, senduid, touid }) => id === lid && (senduid === player.uid || touid === player.uid)))
      return undefined;
    union.chat = union.chat.filter(({ id }) => id !== lid);
    for (const member of membersOnline(realm, union)) member.push('UNION_CHAT_DELETE_PUSH', { status: 0, id: lid });
    return undefined;
  },
  UNION_CHAT_DELETE_ROOM({ player, realm }, { lid }) {
    const line = ownUnion(realm, player).chat.find(({ id, touid }) => id === lid && touid === player.uid) ?? refuse('邀请已失效');
    realm.player(line.senduid!)?.push('UNION_CHAT_DELETE_ROOM', { status: 0, id: lid, roomid: line.roomid });
    return { id: lid, roomid: 0 };
  },
  UNION_HELP_LIST(context) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const now = realm.now();
    endWishes(realm, union, ({ endtime }) => endtime <= now);
    return {
      exchangeinfo: union.wishes.map((wish) => shownWish(context, wish)),
      remainingtime: Math.max(0, askedAt(context).at + pause - now),
      nowtime: now,
      remainingtotalnum: giftsADay - limits(context).given,
      articlenum: resetPrice,
    };
  },
  UNION_HELP_INFO: () => ({ nums: copies }),
  UNION_HELP_REQUEST(context, { id }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const row = ownedDie(context, id) && DataBase.getElementById('dice', id);
    if (!row) refuse('尚未拥有该骰子');
    if (askedAt(context).at + pause > realm.now()) refuse('冷却中');
    askedAt(context).at = realm.now();
    const wish: Wish = {
      id: ++union.lastId,
      uid: player.uid,
      diceid: id,
      num: 0,
      maxnum: copies[row.quality - 1],
      type: 0,
      endtime: realm.now() + wishLife,
      offers: [],
    };
    union.wishes.push(wish);
    for (const member of membersOnline(realm, union)) if (member !== player) member.push('UNION_HELP_REFRESH', {});
    return { id, exinfo: shownWish(context, wish), cdtime: pause };
  },
  UNION_HELP_OTHER(context, { lid }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const wish = union.wishes.find(({ id, type }) => id === lid && type === 0);
    const asker = wish && realm.player(wish.uid);
    if (!wish || !asker || asker === player || wish.num >= wish.maxnum) refuse('请求已失效');
    const die = ownedDie(context, wish.diceid);
    if (!die || die.hasnum < 1) refuse('骰子数量不足');
    if (limits(context).given >= giftsADay) refuse('今日捐赠次数已用完');
    limits(context).given++;
    die.hasnum--;
    wish.num++;
    gainDice(asker, wish.diceid, 1);
    realm.save(asker);
    player.push('DICE_CHANGE', { diceinfo: [{ ...die, isnew: 0 }] });
    if (wish.num === wish.maxnum) {
      union.wishes = union.wishes.filter((other) => other !== wish);
      for (const member of membersOnline(realm, union)) member.push('UNION_HELP_DELETE', { status: 0, id: lid });
    }
    return { award: grant(player, [{ id: 1000001, num: 20 }], realm.random), lid };
  },
  UNION_HELP_RESET(context) {
    take(context.player, diamond, resetPrice);
    askedAt(context).at = 0;
    const union = ownUnion(context.realm, context.player);
    const own = union.wishes.find(({ uid, type }) => uid === context.player.uid && type === 0);
    union.wishes = union.wishes.filter((wish) => wish !== own);
    return { lid: own?.id ?? 0 };
  },
};
