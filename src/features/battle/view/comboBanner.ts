/*
 * Shows a banner for each side that has a combo skill and calls `done` once the last one has
 * ended. The entry function filters the sides, locks the stage under a dark shade and starts the
 * banners together. Each banner runs its own tween and reports back through a callback, and these
 * callbacks share a counter that ends the scene.
 */
import { MusicPlayer } from '../../../common';
import { ease, label, Node, picture, row, shape, skeleton, tween } from '../../../engine';
import { app, lockStage } from '../../../framework';
import type { DiceEntity } from '../../../model';
import { AppConfig, ColorEnum } from '../../../tables';
import type { FightComboSkillList } from '../model/comboSkills';
import type { PVPFightData } from '../model/fightData';
import { pinnedPicture } from './effects';

const lockKey = 'comboskill';
const popTime = 100;
const standTime = 1000;

/** The dice of a combo skill pop in one after the other, then its name falls into place. */
class FightComboSkillEffect extends Node {
  constructor(parent: Node, y: number, { maxgroup, maxskill }: FightComboSkillList, done: () => void) {
    super(parent, { y, width: parent.width });
    const quality = maxskill?.syncytiumskill?.quality ?? 1;
    const bg = pinnedPicture(this, { src: `${AppConfig.SKILL_URL}dice_bg_${quality}.png`, x: this.width / 2, scale: 0.2 });
    const flash = skeleton(bg, { file: `${AppConfig.DICE_URL}zuheji.sk`, x: 278, y: 58, scale: 1.3, visible: false });
    const title = new Node(bg, { x: 278, y: 54, scale: 1.4 });
    const name = pinnedPicture(title, { src: maxskill?.syncytiumskill?.nameIcon, visible: false });
    const hbox = row(bg, { top: 120, centerX: 0, space: 20 });
    const dice = (maxgroup?.diceList ?? []).map((one) => diceBox(hbox, one));
    const drops = quality > 2;
    // The wait after the dice leaves room for the whole row: with five dice the last one starts
    // after 400 ms and ends at 500, which is popTime * 5. The banner then reports back after 100 +
    // 500 + 1000 = 1600 ms.
    tween(bg)
      .to({ scale: 1 }, popTime)
      .call(() => {
        dice.forEach(
          (die, i) =>
            void tween(die)
              .wait(popTime * i)
              .to({ scale: 1 }, popTime, ease.backOut),
        );
      })
      .wait(popTime * dice.length)
      .call(() => {
        flash.visible = true;
        flash.play(`dengji${quality}`, false);
        // The first step takes no time and only sets the starting size. Above quality 2 the name
        // waits 200 ms and grows from 0.2, otherwise it shrinks from 1.8 at once.
        tween(name)
          .to({ scale: drops ? 0.2 : 1.8 }, 0)
          .wait(drops ? 200 : 0)
          .call(() => {
            name.visible = true;
          })
          .to({ scale: 1 }, 200);
      })
      .wait(standTime)
      .call(done);
  }
}

/** A die with its level, still too small to be seen. */
function diceBox(parent: Node, { dice, awakennum, level }: DiceEntity): Node {
  const size = 85;
  // The outer node keeps its place of 85 in the row while the inner one grows from nothing.
  const box = new Node(new Node(parent, { width: size, height: size }), { width: size, height: size, scale: 0 });
  box.origin.set(size / 2, size / 2);
  const src = (awakennum > 0 ? dice?.awakenIcon : dice?.article?.iconUrl) ?? '';
  picture(box, { src, x: -size / 8, y: -size / 8, width: size * 1.25, height: size * 1.25, fit: 'grow' });
  const badge = picture(box, { src: 'diceres/levelbg.png', x: -12, y: -12, scale: 1.1 });
  label(badge, { text: level, size: 20, color: ColorEnum.COLOR_WORD_TEXT, bold: true, centerX: 0, centerY: 0 });
  return box;
}

/** Presents the strongest combo skill of each side before the battle. Without any, `done` is called at once. */
export function playComboSkills(layer: Node, fight: PVPFightData, bannerY: readonly number[], done: () => void): void {
  const sides = fight.sides.filter(({ comboSkill }) => comboSkill.maxskill);
  if (!sides.length) {
    done();
    return;
  }
  const { StageWidth: width, StageHeight: height } = app;
  const shade = shape(layer, { y: -layer.y, width, height, draw: (pen) => pen.rect(0, 0, width, height, '#000000', 0.7) });
  lockStage(true, lockKey);
  // Tied to the shade as well, so that the lock does not outlive a shade destroyed before its
  // banners end.
  shade.onDestroy(() => lockStage(false, lockKey));
  MusicPlayer.playSound('comboskill');
  let left = sides.length;
  for (const side of sides) {
    // The shade lies at -layer.y, so adding layer.y puts the banner back at a height measured
    // within the layer.
    new FightComboSkillEffect(shade, layer.y + bannerY[side.type], side.comboSkill, () => {
      lockStage(false, lockKey);
      if (--left) return;
      shade.destroy();
      done();
    });
  }
}
