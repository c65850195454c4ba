/*
 * Adds bonuses to the haste, critrate, strength and deathrate of dice, judged by neighbours, rows,
 * columns, equal kinds or a boss. Each aura works for one die of a side and adds to what is there,
 * so the bonuses of several dice stack, and the fields must be reset before a recalculation or
 * they would pile up.
 */
import { boardColumns } from '../../../src/protocol';
import type { Die } from '../die';
import type { Side } from '../side';
import type { Skill } from './skill';

// Bonuses that depend on where dice stand. They are recalculated after every change of a board.

const neighbours = (side: Side, die: Die) => side.neighbours(side.cellOf(die));
/**
 * Compares Kind objects by identity and includes the die itself.
 */
const same = (side: Side, die: Die) => side.cells.filter((other): other is Die => other?.kind === die.kind);

const forNeighbours = (give: (die: Die, neighbour: Die) => void): Skill => ({
  aura(side, die) {
    for (const neighbour of neighbours(side, die)) give(die, neighbour);
  },
});

/** The number of dice of the kind that are connected side by side. */
function linked(side: Side, die: Die) {
  const group = new Set([die]);
  // A Set also visits members added during its loop, so the group spreads until no new neighbour
  // matches: A beside B beside C gives 3.
  for (const member of group) for (const next of neighbours(side, member)) if (next.kind === die.kind) group.add(next);
  return group.size;
}

/** Shows whether a condition holds, by the die's form. */
function form(side: Side, die: Die, active: boolean) {
  const state = active ? 1 : 0;
  // Without this check every recalculation would queue a change for the client.
  if (die.state === state) return active;
  die.state = state;
  side.queueChange(side.cellOf(die), { type: 1 });
  return active;
}

function rowOf(side: Side, die: Die) {
  // With five columns, cell 7 gives 5, so the row is cells 5 to 9.
  const first = Math.floor(side.cellOf(die) / boardColumns) * boardColumns;
  return side.cells.slice(first, first + boardColumns);
}

export const auras = {
  auraHaste: forNeighbours((die, other) => {
    other.haste += die.num1;
  }),
  auraCrit: forNeighbours((die, other) => {
    other.critrate += die.num1;
  }),
  auraPower: forNeighbours((die, other) => {
    other.strength += die.num1;
  }),
  auraMoon: forNeighbours((die, other) => {
    other.haste += die.num1;
    other.critrate += die.num2;
  }),
  auraDeath: forNeighbours((die, other) => {
    other.deathrate += die.num1;
  }),
  auraCross: {
    aura(side, die) {
      const cell = side.cellOf(die);
      // An empty cell in the column breaks it.
      const isColumn = side.cells.every(
        (other, place) => place % boardColumns !== cell % boardColumns || other?.kind === die.kind,
      );
      // The die's own row includes itself; a full column doubles the bonus, so a num1 of 10 gives
      // 20.
      for (const other of rowOf(side, die)) if (other) other.strength += die.num1 * (isColumn ? 2 : 1);
    },
  },
  berserk: {
    aura(side, die) {
      const others = neighbours(side, die);
      for (const other of others) other.strength += die.num1;
      // Added once, however many neighbours there are.
      if (others.length > 0) die.strength += die.num2;
    },
  },
  jam: {
    aura(side, die) {
      for (const other of side.rival?.cells ?? []) {
        // In coop the rival is the partner, whose dice are sped up instead of slowed.
        if (other && other.level <= die.level) other.haste += side.battle.mode.coop ? die.num1 : -die.num1;
      }
    },
  },
  link: {
    aura(side, die) {
      // Must come first, as the next line reads die.links. A lone die has 1 link and gains
      // nothing; three linked dice gain twice num1 each.
      side.link(die, linked(side, die));
      die.strength += (die.links - 1) * die.num1;
    },
  },
  pack: {
    aura: (side, die) => {
      die.strength += (same(side, die).length - 1) * die.num1;
    },
  },
  twins: {
    aura(side, die) {
      // Exactly two: a third die of the kind ends the bonus for all.
      if (form(side, die, same(side, die).length === 2)) die.strength += die.num1;
    },
  },
  rowPower: {
    aura(side, die) {
      if (form(side, die, rowOf(side, die).every(Boolean))) die.strength += die.num1;
    },
  },
  bossRage: {
    aura(side, die) {
      if (form(side, die, side.hasBoss)) die.haste += die.num1;
    },
  },
} satisfies Record<string, Skill>;
