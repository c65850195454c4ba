import type { VoiceName } from './voices';

/** A row of notes for one voice. */
export interface Line {
  voice: VoiceName;
  /** One step each: "C5" a note, "C5+E5" a chord, "_" holds, "." rests, "x" for drums. Bars ("|") are for the reader. */
  notes: string;
  /** Seconds (in effects) or beats (in music) of a step. */
  step?: number;
  /** Seconds or beats before the first step. */
  from?: number;
  gain?: number;
  /** -1 left to 1 right. */
  pan?: number;
  /** Semitones that the pitch glides during a note. */
  glide?: number;
  /** Notes ring as long as this instead of to the next one. */
  ring?: number;
}

export interface Effect {
  lines: Line[];
  /** 0 to 1. */
  reverb?: number;
  /** Loudness against the other effects. */
  level?: number;
}

export interface Track {
  /** Beats a minute; the whole track must last whole seconds. */
  tempo: number;
  beats: number;
  /** How late the second half of a beat comes: 0 straight, 0.33 shuffled. */
  swing?: number;
  transpose?: number;
  reverb: number;
  lines: Line[];
}

export interface Note {
  at: number;
  steps: number;
  /** Semitones above A4; drums ignore it. */
  pitch: number;
  accent: boolean;
}

const semitones: Record<string, number> = { C: -9, D: -7, E: -5, F: -4, G: -2, A: 0, B: 2 };

export function pitchOf(name: string): number {
  const match = /^([A-G])([#b]?)(\d)$/.exec(name);
  if (!match) throw new Error(`Not a note: ${name}`);
  const [, letter, sign, octave] = match;
  return semitones[letter] + (sign === '#' ? 1 : sign === 'b' ? -1 : 0) + (Number(octave) - 4) * 12;
}

/** Notes with their place and length in steps. "X" and "C5!" are accented. */
export function readNotes(text: string): { notes: Note[]; steps: number } {
  const notes: Note[] = [];
  let last: Note[] = [];
  let steps = 0;
  for (const token of text.split(/[\s|]+/).filter(Boolean)) {
    if (token === '_') for (const note of last) note.steps++;
    else if (token === '.') last = [];
    else {
      const accent = token === 'X' || token.endsWith('!');
      const names = token.replace('!', '').split('+');
      last = names.map((name) => ({ at: steps, steps: 1, accent, pitch: /^x$/i.test(name) ? 0 : pitchOf(name) }));
      notes.push(...last);
    }
    steps++;
  }
  return { notes, steps };
}

const names = ['A', 'A#', 'B', 'C', 'C#', 'D', 'D#', 'E', 'F', 'F#', 'G', 'G#'];
const nameOf = (pitch: number) => `${names[((pitch % 12) + 12) % 12]}${Math.floor((pitch + 9) / 12) + 4}`;

/** Plays one pattern over each chord ("C", "Am7"). Its numbers are steps of the chord's scale, from 8 on an octave higher. */
export function accompany(chords: string, pattern: string, octave: number): string {
  return chords
    .split(/\s+/)
    .map((chord) => {
      const [, root, minor, seventh] = /^([A-G][#b]?)(m(?!aj))?(maj7|7)?$/.exec(chord) ?? [];
      const tones: Record<string, number> = { 1: 0, 3: minor ? 3 : 4, 5: 7, 7: seventh === 'maj7' ? 11 : seventh ? 10 : 12 };
      const tone = (step: number) => pitchOf(`${root}${octave}`) + (step > 7 ? tones[step - 7] + 12 : tones[step]);
      return pattern.replace(/\d+/g, (step) => nameOf(tone(Number(step))));
    })
    .join(' | ');
}
