/*
 * Handles the life of unions: founding, searching, applying, running and leaving them. Commands
 * check everything that can be refused, then change the union through the registry's functions.
 * Officer commands start from `requireOfficer`, which yields both the union and the caller's own
 * membership. Residents in office act for absent people: they admit applicants after a delay and
 * make room in full unions. `departure` carries a player's last exit between commands, for the
 * waiting time and the notice of expulsion.
 */
import {
  applicationOutdated,
  Currency,
  Decision,
  JoinMode,
  Office,
  OfficeChange,
  TotemsUse,
  UnionExit,
  UnionSearch,
} from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { playerText } from '../../translation';
import { day } from '../clock';
import { type Commands, type Context, type Realm, type RedDots, refuse } from '../feature';
import { absenceOf } from '../friends/friends';
import { nameWidth } from '../player/account';
import { take } from '../player/items';
import type { Player } from '../player/player';
import { requireUnlocked } from '../player/unlocks';
import { shownCards } from '../shop/cards';
import {
  addMember,
  allUnions,
  appoint,
  createUnion,
  departure,
  infoOf,
  isFull,
  levelOf,
  membersAt,
  officeLimits,
  ownUnion,
  removeMember,
  replaceAbsentLeader,
  topLevel,
  type Union,
  unionById,
  unionOf,
} from './registry';

const { diamond } = Currency;
const foundingPrice = 200;
const renamePrice = 100;
/** How long residents in office take to answer an application. */
const answerTime = 5000;
/** How long a player who has left a union must wait before joining another. */
const restTime = 3_600_000;
/**
 * Founding a union needs this player level; joining one does not ask for it.
 */
const neededLevel = 5;
/** Glorious Gold. */
const neededRank = 6;
/** After this time, residents may expel a member of a full union. */
const longestAbsence = 30 * day;
const levels = Array.from({ length: topLevel }, (_, i) => i + 1);
/**
 * The only values accepted for the trophies that a union demands of newcomers.
 */
const trophySteps = [0, 300, 600, 1000, 1500, 2100, 3000, 4600];

function checkName(name: string, unions: Union[]) {
  // Besides the width, this refuses control and other invisible characters, which could make two
  // names look alike.
  if (nameWidth(name) < 2 || nameWidth(name) > 12 || /\p{C}/u.test(name)) refuse('公会名称长度不符');
  // The comparison is exact, so names that differ in case count as different. When renaming, the
  // union's own present name is in the list too and is refused.
  if (unions.some((union) => union.name === name)) refuse('公会名称已被使用');
  return name;
}

const requireOfficer = ({ player, realm }: Context) => {
  const union = ownUnion(realm, player);
  const own = union.members.find(({ uid }) => uid === player.uid)!;
  // Relies on office numbers rising with rank, so leaders pass as well as deputies.
  return own.office >= Office.deputy ? { union, own } : refuse('权限不足');
};

const requireUnion = (realm: Realm, id: number) => unionById(realm, id) ?? refuse('公会不存在');

/**
 * Members whose player cannot be found are dropped.
 */
const officersOf = (realm: Realm, { members }: Union) =>
  members.flatMap(({ uid, office }) => (office >= Office.deputy && realm.player(uid)) || []);

function admit(union: Union, realm: Realm, applicant: Player) {
  // Checked at the moment of admission, since the union may have filled up after the player
  // applied.
  if (isFull(union)) refuse('公会已满');
  addMember(union, realm, applicant);
}

/** Admits the applicant after a while, for unions with a resident in office. */
function answerLater(realm: Realm, { unionid }: Union, uid: number) {
  // Only ids are kept across the delay. By then the union may be gone or an officer may have
  // decided, so both are looked up afresh and the application must still be open.
  realm.after(answerTime, () => {
    const [union, applicant] = [unionById(realm, unionid), realm.player(uid)];
    if (applicant && union?.applications.includes(uid)) admit(union, realm, applicant);
  });
}

/** Gives the place of a member who has stopped coming to a newcomer. Perhaps the server was off, so the others keep theirs. */
function makeRoom(realm: Realm, { unionid }: Readonly<Union>) {
  const union = unionById(realm, unionid)!;
  const members = union.members.map(({ uid }) => realm.player(uid)!);
  // Picks the long-absent member who stands last in the list, not the one away longest, and
  // removes just that one. An undefined absence counts as 0.
  const gone = members.findLast((member) => (absenceOf(realm, member) ?? 0) >= longestAbsence);
  if (!gone) return;
  // The player learns of this from `kickout` at the next search.
  departure(gone).isExpelled = true;
  removeMember(union, realm, gone, 'expelled');
}

