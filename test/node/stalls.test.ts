/*
 * Runs a client while some of its files do not arrive, and checks that windows, chests and battles
 * still open. Reads whose address matches `held` all get one shared promise, which stays pending
 * until `breakOff` rejects it. The tests share the client, `held` and `breakOff`, and the first
 * test changes what is held for those after it.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { findAll } from '../../src/dev';
import { files, type Picture } from '../../src/engine';
import { factories } from '../../src/framework';
import { runState } from '../../src/model';
import { TestClient } from './client';

// If a file never arrives, only its picture is missing; everything else works.

let held = /\/(shop|task)\.atlas|fightloading1|zhaohuandh/;
/**
 * Does nothing until `beforeAll` has made the shared promise and put its rejection here.
 */
let breakOff = () => {};
let client: TestClient;

beforeAll(async () => {
  client = new TestClient();
  const { read } = files;
  const broken = new Promise<never>((_, reject) => {
    breakOff = () => reject(new Error('stalled'));
  });
  // The original `read` was taken out first, so that other files still load through it. The
  // replacement must be in place before the client enters the hall and starts reading.
  files.read = (address) => (held.test(address) ? broken : read(address));
  await client.enterHall();
});

test('hall pages open without their missing pictures, which appear once they can be loaded', async () => {
  await client.tap('goldGrid');
  await client.until('ShopPanel', 15_000);
  // Pictures outside `shop/` are ignored, since others may be missing for reasons of their own.
  const hasPictures = () => (findAll('Picture') as Picture[]).every(({ src, ready }) => ready || !src.startsWith('shop/'));
  expect(hasPictures()).toBe(false);
  // The shop files must be released before the rejection; otherwise a new attempt to load them
  // would be held again.
  held = /\/task\.atlas|fightloading1|zhaohuandh/;
  breakOff();
  await client.pass(4000);
  expect(hasPictures()).toBe(true);
});

test('a window opens even if its pictures stall', async () => {
  client.start('TaskFactory');
  await client.until('TaskPanel', 15_000);
  await client.closeWindows();
});

test('a chest shows its content even if its animation stalls', async () => {
  await client.give({ id: 1002102, num: 1 });
  await client.until('LotteryPanel', 15_000);
  await client.tap('跳过');
  await client.tap('确定');
});

test('a found battle starts even if its loading picture stalls', async () => {
  client.start('MatchFactory');
  await client.tap('btnMatch');
  await client.until('btnBuy');
  expect(client.sees('SearchPanel')).toBe(false);
  await client.leaveBattle();
});

test('a battle whose loading screen never arrives leads back to the hall', async () => {
  const screen = factories.get('LoadingFightFactory');
  screen.clearFactory();
  let giveUp = () => {};
  const hanging = new Promise<void>((resolve) => {
    giveUp = resolve;
  });
  // The cast is needed because the factory's type does not offer `fetch` to callers.
  const fetch = vi.spyOn(screen as unknown as { fetch(): Promise<void> }, 'fetch').mockReturnValue(hanging);
  client.start('MatchFactory');
  await client.tap('btnMatch');
  // Waits for the battle to be found, which is when the loading screen is needed and the search
  // window is still open.
  while (!runState.fight_state) await client.pass(100);
  expect(client.sees('SearchPanel')).toBe(true);
  await client.pass(12_000);
  expect([client.sees('SearchPanel'), runState.fight_state]).toEqual([false, false]);
  // The real `fetch` is put back before the hanging promise resolves, so whatever continues then,
  // and later loads, use the real one.
  fetch.mockRestore();
  giveUp();
  await client.pass(100);
});
