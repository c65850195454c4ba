/*
 * Plays an upgrade step by step and then lists the gains. `setInfo` fills in the old state and
 * opens the screen; then the card bar drains while `fly` plays, followed by `burst`, the new level
 * in `grow` and the rows in `finish`. Each step starts the next through a callback, so one that
 * never calls back would leave the screen without its confirm button.
 */
import { formatValue } from '../../../common';
import { type Asset, bar, label, movie, picture, timers, tween } from '../../../engine';
import { factories } from '../../../framework';
import type { DiceEntity } from '../../../model';
import { AppConfig, ColorEnum, DataBase, isInTutorial, TutorBranch, t } from '../../../tables';
import { growthOf } from '../attributes';
import { DicePortrait } from '../portrait';
import { iconSize, ResultScreen } from './resultScreen';

const effect = (name: string) => `${AppConfig.RES_URL}effect/${name}.atlas`;
const effects = ['dice_lv_up', 'dice_lv_up_fly', 'dice_lv_up_light'];
const countTime = 600;

/** The cards that the gained levels cost, and the critical damage that they brought. */
export function upgradeSum(quality: number, from: number, to: number): { cards: number; critical: number } {
  const sum = { cards: 0, critical: 0 };
  // The target level is not counted: from 3 to 5 the rows of levels 3 and 4 are added.
  for (let level = from; level < to; level++) {
    const row = DataBase.getDiceConsumeByLevelAndQuality(quality, level);
    // A missing row or one that costs no cards ends the sum, and what was added so far is
    // returned.
    if (!row?.consumedice) break;
    sum.cards += row.consumedice;
    sum.critical += row.critratedamage;
  }
  return sum;
}

/** The result screen of an upgrade. */
export class DiceLevelUpPanel extends ResultScreen {
  protected readonly files: Asset[] = effects.map((name) => ({ url: effect(name), kind: 'atlas' }));
  /**
   * The order of these fields is the order of drawing on the stand: the light lies behind the
   * portrait, `fly` and `burst` in front of it.
   */
  private readonly light = this.animation('dice_lv_up_light', 200);
  private readonly portrait = new DicePortrait(this.stand, { width: iconSize });
  private readonly fly = this.animation('dice_lv_up_fly', 100);
  private readonly burst = this.animation('dice_lv_up', 100);
  private readonly levelTxt;
  private readonly bar = bar(this.area, {
    skin: 'diceres/pro_bg_b.png',
    fill: 'diceres/full_bar_b.png',
    slice: '0,20,0,20',
    width: 240,
    height: 44,
    centerX: 0,
    y: 176,
  });
  private readonly arrow = picture(this.bar, { src: 'diceres/full_arrow_b.png', x: -40, centerY: 0 });
  private readonly countTxt = label(this.bar, { look: 'value', width: 240, height: 42, align: 'center', valign: 'middle' });
  private cost = 0;

  constructor(callback?: () => void) {
    super(callback);
    const plate = picture(this.area, { src: 'diceres/level_bg_1.png', centerX: 0, y: this.stand.y + iconSize + 28 });
    this.levelTxt = label(plate, { look: 'heading', size: 30, width: 180, height: 48, align: 'center', valign: 'middle' });
    // Half of 180 by 48, so that the text grows and shrinks around its middle in `grow`.
    this.levelTxt.origin.set(90, 24);
  }

  setInfo(before: DiceEntity, now: DiceEntity, rate: number): void {
    const row = before.dice;
    if (!row) return;
    const { cards, critical } = upgradeSum(row.quality, before.level, now.level);
    // Must be set before `progress`, whose setter writes the cost into the count.
    this.cost = cards;
    this.portrait.show(row);
    this.levelTxt.text = t('x级', [before.level]);
    this.progress = 1;
    const gains = [
      ...growthOf(before, now.level - before.level),
      {
        icon: 'library/attr_icon_5.png',
        label: t('暴击伤害'),
        value: formatValue(1, rate - critical),
        gain: `+${formatValue(1, critical)}`,
      },
    ];
    this.open(row, () => {
      timers.once(300, this, () => {
        // Tweens the accessor below, so every step also redraws the bar, the arrow and the count.
        // It runs at the same time as the first animation.
        tween(this).to({ progress: 0 }, countTime);
        this.play(this.fly, () => this.play(this.burst, () => this.grow(now.level, () => this.finish(gains))));
      });
    });
  }

  /** The fill of the card bar, which runs from 1 to 0 as the cards are used up. */
  get progress(): number {
    return this.bar.value;
  }
  set progress(value: number) {
    // Keeps the fill within 0 and 1 whatever value comes in.
    const part = Math.min(1, Math.max(0, value));
    // Only a completely full bar has the full look; it changes as soon as the first card is
    // counted off.
    const state = part === 1 ? 'full' : 'empty';
    this.bar.skin = `diceres/${state}_bar_b.png`;
    this.bar.value = part;
    this.arrow.src = `diceres/${state}_arrow_b.png`;
    // Rounded up, so the count reaches 0 only with the bar: for a cost of 50, a part of 0.25 reads
    // 13/50.
    this.countTxt.text = `${Math.ceil(this.cost * part)}/${this.cost}`;
  }

  private grow(level: number, done: () => void): void {
    this.light.visible = true;
    this.light.play();
    this.levelTxt.text = t('x级', [level]);
    this.levelTxt.color = ColorEnum.COLOR_GREEN_TEXT;
    // The level appears at double size and shrinks to normal in half a second, after which the
    // rows follow.
    this.levelTxt.scale.set(2);
    tween(this.levelTxt).to({ scale: 1 }, 500).call(done);
  }

  private finish(gains: Parameters<ResultScreen['showGains']>[0]): void {
    this.showGains(gains, 600, 16, 50);
    factories.get('TutorFactory').dispatchAction('.tutor.fun.start', TutorBranch.critical);
  }

  protected override close(): void {
    // The base closes first, so the screen is destroyed and its callback has run before the
    // tutorial moves on.
    super.close();
    if (isInTutorial()) factories.get('SceneFactory').dispatchAction('.tutor.next');
  }

  private animation(name: string, interval: number) {
    const place = { x: iconSize / 2, y: iconSize / 2, anchorX: 0.5, anchorY: 0.5 };
    // Starts hidden and stopped; `play` or `grow` shows it when its turn comes.
    return movie(this.stand, { atlas: effect(name), interval, playing: false, visible: false, ...place });
  }

  private play(animation: ReturnType<typeof movie>, done: () => void): void {
    animation.visible = true;
    // `once` is set before the start and drops itself afterwards. The animation is hidden before
    // `done`, so it does not linger over the next step.
    animation.once('end', () => {
      animation.visible = false;
      done();
    });
    animation.play(false);
  }
}