const hasResidentOfficer = (realm: Realm, union: Union) => officersOf(realm, union).some(({ uid }) => realm.isResident(uid));

/** After a restart, lets residents answer the applications that were open. */
export function answerApplications(realm: Realm) {
  for (const union of allUnions(realm))
    if (hasResidentOfficer(realm, union)) for (const uid of union.applications) answerLater(realm, union, uid);
}

function checkMayJoin({ player, realm }: Context) {
  requireUnlocked(player, 'unions');
  if (unionOf(realm, player)) refuse('已经加入公会');
  // With `restTime` at 3,600,000 ms, a player who left at time t may join again from t plus one
  // hour, that moment included.
  if (realm.now() < departure(player).at + restTime) refuse('刚离开公会，请稍后再试');
}

/** Whether the union has the level that the emblem needs. */
function mayUse(emblem: number, union?: Union): boolean {
  const row = DataBase.getElementById('legionphoto', emblem);
  // An emblem with `num` 0 is free to all. Without a union there is no level to compare, so
  // founders can choose only those.
  return !!row && (!row.num || (!!union && levelOf(union) >= row.num));
}

const checkSettings = (iconid: number, joinstatus: number, needtrophy: number, union?: Union) => {
  if (!mayUse(iconid, union) || !trophySteps.includes(needtrophy)) refuse('设置无效');
  // Any join mode other than open is stored as by approval, so an unknown number never opens a
  // union to everybody.
  return { iconid, joinstatus: joinstatus === JoinMode.open ? JoinMode.open : JoinMode.byApproval, needtrophy };
};

