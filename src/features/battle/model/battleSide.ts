import type { Message } from '../../../protocol';
import { DataBase } from '../../../tables';
import { directBuff } from './buffs';
import { FightComboSkillList } from './comboSkills';
import { FightDiceVo } from './fightDice';
import { FightScienceVo } from './fightScience';
import { FightGroundBuff, GroundState, WipeState } from './groundBuff';
import { MonsterPresence, PVPFightMonster } from './monster';

type Muzzle = Message<'Dicefightmuzzle'>;

/** The fields of a snapshot that describe one side. */
export const entryFields = [
  'dices',
  'fightdice',
  'fightmuzzle',
  'groundBuff',
  'combinationskillfight',
  'life',
  'sp',
  'playername',
  'rank',
  'serveruid',
  'avatar',
  'bg',
  'privilege',
  'unreported',
  'awakendicetime',
  'circlemessage',
] as const;

/** At most this many ground buffs of a list are shown; the others count as already shown. */
const mostGroundBuffs = 1000;

const pick = <T>(list: readonly T[]): T | undefined => list[Math.floor(Math.random() * list.length)];

/** One of the two sides of a battle: a player with their line-up, their board, and the path that they defend. */
export class BattleSide {
  /** The line-up, in the server's order and by kind. */
  dices: FightScienceVo[] = [];
  diceDic = new Map<number, FightScienceVo>();
  /** The board; the position in the list is the id of the cell. */
  diceTower: FightDiceVo[] = [];
  /** Every muzzle by its id. */
  batteryDic = new Map<number, Muzzle>();

  life = 0;
  /** The opponent's SP are not updated after the start of the battle. */
  sp = 0;
  playername = '';
  rank = 0;
  serveruid = 0;
  /** The avatar. */
  head = 0;
  /** The skin of the battlefield. */
  bg = 0;
  privilege = 0;
  /** -1: there is nothing to report; 1: this player has reported the other. */
  reported = 0;
  /** How long the wild door on this side's path stays open; 0 without one. */
  wildTime = 0;
  circle: Message<'Circlemessage'> | undefined = undefined;
  comboSkill = new FightComboSkillList();
  /** The auras that act on this board. */
  buff = 0;

  monsters: PVPFightMonster[] = [];
  monsterDic = new Map<number, PVPFightMonster>();
  /** 1 when the last synchronisation brought a boss. */
  bossout = 0;
  groundBuffs: FightGroundBuff[] = [];
  groundBuffDic = new Map<number, FightGroundBuff>();

  /** 0 for the player's own side, 1 for the opponent's or the partner's. */
  constructor(readonly type: 0 | 1) {}

  get skin() {
    return DataBase.getElementById('skin', this.bg);
  }
  get rankVo() {
    return DataBase.getElementById('rank', this.rank);
  }

  init(entry: Pick<Message<'Crossmain'>, (typeof entryFields)[number]>, prices: readonly number[]): void {
    this.dices = entry.dices.map((dice) => {
      const science = new FightScienceVo();
      science.setData(dice);
      science.setCost(prices);
      return science;
    });
    this.diceDic = new Map(this.dices.map((science) => [science.id, science]));
    this.diceTower = entry.fightdice.map((cell) => {
      const vo = new FightDiceVo();
      this.setCell(vo, cell);
      return vo;
    });
    this.life = entry.life;
    this.sp = entry.sp;
    this.playername = entry.playername;
    this.rank = entry.rank;
    this.serveruid = entry.serveruid;
    this.head = entry.avatar;
    this.bg = entry.bg;
    this.privilege = entry.privilege;
    this.reported = entry.unreported;
    this.wildTime = entry.awakendicetime;
    this.comboSkill.setInfo(entry.combinationskillfight, this.diceDic);
    this.clearMonsters();

    this.groundBuffs = [...entry.groundBuff].reverse().map((buff, i) => {
      const vo = new FightGroundBuff();
      vo.setData(buff);
      if (i > mostGroundBuffs) vo.state = GroundState.shown;
      return vo;
    });
    this.groundBuffDic = new Map(this.groundBuffs.map((vo) => [vo.id, vo]));

    this.batteryDic = new Map();
    this.addMuzzles(entry.fightmuzzle.filter(({ id }, i, all) => all.findIndex((one) => one.id === id) === i));
  }

  /** Puts a die on a cell, with its kind's entry of the line-up. */
  setDice(vo: FightDiceVo, diceid: number, level: number, awakennum: number): void {
    vo.setDice(diceid, level, awakennum);
    vo.setDiceInfo(this.diceDic.get(diceid));
  }

  addMuzzles(muzzles: readonly Muzzle[]): void {
    for (const muzzle of muzzles) {
      const cell = this.diceTower[muzzle.fightdiceid];
      if (!cell) continue;
      this.batteryDic.set(muzzle.id, muzzle);
      cell.batteryList.push(muzzle);
    }
  }

  /** Adds newly planned shots to muzzles already known. */
  addShots(muzzles: readonly Muzzle[]): void {
    for (const { id, nextattack } of muzzles) this.batteryDic.get(id)?.nextattack.push(...nextattack);
  }

