/*
 * Collects the bullets named in the dice table and draws a flying picture and an explosion for
 * each. The map is filled once at load time and feeds both exports, so the loop must run before
 * them. A bullet takes its ramp and emblem from the kind of its die, and its shape in flight from
 * the flights table.
 */
import { flights } from '../../tables/battle';
import { dice as rows } from '../../tables/dice';
import { type Kind, kinds, type Looks } from '../dice/kinds';
import { emblems } from '../dice/parts';
import { across, at, down, solid, tint } from '../kit';
import { ramps } from '../kit/paint';
import { defineAnimation, defineAtlas, type Picture, picture } from '../recipe';
import { halo, hit } from './shapes';

interface Bullet {
  looks: Looks;
  /** Shots of a skill or of a later state are bigger. */
  strong: boolean;
}

/**
 * type counts from 1 and picks a kind by position, so the key order of kinds must match the types
 * in the table.
 */
const names = Object.keys(kinds) as Kind[];
const bullets = new Map<number, Bullet>();
// A row without a bullet list counts its own id as its bullet if it has a speed, and has none
// otherwise.
for (const { id, type, speed, bullets: plain = speed ? [id] : [], awakenedBullets = [] } of rows) {
  [...plain, ...awakenedBullets].forEach((bullet, i) => {
    // The first row that names a bullet decides its look. The index runs over both lists joined:
    // [5, 6] with awakened [7] makes 6 and 7 strong.
    if (!bullets.has(bullet)) bullets.set(bullet, { looks: kinds[names[type - 1]], strong: i > 0 });
  });
}

/** Points upwards; the engine turns it around its head. */
const arrow = ({ looks: [frame, , emblem], strong }: Bullet): Picture => {
  const [glow, light, base] = ramps[frame];
  const head = strong ? 38 : 29;
  const streak = (width: number, length: number, ...colors: string[]) =>
    tint(down(...colors), `M${23 - head * width} 22H${23 + head * width}L23 ${length}Z`);
  const tail = streak(0.46, 128, light, `${base}cc`, `${base}00`) + streak(0.2, 96, '#ffffff', `${glow}bb`, `${glow}00`);
  const tip = halo(frame, 64) + solid(emblems[emblem], down('#ffffff', glow, light), 7, 3);
  return picture(46, 128, tail + at(23, 22, tip, head / 110));
};
const ball = ({ looks: [frame, , emblem], strong }: Bullet): Picture =>
  picture(
    52,
    52,
    at(
      26,
      26,
      halo(frame, 60) + solid(emblems[emblem], down('#ffffff', ...ramps[frame].slice(0, 2)), 8, 3),
      strong ? 0.38 : 0.32,
    ),
  );
/** The game stretches the beam from the die to its target. */
const beam = ({ looks: [frame] }: Bullet): Picture => {
  const [glow, light, base] = ramps[frame];
  const strip = (width: number, ...colors: string[]) =>
    tint(across(...colors), `M${15 - width} 0H${15 + width}V60H${15 - width}Z`);
  return picture(30, 60, strip(9, `${base}00`, `${light}cc`, `${base}00`) + strip(3.5, `${glow}00`, '#ffffff', `${glow}00`));
};
const looksOf = { 1: ball, 2: beam, 3: arrow, 4: ball };

/**
 * A bullet without a flight becomes an arrow. Listed flights must be 1 to 4, since the cast hides
 * a key that looksOf lacks.
 */
export const ammunition = defineAtlas(
  'bullet/ammunition',
  Object.fromEntries(
    [...bullets].map(([id, bullet]) => [`zd_${id}.png`, looksOf[(flights[id] ?? 3) as keyof typeof looksOf](bullet)]),
  ),
  { scale: 1 },
);

export const explosions = [...bullets].map(
  ([
    id,
    {
      looks: [frame, , emblem],
      strong,
    },
  ]) => defineAnimation(`bullet/bz_${id}`, hit(strong ? 88 : 66, frame, emblem, 7 + (id % 5)), { scale: 1 }),
);
