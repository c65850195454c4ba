/*
 * Fills the realm with simulated players and their first unions, and picks one of them when
 * somebody of a given strength is wanted. Residents are admitted first, since the unions are made
 * up of them. Both steps can be repeated on stored data: a resident gets a starting history only
 * when the account is new, and unions are founded only while there are none.
 */
import { DataBase } from '../../../src/tables';
import type { Account, Accounts } from '../../accounts';
import { collectionOf, gainDice } from '../dice/collection';
import type { Realm } from '../feature';
import type { Player } from '../player/player';
import { historyOf } from '../player/profile';
import { bestOf, crownsOf, gainTrophies } from '../player/progress';
import { addMember, allUnions, contribute, createUnion } from '../union/registry';
import { socialOf } from './friends';

/** The server's simulated players, so that there are rankings, friends and opponents from the first day. */
const residents: [name: string, level: number, trophies: number][] = [
  ['SirMochi', 3, 120],
  ['LateBreeze', 4, 260],
  ['HalfCookie', 5, 420],
  ['NapCat', 6, 640],
  ['SeventhDie', 7, 880],
  ['CloudPost', 9, 1150],
  ['GeneralBear', 11, 1480],
  ['LemonDrop', 13, 1900],
  ['MoonOff', 16, 2450],
  ['PaperJet', 19, 3100],
  ['KingsSpoon', 23, 4200],
  ['MrThunder', 28, 5800],
];

const photos = () => DataBase.getTableByName('photo');

export function admitResidents(accounts: Accounts, admit: (account: Account) => Player): Set<number> {
  let partner = 0;
  return new Set(
    residents.map(([name, level, trophies], index) => {
      // Existing accounts are admitted too, but what they have reached since is not overwritten.
      const { account, isNew } = accounts.resident(name);
      const player = admit(account);
      if (isNew) {
        // The guidance value makes the state in guide.ts start as rewarded. Photos repeat once the
        // table is used up.
        Object.assign(player.record, { level, noviceguidance: '999', photo: photos()[index % photos().length].id });
        gainTrophies(player, trophies);
        // The dice are dealt out in turn like cards: rows 0, 12 and 24 go to the first resident,
        // so no two residents start with the same die.
        const kinds = DataBase.getTableByName('dice').filter((_, kind) => kind % residents.length === index);
        for (const { id } of kinds) gainDice(player, id, 1);
        collectionOf(player).groups[0].diceidlist = kinds.slice(0, 5).map(({ id }) => id);
        crownsOf(player).total = Math.round(trophies / 7);
        // For example, 1150 trophies at index 5 give 20 + 96 = 116 battles and 52 wins. The share
        // of wins runs from 45 to 57 percent, so wins stay below battles.
        const battles = 20 + Math.round(trophies / 12);
        Object.assign(historyOf(player), {
          battles,
          longest: 3 + index,
          wins: Math.round(battles * (0.45 + (index % 5) * 0.03)),
        });
        socialOf(player).phrase = index % 6;
        // Residents at odd places get a co-op record with the one before them. The first has index
        // 0, so the initial partner of 0 is not stored.
        if (index % 2) Object.assign(bestOf(player), { coop: 8 + 2 * index, partner });
      }
      // This is outside the check for new accounts, so that a new resident after an existing one
      // still gets the right partner.
      partner = account.uid;
      return account.uid;
    }),
  );
}

/** The first union admits everybody, so that newcomers find one; the second takes applications. */
const unions = [
  { name: 'Half-Beat Band', iconid: 1001, joinstatus: 1, describe: '来了就是自己人。茶在左边，骰子在右边。' },
  { name: 'Tea Thieves', iconid: 1003, joinstatus: 0, describe: '我们只偷茶，不偷奖杯。' },
] as const;

export function createFirstUnions(realm: Realm) {
  if (allUnions(realm).length > 0) return;
  const people = realm.residents();
  // Rounding up leaves nobody out: 12 residents make 6 and 6, 13 would make 7 and 6.
  const size = Math.ceil(people.length / unions.length);
  unions.forEach(({ describe, ...chosen }, i) => {
    // The first of each slice founds the union, and the others join before anybody contributes. A
    // member at level 9 then adds 63.
    const [leader, ...members] = people.slice(i * size, (i + 1) * size);
    const union = createUnion(realm, leader, { ...chosen, needtrophy: 0 });
    union.describe = describe;
    for (const member of members) addMember(union, realm, member);
    for (const member of [leader, ...members]) contribute(union, member, 7 * member.record.level);
  });
}

/** A random resident with about that many trophies. */
export function residentNear(realm: Realm, trophies: number, except: readonly number[] = []): Player {
  // The filter makes a new array, so sorting does not disturb the realm's own list.
  const near = realm
    .residents()
    .filter(({ uid }) => !except.includes(uid))
    .sort((a, b) => Math.abs(a.record.score - trophies) - Math.abs(b.record.score - trophies));
  // One of the four closest is drawn, so at least four must be left after the exceptions. With the
  // starting trophies, a target of 1000 chooses among 880, 1150, 640 and 1480.
  return near[Math.floor(realm.random() * 4)];
}
