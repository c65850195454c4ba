import { Circle } from './circle';
import type { Mode } from './mode';
import { Coop, Solo, WorldBoss } from './rounds';
import { Survival } from './survival';
import { Versus } from './versus';

export type { Earned, Mode, Result } from './mode';

const duels = [0, 2, 3, 4, 7, 8, 9];

/** A fresh mode for one battle; nothing for a fight type that does not exist. */
export function modeOf(fighttype: number): Mode | undefined {
  if (duels.includes(fighttype)) return new Versus(fighttype);
  if (fighttype === 1) return new Coop(1);
  if (fighttype === 5) return new Circle(5);
  if (fighttype === 6) return new Survival(6);
  if (fighttype === 100) return new Solo(100);
  return fighttype === 102 ? new WorldBoss(102) : undefined;
}
