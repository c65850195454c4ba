import { beforeAll, expect, test } from 'vitest';
import { files } from '../../src/engine';
import { TestClient } from './client';

// A request that is never answered costs a picture, and nothing else.

const held = /\/(shop|task)\.atlas|fightloading1|zhaohuandh/;
let client: TestClient;

beforeAll(async () => {
  client = new TestClient();
  const { read } = files;
  files.read = (address) => (held.test(address) ? new Promise(() => {}) : read(address));
  await client.enterHall();
});

test('the pages of the hall arrive without the pictures of one of them', async () => {
  await client.tap('goldGrid');
  await client.until('ShopPanel', 15_000);
});

test('a window opens without its pictures', async () => {
  client.start('TaskFactory');
  await client.until('TaskPanel', 15_000);
  await client.closeWindows();
});

test('a chest shows what was in it', async () => {
  await client.give({ id: 1002102, num: 1 });
  await client.until('LotteryPanel', 15_000);
  await client.tap('跳过');
  await client.tap('确定');
});

test('a battle that was found is fought', async () => {
  client.start('MatchFactory');
  await client.tap('btnMatch');
  await client.until('SearchPanel');
  await client.until('btnBuy');
  expect(client.sees('SearchPanel')).toBe(false);
});
