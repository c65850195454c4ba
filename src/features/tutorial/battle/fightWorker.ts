import { MusicPlayer, SystemTime } from '../../../common';
import { type Touch, timers } from '../../../engine';
import { latest, send } from '../../../model';
import { AppConfig, DataBase } from '../../../tables';
import { DamageTarget, DamageVo } from '../../battle/damage';
import { PVPFightGraphWorker } from '../../battle/fightWorker';
import { fightData } from '../../battle/model/fightData';
import type { FightScienceVo } from '../../battle/model/fightScience';
import type { PVPFightMonster } from '../../battle/model/monster';
import { cansyn } from '../../battle/model/rules';
import { BattlePhase } from '../../battle/phase';
import type { CellView } from '../../battle/viewInterfaces';
import { shotsAt } from './aim';
import type { TutorFightNewPanel } from './fightPanel';
import { TutorPVPFightResultPanel } from './resultPanel';
import { TutorFightData } from './script';

/** The player's moves. Each value is the `element` or `className` of the tutorial's steps that ask for that move. */
const Move = { summon: 'btnBuy', powerUp: 'selfScienceBox:0', merge: 'SynDiceTutor' } as const;
type Move = (typeof Move)[keyof typeof Move];
/** SP that the second wave leaves, enough for the next four dice. */
const richEnough = 260;
/** The most milliseconds that the battle moves on in one frame. */
const longestStep = 250;

/** How far the battle has come. The next phase begins whenever no monster is left. */
enum Phase {
  empty,
  firstWave,
  secondWave,
  thirdWave,
  traveller,
  free,
}

/** The first battle. The tutorial tells it when to go on, and is told when a part of it is over. */
export class TutorFightNewGraphWorker extends PVPFightGraphWorker<TutorFightNewPanel> {
  private _step = Phase.empty;
  private _stop = false;
  private _lockoperate = true;
  /** Whether the tutorial has explained what happens when a monster gets through. */
  private hasExplainedLoss = false;
  private readonly script = new TutorFightData();

  constructor(id: string, base: TutorFightNewPanel) {
    super(id, base);
    base.on('.tutor.fight.kill.monster', this.killMonster, this);
    base.on('.tutor.fight.monster.move.out', this.monsterMoveOut, this);
    base.on('.tutor.fight.monster.start', this.monsterFlyOver, this);
  }

  /** Whether a move is blocked. Only what the tutorial asks for is allowed, because later steps rely on each die and all SP. */
  private lockoperate(move: Move): boolean {
    const step = this._lockoperate ? DataBase.getElementById('tutor', AppConfig.TUTOR_STEP) : undefined;
    return !!step && step.element !== move && step.className !== move;
  }

  override relinkOk(): void {
    this.startup();
    this.enterGame();
    this.tellGuide();
  }

  override openDiceInfo(entry: FightScienceVo): void {
    if (!this.lockoperate(Move.powerUp)) super.openDiceInfo(entry);
  }

  override onEnterFrameHandler(): void {
    this.skipLostTime();
    this.base.update();
    this.fillbullet = true;
  }

  override buyDice(): void {
    if (this.lockoperate(Move.summon) || !this.script.summonDice(0)) return;
    this.hasSummoned = true;
    MusicPlayer.playSound('buy_success');
  }

  override startMoveHandler(grid: CellView, touch: Touch): void {
    if (!this.lockoperate(Move.merge)) super.startMoveHandler(grid, touch);
  }

  override movePackGrid(grid: CellView): void {
    const from = this.selectGrid?.vo;
    const to = grid.vo;
    if (this.lockoperate(Move.merge) || grid.type === 1 || !from || !to?.canmove || cansyn(from, to) <= 0) return;
    if (this.script.synDice(from, to)) this.tellGuide();
    MusicPlayer.playSound('syn_success');
  }

  override buyScienceHandler(entry: FightScienceVo): void {
    const { self } = fightData;
    if (this.lockoperate(Move.powerUp) || entry.isMax || entry.price > self.sp) return;
    self.sp -= entry.price;
    self.setScience(entry.id, entry.technologylevel + 1);
    entry.levelup = true;
    this.base.diceLvlup();
    this.showInfo();
    MusicPlayer.playSound('science_lvl_up');
  }

  /** The tutorial lets the battle go on. */
  nextStep(): void {
    if (!this._stop) {
      if (this._step === Phase.thirdWave && !this.hasExplainedLoss) {
        // The wave was over before the tutorial could speak of a loss. It now waits for the end of that wave.
        this.hasExplainedLoss = true;
        this.tellGuide();
      } else this.script.waves[this._step]?.();
      return;
    }
    this.resumeGame();
    if (this._step !== Phase.free) return;
    this.script.addSp();
    this.showInfo();
    timers.once(1000, this, this.startRealFight);
    this._lockoperate = false;
  }

