/*
 * Keeps each player's social state: friends with their points and chat lines, applications, a
 * blacklist and the stock of hearts. Commands from the client read and change it, while the red
 * dots only derive hints from it. A friendship is stored twice, once on each side, so whatever
 * makes, ends or uses one walks over both players. Steps that can fail for one player return the
 * reason as text and undefined on success, and `forEachOf` turns such results into one refusal or
 * a list of ids. Hearts given and collected are kept apart from this state, in lists that last for
 * one day.
 */
import { woodenChest } from '../../../content/tables/itemIds';
import { everybody, type Fields, FriendChatType, HeartAction, HeartState, Presence } from '../../../src/protocol';
import { day, periodOf, week } from '../clock';
import { styleOf } from '../dice/looks';
import { type Commands, type Context, type Realm, type RedDots, refuse } from '../feature';
import { grant } from '../player/items';
import type { Player } from '../player/player';
import { answerLater, emote, type Saying, sharedLineup, words } from './talk';

/**
 * The same object is put into both players' histories, so a stored line must not be changed
 * afterwards. It holds no name or photo; those are added when it is pushed or listed.
 */
interface Line extends Saying {
  senduid: number;
  touid: number;
  type: number;
  sendtime: number;
}

/**
 * One side's view of a friendship. The other side has its own record, so points, unread mark and
 * history can differ between the two.
 */
interface Friend {
  /** Friendliness grows with hearts and shared battles. */
  points: number;
  unread: boolean;
  lines: Line[];
}

const mostFriends = 100;
const mostApplications = 30;
const linesKept = 50;
const noHearts = '暂时没有可赠送和可领取的好友桃心';
/**
 * Forty hearts buy a chest and forty can be collected in a day, so one full day of collecting pays
 * for exactly one chest.
 */
const [heart, heartsForChest, heartsADay] = [1000037, 40, 40];
/** The points at which each level of a friendship begins. */
const levels = [0, 50, 150];
/** For a co-op battle with a friend: extra keys in percent, by level of friendship, and the points that it adds. */
const keyBonus = [5, 10, 15];
const pointsABattle = 3;

/**
 * Counts the thresholds already reached, so levels start at 1: 0 and 49 points give 1, 50 gives 2,
 * 150 gives 3. An index into `keyBonus` is therefore the level minus one.
 */
const levelOf = (points: number) => levels.filter((from) => points >= from).length;

/**
 * The initial values double as meanings: `seen` is 0 until a time has been noted, and `hearts` is
 * the stock not yet spent on chests, which unlike the daily lists does not start anew each day.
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
export function strengthenBond(player: Player, uid: number, keys: number) {
  // Only this player's record gains points here; the friend's own record stays as it is.
  const friend = socialOf(player).friends[uid];
  if (!friend) return undefined;
  // The level is taken before the points are added, so the battle that crosses a threshold still
  // pays the old bonus. With 60 points and 31 keys, level 2 gives 10 percent, and 3.1 is rounded
  // up to 4.
  const more = Math.ceil((keys * keyBonus[levelOf(friend.points) - 1]) / 100);
  friend.points += pointsABattle;
  return { more, friendnum: pointsABattle };
}

const strangersShown = 6;
const timeBetweenBatches = 30_000;
/**
 * `batch` counts how often other suggestions were asked for, and `until` is the time before which
 * asking again is refused.
 */
const strangersOf = (player: Player) => player.part('strangers', () => ({ batch: 0, until: 0 }));

/** Hearts of the day: from whom one was collected, and to whom one was given. */
const heartsOf = (player: Player, realm: Realm) =>
  player.periodic('hearts', day, realm.now(), () => ({ collected: [] as number[], given: [] as number[] }));

/**
 * Looks at the first player's side only, which is enough as long as friendships are made and ended
 * on both sides together.
 */
export const areFriends = (a: Player, b: Player) => socialOf(a).friends[b.uid] !== undefined;

const isFull = (player: Player) => Object.keys(socialOf(player).friends).length >= mostFriends;
/**
 * One-directional: whether `player` has blacklisted `other`. `obstacle` asks it both ways round.
 */
const blocks = (player: Player, other: Player) => socialOf(player).black.includes(other.uid);

/**
 * Both orders of a pair, so that a loop can apply the same change to each side with the roles
 * swapped.
 */
const bothWays = (a: Player, b: Player) => [
  [a, b],
  [b, a],
];

