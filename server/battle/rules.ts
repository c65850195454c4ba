import { boardCells, startingLives } from '../../src/protocol';

/** Numbers that all battles share. Times in milliseconds, distances in pixels along the path. */
export const rules = {
  cells: boardCells,
  lives: startingLives,
  startSp: 100,
  mostSp: 99999,
  /** SP for the first summon, and how much each further one costs more. */
  firstPrice: 10,
  priceStep: 10,
  powerPrices: [100, 200, 400, 700],
  /** Time between two steps of a battle, and so between two synchronisations. */
  step: 250,
  /** A shot is announced at least this long before it fires, so that it arrives in time on a slow network. */
  lead: 150,
  /** How long a shot flies from muzzle to monster. */
  flight: 250,
  /** How long a boss takes to arrive; meanwhile nothing moves. */
  bossArrival: 2200,
  /** How long the reel of bosses turns; meanwhile players cannot touch their boards. */
  reel: 4300,
  /** Players are waited for this long, then the battle begins without them. */
  loading: 25_000,
  /** The longest wait for the clients' opening animations. */
  opening: 12_000,
  /** A battle ends when no player has been connected for this long. */
  deserted: 45_000,
  /** How many people can watch one battle. */
  watchers: 20,
};
