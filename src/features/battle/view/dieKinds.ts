import { DiceCollection as D, mostPips } from '../../../protocol';
import type { FightDiceVo } from '../model/fightDice';

export interface Counter {
  value: (die: FightDiceVo) => number | undefined;
  color: string | ((die: FightDiceVo) => string);
  stroke?: string;
  /** The size below which long numbers do not shrink. */
  smallest?: number;
  /** Plays over the die when the count changes. */
  effect?: (die: FightDiceVo) => string;
  /** Where the effect is pinned, from its top. */
  effectY?: number;
}

/** What the view of a kind does beyond the plain one. Clips named "…_8" play when a die fires or uses its skill. */
export interface DieKind {
  /** The kind's second bullet is for skill shots, or for those that lay something on the ground. */
  secondBullet?: {
    ground?: boolean;
    /** Milliseconds by which its effect begins before the shot. */
    lead?: number;
    effect?: string;
    /** A loaded second bullet is lost when a boss turns the die into another kind. */
    lostOnChange?: boolean;
  };
  bullet?: (die: FightDiceVo) => number;
  /** The clip of a shot, or of a skill that hits a monster. */
  shot?: (die: FightDiceVo) => string | undefined;
  skill?: (die: FightDiceVo) => string;
  /** The idle animation, where it has another clip or rate. */
  idle?: (die: FightDiceVo, state: number) => { clip?: string; rate?: number };
  counter?: Counter;
  /** Shown around the die while `shows` holds. */
  halo?: { shows: (die: FightDiceVo) => boolean; picture?: string; effect?: string };
  /** Whether a change of state plays the opening animation again. */
  opens?: (state: number, last: number) => boolean;
}

const isAwake = (die: FightDiceVo) => die.awakennum > 0;
const actionClip = (die: FightDiceVo) => `dice_${isAwake(die) ? 'awake_' : ''}normal_8`;
const shownCount = (die: FightDiceVo) => die.userDice && die.userDice.num + 1;
const byConnection = ({ numconnection }: FightDiceVo) => (numconnection > 1 ? { rate: numconnection / 10 } : {});
const shotClip = (die: FightDiceVo) => (isAwake(die) && die.state ? undefined : actionClip(die));

/** Kinds that differ from the plain die only by playing their firing clip at every shot. */
const recoiling = [
  D.Wind_Dice,
  D.Poison_Dice,
  D.Iron_Dice,
  D.Lock_Dice,
  D.Oblation_Dice,
  D.Infect_Dice,
  D.Buff_Dice,
  D.Mars_Dice,
  D.Angel_Dice,
  D.Water_Dice,
  D.Crossbow_Dice,
  D.Bubble_Dice,
  D.Volcano_Dice,
  D.Katana_Dice,
  D.Sacrifice_Dice,
  D.Bull_Dice,
  D.Firecracker_Dice,
  D.Icelance_Dice,
];

/** Kinds that are missing here are plain. */
export const dieKinds: Partial<Record<number, DieKind>> = {
  [D.Arrow_Dice]: { secondBullet: { lead: 100, effect: 'skill_arraw', lostOnChange: true } },
  [D.Iceblast_Dice]: { secondBullet: { lead: 150, effect: 'skill_iceblast', lostOnChange: true } },
  [D.PoisonExplosion_Dice]: { secondBullet: { lostOnChange: true } },
  [D.Pyroblast_Dice]: { secondBullet: {}, idle: byConnection },
  [D.Burst_Dice]: { secondBullet: {}, shot: shotClip },
  [D.Shield_Dice]: { secondBullet: { ground: true } },
  [D.Gun_Dice]: { bullet: ({ bulletArr, level }) => bulletArr[level < mostPips ? 0 : 1] ?? 0 },
  ...Object.fromEntries(recoiling.map((kind) => [kind, { shot: shotClip }])),
  [D.Thor_Dice]: {
    shot: (die) => (die.level < mostPips ? actionClip(die) : undefined),
    idle: ({ level }) => (level < mostPips ? {} : { rate: 1 }),
  },
  [D.Fairy_Dice]: { skill: (die) => (die.state ? actionClip(die).replace('normal', 'active_1') : actionClip(die)) },
  [D.Seiya_Dice]: { skill: actionClip },
  [D.Ice_Dragon_Dice]: { skill: actionClip },
  [D.Gear_Dice]: { idle: byConnection },
  [D.MagicCircle_Dice]: { idle: (_die, state) => (state ? {} : { rate: 1 }) },
  [D.Berserker_Dice]: { idle: (die) => (die.bufftype === 1 ? { clip: actionClip(die) } : {}) },
  [D.Sun_Dice]: {
    opens: (state) => state === 1,
    halo: { shows: ({ state }) => state === 1, picture: 'sun_round' },
  },
  [D.Moon_God_Dice]: { halo: { shows: isAwake, effect: 'buff_change' } },
  [D.Combination_Dice]: {
    counter: {
      value: shownCount,
      color: '#ef9933',
      effect: ({ userDice }) => (userDice?.combodouble === 1 ? 'combo_1' : 'combo'),
      effectY: 92,
    },
  },
  [D.Eat_Dice]: {
    counter: {
      value: shownCount,
      color: ({ state }) => (state ? '#cefbff' : '#ffe9df'),
      stroke: '#414f6b',
      effect: () => 'eat_combo',
    },
  },
  [D.Oracle_Dice]: {
    skill: actionClip,
    counter: {
      value: shownCount,
      color: '#831616',
      stroke: '#f5db57',
      effect: ({ userDice }) => (userDice?.combodragon === 1 ? 'oracle_combo1' : 'oracle_combo'),
    },
  },
  [D.Satan_Dice]: {
    counter: { value: shownCount, color: '#c64154', stroke: '#0f1f27', smallest: 44, effect: () => 'satan_combo' },
  },
  [D.Nevermore_Dice]: { counter: { value: ({ layer }) => layer, color: '#f6e0ff', stroke: '#671b9f' } },
};