/** How long a player has been offline; undefined while online. */
export function absenceOf(realm: Realm, player: Player): number | undefined {
  if (player.online || realm.isResident(player.uid)) return undefined;
  // Not a pure read: for an offline player without a noted time, the current time is stored. The
  // absence is then 0 and grows from this first look.
  const social = socialOf(player);
  // Earlier versions noted a player's time only at a log-out, so it may be missing.
  social.seen ||= realm.now();
  return realm.now() - social.seen;
}

/** Called while the player is online too: a server that is killed cannot note when its players left. */
export function noteSeen({ player, realm }: Context): void {
  socialOf(player).seen = realm.now();
}

/** The last seven days on which the server has run. */
const runningDays = (realm: Realm) => realm.shared<number[]>('runningDays', () => []);

export function noteRunningDay(realm: Realm): void {
  const days = runningDays(realm);
  const today = periodOf(day, realm.now());
  if (!days.includes(today)) days.push(today);
  // With seven entries or fewer the count is zero or negative and `splice` removes nothing; with
  // eight it drops the oldest.
  days.splice(0, days.length - 7);
}

/** Whether a player has stayed away for a week. Days on which the server was off do not count, since nobody could come. */
export function missedWeek(realm: Realm, player: Player): boolean {
  const absence = absenceOf(realm, player) ?? 0;
  // Suppose the player was last seen on day 100. Running days 101 to 107 are all later, so the
  // week counts as missed. Had the server been off on day 103, the list would still hold day 100,
  // only six days would be later, and the answer would be false. Fewer than seven recorded days
  // can never be enough.
  const lastDay = periodOf(day, realm.now() - absence);
  return absence > week && runningDays(realm).filter((number) => number > lastDay).length === 7;
}

const refreshList = (player: Player) => player.push('FRIEND_REFRESH_LIST', {});

/**
 * Replaces the array instead of editing it, so a list taken earlier, as in `FRIEND_AGREE`, is not
 * disturbed.
 */
function dropApplication(player: Player, uid: number) {
  const social = socialOf(player);
  social.applications = social.applications.filter((other) => other !== uid);
}

/**
 * Does not check whether the two may be friends; `accept` does that first. An existing record is
 * kept with its points and lines. Applications are dropped on both sides, since the two may have
 * applied to each other.
 */
export function befriend(a: Player, b: Player) {
  for (const [one, other] of bothWays(a, b)) {
    socialOf(one).friends[other.uid] ??= { points: 0, unread: false, lines: [] };
    dropApplication(one, other.uid);
    refreshList(one);
  }
}

/**
 * Points and chat history are lost on both sides, so a renewed friendship starts from 0. The list
 * is refreshed for the other player only, as the first one asked for the change.
 */
function unfriend({ player, realm }: Context, other: Player) {
  for (const [one, friend] of bothWays(player, other)) {
    delete socialOf(one).friends[friend.uid];
    dropApplication(one, friend.uid);
  }
  refreshList(other);
  realm.tellChanges(other);
}

function entry({ player, realm }: Context, other: Player): Fields<'Buddylist'> {
  // Undefined for strangers, who are shown through the same entry in searches, suggestions,
  // applications and the blacklist. They then count as 0 points, which is level 1.
  const friend = socialOf(player).friends[other.uid];
  const { collected, given } = heartsOf(player, realm);
  // A heart stays in the giver's list for the day even after it is collected, which is why
  // `collected` is tested before `waits` below.
  const waits = heartsOf(other, realm).given.includes(player.uid);
  const absence = absenceOf(realm, other);
  return {
    serveruid: other.uid,
    fuid: other.uid,
    avatar: other.record.photo,
    rank: other.record.rank,
    trophy: other.record.score,
    playername: other.record.playername,
    level: other.record.level,
    sid: 1,
    loginstate: absence !== undefined ? Presence.offline : realm.battles.of(other.uid) ? Presence.inBattle : Presence.online,
    Offlinetime: absence ?? 0,
    getstate: collected.includes(other.uid) ? HeartState.collected : waits ? HeartState.waiting : HeartState.none,
    givingstate: given.includes(other.uid) ? 1 : 0,
    chatstate: friend?.unread ? 1 : 0,
    friendliness: friend?.points ?? 0,
    friendlv: levelOf(friend?.points ?? 0),
    chattime: friend?.lines.at(-1)?.sendtime ?? 0,
    onlinemsg: socialOf(other).phrase,
  };
}

