import { type Item, RewardState, ShakeRewardGrid, setComponentRed } from '../../common';
import { label, Node, type NodeOptions, picture } from '../../engine';
import { t } from '../../tables';

/** A gift beside a ladder; it shakes while it waits. A tap then emits '.claim'. */
export class DailyGift extends Node {
  private readonly band = picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10' });
  private readonly gift = new ShakeRewardGrid(this, { width: 64, height: 64, right: 110, y: 8, touchable: false });
  private readonly countTxt = label(this, { look: 'emphasis', right: 18, width: 84, height: 80, valign: 'middle' });
  private state = 0;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { height: 80, ...options });
    this.band.resize(this.width, this.height);
    const line = { x: 22, width: 400, height: 80, valign: 'middle', overflow: 'shrink' } as const;
    label(this, { look: 'value', text: t('每天都有礼品领取哦！'), ...line });
    this.on('tap', () => this.state === RewardState.ready && this.emit('.claim'));
  }

  setInfo(item: Item): void {
    this.state = item.state ?? 0;
    this.gift.setInfo(item, this.state);
    this.countTxt.text = `x${item.num}`;
    setComponentRed(this, this.state === RewardState.ready);
  }
}
