import { expect, test } from 'vitest';
import { day, eveningEnds, periodOf } from '../../server/game/clock';
import { clock } from '../../src/engine';
import { client, reads, startInHall } from './booths';

// What a player has open while its time comes.

startInHall();

/** Both sides' clocks go on to so many milliseconds before a moment. */
function skipTo(moment: number, before = 3000): void {
  client.servers.time = moment - before;
  clock.take(client.servers.time);
}

test.each([
  ['LuckyCharmFactory', 'LuckyCharmPanel', '22点开奖'],
  ['NewLuckyCharmFactory', 'NewLuckyCharmPanel', '待定'],
  ['LuckyDiceFactory', 'LuckyDicePanel', '开奖时间'],
] as const)('%s shows the draw of the evening to whoever waits for it', async (module, panel, announced) => {
  skipTo(eveningEnds(periodOf(day, client.servers.time) + 1));
  await client.open(module, panel);
  const isAnnounced = reads(announced);
  await client.pass(5000);
  expect([isAnnounced, reads(announced)]).toEqual([true, false]);
});
