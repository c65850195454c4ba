/*
 * Checks the score notation and the chord accompaniment against exact results, then renders a
 * short track to see that its loop closes.
 */
import { expect, test } from 'vitest';
import { accompany, readNotes } from '../../content/sound/score';
import { RATE } from '../../content/sound/voices';
import { renderTrack } from './mix';

test('the notation can hold, rest and combine notes', () => {
  const { notes, steps } = readNotes('A4 _ . | C5+E5! _');
  // The bar line takes no step. Joined notes share one step, and the accent applies to both;
  // pitches count semitones from A4.
  expect(steps).toBe(5);
  expect(notes.map(({ at, steps, pitch, accent }) => [at, steps, pitch, accent])).toEqual([
    [0, 2, 0, false],
    [3, 2, 3, true],
    [3, 2, 7, true],
  ]);
});

test('an accompaniment follows the chords', () => {
  expect(accompany('C Am7 Fmaj7 E7', '1 3+5 7 10', 3)).toBe(
    'C3 E3+G3 C4 E4 | A3 C4+E4 G4 C5 | F3 A3+C4 E4 A4 | E3 G#3+B3 D4 G#4',
  );
});

test('the last notes of a looped track ring on at its start', () => {
  // Three rests of half a beat put the note at 1.5 seconds of a two-second round, so sound in the
  // first 4000 samples must have come round the end.
  const [left] = renderTrack({ tempo: 60, beats: 2, reverb: 0.2, lines: [{ voice: 'harp', notes: '. . . A4' }] });
  expect(left.length).toBe(2 * RATE);
  expect(Math.max(...left.subarray(0, 4000))).toBeGreaterThan(0.05);
  expect(Math.abs(left[0] - left[left.length - 1])).toBeLessThan(0.05);
});
