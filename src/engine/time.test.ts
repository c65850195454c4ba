/*
 * Runs the logical clock in both of its modes: taken over, where exactly the given time passes,
 * and following a screen, where time moves in whole frames or jumps after a sleep. Clock and
 * timers are shared module state, so each test starts from a reset.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { clock, timers } from './time';

let log: string[];
const note = (text: string) => log.push(`${Math.round(clock.now())} ${text}`);

beforeEach(() => {
  clock.reset();
  clock.takeOver();
  log = [];
});

describe('timers', () => {
  it('run in time order between frames, and setting one again replaces it', () => {
    const owner = {};
    const second = () => note('loop');
    // Timers are keyed by owner and method, so the next call with the same pair replaces this one
    // despite its other delay and text.
    timers.once(250, owner, note, 'replaced');
    timers.once(50, owner, note, 'once');
    timers.loop(40, owner, second);
    clock.advance(100);
    expect(log).toEqual(['40 loop', '50 once', '80 loop']);
    timers.clear(owner);
    clock.advance(1000);
    expect(log).toHaveLength(3);
  });

  it('run 60 frames a second, however the time is split up', () => {
    let frames = 0;
    let thirds = 0;
    timers.everyFrame(null, () => frames++);
    timers.loopFrames(3, null, () => thirds++);
    // 700 ms in steps shorter than a frame, then 300, make one second: 60 frames, and 20 rounds of
    // every third.
    for (let i = 0; i < 100; i++) clock.advance(7);
    clock.advance(300);
    expect([frames, thirds]).toEqual([60, 20]);
  });

  it('respect delays longer than a browser can count', () => {
    let fired = 0;
    // A browser keeps such delays in 32 bits and would fire at once; here the due time is only
    // compared with the logical clock.
    timers.once(2 ** 31 + 5000, null, () => fired++);
    clock.advance(1000);
    expect(fired).toBe(0);
  });

  it('run a postponed call once at the end of the frame, with the newest arguments', () => {
    const owner = { method: (text: string) => note(text) };
    timers.everyFrame(owner, () => {
      timers.atFrameEnd(owner, owner.method, 'old');
      timers.atFrameEnd(owner, owner.method, 'new');
      note('frame');
    });
    clock.advance(17);
    expect(log).toEqual(['17 frame', '17 new']);
  });

  it('stop when their owner is destroyed or a callback clears them', () => {
    const node = { destroyed: false };
    const other = {};
    timers.loop(10, node, () => note('gone'));
    timers.everyFrame(node, () => note('gone'));
    timers.once(5, other, () => {
      timers.clear(other);
      // Both repeating timers are first due after 5 ms, so they find their owner destroyed before
      // any call.
      node.destroyed = true;
    });
    timers.once(5, other, () => note('cleared'));
    clock.advance(100);
    expect(log).toEqual([]);
  });
});

describe('real time', () => {
  // Needed because the hook above has taken the clock over.
  const real = () => {
    clock.reset();
    clock.release();
  };

  it('runs one frame per render on an unsteady 60 Hz screen, and two on a 30 Hz screen', () => {
    real();
    const steps = (gaps: number[]) =>
      gaps.map((gap) => {
        const before = clock.frames();
        clock.advance(gap);
        return clock.frames() - before;
      });
    expect(steps([16, 18, 15, 19, 16, 17, 14, 18])).toEqual([1, 1, 1, 1, 1, 1, 1, 1]);
    expect(steps([33, 34, 33])).toEqual([2, 2, 2]);
    // 50 ms in six renders make three frames: about every second render is too early for one and
    // runs none.
    expect(steps([8, 8, 9, 8, 8, 9]).reduce((a, b) => a + b)).toBe(3);
  });

  it('catches up an hour of sleep in one frame', () => {
    real();
    const ran: Record<string, number> = {};
    const count = (name: string) => {
      ran[name] = (ran[name] ?? 0) + 1;
    };
    const alarm = () => count('false alarm');
    timers.loop(1000, null, () => {
      count('loop');
      // A timer set now must not count the time slept.
      timers.once(3000, null, alarm);
    });
    timers.once(1_800_000, null, () => count('once'));
    timers.everyFrame(null, () => count('frame'));
    clock.advance(3_600_000);
    // The loop missed thousands of rounds but runs once, and its alarm is due 3000 ms after
    // waking.
    expect(ran).toEqual({ loop: 1, once: 1, frame: 1 });
    clock.advance(17);
    expect(ran.frame).toBe(2);
    // A precision of -2 tolerates just under 50 ms, since time stops on a frame and not at the
    // exact sum.
    expect(clock.now()).toBeCloseTo(3_600_017, -2);
  });
});
