/*
 * Draws a band with a gift, its count and a picture for its state, and offers the gift for
 * claiming. `setInfo` keeps the state and the tap handler reads it at the moment of the tap, so
 * the one handler from the constructor serves later updates too.
 */
import { type Item, ShakeRewardGrid, setComponentRed } from '../../common';
import { label, Node, type NodeOptions, picture } from '../../engine';
import { RewardState } from '../../protocol';
import { t } from '../../tables';

/** A gift beside a ladder; it shakes while it waits. A tap then emits '.claim'. */
export class DailyGift extends Node {
  private readonly band = picture(this, { slice: '24,24,24,24' });
  private readonly gift = new ShakeRewardGrid(this, { width: 60, height: 60, right: 110, y: 10, touchable: false });
  private readonly countTxt = label(this, { look: 'emphasis', right: 18, width: 84, height: 78, valign: 'middle' });
  private state = 0;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { height: 86, ...options });
    this.band.resize(this.width, this.height);
    const line = { x: 22, width: 400, height: 78, valign: 'middle', overflow: 'shrink' } as const;
    label(this, { look: 'value', text: t('每天都有礼品领取哦！'), ...line });
    this.on('tap', () => this.state === RewardState.ready && this.emit('.claim'));
  }

  setInfo(item: Item): void {
    this.state = item.state ?? 0;
    // State 0 takes task_open.png and 1 takes task_ready.png; a higher one, such as 2, finds no
    // entry and falls back to task_quiet.png.
    this.band.src = `library/task_${['open', 'ready'][this.state] ?? 'quiet'}.png`;
    this.gift.setInfo(item, this.state);
    this.countTxt.text = `x${item.num}`;
    setComponentRed(this, this.state === RewardState.ready);
  }
}
