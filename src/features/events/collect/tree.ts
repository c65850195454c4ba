/*
 * Runs a wishing tree with drifting ribbons and a window for the current wish. Opening the event
 * requests the ribbon texts, and the info reply sets the button and the countdown. A ready button
 * requests a wish, whose reply opens the alert, where the player can change the text or claim.
 * After a claim the next wish is requested, which opens the alert again until the state is
 * claimed. The ribbon group runs on its own frame timer, which has to be stopped when the panel is
 * removed.
 */
import { addMsg, CloseType, type Item, onAccepted, richText, StageClosePanel, timeLeft } from '../../../common';
import {
  ActivityGraphWorker,
  type ActivityWindow,
  activityModule,
  EventScreen,
  openPrizes,
  Rewards,
  showConfetti,
} from '../../../common/eventWindow';
import { button, label, markup, Node, type Picture, picture, timers } from '../../../engine';
import { app } from '../../../framework';
import { bindReplies, ClientObject, countDown, onReply, send, type Timed } from '../../../model';
import type { Reply } from '../../../protocol';
import { RewardState } from '../../../protocol';
import { t } from '../../../tables';

/** The tree grants wishes for the day's time online. */
class WishingTreeInfo extends ClientObject implements Timed {
  /** A `RewardState`; claimed once every wish of the day is used. */
  state: number = RewardState.waiting;
  /** Milliseconds until the next wish. */
  endtime = 0;

  refreshTime(seconds: number): boolean {
    return countDown(this, ['endtime'], seconds);
  }
}

const tree = bindReplies<WishingTreeInfo>(new WishingTreeInfo(), { WISHING_TREE_INFO: 'whole' });

/**
 * Seven lanes of 104 put the ribbons at y 0 to 624. A ribbon is 54 high, so 50 stays free between
 * lanes.
 */
const lanes = 7;
const laneHeight = 104;
const ribbonHeight = 54;
/** Frames that a ribbon takes to cross the screen: eight seconds. */
const framesAcross = 480;

class WishingTreeRibbonItem extends Node {
  private readonly speed: number;
  /**
   * Makes a ribbon free its lane just once. Without it, a ribbon past the middle would go on
   * freeing the lane after a newer one had taken it.
   */
  isPastMiddle = false;

  constructor(
    parent: Node,
    readonly content: string,
    readonly lane: number,
  ) {
    super(parent, { height: ribbonHeight, y: lane * laneHeight });
    // Created before the label so that it lies behind the text; its width can only be set once the
    // text has been measured.
    const ground: Picture = picture(this, { src: `tree/ribbon_${Math.floor(Math.random() * 4)}.png`, slice: '0,96,0,96' });
    const text = label(this, { look: 'amount', text: content, height: ribbonHeight - 4, valign: 'middle' });
    // A text 100 wide gives 230, while one of 60 would give 190 and is raised to 200.
    this.width = Math.max(200, text.textWidth + 130);
    ground.resize(this.width, ribbonHeight);
    text.x = (this.width - text.textWidth) / 2;
    // Covers its own width and the screen in 480 frames, plus a random 0 to 2 pixels a frame in
    // steps of 0.1. A ribbon 240 wide on a stage of 720 moves at least 2 pixels a frame.
    this.speed = (this.width + app.StageWidth) / framesAcross + Math.round(Math.random() * 20) / 10;
    // Starts 30 to 90 frames of travel beyond the right edge, so ribbons created in the same frame
    // do not enter side by side.
    this.x = app.StageWidth + this.speed * (30 + Math.random() * 60);
  }

  get end(): number {
    return this.x + this.width;
  }

  move(): void {
    this.x -= this.speed;
  }
}

/** Wishes drift across the tree on ribbons, again and again. */
export class WishingTreeRibbonGroup extends Node {
  /**
   * A queue of the wishes not on screen. Ribbons take from its front and give back to its end,
   * which keeps the wishes going round.
   */
  private waiting: string[] = [];
  private ribbons: WishingTreeRibbonItem[] = [];
  /**
   * Indexed by lane; true from the creation of a ribbon until its right end has passed the middle.
   */
  private taken: boolean[] = [];

