/**
 * Synthesises every note of the game's voices as raw samples, with no recordings. A voice name
 * leads to one of two tables: drums are shaped from filtered noise and an optional falling sine,
 * the rest from a sum of sine partials with an optional puff of the same noise. Both paths return
 * a fresh buffer at this rate whose length they choose themselves, often not the length asked for.
 * Nothing is kept between calls, and the noise restarts from a fixed seed, so equal arguments give
 * equal samples.
 */
export const RATE = 44100;

/** Partials are [times the pitch, loudness, seconds to fade at A4]; low notes ring longer. */
interface Tone {
  /**
   * A fade of 0 means the partial does not die away by itself; the release then ends the note.
   */
  partials: [ratio: number, gain: number, fade: number][];
  attack: number;
  /** Held notes keep sounding until they end, then fade this many seconds. */
  release?: number;
  vibrato?: number;
  /** A short tap or breath of noise: loudness, seconds, tone in hertz. */
  noise?: [gain: number, fade: number, tone: number];
}
/** Drums and wind: a band of noise that sweeps, with an optional drum skin below. */
interface Drum {
  /**
   * The sweep runs from the first to the second hertz value over the whole sound. Width is the
   * filter's damping, so a larger number gives a broader, less ringing band.
   */
  band?: [from: number, to: number, width: number];
  skin?: [from: number, to: number, gain: number];
  /**
   * Seconds, except when `long` is set: then it is a share of the note's length.
   */
  attack: number;
  fade: number;
  /** Noise stretches to the length of its note. */
  long?: boolean;
}

/**
 * Higher harmonics are softer and shorter. With slope 1.25 and fade 0.3, the second has loudness
 * 0.42 and fades in 0.185 seconds.
 */
const strings = (count: number, slope: number, fade: number): Tone['partials'] =>
  Array.from({ length: count }, (_, i) => [i + 1, 1 / (i + 1) ** slope, fade / (i + 1) ** 0.7]);

const tones = {
  marimba: {
    partials: [
      [1, 1, 0.34],
      [3.93, 0.22, 0.09],
      [9.6, 0.07, 0.035],
    ],
    attack: 0.002,
    noise: [0.25, 0.008, 1800],
  },
  kalimba: {
    partials: [
      [1, 1, 0.62],
      [2, 0.16, 0.3],
      [5.42, 0.1, 0.1],
    ],
    attack: 0.002,
    noise: [0.18, 0.006, 2600],
  },
  bell: {
    partials: [
      [1, 1, 0.8],
      [2.01, 0.22, 0.5],
      [3.02, 0.2, 0.3],
      [5.4, 0.1, 0.12],
    ],
    attack: 0.001,
  },
  pluck: { partials: strings(9, 1.25, 0.3), attack: 0.002, noise: [0.12, 0.006, 1500] },
  harp: { partials: strings(6, 1.7, 0.8), attack: 0.003 },
  knock: {
    partials: [
      [1, 1, 0.045],
      [2.57, 0.5, 0.03],
      [4.3, 0.2, 0.02],
    ],
    attack: 0.001,
    noise: [0.5, 0.006, 2200],
  },
  bass: { partials: strings(5, 1.6, 0.55), attack: 0.004, release: 0.05 },
  ocarina: {
    partials: [
      [1, 1, 0],
      [2, 0.12, 0],
      [3, 0.1, 0],
      [4, 0.02, 0],
    ],
    attack: 0.035,
    release: 0.09,
    vibrato: 0.18,
    noise: [0.06, 0.05, 2400],
  },
  horn: {
    partials: [
      [1, 1, 0],
      [2, 0.55, 0],
      [3, 0.34, 0],
      [4, 0.18, 0],
      [5, 0.1, 0],
      [6, 0.05, 0],
    ],
    attack: 0.03,
    release: 0.08,
    vibrato: 0.1,
  },
  pad: {
    partials: [
      [0.997, 0.5, 0],
      [1.003, 0.5, 0],
      [2.002, 0.2, 0],
      [2.994, 0.1, 0],
      [4.01, 0.04, 0],
    ],
    attack: 0.25,
    release: 0.5,
  },
} satisfies Record<string, Tone>;

const drums = {
  kick: { skin: [150, 48, 1], band: [900, 300, 1.2], attack: 0.001, fade: 0.11 },
  tom: { skin: [210, 95, 1], band: [700, 300, 1], attack: 0.001, fade: 0.13 },
  snare: { skin: [260, 170, 0.6], band: [2600, 1900, 1.1], attack: 0.001, fade: 0.06 },
  clap: { band: [1500, 1300, 0.7], attack: 0.004, fade: 0.06 },
  shaker: { band: [6800, 6200, 0.8], attack: 0.008, fade: 0.022 },
  cymbal: { band: [7600, 5200, 1.4], attack: 0.002, fade: 0.4 },
  puff: { band: [900, 260, 0.9], attack: 0.004, fade: 0.16 },
  whoosh: { band: [400, 2600, 0.7], attack: 0.4, fade: 0.4, long: true },
  fall: { band: [2400, 300, 0.7], attack: 0.2, fade: 0.5, long: true },
} satisfies Record<string, Drum>;

