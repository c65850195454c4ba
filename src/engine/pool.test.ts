import { expect, it } from 'vitest';
import { pool } from './pool';

it('a pool gives out an object only once and never a destroyed one, and clearing it destroys the rest', () => {
  const make = () => ({
    destroyed: false,
    destroy() {
      this.destroyed = true;
    },
  });
  const first = pool.take('bullet', make);
  pool.give('bullet', first);
  pool.give('bullet', first);
  expect(pool.take('bullet', make)).toBe(first);
  const second = pool.take('bullet', make);
  expect(second).not.toBe(first);

  pool.give('bullet', first);
  pool.give('bullet', second);
  first.destroy();
  expect(pool.take('bullet', make)).toBe(second);
  pool.give('bullet', second);
  pool.clear();
  expect(second.destroyed).toBe(true);
});
