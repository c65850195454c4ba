/*
 * Runs the game: it keeps the kinds of the board, applies the rules to them and tells the panel
 * what to show. A tap leads through highlighting, removal, falling and closing up to a check for
 * further groups. When none is left, the leftover tiles eat into the bonus, and an alert leads to
 * the next level or back to the first. Timers and slide callbacks link these steps, and stage
 * locks are held while they run.
 */
import { Alert, MusicPlayer, showAlert } from '../../common';
import { timers } from '../../engine';
import { GraphWorker, lockStage } from '../../framework';
import { t } from '../../tables';
import { type Cell, closeUp, fall, groupAt, groupScore, hasGroup, type Kinds, randomBoard, tilesLeft } from './board';
import type { StarGameMissionPanel } from './missionPanel';
import { popSound } from './sounds';

/** How long a group is highlighted before it bursts. */
const highlightTime = 200;
const leftoverStep = 300;
const resultPause = 1000;

/** Leads a game from level to level. It plays without any server. */
export class StarGameMissionGraphWorker extends GraphWorker<StarGameMissionPanel> {
  private dataArr: Kinds = [];

  constructor(panel: StarGameMissionPanel) {
    super('StarGameMissionGraphWorker', panel);
    panel.on('.select', (cell: Cell) => this.checkRemove(cell));
    panel.btnRestart.on('tap', () => this.askRestart());
  }

  startup(): void {
    this.enterMission(1);
  }

  override onRemove(): void {
    // Pending steps would otherwise go on after the removal, and a lock that one of them was to
    // release would stay.
    timers.clear(this);
    for (const key of ['removegrid', 'stargameresult']) lockStage(false, key);
  }

  enterMission(mission: number, board = randomBoard()): void {
    const { base } = this;
    if (mission === 1) base.score = 0;
    base.setPanel(mission);
    base.complete = false;
    this.dataArr = board;
    base.setInfo(board);
  }

  private checkRemove(cell: Cell): void {
    timers.clear(this);
    if (!this.dataArr[cell.row][cell.column]) return;
    const group = groupAt(this.dataArr, cell);
    if (group.length === 1) {
      this.base.refuse(cell);
      MusicPlayer.playSound('tile_refuse');
      this.checkEnd();
      return;
    }
    // Stays locked until the tiles have closed up in checkLeft.
    lockStage(true, 'removegrid');
    this.base.selectGroup(group);
    timers.once(highlightTime, this, this.removeGroup, group);
  }

  private removeGroup(group: Cell[]): void {
    const { base } = this;
    // The cells must be empty before fall is called, which counts zeros as gaps.
    for (const { column, row } of group) this.dataArr[row][column] = 0;
    const score = groupScore(group.length);
    base.removeGroup(group, score);
    MusicPlayer.playSound(popSound(group.length));
    base.score += score;
    // The flag limits the celebration to once per board, though later groups also find the target
    // passed.
    if (!base.complete && base.passed) {
      base.complete = true;
      base.showStartAni();
      MusicPlayer.playSound('tile_complete');
    }
    // The kinds change at once while the panel still animates, and the callback continues when the
    // tiles have arrived.
    base.slide(fall(this.dataArr), false, () => this.checkLeft());
  }

  private checkLeft(): void {
    // These moves name cells as they are after the fall, so the panel must have swapped its tiles
    // by then.
    this.base.slide(closeUp(this.dataArr), true, () => {
      lockStage(false, 'removegrid');
      this.checkEnd();
    });
  }

  private checkEnd(): void {
    if (hasGroup(this.dataArr)) return;
    lockStage(true, 'stargameresult');
    // With an empty board this passes 0, and the next step adds the full bonus.
    this.base.starResult(tilesLeft(this.dataArr).length);
    timers.once(leftoverStep, this, this.removeLeftGrid);
  }

  /** Removes the leftover tiles one by one, each of which reduces the bonus. Once no bonus is left, removes the rest at once. */
  private removeLeftGrid(): void {
    const { base, dataArr } = this;
    const left = tilesLeft(dataArr);
    const [next] = left;
    // The bonus reaches 0 with the tenth tile, so of twelve leftovers ten go singly and two
    // together.
    if (!next || !base.rewardScore) {
      base.hideTiles(left);
      this.addBonus();
      return;
    }
    dataArr[next.row][next.column] = 0;
    MusicPlayer.playSound('tile_left');
    if (base.removeGrid(next)) this.addBonus();
    else timers.once(leftoverStep, this, this.removeLeftGrid);
  }

  private addBonus(): void {
    this.base.addExScore();
    timers.once(resultPause, this, this.endGame);
  }

  private endGame(): void {
    lockStage(false, 'stargameresult');
    // Read after the bonus was added, so the bonus counts for passing.
    const { passed, mission } = this.base;
    MusicPlayer.playSound(passed ? 'fight_win' : 'fight_lose');
    const [text, title, name] = passed
      ? ['恭喜通过关卡，点击进入下一关', '通关成功', '进入下一关']
      : ['很遗憾通关失败，点击重新开始', '通关失败', '重新开始'];
    // Going back to level 1 also resets the score; a passed level carries it over.
    const confirm = () => this.enterMission(passed ? mission + 1 : 1);
    showAlert(t(text), { title: t(title), names: [t(name)], confirm });
  }

  private askRestart(): void {
    MusicPlayer.playSound('btnclick');
    const text = t('你是否结束本次游戏，重新开始新的游戏？');
    showAlert(text, { flag: Alert.CONFIRM_CANCEL, confirm: () => this.enterMission(1) });
  }
}
