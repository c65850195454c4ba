/*
 * Answers the client's friend commands: applications, friendships, daily hearts, chat, blocking
 * and suggestions. A friendship is stored twice, once with each player, so becoming friends,
 * parting, giving hearts and chatting have to change both sides. An application waits in the
 * receiver's list until it is agreed to or refused, except that residents become friends by
 * themselves after a moment. Hearts run through a daily record: one player's gift is what lets the
 * other collect, and collected hearts add up until they pay for a chest.
 */
import type { Fields } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { collectionOf, lineupOf } from './collection';
import { day } from './counters';
import { type Commands, type Context, type Realm, refuse } from './feature';
import { grant } from './items';
import type { Player } from './player';

interface Line {
  senduid: number;
  touid: number;
  content: string;
  img: number;
  type: number;
  sendtime: number;
  userdice: Fields<'Userdicechat'>[];
}

interface Friend {
  /** Friendliness grows with hearts and shared battles. */
  points: number;
  unread: boolean;
  lines: Line[];
}

const mostFriends = 100;
const mostApplications = 30;
const linesKept = 50;
const lineupMessage = 3;
/**
 * `heartsADay` limits the collected and the given hearts separately, while `heartsForChest` is the
 * price of one chest.
 */
const [heart, chest, heartsForChest, heartsADay] = [1000037, 1002101, 40, 40];
/** What each level of a bond takes; everybody begins at the first. */
const levels = [0, 50, 150];
/** More keys for fighting side by side, in percent, by the level of the bond; and how the bond grows with it. */
const keyBonus = [5, 10, 15];
const pointsABattle = 3;

/**
 * Counts the thresholds reached: 49 points give level 1, 50 give 2 and 150 give 3. Points never
 * start below zero, so the level is at least 1, and `keyBonus` is read at level minus one.
 */
const levelOf = (points: number) => levels.filter((from) => points >= from).length;

/**
 * Callers change the returned object in place, so it has to be the stored one and not a copy.
 */
export const socialOf = (player: Player) =>
  player.part('friends', () => ({
    friends: {} as Record<number, Friend>,
    applications: [] as number[],
    black: [] as number[],
    noApplications: false,
    noInvitations: false,
    phrase: 0,
    hearts: 0,
    seen: 0,
  }));

/** What friends get for having fought side by side; nothing for strangers. */
export function foughtTogether(player: Player, uid: number, keys: number) {
  const friend = socialOf(player).friends[uid];
  if (!friend) return undefined;
  // The bonus uses the bond as it was before this battle, and rounds up. At 48 points 30 keys
  // bring ceil(1.5) = 2 more; the battle then lifts the bond to 51, and only the next one pays 10
  // percent.
  const more = Math.ceil((keys * keyBonus[levelOf(friend.points) - 1]) / 100);
  friend.points += pointsABattle;
  return { more, friendnum: pointsABattle };
}

const strangersShown = 6;
const timeBetweenBatches = 30_000;
const strangersOf = (player: Player) => player.part('strangers', () => ({ batch: 0, until: 0 }));

/** Hearts of the day: from whom one was collected, and to whom one was given. */
const heartsOf = (player: Player, realm: Realm) =>
  player.periodic('hearts', day, realm.now(), () => ({ collected: [] as number[], given: [] as number[] }));

/**
 * Looks at one side only, which suffices as long as friendships are made and ended on both sides
 * together.
 */
export const areFriends = (a: Player, b: Player) => socialOf(a).friends[b.uid] !== undefined;

export function befriend(a: Player, b: Player) {
  for (const [one, other] of [
    [a, b],
    [b, a],
  ]) {
    const social = socialOf(one);
    // An existing friendship keeps its points and lines. That matters when `befriend` runs twice
    // for a pair, as after two quick applications to the same resident.
    social.friends[other.uid] ??= { points: 0, unread: false, lines: [] };
    // Removing the application on both sides also settles the case where the two have applied to
    // each other.
    social.applications = social.applications.filter((uid) => uid !== other.uid);
    one.push('FRIEND_REFRESH_LIST', {});
  }
}

export const sharedDice = (player: Player, group = collectionOf(player).chosen[0] ?? 0): Fields<'Userdicechat'>[] =>
  lineupOf(player, group).map(({ diceid, level, awakennum }) => ({ diceid, level, awaken: awakennum }));

