import { afterEach } from 'vitest';
import { seeded } from '../../server/random';
import { codeFetched } from './imports';

// Every run has the same luck, and the game's own log stays out of the report.
Math.random = seeded(7);
console.info = () => {};

afterEach(codeFetched);
