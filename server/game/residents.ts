/*
 * Fills the server with twelve made-up players, gives them a union, and picks one of them for a
 * wanted strength. settleResidents finds or creates their accounts and returns their uids;
 * foundUnion and residentNear then recognise them through the realm. Only a new account is
 * furnished, so what a resident has gained since then is kept.
 */
import { DataBase } from '../../src/tables';
import type { Accounts } from '../accounts';
import { collectionOf, gainDice } from './collection';
import type { Realm } from './feature';
import { socialOf } from './friends';
import type { Player } from './player';
import { bestOf, crownsOf, gainTrophies } from './progress';
import { book, enroll, found } from './unionBook';

/** People who live on this server, so that boards, friends and opponents have faces from the first day. */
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

export function settleResidents(accounts: Accounts, playerOf: (uid: number) => Player | undefined): Set<number> {
  let partner = 0;
  return new Set(
    residents.map(([name, level, trophies], index) => {
      const { account, isNew } = accounts.resident(name);
      const player = playerOf(account.uid)!;
      if (isNew) {
        Object.assign(player.record, { level, noviceguidance: '999', photo: photos()[index % photos().length].id });
        gainTrophies(player, trophies);
        // Deals the rows of the dice table out in turn: with twelve residents, rows 0, 12 and 24
        // go to the first.
        const kinds = DataBase.getTableByName('dice').filter((_, kind) => kind % residents.length === index);
        for (const { id } of kinds) gainDice(player, id, 1);
        collectionOf(player).groups[0].diceidlist = kinds.slice(0, 5).map(({ id }) => id);
        crownsOf(player).total = Math.round(trophies / 7);
        socialOf(player).phrase = index % 6;
        // Every second resident gets a co-op record with the one before: index 1 has 10 rounds,
        // index 11 has 30. Index 0 is even, so the initial partner 0 is never stored.
        if (index % 2) Object.assign(bestOf(player), { coop: 8 + 2 * index, partner });
        accounts.save(account);
      }
      partner = account.uid;
      return account.uid;
    }),
  );
}

/** A union that takes everybody, so that a newcomer finds one. */
export function foundUnion(realm: Realm) {
  if (book(realm).unions.length > 0) return;
  // The first resident leads, so the residents must be settled before this runs.
  const [leader, ...members] = realm.players().filter(({ uid }) => realm.isResident(uid));
  const union = found(realm, leader, { name: 'Half-Beat Band', iconid: 1001, joinstatus: 1, needtrophy: 0 });
  union.describe = '来了就是自己人。茶在左边，骰子在右边。';
  for (const member of members.slice(0, 5)) enroll(union, realm, member);
}

/** Somebody of about that many trophies, not always the same. */
export function residentNear(realm: Realm, trophies: number): Player {
  const near = realm
    .players()
    .filter(({ uid }) => realm.isResident(uid))
    .sort((a, b) => Math.abs(a.record.score - trophies) - Math.abs(b.record.score - trophies));
  // One of the four nearest: at their starting trophies, 1000 picks among 880, 1150, 640 and 1480.
  return near[Math.floor(realm.random() * 4)];
}
