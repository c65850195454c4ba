import { expect, test } from 'vitest';
import type { Table } from '../../../../server/battle/table';
import { TestClient } from '../../../../test/node/client';
import { app, factories } from '../../../framework';
import { userInfo } from '../../../model';
import { RoyaleStanding } from '../../../protocol';
import { royaleInfo } from './info';

const minute = 60_000;

test('a player signs up, wins six battles of five minutes each, and is crowned', async () => {
  const client = new TestClient();
  const { servers, world } = client;
  servers.time += 60 * minute - (servers.time % (60 * minute));
  await client.enterHall();
  client.player.record.level = userInfo.level = 10;
  factories.get('HallFactory').dispatchAction('.scene.function.select', [4, false]);
  await client.until('ActivePanel');
  await client.pass(2000);
  for (const pop of [app.popUpManager, app.toppopUpManager]) pop.removeAll();
  await client.open('RoyaleFactory', 'RoyalePanel');
  await client.tap('报名');
  servers.time += 15 * minute;
  await client.until('RoyaleCountAlert');
  for (const pop of [app.popUpManager, app.toppopUpManager]) pop.removeAll();

  for (let round = 0; round < 6; round++) {
    await client.tap('开始匹配');
    const { uid } = client.player;
    const seated = () => world.battles.of(uid) as Table | undefined;
    for (let waited = 0; waited < 40 && !seated()?.ready; waited++) await client.pass(500);
    const table = seated()!;
    servers.time += 5 * minute;
    table.battle.sides.find(({ player }) => player.uid !== uid)!.life = 0;
    table.battle.mode.judge(table.battle);
    table.settle();
    await client.pass(3000);
    await client.tap('确定');
    await client.pass(2000);
  }
  await client.until('RoyaleResultPanel');
  expect(royaleInfo).toMatchObject({ gameover: RoyaleStanding.won, lastranking: 1, championwins: 6 });
}, 60_000);
