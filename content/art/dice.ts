/*
 * Draws dice and the shots they fire as SVG markup. A row of kinds picks two ramps, an emblem and
 * a crest; diceLayers turns it into separate layers, which dice stacks and scales to the wanted
 * size. A shot reuses the emblem and frame colours of the same row, so it matches its die.
 */
import type { Crest, Emblem } from './dice-parts';
import { crests, emblems } from './dice-parts';
import type { Ramp } from './kit/paint';
import { across, at, down, INK, line, markup, oval, pip, pipGrid, radial, ramps, rect, solid, tint, turn } from './kit/paint';

// A die kind is one row: frame ramp, lamp ramp, emblem, crest.
export type Kind = [frame: Ramp, lamp: Ramp, emblem: Emblem, crest: Crest];
export const kinds: Record<string, Kind> = {
  fire: ['red', 'yellow', 'flame', 'flames'],
  bolt: ['yellow', 'sky', 'bolt', 'zigzag'],
  ice: ['sky', 'cream', 'snow', 'spikes'],
  wind: ['teal', 'cream', 'wind', 'curl'],
  poison: ['violet', 'lime', 'bubbles', 'cap'],
  leaf: ['green', 'lime', 'leaf', 'sprout'],
  moon: ['night', 'yellow', 'moon', 'ears'],
  iron: ['stone', 'orange', 'shield', 'plume'],
  light: ['cream', 'orange', 'sun', 'rays'],
  arrow: ['wood', 'lime', 'arrow', 'feather'],
  music: ['pink', 'yellow', 'note', 'antennae'],
  bomb: ['night', 'red', 'bomb', 'fuse'],
  gear: ['orange', 'sky', 'gear', 'cogs'],
  skull: ['stone', 'violet', 'skull', 'bones'],
  angel: ['cream', 'sky', 'wings', 'halo'],
  heart: ['pink', 'cream', 'heart', 'bow'],
  water: ['blue', 'teal', 'drop', 'curl'],
  beast: ['wood', 'red', 'claw', 'ears'],
  time: ['teal', 'yellow', 'clock', 'cogs'],
  star: ['violet', 'yellow', 'star', 'crown'],
  flower: ['lime', 'pink', 'flower', 'sprout'],
  eye: ['green', 'cream', 'eye', 'horns'],
  comet: ['red', 'stone', 'comet', 'spikes'],
  target: ['blue', 'red', 'target', 'feather'],
};

// Layers of a die in a 76 x 80 box, back to front, ready to be moved apart.
export interface DiceLook {
  /**
   * A key of kinds, fire if left out; an unknown one throws when the row is unpacked.
   */
  kind?: string;
  /**
   * Sets the pips. At exactly 7 the emblem also lights up and grows a little.
   */
  level?: number;
  /**
   * Gives a golden rim, a taller crest and a keystone, whatever the level.
   */
  awake?: boolean;
}
/**
 * The frame layer refers to a filter with the id volume_2, which has to exist in the SVG that the
 * layer ends up in.
 */
export function diceLayers({ kind = 'fire', level = 7, awake = false }: DiceLook) {
  const [frame, lamp, emblem, crest] = kinds[kind];
  const [, light, base, deep] = ramps[frame];
  const [glow, shine, rich] = ramps[lamp];
  const [rimLight, rim, side] = awake ? ['#fff3a8', ramps.yellow[2], ramps.yellow[3]] : [light, base, deep];
  const sign = markup(emblems[emblem]);
  const lit = tint(radial(`${shine}cc`, `${shine}00`), oval(0, 0, 62)) + solid(sign, down('#ffffff', glow, shine), 6, 4);
  const keystone = at(38, 74, solid(turn(45, rect(-5.5, -5.5, 11, 11, 2)), down('#ffffff', shine), 2.2, 1.2));
  const unlit = at(0, 4, tint(deep, sign)) + tint(light, sign, 0.85);
  return {
    crest: `<g transform="translate(38 10) scale(1 ${awake ? 0.95 : 0.82})">${solid(crests[crest], down(shine, rich), 2.8, 1.6)}</g>`,
    frame:
      tint(INK, rect(2.2, 6.2, 71.6, 75.6, 19)) +
      tint(side, rect(5, 15, 66, 64, 17)) +
      `<g fill="${down(rimLight, rim)}" filter="url(#volume_2)">${rect(5, 9, 66, 64, 17)}</g>`,
    glass: tint(side, rect(10.5, 14, 55, 53, 12.5)) + tint(radial(base, deep), rect(10.5, 16, 55, 51, 12)),
    emblem: at(38, 41, level === 7 ? lit : unlit, level === 7 ? 0.5 : 0.46),
    gloss: line('M10.5 27C10.5 17 15 13 25 13', '#ffffff', 2.6, 0.9),
    pips: at(38, 40, pipGrid(level, 19, 20, pip(lamp))) + (awake ? keystone : ''),
  };
}
/**
 * Key order is painting order here too. The box is 76 wide, so size means the width: 152 doubles
 * everything and makes the die 160 high.
 */
export const dice = (size: number, options: DiceLook = {}) => at(0, 0, Object.values(diceLayers(options)).join(''), size / 76);

// A shot on its way from 0,0 to dx,dy: the sign of its die with a tail of light.
export const shot = (dx: number, dy: number, kind: string, size = 36) => {
  const [, light, base] = ramps[kinds[kind][0]];
  const length = Math.hypot(dx, dy);
  // A triangle along the x axis with its tip at the start, a fraction of the length, and its broad
  // end at the target. For a shot to 300,400 the length is 500: with size 36 the inner beam begins
  // at 175 and ends 7.2 wide to each side.
  const beam = (start: number, width: number, from: string, to: string) =>
    tint(across(from, to), `M${length * start} 0L${length} ${-size * width}V${size * width}Z`);
  const tail = beam(0, 0.42, `${base}00`, light) + beam(0.35, 0.2, '#ffffff00', '#ffffffee');
  const sign = solid(emblems[kinds[kind][2]], down('#ffffff', light, base), 7, 3);
  const head = tint(radial(`${light}dd`, `${light}00`), oval(0, 0, 100)) + sign;
  // Only the tail is turned towards the target; the sign is just moved there and stays upright.
  return turn((Math.atan2(dy, dx) * 180) / Math.PI, tail) + at(dx, dy, head, size / 100);
};
