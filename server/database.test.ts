/*
 * Checks how a data folder opens, working on real files in a temporary folder rather than a mocked
 * store. The cases cover importing old account files, carrying on with progress stored in an
 * earlier shape, and refusing damaged or unusable folders. The helpers write given files into a
 * fresh folder, or build a filled database and return its bytes, which a case can corrupt before
 * handing them to `openDatabase` again.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, it } from 'vitest';
import { ironChest } from '../content/tables/itemIds';
import { temporaryFolder } from '../test/temporaryFolder';
import { openDatabase } from './database';
import { periodOf, week } from './game/clock';
import { styleOf } from './game/dice/looks';
import { scoreOf, totalOf } from './game/modes/contest';
import { newRecord } from './game/player/account';
import { Feat } from './game/player/feats';
import { ownedOf } from './game/player/items';
import { allUnions, unionOf } from './game/union/registry';
import { logInAs, testWorld } from './testing';

/**
 * Keys are paths relative to the new folder. The recursive mkdir creates `accounts/` for the first
 * account file and accepts that it exists for the second.
 */
function folderWith(files: Record<string, string | Buffer>) {
  const folder = temporaryFolder();
  for (const [name, content] of Object.entries(files)) {
    mkdirSync(dirname(join(folder, name)), { recursive: true });
    writeFileSync(join(folder, name), content);
  }
  return folder;
}

it('imports accounts, unions, scores and battlefields from old files, and only once', () => {
  const { world, clock } = testWorld();
  const [union] = allUnions(world.game.realm);
  const wins = { name: 'wins', period: week, residentScore: () => 0 };
  const season = { number: periodOf(week, clock.now), scores: { 10014: 9, 10001: 4 } };
  const record = { ...newRecord('Annie', false), gold: 777, unionid: union.unionid };
  const file = (uid: number, name: string, game: object) =>
    JSON.stringify({ uid, name, salt: '', password: '', token: '', game });
  // The file named `*` carries records of the whole realm, and no player may come of it, as the
  // check for 10013 shows.
  const folder = folderWith({
    'accounts/10013.json': file(10013, '*', { unions: { last: 1, unions: [union] }, 'contest wins': season }),
    'accounts/10014.json': file(10014, 'ann', { record, owned: { skins: [1001, 2, 1003] }, style: { skin: 1003 } }),
  });
  // The first pass imports gold 777 and raises it to 778. A second import would bring back 777, so
  // finding 778 proves that the old files were not read again.
  for (const gold of [777, 778]) {
    const store = openDatabase(folder);
    const { world } = testWorld({ store });
    const { realm } = world.game;
    const ann = realm.player(10014)!;
    expect([ann.record.playername, ann.record.gold, unionOf(realm, ann)?.name]).toEqual(['Annie', gold, union.name]);
    // 9 is Ann's own score; 13 adds the 4 of 10001, who has no account file here.
    expect([scoreOf(realm, wins, ann), totalOf(realm, wins)]).toEqual([9, 13]);
    expect([ownedOf(ann, 'skins'), styleOf(ann).skin]).toEqual([[2, 6], 6]);
    expect(realm.player(10013)).toBeUndefined();
    world.records.transaction(() => ann.record.gold++);
    // The database is locked exclusively, so the next pass could not open the folder without this.
    store.close();
  }
});

it('continues progress that an earlier version stored, by the current rules', async () => {
  const { world } = testWorld();
  const { uid, token, socket } = await logInAs(world, 'ann');
  const ann = world.game.player(uid)!;
  const begun = {
    best: { coop: 60, partner: 0 },
    advertSteps: { turns: 4, done: [0] },
    underground: { target: { id: ironChest, num: 4 }, cards: Array(9).fill(null), floor: 0 },
  };
  for (const [name, record] of Object.entries(begun))
    Object.assign(
      ann.part(name, () => ({})),
      record,
    );
  ann.record.diamond = 10_000;
  socket.send('USER_LOGIN', { token });
  world.game.finish(uid, { fighttype: 1, keys: 1, rounds: 7, standings: [] } as never);
  for (const command of ['HONOR_LIST', 'ADVERTISE_CHEST_LIST'] as const) socket.send(command);
  // The stored 60 plus the 7 rounds of the battle just finished.
  expect(socket.last('HONOR_LIST')!.honorlist.find(({ id }) => id === Feat.coop)!.hasnum).toBe(67);
  expect(socket.last('ADVERTISE_CHEST_LIST')!.issuetask.map(({ status }) => status)).toEqual([2, 1, 0, 0, 0]);
  for (let id = 0; !socket.last('UNDERGROUND_DRAW_GRID')?.isfinalreward; id++) socket.send('UNDERGROUND_DRAW_GRID', { id });
  // The stored target says 4, yet 6 are paid out.
  expect(socket.last('UNDERGROUND_DRAW_GRID')!.rewardlist).toMatchObject([{ id: ironChest, num: 6 }]);
});

function database() {
  const folder = folderWith({});
  const store = openDatabase(folder);
  const text = JSON.stringify({ salt: 'x'.repeat(200) });
  // Some 211 bytes of JSON in each of 200 records make over 42,000 bytes, so overwriting 20,000 to
  // 30,000 hits pages in use.
  store.write(Array.from({ length: 200 }, (_, index) => ({ owner: 'ann', name: `${index}`, text })));
  store.close();
  return readFileSync(join(folder, 'game.db'));
}

function withDamagedRecord() {
  const bytes = database();
  // SQLite stores the columns of a row back to back, and the brace tells the row from its index
  // entry. The flipped bit turns the quote after the brace into `#`: the pages stay sound, so only
  // the JSON check can notice.
  bytes[bytes.indexOf('ann77{') + 'ann77{'.length] ^= 1;
  return bytes;
}

it.each([
  ['a file that is no database', 'game.db', () => 'Shopping list: dice, more dice. '.repeat(50)],
  ['a database with overwritten pages', 'game.db', () => database().fill(7, 20_000, 30_000)],
  ['one damaged byte in a record', 'game.db', withDamagedRecord, 'The record "77" of "ann" in '],
  ['half of an old account', 'accounts/10014.json', () => '{"uid":10014,"na'],
])('reports %s and leaves the file untouched', (_, name, content, record = '') => {
  const bytes = Buffer.from(content());
  const folder = folderWith({ [name]: bytes });
  expect(() => openDatabase(folder)).toThrow(`${record}${join(folder, name)} is damaged`);
  expect(readFileSync(join(folder, name)).equals(bytes)).toBe(true);
});

it('reports a data folder that cannot be created', () => {
  // A plain file stands where a parent folder is needed, so even a recursive mkdir fails.
  const folder = join(folderWith({ file: '' }), 'file', 'data');
  expect(() => openDatabase(folder)).toThrow(`The folder ${folder} cannot be written.`);
});
