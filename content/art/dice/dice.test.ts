/*
 * Checks that the looks of the dice can be told apart and that their skeletons contain the clips
 * asked for by name.
 */
import { expect, test } from 'vitest';
import { dice as rows } from '../../tables/dice';
import { kinds } from './kinds';
import { diceSkeletons } from './skeletons';

test('no two kinds of dice share an emblem, or the same frame and crest', () => {
  const looks = Object.values(kinds);
  // Also catches a die added to the tables without a look.
  expect(looks.length).toBe(rows.length);
  expect(new Set(looks.map(([, , emblem]) => emblem)).size).toBe(looks.length);
  // Joined into a string, because a Set compares arrays by identity and would find no duplicates.
  expect(new Set(looks.map(([frame, , , crest]) => `${frame} ${crest}`)).size).toBe(looks.length);
});

test('a die with states and an awakening has every animation clip that the battle plays', () => {
  // Without such a die this line throws, so the test can't pass unnoticed.
  const { id } = rows.find(({ states, awakening }) => states && awakening)!;
  const clips = new Set(diceSkeletons.skeletons[`sz_${id}`].clips.map(({ name }) => name));
  for (const name of ['dice_normal_1', 'dice_awake_normal_8', 'dice_active_1_7', 'dice_awake_active_1_8'])
    expect(clips).toContain(name);
  for (const name of ['syn_7', 'syn_awake_1', 'syn_active_1_2', 'syn_awake_active_1_3']) expect(clips).toContain(name);
  for (const name of ['battery_normal_1', 'battery_awake_normal_2', 'battery_active_1_2', 'battery_awake_active_1_1'])
    expect(clips).toContain(name);
});
