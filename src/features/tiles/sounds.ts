/** From a pair of tiles to a large group. */
const pops = ['tile_pop_1', 'tile_pop_2', 'tile_pop_3', 'tile_pop_4'];

/** Larger groups sound higher and richer. */
export const popSound = (count: number): string => pops[Math.min(pops.length, Math.floor(Math.log2(count))) - 1];

/** All that is heard in the game, so that nothing has to be fetched later. */
export const sounds = [
  ...pops,
  'tile_refuse',
  'tile_left',
  'tile_complete',
  'fight_win',
  'fight_lose',
  'btnclick',
  'click',
  'closepanel',
];
