/*
 * Builds the SVG markup of a die and of the shot it fires, with colours and sign looked up by
 * kind. diceLayers returns the die as named strings, which dice joins into one drawing and other
 * code can place one by one. Level 7 gets the glowing sign from litEmblem, other levels a dim one.
 */
import { across, at, down, INK, line, markup, oval, pip, pipGrid, radial, ramps, rect, solid, tint, turn } from '../kit/paint';
import { type Kind, kinds, type Looks } from './kinds';
import { crests, emblems } from './parts';

/**
 * Drawn around 0,0 with a glow of radius 62, so the caller places and shrinks it: at scale 0.5 the
 * glow reaches 31.
 */
export const litEmblem = (kind: Kind) => {
  const [, lamp, emblem]: Looks = kinds[kind];
  const [glow, shine] = ramps[lamp];
  return tint(radial(`${shine}cc`, `${shine}00`), oval(0, 0, 62)) + solid(emblems[emblem], down('#ffffff', glow, shine), 6, 4);
};

export interface DiceLook {
  kind?: Kind;
  level?: number;
  awake?: boolean;
}
/** Layers of a die in a 76 x 80 box, back to front, ready to be moved apart. */
export function diceLayers({ kind = 'fire', level = 7, awake = false }: DiceLook) {
  const [frame, lamp, emblem, crest]: Looks = kinds[kind];
  const [, light, base, deep] = ramps[frame];
  const [, shine, rich] = ramps[lamp];
  // An awake die gets a golden rim whatever its kind. The glass keeps the kind's own colours,
  // except for its edge, which is filled with side.
  const [rimLight, rim, side] = awake ? ['#fff3a8', ramps.yellow[2], ramps.yellow[3]] : [light, base, deep];
  const sign = markup(emblems[emblem]);
  const keystone = at(38, 74, solid(turn(45, rect(-5.5, -5.5, 11, 11, 2)), down('#ffffff', shine), 2.2, 1.2));
  const unlit = `${at(0, 4, tint(deep, sign))}<g opacity=".85">${tint(light, sign)}</g>`;
  return {
    crest: `<g transform="translate(38 10) scale(1 ${awake ? 0.95 : 0.82})">${solid(crests[crest], down(shine, rich), 2.8, 1.6)}</g>`,
    frame:
      tint(INK, rect(2.2, 6.2, 71.6, 75.6, 19)) +
      tint(side, rect(5, 15, 66, 64, 17)) +
      `<g fill="${down(rimLight, rim)}" filter="url(#volume_2)">${rect(5, 9, 66, 64, 17)}</g>`,
    glass: tint(side, rect(10.5, 14, 55, 53, 12.5)) + tint(radial(base, deep), rect(10.5, 16, 55, 51, 12)),
    emblem: level === 7 ? at(38, 41, litEmblem(kind), 0.5) : at(38, 41, unlit, 0.46),
    gloss: line('M10.5 27C10.5 17 15 13 25 13', '#ffffff', 2.6, 0.9),
    pips: at(38, 40, pipGrid(level, 19, 20, pip(lamp))),
    jewel: awake ? keystone : '',
  };
}
/**
 * The key order in diceLayers is the paint order here, so moving a key changes what covers what.
 */
export const dice = (size: number, options: DiceLook = {}) => at(0, 0, Object.values(diceLayers(options)).join(''), size / 76);

// A shot on its way from 0,0 to dx,dy: the sign of its die with a tail of light.
export const shot = (dx: number, dy: number, kind: Kind, size = 36) => {
  const [, light, base] = ramps[kinds[kind][0]];
  const length = Math.hypot(dx, dy);
  const beam = (start: number, width: number, from: string, to: string) =>
    tint(across(from, to), `M${length * start} 0L${length} ${-size * width}V${size * width}Z`);
  const tail = beam(0, 0.42, `${base}00`, light) + beam(0.35, 0.2, '#ffffff00', '#ffffffee');
  const sign = solid(emblems[kinds[kind][2]], down('#ffffff', light, base), 7, 3);
  const head = tint(radial(`${light}dd`, `${light}00`), oval(0, 0, 100)) + sign;
  // The tail is built along the x axis and then turned, while the head is just moved, which keeps
  // its sign upright. With dx 0 and dy 100 the tail turns by 90 degrees.
  return turn((Math.atan2(dy, dx) * 180) / Math.PI, tail) + at(dx, dy, head, size / 100);
};
