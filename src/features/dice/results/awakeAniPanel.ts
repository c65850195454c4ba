/*
 * Plays an awakening and then lists what it brought. `setInfo` prepares the old look, `open` loads
 * the files and shows the screen, and after half a second `awake` runs the effect, under which the
 * portrait changes. The end of the effect leads to `finish`, which adds the light and the gains.
 */
import { EffectRotate } from '../../../common';
import { type Asset, label, skeleton, timers } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { AppConfig, ColorEnum, type DiceawakenVo } from '../../../tables';
import { type Attribute, awakeningOf, awakeningText } from '../attributes';
import { DicePortrait } from '../portrait';
import { iconSize, ResultScreen } from './resultScreen';

const basicCount = 4;

/** The rows to show: all for a first awakening, later only those that changed. */
export function awakeningGains(before: DiceEntity, now: DiceEntity): Attribute[] {
  const from = before.awakeConsume as DiceawakenVo;
  const gains = awakeningOf(before, from, now.awakeConsume);
  // Rows that gained something are shown in any case. On a first awakening the four basic rows
  // come too, while row 4 needs a nonzero `num1` and later rows `num2` in the old table row. From
  // the second awakening on, a row without a gain is dropped.
  const isShown = ({ gain }: Attribute, i: number) =>
    gain || (!before.awakennum && (i < basicCount || from[i === basicCount ? 'num1' : 'num2']));
  return gains.filter(isShown);
}

/** The result screen of an awakening. */
export class DiceAwakeAniPanel extends ResultScreen {
  protected readonly files: Asset[] = [
    { url: `${AppConfig.DICE_URL}awake_effect.sk`, kind: 'skeleton' },
    { url: `${AppConfig.BG_URL}reveal_light.png`, kind: 'picture' },
  ];
  private readonly light = new EffectRotate(this.stand, `${AppConfig.BG_URL}reveal_light.png`);
  private readonly portrait = new DicePortrait(this.stand, { width: iconSize });
  private readonly levelTxt = label(this.area, { look: 'emphasis', size: 35, width: this.width, y: 492, align: 'center' });

  setInfo(before: DiceEntity, now: DiceEntity): void {
    const row = before.dice;
    // Without a table row nothing opens, and the callback is not called either.
    if (!row) return;
    this.light.visible = false;
    this.portrait.show(row, before.awakennum > 0);
    this.levelTxt.text = awakeningText(before.awakennum);
    // The delay starts once the screen is visible, so loading time does not eat into it.
    this.open(row, () => timers.once(500, this, () => this.awake(before, now)));
  }

  private awake(before: DiceEntity, now: DiceEntity): void {
    const { portrait, levelTxt } = this;
    portrait.visible = false;
    const effect = skeleton(this.stand, { file: `${AppConfig.DICE_URL}awake_effect.sk`, x: iconSize / 2, y: iconSize / 2 });
    // The rows wait for the effect itself and not for a timer, so they follow its real length.
    effect.once('end', () => {
      effect.destroy();
      this.finish(awakeningGains(before, now));
    });
    effect.play(0, false);
    // Runs alongside the effect: the portrait returns in its awakened look, with the new level in
    // red.
    timers.once(500, this, () => {
      if (now.dice) portrait.show(now.dice, true);
      portrait.visible = true;
      levelTxt.color = ColorEnum.COLOR_RED_TEXT;
      levelTxt.text = awakeningText(now.awakennum);
    });
  }

  private finish(gains: Attribute[]): void {
    const { light } = this;
    light.visible = true;
    // Centres the light on the stand; one 400 wide lands at (190 - 400) / 2 = -105.
    light.position.set((iconSize - light.width) / 2, (iconSize - light.height) / 2);
    light.playEffect();
    this.showGains(gains, 560, 14, 40);
  }
}
