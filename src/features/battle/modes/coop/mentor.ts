/*
 * Plays the scene that presents the mentor before a co-op battle. Everything hangs on one shade
 * over the stage, so destroying the shade removes the whole scene. The badge on the field is
 * hidden at the start and comes back when the beam reaches it, and `done` follows once the closing
 * effect has played.
 */
import { Node, picture, shape, tween } from '../../../../engine';
import { app } from '../../../../framework';
import { angleTo, pointIn } from '../../geometry';
import { effectUrl, pictureUrl, pinnedPicture, playOnce } from '../../view/effects';

/**
 * Milliseconds for one sweep; the tweens below are timed in multiples of it.
 */
const step = 400;
const badges = ['', 'library/primary.bg.png', 'library/senior_bg.png'];

/** The badge of a mentor (level 1) or a senior mentor (2). */
export const mentorBadge = (level: number): string => badges[level] ?? '';

/** A banner slides in, lights sweep over it, and a beam carries the mentor's badge to its place. */
export function playMentor(overlay: Node, badge: Node, done: () => void): void {
  const { StageWidth: width, StageHeight: height } = app;
  // The shade moves up by the overlay's offset to cover the stage from its top, and `scene` moves
  // down by the same amount. With an offset of 50, -50 and +50 cancel out, so positions in the
  // scene equal those in the overlay.
  const shade = shape(overlay, { y: -overlay.y, width, height, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#11143a', 0.7) });
  const scene = new Node(shade, { y: overlay.y });
  const banner = picture(scene, { src: pictureUrl('teacher_word'), x: -width, y: 510 });
  const streak = picture(scene, { src: pictureUrl('teacher_light_2'), x: -width, y: 510 });
  const second = picture(scene, { src: pictureUrl('teacher_light_1'), x: -width, y: 462 });
  const target = pointIn(scene, badge, badge.width / 2, badge.height / 2);
  const start = { x: 360, y: 510 };
  badge.visible = false;
  tween(banner).to({ x: 151 }, step);
  // Waits 800 ms and crosses from 800 to 1200, exactly while the first streak pauses after its own
  // two sweeps.
  tween(second)
    .wait(step * 2)
    .to({ x: width }, step);
  tween(streak)
    .to({ x: 131 }, step)
    .to({ x: width }, step)
    .wait(step)
    .call(() => {
      for (const node of [banner, streak, second]) node.visible = false;
      const beam = pinnedPicture(scene, {
        src: pictureUrl('teacher_light_3'),
        anchorY: 1,
        ...start,
        angle: angleTo(start, target),
      });
      tween(beam)
        .to({ ...target }, 500)
        .call(() => {
          beam.destroy();
          badge.visible = true;
          // The shade goes before `done`, so whatever follows starts on a clear field.
          playOnce(scene, effectUrl('teacher_icon'), { ...target, interval: 100 }, () => {
            shade.destroy();
            done();
          });
        });
    });
}
