/*
 * Displays the board, the score and the target, and plays the animations that the game's steps
 * call for. It decides no rules: taps go out as events, and the caller passes in kinds, groups and
 * moves that are already worked out. The tile nodes are made once and reused for later boards,
 * with kind 0 standing for an empty cell. A slide first animates the tiles and then swaps them in
 * the array, so a further step on the board must wait for its callback.
 */
import { type Area, box, button, ease, label, mask, Node, type Pen, picture, shape, timers, tween } from '../../engine';
import { app, lockStage } from '../../framework';
import { AppConfig, t } from '../../tables';
import { type Cell, columnCount, fullBonus, type Kinds, kindCount, type Move, rowCount, targetScore } from './board';
import { ExScorePanel } from './bonusBox';
import { BurstLayer } from './burst';
import { cellSize, StarGameElement } from './tile';

/** The most splinters that one group bursts into. */
const mostSplinters = 60;
const lockKey = 'minigamestart';
const numberStyle = { look: 'value', size: 23, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
const barArea = { x: 173, y: 90, width: 374, height: 30 };
/**
 * In pixels of the board; the cell at column 0 and row 0 has its middle at 41.5, 41.5.
 */
const middleOf = ({ column, row }: Cell) => ({ x: (column + 0.5) * cellSize, y: (row + 0.5) * cellSize });

function drawCells(pen: Pen): void {
  for (let row = 0; row < rowCount; row++) {
    for (let column = 0; column < columnCount; column++) {
      pen.roundRect(column * cellSize + 6, row * cellSize + 6, cellSize - 12, cellSize - 12, 16, '#1b2a66', 0.35);
    }
  }
}

/** The board and what the player has reached on it. A tapped tile emits '.select'. */
export class StarGameMissionPanel extends Node {
  /**
   * Has to come before the fields below, whose initializers place their nodes in it.
   */
  private readonly content = box(this, { width: app.StageWidth, height: app.FormatHeight, y: app.posMove });

  private readonly targetSp = this.plate({ x: 11, y: 18, width: 133, height: 102 });
  private readonly targetTxt = label(this.targetSp, { ...numberStyle, y: 51, width: 133, height: 40 });
  private readonly scoreSp = this.plate({ x: 261, y: 26, width: 174, height: 46 });
  private readonly scoreTxt = label(this.scoreSp, { ...numberStyle, x: 50, y: 4, width: 118, height: 39 });
  private readonly addTxt = label(this.content, {
    ...numberStyle,
    align: 'left',
    color: '#00ff00',
    x: 442,
    y: 30,
    width: 118,
    height: 39,
  });
  private readonly bar = picture(this.content, { src: 'stargame/bar.png', ...barArea });
  private readonly missionTxt = label(this.plate({ x: 564, y: 26, width: 145, height: 46 }), {
    ...numberStyle,
    width: 145,
    height: 46,
  });

  private readonly playArea = picture(this.content, {
    src: 'stargame/gamebg.png',
    slice: '40,40,40,40',
    width: 694,
    height: 860,
    centerX: 0,
    y: 190,
  });
  private readonly board = box(this.playArea, { x: 15, y: 15, width: columnCount * cellSize, height: rowCount * cellSize });
  /** By row, then by column. A tile that moves on the board moves in this array too. */
  private readonly tiles = Array.from({ length: rowCount }, (_, row) =>
    Array.from({ length: columnCount }, (_, column) => this.makeTile({ column, row })),
  );
  private readonly bursts = new BurstLayer(this.board);
  private readonly rewardPanel = new ExScorePanel(this.playArea);

  readonly btnRestart = button(this.content, { skin: 'stargame/btnrestart.png', centerX: 0, y: 1118 });
  private readonly completeSp = picture(this, {
    src: 'stargame/missioncomplete.png',
    width: 520,
    height: 220,
    pivotX: 260,
    pivotY: 110,
    centerX: 0,
    centerY: 0,
    visible: false,
    touchable: false,
  });

  /** Whether the target was reached on this board. */
  complete = false;
  private level = 1;
  private points = 0;
  private part = 0;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: `${AppConfig.BG_URL}stargame_missionbg.jpg`, centerX: 0, centerY: 0, under: true });
    picture(this.content, { src: 'stargame/bar.png', grey: 'dark', ...barArea, under: true });
    picture(this.targetSp, { src: 'library/attr_icon_4.png', centerX: 0, y: 8 });
    picture(this.scoreSp, { src: 'library/attr_icon_6.png', x: 4, centerY: 0 });
    shape(this.board, { width: this.board.width, height: this.board.height, draw: drawCells, under: true });
    const hint = t('点击2个或以上相连的相同图标，可以将其消除');
    label(this.content, { ...numberStyle, text: hint, width: app.StageWidth, y: 1222 });
  }

  get mission(): number {
    return this.level;
  }

  setPanel(mission: number): void {
    // The level must be set before the score, because the bar is measured against the target of
    // the current level.
    this.level = mission;
    this.missionTxt.text = t('第X关', [mission]);
    this.targetTxt.text = targetScore(mission);
    // Assigning the same points runs the setter, which redraws the bar for the new target. 600
    // points fill it on level 1 but only 48 percent of it on level 2, where the target is 1250.
    this.score = this.points;
  }

  get score(): number {
    return this.points;
  }
  set score(score: number) {
    this.points = score;
    this.scoreTxt.text = score;
    // Tweens the accessor below, so each step of the animation cuts the bar anew. Points beyond
    // the target leave it full.
    tween(this).to({ filled: Math.min(1, score / targetScore(this.level)) }, 300, ease.cubicOut);
  }

  /** How much of the bar is seen, 0 to 1. */
  get filled(): number {
    return this.part;
  }
  set filled(part: number) {
    this.part = part;
    const { width, height } = barArea;
    // The radius shrinks with a very short bar, so its ends stay round: at half, the bar is 187
    // wide with a radius of 15; at 0.02 it is 7.48 wide with a radius of 3.74.
    mask(this.bar, { rect: { x: 0, y: 0, width: width * part, height, radius: Math.min(width * part, height) / 2 } });
  }

  get passed(): boolean {
    return this.points >= targetScore(this.level);
  }

  /** Lays a new board. */
  setInfo(kinds: Kinds): void {
    this.rewardPanel.visible = false;
    this.addTxt.text = '';
    // Tiles left empty by the last board get a kind again here. The delay grows to the right and
    // upwards, so the lower left corner appears first, after 18 milliseconds.
    for (const tile of this.tiles.flat()) {
      const { column, row } = tile.cell;
      tile.gridId = kinds[row][column];
      tile.appear((column + rowCount - row) * 18);
    }
  }

  selectGroup(group: Cell[]): void {
    for (const cell of group) this.getGrid(cell).select = true;
  }

  /** Shakes a tile that has no neighbour of its kind. */
  refuse(cell: Cell): void {
    this.getGrid(cell).refuse();
  }

  removeGroup(group: Cell[], score: number): void {
    // Larger groups get fewer splinters per tile: a pair gets 8 each, a group of ten 6 each, and
    // from thirty tiles on it is 2 each.
    for (const cell of group) this.burst(cell, Math.max(2, Math.min(8, Math.floor(mostSplinters / group.length))));
    // The points rise from the first cell of the group, which is the tapped one when the group
    // comes from groupAt.
    const { x, y } = middleOf(group[0]);
    this.bursts.showScore(x, y, score);
  }

  /** Moves tiles down or, with `isShift`, to the left. Without any moves, `done` is called at once. */
  slide(moves: Move[], isShift: boolean, done: () => void): void {
    // Looks the tiles up by their starting cells, which works because the array is not changed
    // until they have arrived.
    const moving = moves.map((move) => {
      const tile = this.getGrid(move);
      tile.moveNum = move.by;
      return tile;
    });
    const arrive = () => {
      // The order of the moves matters, as each destination must hold an empty tile when its turn
      // comes. If two stacked tiles fall by one, the lower one swaps first and leaves the empty
      // tile where the upper one needs it.
      for (const move of moves) this.exchange(move, isShift);
      done();
    };
    if (moving.length) timers.everyFrame(this, this.advance, { moving, isShift, arrive });
    else done();
  }

  private advance(journey: { moving: StarGameElement[]; isShift: boolean; arrive: () => void }): void {
    // The filter also does the moving: it advances each tile by one frame and keeps those that
    // have not arrived. The shortened list is stored in the same object for the next frame.
    journey.moving = journey.moving.filter((tile) => tile.move(journey.isShift));
    if (journey.moving.length) return;
    // Must come before arrive, whose callback may start the next slide with this same timer.
    timers.clear(this, this.advance);
    journey.arrive();
  }

  /** Swaps a tile that has moved with the empty one at its destination. */
  private exchange({ column, row, by }: Move, isShift: boolean): void {
    // The empty tile goes to the starting cell instead of being dropped, so the array keeps a node
    // for each cell. Setting the cell also sets the position of the node.
    const end = isShift ? { column: column - by, row } : { column, row: row + by };
    const tile = this.getGrid({ column, row });
    const empty = this.getGrid(end);
    this.tiles[end.row][end.column] = tile;
    this.tiles[row][column] = empty;
    tile.cell = end;
    empty.cell = { column, row };
  }

  /** No move is left: shows the bonus of the level. */
  starResult(left: number): void {
    // The full bonus is 500 on level 1 and 540 on level 2.
    this.rewardPanel.setInfo(fullBonus(this.level), left);
    this.rewardPanel.visible = true;
  }

  /** Removes one leftover tile. Returns true for the last one. */
  removeGrid(cell: Cell): boolean {
    this.burst(cell, 4);
    // Runs the setter of the reward panel, which lowers the bonus and updates its text.
    this.rewardPanel.leftStar++;
    return this.rewardPanel.removeEnd;
  }

  hideTiles(cells: Cell[]): void {
    // Leaves the count of removed tiles alone, so the bonus does not change.
    for (const cell of cells) this.burst(cell, 1);
  }

  get rewardScore(): number {
    return this.rewardPanel.rewardScore;
  }

  addExScore(): void {
    // Counts towards the target like other points, so the bonus can still make a failed level a
    // passed one.
    this.score += this.rewardScore;
    this.addTxt.text = `+${this.rewardScore}`;
  }

  /** Celebrates that the target is reached. */
  showStartAni(): void {
    const { completeSp, bursts, board } = this;
    // Held under a key of its own, so that releasing it does not release the locks that the game's
    // steps hold under other keys.
    lockStage(true, lockKey);
    completeSp.set({ visible: true, alpha: 1, scale: 0.5 });
    tween(completeSp)
      .to({ scaleX: 1, scaleY: 1 }, 350, ease.backOut)
      .to({ alpha: 0 }, 200)
      .call(() => {
        completeSp.visible = false;
        lockStage(false, lockKey);
      });
    // Spreads one burst per kind evenly over the width: with five kinds they start at one sixth to
    // five sixths of the board.
    for (let kind = 1; kind <= kindCount; kind++) bursts.burst((board.width * kind) / (kindCount + 1), board.height / 2, kind, 8);
  }

  private burst(cell: Cell, count: number): void {
    const tile = this.getGrid(cell);
    const { x, y } = middleOf(cell);
    // The kind has to be read before it is cleared on the next line, since it selects the pictures
    // of the burst.
    this.bursts.burst(x, y, tile.gridId, count);
    tile.gridId = 0;
  }

  private getGrid({ column, row }: Cell): StarGameElement {
    return this.tiles[row][column];
  }

  private makeTile(cell: Cell): StarGameElement {
    const tile = new StarGameElement(this.board, cell);
    // Reads the cell at the time of the tap, because the tile may have moved since it was made.
    tile.on('tap', () => this.emit('.select', tile.cell));
    return tile;
  }

  private plate(area: Area): Node {
    return picture(this.content, { src: 'library/grade_title_bg.png', slice: '12,12,12,12', ...area });
  }
}
