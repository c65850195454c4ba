/*
 * Checks that an animation without its sheet still ends, and that sampled Bézier points match
 * fixed values. The first test drives the clock itself, so playing time moves on when it calls
 * advance.
 */
import { expect, it, vi } from 'vitest';
import { eventually } from '../../../test/node/eventually';
import { clock, createBezierPoints, files, movie, skeleton, stage } from '..';

it('ends an animation that plays once even if its file cannot be loaded', async () => {
  clock.takeOver();
  files.read = () => Promise.reject(new Error('offline'));
  await files.loadIndex();
  for (const make of [
    () => skeleton(stage, { file: 'dice/gone.sk' }),
    () => movie(stage, { atlas: 'gone.atlas', playing: false }),
  ]) {
    const one = make();
    const ended = vi.fn();
    one.on('end', ended);
    // Skeleton, told apart by its has method, takes a clip before the loop flag.
    const play = () => ('has' in one ? one.play(0, false) : one.play(false));
    play();
    await eventually(() => {
      clock.advance(20);
      expect(ended).toHaveBeenCalledTimes(1);
    });
    // The sheet is known to be broken by now, so this play ends with the frame and one advance is
    // enough.
    play();
    clock.advance(20);
    expect(ended).toHaveBeenCalledTimes(2);
    one.destroy();
  }
});

it.each([
  [
    [
      { x: 0, y: 4 },
      { x: 8, y: 4 },
    ],
    [0, 2, 4, 6],
    [4, 4, 4, 4],
  ],
  [
    [
      { x: 0, y: 0 },
      { x: 16, y: 0 },
      { x: 16, y: 16 },
    ],
    [0, 7, 12, 15],
    [0, 1, 4, 9],
  ],
  [
    [
      { x: 0, y: 0 },
      { x: 0, y: 64 },
      { x: 64, y: 64 },
      { x: 64, y: 0 },
    ],
    [0, 10, 32, 54],
    [0, 36, 48, 36],
  ],
])('computes Bézier curves with two, three or four anchors', (anchors, xs, ys) => {
  // The points lie at 0, 1/4, 1/2 and 3/4 of the curve, so the last anchor is left out.
  const points = createBezierPoints(anchors, 4);
  expect([points.map(({ x }) => x), points.map(({ y }) => y)]).toEqual([xs, ys]);
});
