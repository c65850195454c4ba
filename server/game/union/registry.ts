import { type Fields, Office, UnionChatType } from '../../../src/protocol';
import { type Context, type Realm, refuse } from '../feature';
import { missedWeek, socialOf } from '../friends/friends';
import type { Player } from '../player/player';
import { endWishes } from './swaps';

/** How many may hold each office. */
export const officeLimits = [Number.POSITIVE_INFINITY, 10, 2, 1];

export interface Member {
  uid: number;
  office: number;
  donation: number;
}

export interface Line extends Omit<Fields<'Chatinfo'>, '$typeName' | '$unknown'> {
  id: number;
}

/** A wish for copies of a die, or an offer to swap some. */
export interface Wish {
  id: number;
  uid: number;
  diceid: number;
  num: number;
  maxnum: number;
  /** A `HelpType`. */
  type: number;
  endtime: number;
  /** Kinds offered in exchange. */
  offers: number[];
}

export interface Union {
  unionid: number;
  name: string;
  iconid: number;
  describe: string;
  joinstatus: 0 | 1;
  needtrophy: number;
  active: number;
  members: Member[];
  applications: number[];
  records: { title: string; translaten: string; type: number; time: number }[];
  chat: Line[];
  wishes: Wish[];
  lastId: number;
  /** Whether the union has had its first change of name, which is free. */
  renamed?: boolean;
}

const unions = (realm: Realm) => realm.collection<Union>('unions');

/** To be read only: `unionById` gives one that may be changed. */
export const allUnions = (realm: Realm) => unions(realm).all();

export const unionById = (realm: Realm, id: number) => unions(realm).find(id);

export const unionOf = (realm: Realm, { record }: Player) => unionById(realm, record.unionid);

export const ownUnion = (realm: Realm, player: Player) => unionOf(realm, player) ?? refuse('尚未加入公会');

export const residentsOf = (realm: Realm, union: Union) =>
  union.members.flatMap(({ uid }) => (realm.isResident(uid) ? [realm.player(uid)!] : []));

export const membersOnline = (realm: Realm, union: Union) =>
  union.members.flatMap(({ uid }) => {
    const player = realm.player(uid);
    return player?.online ? [player] : [];
  });

/** The contribution at which each level begins. The first come quickly: two members reach the swaps with one day's tasks. */
const levelStarts = [0, 50, 120, 500, 1000, 1500, 2000, 2750, 3500, 4500];
export const topLevel = levelStarts.length;
export const levelOf = ({ active }: Union) => levelStarts.findLastIndex((start) => active >= start) + 1;

function progressOf(union: Union) {
  const level = Math.min(levelOf(union), topLevel - 1);
  const maxcontribution = levelStarts[level] - levelStarts[level - 1];
  return { contribution: Math.min(maxcontribution, union.active - levelStarts[level - 1]), maxcontribution };
}

const unlockedAt = {
  help: { level: 2, refusal: '公会等级达到2级解锁骰子助力' },
  swaps: { level: 3, refusal: '公会等级达到3级解锁骰子交换' },
};

/** The player's union, if its level has unlocked the feature. */
export function unionWith(feature: keyof typeof unlockedAt, { realm, player }: Context): Union {
  const union = ownUnion(realm, player);
  const { level, refusal } = unlockedAt[feature];
  return levelOf(union) >= level ? union : refuse(refusal);
}

export const membersAt = (level: number) => 15 + level * 5;
export const isFull = (union: Union) => union.members.length >= membersAt(levelOf(union));

export const infoOf = (union: Union, realm: Realm): Fields<'UnionInfo'> => ({
  unionid: union.unionid,
  name: union.name,
  iconid: union.iconid,
  describe: union.describe,
  joinstatus: union.joinstatus,
  needtrophy: union.needtrophy,
  active: union.active,
  level: levelOf(union),
  maxlevel: topLevel,
  unionnum: union.unionid,
  membernum: union.members.length,
  maxmembernum: membersAt(levelOf(union)),
  ...progressOf(union),
  trophy: union.members.reduce((sum, { uid }) => sum + (realm.player(uid)?.record.score ?? 0), 0),
});

const linesKept = 100;

export const mayRead = (player: Player) => (line: Line) =>
  !socialOf(player).black.includes(line.senduid ?? 0) &&
  (line.type !== UnionChatType.private || line.senduid === player.uid || line.touid === player.uid);

/** Says something in the union's chat. */
export function speak(realm: Realm, union: Union, words: Omit<Line, 'id' | 'time'>) {
  const line: Line = { ...words, id: ++union.lastId, time: realm.now() };
  union.chat = [...union.chat, line].slice(-linesKept);
  const listeners = realm.peek(() => membersOnline(realm, union).filter((member) => mayRead(member)(line)));
  for (const member of listeners) member.push('UNION_CHAT_PUSH', { status: 0, chatinfo: line });
}

/** Tells all members except `except` that the list of wishes has changed. */
export function refreshHelp(realm: Realm, union: Union, except?: Player) {
  for (const member of membersOnline(realm, union)) if (member !== except) member.push('UNION_HELP_REFRESH', {});
}