const requirePlayer = (realm: Realm, uid: number) => realm.player(uid) ?? refuse('玩家不存在');

/**
 * Ids without a player are skipped silently, so the result can be shorter than the list of ids.
 */
const playersOf = (realm: Realm, uids: number[]) => uids.flatMap((uid) => realm.player(uid) ?? []);

const entries = (context: Context, uids: number[]) => playersOf(context.realm, uids).map((other) => entry(context, other));

/** Why the two cannot become friends, worded for the first. */
function obstacle(player: Player, other: Player): string | undefined {
  // The order decides which reason is reported. The last line gives one wording both for being
  // blacklisted by the other and for the other's full list, so the first player cannot tell which
  // it was.
  if (other === player) return '不能添加自己为好友';
  if (areFriends(player, other)) return '已经是好友了';
  if (isFull(player)) return '好友已满';
  if (blocks(player, other)) return '对方在你的黑名单中';
  return blocks(other, player) || isFull(other) ? '对方拒绝添加好友' : undefined;
}

/** Makes the two friends, or returns the reason why they cannot be. */
function accept(realm: Realm, player: Player, applicant: Player): string | undefined {
  // Checked again although `apply` did so, because either list may have filled up or a
  // blacklisting may have happened since the request.
  const refusal = obstacle(player, applicant);
  if (refusal) return refusal;
  befriend(player, applicant);
  realm.tellChanges(applicant);
  return undefined;
}

/** Files a friend request, or returns the reason why it is refused. */
function apply({ player, realm }: Context, other: Player): string | undefined {
  const { applications, noApplications } = socialOf(other);
  const refusal = obstacle(player, other) ?? (noApplications ? '对方拒绝添加好友' : undefined);
  // A repeated request returns undefined, so it counts as a success without being filed twice.
  if (refusal || applications.includes(player.uid)) return refusal;
  if (applications.length >= mostApplications) return '对方申请已满';
  // Residents are never sent an application to answer; they accept two seconds later. `accept`
  // checks the obstacles anew then, and its reason, if any, is dropped.
  if (realm.isResident(other.uid)) realm.after(2000, () => accept(realm, other, player));
  else applications.push(player.uid);
  realm.tellChanges(other);
  return undefined;
}

/** Does something for several players, and refuses only if it fails for all. Returns the ids of those for whom it worked. */
function forEachOf(others: Player[], nobody: string, act: (other: Player) => string | undefined): number[] {
  const refusals = others.map(act);
  // `every` is true for an empty list, which has no first reason, so `nobody` is used. Otherwise
  // the first reason speaks for all: with three players and two failures nothing is refused, and
  // the one id is returned.
  if (refusals.every(Boolean)) refuse(refusals[0] ?? nobody);
  return others.filter((_, i) => !refusals[i]).map(({ uid }) => uid);
}

function collectHeart({ player, realm }: Context, other: Player): string | undefined {
  const { collected } = heartsOf(player, realm);
  // A heart can be collected once, and only while the other's list of the day names this player.
  if (collected.includes(other.uid) || !heartsOf(other, realm).given.includes(player.uid)) return noHearts;
  if (collected.length >= heartsADay) return '今日次数已用完';
  // Two records for two purposes: the daily list limits collecting, while the counter is what
  // chests are paid from.
  collected.push(other.uid);
  socialOf(player).hearts++;
  return undefined;
}

/**
 * Both must already be friends, since the loop below uses the records on both sides without a
 * check. `FRIEND_KEY_GET` ensures this by picking from the player's own friends.
 */
function giveHeart({ player, realm }: Context, other: Player): string | undefined {
  const { given } = heartsOf(player, realm);
  if (given.includes(other.uid)) return '今天已经赠送过了';
  given.push(other.uid);
  // One gift adds a point on both sides. The heart that a resident returns below goes straight
  // into its list and adds no further points.
  for (const [one, friend] of bothWays(player, other)) socialOf(one).friends[friend.uid].points++;
  // Residents give a heart back at once.
  if (realm.isResident(other.uid)) heartsOf(other, realm).given.push(player.uid);
  refreshList(other);
  realm.tellChanges(other);
  return undefined;
}

