/*
 * Draws a row with a gift, its count and a tick, and turns the state of an item into a background,
 * a grey picture, a shake and a red dot. It has no tap handler of its own: the owner listens for
 * 'tap' and decides whether to claim.
 */
import { entityOf, type Item, setComponentRed, setShaking } from '../../../../common';
import { label, Node, type NodeOptions, picture } from '../../../../engine';
import { RewardState } from '../../../../protocol';
import { t } from '../../../../tables';

/** A daily gift beside a ladder; it shakes while it can be claimed. */
export class DailyGift extends Node {
  private readonly band = picture(this, { src: 'library/task_open.png', slice: '24,24,24,24' });
  private readonly gift = picture(this, { width: 60, height: 60, right: 110, y: 10, fit: 'inside' });
  private readonly tick = picture(this, { src: 'scene/icon_get.png', right: 115, y: 15, visible: false });
  private readonly countTxt = label(this, { look: 'emphasis', right: 18, width: 84, height: 78, valign: 'middle' });

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { height: 86, touchable: true, ...options });
    this.band.resize(this.width, this.height);
    // The centre of the 60 × 60 picture, so that it shakes about its middle.
    this.gift.origin.set(30, 30);
    const line = { x: 22, width: 400, height: 78, valign: 'middle', overflow: 'shrink' } as const;
    label(this, { look: 'value', text: t('每天都有礼品领取哦！'), ...line });
  }

  setInfo(item: Item): void {
    // An item without a state counts as not yet claimable.
    const { state = RewardState.waiting } = item;
    // State 0 picks 'open', 1 picks 'ready', and higher ones fall back to 'quiet'.
    this.band.src = `library/task_${['open', 'ready'][state] ?? 'quiet'}.png`;
    this.gift.src = entityOf(item).article?.iconUrl ?? '';
    this.gift.grey = this.tick.visible = state === RewardState.claimed;
    setShaking(this.gift, state === RewardState.ready, { swing: 7, speed: 1 });
    this.countTxt.text = `x${item.num}`;
    setComponentRed(this, state === RewardState.ready, 1, { x: 8, y: 8 });
  }
}
