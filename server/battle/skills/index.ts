import type { Die } from '../die';
import { auras } from './auras';
import { merges } from './merges';
import { shots } from './shots';
import type { Skill } from './skill';
import { timed } from './timed';

export type { Skill } from './skill';

/** Skills by the name that the dice table gives them. Those missing here are rules of how dice go together (see `moves.ts`). */
const skills: Record<string, Skill> = { ...shots, ...auras, ...timed, ...merges };

export const skillOf = (die: Die): Skill | undefined => skills[die.kind.row.skilltype];