export const unionCommands: Commands = {
  UNION_INFO({ player, realm }) {
    const union = unionOf(realm, player);
    if (!union) return { unionstate: 0 };
    // Comes before `infoOf`, so that the reply already shows a change of leader.
    replaceAbsentLeader(union, realm);
    // Residents always count as online.
    const onlinemembernum = union.members.filter(({ uid }) => realm.player(uid)?.online || realm.isResident(uid)).length;
    return { unionstate: 1, unioninfo: infoOf(union, realm), onlinemembernum };
  },
  TOTEMS_INFO({ player, realm }) {
    const union = unionOf(realm, player);
    // Serves two forms. Without a union it describes founding; with one it describes the settings,
    // where `freeupdatename` is 1 until the first change of name.
    return {
      listtotems: DataBase.getTableByName('legionphoto').map(({ id }) => ({
        totemsid: id,
        ishas: mayUse(id, union) ? 1 : 0,
        isuse: union?.iconid === id ? 1 : 0,
      })),
      needdiamond: foundingPrice,
      updatediamond: renamePrice,
      freeupdatename: union && !union.renamed ? 1 : 0,
      unioninfo: union && infoOf(union, realm),
      type: union ? TotemsUse.settings : TotemsUse.founding,
      playerlevel: player.record.level,
      playerrank: neededRank,
      trophy: trophySteps,
    };
  },
  CREATE_LEGION_INFO(context, { name, iconid, joinstatus, needtrophy }) {
    const { player, realm } = context;
    checkMayJoin(context);
    if (player.record.level < neededLevel) refuse('等级不足');
    if (player.record.rank < neededRank) refuse('创建公会需要达到荣耀黄金段位');
    // No union is passed to `checkSettings`, so emblems that need a level are refused.
    const chosen = { name: checkName(name.trim(), allUnions(realm)), ...checkSettings(iconid, joinstatus, needtrophy) };
    // The price is taken after all the checks, so a refused name or emblem costs nothing.
    take(player, diamond, foundingPrice);
    const union = createUnion(realm, player, chosen);
    return { unioninfo: infoOf(union, realm) };
  },
  UNION_DETAILS({ realm }, { lid }) {
    const union = requireUnion(realm, lid);
    return {
      unioninfo: infoOf(union, realm),
      listplayer: union.members.flatMap(({ uid, office, donation }) => {
        const member = realm.player(uid);
        if (!member) return [];
        const { playername, photo, score } = member.record;
        const absence = absenceOf(realm, member);
        // An undefined absence gives state 0 and time 0. Any number, even 0, gives state 1.
        const presence = { state: absence === undefined ? 0 : 1, lastlogintime: absence ?? 0 };
        return [{ uid, playername, photo, trophy: score, unionposition: office, donation, ...presence }];
      }),
    };
  },
  SEARCH_UNION({ player, realm }, { unionname, searchtype, level, activity, membernum, type }) {
    // Searching has a side effect: each full union with a resident officer may lose a long-absent
    // member. It runs before the matching, so the freed place counts in this very search.
    for (const union of allUnions(realm)) if (isFull(union) && hasResidentOfficer(realm, union)) makeRoom(realm, union);
    const isOpen = (union: Union) => !isFull(union) && player.record.score >= union.needtrophy;
    // A `type` of 0 limits an advanced search to unions that the player could join.
    const onlyOpen = !type;
    const wanted = unionname.trim().toLowerCase();
    const matches = (union: Union) => {
      // Matches part of a name in any case, or the whole union number. Full unions and those that
      // demand more trophies are found as well.
      if (searchtype === UnionSearch.byName) return union.name.toLowerCase().includes(wanted) || String(union.unionid) === wanted;
      // Any other kind of search lists the unions open to this player, ignoring the level,
      // activity and member filters.
      if (searchtype !== UnionSearch.advanced) return isOpen(union);
      const isMatch = levelOf(union) >= level && union.active >= activity && union.members.length >= membernum;
      return isMatch && (!onlyOpen || isOpen(union));
    };
    const unions = allUnions(realm).filter(matches);
    // Only a search by name treats an empty result as a failure; the others return an empty list.
    if (searchtype === UnionSearch.byName && unions.length === 0) refuse('没有找到公会');
    // Reading the flag also clears it, so an expulsion is reported once. A search by name that
    // finds nothing stops above and leaves the flag for later.
    const left = departure(player);
    const kickout = left.isExpelled ? 1 : 0;
    left.isExpelled = false;
    return {
      kickout,
      unioninfo: unions.slice(0, 20).map((union) => infoOf(union, realm)),
      level: levels,
      playernum: levels.map(membersAt),
      activity: [0, 100, 500, 1000],
    };
  },
  UNION_APPLY(context, { lid }) {
    const { player, realm } = context;
    const union = requireUnion(realm, lid);
    checkMayJoin(context);
    if (isFull(union)) refuse('公会已满');
    if (player.record.score < union.needtrophy) refuse('奖杯不足');
    // Open unions take the player at once and keep no application.
    if (union.joinstatus === JoinMode.open) return void addMember(union, realm, player);
    // A repeated application changes nothing and is not an error. Returning here also avoids
    // starting a second timer for the resident's answer.
    if (union.applications.includes(player.uid)) return;
    union.applications.push(player.uid);
    for (const one of officersOf(realm, union)) realm.tellChanges(one);
    if (hasResidentOfficer(realm, union)) answerLater(realm, union, player.uid);
  },
  APPLY_JOIN_INFO(context) {
    const { union } = requireOfficer(context);
    return {
      applyinfolist: union.applications.flatMap((uid) => {
        const applicant = context.realm.player(uid);
        if (!applicant) return [];
        const { playername, level, rank, score, photo } = applicant.record;
        const { monthcard, monthcardbig } = shownCards(applicant);
        return [{ uid, playername, level, rank, trophy: score, photo, monthlycard: monthcard, monthlycardbig: monthcardbig }];
      }),
    };
  },
  AGREE_JOIN(context, { type, lid }) {
    const { union } = requireOfficer(context);
    const applicant = context.realm.player(lid);
    // Another officer or a resident may have decided first. That gives a status of its own instead
    // of a plain refusal.
    if (!union.applications.includes(lid) || !applicant) return { status: applicationOutdated, info: '申请已失效' };
    // Every decision except refusal admits, and `admit` still refuses if the union is full.
    if (type === Decision.refuse) union.applications = union.applications.filter((uid) => uid !== lid);
    else admit(union, context.realm, applicant);
    for (const one of officersOf(context.realm, union)) context.realm.tellChanges(one);
    return { touid: lid };
  },
  UNION_CHANGE_ANNOUNCE(context, { str }) {
    // The width is measured on the text as typed, before `playerText` converts it.
    if (nameWidth(str) > 120) refuse('公告过长');
    const desc = playerText(str);
    // The office is checked before the assignment happens, so others cannot change the text.
    requireOfficer(context).union.describe = desc;
    return { desc };
  },
  UPDATE_UNION_APPLY(context, { iconid, joinstatus, needtrophy }) {
    const { union } = requireOfficer(context);
    // The union is passed along, so its level decides which emblems are allowed.
    const chosen = checkSettings(iconid, joinstatus, needtrophy, union);
    Object.assign(union, chosen);
    return chosen;
  },
  UNION_CHANGE_NAME(context, { str }) {
    const { union } = requireOfficer(context);
    const name = checkName(str.trim(), allUnions(context.realm));
    // The first change of name is free and later ones cost 100 diamonds. This comes after
    // `checkName`, so a refused name is not paid for.
    if (union.renamed) take(context.player, diamond, renamePrice);
    Object.assign(union, { name, renamed: true });
    return { unionname: name };
  },
  UPDATE_UNION_POSITION(context, { lid, type }) {
    const { union, own } = requireOfficer(context);
    const member = union.members.find(({ uid }) => uid === lid) ?? refuse('对方不是公会成员');
    // Moves one office at a time. Any type other than demotion counts as a promotion.
    const office = member.office + (type === OfficeChange.demote ? -1 : 1);
    // The caller must stand above the member, which also rules out changing one's own office. The
    // second test stops demotion below a plain member.
    if (member.office >= own.office || office < Office.member) refuse('权限不足');
    if (office !== Office.leader) {
      // A deputy cannot appoint another deputy. As members below the caller can rise at most to
      // the caller's own office, only a leader reaches the handover further down.
      if (office === own.office) refuse('权限不足');
      if (union.members.filter((other) => other.office === office).length >= officeLimits[office]) refuse('该职务人数已满');
      appoint(union, context.realm, member, office);
      return { position: office, touid: lid };
    }
    // The old leader becomes a deputy.
    own.office = context.player.record.unionposition = Office.deputy;
    // The old leader has already stepped down in both places that store the office, the membership
    // and the player's record, so there are not two leaders when the new one is appointed.
    appoint(union, context.realm, member, office);
    return { position: office, touid: lid, wgserveruid: own.uid, wgposition: Office.deputy };
  },
  UNION_QUIT(context, { type, lid }) {
    const { player, realm } = context;
    if (type !== UnionExit.expelled) {
      removeMember(ownUnion(realm, player), realm, player, 'left');
      // Starts the waiting time that `checkMayJoin` enforces.
      departure(player).at = realm.now();
      return { type: UnionExit.left };
    }
    const { union, own } = requireOfficer(context);
    const member = union.members.find(({ uid }) => uid === lid);
    const expelled = realm.player(lid);
    // Nobody stands below themselves, so officers cannot expel themselves and have to leave
    // instead.
    if (!member || !expelled || member.office >= own.office) refuse('权限不足');
    departure(expelled).isExpelled = true;
    removeMember(union, realm, expelled, 'expelled');
    return { type: UnionExit.expelled, touid: lid };
  },
  UNION_RANK_INFO({ realm }) {
    const unions = allUnions(realm).sort((a, b) => b.active - a.active);
    // Shows the 100 most active unions. Equal activity still gives different rankings, one after
    // the other.
    return {
      unioninfo: unions.slice(0, 100).map((union, index) => ({
        unionid: union.unionid,
        unionname: union.name,
        level: levelOf(union),
        iconid: union.iconid,
        ranking: index + 1,
        activity: union.active,
        hasnum: union.members.length,
        maxnum: membersAt(levelOf(union)),
      })),
    };
  },
  UNION_TRANSACTION_RECORD: ({ player, realm }) => ({ listtransactionRecord: ownUnion(realm, player).records }),
};

/**
 * The value is the uid of the latest open application, or undefined if there is none. The office
 * is tested first because only a member of a union can hold one, which the lookup after it takes
 * for granted.
 */
export const unionDots: RedDots = {
  /** Changes with every application, so that an open list hears of it. */
  Affairs_Tip: ({ player, realm }) =>
    player.record.unionposition >= Office.deputy && realm.peek(() => unionOf(realm, player)!.applications.at(-1)),
};
