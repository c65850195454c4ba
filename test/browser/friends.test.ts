/*
 * Plays one battle between two friends, each at their own page. The host opens a room, the guest
 * types its code, and from then on the steps wait for what the pages show. Since the server runs
 * in this process, the test can also reach into its battle and change it.
 */
import { afterAll, test } from 'vitest';
import type { Table } from '../../server/battle/table';
import { hour } from '../../server/game/clock';
import { startServer } from '../../server/host';
import { veteran } from '../../server/testing';
import type { Game } from './game';
import { join } from './journey';

// Every hour begins with a call to the royale, which would cover what is tapped: here, the next one is an hour away.
const sinceLastCall = Date.now() % hour;
/**
 * Started at 10:25, the server's clock begins at 10:00 and runs on from there at normal speed.
 */
const server = await startServer({ port: 0, now: () => Date.now() - sinceLastCall });
afterAll(() => server.close());

const texts = { en: ['With a friend', 'Create a room'], 'zh-TW': ['與好友一起', '加入對局'] };

async function playWithFriend(name: string, lang: keyof typeof texts): Promise<Game> {
  const game = await join(server.address, { lang, storage: await veteran(server.world, name) });
  await game.tap('pvpGrid');
  for (const text of texts[lang]) await game.tap(text);
  return game;
}

test('two friends meet by a room code; one reloads the page and fights on until the other gives up', async () => {
  const [host, guest] = await Promise.all([playWithFriend('Ann', 'en'), playWithFriend('Bob', 'zh-TW')]);
  await host.waitFor('Waiting for your friend');
  // The code is picked out as the first text of exactly six digits, and the guest enters it key by
  // key.
  const code = (await host.texts()).find((text) => /^\d{6}$/.test(text))!;
  await host.save('friends 1 room');
  for (const digit of code) await guest.tap(digit);
  await guest.save('friends 2 code');
  await guest.tap('確定');

  await Promise.all([host, guest].map((game) => game.waitFor('btnBuy')));
  const uid = await host.page.evaluate(() => window.game.AppConfig.SERVERUID);
  // Keeps both players alive while a slow machine loads the page.
  for (const side of (server.world.battles.of(uid) as Table).battle.sides) side.life = 99;
  await host.summon(10);
  await guest.summon(10);
  await host.save('friends 3 battle');

  await host.page.reload();
  await host.waitForModule('PVPFactory');
  // The price of 20 shows that the reload kept the battle: `summon` waits for 30, which a battle
  // begun afresh would not show after one purchase.
  await host.summon(20);
  await host.save('friends 4 back in battle');

  await guest.tap('btnGiveUp');
  await guest.tap('確定');
  await host.waitFor('Your opponent gave up');
  await host.tap('OK');
  await host.waitUntilGone('Your opponent gave up');
  await Promise.all([host.waitFor('Battle statistics'), guest.waitFor('戰鬥統計')]);
  await host.save('friends 5 victory');
  await guest.save('friends 6 defeat');
  await Promise.all([host.tap('OK'), guest.tap('確定')]);
  for (const game of [host, guest]) {
    await game.waitUntilGone('btnBuy');
    await game.waitFor('pvpGrid');
  }
}, 600_000);
