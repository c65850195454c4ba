/*
 * Tests that a transaction stores and sends everything or nothing. A memory store logs each write
 * and can be made to fail. The first test works on bare records; the others drive a whole test
 * world, with its clock moved by hand, through timers, commands, web requests and a battle.
 */
import { expect, it } from 'vitest';
import { takeErrors } from '../test/node/errors';
import { Records } from './records';
import { memoryStore } from './store';
import { enter, fetchJson, logInAs, testWorld } from './testing';

/** A store that tells what is written, and whose disk can fill up. */
function watchedStore() {
  const store = memoryStore();
  const disk = { isFull: false, written: [] as string[][] };
  const write: typeof store.write = (changes) => {
    // Throws before the log and the store are touched, so a failed write leaves no trace in
    // either.
    if (disk.isFull) throw new Error('The disk is full');
    disk.written.push(changes.map(({ owner, name }) => `${owner} ${name}`));
    store.write(changes);
  };
  return { store: { ...store, write }, disk };
}

it('puts the very same objects back when a transaction fails half way, and sends nothing', () => {
  const { store, disk } = watchedStore();
  const records = new Records(store);
  const own = records.of<{ wishes: { num: number; gift?: number }[] }>('ann');
  const [first, second] = [{ num: 1 }, { num: 2 }];
  records.transaction(() => own.get('tree', () => ({ wishes: [first, second] })));
  const sent: string[] = [];
  const halfWay = () => {
    // Changes the list and an object in it, and adds a key, so that the rollback has to restore
    // order, old values and the missing key.
    Object.assign(own.find('tree')!.wishes.shift()!, { num: 9, gift: 1 });
    own.get('well', () => ({ wishes: [] }));
    own.remove('tree');
    records.afterCommit(() => sent.push('done'));
    throw new Error('half way');
  };
  expect(() => records.transaction(halfWay)).toThrow('half way');
  expect(own.all()).toEqual([{ wishes: [{ num: 1 }, { num: 2 }] }]);
  // indexOf compares identity, so an equal copy of the second wish would give -1.
  expect(own.find('tree')!.wishes.indexOf(second)).toBe(1);
  expect([sent, disk.written]).toEqual([[], [['ann tree']]]);
});

it('stores what a timer changes in a record that was read when the timer was set', () => {
  const { store } = watchedStore();
  const { world, pass } = testWorld({ store });
  const { realm } = world.game;
  world.records.transaction(() => {
    const held = realm.shared('pot', () => ({ gold: 0 }));
    // The callback changes the object without asking for the record again. A commit compares only
    // records that were noted, so this one must be noted anew when the timer runs.
    realm.after(1000, () => held.gold++);
  });
  pass(1000);
  expect(store.read('shared', 'pot')).toBe('{"gold":1}');
});

it('writes nothing for heartbeats and reads, and otherwise only the changed records', async () => {
  const { store, disk } = watchedStore();
  const { world, pass } = testWorld({ store });
  const { socket, uid } = await logInAs(world, 'ann');
  const look = () => {
    for (const command of ['HEART_BEAT', 'DICE_LIST', 'SHOP_INFO', 'UNION_RANK_INFO', 'NEW_TIP'] as const) socket.send(command);
    pass(40_000);
  };
  // The first look may create records, so the log is emptied after it and only the second has to
  // be silent.
  look();
  disk.written = [];
  look();
  socket.send('USER_SETTING_SOUND', { id: 3 });
  expect(disk.written).toEqual([[`${uid} record`]]);
});

it('acknowledges nothing while writes fail, and goes on when they work again', async () => {
  const { store, disk } = watchedStore();
  const { world } = testWorld({ store });
  const { socket, uid, token, record } = await logInAs(world, 'ann');
  const heard = socket.heard.length;
  disk.isFull = true;
  socket.send('ACTIVATION_CODE', { str: 'WELCOME' });
  expect(socket.heard.slice(heard)).toMatchObject([{ message: { status: 1 } }]);
  expect(await fetchJson(world, `/order?token=${token}&rechargetype=0&amount=6`)).toMatchObject({ status: 1 });
  expect(await fetchJson(world, '/Index/qorToken?account=ben&password=secret')).toMatchObject({ status: 1 });
  // One error for each of the three requests refused above.
  expect(takeErrors()).toHaveLength(3);
  expect(world.game.realm.player(uid)!.record).toMatchObject({ gold: record.gold, diamond: record.diamond });

  disk.isFull = false;
  // The same code still works, so the failed attempt has not used it up.
  socket.send('ACTIVATION_CODE', { str: 'WELCOME' });
  expect(socket.last('USER_INFO_SYN')!.intlist).toMatchObject([{ key: 'gold', value: record.gold + 5000 }, { key: 'diamond' }]);
  expect((await logInAs(world, 'ben')).record.status).toBe(0);
});

it.each([false, true])('keeps the result of a battle for both players or for neither (disk full: %s)', async (isFull) => {
  const { store, disk } = watchedStore();
  const { world, pass } = testWorld({ store });
  const players = [await logInAs(world, 'ann'), await logInAs(world, 'ben')];
  const ranked = 'type=0&state=0&groupid=0';
  // No time passes between the two requests, so no bot steps in: ann waits, ben's request seats
  // both, and the next poll tells them.
  for (const { match } of players) await match(ranked);
  const found = await Promise.all(players.map(({ match }) => match(ranked)));
  const sockets = players.map(({ uid }, seat) => enter(world, found[seat].data, uid));
  pass(500);
  for (const socket of sockets) socket.send('CROSS_PVP_START');
  pass(2000);
  // The disk fills up only now, so that log-ins and matching are stored in both cases and just the
  // result is at stake.
  Object.assign(disk, { isFull, written: [] });
  sockets[0].send('CROSS_PVP_GIVE_UP');
  // A player who enters again after the end must hear the result only if it was stored.
  const again = enter(world, found[1].data, players[1].uid, 1);
  expect([...sockets, again].map((socket) => socket.all('CROSS_PVP_RESULT').length)).toEqual(isFull ? [0, 0, 0] : [1, 1, 1]);
  // A single write has to hold both histories, since two writes could leave one player with a
  // result and the other without.
  expect(disk.written).toEqual(isFull ? [] : [expect.arrayContaining(players.map(({ uid }) => `${uid} history`))]);
  expect(takeErrors()).toHaveLength(isFull ? 1 : 0);
});
