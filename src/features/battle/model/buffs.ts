import { DiceCollection, GroundBuffId } from '../../../protocol';

const directBuffs: number[] = [GroundBuffId.cloud, GroundBuffId.bull, GroundBuffId.bomb];

/** Ground buffs that show as soon as the server lists them; the others wait for the throw that lays them. */
export const directBuff = (buffid: number): boolean => directBuffs.includes(buffid);

export interface Aura {
  kind: DiceCollection;
  /** Its place in a side's set of auras. */
  bit: number;
  /** Whether it reaches the neighbours of the die that gives it. */
  reachesNeighbours: boolean;
  /** Effects of the plain and of the stronger aura, and how long each of their pictures shows. */
  effects: [plain: string, strong?: string];
  interval: number;
}

/** Dice that strengthen or weaken others, in the order in which a cell looks for them. */
export const auras: readonly Aura[] = [
  { kind: DiceCollection.Light_Dice, bit: 0, reachesNeighbours: true, effects: ['effect/buff_speed.atlas'], interval: 200 },
  { kind: DiceCollection.Crit_Dice, bit: 1, reachesNeighbours: true, effects: ['effect/buff_crit.atlas'], interval: 150 },
  {
    kind: DiceCollection.Hell_Dice,
    bit: 2,
    reachesNeighbours: true,
    effects: ['effect/buff_death.atlas', 'effect/buff_death_1.atlas'],
    interval: 120,
  },
  { kind: DiceCollection.Moon_Dice, bit: 3, reachesNeighbours: true, effects: ['effect/buff_moon.atlas'], interval: 100 },
  { kind: DiceCollection.Drum_Dice, bit: 4, reachesNeighbours: true, effects: ['effect/buff_drum.atlas'], interval: 100 },
  {
    kind: DiceCollection.Berserker_Dice,
    bit: 5,
    reachesNeighbours: true,
    effects: ['effect/buff_berserker.atlas'],
    interval: 100,
  },
  {
    kind: DiceCollection.Cross_Buff_Dice,
    bit: 6,
    reachesNeighbours: false,
    effects: ['effect/buff_cross_0.atlas', 'effect/buff_cross_1.atlas'],
    interval: 100,
  },
  {
    kind: DiceCollection.Time_Dice,
    bit: 30,
    reachesNeighbours: false,
    effects: ['effect/buff_time.atlas', 'effect/buff_time1.atlas'],
    interval: 100,
  },
];

const bitsOf = (list: readonly Aura[]) => list.reduce((set, { bit }) => set | (1 << bit), 0);
const roundBits = bitsOf(auras.filter(({ reachesNeighbours }) => reachesNeighbours));

/** The set of auras with that of the kind added, if it has one. */
export const checkBuff = (set: number, kind: number): number => set | bitsOf(auras.filter((aura) => aura.kind === kind));

/** Whether any aura of the set reaches neighbours. */
export const checkRoundBuff = (set: number): boolean => (set & roundBits) !== 0;