function say({ player, realm }: Context, other: Player, type: number, saying: Saying) {
  // Must come first: the loop below needs a record on both sides.
  if (!areFriends(player, other)) refuse('对方不是你的好友');
  // The saying is spread first, so the sender, receiver, type and time set here win over fields of
  // the same name.
  const said: Line = { ...saying, type, senduid: player.uid, touid: other.uid, sendtime: realm.now() };
  const chatinfo = { ...said, playername: player.record.playername, photo: player.record.photo };
  for (const [one, friend] of bothWays(player, other)) {
    const talk = socialOf(one).friends[friend.uid];
    // Builds a new array with the newest 50 lines; the 51st pushes out the oldest.
    talk.lines = [...talk.lines, said].slice(-linesKept);
    if (one === other) talk.unread = true;
    // The writer learns of it the same way as the reader.
    one.push('FRIEND_CHAT_PUSH', { uid: friend.uid, chatinfo });
  }
  realm.tellChanges(other);
}

export const friendCommands: Commands = {
  FRIEND_LIST(context) {
    const social = socialOf(context.player);
    return {
      box: {
        box: { id: woodenChest, num: 1 },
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
    // Checked before anything is taken, so the stock cannot go below zero. Each call opens one
    // chest: 95 hearts become 55.
    if (social.hearts < heartsForChest) refuse('爱心不足');
    social.hearts -= heartsForChest;
    return { reward: grant(player, [{ id: woodenChest, num: 1 }], realm.random) };
  },
  FRIEND_KEY_GET(context, { type, lid }) {
    // Record keys are strings, so they must become numbers again before they are compared with
    // `lid` or looked up.
    const uids = Object.keys(socialOf(context.player).friends).map(Number);
    const friends = playersOf(context.realm, type === everybody ? uids : uids.filter((uid) => uid === lid));
    forEachOf(friends, '对方不是你的好友', (other) => {
      if (type === HeartAction.collect) return collectHeart(context, other);
      if (type === HeartAction.give) return giveHeart(context, other);
      // The array makes both calls run whatever the first returns; a short-circuiting operator
      // could skip the giving. Collecting comes first, so the heart a resident returns is left for
      // a later collection. The friend counts as failed only if both steps fail.
      return [collectHeart(context, other), giveHeart(context, other)].every(Boolean) ? noHearts : undefined;
    });
  },
  FRIEND_CHAT_LIST({ player, realm }, { lid }) {
    const friend = socialOf(player).friends[lid] ?? refuse('对方不是你的好友');
    // Opening the conversation marks it as read, so the `FRIENDS_TIP` dot can go out.
    friend.unread = false;
    const { playername, photo } = requirePlayer(realm, lid).record;
    return {
      chatlist: friend.lines.map((line) => {
        // Names and photos come from the current records, so old lines show a player's present
        // name.
        const own = line.senduid === player.uid;
        return { ...line, playername: own ? player.record.playername : playername, photo: own ? player.record.photo : photo };
      }),
      useexpressions: styleOf(player).emotes,
      touid: lid,
    };
  },
  FRIEND_CHAT_SEND(context, { touid, type, img, content }) {
    const { player, realm } = context;
    const other = requirePlayer(realm, touid);
    // Any type other than a face or a line-up is handled and stored as text.
    if (type === FriendChatType.face) say(context, other, type, emote(player, img));
    else if (type === FriendChatType.lineUp) say(context, other, type, sharedLineup(player, img));
    else say(context, other, FriendChatType.text, words(content));
    // The answer goes through `say` with the roles swapped, so the resident becomes the sender and
    // the player's side is marked unread.
    if (realm.isResident(touid))
      answerLater(realm, (answer) => say({ player: other, realm }, player, FriendChatType.text, answer));
  },
  FRIEND_CHAT_TIP_REMOVE({ player }, { lid }) {
    const friend = socialOf(player).friends[lid];
    if (friend) friend.unread = false;
  },
  // The blacklist is untouched, so the two may apply to each other again afterwards.
  FRIEND_DELETE(context, { lid }) {
    const other = requirePlayer(context.realm, lid);
    if (!areFriends(context.player, other)) refuse('对方不是你的好友');
    unfriend(context, other);
  },
  FRIEND_BLACK(context, { lid }) {
    const other = requirePlayer(context.realm, lid);
    const { black } = socialOf(context.player);
    if (!areFriends(context.player, other)) refuse('对方不是你的好友');
    // Both checks precede `unfriend`, so a refusal leaves the friendship intact. `unfriend` does
    // not replace the `black` array, so the push below still reaches the stored list.
    if (black.length >= mostFriends) refuse('黑名单已满');
    unfriend(context, other);
    black.push(lid);
  },
  FRIEND_BLACK_LIST: (context) => ({ blackLis: entries(context, socialOf(context.player).black), friendnum: mostFriends }),
  // Lifts the block only; the friendship that ended with it does not come back.
  FRIEND_BLACK_DELETE({ player }, { lid }) {
    const social = socialOf(player);
    social.black = social.black.filter((uid) => uid !== lid);
  },
  FRIEND_RECOMMEND_LIST(context) {
    const { player, realm } = context;
    // Players who have stopped coming would never answer. `absenceOf` may note a time, which a mere look must not.
    const mayAnswer = (other: Player) =>
      other.online || realm.isResident(other.uid) || realm.now() - socialOf(other).seen <= week;
    const strangers = realm.peek(() =>
      realm
        .players()
        .filter((other) => other !== player && !areFriends(player, other) && !blocks(player, other) && mayAnswer(other))
        .sort((a, b) => Math.abs(a.record.score - player.record.score) - Math.abs(b.record.score - player.record.score)),
    );
    const { batch, until } = strangersOf(player);
    // Wraps around the list, nearest scores first. With 20 strangers, batch 3 starts at 18 and
    // shows the last two followed by the first four. The maximum with 1 avoids a remainder by
    // zero, which would be NaN, when there are no strangers.
    const from = (batch * strangersShown) % Math.max(1, strangers.length);
    const shown = [...strangers.slice(from), ...strangers.slice(0, from)].slice(0, strangersShown);
    return { addbuddylist: shown.map((other) => entry(context, other)), cdtime: Math.max(0, until - realm.now()) };
  },
  // Only moves on to the next batch and starts the 30 seconds of waiting; the players themselves
  // come from `FRIEND_RECOMMEND_LIST`, which can be read repeatedly without advancing.
  FRIEND_RECOMMEND({ player, realm }) {
    const strangers = strangersOf(player);
    if (strangers.until > realm.now()) refuse('请稍后再试');
    strangers.batch++;
    strangers.until = realm.now() + timeBetweenBatches;
  },
  FRIEND_SEARCH_LIST: (context, { lid }) => ({ buddy: entry(context, requirePlayer(context.realm, lid)) }),
  FRIEND_APPLY(context, { longlist }) {
    // At most the first 20 ids are considered; the rest are ignored without a message.
    const others = playersOf(context.realm, longlist.slice(0, 20));
    return { uid: forEachOf(others, '玩家不存在', (other) => apply(context, other)) };
  },
  FRIEND_APPLY_LIST(context) {
    // Shielding hides pending applications but does not delete them, so they reappear once it is
    // switched off.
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
    // The filter makes a copy, which matters because each acceptance changes the stored
    // applications. If the friend list fills up midway, say at 98 friends with five applicants,
    // two are accepted and the other three stay pending without an error.
    const uids = socialOf(player).applications.filter((uid) => type === everybody || uid === lid);
    forEachOf(playersOf(realm, uids), '申请已失效', (applicant) => accept(realm, player, applicant));
  },
  FRIEND_REFUSE({ player }, { type, lid }) {
    const social = socialOf(player);
    // For everybody the first condition fails for each id and the list ends up empty; otherwise
    // only `lid` is removed.
    social.applications = social.applications.filter((uid) => type !== everybody && uid !== lid);
  },
  UD_PATEON_LINE_MSG({ player }, { id }) {
    // Keeps the stored phrase within 0 to 5, so 9 is stored as 5.
    socialOf(player).phrase = Math.min(5, Math.max(0, id));
    return { id };
  },
};

/**
 * These are computed from the current state on each call; nothing here marks anything as seen.
 */
export const friendDots: RedDots = {
  FRIENDS_TIP: ({ player }) => Object.values(socialOf(player).friends).some(({ unread }) => unread),
  /** Changes with every application, so that an open list hears of it. */
  FRIENDS_APPLY_TIP: ({ player }) => !socialOf(player).noApplications && socialOf(player).applications.at(-1),
  FRIENDS_LOVE_TIP({ player, realm }) {
    const { collected } = heartsOf(player, realm);
    // Once the daily limit is reached `collectHeart` would refuse, so waiting hearts no longer
    // raise the dot.
    if (collected.length >= heartsADay) return false;
    const friends = playersOf(realm, Object.keys(socialOf(player).friends).map(Number));
    return friends.some((other) => !collected.includes(other.uid) && heartsOf(other, realm).given.includes(player.uid));
  },
};
