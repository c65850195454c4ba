/*
 * Shows a vertical bar that grows with a count from the server, sets the reward of a rung beside
 * each step, and lets the player claim a reward or go to the shop. The worker hands a
 * 'KING_BOX_INFO' reply to the panel, which rebuilds its nodes if the number of rungs has changed
 * and then updates their states. Taps come back as '.select' with an index, which the worker looks
 * up in the latest reply before it claims or explains. The drawn steps and the filled part both
 * depend on `spacing`, so a change there moves both.
 */
import { claimOrExplain, gotoRecharge, ShopEnum, StageClosePanel } from '../../../common';
import { ActivityGraphWorker, activityModule, fillEnd, StepReward } from '../../../common/eventWindow';
import { button, label, Node, picture, scroll } from '../../../engine';
import { latest, send } from '../../../model';
import type { Message, Reply } from '../../../protocol';
import { AppConfig, t } from '../../../tables';

type Rung = Message<'CommonRewardInfo'>;

/**
 * `side` is the gap below the zero line and above the last rung, `interval` the distance between
 * rungs. Four rungs need 2 × 76 + 4 × 130 = 672, more than the 640 in sight, so they scroll.
 */
const spacing = { side: 76, interval: 130, beyond: 76 / 3 };
const width = 632;
const barWidth = 44;
const middle = width / 2;
const size = 112;

/** Rewards on both sides of a bar that rises with the number of chests. Taps emit '.select' with the index of a rung. */
class FestivalPanel extends StageClosePanel {
  private readonly ground = picture(this.body, {
    src: 'library/task_quiet.png',
    slice: '24,24,24,24',
    x: 24,
    y: 264,
    width,
    height: 656,
  });
  private readonly area = scroll(this.ground, { y: 8, width, height: 640 });
  private readonly track = picture(this.area.content, { src: 'festival/bar.png', slice: '24,0,24,0' });
  private readonly fill = picture(this.area.content, { src: 'festival/rounded_rectangle2.png', slice: '20,0,20,0' });
  private readonly steps = new Node(this.area.content);
  private readonly marker = picture(this.area.content, { src: 'festival/marker.png', width: 156, height: 50 });
  private readonly markerTxt = label(this.marker, {
    look: 'caption',
    x: 10,
    width: 120,
    height: 46,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
  });
  private rewards: StepReward[] = [];
  readonly btnBuy = button(this.body, { look: 'yellow', text: t('前往购买'), width: 260, centerX: 0, y: 968 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}festival_bg.png` });
    this.setHelpInfo(t('元旦佳节礼'), t('1.活动期间，在商店中【皇家宝箱】购买【王者宝箱】到达一定数量，即可领取对应奖励'));
    const line = { x: 24, y: 928, width, align: 'center', overflow: 'shrink' } as const;
    label(this.body, { look: 'caption', text: t('【已开宝箱】是指：在商城【皇家宝箱】中购买的【王者宝箱】'), ...line });
  }

  setInfo({ rewardlist, number }: Reply<'KING_BOX_INFO'>): void {
    // Rebuilding also moves the scroll position back to the bottom. A reply with as many rungs as
    // before, such as one after a claim, keeps the nodes and leaves the player's position alone.
    if (this.rewards.length !== rewardlist.length) this.build(rewardlist);
    rewardlist.forEach(({ articlelist: [item], status }, i) => {
      this.rewards[i].setInfo({ item, state: status });
    });
    const marks = rewardlist.map(({ num }) => num);
    const risen = fillEnd(marks, number, spacing);
    // Coordinates grow downwards, so heights are taken off the bottom. With a track of 672 and
    // `risen` at 206, the fill starts at 466 and is 202 high, which ends it 4 above the lower
    // edge. The marker starts at 441, so its height of 50 is centred on the top of the fill.
    const bottom = this.track.height;
    this.fill.set({ x: middle - 14, y: bottom - risen, width: 28, height: risen - 4 });
    this.marker.set({ x: middle - barWidth / 2 - this.marker.width, y: bottom - risen - 25 });
    this.markerTxt.text = t('已开宝箱x', [number]);
  }

  /** The first rungs are at the bottom, and in sight. */
  private build(rungs: Rung[]): void {
    const height = 2 * spacing.side + rungs.length * spacing.interval;
    this.steps.clear();
    this.track.set({ x: middle - barWidth / 2, width: barWidth, height });
    // The extra zero shifts the lines by one against the rungs: line `i + 1` belongs to rung `i`,
    // hence the `i + 1` in the height of a reward below.
    const lines = [0, ...rungs.map(({ num }) => num)];
    lines.forEach((count, i) => {
      // For four rungs the zero line lies at 672 - 76 = 596, the first rung at 466 and the last at
      // 76.
      const y = height - spacing.side - i * spacing.interval;
      picture(this.steps, { src: 'festival/dividing_line3.png', x: middle - barWidth / 2, y: y - 2, width: barWidth, height: 4 });
      label(this.steps, { look: 'value', text: count, x: middle + 32, y: y - 36, height: 34 });
    });
    this.rewards = rungs.map((_, i) => {
      const y = height - spacing.side - (i + 1) * spacing.interval;
      // Even indexes go to the right at 632 - 24 - 112 = 496, odd ones to the left at 24.
      const x = i % 2 ? 24 : width - 24 - size;
      // The connecting line runs between the middle and `x`: from 316 to 496 on the right, and
      // from 24 to 316 on the left, where it also crosses the width of the reward.
      const way = { x: Math.min(x, middle), y: y - 2, width: Math.abs(middle - x), height: 4 };
      picture(this.steps, { src: 'festival/dividing_line3.png', ...way, alpha: 0.4, under: true });
      const node = new StepReward(this.steps, { x, y: y - size / 2, size, glows: true });
      node.on('tap', () => this.emit('.select', i));
      return node;
    });
    this.area.content.height = height;
    this.area.offset = height;
  }
}

class FestivalGraphWorker extends ActivityGraphWorker<FestivalPanel, 'KING_BOX_INFO'> {
  constructor(panel: FestivalPanel) {
    super('FestivalGraphWorker', panel, 'KING_BOX_INFO');
    this.onInfo((reply) => panel.setInfo(reply));
    this.onClaim('KING_BOX_GET_REWARD');
    panel.on('.select', (id: number) => {
      // Looked up at the time of the tap, so the state is that of the latest reply and not of the
      // time when the nodes were built. Without a reply or a rung both values are undefined.
      const rung = latest('KING_BOX_INFO')?.rewardlist[id];
      // The `id` of a claim is the index in `rewardlist`, so the order of the nodes must stay that
      // of the reply.
      claimOrExplain(rung?.status, rung?.articlelist[0], () => send('KING_BOX_GET_REWARD', { id }));
    });
    panel.btnBuy.on('tap', () => {
      gotoRecharge(ShopEnum.ROYAL_CHEST);
      this.factory?.disposeFactory();
    });
  }
}

/** Rewards for the king's chests that were bought. */
export default activityModule({
  pictures: ['festival_bg.png'],
  panel: () => new FestivalPanel(),
  worker: (panel) => new FestivalGraphWorker(panel),
});
