/*
 * Counts the sources that effects start on stubbed browser audio, while the test moves the clock
 * in steps.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import { files } from './files';
import { sound } from './sound';
import { clock } from './time';

let started = 0;

class Part {
  gain = {};
  /**
   * Returns its argument because `audio` chains connections.
   */
  connect = (to: unknown) => to;
  start = () => started++;
}
class Context {
  state = 'running';
  createGain = () => new Part();
  createBufferSource = () => new Part();
  decodeAudioData = async () => ({});
}
class Player {
  canPlayType = () => '';
}

beforeAll(() => {
  const browser = { AudioContext: Context, DynamicsCompressorNode: Part, GainNode: Part, Audio: Player };
  for (const [name, part] of Object.entries(browser)) vi.stubGlobal(name, part);
  files.read = async () => new Uint8Array();
  clock.takeOver();
});

it('skips a sound that follows the same one within the given gap', async () => {
  const heard = async (url: string, gap?: number) => {
    started = 0;
    for (let time = 0; time < 600; time += 50) {
      sound.play(url, gap);
      sound.play(url, gap);
      clock.advance(50);
    }
    // Sources start in promise callbacks, which must run before the count is read.
    await new Promise((resolve) => setTimeout(resolve));
    return started;
  };
  // Twelve steps of 50 ms: a gap of 40 drops each step's second call, 120 leaves 0, 150, 300 and
  // 450.
  expect([await heard('tap.mp3'), await heard('hit.mp3', 120)]).toEqual([12, 4]);
});
