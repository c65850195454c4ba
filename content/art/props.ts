// The things shown in the heads of event windows.

import type { Text } from '../tables/text';
import { type CreatureName, creature } from './creatures/creatures';
import { dice } from './dice/dice';
import type { Kind } from './dice/kinds';
import {
  at,
  chest,
  clip,
  cloud,
  down,
  fittedText,
  glow,
  icon,
  metal,
  onGrid,
  outlines,
  oval,
  panel,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  solid,
  type Tier,
  tint,
} from './kit';
import { type Picture, picture } from './recipe';

/** Draws something in any size. */
export type Prop = (size: number) => string;
export type Placed = [x: number, size: number, prop: Prop];

/**
 * Fixes what is drawn and leaves the size open, so that a window or `scene` can ask for the size
 * it needs. `box`, `sign` and `monster` work the same way.
 */
export const die =
  (kind: Kind, awake = false): Prop =>
  (size) =>
    dice(size, { kind, awake });
export const box =
  (tier: Tier, open = false): Prop =>
  (size) =>
    chest(size, { tier, open });
export const sign =
  (name: string): Prop =>
  (size) =>
    icon(size, name);
/** Two tiers, with pips of icing. */
export const cake: Prop = (size) =>
  onGrid(size, (w) => {
    // `half` has to be a multiple of 7: each drip of icing is 14 wide, and `half / 7` of them lead
    // back across the tier, so 28 gives 4 drips over 56. The pips start at 7 - 28 = -21 and go on
    // in steps of 14, which puts each in the middle of a drip.
    const tier = (half: number, y: number, ramp: Ramp) =>
      solid(rect(-half, y, 2 * half, 28, 6), metal(ramp), w) +
      tint(metal('cream'), `M${-half} ${y + 8}q0-8 6-8h${2 * half - 12}q6 0 6 8${'q-7 11-14 0'.repeat(half / 7)}Z`) +
      tint('#ffffff', Array.from({ length: half / 7 }, (_, i) => oval(7 - half + i * 14, y + 21, 2.2)).join(''));
    const candle = (x: number) =>
      at(x - 14, -52, glow(28, ramps.yellow[1])) +
      solid(rect(x - 2.5, -30, 5, 20, 2), metal('sky'), w * 0.6, 1) +
      solid(`M${x}-46q8 11 0 14q-8-3 0-14Z`, metal('yellow'), w * 0.6, 1);
    // The order of painting hides the joints: the candles end at -10 behind the upper tier, which
    // starts at -12, and that tier ends at 16 behind the lower one, which starts at 14.
    return (
      solid(rect(-49, 40, 98, 7, 3.5), metal('frost'), w, 1) +
      [-16, 0, 16].map(candle).join('') +
      tier(28, -12, 'violet') +
      tier(42, 14, 'pink')
    );
  });

export const monster =
  (name: CreatureName): Prop =>
  (size) =>
    creature(size, name);

/** Things side by side on one ground line, each with the x of its middle and its size. */
export const scene = (...things: Placed[]) =>
  things.map(([x, size, prop]) => at(x - size / 2, -size * 0.94, prop(size))).join('');

const headHeight = 190;
/** A window whose head shows a scene; below it the ground is free. */
export const windowArt = (width: number, height: number, ramp: Ramp, scene: string, name?: Text, head = headHeight): Picture =>
  picture(width, height, (say) => {
    const sky = clip(
      rect(11, 13, width - 22, head, 9),
      tint(down(ramps[ramp][1], ramps[ramp][2]), rect(0, 0, width, head + 20)) +
        at(width / 2 - 300, head / 2 - 290, rays(600, ramps[ramp][0], 20, 0.5)) +
        at(-30, head - 40, cloud(190), 1) +
        at(width - 170, head - 56, cloud(210), 1),
    );
    // Things in a `scene` reach 6% of their size below their ground line, here at `head - 36`. The
    // ribbon starts 2 under that line and is joined last, so it covers their feet.
    const title = name
      ? at(70, head - 34, ribbon(width - 140, 62, { tone: 'yellow' })) +
        fittedText(width / 2, head - 5, say(...name), width - 240, 38, outlines.yellow)
      : '';
    return panel(width, height) + sky + at(width / 2, head - 36, scene) + title;
  });