export function removeWish(realm: Realm, union: Union, wish: Wish) {
  union.wishes = union.wishes.filter((other) => other !== wish);
  for (const member of membersOnline(realm, union)) member.push('UNION_HELP_DELETE', { status: 0, id: wish.id });
}

/** Acts on a wish that still stands after that time. */
export function actLater(realm: Realm, time: number, { unionid }: Union, { id }: Wish, act: (union: Union, wish: Wish) => void) {
  realm.after(time, () => {
    const union = unionById(realm, unionid);
    const wish = union?.wishes.find((one) => one.id === id);
    if (union && wish) act(union, wish);
  });
}

/** A player's contributions to all their unions, and the rewards claimed for them. */
export const meritOf = (player: Player) => player.part('unionMerit', () => ({ points: 0, steps: [] as number[] }));

export function contribute(union: Union, player: Player, points: number) {
  meritOf(player).points += points;
  union.active += points;
  union.members.find(({ uid }) => uid === player.uid)!.donation += points;
}

/** What can happen to a member. `type` colours the record, `banner` the line in the chat. */
const events = {
  joined: { type: 0, banner: 1, title: '加入', colour: '#green', text: '加入了公会' },
  left: { type: 1, banner: 3, title: '离开', colour: '#red', text: '离开了公会' },
  expelled: { type: 2, banner: 3, title: '离开', colour: '#red', text: '被请出了公会' },
  promoted: { type: 3, banner: 1, title: '职务变动', colour: '#green', text: '获得了晋升' },
  crowned: { type: 4, banner: 1, title: '职务变动', colour: '#yellow', text: '成为了新的会长' },
  demoted: { type: 5, banner: 3, title: '职务变动', colour: '#red', text: '被降职了' },
};

/** Writes an event into the union's records and its chat. */
function note(union: Union, realm: Realm, { record }: Player, event: keyof typeof events) {
  const { type, banner, title, colour, text } = events[event];
  const content = `${colour}${record.playername}#end${text}`;
  union.records = [{ title, translaten: content, type, time: realm.now() }, ...union.records].slice(0, 50);
  speak(realm, union, { type: UnionChatType.system, subtype: banner, content });
}

export function addMember(union: Union, realm: Realm, player: Player, office: number = Office.member) {
  for (const { unionid, applications } of allUnions(realm)) {
    if (applications.includes(player.uid))
      unionById(realm, unionid)!.applications = applications.filter((uid) => uid !== player.uid);
  }
  union.members.push({ uid: player.uid, office, donation: 0 });
  Object.assign(player.record, { unionid: union.unionid, unionposition: office });
  note(union, realm, player, 'joined');
  realm.tellChanges(player);
}

export function createUnion(
  realm: Realm,
  leader: Player,
  chosen: Pick<Union, 'name' | 'iconid' | 'joinstatus' | 'needtrophy'>,
): Union {
  const numbers = realm.shared('unions', () => ({ last: 0 }));
  const rest = { describe: '', active: 0, members: [], applications: [], records: [], chat: [], wishes: [], lastId: 0 };
  const union: Union = { unionid: 100_000 + ++numbers.last, ...chosen, ...rest };
  unions(realm).get(union.unionid, () => union);
  addMember(union, realm, leader, Office.leader);
  return union;
}

/** When the player last left a union by choice, and whether they have yet to be told that one has expelled them. */
export const departure = (player: Player) => player.part('unionLeft', () => ({ at: 0, isExpelled: false }));

/** Who would lead next: the highest in office, then the most generous, then who came first. */
const heirOf = (members: Member[]) => members.toSorted((a, b) => b.office - a.office || b.donation - a.donation).at(0);

export function removeMember(union: Union, realm: Realm, player: Player, how: 'left' | 'expelled') {
  union.members = union.members.filter(({ uid }) => uid !== player.uid);
  endWishes(realm, union, ({ uid }) => uid === player.uid);
  refreshHelp(realm, union);
  Object.assign(player.record, { unionid: 0, unionposition: 0 });
  note(union, realm, player, how);
  realm.tellChanges(player);
  const heir = heirOf(union.members);
  if (!heir) {
    union.applications = [];
    unions(realm).remove(union.unionid);
  } else if (heir.office !== Office.leader) appoint(union, realm, heir, Office.leader);
}

/** A leader who stays away for a week gives way to somebody who has not. */
export function replaceAbsentLeader(union: Union, realm: Realm) {
  const leader = heirOf(union.members);
  const heir = heirOf(union.members.filter(({ uid }) => !missedWeek(realm, realm.player(uid)!)));
  if (!leader || !heir || heir === leader) return;
  appoint(union, realm, leader, Office.member);
  appoint(union, realm, heir, Office.leader);
}

export function appoint(union: Union, realm: Realm, member: Member, office: number) {
  const player = realm.player(member.uid)!;
  note(union, realm, player, office === Office.leader ? 'crowned' : office > member.office ? 'promoted' : 'demoted');
  member.office = player.record.unionposition = office;
  realm.tellChanges(player);
}
