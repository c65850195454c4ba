import { formatValue } from '../../common';
import type { DiceEntity } from '../../model';
import { AppConfig, type DiceawakenVo, t } from '../../tables';

/** One line of what a die can do. */
export interface Attribute {
  icon: string;
  label: string;
  value: string;
  /** The change shown beside the value, with its sign. */
  gain?: string;
}

/** Which gains stand beside the values. */
export enum AttributeView {
  /** Those of the next level, if the die can be upgraded. */
  level,
  /** Those of one power-up in battle. */
  powerUp,
  /** Those of the power-ups bought in this battle. */
  battle,
}

const icon = (number: number) => `library/attr_icon_${number}.png`;
/** Shown in place of a value that a die does not have. */
export const noValue = '- - -';

const blank: Attribute = { icon: icon(0), label: noValue, value: noValue };
const specials = [1, 2] as const;

const signed = (sign: string, mode: number, amount: number) => (amount ? sign + formatValue(mode, amount) : undefined);

/** A die's six attributes at its level. */
export function attributesOf(die: DiceEntity, view = AttributeView.level): Attribute[] {
  const row = die.dice;
  if (!row) return [];
  const powerUps = view === AttributeView.battle ? die.scienceLv - 1 : 1;
  const isGrowing = die.checkCanLevel();
  const gained = (level: number, powerUp: number) => {
    if (view === AttributeView.level) return isGrowing ? level : 0;
    return powerUp * powerUps;
  };
  return [
    { icon: icon(1), label: t('攻击特效'), value: row.explain || noValue },
    {
      icon: icon(2),
      label: t('攻击力'),
      value: die.attack ? formatValue(0, die.attack) : noValue,
      gain: signed('+', 0, gained(row.upgradeattack, row.attackup)),
    },
    {
      icon: icon(3),
      label: t('攻击速度'),
      value: die.speed ? formatValue(2, die.speed) : noValue,
      gain: signed('-', 2, gained(row.upgradespeed, 0)),
    },
    { icon: icon(4), label: t('目标'), value: row.targettype === -1 ? noValue : t(`dice_target_${row.targettype}`) },
    ...specials.map((n) => {
      if (!row[`special${n}`]) return blank;
      const mode = row[`displaymode${n}`];
      const gain = gained(row[`upgradeeffect${n}`], row[`effectup${n}`]);
      return {
        icon: row[`effectIcon${n}`],
        label: row[`special${n}`],
        value: formatValue(mode, die[`num${n}`]),
        gain: signed(row[`uptype${n}`] ? '-' : '+', mode, gain),
      };
    }),
  ];
}

/** The attributes that grow with the level: their present values, and what `levels` more levels add. */
export function growthOf(die: DiceEntity, levels = 1): Attribute[] {
  const row = die.dice;
  if (!row) return [];
  const [, attack, speed, , ...effects] = attributesOf(die);
  const grown: [attribute: Attribute, sign: string, mode: number, perLevel: number][] = [
    [attack, '+', 0, row.upgradeattack],
    [speed, '-', 2, row.upgradespeed],
    ...specials.map((n, i): (typeof grown)[number] => {
      const perLevel = row[`special${n}`] ? row[`upgradeeffect${n}`] : 0;
      return [effects[i], row[`uptype${n}`] ? '-' : '+', row[`displaymode${n}`], perLevel];
    }),
  ];
  return grown
    .filter(([, , , perLevel]) => perLevel)
    .map(([attribute, sign, mode, perLevel]) => ({ ...attribute, gain: sign + formatValue(mode, perLevel * levels) }));
}

export const awakeningText = (awakenings: number): string => (awakenings ? t('觉醒等级lvx', [awakenings]) : t('未觉醒'));

type AwakenNumber = { [Key in keyof DiceawakenVo]: DiceawakenVo[Key] extends number ? Key : never }[keyof DiceawakenVo];

/** What awakening gives a die at `from`, and what it gains up to `to`. Co-op battles have their own figures. */
export function awakeningOf(die: DiceEntity, from: DiceawakenVo, to = from, isCoop = false): Attribute[] {
  const more = (key: AwakenNumber) => to[key] - from[key];
  const suffix = isCoop ? '1' : '';
  const [attackKey, speedKey] = [`attack${suffix}`, `speed${suffix}`] as ['attack' | 'attack1', 'speed' | 'speed1'];
  const awakeSpeed = isCoop ? die.awakeSpeed1 : die.awakeSpeed;
  /** `direction` is -1 if a larger figure means a reduction. */
  const change = (key: AwakenNumber, mode = 1, direction = 1) =>
    signed(more(key) * direction > 0 ? '+' : '-', mode, Math.abs(more(key)));
  const part = (key: AwakenNumber) => (from[key] ? formatValue(1, from[key]) : noValue);
  return [
    {
      icon: icon(2),
      label: t('攻击力提升'),
      value: die.attack ? `${formatValue(1, from[attackKey])}(${isCoop ? die.awakeAttack1 : die.awakeAttack})` : noValue,
      gain: change(attackKey),
    },
    {
      icon: icon(3),
      label: t('攻击速度'),
      value: awakeSpeed ? formatValue(2, awakeSpeed) : noValue,
      gain: change(speedKey, 2, -1),
    },
    { icon: icon(7), label: t('召唤概率'), value: part('probability'), gain: change('probability') },
    { icon: icon(6), label: t('暴击伤害提升'), value: part('critratedamage'), gain: change('critratedamage') },
    ...(isCoop ? ([3, 4] as const) : specials).map((n) => {
      if (!from[`special${n}`]) return blank;
      const mode = from[`displaymode${n}`];
      return {
        icon: AppConfig.ICON_URL + from[`specialicon${n}`],
        label: from[`special${n}`],
        value: formatValue(mode, from[`num${n}`]),
        gain: change(`num${n}`, mode),
      };
    }),
  ];
}
