import type { Message, Reply } from '../protocol';
import { DataBase } from '../tables';
import { ComboSkillActiveList } from './comboSkills';
import { DiceEntity } from './diceEntity';
import { LevelupItem } from './materials';
import { ClientObject, copyFields } from './store';
import { userInfo } from './userInfo';

/** The dice that a player takes into battle together. */
export class DiceGroup {
  id = 0;
  diceidlist: number[] = [];
  /** Trial line-ups only: the level of each die. */
  levellist: number[] = [];
  groupname = '';
  status = 0;
  comboskillList = new ComboSkillActiveList();
  diceGroup: DiceEntity[] = [];

  get isUnlocked(): boolean {
    return this.status === 1;
  }
}

/** The group chosen for each kind of battle. */
export interface ChosenGroups {
  fightid: number;
  coopid: number;
  singleid: number;
  loopid: number;
  multiplyid: number;
  worldid: number;
}

/** The collection: dice owned and not owned, and the line-ups made of them. */
export class DiceList extends ClientObject implements ChosenGroups {
  diceList: DiceEntity[] = [];
  /** A placeholder for every kind that the player can still find. */
  diceunActive: DiceEntity[] = [];
  diceDic = new Map<number, DiceEntity>();
  groupArr: DiceGroup[] = [];
  /** Trial line-ups, lent to newcomers for their first ranked battles. */
  leadgroupArr: DiceGroup[] = [];
  fightid = 0;
  coopid = 0;
  singleid = 0;
  loopid = 0;
  multiplyid = 0;
  worldid = 0;
  /** Critical damage of the whole collection, per mille. */
  criticalstrike = 0;
  /** What another line-up costs. */
  openarticle = new LevelupItem();
  /** Dice as they were before their last upgrade or awakening, until a screen has shown the difference. */
  upgradeDic = new Map<number, DiceEntity>();
  awakeDic = new Map<number, DiceEntity>();

  init(reply: Reply<'DICE_LIST'>): void {
    this.diceList = [];
    this.diceDic = new Map();
    for (const info of reply.dicelist) this.gain(info);
    this.findMissing();
    this.groupArr = reply.groupdice.map((entry) => {
      const group = copyFields(new DiceGroup(), entry);
      this.fill(group, entry.diceidlist, entry.combinationskillids);
      return group;
    });
    this.leadgroupArr = reply.novicegrouplist.map((entry) => {
      const group = copyFields(new DiceGroup(), entry);
      group.comboskillList = new ComboSkillActiveList(entry.combinationskillids);
      group.diceGroup = entry.diceidlist.map((diceid, slot) => new DiceEntity({ diceid, level: entry.levellist[slot] ?? 0 }));
      return group;
    });
    this.fightid = reply.fightid;
    this.coopid = reply.coordinationid;
    this.singleid = reply.personalid;
    this.loopid = reply.loopsectionid;
    this.multiplyid = reply.bloodyid;
    this.worldid = reply.wordbossid;
    this.criticalstrike = reply.criticalstrike;
    const { id = 0, num: has = 0 } = reply.unlockarticle ?? {};
    this.openarticle = Object.assign(new LevelupItem(), { id, has, num: reply.neednum });
  }

  gradeupDice(reply: Reply<'DICE_LEVEL_UP'>): void {
    this.change(reply, this.upgradeDic);
  }

  awakeDice(reply: Reply<'DICE_AWAKE'>): void {
    this.change(reply, this.awakeDic);
  }

  updateGroup({ lineup, diceidlist, combinationskillid }: Reply<'DICE_GROUP_CHANGE' | 'DICE_GROUP_OPEN'>): DiceGroup {
    let group = this.getGroupById(lineup);
    if (!group) {
      group = Object.assign(new DiceGroup(), { id: lineup });
      this.groupArr.push(group);
    }
    this.fill(group, diceidlist, combinationskillid);
    return group;
  }

