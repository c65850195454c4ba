import { expect, it } from 'vitest';
import { contentProblems, missingTexts } from './check';

it('every table row refers to existing rows and has texts in three languages', () => {
  expect(contentProblems()).toEqual([]);
});

it('has a text for every key that client and servers use', () => {
  expect(missingTexts()).toEqual([]);
});
