import type { Message, Reply } from '../protocol';
import { DataBase, type SyncytiumdiceVo } from '../tables';
import { LevelupItem } from './materials';
import { ClientObject } from './store';

/** The player's state of one combo skill. */
export class ComboSkillVo {
  readonly type: number;
  readonly level: number;
  readonly maxlevel: number;
  /** What the next level costs. */
  readonly articleList: LevelupItem[];

  constructor({ type, level, maxlevel, rewardlist }: Message<'CombinationSkills'>) {
    this.type = type;
    this.level = level;
    this.maxlevel = maxlevel;
    // The top level has no cost, but its empty text is parsed into one entry without an item.
    this.articleList = (this.syncytiumskill?.cost ?? []).flatMap(({ id, num }) => {
      const has = rewardlist.find((item) => item.id === id)?.num ?? 0;
      return id ? Object.assign(new LevelupItem(), { id, num, has }) : [];
    });
  }

  get syncytiumskill() {
    return DataBase.getSyncytiumskill(this.type, this.level);
  }
  get nextsyncytiumskill() {
    return this.ismax ? undefined : DataBase.getSyncytiumskill(this.type, this.level + 1);
  }
  get ismax(): boolean {
    return this.level >= this.maxlevel;
  }
  get enough(): boolean {
    return this.articleList.every((item) => item.enough);
  }
}

export class ComboSkillList extends ClientObject {
  list: ComboSkillVo[] = [];
  /** Combo id to the state of its reward: 1 can be claimed, 2 is claimed. */
  stateDic = new Map<number, number>();

  init({ skills, syncy }: Reply<'COMBO_SKILL_INFO'>): void {
    this.list = skills.map((skill) => new ComboSkillVo(skill));
    this.stateDic = new Map(syncy.map(({ id, status }) => [id, status]));
  }

  getSkillByType(type: number): ComboSkillVo | undefined {
    return this.list.find((skill) => skill.type === type);
  }
}

export const comboSkills = new ComboSkillList();

/** A combo skill that a line-up activates, always at the player's present level. */
export class ComboSkillActiveVo {
  constructor(
    readonly type: number,
    readonly dicegroupList: SyncytiumdiceVo[],
  ) {}

  get level(): number {
    return comboSkills.getSkillByType(this.type)?.level ?? 0;
  }
  get syncytiumskill() {
    return DataBase.getSyncytiumskill(this.type, this.level);
  }
}

export class ComboSkillActiveList {
  /** The combos of the line-up, as the server found them. */
  readonly groupList: SyncytiumdiceVo[];
  /** One entry per skill, in the order in which each first occurs. */
  readonly skillList: ComboSkillActiveVo[];

  constructor(ids: readonly number[] = []) {
    this.groupList = ids.flatMap((id) => DataBase.getElementById('syncytiumdice', id) ?? []);
    const types = [...new Set(this.groupList.map((row) => row.type))];
    this.skillList = types.map((type) => {
      const rows = this.groupList.filter((row) => row.type === type);
      return new ComboSkillActiveVo(type, rows);
    });
  }
}
