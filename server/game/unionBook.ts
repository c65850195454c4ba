/*
 * Keeps the unions of a realm in one shared book and carries out joining, leaving, promotion, chat
 * and contributions. Membership is stored twice, in the union's member list and as `unionid` and
 * `unionposition` in the player's record; enrolling, dismissing and promoting change both sides
 * and save the player. Founding a union is an enrolment as leader, and the departure of the last
 * member takes the union out of the book. News goes out as pushes to those members who are online.
 */
import type { Fields } from '../../src/protocol';
import { day } from './counters';
import { type Realm, refuse } from './feature';
import type { Player } from './player';
import { endWishes } from './swaps';

/**
 * The order matters: `dismiss` compares these numbers to find an heir, so a higher rank needs a
 * greater one.
 */
export const Office = { member: 0, elite: 1, deputy: 2, leader: 3 } as const;

export interface Line extends Omit<Fields<'Chatinfo'>, '$typeName' | '$unknown'> {
  id: number;
}

/** A wish for copies of a die, or an offer to swap some. */
export interface Wish {
  id: number;
  uid: number;
  diceid: number;
  num: number;
  /**
   * For a wish of type 0 this is the goal that `num` counts up to. For a swap it is the number of
   * copies of each kind, and `num` stays 0.
   */
  maxnum: number;
  type: 0 | 1;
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
  members: { uid: number; office: number; donation: number }[];
  applications: number[];
  records: { title: string; translaten: string; type: number; time: number }[];
  chat: Line[];
  wishes: Wish[];
  /**
   * Chat lines and wishes draw their ids from this one counter, so a line and a wish of the same
   * union never share an id.
   */
  lastId: number;
  /** The first new name was free. */
  renamed?: boolean;
}

export const book = (realm: Realm) => realm.shared('unions', () => ({ last: 0, unions: [] as Union[] }));

/**
 * Union ids start at 100001, so the 0 that `dismiss` writes into the record matches no union.
 */
export const unionOf = (realm: Realm, { record }: Player) => book(realm).unions.find(({ unionid }) => unionid === record.unionid);

export const ownUnion = (realm: Realm, player: Player) => unionOf(realm, player) ?? refuse('尚未加入军团');

export const membersOnline = (realm: Realm, union: Union) =>
  union.members.flatMap(({ uid }) => {
    const player = realm.player(uid);
    return player?.online ? [player] : [];
  });

const membersPerLevel = 5;
/**
 * Activity 1250 gives 1 + 2 = level 3, and from 4500 on the level stays at 10. The room for
 * members grows with it, from 20 at level 1 to 65 at level 10.
 */
export const levelOf = ({ active }: Union) => Math.min(10, 1 + Math.floor(active / 500));
export const mostMembers = (union: Union) => 15 + levelOf(union) * membersPerLevel;

export const infoOf = (union: Union, realm: Realm): Fields<'UnionInfo'> => ({
  unionid: union.unionid,
  name: union.name,
  iconid: union.iconid,
  describe: union.describe,
  joinstatus: union.joinstatus,
  needtrophy: union.needtrophy,
  active: union.active,
  level: levelOf(union),
  maxlevel: 10,
  unionnum: union.unionid,
  membernum: union.members.length,
  maxmembernum: mostMembers(union),
  contribution: union.active % 500,
  maxcontribution: 500,
  trophy: union.members.reduce((sum, { uid }) => sum + (realm.player(uid)?.record.score ?? 0), 0),
});

const kept = 100;
const [notice, toOne] = [2, 3];
const [welcome, farewell] = [1, 3];

/**
 * Takes the reader first, so that the result can serve as a filter. A line of type `toOne` is
 * shown only to its sender and its addressee.
 */
export const mayRead = (uid: number) => (line: Line) => line.type !== toOne || line.senduid === uid || line.touid === uid;

/** Says something in the union's chat. */
export function speak(realm: Realm, union: Union, words: Omit<Line, 'id' | 'time'>) {
  const line: Line = { ...words, id: ++union.lastId, time: realm.now() };
  union.chat = [...union.chat, line].slice(-kept);
  for (const member of membersOnline(realm, union)) {
    if (mayRead(member.uid)(line)) member.push('UNION_CHAT_PUSH', { status: 0, chatinfo: line });
  }
}

