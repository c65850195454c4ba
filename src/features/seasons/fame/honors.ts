/*
 * Shows the player's honours as a two-column list of cards and plays an animation when one is
 * claimed. The cards emit their taps on the container together with their state, and leave it to
 * the listener to act on them. `startAni` goes through the cards, and the one whose state has the
 * given id responds: a movie takes the place of the icon, then the card is redrawn and a light
 * turns at the badge.
 */
import { ItemGrid, progressBar, setComponentRed } from '../../../common';
import { claimButton, greyButton, showButton, yellowButton } from '../../../common/eventWindow';
import { button, label, list, movie, Node, picture, type Row, row, tween } from '../../../engine';
import type { HonorState } from '../../../model';
import { RewardState } from '../../../protocol';
import { AppConfig, t } from '../../../tables';

/** How a list spaces its cards. */
interface CardLook {
  width: number;
  space: number;
  /** A red dot on the button of an honour that can be claimed. */
  hasDot: boolean;
}

const height = 366;
const lightY = 132;

/** A badge of honour: how far the player is, and what it brings. */
class HonorElement extends Node implements Row<HonorState> {
  private readonly nameTxt = label(this, {
    look: 'caption',
    x: 14,
    y: 14,
    width: this.width - 28,
    height: 54,
    align: 'center',
    valign: 'middle',
    wrap: true,
    overflow: 'shrink',
  });
  /**
   * The pivot is the middle of the picture and sits at y 132, which is also the middle of the icon
   * (66 + 132 / 2), so the light turns about the badge.
   */
  private readonly light = picture(this, {
    src: `${AppConfig.BG_URL}reveal_light.png`,
    x: this.width / 2,
    y: lightY,
    width: 240,
    height: 240,
    pivotX: 120,
    pivotY: 120,
    visible: false,
  });
  private readonly icon = picture(this, { centerX: 0, y: lightY - 66, width: 132, height: 132, fit: 'inside' });
  private readonly reward = row(this, { centerX: 0, y: 202, space: 6, align: 'middle' });
  private readonly bar = progressBar(this, { x: 20, y: 254, width: this.width - 40, height: 30 });
  private readonly btn = button(this, { look: 'yellow-small', width: 160, height: 52, centerX: 0, y: 296 });
  private state: HonorState | undefined;
  private burst: Node | undefined;

  constructor(
    parent: Node,
    owner: Node,
    private readonly look: CardLook,
  ) {
    super(parent, { width: look.width, height });
    picture(this, { under: true, src: 'library/panelbg_b.png', slice: '20,20,25,20', width: this.width, height });
    // Both listeners read `state` at the moment of the tap, so they are registered once and still
    // serve whichever honour the card shows then.
    this.btn.on('tap', () => owner.emit('.honor.get.reward', this.state));
    this.reward.on('tap', () => owner.emit('.honor.show.reward', this.state));
  }

  /** The list may give the card to another honour at any time, which ends its animation. */
  show(state: HonorState): void {
    this.stopAni();
    this.state = state;
    const { honor, status, hasnum } = state;
    if (!honor) return;
    this.nameTxt.text = honor.name;
    this.icon.src = honor.iconUrl;
    this.icon.grey = status !== RewardState.claimed;
    this.reward.clear();
    label(this.reward, { look: 'caption', text: t('奖励：') });
    if (honor.rewardVo.num > 1) label(this.reward, { look: 'amount', text: honor.rewardVo.num });
    new ItemGrid(this.reward, { width: 44, height: 44, touchable: false }).setInfo(honor.rewardVo);
    const isReached = status !== RewardState.waiting;
    // Any status but waiting fills the bar, whatever `hasnum` says. While waiting, 3 of 12 gives
    // 0.25 and the text 3/12.
    this.bar.value = isReached ? 1 : hasnum / honor.num;
    this.bar.text = isReached ? t('已完成') : `${hasnum}/${honor.num}`;
    showButton(this.btn, claimButton(status, yellowButton('未达成'), greyButton('已领取')));
    setComponentRed(this.btn, this.look.hasDot && status === RewardState.ready, 0.8);
  }

  /** The grey badge bursts into colour, and then the card is drawn again. */
  addAni(id: number): void {
    // Held in a constant so that the end handler redraws the honour that the burst belongs to.
    const { state } = this;
    if (state?.id !== id) return;
    this.stopAni();
    this.icon.visible = false;
    const burst = movie(this, { atlas: `${AppConfig.RES_URL}effect/honor_open.atlas`, interval: 200, loop: false });
    this.burst = burst.set({ x: this.width / 2 - 75, y: 16 });
    burst.once('end', () => {
      // This also runs `stopAni`, which removes the burst and hides the light, so the light can be
      // switched on only afterwards. The status is claimed by now, so the icon comes back in
      // colour.
      this.show(state);
      this.light.set({ visible: true, angle: 0 });
      // The light makes two full turns, and `stopAni` then hides it.
      tween(this.light)
        .to({ angle: 720 }, 2000)
        .call(() => this.stopAni());
    });
  }

  /**
   * Brings the card back to rest: no burst, the light hidden, the icon visible. It may be called
   * when nothing is running, as `show` does for each honour it draws.
   */
  private stopAni(): void {
    this.burst?.destroy();
    this.burst = undefined;
    // Without this, the end of an earlier turn could cut short an animation started later.
    tween.cancel(this.light);
    this.light.visible = false;
    this.icon.visible = true;
  }
}

export class HonorTabContainer extends Node {
  private readonly rows;

  constructor(size: { width: number; height: number }, look: CardLook = { width: 296, space: 24, hasDot: true }) {
    super(null, size);
    // Two cards and the gap between them: 2 * 296 + 24 = 616 with the default look. The list is
    // centred by this width.
    const width = 2 * look.width + look.space;
    this.rows = list<HonorState>(this, {
      x: (size.width - width) / 2,
      y: 20,
      width,
      height: size.height - 40,
      columns: 2,
      spaceX: look.space,
      space: 20,
      row: (parent) => new HonorElement(parent, this, look),
    });
  }

  setInfo(honors: HonorState[]): void {
    this.rows.items = honors;
  }

  startAni({ id }: HonorState): void {
    // The list hands out cards by index, so all items are tried; those that have no card at the
    // moment are skipped.
    this.rows.items.forEach((_, index) => {
      (this.rows.rowOf(index) as HonorElement | undefined)?.addAni(id);
    });
  }
}

/** The honours in a frame and with wider cards, for a page of the profile. No screen shows it. */
export class FramedHonorTabContainer extends HonorTabContainer {
  constructor(size: { width: number; height: number }) {
    super(size, { width: 335, space: 20, hasDot: false });
    picture(this, { under: true, src: 'library/centerbg2.png', slice: '20,20,20,20', ...size });
  }
}
