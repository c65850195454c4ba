/*
 * Throws coloured scraps outwards from the centre of a node, lets them drop and fade, and plays a
 * sound. All scraps hang on one temporary layer, so destroying it removes them together.
 */
import { ease, Node, shape, tween } from '../../engine';
import { app } from '../../framework';
import { MusicPlayer } from '..';

const colors = ['#ffe566', '#ff8f78', '#8be0ff', '#84e58f', '#ffa3d4'];
const scraps = 30;
const [burst, fall] = [420, 700];

/** Confetti bursts from the middle of what was won, unless its window has been closed meanwhile. */
export function showConfetti(prize: Node, sound = 'buy_success'): void {
  if (!prize.onStage) return;
  const { x, y } = prize.toStage(prize.width / 2, prize.height / 2);
  const layer = new Node(app.topEffectLayer, { x, y, touchable: false });
  for (let i = 0; i < scraps; i++) {
    const scrap = shape(layer, { draw: (pen) => pen.rect(-9, -5, 18, 10, colors[i % colors.length]) });
    // Even steps around the circle: 30 scraps stand 12 degrees apart.
    const direction = (2 * Math.PI * i) / scraps;
    const reach = 110 + Math.random() * 170;
    const top = Math.sin(direction) * reach - 50;
    tween(scrap)
      .to({ x: Math.cos(direction) * reach, y: top, angle: reach * 2 }, burst, ease.quartOut)
      .to({ y: top + 170, angle: reach * 4, alpha: 0 }, fall, ease.quadIn);
  }
  // Waits 420 + 700 = 1120, as long as both moves of a scrap.
  tween(layer)
    .wait(burst + fall)
    .call(() => layer.destroy());
  MusicPlayer.playSound(sound);
}
