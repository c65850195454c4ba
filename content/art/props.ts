// What the heads of event windows are staged with.
import { type Picture, picture } from '../../tools/art/recipe';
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
  icon,
  outlines,
  panel,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  type Tier,
  tint,
  written,
} from './kit';

/** Draws something in any size. */
export type Prop = (size: number) => string;
export type Placed = [x: number, size: number, prop: Prop];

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
export const monster =
  (name: CreatureName): Prop =>
  (size) =>
    creature(size, name);

/** Things side by side on one ground line: each with where its middle lies and its size. */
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
    const title = name
      ? at(70, head - 34, ribbon(width - 140, 62, { tone: 'yellow' })) +
        written(width / 2, head - 5, say(...name), width - 240, 38, outlines.yellow)
      : '';
    return panel(width, height) + sky + at(width / 2, head - 36, scene) + title;
  });
