/*
 * Turns the combo skills listed by the server into objects that combine table rows with the levels
 * of the side's own dice. The list builds its skills, each skill builds its groups, and each group
 * builds its dice. The line-up map must therefore be filled before setInfo is called, as levels
 * are read from it during construction.
 */
import { DiceEntity } from '../../../model';
import type { Message } from '../../../protocol';
import { DataBase, type SyncytiumskillVo } from '../../../tables';
import type { FightScienceVo } from './fightScience';

/** A group of dice that makes up a combo skill. */
export class FightComboSkillDiceVo {
  readonly diceList: DiceEntity[];

  constructor(
    readonly id: number,
    lineUp: ReadonlyMap<number, FightScienceVo>,
  ) {
    // The id is already assigned here, so the getter works. An unknown group gives an empty list,
    // and a die absent from the line-up gets level 0.
    this.diceList = (this.syncytiumdice?.diceids ?? []).map(
      (diceid) => new DiceEntity({ diceid, active: true, level: lineUp.get(diceid)?.level ?? 0 }),
    );
  }

  get syncytiumdice() {
    return DataBase.getElementById('syncytiumdice', this.id);
  }
}

export class FightComboSkillVo {
  readonly type: number;
  readonly level: number;
  readonly dicegroupList: FightComboSkillDiceVo[];

  constructor(
    { type, level, combinationskillid }: Message<'Combinationskillfight'>,
    lineUp: ReadonlyMap<number, FightScienceVo>,
  ) {
    this.type = type;
    this.level = level;
    this.dicegroupList = combinationskillid.map((id) => new FightComboSkillDiceVo(id, lineUp));
  }

  get syncytiumskill(): SyncytiumskillVo | undefined {
    return DataBase.getSyncytiumskill(this.type, this.level);
  }
}

/** The combo skills that a side's line-up brings into the battle. */
export class FightComboSkillList {
  skillList: FightComboSkillVo[] = [];
  groupList: FightComboSkillDiceVo[] = [];
  /** The group of highest priority, the first one among equals, and the skill that it belongs to. */
  maxgroup: FightComboSkillDiceVo | undefined = undefined;
  maxskill: FightComboSkillVo | undefined = undefined;

  setInfo(skills: readonly Message<'Combinationskillfight'>[], lineUp: ReadonlyMap<number, FightScienceVo>): void {
    this.skillList = skills.map((skill) => new FightComboSkillVo(skill, lineUp));
    this.groupList = this.skillList.flatMap((skill) => skill.dicegroupList);
    const priorityOf = (group: FightComboSkillDiceVo) => group.syncytiumdice?.priority || 0;
    // Priorities 2, 5, 5 give 5, and find then takes the second group. Without groups the maximum
    // is -Infinity, and both maxgroup and maxskill become undefined.
    const highest = Math.max(...this.groupList.map(priorityOf));
    this.maxgroup = this.groupList.find((group) => priorityOf(group) === highest);
    // Matches by identity, which works because groupList holds the same objects as the skills.
    this.maxskill = this.skillList.find((skill) => skill.dicegroupList.includes(this.maxgroup!));
  }
}
