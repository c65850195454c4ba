/*
 * Announces a round on a dark strip that fades in, stays and fades out, 800 + 400 + 800 ms, so
 * `done` comes after two seconds. The strip is destroyed before that call.
 */
import { label, type Node, shape, tween } from '../../../../engine';
import { t } from '../../../../tables';

/**
 * The strip is centred on this height and so reaches from 514 to 574.
 */
const roadMiddle = 544;
const stripHeight = 60;

/** Shows the number of the new round across the road. */
export function playRound(overlay: Node, round: number, done: () => void): void {
  const strip = shape(overlay, {
    y: roadMiddle - stripHeight / 2,
    width: overlay.width,
    height: stripHeight,
    alpha: 0,
    draw: (pen, width, height) => pen.rect(0, 0, width, height, '#11143a', 0.75),
  });
  label(strip, { look: 'title', strokeWidth: 5, text: t('x回合', [round]), centerX: 0, centerY: 0 });
  tween(strip)
    .to({ alpha: 1 }, 800)
    .wait(400)
    .to({ alpha: 0 }, 800)
    .call(() => {
      strip.destroy();
      done();
    });
}
