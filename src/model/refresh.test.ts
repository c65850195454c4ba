/*
 * Checks the throttling of `refresh` on a clock moved by hand. `sock.send` is replaced, so the
 * bookkeeping of `send` and the pauses in between run for real.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clock, timers } from '../engine';
import { Factory, GraphWorker, Module } from '../framework';
import { queue } from '../framework/data';
import { commands, create } from '../protocol';
import { crownBoxList, onTick, refresh, sock } from '.';

// Longer than the longest pause of ten seconds, so a request still delayed by an earlier test
// falls due here.
beforeEach(() => {
  clock.advance(20_000);
  clock.takeOver(0);
});
afterEach(() => vi.restoreAllMocks());

test('an expired countdown asks at once, after a second and then every ten, without losing the last request', () => {
  const seconds: number[] = [];
  const start = clock.now();
  vi.spyOn(sock, 'send').mockImplementation(() => seconds.push(Math.round((clock.now() - start) / 1000)));
  for (let second = 0; second < 40; second++) {
    // Asking stops at second 13. The request delayed then still goes out at 21, when the pause
    // begun at 11 ends.
    if (second < 14) refresh('USER_CHEST_LIST');
    clock.advance(1000);
  }
  expect(seconds).toEqual([0, 1, 11, 21]);
});

test.each([100, 400, 700, 950])('a countdown that began %i ms into a second is renewed within a second of its end', (phase) => {
  clock.advance(phase);
  const end = clock.now() + 2900;
  const answer = () => {
    const left = Math.round(end - clock.now());
    // Level 2 arrives only if the question came after the end.
    sock.update2(commands.CROWN_INFO.id, create('CrownMain', left > 0 ? { unlocklevel: 1, crowncd: left } : { unlocklevel: 2 }));
  };
  vi.spyOn(sock, 'send').mockImplementation(() => timers.once(40, null, answer));
  const worker = new GraphWorker('CrownGraphWorker', undefined);
  onTick(worker, 'CROWN_INFO', () => crownBoxList.crowncd <= 0 && refresh('CROWN_INFO'));
  const module = new Factory(
    'CrownFactory',
    class extends Module {
      override readonly dataWorkers = [queue];
      override readonly graphWorkers = [worker];
    },
  );
  module.startFactory();
  answer();
  // Leaves 1100 ms after the end.
  clock.advance(4000);
  module.disposeFactory();
  expect(crownBoxList.unlocklevel).toBe(2);
});