  /** Applies the server's changes to cells. Returns whether all of their dice can still be moved. */
  changeDice(entries: readonly Message<'FightDice'>[]): boolean {
    let canmove = true;
    for (const entry of entries) {
      const cell = this.diceTower[entry.id];
      // Dice come and go by moves; only some changes turn one kind into another.
      const isMeant = cell && (entry.diceid === cell.diceid || entry.grow || entry.change || entry.exchange);
      if (!isMeant || (!cell.diceid && entry.diceid)) continue;
      if (!entry.diceid) cell.removeDice();
      cell.setData(entry);
      cell.setDiceInfo(this.diceDic.get(entry.diceid));
      cell.setLock(entry.lock);
      cell.setBand(entry.lock1);
      if (!cell.canmove) canmove = false;
      if (cell.changemuzzle) cell.batteryList = [];
      cell.changemuzzle = 0;
    }
    return canmove;
  }

  /** Takes over the server's whole board. Cells that already agree keep their state, and only get new muzzles. */
  resyncDice(entries: readonly Message<'FightDice'>[]): void {
    for (const entry of entries) {
      const cell = this.diceTower[entry.id];
      if (!cell) continue;
      cell.batteryList = [];
      if (entry.diceid === cell.diceid && entry.level === cell.level) continue;
      cell.unsame = true;
      cell.generation++;
      this.setCell(cell, entry);
    }
  }

  /** Sets the power-up level of a kind. */
  setScience(id: number, level: number): void {
    for (const science of this.dices) if (science.id === id) science.technologylevel = level;
    for (const cell of this.diceTower) if (cell.diceid === id) cell.setScienceUp();
  }

  updateMonsters(entries: readonly Message<'Monstercross'>[], time: number): void {
    this.bossout = 0;
    const listed = entries.map((entry) => {
      const known = this.monsterDic.get(entry.id);
      const vo = known ?? new PVPFightMonster(this.type);
      vo.setData(entry, time);
      if (known) vo.deathState = MonsterPresence.present;
      else if (vo.isBoss) this.bossout = 1;
      return vo;
    });
    const here = new Set(listed);
    for (const vo of this.monsters) if (!here.has(vo)) vo.deathState = MonsterPresence.gone;
    // Known monsters keep their place in the list.
    this.monsters = [...new Set([...this.monsters.filter((vo) => here.has(vo)), ...listed])];
    this.monsterDic = new Map(this.monsters.map((vo) => [vo.id, vo]));
  }

  /** Replaces everything on the path with the boss. */
  setBoss(id: number, monsterid: number, blood: number): void {
    const vo = Object.assign(new PVPFightMonster(this.type), { id, monsterid, blood, deathState: MonsterPresence.present });
    this.monsters = [vo];
    this.monsterDic = new Map([[id, vo]]);
  }

  clearMonsters(): void {
    this.monsters = [];
    this.monsterDic = new Map();
  }

  /** Takes over one of the two lists of ground buffs. A missing buff counts as removed, and is deleted the next time. */
  updateGroundBuffs(entries: readonly Message<'GroundBuff'>[], showtype: number): void {
    const listed = new Set(entries.map(({ id }) => id));
    for (const vo of this.groundBuffs) {
      if (vo.showtype !== showtype) continue;
      if (vo.wipe === WipeState.live) vo.wipe = WipeState.removed;
      else if (vo.wipe === WipeState.removed && !listed.has(vo.id)) this.groundBuffDic.delete(vo.id);
    }
    this.groundBuffs = [...this.groundBuffDic.values()];
    let count = 0;
    for (const entry of [...entries].reverse()) {
      let vo = this.groundBuffDic.get(entry.id);
      if (!vo) {
        vo = new FightGroundBuff();
        vo.showtype = showtype;
        vo.state = directBuff(entry.buffid) ? GroundState.fresh : GroundState.thrown;
        this.groundBuffs.push(vo);
        this.groundBuffDic.set(entry.id, vo);
      }
      vo.setData(entry);
      if (vo.state !== GroundState.thrown && count >= mostGroundBuffs) continue;
      count++;
      if (vo.wipe === WipeState.removed && vo.showtype === showtype) vo.wipe = WipeState.live;
    }
  }

  /** A random empty cell on which no removal animation is playing. */
  getEmptyGrid(): FightDiceVo | undefined {
    return pick(this.diceTower.filter((cell) => !cell.diceid && isCalm(cell)));
  }

  /** A random cell with a die that is not being removed. */
  getTakenGrid(): FightDiceVo | undefined {
    return pick(this.diceTower.filter((cell) => cell.diceid && cell.level > 0 && isCalm(cell)));
  }

  private setCell(vo: FightDiceVo, entry: Message<'FightDice'>): void {
    vo.setData(entry);
    vo.setDiceInfo(this.diceDic.get(entry.diceid));
    vo.lockState = entry.lock;
    vo.bandState = entry.lock1;
  }
}

const isCalm = ({ delAni, downAni, kill }: FightDiceVo) => !delAni && !downAni && !kill;
