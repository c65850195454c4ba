/*
 * Turns scores into samples: one channel for an effect, two for a looping track. The notes of each
 * line are rendered, placed in time and added into a shared stereo buffer, which the reverb and
 * the levelling then change in place. Levelling has to come last, because it measures the loudness
 * of what the earlier steps have left. A track's buffer is a ring whose end flows into its start,
 * while an effect gets spare seconds for its tail and is trimmed afterwards.
 */
import { type Effect, type Line, readNotes, type Track } from '../../content/sound/score';
import { RATE, renderNote, type VoiceName } from '../../content/sound/voices';

export type Stereo = [left: Float32Array, right: Float32Array];

/**
 * Notes whose lengths agree to the millisecond share one rendering. The same array is handed out
 * again and again, so callers may only read it; `add` scales while it copies.
 */
const rendered = new Map<string, Float32Array>();
function note(voice: VoiceName, pitch: number, seconds: number, glide: number): Float32Array {
  const key = `${voice} ${pitch} ${seconds.toFixed(3)} ${glide}`;
  const known = rendered.get(key) ?? renderNote(voice, pitch, seconds, glide);
  rendered.set(key, known);
  return known;
}

/** Notes that ring past the end of a loop go on at its start. */
function add(into: Stereo, sound: Float32Array, at: number, gain: number, pan: number) {
  const length = into[0].length;
  // `pan` runs from -1 (left) to 1 (right). The squares of both gains always sum to twice `gain`
  // squared, so a sound keeps its power wherever it stands: with gain 1, pan 0 gives 1 and 1, pan
  // 1 gives 0 and 1.41.
  const left = gain * Math.cos(((pan + 1) * Math.PI) / 4) * Math.SQRT2;
  const right = gain * Math.sin(((pan + 1) * Math.PI) / 4) * Math.SQRT2;
  for (let i = 0, place = at % length; i < sound.length; i++, place = place + 1 === length ? 0 : place + 1) {
    into[0][place] += sound[i] * left;
    into[1][place] += sound[i] * right;
  }
}

/**
 * `secondsAt` turns the time unit of the score into seconds: effects already count in seconds,
 * tracks in beats with swing.
 */
function perform(into: Stereo, line: Line, secondsAt: (time: number) => number, step: number, transpose = 0) {
  const { voice, gain = 1, pan = 0, glide = 0, from = 0, ring } = line;
  for (const { at, steps, pitch, accent } of readNotes(line.notes).notes) {
    const start = secondsAt(from + at * step);
    // `ring` replaces the written length, so notes may sound on over the ones that follow. The end
    // goes through `secondsAt` too, so swing also changes the length of a note.
    const end = secondsAt(from + (at + (ring ?? steps)) * step);
    const sound = note(voice, pitch + transpose, end - start, glide);
    add(into, sound, Math.round(start * RATE), gain * (accent ? 1 : 0.8), pan);
  }
}

/** A small room: eight crossed delays; each ear hears four. The end of a loop runs first, so that it rings on at the start. */
function reverberate([left, right]: Stereo, amount: number, loop: boolean) {
  if (!amount) return;
  // Lengths in samples. They are primes, so the echoes of different delays seldom coincide and no
  // single tone stands out.
  const delays = [1117, 1277, 1423, 1613, 1789, 1951, 2137, 2371].map((length) => ({
    line: new Float32Array(length),
    place: 0,
    damped: 0,
  }));
  const length = left.length;
  // Negative `i` is the warm-up of a loop: it fills the delays from the end of the round and
  // writes nothing. A loop of 5 seconds starts at -3 seconds and so reads from second 2 on; one
  // shorter than 3 seconds runs through once in full.
  for (let i = loop ? Math.max(0, length - 3 * RATE) - length : 0; i < length; i++) {
    const source = i < 0 ? i + length : i;
    const input = (left[source] + right[source]) * 0.25;
    let sum = 0;
    const ears = [0, 0];
    delays.forEach((delay, d) => {
      // A low-pass filter: each trip through a delay loses some treble, as it would at a wall.
      delay.damped += (delay.line[delay.place] - delay.damped) * 0.55;
      sum += delay.damped;
      ears[d % 2] += delay.damped;
    });
    for (const delay of delays) {
      // Needs the complete `sum`, hence the second loop. Taking a quarter of the sum from each of
      // the eight mixes them without changing their total energy; the factor 0.84 alone makes the
      // room fade.
      delay.line[delay.place] = input + (delay.damped - sum / 4) * 0.84;
      delay.place = delay.place + 1 === delay.line.length ? 0 : delay.place + 1;
    }
    if (i >= 0) {
      left[i] += ears[0] * amount;
      right[i] += ears[1] * amount;
    }
  }
}

