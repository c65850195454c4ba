import type { Effect } from './score';

/** Short, warm, wooden sounds. `step` and `from` are in seconds. */
export const effects: Record<string, Effect> = {
  // Touching the interface
  click: {
    lines: [
      { voice: 'knock', notes: 'E6' },
      { voice: 'marimba', notes: 'B5', gain: 0.35, ring: 0.6 },
    ],
    reverb: 0.04,
    level: 0.7,
  },
  btnclick: {
    lines: [
      { voice: 'marimba', notes: 'E5 B5', step: 0.045, ring: 2 },
      { voice: 'knock', notes: 'A5', gain: 0.6 },
    ],
    reverb: 0.05,
    level: 0.75,
  },
  closepanel: {
    lines: [
      { voice: 'marimba', notes: 'B5 E5', step: 0.055, ring: 2 },
      { voice: 'puff', notes: 'x', gain: 0.15 },
    ],
    reverb: 0.05,
    level: 0.7,
  },
  change_format: {
    lines: [
      { voice: 'knock', notes: 'C5 E5 G5 A5 C6', step: 0.05 },
      { voice: 'kalimba', notes: 'G5+C6', from: 0.27, ring: 8, gain: 0.6 },
    ],
    level: 0.5,
  },

  // Chests and rewards
  chestclick: {
    lines: [
      { voice: 'knock', notes: 'G3 . D4', step: 0.06, gain: 1.2 },
      { voice: 'pluck', notes: '. . . G5+B5', step: 0.06, ring: 6, gain: 0.5 },
    ],
  },
  chestbuy: {
    lines: [
      { voice: 'bell', notes: 'E6 A6', step: 0.07, ring: 6, gain: 0.6 },
      { voice: 'marimba', notes: 'A4 E5 A5', step: 0.07, ring: 4 },
    ],
  },
  chestunlock: {
    lines: [
      { voice: 'knock', notes: 'D6 A5 . D5', step: 0.055 },
      { voice: 'harp', notes: 'D4 A4 D5 F#5 A5', step: 0.06, from: 0.24, ring: 9 },
    ],
  },
  dicechestreward: {
    lines: [
      { voice: 'kalimba', notes: 'C5 E5 G5 C6', step: 0.065, ring: 8 },
      { voice: 'puff', notes: 'x', gain: 0.25 },
    ],
  },
  dicechestreward1: {
    lines: [
      { voice: 'whoosh', notes: 'x', step: 0.35, gain: 0.4 },
      { voice: 'harp', notes: 'C4 E4 G4 B4 C5 E5 G5 B5', step: 0.042, ring: 12, gain: 0.7 },
      { voice: 'horn', notes: 'C4+E4+G4 _ _ D4+F#4+A4 _ _ E4+G#4+B4 _ _ _ _ _', step: 0.09, from: 0.34, gain: 0.36 },
      { voice: 'bell', notes: 'E6 B6 E7 B6 G#6 E6', step: 0.09, from: 0.88, ring: 9, gain: 0.5 },
      { voice: 'tom', notes: 'x . . x . . X', step: 0.09, from: 0.34, gain: 0.6 },
    ],
    reverb: 0.25,
    level: 1.05,
  },
  dicechestreward2: {
    lines: [
      { voice: 'harp', notes: 'F4 A4 C5 E5 F5', step: 0.05, ring: 10, gain: 0.8 },
      { voice: 'bell', notes: 'A5+C6 . E6 . F6+A6', step: 0.08, from: 0.26, ring: 8, gain: 0.6 },
      { voice: 'marimba', notes: 'F4 . A4 . C5', step: 0.08, from: 0.26, ring: 5, gain: 0.8 },
    ],
    reverb: 0.2,
  },
  gold: {
    lines: [
      { voice: 'bell', notes: 'B6 E7 B6 G7', step: 0.05, ring: 3, gain: 0.7 },
      { voice: 'knock', notes: 'E6 . B6', step: 0.05, gain: 0.4 },
    ],
    level: 0.7,
  },
  diamond: { lines: [{ voice: 'bell', notes: 'A6 C#7 E7 A7', step: 0.055, ring: 9, gain: 0.7 }], reverb: 0.3, level: 0.65 },
  firstrecharge: {
    lines: [
      { voice: 'harp', notes: 'G4 B4 D5 G5 B5 D6', step: 0.055, ring: 10 },
      { voice: 'bell', notes: 'G6+B6', from: 0.36, ring: 12, gain: 0.5 },
    ],
    reverb: 0.2,
  },
  rechargegift: {
    lines: [
      { voice: 'kalimba', notes: 'D5 G5 B5 . D6+G6', step: 0.07, ring: 8 },
      { voice: 'shaker', notes: 'x x x x x', step: 0.07, gain: 0.3 },
    ],
  },

  // Growing
  levelup: {
    lines: [
      { voice: 'marimba', notes: 'C5 C5 C5 E5 . G5 . C6', step: 0.085, ring: 4 },
      { voice: 'horn', notes: 'C4 . . E4 . G4 . C5+G4 _ _ _ _', step: 0.085, gain: 0.35 },
      { voice: 'bell', notes: 'C7 G6 E6 G6 C7', step: 0.07, from: 0.6, ring: 8, gain: 0.35 },
      { voice: 'snare', notes: 'x x x X . . . X', step: 0.085, gain: 0.3 },
    ],
    reverb: 0.2,
  },
  rankup: {
    lines: [
      { voice: 'horn', notes: 'G4+D4 _ G4+D4 A4+E4 _ B4+G4 _ D5+G4 _ _ _ _ _', step: 0.1, gain: 0.42 },
      { voice: 'tom', notes: 'X . x x . X . X', step: 0.1, gain: 0.6 },
      { voice: 'bell', notes: 'G6 B6 D7 G7', step: 0.08, from: 0.7, ring: 9, gain: 0.35 },
      { voice: 'cymbal', notes: 'x', from: 0.7, gain: 0.25 },
    ],
    reverb: 0.22,
  },
  rankdown: {
    lines: [
      { voice: 'ocarina', notes: 'E5 _ D5 _ C5 _ A4 _ _ _ _', step: 0.11, gain: 0.6 },
      { voice: 'harp', notes: 'A3 . F3 . D3 . A2', step: 0.11, ring: 8, gain: 0.8 },
    ],
    level: 0.8,
  },
  dice_level_up: {
    lines: [
      { voice: 'knock', notes: 'C5 E5 G5', step: 0.06 },
      { voice: 'marimba', notes: 'C5 E5 G5 C6', step: 0.06, ring: 6 },
      { voice: 'bell', notes: 'E6 G6 C7', step: 0.06, from: 0.2, ring: 8, gain: 0.45 },
    ],
    reverb: 0.18,
  },

  // Friends, union, events
  sendheart: {
    lines: [
      { voice: 'kalimba', notes: 'G5 E6', step: 0.11, ring: 7 },
      { voice: 'bell', notes: '. G6', step: 0.11, ring: 6, gain: 0.3 },
    ],
    level: 0.85,
  },
  getvote: {
    lines: [
      { voice: 'kalimba', notes: 'F5 A5 C6 A5 F6', step: 0.07, ring: 6 },
      { voice: 'clap', notes: 'x . x . x', step: 0.07, gain: 0.25 },
    ],
  },
  openroom: {
    lines: [
      { voice: 'knock', notes: 'D5 . D5 D5', step: 0.07 },
      { voice: 'pluck', notes: 'D5+A5', from: 0.3, ring: 6 },
    ],
  },
  openpvp: {
    lines: [
      { voice: 'tom', notes: 'X . x X', step: 0.08, gain: 0.9 },
      { voice: 'horn', notes: 'A3+E4 _ _ A4+E4 _ _ _', step: 0.08, gain: 0.4 },
      { voice: 'bell', notes: 'A6', from: 0.24, ring: 6, gain: 0.25 },
    ],
    reverb: 0.16,
  },
  openpve: {
    lines: [
      { voice: 'marimba', notes: 'F4+A4 . A4+C5 C5+F5', step: 0.08, ring: 4 },
      { voice: 'clap', notes: 'x . x X', step: 0.08, gain: 0.3 },
      { voice: 'ocarina', notes: 'F5 _ _ _', step: 0.08, from: 0.24, gain: 0.3 },
    ],
  },
  openactive: {
    lines: [
      { voice: 'harp', notes: 'D4 F#4 A4 D5 F#5', step: 0.05, ring: 8 },
      { voice: 'shaker', notes: 'x x x x X', step: 0.05, gain: 0.3 },
    ],
  },
  adturnstart: {
    lines: [
      { voice: 'whoosh', notes: 'x', step: 0.5, gain: 0.5 },
      { voice: 'knock', notes: 'C5 . D5 . E5 F5 G5 A5 B5 C6', step: 0.045 },
    ],
    level: 0.8,
  },
  adturnstop: {
    lines: [
      { voice: 'knock', notes: 'C6 . B5 . . A5 . . . G5', step: 0.05 },
      { voice: 'bell', notes: 'G5+C6+E6', from: 0.62, ring: 9, gain: 0.6 },
    ],
  },

  // Battle
  match: {
    lines: [
      { voice: 'whoosh', notes: 'x', step: 0.4, gain: 0.6 },
      { voice: 'tom', notes: 'X', from: 0.36, gain: 1 },
      { voice: 'horn', notes: 'D4+A4 _ _ F4+C5 _ _ G4+D5 _ _ _ _ _', step: 0.075, from: 0.36, gain: 0.4 },
      { voice: 'cymbal', notes: 'x', from: 0.36, gain: 0.2 },
    ],
    reverb: 0.2,
  },
  buy_success: {
    lines: [
      { voice: 'knock', notes: 'G4 D5', step: 0.04 },
      { voice: 'marimba', notes: 'G5 D6', step: 0.05, ring: 4, gain: 0.8 },
    ],
    level: 0.85,
  },
  bu_success: {
    lines: [
      { voice: 'knock', notes: 'A4 E5', step: 0.04 },
      { voice: 'marimba', notes: 'A5 E6', step: 0.05, ring: 4, gain: 0.8 },
    ],
    level: 0.85,
  },
  buy_fail: {
    lines: [
      { voice: 'marimba', notes: 'D4 . Db4', step: 0.07, ring: 2 },
      { voice: 'knock', notes: 'D4 . D4', step: 0.07, gain: 0.6 },
    ],
    level: 0.8,
  },
  syn_success: {
    lines: [
      { voice: 'ocarina', notes: 'C5 _', step: 0.05, glide: 12, gain: 0.35 },
      { voice: 'marimba', notes: 'C5 G5 C6', step: 0.055, from: 0.07, ring: 4 },
      { voice: 'bell', notes: 'E6', from: 0.19, ring: 5, gain: 0.4 },
    ],
    level: 0.9,
  },
  syn_fail: {
    lines: [
      { voice: 'knock', notes: 'E4 C4', step: 0.06 },
      { voice: 'marimba', notes: 'E4 Eb4', step: 0.06, ring: 2, gain: 0.7 },
    ],
    level: 0.8,
  },
  science_lvl_up: {
    lines: [
      { voice: 'pluck', notes: 'E4 B4 E5 G#5 B5', step: 0.045, ring: 6 },
      { voice: 'bell', notes: 'E6+B6', from: 0.22, ring: 6, gain: 0.4 },
    ],
  },
  fire: {
    lines: [
      { voice: 'pluck', notes: 'A5', ring: 0.8, glide: -7 },
      { voice: 'puff', notes: 'x', gain: 0.2 },
    ],
    reverb: 0,
    level: 0.55,
  },
  explosion: {
    lines: [
      { voice: 'puff', notes: 'x' },
      { voice: 'tom', notes: 'x', gain: 0.5 },
      { voice: 'knock', notes: 'C5', gain: 0.3 },
    ],
    reverb: 0.06,
    // Quiet, because a battle plays up to eight a second.
    level: 0.35,
  },
  monster_death: {
    lines: [
      { voice: 'ocarina', notes: 'E5 _', step: 0.06, glide: -9, gain: 0.7 },
      { voice: 'puff', notes: 'x', from: 0.09, gain: 0.8 },
    ],
    level: 0.7,
  },
  losehp: {
    lines: [
      { voice: 'tom', notes: 'X . x', step: 0.1 },
      // High enough for a phone's speaker to carry it over the music.
      { voice: 'ocarina', notes: 'G4+G5 _ E4+E5 _ _ _', step: 0.08, glide: -3, gain: 0.55 },
      { voice: 'knock', notes: 'Bb5 . G5', step: 0.1, gain: 0.7 },
      { voice: 'fall', notes: 'x', step: 0.4, gain: 0.3 },
    ],
    level: 1.4,
  },
  boss: {
    lines: [
      { voice: 'tom', notes: 'X . X . X x x X', step: 0.11 },
      { voice: 'horn', notes: 'D3+A3 _ _ _ Eb3+Bb3 _ _ D3+A3 _ _ _ _ _', step: 0.11, gain: 0.6 },
      { voice: 'horn', notes: 'D5 _ _ _ Eb5 _ _ D5 _ _ _ _ _', step: 0.11, gain: 0.5 },
      { voice: 'fall', notes: 'x', step: 1.1, gain: 0.3 },
    ],
    level: 1.4,
    reverb: 0.25,
  },
  bossselect: {
    lines: [
      { voice: 'knock', notes: 'D5 F5 D5 Ab5 D5 F5 D5 Ab5 D5 F5', step: 0.08 },
      { voice: 'pad', notes: 'D4+F4+Ab4', step: 0.8, gain: 0.25 },
    ],
    level: 0.75,
  },
  comboskill: {
    lines: [
      { voice: 'whoosh', notes: 'x', step: 0.25, gain: 0.5 },
      { voice: 'marimba', notes: 'A4 C5 E5 A5 C6 E6', step: 0.04, from: 0.1, ring: 6 },
      { voice: 'horn', notes: 'A4+E4 _ _ _ _', step: 0.09, from: 0.34, gain: 0.35 },
      { voice: 'bell', notes: 'A6 E7', step: 0.07, from: 0.34, ring: 6, gain: 0.4 },
    ],
    reverb: 0.16,
  },
  fight_win: {
    lines: [
      { voice: 'horn', notes: 'C4+G4 . C4+G4 C4+G4 E4+C5 _ _ D4+B4 _ E4+C5 _ G4+E5 _ _ _ _ _ _', step: 0.115, gain: 0.4 },
      { voice: 'marimba', notes: 'C5 . C5 C5 G5 . E5 G5 . G5 . C6', step: 0.115, ring: 4, gain: 0.8 },
      { voice: 'bell', notes: 'C7 G6 E6 G6 C7 E7', step: 0.09, from: 1.3, ring: 9, gain: 0.35 },
      { voice: 'snare', notes: 'X . x x X . . X . X . X', step: 0.115, gain: 0.35 },
      { voice: 'cymbal', notes: 'x', from: 1.27, gain: 0.25 },
    ],
    reverb: 0.2,
  },
  fight_lose: {
    lines: [
      { voice: 'ocarina', notes: 'E5 _ _ D5 _ _ C5 _ _ A4 _ _ _ _ _', step: 0.12, gain: 0.55 },
      { voice: 'kalimba', notes: 'C4+E4 . . B3+D4 . . A3+C4 . . F3+A3', step: 0.12, ring: 9 },
    ],
    reverb: 0.25,
    level: 0.85,
  },

  // The tile game
  tile_pop_1: {
    lines: [
      { voice: 'marimba', notes: 'C5 G5', step: 0.05, ring: 3 },
      { voice: 'puff', notes: 'x', gain: 0.3 },
    ],
    reverb: 0.05,
    level: 0.8,
  },
  tile_pop_2: {
    lines: [
      { voice: 'marimba', notes: 'E5 A5 C6', step: 0.05, ring: 3 },
      { voice: 'puff', notes: 'x x', step: 0.06, gain: 0.35 },
    ],
    reverb: 0.06,
    level: 0.85,
  },
  tile_pop_3: {
    lines: [
      { voice: 'marimba', notes: 'G5 C6 E6 G6', step: 0.05, ring: 4 },
      { voice: 'puff', notes: 'x x x', step: 0.05, gain: 0.4 },
      { voice: 'bell', notes: 'C7', from: 0.18, ring: 6, gain: 0.35 },
    ],
    reverb: 0.1,
    level: 0.9,
  },
  tile_pop_4: {
    lines: [
      { voice: 'harp', notes: 'C5 E5 G5 C6 E6 G6 C7', step: 0.04, ring: 8, gain: 0.8 },
      { voice: 'puff', notes: 'x x x x', step: 0.05, gain: 0.45 },
      { voice: 'bell', notes: 'E7 G7', step: 0.07, from: 0.26, ring: 7, gain: 0.4 },
      { voice: 'tom', notes: 'X', gain: 0.5 },
    ],
    reverb: 0.16,
  },
  tile_refuse: { lines: [{ voice: 'knock', notes: 'E4 D4', step: 0.07 }], reverb: 0.03, level: 0.6 },
  tile_left: { lines: [{ voice: 'pluck', notes: 'A5', ring: 1.5, glide: -5 }], reverb: 0.05, level: 0.6 },
  tile_complete: {
    lines: [
      { voice: 'kalimba', notes: 'C5 E5 G5 C6 . G5 C6 E6', step: 0.06, ring: 7 },
      { voice: 'bell', notes: 'E6 G6 C7', step: 0.07, from: 0.3, ring: 8, gain: 0.45 },
      { voice: 'clap', notes: 'x . x X', step: 0.08, from: 0.3, gain: 0.3 },
    ],
    reverb: 0.15,
  },
};
