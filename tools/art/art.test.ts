/*
 * Checks that the recipes leave no named picture undrawn, and that merging recipes does not mix up
 * their scales.
 */
import { expect, test } from 'vitest';
import { defineSkeletons } from '../../content/art/recipe';
import { missingPictures } from './missingPictures';
import { makePlan } from './plan';
import { drawnNames, merged, readRecipes } from './recipes';

test('every picture that code and tables name is drawn', async () => {
  expect(missingPictures(drawnNames(await readRecipes()))).toEqual([]);
});

test('skeletons of one folder are drawn as sharp as their own recipes say', () => {
  const empty = { pictures: [], clips: [] };
  const recipes = [defineSkeletons('dice', { soft: empty }, { scale: 1 }), defineSkeletons('dice', { sharp: empty })];
  // Both recipes share the folder `dice`. `soft` keeps its scale of 1, and `sharp`, which names
  // none, gets 1.5.
  expect(makePlan(merged(recipes)).jobs.map(({ scale }) => scale)).toEqual([1, 1.5]);
});
