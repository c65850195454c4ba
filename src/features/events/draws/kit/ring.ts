import { MusicPlayer } from '../../../../common';
import { showConfetti } from '../../../../common/eventWindow';
import { clock, ease, Node, type NodeOptions, tween } from '../../../../engine';

const turnTime = 3000;
const fewestLaps = 5;
const tickPause = 90;

export interface RingCell extends Node {
  select: boolean;
}

interface RingOptions<Cell> extends NodeOptions {
  /** Where each cell stands, in the order in which the light runs: column and row. */
  places: readonly (readonly [column: number, row: number])[];
  stepX: number;
  stepY: number;
  make: (parent: Node, index: number) => Cell;
  /** Milliseconds that the light rests on the drawn cell before '.complete'. */
  restTime?: number;
}

/** A light runs around the cells and stops on the drawn one. Emits '.stop' then, and '.complete' after the `restTime`. */
export class Ring<Cell extends RingCell = RingCell> extends Node {
  readonly cells: readonly Cell[];
  private readonly restTime: number;
  private lit = -1;
  private lastTick = 0;

  constructor(parent: Node, { places, stepX, stepY, make, restTime = 0, ...options }: RingOptions<Cell>) {
    super(parent, options);
    this.restTime = restTime;
    this.cells = places.map(([column, row], index) => {
      const cell = make(this, index);
      cell.position.set(column * stepX, row * stepY);
      return cell;
    });
  }

  /** How many cells the light has passed; below 0 none is lit. */
  get selectId(): number {
    return this.lit;
  }
  set selectId(value: number) {
    const step = Math.floor(value);
    if (step === this.lit) return;
    this.lit = step;
    if (clock.now() - this.lastTick >= tickPause) {
      this.lastTick = clock.now();
      MusicPlayer.playSound('tile_pop_1');
    }
    for (const [index, cell] of this.cells.entries()) cell.select = step >= 0 && index === step % this.cells.length;
  }

  startTurn(index: number): void {
    const { cells } = this;
    const laps = fewestLaps + Math.floor(Math.random() * 2);
    this.selectId %= cells.length;
    tween.cancel(this);
    tween(this)
      .to({ selectId: index + laps * cells.length }, turnTime, ease.circleInOut)
      .call(() => {
        showConfetti(cells[index] ?? this);
        this.emit('.stop');
      })
      .wait(this.restTime)
      .call(() => {
        this.selectId = index;
        this.emit('.complete', index);
      });
  }
}

/** The places clockwise around a rectangle, from its upper left corner. */
export function placesAround(columns: number, rows: number): [number, number][] {
  const top = Array.from({ length: columns }, (_, i): [number, number] => [i, 0]);
  const right = Array.from({ length: rows - 2 }, (_, i): [number, number] => [columns - 1, i + 1]);
  const bottom = top.map(([column]): [number, number] => [columns - 1 - column, rows - 1]);
  const left = right.map(([, row]): [number, number] => [0, rows - 1 - row]);
  return [...top, ...right, ...bottom, ...left];
}