  unlockGroup(reply: Reply<'DICE_GROUP_OPEN'>): void {
    this.updateGroup(reply).status = 1;
  }

  updateArticle({ num }: Reply<'DICE_GROUP_ITEM_CHANGE'>): void {
    this.openarticle.has = num;
  }

  updateDice({ diceinfo }: Reply<'DICE_CHANGE'>): void {
    const owned = this.diceList.length;
    for (const info of diceinfo) {
      const die = this.getDiceById(info.diceid);
      // A field that the push leaves out is 0, not unchanged.
      if (die) copyFields(Object.assign(die, { isnew: 0, hasnum: 0 }), info);
      else this.gain(info);
    }
    if (this.diceList.length > owned) this.findMissing();
  }

  getGroupById(id: number): DiceGroup | undefined {
    return this.groupArr.find((group) => group.id === id);
  }

  getDiceById(id: number): DiceEntity | undefined {
    return this.diceDic.get(id);
  }

  /** The player's die of a kind, or its placeholder. */
  getDiceAlways(id: number): DiceEntity | undefined {
    return this.getDiceById(id) ?? this.diceunActive.find((die) => die.diceid === id);
  }

  checkHaveDice(id: number): boolean {
    return this.getDiceById(id)?.active ?? false;
  }

  checkHaveAllDices(ids: readonly number[]): boolean {
    return ids.every((id) => this.diceDic.has(id));
  }

  /** How many kinds there are to collect. */
  get totalNum(): number {
    return kindsToCollect().length;
  }

  /** How many upgrades and awakenings the player could do now. */
  getDiceLevelup(): number {
    const ready = this.diceList.map((die) => {
      const upgrade = die.checkCanLevel() && userInfo.gold >= (die.diceConsume?.consumegold ?? 0);
      return Number(upgrade) + Number(die.canAwake);
    });
    return ready.reduce((sum, count) => sum + count, 0);
  }

  /** Owned dice of the qualities that `counts` (one per quality) still allows. */
  getDiceHelpList(counts: readonly number[]): DiceEntity[] {
    return this.diceList.filter((die) => counts[(die.dice?.quality ?? 0) - 1] > 0);
  }

  getDiceChangeList(quality: number): DiceEntity[] {
    return this.diceList.filter((die) => die.dice?.quality === quality);
  }

  getDiceChangeOutList(except: number, quality: number, copies: number): DiceEntity[] {
    return this.getDiceChangeList(quality).filter((die) => die.diceid !== except && die.hasnum >= copies);
  }

  getGroupName(): string[] {
    return this.groupArr.filter((group) => group.isUnlocked).map((group) => group.groupname);
  }

  private gain(info: Message<'DiceInfo'>): void {
    const die = copyFields(new DiceEntity(), info);
    die.active = true;
    this.diceList.push(die);
    this.diceDic.set(die.diceid, die);
  }

  private findMissing(): void {
    this.diceunActive = kindsToCollect()
      .filter(({ id }) => !this.diceDic.has(id))
      .map(({ id, dicelevel }) => new DiceEntity({ diceid: id, level: dicelevel }));
  }

  private fill(group: DiceGroup, ids: number[], combos: number[]): void {
    group.diceidlist = ids;
    group.diceGroup = ids.flatMap((id) => this.getDiceById(id) ?? []);
    group.comboskillList = new ComboSkillActiveList(combos);
  }

  private change({ diceinfo, dicecriticalstrike }: Reply<'DICE_LEVEL_UP' | 'DICE_AWAKE'>, before: Map<number, DiceEntity>): void {
    this.criticalstrike = dicecriticalstrike;
    const die = diceinfo && this.getDiceById(diceinfo.diceid);
    if (!die) return;
    before.set(die.diceid, die.clone());
    if (before === this.upgradeDic) die.hasnum = 0;
    copyFields(die, diceinfo);
  }
}

const kindsToCollect = () => DataBase.getTableByName('dice').filter((row) => row.show !== 1);

export const diceList = new DiceList();
