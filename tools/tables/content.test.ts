import { expect, it } from 'vitest';
import { contentProblems, missingTexts } from './check';

it('leads from every row to rows that exist, in three languages', () => {
  expect(contentProblems()).toEqual([]);
});

it('has a text for every key that client and servers use', () => {
  expect(missingTexts()).toEqual([]);
});
