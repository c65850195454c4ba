/*
 * Shows one reward of the league road as a framed item with an arrow and a cover. The owner calls
 * setReward with a row and its state; the row is kept so that a later tap can hand it back.
 */
import { PackageGrid } from '../../../common';
import { Node, picture } from '../../../engine';
import { RewardState } from '../../../protocol';
import type { TrophyVo } from '../../../tables';

/** The next reward on the league's road. A tap emits '.select' with its row. */
export class LeagueRewardNew extends Node {
  /**
   * Field initialisers run after the super call, so the size passed there can already be read
   * here.
   */
  private readonly cell = new PackageGrid(this, { width: this.width, height: this.height });
  private readonly pointer = picture(this, { centerX: 0, y: this.height - 3 });
  private readonly cover = picture(this, {
    src: 'scene/icon_mask.png',
    slice: '13,13,13,13',
    width: this.width,
    height: this.height,
    touchable: false,
  });
  /**
   * Stays undefined until the first setReward, so an earlier tap emits no row.
   */
  private vo: TrophyVo | undefined;

  constructor(parent: Node, x: number, y: number, size: number) {
    super(parent, { x, y, width: size, height: size });
    picture(this.cover, { src: 'scene/icon_get.png', centerX: 0, centerY: 0 });
    this.cell.on('.select', () => this.emit('.select', this.vo));
  }

  setReward(row: TrophyVo, state: number): void {
    this.vo = row;
    this.cell.setInfo(row.rewardVo);
    const isReached = state === RewardState.ready;
    this.cell.setBg(isReached ? 'scene/item_bg_1.png' : 'scene/item_bg.png');
    this.pointer.src = isReached ? 'scene/reward_arrow_1.png' : 'scene/reward_arrow.png';
    // The cover with its mark appears for states other than ready and waiting, such as claimed.
    this.cover.visible = !isReached && state !== RewardState.waiting;
  }
}