  /**
   * An empty list leaves the present ribbons running. Any other list replaces them, so the old
   * ones and their timer go first.
   */
  addArr(wishes: readonly string[]): void {
    if (!wishes.length) return;
    this.moveEnd();
    // Copied because `step` takes wishes out and puts them back, which must not change the
    // caller's array.
    this.waiting = [...wishes];
    this.taken = Array.from({ length: lanes }, () => false);
    timers.everyFrame(this, this.step);
  }

  /**
   * The queue and the lane flags are left as they are, since `addArr` sets both before the timer
   * starts again.
   */
  moveEnd(): void {
    timers.clear(this);
    for (const ribbon of this.ribbons) ribbon.destroy();
    this.ribbons = [];
  }

  /**
   * One frame: move the ribbons, free lanes, retire those that have left, then fill the free
   * lanes. Retiring before filling lets a wish that has just left be used again at once.
   */
  private step(): void {
    for (const ribbon of this.ribbons) {
      ribbon.move();
      // The lane is freed when the right end passes the middle, not when the ribbon has left, so
      // two ribbons can share a lane.
      if (ribbon.isPastMiddle || ribbon.end >= app.StageWidth / 2) continue;
      ribbon.isPastMiddle = true;
      this.taken[ribbon.lane] = false;
    }
    // Ten pixels beyond the left edge the ribbon is destroyed, and its wish joins the end of the
    // queue.
    for (const ribbon of this.ribbons.filter(({ end }) => end < -10)) {
      this.waiting.push(ribbon.content);
      ribbon.destroy();
    }
    // Drops the ribbons destroyed just above, which must not be moved again in the next frame.
    this.ribbons = this.ribbons.filter(({ destroyed }) => !destroyed);
    this.taken.forEach((isTaken, lane) => {
      // A wish is taken from the queue only for a free lane. With fewer wishes than lanes the
      // queue runs dry, and the remaining lanes stay free until a wish comes back.
      const wish = isTaken ? undefined : this.waiting.shift();
      if (wish === undefined) return;
      this.ribbons.push(new WishingTreeRibbonItem(this, wish, lane));
      this.taken[lane] = true;
    });
  }
}

class WishingTreePanel extends EventScreen {
  readonly group;
  readonly btn;
  private readonly timeTxt;

  constructor() {
    super('tree_bg.jpg');
    const { page } = this;
    this.group = new WishingTreeRibbonGroup(page, { y: 250, touchable: false });
    this.btn = button(page, { look: 'yellow', text: t('开始许愿'), width: 300, centerX: 0, y: 1112 });
    this.timeTxt = markup(page, { look: 'value', width: page.width, y: 1206, align: 'center' });
    this.heading = t('圣诞许愿树');
  }

  setInfo(info: WishingTreeInfo): void {
    this.btn.grey = info.state !== RewardState.ready;
    this.setTime(info);
  }

  setTime({ endtime }: WishingTreeInfo): void {
    // At zero the line is blanked, as there is no wait left to announce.
    this.timeTxt.text = endtime > 0 ? richText('再过XXXX就可以再次许愿了', timeLeft(endtime)) : '';
  }
}

/** A wish with what it brings. */
class WishingTreeAlert extends StageClosePanel {
  private readonly wishTxt;
  private readonly rewards = new Rewards(this.body, { y: 314, size: 110 });
  readonly refreshbtn = button(this.body, { look: 'blue', text: t('刷新许愿'), x: 60, bottom: 44, width: 250 });
  readonly btn = button(this.body, { look: 'yellow', text: t('领取奖励'), right: 60, bottom: 44, width: 250 });

  constructor() {
    super({ height: 580, title: t('圣诞许愿') });
    const size = { width: 560, height: 190 };
    const ground = picture(this.body, { src: 'library/centerbg.png', slice: '20,20,20,20', centerX: 0, y: 94, ...size });
    const middle = { align: 'center', valign: 'middle', wrap: true, overflow: 'shrink' } as const;
    this.wishTxt = label(ground, { ...middle, look: 'paperTitle', x: 30, width: 500, height: size.height });
  }

  setInfo({ barrage, state, rewardlist }: Reply<'WISHING_TREE_REWARD_INFO'>): void {
    this.updateFloat(barrage);
    this.btn.disabled = state !== RewardState.ready;
    this.rewards.setItems(rewardlist);
    // Centred after the items are set, because the width depends on them.
    this.rewards.x = (this.width - this.rewards.width) / 2;
  }

