/*
 * Runs the stick tab through four states: waiting, swinging, showing the fallen stick and showing
 * its reading. The container never advances `state` itself; its owner sets it and then calls
 * `setInfo`, which derives each part's visibility from it. `signPlay` starts the swing and
 * '.complete' reports its end, so the owner knows when to move on. Price button and draw button
 * share one place, and just one of them is present after `setInfo`.
 */
import { CurrencyButton, EffectRotate, type Item, MusicPlayer, setComponentRed } from '../../../../common';
import { Rewards, showConfetti } from '../../../../common/eventWindow';
import { button, ease, type Movie, movie, Node, picture, shape, timers, tween } from '../../../../engine';
import { app } from '../../../../framework';
import { AdvertisementCollection, redDots } from '../../../../model';
import { type Reply, RewardState, sticksADay } from '../../../../protocol';
import { AppConfig, t } from '../../../../tables';

export type Luck = Reply<'LUCKSIGN_INFO'>;

/** The cylinder waits, then it swings, then the fallen stick is shown, and at last its reading. */
export enum SignState {
  init,
  play,
  show,
  result,
}

export const signAdvert = AdvertisementCollection.LUCK_SIGN_ADD;
const unpaid = 0;
const swingTime = 1500;
/** The first grades have the festive look. */
const bestGrades = 2;
/**
 * Grades count from zero: 0 and 1 give look 1, from 2 on it is look 2. A missing grade is treated
 * as 0.
 */
const lookOf = (grade = 0) => (grade < bestGrades ? 1 : 2);
const place = { centerX: 0, y: 560, width: 300 };

/** What the tab shows of the day. */
export interface SignView extends Pick<Luck, 'singnum' | 'singtype' | 'rewardtype'> {
  /**
   * Partly optional because the New Year's window supplies only `sing` and `singmiddle`.
   */
  singcard?: { sing: number; singmiddle: number; singavoid?: number; reward?: Item[] };
  luckshop?: { expendDiamond: number };
}

/** Whether the next draw has to be paid for. */
export const needsUnlock = ({ singnum, singtype }: SignView): boolean => singnum === 1 && singtype === unpaid;

/** What a stick says: its grade, what the day is bad and good for, and a present. */
class Reading extends Node {
  /**
   * Holds just the pictures that change, so clearing it leaves the rewards and the claim button
   * alone.
   */
  private readonly sheet = new Node(this);
  private readonly rewards = new Rewards(this, { x: 64, y: 250, size: 86 });
  readonly confirmBtn = button(this, { look: 'green-small', text: t('领取'), width: 140, height: 56, x: 290, y: 264 });

  constructor(parent: Node) {
    super(parent, { width: 480, height: 390, centerX: 0, y: 60 });
  }

  setInfo({ singcard, rewardtype }: SignView): void {
    const { sing = 0, singmiddle = 0, singavoid = 0, reward = [] } = singcard ?? {};
    const { sheet, confirmBtn } = this;
    sheet.clear();
    picture(sheet, { src: `${AppConfig.BG_URL}des_${lookOf(sing)}.png` });
    // The values count from zero and the files from one, so grade 0 loads title_1.png.
    picture(sheet, { src: `goodlucksign/title_${sing + 1}.png`, x: 90, y: 44 });
    picture(sheet, { src: `goodlucksign/ji_${singmiddle + 1}.png`, x: 58, y: 124 });
    picture(sheet, { src: `goodlucksign/yi_${singavoid + 1}.png`, x: 252, y: 124 });
    this.rewards.setItems(reward);
    const isClaimed = rewardtype === RewardState.claimed;
    confirmBtn.grey = isClaimed;
    setComponentRed(confirmBtn, rewardtype === RewardState.ready);
  }
}

/** Shakes a stick out of the cylinder. Emits '.complete' when it has swung, '.unlock' when another draw is to be paid for. */
export class GoodLuckSignContainer extends Node {
  state = SignState.init;
  private readonly shine = picture(this, { src: `${AppConfig.BG_URL}shine.png`, centerX: 0, y: -50 });
  /**
   * Created after the shine and before the rays and the stick, so that it darkens what lies behind
   * the stick and not the stick.
   */
  private readonly shade = shape(this, { touchable: true });
  private readonly rays = new EffectRotate(this, `${AppConfig.BG_URL}unsign_shine.png`);
  protected readonly stick = picture(this, { x: 280, y: -90, visible: false });
  protected readonly cylinder = picture(this, { src: 'goodlucksign/sign_tong.png', x: 85, y: 30, scale: 1.7 });
  protected readonly reading = new Reading(this);
  private readonly prices = new Node(this, { ...place, height: 88 });
  /** Milliseconds for each picture of the swing. */
  protected readonly swingInterval: number = 65;
  /** Whether a stick brings a present; only then do the buttons promise one. */
  protected readonly hasPresent: boolean = true;
  /**
   * Created at the first swing and reused afterwards.
   */
  private swing: Movie | undefined;
  /**
   * Exists only while a draw has to be paid for, and is a new object after each `setInfo`; do not
   * keep a reference to it.
   */
  private costbtn: CurrencyButton | undefined;
  readonly luckbtn = button(this, { ...place, look: 'yellow' });
  readonly confirmBtn = this.reading.confirmBtn;

