/*
 * Shows the player's dealt dice on a shade over the stage and shrinks nothing: the row just flies
 * to the target before `done` is called. The stage stays locked for as long as the shade exists.
 */
import { DiceIcon } from '../../../common';
import { Node, shape, tween } from '../../../engine';
import { app, lockStage } from '../../../framework';
import { DiceEntity } from '../../../model';
import { pointIn } from '../geometry';
import { fightData } from '../model/fightData';

const lockKey = 'mirrorani';
const size = 92;
const step = size + 17;

/** Shows the dice that the player was dealt, and flies them to the power-up bar. */
export function revealLineUp(overlay: Node, target: Node, done: () => void): void {
  const { StageWidth: width, StageHeight: height } = app;
  const shade = shape(overlay, { y: -overlay.y, width, height, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#11143a', 0.7) });
  lockStage(true, lockKey);
  // Tied to the shade's destruction, so the lock is released even if the shade goes before the
  // animation ends. Both calls need the same key.
  shade.onDestroy(() => lockStage(false, lockKey));
  const line = new Node(shade, { x: 96, y: 500 + app.posMove });
  for (const [i, { id, level }] of fightData.self.dices.entries()) {
    // All dice start at the third place, 2 * 109 = 218, and spread out from there to 0, 109, 218
    // and so on.
    const icon = new DiceIcon(line, { width: size, height: size, x: step * 2 });
    icon.setInfo(new DiceEntity({ diceid: id, level }));
    tween(icon).to({ x: step * i }, 300);
  }
  // The wait includes the 300 ms of spreading, which leaves a second to look at the dice.
  tween(line)
    .wait(1300)
    .to({ ...pointIn(shade, target) }, 500)
    .call(() => {
      shade.destroy();
      done();
    });
}
