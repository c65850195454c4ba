import { DataBase } from '../../src/tables';
import type { Combatant } from './combatant';

/** What combo skills add to one kind of dice: per mille, except for the `plain` attack. */
export type Boost = Record<'attack' | 'speed' | 'crit' | 'plain' | 'luck', number>;

const raisedBySkillType: Record<number, keyof Boost> = { 1: 'attack', 2: 'speed', 3: 'crit', 4: 'plain', 5: 'luck' };

/** A combo skill helps only the dice of its active groups, each scaled by its group's coefficient. */
export function boostOf(diceid: number, comboSkills: Combatant['comboSkills']): Boost {
  const boost = { attack: 0, speed: 0, crit: 0, plain: 0, luck: 0 };
  for (const { type, level, combinationskillid } of comboSkills) {
    const value = DataBase.getSyncytiumskill(type, level)?.num ?? 0;
    for (const id of combinationskillid) {
      const group = DataBase.getElementById('syncytiumdice', id);
      if (group?.dicegroup.split(',').includes(String(diceid)))
        boost[raisedBySkillType[type]] += (value * group.coefficient) / 100;
    }
  }
  return boost;
}
