import type { Fields } from '../../src/protocol';
import { type Realm, refuse } from './feature';
import type { Player } from './player';
import { endWishes } from './swaps';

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
  lastId: number;
}

export const book = (realm: Realm) => realm.shared('unions', () => ({ last: 0, unions: [] as Union[] }));

export const unionOf = (realm: Realm, { record }: Player) => book(realm).unions.find(({ unionid }) => unionid === record.unionid);

export const ownUnion = (realm: Realm, player: Player) => unionOf(realm, player) ?? refuse('尚未加入军团');

export const membersOnline = (realm: Realm, union: Union) =>
  union.members.flatMap(({ uid }) => {
    const player = realm.player(uid);
    return player?.online ? [player] : [];
  });

const membersPerLevel = 5;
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

export function note(union: Union, realm: Realm, type: number, title: string, translaten: string) {
  union.records = [{ title, translaten, type, time: realm.now() }, ...union.records].slice(0, 50);
}

export function enroll(union: Union, realm: Realm, player: Player, office: number = Office.member) {
  union.members.push({ uid: player.uid, office, donation: 0 });
  Object.assign(player.record, { unionid: union.unionid, unionposition: office });
  note(union, realm, 0, '加入', `#green${player.record.playername}#end加入了军团`);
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

export function dismiss(union: Union, realm: Realm, player: Player) {
  union.members = union.members.filter(({ uid }) => uid !== player.uid);
  endWishes(realm, union, ({ uid }) => uid === player.uid);
  Object.assign(player.record, { unionid: 0, unionposition: 0 });
  note(union, realm, 1, '离开', `#red${player.record.playername}#end离开了军团`);
  realm.save(player);
  const [heir] = [...union.members].sort((a, b) => b.office - a.office || b.donation - a.donation);
  if (!heir) {
    const all = book(realm);
    all.unions = all.unions.filter((other) => other !== union);
  } else if (!union.members.some(({ office }) => office === Office.leader)) promote(realm, heir, Office.leader);
}

export function promote(realm: Realm, member: Union['members'][number], office: number) {
  member.office = office;
  const player = realm.player(member.uid);
  if (!player) return;
  player.record.unionposition = office;
  realm.save(player);
}