  updateFloat(wish: string): void {
    this.wishTxt.text = wish;
  }
}

class WishingTreeGraphWorker extends ActivityGraphWorker<WishingTreePanel, 'WISHING_TREE_INFO'> {
  /**
   * Built through `makeAlert` by way of `sideWindow`; `shown` has to be checked, as the alert may
   * not be open.
   */
  private readonly alert = this.sideWindow(() => this.makeAlert());

  constructor(panel: WishingTreePanel) {
    super('WishingTreeGraphWorker', panel, 'WISHING_TREE_INFO');
    const { alert } = this;
    const showTip = this.trackRedDots([panel.btn, 'WISHING_TREE_TIP']);
    this.onInfo(() => {
      panel.setInfo(tree);
      showTip();
    });
    // Zero matters only while waiting; in the other states an `endtime` of 0 is no reason to act.
    this.onCountdown(
      () => tree.state === RewardState.waiting && tree.endtime <= 0,
      () => panel.setTime(tree),
    );
    onReply(this, 'WISHING_TREE_BARRAGE_LIST', ({ barrage }) => panel.group.addArr(barrage));
    // After the day's last wish there is no next one to show.
    const showWish = (wish: Reply<'WISHING_TREE_REWARD_INFO'>) =>
      wish.state !== RewardState.claimed && alert.open().setInfo(wish);
    onAccepted(this, 'WISHING_TREE_REWARD_INFO', showWish, { refusal: 'drawn' });
    // A new text that arrives after the alert has been closed is dropped.
    onAccepted(this, 'WISHING_TREE_BARRAGE', ({ barrage }) => alert.shown?.updateFloat(barrage));
    this.onClaim('WISHING_TREE_GET', { showsFirst: true });
    onAccepted(this, 'WISHING_TREE_REWARD_LIST', ({ rewardlist }) => {
      openPrizes(rewardlist, {
        closeType: CloseType.button,
        rankText: ({ rank }) => t('累计在线x分钟', [rank]),
        note: t('每天累计在线到达一定时长，即可许愿并领取奖励'),
      });
    });
    panel.btn.on('tap', () => {
      // Only the ready state requests a wish. Otherwise the message tells a finished day from a
      // wish that is not due yet.
      if (tree.state === RewardState.ready) send('WISHING_TREE_REWARD_INFO');
      else addMsg(t(tree.state === RewardState.claimed ? '所有奖励已领取完！' : '当前奖励不可领取！'));
    });
    panel.btnHelp.on('tap', () => send('WISHING_TREE_REWARD_LIST'));
    // Stops the frame timer and destroys the ribbons, which would otherwise keep moving behind a
    // closed window.
    panel.on('.remove', () => panel.group.moveEnd());
  }

  override begin(window: ActivityWindow): void {
    super.begin(window);
    send('WISHING_TREE_BARRAGE_LIST');
  }

  private makeAlert(): WishingTreeAlert {
    const alert = new WishingTreeAlert();
    alert.refreshbtn.on('tap', () => send('WISHING_TREE_BARRAGE'));
    alert.btn.on('tap', () => send('WISHING_TREE_GET'));
    return alert;
  }

  /**
   * Runs after a claim and brings up the next wish. If the alert is no longer open the request
   * goes out at once; otherwise it waits for the alert to close, so that the reply does not refill
   * a window that is just going away.
   */
  protected override showReward(items: Item[]): void {
    super.showReward(items);
    // The reply opens the alert again, with what the next wish will bring.
    const askNext = () => send('WISHING_TREE_REWARD_INFO');
    const alert = this.alert.shown;
    if (!alert) {
      askNext();
      return;
    }
    showConfetti(alert);
    // Registered before `closePanel`, or the event could be missed. `once` keeps later closings by
    // the player from requesting another wish.
    alert.once('.panel.close', askNext);
    alert.closePanel();
  }
}

export default activityModule({
  pictures: ['tree_bg.jpg'],
  panel: () => new WishingTreePanel(),
  worker: (panel) => new WishingTreeGraphWorker(panel),
});