/** Loudness as heard: bass counts less, silence does not count. */
export function loudness(channels: Float32Array[]): number {
  const blocks: number[] = [];
  const size = Math.round(RATE * 0.05);
  for (let start = 0; start < channels[0].length; start += size) {
    let power = 0;
    for (const channel of channels) {
      let low = 0;
      for (let i = start; i < Math.min(start + size, channel.length); i++) {
        // `low` follows the bass, and only what differs from it counts towards the power.
        low += (channel[i] - low) * 0.03;
        power += (channel[i] - low) ** 2;
      }
    }
    blocks.push(power / channels.length / size);
  }
  // Blocks with less than a thirtieth of the loudest block's power, about 15 dB below it, are left
  // out, so pauses do not make a sound seem quieter. At least one block must hold sound: pure
  // silence passes no block, and the result is NaN.
  const gate = Math.max(...blocks) / 30;
  const heard = blocks.filter((block) => block > gate);
  return Math.sqrt(heard.reduce((sum, block) => sum + block, 0) / heard.length);
}

/** Brings the sound to one loudness; peaks bend softly instead of clipping. */
function master(channels: Float32Array[], level: number) {
  const gain = level / loudness(channels);
  for (const channel of channels)
    for (let i = 0; i < channel.length; i++) {
      const value = channel[i] * gain;
      const over = Math.abs(value) - 0.6;
      // Values up to 0.6 stay as they are; above that they approach 0.88 without passing it. A
      // value of 1.0 becomes about 0.85.
      channel[i] = over > 0 ? Math.sign(value) * (0.6 + 0.28 * Math.tanh(over / 0.28)) : value;
    }
}

export function renderEffect({ lines, reverb = 0.12, level = 1 }: Effect): Float32Array[] {
  const end = Math.max(...lines.map(({ notes, from = 0, step = 0.1 }) => from + readNotes(notes).steps * step));
  // Three spare seconds for ringing notes and reverb. Without them `add` would wrap the tail round
  // to the start of the effect.
  const mix: Stereo = [new Float32Array((end + 3) * RATE), new Float32Array((end + 3) * RATE)];
  for (const line of lines) perform(mix, line, (time) => time, line.step ?? 0.1);
  reverberate(mix, reverb, false);
  const mono = mix[0].map((value, i) => (value + mix[1][i]) / 2);
  const loudest = mono.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  // Cuts after the last sample louder than 1/250 of the peak, so the spare silence does not reach
  // the file.
  const sound = mono.slice(0, mono.findLastIndex((value) => Math.abs(value) > loudest / 250) + 1);
  const fade = Math.min(sound.length, 0.04 * RATE);
  // Counts backwards from the end: the last sample becomes 0 and the fade reaches back 40 ms, so
  // the cut makes no click.
  for (let i = 0; i < fade; i++) sound[sound.length - 1 - i] *= i / fade;
  master([sound], 0.16 * level);
  return [sound];
}

/** The whole buffer is one round: its end meets its start. */
export function renderTrack({ tempo, beats, swing = 0, transpose = 0, reverb, lines }: Track): Float32Array[] {
  const seconds = (beats * 60) / tempo;
  // 16 beats at tempo 120 last 8 seconds and pass; 15 beats would last 7.5 and throw.
  if (!Number.isInteger(seconds)) throw new Error(`A track must last whole seconds, not ${seconds}`);
  const mix: Stereo = [new Float32Array(seconds * RATE), new Float32Array(seconds * RATE)];
  const secondsAt = (beat: number) => {
    const part = beat % 1;
    // Swing delays the middle of a beat and leaves whole beats in place. With swing 0.2 the half
    // beat falls at 0.6; both branches meet there, so time never jumps.
    return ((Math.floor(beat) + (part < 0.5 ? part * (1 + swing) : 1 - (1 - part) * (1 - swing))) * 60) / tempo;
  };
  for (const line of lines) perform(mix, line, secondsAt, line.step ?? 0.5, transpose);
  reverberate(mix, reverb, true);
  // One gain for both channels, which keeps the balance between left and right.
  master(mix, 0.11);
  return mix;
}
