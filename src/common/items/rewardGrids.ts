/*
 * Shows rewards together with their state: waiting, ready to claim or claimed. `RewardGrid` has a
 * status line and leaves it to the screen to fill it, while the two shaking grids draw the state
 * as motion and a stamp. They share `setShaking`, which turns a node around its origin, so both
 * put that origin in the middle first. The info methods can be called again whenever the state
 * changes, since they set both the marks that apply and those that no longer do.
 */
import { type Label, label, Node, type NodeOptions, type Picture, picture, tween } from '../../engine';
import { RewardState } from '../../protocol';
import { ColorEnum, t } from '../../tables';
import { openers } from '../openers';
import { setComponentRed } from '../widgets/badges';
import { selectionCover } from './diceIcons';
import { entityOf, type Item, PackageGrid } from './itemCells';

const stripHeight = 37;

/** A reward with a status line below it, for screens to extend. */
export class RewardGrid extends Node {
  readonly itemBg: Picture;
  readonly iconBg: Node;
  readonly icon: Picture;
  readonly numTxt: Label;
  readonly timeTxt: Label;
  private readonly cover: Picture;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, { width: 146, height: 138, ...options });
    const { width, height } = this;
    this.itemBg = picture(this, { src: 'scene/chest_bg_0.png', slice: '15,15,15,15', width, height });
    picture(this, { src: 'scene/bg_white.png', slice: '0,15,0,15', width, height: stripHeight, bottom: 0 });
    // Takes the space above the strip, 138 - 37 = 101 by default, and also carries the red badge.
    this.iconBg = new Node(this, { width, height: height - stripHeight });
    this.icon = picture(this.iconBg, { width, height: 80, fit: 'inside' });
    this.numTxt = label(this.iconBg, { look: 'caption', y: 76, width, align: 'center' });
    const strip = { y: height - stripHeight, width, height: stripHeight - 6 };
    this.timeTxt = label(this, {
      ...strip,
      look: 'caption',
      text: t('倒计时'),
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });
    this.cover = selectionCover(this);
  }

  /** `text` is shown only while the reward cannot be claimed yet. */
  setTextValue(status: number, text: string): void {
    // Sets only the status line and the ground. The badge and the cover come from `setState`, so a
    // screen that shows both has to call both.
    const isReady = status === RewardState.ready;
    this.timeTxt.color = isReady ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    this.itemBg.src = isReady ? 'scene/chest_bg_3.png' : 'scene/chest_bg_0.png';
    // A status that is neither waiting nor ready reads as claimed.
    this.timeTxt.text = status === RewardState.waiting ? text : isReady ? t('可领取') : t('已领取');
  }

  setArticleEntity(item: Item): void {
    const { article, num, state } = entityOf(item);
    this.icon.src = article?.iconUrl ?? '';
    this.numTxt.text = `X${num}`;
    // The state is taken from the entity, not passed in, so a new item also replaces the badge and
    // cover of the previous one.
    this.setState(state);
  }

  setState(status: number): void {
    setComponentRed(this.iconBg, status === RewardState.ready);
    this.select = status === RewardState.claimed;
  }

  /**
   * Can also be set directly, but the next `setState` overwrites it.
   */
  set select(value: boolean) {
    this.cover.visible = value;
  }
}

/** Swings a node twice, rests and repeats; it starts and ends upright. `swing` is in degrees, `speed` in degrees per frame. */
export function setShaking(node: Node, isShaking: boolean, { swing = 15, speed = 3 } = {}): void {
  // Time for one stretch of `swing` degrees, counted at 60 frames a second: 15 / 3 = 5 frames,
  // about 83 ms. One swing has four such stretches, so two take about 667 ms before the rest of
  // 2000.
  const quarter = (swing / speed) * (1000 / 60);
  // A running shake may stop at a slant, so the angle is reset too. Calling this again restarts
  // the shake instead of adding a second one.
  tween.cancel(node);
  node.angle = 0;
  if (!isShaking) return;
  const swings = tween(node);
  for (let i = 0; i < 2; i++)
    swings
      .to({ angle: -swing }, quarter)
      .to({ angle: swing }, 2 * quarter)
      .to({ angle: 0 }, quarter);
  // The chain ends at angle 0, so it can repeat without a jump.
  swings.wait(2000).repeat();
}

/** An item that shakes while it can be claimed, and is stamped when it has been. A tap emits '.select'. */
export class ShakeRewardGrid extends Node {
  showTip = false;
  vo: Item | undefined;
  private readonly item: Picture;
  private readonly stamp: Picture;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, { width: 100, height: 100, ...options });
    const { width, height } = this;
    this.item = picture(this, { width, height, fit: 'inside' });
    // Without this the shake would not turn around the picture's middle.
    this.item.origin.set(width / 2, height / 2);
    this.stamp = picture(this, { src: 'scene/have_get.png', centerX: 0, centerY: 0, visible: false });
    this.on('tap', () => {
      this.emit('.select', this.vo);
      if (this.showTip && this.vo) openers.article(this.vo);
    });
  }

  /**
   * `state` comes from the caller; the item's own `state` is not looked at.
   */
  setInfo(item: Item, state: number): void {
    this.vo = item;
    this.item.src = entityOf(item).article?.iconUrl ?? '';
    // Both are assigned in either case, so a grid used again for an unclaimed item loses its grey
    // and its stamp.
    this.item.grey = this.stamp.visible = state === RewardState.claimed;
    setShaking(this.item, state === RewardState.ready);
  }
}

/**
 * Like `ShakeRewardGrid`, but with a background and a count; it takes the state from the item. Nothing uses it at present.
 */
export class ShakePackageRewardGrid extends Node {
  private readonly item: PackageGrid;
  private readonly cover: Picture;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, { width: 100, height: 100, ...options });
    const { width, height } = this;
    this.item = new PackageGrid(this, { width, height });
    this.item.origin.set(width / 2, height / 2);
    // Lies over the item but takes no touches, so a tap on a claimed reward still reaches the item
    // and explains it.
    this.cover = picture(this, {
      src: 'scene/icon_mask.png',
      slice: '20,20,20,20',
      width,
      height,
      visible: false,
      touchable: false,
    });
    // A child of the cover, so it appears and disappears with it.
    picture(this.cover, { src: 'scene/have_get.png', centerX: 0, centerY: 0 });
  }

  setInfo(item: Item): void {
    const isReady = item.state === RewardState.ready;
    this.item.setInfo(item);
    // A ready reward gives no explanation, which leaves its tap free for claiming; in other states
    // the tap explains it.
    this.item.showTip = !isReady;
    // When not ready, `setSelect` ignores the given ground and puts back the plain one.
    this.item.setSelect(isReady, 'library/item_bg_1.png');
    this.cover.visible = item.state === RewardState.claimed;
    setShaking(this.item, isReady);
  }
}
