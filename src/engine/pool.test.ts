/*
 * Runs one key through reuse, double return, destruction while idle and clearing; the steps share
 * the pool's state, so their order matters.
 */
import { expect, it } from 'vitest';
import { pool } from './pool';

it('gives an object out only once and never a destroyed one, and destroys the rest when it is cleared', () => {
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
  // Had the second give stored a duplicate, this would be `first` again.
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
