import { ConstCollection } from '../../tables';

// The rules of the tile game, without its views.

export const columnCount = ConstCollection.Scene_W;
export const rowCount = ConstCollection.Scene_H;
export const kindCount = 5;

/** The kinds of the tiles from 1 on, by row and then by column; 0 is an empty cell. */
export type Kinds = number[][];

export interface Cell {
  column: number;
  row: number;
}

/** A tile, and the number of cells that it moves. */
export interface Move extends Cell {
  by: number;
}

export const randomBoard = (random = Math.random): Kinds =>
  Array.from({ length: rowCount }, () => Array.from({ length: columnCount }, () => Math.floor(random() * kindCount) + 1));

export const tilesLeft = (kinds: Kinds): Cell[] =>
  kinds.flatMap((cells, row) => cells.flatMap((kind, column) => (kind ? { column, row } : [])));

/** All tiles of one kind that touch each other, from this one outwards. */
export function groupAt(kinds: Kinds, start: Cell): Cell[] {
  const kind = kinds[start.row][start.column];
  const group = [start];
  const isKnown = ({ column, row }: Cell) => group.some((cell) => cell.column === column && cell.row === row);
  // The group grows while it is walked through.
  for (const { column, row } of group) {
    const around = [
      { column, row: row - 1 },
      { column, row: row + 1 },
      { column: column - 1, row },
      { column: column + 1, row },
    ];
    group.push(...around.filter((cell) => kinds[cell.row]?.[cell.column] === kind && !isKnown(cell)));
  }
  return group;
}

export const hasGroup = (kinds: Kinds): boolean =>
  tilesLeft(kinds).some(({ column, row }) => {
    const kind = kinds[row][column];
    return kinds[row][column + 1] === kind || kinds[row + 1]?.[column] === kind;
  });

/** Lets the tiles fall into the gaps below them. Returns their moves from the bottom up. */
export function fall(kinds: Kinds): Move[] {
  const moves: Move[] = [];
  for (let column = 0; column < columnCount; column++) {
    let by = 0;
    for (let row = rowCount - 1; row >= 0; row--) {
      const kind = kinds[row][column];
      if (!kind) by++;
      else if (by) {
        kinds[row + by][column] = kind;
        kinds[row][column] = 0;
        moves.push({ column, row, by });
      }
    }
  }
  return moves;
}

/** Moves tiles to the left into empty columns. Returns their moves from left to right. */
export function closeUp(kinds: Kinds): Move[] {
  const moves: Move[] = [];
  let by = 0;
  for (let column = 0; column < columnCount; column++) {
    const rows = [...kinds.keys()].filter((row) => kinds[row][column]);
    if (!rows.length) by++;
    else if (by) {
      for (const row of rows) {
        kinds[row][column - by] = kinds[row][column];
        kinds[row][column] = 0;
        moves.push({ column, row, by });
      }
    }
  }
  return moves;
}

/** Each further tile is worth more than the one before, up to the twentieth. */
export function groupScore(count: number): number {
  const growing = Math.min(count, 20);
  return 5 * growing * (growing - 1) + 50 * (count - growing);
}

/** The score that a level asks for, earlier levels included. */
export const targetScore = (mission: number): number => 600 * mission + 25 * mission * (mission - 1);

export const fullBonus = (mission: number): number => 500 + 40 * (mission - 1);

/** What remains of a level's bonus after this many leftover tiles were removed. */
export const bonusAfter = (full: number, removed: number): number =>
  Math.floor(((100 - Math.min(removed ** 2, 100)) * full) / 100);
