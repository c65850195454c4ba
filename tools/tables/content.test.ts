/*
 * Runs the content checks as tests and compares with empty lists, so a failing run shows the
 * problems themselves.
 */
import { expect, it } from 'vitest';
import { contentProblems, missingTexts } from './check';

it('has only table rows that refer to existing rows and have texts in three languages', () => {
  expect(contentProblems()).toEqual([]);
});

it('has a text for every key that client and servers use', () => {
  expect(missingTexts()).toEqual([]);
});
