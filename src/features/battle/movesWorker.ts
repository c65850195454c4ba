import { Alert, addMsg, hostPage, InfoMode, MusicPlayer, showDiceInfo } from '../../common';
import { type Node, stage, type Touch } from '../../engine';
import { GraphWorker } from '../../framework';
import { DiceEntity, runState, send } from '../../model';
import type { Message } from '../../protocol';
import { MonsterType, MoveType, Owner } from '../../protocol';
import { DataBase, type MonsterVo, t } from '../../tables';
import { CheatManager } from './cheat/cheatManager';
import { DieDrag } from './dieDrag';
import { fightAlerts } from './fightAlerts';
import { fightData } from './model/fightData';
import type { FightDiceVo } from './model/fightDice';
import type { FightScienceVo } from './model/fightScience';
import { cansyn, Merge } from './model/rules';
import { BattlePhase } from './phase';
import { DrawReason, type MoveRequest, mergeRequest } from './requests';
import { fireFiller, firePlanned } from './shots';
import type { CellView, FightPanel, MonsterView, SideNumber } from './viewInterfaces';

/** The number under which the game server counts how often the boss window is opened. */
const bossInfoFunction = 1;

/** What the player does in a battle, and the shots of the dice. Nothing changes before the server has answered. */
export class MovesGraphWorker<Panel extends FightPanel = FightPanel> extends GraphWorker<Panel> {
  protected phase = BattlePhase.loading;
  /** The cell whose die is dragged, or was last. */
  protected selectGrid: CellView | undefined;
  private drag: DieDrag | undefined;
  /** Whether a summon was asked for in this battle. */
  protected hasSummoned = false;
  /** For developers: the place in the line-up that every new die comes from. */
  protected cheat = -1;
  protected readonly giveupQuestion: string = '是否投降放弃比赛？';
  /** Whether dice fire shots for show, because the server is silent. */
  protected fillbullet = false;

  onMouseHandler(pressed: Node): void {
    const { base } = this;
    if (pressed === base.btnBuy) this.buyDice();
    else if (pressed === base.btnGiveUp) {
      this.giveup();
      MusicPlayer.playSound('btnclick');
    } else if (pressed === base.btnChatSelf) this.openFace();
    else if (pressed === base.btnChatOppo) this.shieldChat();
    else if (pressed === base.btnCombo) this.showComboSkill();
    else if (pressed === base.bossIcon) this.showBossInfo();
    else if (pressed === base.self.rankIcon) this.createTalk(Owner.self);
    else if (pressed === base.oppo.rankIcon) this.createTalk(Owner.oppo);
    else if (pressed === base.sicon) this.startCheat();
    else if (pressed === base.btnCheat) CheatManager.startCheat();
  }

  showBossInfo(): void {
    const boss = DataBase.getElementById('monster', fightData.bossid);
    if (boss?.type === MonsterType.boss) this.openBossInfo(boss);
  }

  protected openBossInfo(boss: MonsterVo): void {
    this.base.openBossInfo(boss);
    send('FUNCTION_STATICS', { id: bossInfoFunction });
  }

  openDiceInfo({ id, level, technologylevel, awakennum }: FightScienceVo): void {
    const dice = new DiceEntity({ diceid: id, level, scienceLv: technologylevel, awakennum });
    showDiceInfo(dice, InfoMode.battle, { confirm: () => this.closeDiceInfo(), onOpened: fightAlerts.track });
  }

  /** For modes that stop while the window is open. */
  closeDiceInfo(): void {}

  sendFaceHandler(id: number): void {
    send('CROSS_PVP_CHAT', { id });
    this.base.showFace(id, Owner.self);
  }

  firePlannedShot(grid: CellView, index: number, attack: Message<'Dicenextattack'>): void {
    firePlanned(this.base, grid, index, attack);
  }

  fireFillerShot(grid: CellView, index: number): void {
    if (!this.fillbullet || !grid.dice || !grid.vo) return;
    const { monsters } = fightData.sides[grid.type];
    const [first] = [...monsters].sort((a, b) => b.distance - a.distance || a.id - b.id);
    const view = first && this.base.getMonster(first.id);
    if (view?.vo) this.fireToMonster(grid, index, view);
  }

  fireToMonster(grid: CellView, index: number, monster: MonsterView): void {
    fireFiller(this.base, grid, index, monster);
  }

  buyScienceHandler(vo: FightScienceVo): void {
    const hasDice = this.hasSummoned || fightData.self.diceTower.some((cell) => cell.diceid);
    if (!hasDice || vo.isMax || vo.price > fightData.self.sp) return;
    send('CROSS_PVP_SYN_SCIENCE', { id: vo.id });
    MusicPlayer.playSound('science_lvl_up');
  }