  constructor() {
    super(null, { width: 680, height: 700 });
    this.rays.y = -60;
    for (const part of [this.shine, this.shade, this.rays, this.reading, this.luckbtn]) part.visible = false;
  }

  setInfo(luck: SignView): void {
    const { state } = this;
    const isShown = state === SignState.show;
    const isRead = state === SignState.result;
    // A fallen or read stick comes first: the price appears only once the owner has left those two
    // states.
    const mustPay = !isShown && !isRead && needsUnlock(luck);
    // Must be read before the stick's visibility is set below, or the moment it appears could not
    // be recognised.
    const wasShown = this.stick.visible;
    this.shine.visible = this.reading.visible = isRead;
    this.shade.visible = this.stick.visible = this.rays.visible = isShown;
    // While swinging, the movie stands in for the cylinder, and the reading replaces both.
    this.cylinder.visible = state === SignState.init || isShown;
    if (this.swing) this.swing.visible = state === SignState.play;
    // Runs once per fallen stick; a further `setInfo` in the same state does not repeat the drop
    // and the confetti.
    if (isShown && !wasShown) {
      tween(this.stick).from({ y: 60 }, 480, ease.backOut);
      showConfetti(this.rays);
    }
    if (isShown) {
      this.darken();
      this.stick.src = `goodlucksign/sign_${lookOf(luck.singcard?.sing)}.png`;
      this.rays.playEffect(9000);
    } else this.rays.stopEffect();
    if (isRead) this.reading.setInfo(luck);
    // The last stick of the day still has to be read before the button turns grey.
    const isUsedUp = isRead && luck.singnum === sticksADay;
    this.luckbtn.visible = !mustPay;
    this.luckbtn.text = t(isShown ? '立即解签' : isUsedUp ? '已开启' : isRead ? '再开一次' : '开启好运');
    this.luckbtn.grey = isUsedUp;
    this.setPrice(mustPay, luck.luckshop?.expendDiamond ?? 0);
    // Comes after `setPrice`, which has replaced the price button; a dot set earlier would be lost
    // with the old one.
    for (const btn of [this.luckbtn, this.costbtn]) if (btn) setComponentRed(btn, this.hasTip(luck));
  }

  /** While a present can be claimed, the red dot is on the claim button instead. */
  private hasTip({ rewardtype }: SignView): boolean {
    return this.hasPresent && redDots.has('LUCKGIFT_TIP_ID') && rewardtype !== RewardState.ready;
  }

  /**
   * Hides the cylinder behind the movie, locks the buttons and returns at once; the end comes 1500
   * milliseconds later through `stopSwing`.
   */
  signPlay(): void {
    const atlas = `${AppConfig.RES_URL}effect/swing_sign.atlas`;
    this.swing ??= movie(this, { atlas, interval: this.swingInterval, x: 85, y: 30, scale: 1.7 });
    this.swing.visible = true;
    this.swing.play();
    this.cylinder.visible = false;
    this.setBusy(true);
    MusicPlayer.playSound('adturnstart');
    timers.once(swingTime, this, this.stopSwing);
  }

  private stopSwing(): void {
    this.swing?.stop();
    if (this.swing) this.swing.visible = false;
    this.cylinder.visible = true;
    this.setBusy(false);
    // Emitted last, so a listener that calls `setInfo` finds the buttons unlocked and the movie
    // hidden.
    this.emit('.complete');
  }

  /** Whether the cylinder still swings. */
  get isSwinging(): boolean {
    // The lock on the draw button doubles as the flag, and `setBusy` is what sets it in this
    // class.
    return this.luckbtn.disabled;
  }

  private setBusy(isBusy: boolean): void {
    for (const btn of [this.luckbtn, this.costbtn]) {
      if (!btn) continue;
      btn.disabled = isBusy;
      // Clears the dot on locking and on unlocking alike; the next `setInfo` brings it back if it
      // is still due.
      setComponentRed(btn, false);
    }
  }

  private setPrice(mustPay: boolean, diamonds: number): void {
    // Drops the reference together with the node, so the loops over both buttons skip a price that
    // is gone.
    this.costbtn = undefined;
    this.prices.clear();
    if (!mustPay) return;
    const isVideo = AdvertisementCollection.getAdOpen(signAdvert);
    const [currency, price] = isVideo ? (['video', t('开启好运')] as const) : (['diamond', t('钻石开启', [diamonds])] as const);
    this.costbtn = new CurrencyButton(this.prices, { look: 'yellow', width: place.width, currency, price });
    if (this.hasPresent) picture(this.costbtn, { src: 'goodlucksign/gift.png', x: -26, y: -26 });
    // Only asks for the payment; the draw itself is left to the listener.
    this.costbtn.on('tap', () => this.emit('.unlock'));
  }

  /** Darkens the whole stage, wherever the window is. */
  private darken(): void {
    // Converts the stage's corner into the container's own coordinates. Unscaled and standing at
    // (20, 300), it puts the shade at (-20, -300).
    const { x, y } = this.fromStage(0, 0);
    this.shade.set({ x, y, width: app.StageWidth, height: app.StageHeight });
    this.shade.draw((pen, width, height) => pen.rect(0, 0, width, height, '#171c47', 0.85));
  }
}
