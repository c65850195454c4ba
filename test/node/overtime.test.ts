/*
 * Checks that windows which stay open across the evening draw, midnight or the start of a week
 * show the new state. Each test puts the clocks shortly before the moment with skipTo, opens or
 * uses a window, and lets the client's time run past it. The state before the change is checked
 * too where the test could otherwise pass without any change.
 */
import { expect, test } from 'vitest';
import { day, eveningEnd, periodOf, untilNext, week } from '../../server/game/clock';
import { bonusCounts } from '../../server/game/events/bonus';
import { clock } from '../../src/engine';
import { activityInfo } from '../../src/features/lobby/activityInfo';
import { activityPushes, send, userInfo } from '../../src/model';
import { client, reads, startInHall, tapNth, tapShade } from './hall';

// Windows that are open when a draw takes place or a new day or week begins.

startInHall();

/** Sets the clocks of client and servers to `before` milliseconds before a moment. */
function skipTo(moment: number, before = 3000): void {
  // Both clocks are set to the same value. If only one moved, client and servers would disagree
  // about the day.
  client.servers.time = moment - before;
  clock.takeOver(client.servers.time);
}

test.each([
  ['LuckyCharmFactory', 'LuckyCharmPanel', '22点开奖'],
  ['NewLuckyCharmFactory', 'NewLuckyCharmPanel', '待定'],
  ['LuckyDiceFactory', 'LuckyDicePanel', '开奖时间'],
] as const)('%s updates by itself when the evening draw takes place', async (module, panel, announced) => {
  // Takes the draw of the following day, so the moment lies ahead even if today's has passed.
  skipTo(eveningEnd(periodOf(day, client.servers.time) + 1));
  await client.open(module, panel);
  const isAnnounced = reads(announced);
  await client.pass(5000);
  expect([isAnnounced, reads(announced)]).toEqual([true, false]);
});

test('the wishes of the wishing well can be chosen again in a new week', async () => {
  const choose = async () => {
    await client.tap('幸运抽奖');
    for (let index = 0; index < 6; index++) await tapNth('PackageGrid', index, 20);
    await client.tap('确定');
    expect(client.sees('WishChoiceRewardPanel')).toBe(true);
    await tapShade();
  };
  // Ten seconds instead of three, because the first choice with its many taps has to be finished
  // before the week ends.
  skipTo(client.servers.time + untilNext(week, client.servers.time), 10_000);
  await client.open('WishFactory', 'WishPanel');
  await choose();
  await client.pass(10_000);
  await choose();
});

test('a quiz that began before midnight is finished and rewarded, and a new one follows', async () => {
  skipTo(client.servers.time + untilNext(day, client.servers.time));
  await client.open('LanternFactory', 'LanternPanel');
  await client.tap('开始答题');
  // Together with the time taken by the steps before, this crosses midnight, so all three answers
  // are given on the new day.
  await client.pass(3000);
  for (const right of ['5', '15', '7']) {
    await client.tap(right);
    await client.tap('下一题');
  }
  await client.tap('结束答题');
  await client.tap('退出');
  expect([reads('共答对：3题'), client.sees('已作答')]).toEqual([true, true]);
  // A plain number taken before the reward is collected, so the later comparison shows the gain of
  // 300.
  const { gold } = client.player.record;
  await tapNth('StepReward');
  expect(client.player.record.gold).toBe(gold + 300);
  // With 0 the clocks land exactly five minutes ahead of now.
  skipTo(client.servers.time + 5 * 60_000, 0);
  await client.pass(2500);
  expect([reads('共答对：-'), client.sees('开始答题')]).toEqual([true, true]);
});

test('a reconnection after midnight updates the list of modes and the battle button', async () => {
  const { player, world } = client;
  player.record.level = userInfo.level = 20;
  skipTo(client.servers.time + untilNext(day, client.servers.time));
  // A count other than 0 on the server makes the reset visible: 7 before midnight, 0 after it.
  bonusCounts({ player, realm: world.game.realm })[activityPushes.showActivity!.id] = 7;
  await client.sentBy(() => send('ACTIVITY_PUSH'));
  client.turnTo(4);
  await client.until('ActivePanel');
  // Just before midnight the remaining time is a few seconds, so the first value is false. Just
  // after it nearly a whole day remains, and it turns true.
  const shown = () => [activityInfo.worldremainingtime > day / 2, activityPushes.showActivity?.num];
  expect(shown()).toEqual([false, 7]);
  // The line is cut before midnight and the 4000 below pass without it, so the new values can only
  // come with the reconnection.
  client.cut();
  await client.pass(4000);
  await client.tap('重新连接');
  await client.pass(1000);
  expect(shown()).toEqual([true, 0]);
});
