import type { FightDiceVo } from '../model/fightDice';

export interface Counter {
  value: (die: FightDiceVo) => number | undefined;
  color: string | ((die: FightDiceVo) => string);
  /** Plays over the die when the count changes. */
  effect?: (die: FightDiceVo) => string;
  /** Where the effect is pinned, from its top. */
  effectY?: number;
}

/** What the view of a kind does beyond the plain one. Clips named "…_8" are the figure that a kind makes when it acts. */
export interface DieKind {
  /** The kind's second bullet is for skill shots, or for those that lay something on the ground. */
  second?: {
    ground?: boolean;
    /** Its effect begins so many milliseconds before the shot. */
    lead?: number;
    effect?: string;
    /** Turned into another kind the die forgets it. */
    forgets?: boolean;
  };
  bullet?: (die: FightDiceVo) => number;
  /** The clip of a shot, or of a skill that hits a monster. */
  shot?: (die: FightDiceVo) => string | undefined;
  skill?: (die: FightDiceVo) => string;
  /** What the die does between its deeds: another clip, another pace. */
  rest?: (die: FightDiceVo, state: number) => { clip?: string; rate?: number };
  counter?: Counter;
  /** Lies around the die as long as this holds. */
  halo?: { shows: (die: FightDiceVo) => boolean; picture?: string; effect?: string };
  /** A change of state after which the face opens anew. */
  opens?: (state: number, last: number) => boolean;
}

const highestLevel = 7;
const isAwake = (die: FightDiceVo) => die.awakennum > 0;
const figure = (die: FightDiceVo) => `dice_${isAwake(die) ? 'awake_' : ''}normal_8`;
const dealt = (die: FightDiceVo) => die.userDice && die.userDice.num + 1;
const byConnection = ({ numconnection }: FightDiceVo) => (numconnection > 1 ? { rate: numconnection / 10 } : {});
const shootsWithFigure = (die: FightDiceVo) => (isAwake(die) && die.state ? undefined : figure(die));

/** By the names that the rules give the views. Kinds that are missing here are plain. */
export const dieKinds: Record<string, DieKind> = {
  ArrowDice: { second: { lead: 100, effect: 'skill_arraw', forgets: true } },
  IceblastDice: { second: { lead: 150, effect: 'skill_iceblast', forgets: true } },
  PoisonExplosionDice: { second: { forgets: true } },
  PyroblastDice: { second: {}, rest: byConnection },
  BurstDice: { second: {}, shot: shootsWithFigure },
  ShieldDice: { second: { ground: true } },
  GunDice: { bullet: ({ bulletArr, level }) => bulletArr[level < highestLevel ? 0 : 1] ?? 0 },
  FireEffectDice: { shot: shootsWithFigure },
  ThorDice: {
    shot: (die) => (die.level < highestLevel ? figure(die) : undefined),
    rest: ({ level }) => (level < highestLevel ? {} : { rate: 1 }),
  },
  FairyDice: { skill: (die) => (die.state ? figure(die).replace('normal', 'active_1') : figure(die)) },
  SeiyaDice: { skill: figure },
  IceDragonDice: { skill: figure },
  GearDice: { rest: byConnection },
  MagicCircleDice: { rest: (_die, state) => (state ? {} : { rate: 1 }) },
  BerserkerDice: { rest: (die) => (die.bufftype === 1 ? { clip: figure(die) } : {}) },
  SunDice: {
    opens: (state) => state === 1,
    halo: { shows: ({ state }) => state === 1, picture: 'sun_round' },
  },
  MoonGodDice: { halo: { shows: isAwake, effect: 'buff_change' } },
  ComboDice: {
    counter: {
      value: dealt,
      color: '#ffd873',
      effect: ({ userDice }) => (userDice?.combodouble === 1 ? 'combo_1' : 'combo'),
      effectY: 92,
    },
  },
  EatDice: {
    counter: {
      value: dealt,
      color: ({ state }) => (state ? '#cefbff' : '#ffe9df'),
      effect: () => 'eat_combo',
    },
  },
  OracleDice: {
    skill: figure,
    counter: {
      value: dealt,
      color: '#f5db57',
      effect: ({ userDice }) => (userDice?.combodragon === 1 ? 'oracle_combo1' : 'oracle_combo'),
    },
  },
  SatanDice: {
    counter: { value: dealt, color: '#ffadb8', effect: () => 'satan_combo' },
  },
  NevermoreDice: { counter: { value: ({ layer }) => layer, color: '#f6e0ff' } },
};
