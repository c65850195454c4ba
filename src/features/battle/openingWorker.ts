import { MusicPlayer } from '../../common';
import { app, factories } from '../../framework';
import { latest, send } from '../../model';
import { MonsterType, Owner, reelBossType } from '../../protocol';
import { DataBase } from '../../tables';
import { awaitEntry } from './connection';
import { fightData } from './model/fightData';
import { MovesGraphWorker } from './movesWorker';
import { BattlePhase } from './phase';
import { startRecord } from './playRecord';
import type { FightPanel, SideNumber } from './viewInterfaces';

/** Builds the battlefield and leads to the start: the combo skills, the mode's own opening, the choice of the boss. */
export abstract class OpeningGraphWorker<Panel extends FightPanel = FightPanel> extends MovesGraphWorker<Panel> {
  /** The boss has not been revealed yet, and its countdown would give it away. */
  private isBossHidden = false;
  /** Where the player's own combo skill is presented. */
  protected readonly comboY: number = 775;

  protected abstract addBaseEvent(): void;

  protected get isBuilt(): boolean {
    return this.phase >= BattlePhase.opening;
  }

  protected begin(): void {
    if (this.isBuilt) this.addBoss();
    else {
      this.startup();
      this.addComboSkillAni();
    }
  }

  /** Builds the battlefield and shows the battle as the snapshot describes it. */
  startup(): void {
    this.phase = BattlePhase.opening;
    MusicPlayer.playMusic('pvpfight');
    this.base.init();
    this.base.createChat(fightData);
    this.addBaseEvent();
    app.uiLayer.add(this.base);
    factories.get('LoadingFightFactory').disposeFactory();
    this.showBaseInfo();
    this.showInfo();
    this.showTower();
    this.showMonster();
    this.showHp();
    this.showDoors();
  }

  showDoors(): void {
    this.addWildDoorHandler(Owner.self);
    this.addWildDoorHandler(Owner.oppo);
  }

  addWildDoorHandler(type: SideNumber): void {
    this.base.addWild(type, fightData);
  }

  addComboSkillAni(): void {
    this.base.playComboSkills(fightData, this.comboY, 125, this.hideBossUntil(this.openingOver));
  }

  /** Runs after the combo banners; modes add their own opening here. */
  protected openingOver(): void {
    this.addBoss();
  }

  addBoss(): void {
    const next = latest('CROSS_PVP_LOADING');
    if (this.phase === BattlePhase.over || !next) return;
    fightData.bossid = next.bossid;
    fightData.countTime = next.countdown;
    this.startBossAni(next.bossid);
    this.showTime(false);
  }

  startBossAni(bossid: number): void {
    const bosses = DataBase.getTableByName('monster').filter(
      (row) => row.type === MonsterType.boss && row.bosstype === reelBossType,
    );
    const index = bosses.findIndex((row) => row.id === bossid);
    if (index < 0) {
      this.endBossAni();
      return;
    }
    this.base.selectBoss(bosses, index, this.hideBossUntil(this.endBossAni));
    MusicPlayer.playSound('bossselect');
  }

  endBossAni(): void {
    if (this.phase !== BattlePhase.opening && this.phase !== BattlePhase.fighting) return;
    // Until the battle starts, nothing else notices a silent server.
    if (this.phase === BattlePhase.opening) awaitEntry(this);
    send('CROSS_PVP_START');
  }

  showInfo(): void {
    this.base.setInfo(fightData);
  }

  showTower(): void {
    this.base.setTower(fightData);
  }

  showMonster(): void {
    if (!fightData.locked) this.base.setMonster(fightData);
  }

  showGroundBuff(): void {
    this.base.setGroundBuff(fightData);
  }

  showHp(): void {
    this.base.setHp(fightData);
  }

  showBaseInfo(): void {
    this.base.setBaseInfo(fightData);
    startRecord();
  }

  showTime(value = true): void {
    this.base.showCount(fightData, value && !fightData.locked && !this.isBossHidden);
  }

  /** Hides the boss countdown until an opening animation calls the returned function. */
  private hideBossUntil(then: () => void): () => void {
    this.isBossHidden = true;
    return () => {
      this.isBossHidden = false;
      then.call(this);
    };
  }
}
