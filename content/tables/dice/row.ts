import type { Text } from '../text';
import type { EffectName } from './effects';
import type { SkillName } from './skills';

/** A value that grows: at the kind's first level, by each level of the collection, by each power-up in battle. */
export type Growing = readonly [base: number, perLevel: number, perPower: number];

/** One kind of dice. The build works out the rest: pictures, item, first level, power-up texts. */
export interface DiceRow {
  /** 10xx normal, 11xx rare, 12xx epic, 13xx legendary. */
  id: number;
  /** The number by which battle code knows the kind, and the place of its looks in `content/art/dice/kinds.ts`, from 1. */
  type: number;
  name: Text;
  /** What it does, for players. */
  about: Text;
  motto: Text;
  /** For the art: what is etched into the glass, and what breaks the upper edge. */
  look: string;
  role: 'attack' | 'support' | 'control';
  skill: SkillName;
  /** Missing for kinds that never shoot. */
  attack?: Growing;
  /** Milliseconds between two shots of a pip, and how many a collection level takes off. */
  speed?: readonly [base: number, perLevel: number];
  /** Shoots something solid; by default it is magic. */
  physical?: true;
  target?: 'front' | 'random' | 'strongest';
  crit?: number;
  /** Up to two values, named in effects.ts. */
  effects?: readonly (readonly [name: EffectName, ...value: Growing])[];
  /** Bullets in the order of the kind's states; by default the one with the kind's own id. */
  bullets?: readonly number[];
  awakenedBullets?: readonly number[];
  /** How many active states it can take in battle. */
  states?: number;
  buffs?: readonly number[];
  /** Parameters of battle rules that read more than two values. */
  content?: string;
  /** Kinds that can awaken: the name, and what each level adds to the first and the second effect. */
  awakening?: { name: Text; about: Text; adds: readonly (readonly [name: EffectName, perLevel: number])[] };
}