/**
 * Describes `other` as `player` sees them. It serves strangers, applicants and blocked players
 * too, for whom the missing friend record turns into zero points, level 1 and no unread lines.
 */
function entry({ player, realm }: Context, other: Player): Fields<'Buddylist'> {
  const friend = socialOf(player).friends[other.uid];
  const { collected, given } = heartsOf(player, realm);
  // A heart waits while the giver's record of today names this player. The record is a daily one,
  // so a heart that is not collected lapses with the day.
  const waits = heartsOf(other, realm).given.includes(player.uid);
  // Residents have no connection but never count as away, so their login state is 2 in a battle
  // and 1 otherwise.
  const isAway = !other.online && !realm.isResident(other.uid);
  return {
    serveruid: other.uid,
    fuid: other.uid,
    avatar: other.record.photo,
    rank: other.record.rank,
    trophy: other.record.score,
    playername: other.record.playername,
    level: other.record.level,
    sid: 1,
    loginstate: isAway ? 0 : realm.battles.of(other.uid) ? 2 : 1,
    Offlinetime: isAway ? realm.now() - socialOf(other).seen : 0,
    getstate: collected.includes(other.uid) ? 2 : waits ? 1 : 0,
    givingstate: given.includes(other.uid) ? 1 : 0,
    chatstate: friend?.unread ? 1 : 0,
    friendliness: friend?.points ?? 0,
    friendlv: levelOf(friend?.points ?? 0),
    chattime: friend?.lines.at(-1)?.sendtime ?? 0,
    onlinemsg: socialOf(other).phrase,
  };
}

const found = (realm: Realm, uid: number) => realm.player(uid) ?? refuse('玩家不存在');

/**
 * Leaves out players whom the realm does not know, so one stale uid does not spoil a whole list.
 */
const entries = (context: Context, uids: number[]) =>
  uids.flatMap((uid) => {
    const other = context.realm.player(uid);
    return other ? [entry(context, other)] : [];
  });

function apply(context: Context, uid: number) {
  const { player, realm } = context;
  const other = found(realm, uid);
  const social = socialOf(other);
  // The first test also catches players who apply to themselves.
  if (other === player || areFriends(player, other)) refuse('已经是好友了');
  if (social.black.includes(player.uid) || social.noApplications) refuse('对方拒绝添加好友');
  // No application is stored for a resident; the friendship itself follows two seconds later.
  if (realm.isResident(uid)) return realm.after(2000, () => befriend(player, other));
  if (social.applications.length >= mostApplications) refuse('对方申请已满');
  if (!social.applications.includes(player.uid)) social.applications.push(player.uid);
  realm.save(other);
}

/**
 * Returns quietly when there is nothing to exchange. A refusal would undo the hearts already
 * exchanged with other friends in the same request.
 */
function exchangeHeart({ player, realm }: Context, other: Player, collect: boolean) {
  const mine = heartsOf(player, realm);
  const list = collect ? mine.collected : mine.given;
  if (list.includes(other.uid) || list.length >= heartsADay) return;
  // Collecting needs a gift made today by the other side.
  if (collect && !heartsOf(other, realm).given.includes(player.uid)) return;
  list.push(other.uid);
  // Collecting adds to the hearts that buy chests. Giving adds none to them, but strengthens the
  // bond by one point on both sides.
  if (collect) socialOf(player).hearts++;
  else
    for (const [one, friend] of [
      [player, other],
      [other, player],
    ])
      socialOf(one).friends[friend.uid].points++;
  // Residents return what they get.
  if (!collect && realm.isResident(other.uid)) heartsOf(other, realm).given.push(player.uid);
  realm.save(other);
}

/**
 * Adds one line to both copies of the talk and pushes it to both players. Only the receiver's copy
 * becomes unread.
 */
