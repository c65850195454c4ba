import { expect, it, vi } from 'vitest';
import { eventually } from '../../../test/node/eventually';
import { clock, files, movie, skeleton, stage } from '..';

it('what plays once ends even when its file never came, whether it was started before or after that was known', async () => {
  clock.take();
  files.read = () => Promise.reject(new Error('offline'));
  await files.start();
  for (const make of [
    () => skeleton(stage, { file: 'dice/gone.sk' }),
    () => movie(stage, { atlas: 'gone.atlas', playing: false }),
  ]) {
    const one = make();
    const ended = vi.fn();
    one.on('end', ended);
    const play = () => ('has' in one ? one.play(0, false) : one.play(false));
    play();
    await eventually(() => {
      clock.advance(20);
      expect(ended).toHaveBeenCalledTimes(1);
    });
    play();
    clock.advance(20);
    expect(ended).toHaveBeenCalledTimes(2);
    one.destroy();
  }
});