/**
 * Both tables use `satisfies`, which checks the entries yet keeps their keys, so a new entry
 * extends this type. A name in both tables would play as a drum.
 */
export type VoiceName = keyof typeof tones | keyof typeof drums;

/** One note: semitones above A4, how long it is held, and how far it glides. */
export function renderNote(name: VoiceName, pitch: number, seconds: number, glide = 0): Float32Array {
  return name in drums
    ? drum(drums[name as keyof typeof drums], seconds)
    : tone(tones[name as keyof typeof tones], 440 * 2 ** (pitch / 12), seconds, glide);
}

function tone(voice: Tone, frequency: number, seconds: number, glide: number): Float32Array {
  const { partials, attack, release = 0.06, vibrato = 0, noise } = voice;
  // 1 at A4 and 0.73 an octave higher; two octaves lower would give 1.87 and is capped at 1.6.
  const ring = Math.min(1.6, (440 / frequency) ** 0.45);
  const longest = Math.max(...partials.map(([, , fade]) => fade)) * ring * 5;
  // After five fades less than one per cent is left, so longer notes are cut there. Voices with no
  // fade have a longest of 0 and last the full time.
  const held = longest ? Math.min(seconds, longest) : seconds;
  const out = new Float32Array(Math.ceil((held + release) * RATE));
  // Multiplied in at each sample, this reaches the whole glide when the held part ends: 12
  // semitones double the frequency. The held time must be above 0, or the division yields NaN.
  const bend = 2 ** (glide / 12 / (held * RATE));
  for (const [ratio, gain, fade] of partials) {
    // Partials near half the sample rate would fold back as false tones. The gap up to 22050
    // leaves room for upward glides.
    if (frequency * ratio > 15000) continue;
    let step = (2 * Math.PI * frequency * ratio) / RATE;
    const decay = fade ? Math.exp(-1 / (fade * ring * RATE)) : 1;
    let phase = 0;
    let level = gain;
    for (let i = 0; i < out.length; i++) {
      const time = i / RATE;
      const wave = vibrato && time > 0.15 ? 1 + vibrato * 0.03 * Math.sin(time * 33) * Math.min(1, (time - 0.15) * 4) : 1;
      // Adding up the phase, instead of computing it from the time, keeps the wave unbroken while
      // glide and vibrato change the step.
      phase += step * wave;
      out[i] += Math.sin(phase) * level;
      level *= decay;
      step *= bend;
    }
  }
  if (noise) {
    const [gain, fade, pitch] = noise;
    const hiss = band([pitch, pitch, 1], 0.002, fade, Math.min(out.length, Math.ceil(fade * 6 * RATE)));
    hiss.forEach((value, i) => {
      out[i] += value * gain;
    });
  }
  // Removes clicks at both ends: the smaller of rise and fall wins, and the fall starts where the
  // held part ends.
  for (let i = 0; i < out.length; i++) out[i] *= Math.min(1, i / (attack * RATE), (out.length - i) / (release * RATE));
  return out;
}

function drum({ band: noise, skin, attack, fade, long }: Drum, seconds: number): Float32Array {
  const length = long ? seconds : fade * 6;
  // A two-second whoosh rises for 0.8 seconds and then fades with a time constant of 0.4.
  const out = noise
    ? band(noise, long ? seconds * attack : attack, long ? (seconds * fade) / 2 : fade, Math.ceil(length * RATE))
    : new Float32Array(Math.ceil(length * RATE));
  if (skin) {
    const [from, to, gain] = skin;
    let phase = 0;
    for (let i = 0; i < out.length; i++) {
      const time = i / RATE;
      phase += (2 * Math.PI * (to + (from - to) * Math.exp(-time / 0.03))) / RATE;
      out[i] = out[i] * 0.35 + Math.sin(phase) * gain * Math.exp(-time / fade) * Math.min(1, time / 0.002);
    }
  }
  // The decay is cut off before it reaches zero, so the last 20 milliseconds are drawn down to
  // silence.
  const end = Math.min(out.length, 0.02 * RATE);
  for (let i = 0; i < end; i++) out[out.length - 1 - i] *= i / end;
  return out;
}

/** White noise through a state-variable filter whose middle sweeps. */
function band([from, to, width]: [number, number, number], attack: number, fade: number, length: number): Float32Array {
  const out = new Float32Array(length);
  let seed = 12345;
  let low = 0;
  let middle = 0;
  for (let i = 0; i < length; i++) {
    // The product stays far below 2 ** 53, so this generator remains exact in floating point.
    seed = (seed * 48271) % 2147483647;
    const pitch = from * (to / from) ** (i / length);
    const tune = 2 * Math.sin((Math.PI * Math.min(pitch, 9000)) / RATE / 1.2);
    // `low` has to move first, because the next line uses its new value.
    low += tune * middle;
    middle += tune * (seed / 1073741823 - 1 - low - width * middle);
    const time = i / RATE;
    out[i] = middle * (time < attack ? (time / attack) ** 2 : Math.exp((attack - time) / fade));
  }
  return out;
}