/** The list of help has changed: everybody but the one who knows looks again. */
export function refreshHelp(realm: Realm, union: Union, knows?: Player) {
  for (const member of membersOnline(realm, union)) if (member !== knows) member.push('UNION_HELP_REFRESH', {});
}

export function removeWish(realm: Realm, union: Union, wish: Wish) {
  union.wishes = union.wishes.filter((other) => other !== wish);
  for (const member of membersOnline(realm, union)) member.push('UNION_HELP_DELETE', { status: 0, id: wish.id });
}

/** What a member does for the union today. */
export const dutyOf = (realm: Realm, player: Player) =>
  player.periodic('unionDuty', day, realm.now(), () => ({ done: [] as number[], steps: [] as number[], points: 0 }));

/**
 * The player must already be in the member list. The points count three times: for the duty of the
 * day, for the union's level, and for the member's own donation, which decides between heirs of
 * equal office.
 */
export function contribute(realm: Realm, union: Union, player: Player, points: number) {
  dutyOf(realm, player).points += points;
  union.active += points;
  union.members.find(({ uid }) => uid === player.uid)!.donation += points;
}

export function note(union: Union, realm: Realm, type: number, title: string, translaten: string) {
  union.records = [{ title, translaten, type, time: realm.now() }, ...union.records].slice(0, 50);
}

/**
 * The newcomer is in the list before the greeting is spoken, so he receives it too if he is
 * online. Room and entry conditions are not looked at here; that is up to the caller.
 */
export function enroll(union: Union, realm: Realm, player: Player, office: number = Office.member) {
  union.members.push({ uid: player.uid, office, donation: 0 });
  Object.assign(player.record, { unionid: union.unionid, unionposition: office });
  const content = `#green${player.record.playername}#end加入了军团`;
  note(union, realm, 0, '加入', content);
  speak(realm, union, { type: notice, subtype: welcome, content });
  realm.save(player);
}

export function found(realm: Realm, leader: Player, chosen: Pick<Union, 'name' | 'iconid' | 'joinstatus' | 'needtrophy'>): Union {
  const all = book(realm);
  const rest = { describe: '', active: 0, members: [], applications: [], records: [], chat: [], wishes: [], lastId: 0 };
  const union: Union = { unionid: 100_000 + ++all.last, ...chosen, ...rest };
  all.unions.push(union);
  enroll(union, realm, leader, Office.leader);
  return union;
}

/** How a player left his last union. */
export const departure = (player: Player) => player.part('unionLeft', () => ({ at: 0, isExpelled: false }));

/**
 * The player leaves the list first, so the farewell is not pushed to him and he cannot be chosen
 * as heir.
 */
export function dismiss(union: Union, realm: Realm, player: Player) {
  union.members = union.members.filter(({ uid }) => uid !== player.uid);
  endWishes(realm, union, ({ uid }) => uid === player.uid);
  Object.assign(player.record, { unionid: 0, unionposition: 0 });
  const content = `#red${player.record.playername}#end离开了军团`;
  note(union, realm, 1, '离开', content);
  speak(realm, union, { type: notice, subtype: farewell, content });
  realm.save(player);
  // Sorts a copy, because `sort` works in place. Office counts before donation: a deputy with 10
  // points comes before an elite with 500.
  const [heir] = [...union.members].sort((a, b) => b.office - a.office || b.donation - a.donation);
  if (!heir) {
    const all = book(realm);
    all.unions = all.unions.filter((other) => other !== union);
  } else if (!union.members.some(({ office }) => office === Office.leader)) promote(realm, heir, Office.leader);
}

/**
 * Changes this one member only; a leader who hands over his office keeps it until he is given
 * another by a second call.
 */
export function promote(realm: Realm, member: Union['members'][number], office: number) {
  member.office = office;
  const player = realm.player(member.uid);
  if (!player) return;
  player.record.unionposition = office;
  realm.save(player);
}
