import { expect, test } from 'vitest';
import { drawnNames, readRecipes } from './recipes';
import { missingPictures } from './wanted';

test('every picture that code and tables name is drawn', async () => {
  expect(missingPictures(drawnNames(await readRecipes()))).toEqual([]);
});
