import { SystemTime } from '../../../common';
import { copyFields } from '../../../model';
import type { Message } from '../../../protocol';
import { BossSkillId, BuffTypeEnum, MonsterType, mostSlowing, slowingBuffs, stoppingBuffs } from '../../../protocol';
import { type BuffVo, DataBase } from '../../../tables';

/** The icon of a buff's stage; buffs without stages have only the first. */
export const buffSkin = (buff: BuffVo | undefined, stage: number): string =>
  (stage === 2 && buff?.iconUrl1) || (stage === 3 && buff?.iconUrl2) || (buff?.iconUrl ?? '');

/** A buff on a monster. Times in milliseconds of the battle clock. */
export class FightBuff {
  buffid = 0;
  type = 0;
  starttime = 0;
  bufftime = 0;
  /** Per mille of speed, or the damage or SP of one tick. */
  num = 0;
  num1 = 0;
  num2 = 0;
  num3 = 0;
  /** Between two ticks. */
  intervaltime = 0;
  /** The stage of buffs that pile up, 1 to 3. */
  buffnum = 0;
  nexttime = 0;

  get buff() {
    return DataBase.getElementById('buff', this.buffid);
  }
  get skin(): string {
    return buffSkin(this.buff, this.buffnum);
  }
}

export enum MonsterPresence {
  /** Listed for the first time. */
  arriving,
  present,
  /** Missing from the last synchronisation: its view plays the death. */
  gone,
}

export enum Phoenix {
  normal,
  egg,
  reborn,
}

export class PVPFightMonster {
  id = 0;
  monsterid = 0;
  blood = 0;
  /** Pixels along the path at `lastTime`. */
  distance = 0;
  lastTime = 0;
  /** SP shown when it dies. */
  addsp = 0;
  deathsp = 0;
  buffList: FightBuff[] = [];
  buffDic = new Map<number, FightBuff>();
  /** What a boss is doing. */
  skill: Message<'Monsterskill'> | undefined = undefined;
  phoenixState = Phoenix.normal;
  /** The boss has shaken off its buffs: until the skill ends, their icons are not updated. */
  clearskill = false;
  deathState = MonsterPresence.arriving;
  /** Kinds that have already shot at it in the current round of random fire. */
  fireSign: number[] = [];

  /** `type` is the side of its path: 0 the player's own, 1 the opponent's. */
  constructor(readonly type: number = 0) {}

  get monster() {
    return DataBase.getElementById('monster', this.monsterid);
  }
  get isBoss(): boolean {
    return this.monster?.type === MonsterType.boss;
  }

  /** Pixels a second. */
  get speed(): number {
    if (this.phoenixState === Phoenix.egg) return 0;
    const now = SystemTime.now();
    const acting = (type: BuffTypeEnum) => {
      const buff = this.buffDic.get(type);
      return buff && buff.starttime <= now ? buff : undefined;
    };
    if (stoppingBuffs.some((type) => acting(type)?.buffnum === 1)) return 0;
    const { skill } = this;
    if (this.isBoss && skill?.skillid === BossSkillId.dash && skill.endtime <= now && now <= skill.nexttime) return skill.speed;
    const slowed = slowingBuffs.reduce((sum, type) => sum + (acting(type)?.num ?? 0), 0);
    const rate = slowed - (acting(BuffTypeEnum.SPEED_UP_BUFF)?.num ?? 0);
    return (this.monster?.speed ?? 0) * (1 - Math.min(rate, mostSlowing) / 1000);
  }

  setData(entry: Message<'Monstercross'>, time: number): void {
    copyFields(this, entry, true);
    this.buffList = entry.buff.map((buff) => copyFields(new FightBuff(), buff, true));
    this.buffDic = new Map(this.buffList.map((buff) => [buff.type, buff]));
    if (this.isBoss) this.skill = entry.monsterskill[0];
    this.lastTime = time;
  }

  /** Takes off the buff of that type, or all of them. */
  removeBuff(type?: number): void {
    this.buffList = type === undefined ? [] : this.buffList.filter((buff) => buff.type !== type);
    if (type === undefined) this.buffDic.clear();
    else this.buffDic.delete(type);
  }

  addSign(diceid: number): void {
    if (!this.fireSign.includes(diceid)) this.fireSign.push(diceid);
  }

  clearSign(diceid: number): void {
    this.fireSign = this.fireSign.filter((id) => id !== diceid);
  }
}