function say({ player, realm }: Context, other: Player, line: Pick<Line, 'type' | 'img' | 'content' | 'userdice'>) {
  if (!areFriends(player, other)) refuse('对方不是你的好友');
  const said: Line = { ...line, senduid: player.uid, touid: other.uid, sendtime: realm.now() };
  for (const [one, friend] of [
    [player, other],
    [other, player],
  ]) {
    const talk = socialOf(one).friends[friend.uid];
    // Keeps the newest lines: the 51st pushes out the oldest.
    talk.lines = [...talk.lines, said].slice(-linesKept);
    if (one === other) talk.unread = true;
  }
  const chatinfo = { ...said, playername: player.record.playername, photo: player.record.photo };
  other.push('FRIEND_CHAT_PUSH', { uid: player.uid, chatinfo });
  // The writer learns of it the same way, on every device.
  player.push('FRIEND_CHAT_PUSH', { uid: other.uid, chatinfo });
  realm.save(other);
}

const answers = ['来一局？', '今天手气不错！', '你的阵容真好看。', '等我合完这颗就来。', '哈哈！'];

export const friendCommands: Commands = {
  FRIEND_LIST(context) {
    const social = socialOf(context.player);
    return {
      box: {
        box: { id: chest, num: 1 },
        maxnum: heartsForChest,
        gethavenum: heartsADay,
        getnum: heartsOf(context.player, context.realm).collected.length,
        key: { id: heart, num: social.hearts },
      },
      buddy: entries(context, Object.keys(social.friends).map(Number)),
      friendnummax: mostFriends,
      fightstate: social.noInvitations ? 1 : 0,
      friendlvs: levels,
      friendadd: keyBonus,
      onlinemsg: social.phrase,
    };
  },
  FRIEND_CHEST_OPEN({ player, realm }) {
    const social = socialOf(player);
    if (social.hearts < heartsForChest) refuse('爱心不足');
    social.hearts -= heartsForChest;
    return { reward: grant(player, [{ id: chest, num: 1 }], realm.random) };
  },
  FRIEND_KEY_GET(context, { type, lid }) {
    const { friends } = socialOf(context.player);
    // A type of -1 means all friends, and `lid` is then ignored. Object keys are strings, so they
    // must become numbers again to match uids.
    const uids = type === -1 ? Object.keys(friends).map(Number) : [lid];
    for (const uid of uids) {
      const other = friends[uid] ? context.realm.player(uid) : undefined;
      if (!other) refuse('对方不是你的好友');
      // Type 1 only collects, type 2 only gives, and -1 passes both tests and does both.
      if (type !== 2) exchangeHeart(context, other, true);
      if (type !== 1) exchangeHeart(context, other, false);
    }
  },
  FRIEND_CHAT_LIST({ player, realm }, { lid }) {
    const friend = socialOf(player).friends[lid] ?? refuse('对方不是你的好友');
    // Opening the talk counts as reading it.
    friend.unread = false;
    const { playername, photo } = found(realm, lid).record;
    return {
      chatlist: friend.lines.map((line) => {
        // Stored lines carry uids but no names or photos. These are added here, so old lines show
        // a player's present name.
        const own = line.senduid === player.uid;
        return { ...line, playername: own ? player.record.playername : playername, photo: own ? player.record.photo : photo };
      }),
      useexpressions: DataBase.getChatWordsByType(0).map(({ id }) => id),
      touid: lid,
    };
  },
  FRIEND_CHAT_SEND(context, { touid, type, img, content }) {
    const { player, realm } = context;
    const other = found(realm, touid);
    const text = content.trim().slice(0, 200);
    if (type === 0 && !text) refuse('请输入内容');
    // For a line-up message `img` is the index of the sender's line-up, whose name replaces the
    // text. For other types the dice stay empty.
    const lineup = type === lineupMessage ? collectionOf(player).groups[img] : undefined;
    const userdice = lineup ? sharedDice(player, img) : [];
    say(context, other, { type, img, content: lineup?.groupname ?? text, userdice });
    if (!realm.isResident(touid)) return;
    const answer = answers[Math.floor(realm.random() * answers.length)];
    // The roles are swapped, so the resident becomes the writer. `say` checks the friendship again
    // when the time comes, as it may have ended in the three seconds between.
    realm.after(3000, () => say({ player: other, realm }, player, { type: 0, img: 0, content: answer, userdice: [] }));
  },
  FRIEND_CHAT_TIP_REMOVE({ player }, { lid }) {
    const friend = socialOf(player).friends[lid];
    if (friend) friend.unread = false;
  },
  FRIEND_DELETE({ player, realm }, { lid }) {
    const other = found(realm, lid);
    delete socialOf(player).friends[lid];
    delete socialOf(other).friends[player.uid];
    other.push('FRIEND_REFRESH_LIST', {});
    realm.save(other);
  },
  FRIEND_BLACK(context, { lid }) {
    // Blocking ends the friendship first, on both sides. For somebody who is no friend the
    // deletion changes nothing, so strangers can be blocked too.
    friendCommands.FRIEND_DELETE!(context, { lid } as never);
    const { black } = socialOf(context.player);
    if (!black.includes(lid)) black.push(lid);
  },
  FRIEND_BLACK_LIST: (context) => ({ blackLis: entries(context, socialOf(context.player).black), friendnum: mostFriends }),
  FRIEND_BLACK_DELETE({ player }, { lid }) {
    const social = socialOf(player);
    social.black = social.black.filter((uid) => uid !== lid);
  },
  FRIEND_RECOMMEND_LIST(context) {
    const { player, realm } = context;
    // Sorted by how close their score is to the player's. `filter` has already made a new array,
    // so sorting it leaves the realm's list alone.
    const strangers = realm
      .players()
      .filter((other) => other !== player && !areFriends(player, other))
      .sort((a, b) => Math.abs(a.record.score - player.record.score) - Math.abs(b.record.score - player.record.score));
    const { batch, until } = strangersOf(player);
    // Batches wrap around. With 14 strangers batch 2 starts at 12 and shows 12, 13, 0, 1, 2 and 3.
    // The lower bound of 1 keeps the remainder a number when there are no strangers.
    const from = (batch * strangersShown) % Math.max(1, strangers.length);
    const shown = [...strangers.slice(from), ...strangers.slice(0, from)].slice(0, strangersShown);
    return { addbuddylist: shown.map((other) => entry(context, other)), cdtime: Math.max(0, until - realm.now()) };
  },
  // Moves on to the next batch, at most once in 30 seconds. It sends no players itself:
  // `FRIEND_RECOMMEND_LIST` reads the new batch number.
  FRIEND_RECOMMEND({ player, realm }) {
    const strangers = strangersOf(player);
    if (strangers.until > realm.now()) refuse('请稍后再试');
    strangers.batch++;
    strangers.until = realm.now() + timeBetweenBatches;
  },
  FRIEND_SEARCH_LIST: (context, { lid }) => ({ buddy: entry(context, found(context.realm, lid)) }),
  FRIEND_APPLY(context, { longlist }) {
    if (Object.keys(socialOf(context.player).friends).length >= mostFriends) refuse('好友已满');
    for (const uid of longlist.slice(0, 20)) apply(context, uid);
    return { uid: longlist };
  },
  FRIEND_APPLY_LIST(context) {
    // Refusing applications hides the stored ones without deleting them, so they reappear when the
    // player allows applications again.
    const { applications, noApplications } = socialOf(context.player);
    return {
      addbuddylist: noApplications ? [] : entries(context, applications),
      shieldingstate: noApplications ? 1 : 0,
      applymax: mostApplications,
    };
  },
  FRIEND_APPLY_SHIELD({ player }) {
    const social = socialOf(player);
    social.noApplications = !social.noApplications;
  },
  FRIEND_BLACK_INVITATION({ player }) {
    const social = socialOf(player);
    social.noInvitations = !social.noInvitations;
  },
  FRIEND_AGREE({ player, realm }, { type, lid }) {
    const social = socialOf(player);
    // `filter` yields a list of its own, which is needed because `befriend` replaces
    // `social.applications` while the loop runs. Type -1 accepts everybody.
    for (const uid of social.applications.filter((one) => type === -1 || one === lid)) {
      const other = realm.player(uid);
      if (!other) continue;
      befriend(player, other);
      realm.save(other);
    }
  },
  FRIEND_REFUSE({ player }, { type, lid }) {
    const social = socialOf(player);
    // With type -1 the first test fails for every uid, which empties the list; otherwise just
    // `lid` goes.
    social.applications = social.applications.filter((uid) => type !== -1 && uid !== lid);
  },
  UD_PATEON_LINE_MSG({ player }, { id }) {
    // Keeps the phrase between 0 and 5, so 9 is stored as 5.
    socialOf(player).phrase = Math.min(5, Math.max(0, id));
    return { id };
  },
};
