/*
 * Shows the dialog in which a stage's reward is drawn: cells in a ring, the number of claims left
 * and the claim button. The panel sends no requests; its owner fills in the items and the claims,
 * starts the light with the winning index and listens to the ring for its end.
 */
import { CloseType, type Item, PackageGrid, paper, richText, StageClosePanel } from '../../../../common';
import { button, label, markup, Node, picture } from '../../../../engine';
import { ColorEnum, t } from '../../../../tables';
import { placesAround, Ring, type RingCell } from '../kit';

/** One of the four things that a stage may give. */
class SeekingProgressElement extends Node implements RingCell {
  /**
   * Sticks out by 7 on each side of the cell: 136 + 2 * 7 = 150.
   */
  private readonly frame = picture(this, {
    src: 'library/selected_bg.png',
    slice: '20,20,20,20',
    x: -7,
    y: -7,
    width: 150,
    height: 150,
  });
  readonly item = new PackageGrid(this, { width: 136, height: 136 });

  constructor(parent: Node) {
    super(parent, { width: 136, height: 136 });
    this.item.showTip = true;
    this.select = false;
  }

  set select(isLit: boolean) {
    this.frame.visible = isLit;
  }
}

/** Draws the reward of a stage. */
export class SeekingProgressPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 84, insetX: 30, insetY: 110 });
  readonly ring = new Ring(this.ground, {
    x: 163,
    y: 90,
    places: placesAround(2, 2),
    stepX: 164,
    stepY: 154,
    restTime: 300,
    make: (parent) => new SeekingProgressElement(parent),
  });
  private readonly claimsTxt = markup(this.ground, { look: 'paper', y: 398, width: 626, align: 'center' });
  readonly rewardsBtn = button(this.ground, { look: 'blue', text: t('领取'), centerX: 0, y: 440 });
  /** How often the stage can be claimed; 0 until the server has answered. */
  claims = 0;

  constructor(readonly stage: number) {
    super({ height: 650, closeType: CloseType.both, title: t('X阶段进度奖', [stage + 1]) });
    const text = t('每次领取都可在下列展示中随机获得一个道具');
    label(this.ground, { look: 'paper', text, y: 30, width: 626, align: 'center', overflow: 'shrink' });
  }

  /**
   * The light is put back on the first cell before each turn, so a turn does not start where the
   * last one stopped.
   */
  startTurn(index: number): void {
    this.ring.selectId = 0;
    this.ring.startTurn(index);
  }

  setItems(items: readonly (Item | undefined)[]): void {
    // Walks the cells, not the items: a cell without an item gets an empty object, and surplus
    // items are dropped.
    for (const [index, cell] of this.ring.cells.entries()) cell.item.setInfo(items[index] ?? {});
  }

  setClaims(count: number): void {
    this.claimsTxt.text = richText('当前可领取x次', count, ColorEnum.COLOR_ORANGE_TEXT);
    this.claims = count;
    this.rewardsBtn.grey = count === 0;
  }
}
