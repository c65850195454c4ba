/*
 * Plays the royale mode from sign-up to result through a test client, with the server's clock and
 * battles within reach of the test. The shared setup leaves a player signed up for a fresh hour;
 * each test then moves the clock 15 minutes on, which brings the call to the game, and taps its
 * way into a battle. One test forces six wins on the server's battle table, the other checks how
 * the call looks outside the royale page and which battle it leads to.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Table } from '../../../../server/battle/table';
import { TestClient } from '../../../../test/node/client';
import { app, factories } from '../../../framework';
import { userInfo } from '../../../model';
import { FightTypeEnum, RoyaleStanding } from '../../../protocol';
import { royaleInfo } from './info';

const minute = 60_000;
const client = new TestClient();
const { servers, world } = client;

const closeWindows = () => {
  for (const pop of [app.popUpManager, app.toppopUpManager]) pop.removeAll();
};
const backToList = () => {
  factories.get('RoyaleFactory').disposeFactory();
  factories.get('SceneFactory').dispatchAction('.back.to.active');
};

/** The player has signed up for the royale of a new hour. */
beforeEach(async () => {
  // The remainder is the time since the last full hour: at 20 past, 40 minutes are added, and
  // exactly on the hour a whole 60, so the clock lands on a later hour each time.
  servers.time += 60 * minute - (servers.time % (60 * minute));
  if (!factories.get('HallFactory').isStart) await client.enterHall();
  // The client compares its own userInfo.level with the sign-up level before it sends the request,
  // so the model needs the level as well as the player's record.
  client.player.record.level = userInfo.level = 10;
  client.turnTo(4);
  await client.until('ActivePanel');
  await client.pass(2000);
  closeWindows();
  backToList();
  await client.open('RoyaleFactory', 'RoyalePanel');
  await client.tap('报名');
});

test('a player signs up, wins six battles of five minutes each, and is crowned', async () => {
  servers.time += 15 * minute;
  await client.until('RoyaleCountAlert');
  closeWindows();

  for (let round = 0; round < 6; round++) {
    await client.tap('开始匹配');
    // A player who is already searching is not called, although each log-in sends a call.
    if (round === 0) await client.loseAnswers(() => {});
    expect(client.sees('RoyaleCountAlert')).toBe(false);
    const { uid } = client.player;
    const seated = () => world.battles.of(uid) as Table | undefined;
    // Polls for at most 40 steps of 500, 20,000 in all; if there is still no table, the lines
    // below throw.
    for (let waited = 0; waited < 40 && !seated()?.ready; waited++) await client.pass(500);
    const table = seated()!;
    servers.time += 5 * minute;
    // The life has to be 0 before the mode judges the battle, and the results are handed out only
    // after that.
    table.battle.sides.find(({ player }) => player.uid !== uid)!.life = 0;
    table.battle.mode.judge(table.battle);
    table.handOutResults();
    await client.pass(3000);
    await client.tap('确定');
    await client.pass(2000);
  }
  await client.until('RoyaleResultPanel');
  expect(royaleInfo).toMatchObject({ gameover: RoyaleStanding.won, lastranking: 1, championwins: 6 });
}, 60_000);

test('the call to a royale appears on every page, and following it ends the search for another battle', async () => {
  backToList();
  client.turnTo(3);
  await client.pass(1000);
  servers.time += 15 * minute;
  await client.until('万人吃鸡已经开始，赶紧去匹配吧！');
  expect(client.sees('RoyaleCountAlert')).toBe(false);
  client.start('MatchFactory', FightTypeEnum.PVP_FIGHT);
  await client.tap('btnMatch');
  client.turnTo(4);
  await client.tap('立即匹配');
  const seated = () => world.battles.of(client.player.uid);
  for (let waited = 0; waited < 40 && !seated(); waited++) await client.pass(500);
  expect(seated()!.fighttype).toBe(FightTypeEnum.ROYALE_FIGHT);
  await client.leaveBattle();
}, 60_000);
