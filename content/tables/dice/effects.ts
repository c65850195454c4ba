/*
 * Describes the values that special effects can carry, keyed by the name a dice row uses to refer
 * to them. Each entry is a tuple of a label in Chinese and English, the way the value is shown,
 * and an icon name, and several entries share one icon. The `satisfies` check holds every entry to
 * that shape yet keeps the exact keys, which is what lets the union of names at the end be derived
 * from the table.
 */
import type { Text } from '../text';

/**
 * The tuple check on `effects` rejects any other word, so a new way of showing a value has to be
 * added here before an entry can use it.
 */
type Shown = 'number' | 'percent' | 'seconds';

/** The values that a kind's special effects can have: label, how they are shown, icon. */
export const effects = {
  splash: [['溅射伤害', 'Splash damage'], 'number', 'splash'],
  chain: [['连锁伤害', 'Chain damage'], 'number', 'chain'],
  jumps: [['连锁目标', 'Extra targets'], 'number', 'chain'],
  poison: [['每秒伤害', 'Damage per second'], 'number', 'poison'],
  slow: [['减速', 'Slows by'], 'percent', 'slow'],
  chance: [['触发几率', 'Chance'], 'percent', 'chance'],
  stun: [['定身时间', 'Holds for'], 'seconds', 'stun'],
  boss: [['首领增伤', 'Bonus against bosses'], 'percent', 'boss'],
  luck: [['最高加成', 'Up to'], 'percent', 'chance'],
  skill: [['技能伤害', 'Skill damage'], 'number', 'skill'],
  hits: [['蓄力次数', 'Shots to charge'], 'number', 'charge'],
  more: [['伤害加成', 'Bonus damage'], 'percent', 'power'],
  atSeven: [['七点增伤', 'Bonus at 7 pips'], 'percent', 'power'],
  cap: [['加成上限', 'Highest bonus'], 'percent', 'power'],
  weaken: [['易伤', 'Target takes more'], 'percent', 'weaken'],
  life: [['生命伤害', 'Share of its life'], 'percent', 'skill'],
  every: [['间隔', 'Every'], 'seconds', 'time'],
  lasts: [['持续时间', 'Lasts'], 'seconds', 'time'],
  haste: [['攻速加成', 'Faster shots'], 'percent', 'speed'],
  tempo: [['攻速增减', 'Changes speed by'], 'percent', 'speed'],
  crit: [['暴击率加成', 'More critical hits'], 'percent', 'crit'],
  critDamage: [['暴击伤害', 'Critical damage'], 'percent', 'crit'],
  power: [['攻击加成', 'Stronger shots'], 'percent', 'power'],
  sway: [['伤害增减', 'Changes damage by'], 'percent', 'power'],
  sp: [['能量', 'SP'], 'number', 'sp'],
  spForMonsters: [['击败能量', 'SP per monster'], 'number', 'sp'],
  spForMerging: [['合成能量', 'SP for merging'], 'number', 'sp'],
  growth: [['每层伤害', 'Damage per stack'], 'number', 'power'],
  link: [['每个同伴增伤', 'Bonus per companion'], 'percent', 'link'],
  push: [['击退距离', 'Throws back'], 'number', 'push'],
  guests: [['额外怪物', 'Extra monsters'], 'number', 'chain'],
  door: [['觉醒后开门', 'Door, once awakened'], 'seconds', 'time'],
  trap: [['陷阱伤害', 'Trap damage'], 'number', 'trap'],
} satisfies Record<string, readonly [label: Text, shown: Shown, icon: string]>;

/**
 * Follows the table by itself: a new entry widens the union, and removing or renaming one makes
 * rows typed as `DiceRow` that still use the old name fail to compile. Annotating `effects` as a
 * `Record<string, …>` instead of using `satisfies` would turn this into plain `string` and lose
 * that check.
 */
export type EffectName = keyof typeof effects;
