import { afterAll, vi } from 'vitest';
import { seeded } from '../../server/random';

// Every run has the same luck, and the game's own log stays out of the report.
Math.random = seeded(7);
console.info = () => {};

afterAll(() => vi.dynamicImportSettled());
