import type { Die } from '../die';
import type { Monster } from '../monster';
import type { Merge } from '../moves';
import type { Shot } from '../shot';
import type { Side } from '../side';

/** How many times a skill that always works takes effect: usually once, with luck twice. */
export const timesOf = (side: Side, { kind }: Die) => (side.battle.random() * 1000 < kind.boost.luck ? 2 : 1);

/** What a kind does beyond plain shots. A kind needs only those it differs in. */
export interface Skill {
  /** Fills a shot with its hits. */
  shoot?(shot: Shot): void;
  /** Called at every step while the die is not stone. */
  tick?(side: Side, die: Die): void;
  /** Strengthens itself, its neighbours or a whole board; called again whenever a board or a die's state changes. */
  aura?(side: Side, die: Die): void;
  /** It was one of two dice that merged. */
  merged?(merge: Merge, die: Die): void;
  /** It has eaten another die, and stands in its place. */
  ate?(side: Side, die: Die, food: Die): void;
  /** A monster on its path was defeated; `own` tells whether by this die. */
  killed?(side: Side, die: Die, monster: Monster, own: boolean): void;
}