  startMoveHandler(grid: CellView, touch: Touch): void {
    this.removeEvent();
    this.selectGrid = grid;
    if (!grid.dice || !grid.vo) return;
    this.drag = new DieDrag(
      grid,
      touch,
      (release) => this.mouseUp(release),
      () => this.removeEvent(),
    );
    this.base.startMove(grid.vo);
    runState.script_move_times++;
  }

  /** Ends a drag, if there is one: the die goes back to its cell. */
  removeEvent(): void {
    const { drag } = this;
    this.drag = undefined;
    drag?.end();
    if (drag?.cell.vo) this.base.stopMove(drag.cell.vo);
  }

  /** Applies a change, and cancels the drag if the dragged die has become another one or can no longer move. */
  protected checkDrag(change: () => void): void {
    const vo = this.drag?.cell.vo;
    const before = vo && [vo.diceid, vo.level];
    change();
    if (vo && (!vo.canmove || vo.diceid !== before?.[0] || vo.level !== before[1])) this.removeEvent();
  }

  mouseUp({ x, y }: Touch): void {
    this.removeEvent();
    const { self, oppo } = this.base;
    const grid = [...self.towers, ...oppo.towers].find((cell) => cell.hits(x, y));
    if (grid) this.movePackGrid(grid);
  }

  /** The dragged die is dropped on this cell. */
  movePackGrid(grid: CellView): void {
    const from = this.selectGrid?.vo;
    const to = grid.vo;
    if (grid.type === Owner.oppo || !from || !to?.canmove) return;
    const merge = cansyn(from, to);
    runState.script_fight_syn++;
    if (merge === Merge.missed) runState.script_fight_miss++;
    if (merge <= Merge.missed) return;
    this.sendMove(
      mergeRequest(merge, from, to, {
        kind: (draw) => this.drawKind(draw, to.diceid, from.level),
        emptyCell: () => this.getEmptyGrid(DrawReason.merge),
        enemyCell: () => this.getEnemyGrid(),
      }),
    );
    MusicPlayer.playSound('syn_success');
  }

  /** The place in the line-up that a new die comes from. Overrides may choose it by the merged kind and level. */
  getRandomDice(_type: DrawReason, _diceid = -1, _level = 1): number {
    return this.cheat < 0 ? Math.floor(Math.random() * fightData.self.dices.length) : this.cheat;
  }

  /** An empty cell for a summon, or for the extra die of a merge. */
  getEmptyGrid(_type: DrawReason): FightDiceVo | undefined {
    return fightData.getEmptyGrid();
  }

  getEnemyGrid(): FightDiceVo | undefined {
    return fightData.getEnemyGrid();
  }

  shieldChat(): void {
    this.base.openchat = !this.base.openchat;
  }

  showComboSkill(): void {
    if (fightData.sides.some(({ comboSkill }) => comboSkill.skillList.length)) this.base.openComboSkill(fightData);
    else addMsg(t('双方均未激活组合技'));
  }

  startCheat(): void {
    if (!hostPage.localdebug) return;
    this.cheat = this.cheat >= fightData.self.dices.length - 1 ? -1 : this.cheat + 1;
    console.info(`开启作弊${this.cheat}`);
  }

  /** The tap that opens the list does not close it again. */
  openFace(): void {
    this.base.showChat();
    stage.on('tap', this.closeFace, this);
  }

  closeFace(): void {
    stage.off('tap', this.closeFace, this);
    this.base.hideChat();
  }

  giveup(): void {
    if (this.phase === BattlePhase.opening) return;
    fightAlerts.show(t(this.giveupQuestion), { flag: Alert.CONFIRM_CANCEL, single: true, confirm: () => this.confirmGiveup() });
  }

  confirmGiveup(): void {
    send('CROSS_PVP_GIVE_UP');
  }

  buyDice(): void {
    if (fightData.cost > fightData.self.sp) return;
    const grid = this.getEmptyGrid(DrawReason.summon);
    if (!grid) return;
    this.sendMove({ type: MoveType.summon, from: -1, to: grid.id, diceid: this.drawKind(DrawReason.summon) });
    MusicPlayer.playSound('buy_success');
    this.hasSummoned = true;
  }

  createTalk(side: SideNumber): void {
    this.base.createTalkView(side, fightData);
  }

  protected sendMove(request: MoveRequest): void {
    send('CROSS_PVP_SYN_DICE', request);
  }

  private drawKind(draw: DrawReason, diceid?: number, level?: number): number {
    return fightData.self.dices[this.getRandomDice(draw, diceid, level)]?.id ?? 0;
  }
}
