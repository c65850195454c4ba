/*
 * Ties fight types to the classes with their rules and builds a new instance on request. Several
 * types share one class, so the type number is handed on to the constructor.
 */
import { FightTypeEnum } from '../../../src/protocol';
import { Circle } from './circle';
import type { Mode } from './mode';
import { Coop, Solo, WorldBoss } from './rounds';
import { Survival } from './survival';
import { Versus } from './versus';

export type { Earned, Mode, Result } from './mode';

const modes: Partial<Record<number, new (fighttype: number) => Mode>> = {
  [FightTypeEnum.PVP_FIGHT]: Versus,
  [FightTypeEnum.PVE_FIGHT]: Coop,
  [FightTypeEnum.MIRROR_FIGHT]: Versus,
  [FightTypeEnum.ARENA_FIGHT]: Versus,
  [FightTypeEnum.ROYALE_FIGHT]: Versus,
  [FightTypeEnum.CIRCLE_FIGHT]: Circle,
  [FightTypeEnum.MULTIPLY_FIGHT]: Survival,
  [FightTypeEnum.BAN_FIGHT]: Versus,
  [FightTypeEnum.FUN_FIGHT]: Versus,
  [FightTypeEnum.OPENFIRE_FIGHT]: Versus,
  [FightTypeEnum.PERSON_FIGHT]: Solo,
  [FightTypeEnum.WORLDBOSS_FIGHT]: WorldBoss,
};

/** A fresh mode for one battle; nothing for a fight type that does not exist. */
export function modeOf(fighttype: number): Mode | undefined {
  // A number without an entry gives undefined, and the && below returns that instead of calling
  // new on it.
  const OfType = modes[fighttype];
  return OfType && new OfType(fighttype);
}