  /** After a pause of the page, or on a slow device, the battle goes on where it was. */
  private skipLostTime(): void {
    const earliest = SystemTime.now() - longestStep;
    for (const { monsters, diceTower } of fightData.sides) {
      for (const monster of monsters) monster.lastTime = Math.max(monster.lastTime, earliest);
      for (const { nextfighttime } of diceTower) {
        nextfighttime.forEach((time, muzzle) => {
          if (time) nextfighttime[muzzle] = Math.max(time, earliest);
        });
      }
    }
  }

  startRealFight(): void {
    this.script.addMonster5();
    this.script.addOppoTower();
  }

  override startFight(): void {
    this._stop = false;
    super.startFight();
  }

  stopGame(): void {
    timers.clear(this);
    this.base.clearBullet();
    this._stop = true;
  }

  /** Continues after a stop, during which monsters do not move and dice do not reload. */
  resumeGame(): void {
    const now = SystemTime.now();
    for (const { monsters, diceTower } of fightData.sides) {
      for (const monster of monsters) monster.lastTime = now;
      for (const cell of diceTower) cell.recoverBattery();
    }
    this.startFight();
  }

  killMonster(killed: PVPFightMonster): void {
    const { sides, self } = fightData;
    if (removeMonster(killed)) sides[killed.type].sp += killed.deathsp;
    this.showInfo();
    if (this.startNextPhase(killed)) return;
    if (this._step === Phase.firstWave && self.sp >= richEnough) {
      this.stopGame();
      this.tellGuide();
    }
  }

  /** Begins the next phase if no monster is left. Returns whether it did. */
  private startNextPhase(last: PVPFightMonster): boolean {
    if (fightData.sides.some(({ monsters }) => monsters.length)) return false;
    this._step++;
    if (this._step === Phase.traveller) this.sendOver(last);
    // The SP of the very first monster is seen before the tutorial speaks of it.
    if (this._step === Phase.firstWave) timers.once(1000, this, this.tellGuide);
    else this.tellGuide();
    return true;
  }

  /** A monster that is defeated here moves on to the opponent. */
  private sendOver(killed: PVPFightMonster): void {
    const place = this.base.getMonster(killed.id);
    this.script.addMonster4(1);
    this._step++;
    const traveller = this.base.getMonster(killed.id + 1);
    if (place && traveller) traveller.flyToOppo(place.x, place.y);
    this.stopGame();
    this.base.unlockMask();
  }

  monsterFlyOver(): void {
    this.tellGuide();
  }

  /** A monster has reached the end of its path. No lesson ends with a defeat. */
  monsterMoveOut(monster: PVPFightMonster): void {
    const { self, oppo, sides } = fightData;
    const side = sides[monster.type];
    const isLesson = this._lockoperate;
    if (removeMonster(monster)) side.life = Math.max(side.life - 1, isLesson ? 1 : 0);
    this.showHp();
    if (isLesson) this.explainLoss(monster);
    else if (this.phase !== BattlePhase.over && Math.min(self.life, oppo.life) <= 0) this.endBattle();
  }

  private explainLoss(monster: PVPFightMonster): void {
    if (this.startNextPhase(monster) || this.hasExplainedLoss || this._step !== Phase.secondWave) return;
    this.hasExplainedLoss = true;
    this.stopGame();
    this.tellGuide();
  }

  private endBattle(): void {
    this.script.stopMonster();
    this.script.endGame();
    this.tellGuide();
    send('TUTOR_REWARD_GET');
  }

  override fireFillerShot(grid: CellView, index: number): void {
    const { monsters } = fightData.sides[grid.type];
    monsters.sort((a, b) => b.distance - a.distance || a.id - b.id);
    if (grid.vo?.dice && grid.dice) for (const hit of shotsAt(grid.vo.dice, monsters)) this.fireToMonster2(grid, index, hit);
  }

  /** Without a server, the shot itself carries its damage. */
  private fireToMonster2(grid: CellView, index: number, hit: readonly PVPFightMonster[]): void {
    const pip = grid.dice?.getBattery(index);
    const fightblood = grid.vo?.damage ?? 0;
    const damageList = hit.flatMap(({ id: fightmonster }) => {
      const view = this.base.getMonster(fightmonster);
      return view ? new DamageTarget(view, { fightmonster, fightblood, forcelose: true, forceshow: true }) : [];
    });
    if (!pip || !damageList.length) return;
    pip.fire();
    grid.dice?.simulateFire();
    this.base.addDiceBullet(new DamageVo(grid, { target: damageList[0].monster, pos: pip.localPoint, damageList }));
  }

  override showResultPanel(): void {
    const result = latest('CROSS_PVP_RESULT');
    if (result) this.result.open(new TutorPVPFightResultPanel(this.leave)).setInfo(result, fightData);
  }

  private tellGuide(): void {
    this.dispatchAction('.tutor.next');
  }
}

/** Takes a monster off its path. Returns whether it was still there. */
function removeMonster({ id, type }: PVPFightMonster): boolean {
  const side = fightData.sides[type];
  side.monsters = side.monsters.filter((monster) => monster.id !== id);
  return side.monsterDic.delete(id);
}
