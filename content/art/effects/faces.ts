/*
 * Draws dice that make faces and turns each into an eight-frame animation and a still icon.
 * Helpers build eyes, mouth and brows around the middle of the face, and head lays them on a die
 * from diceLayers. Each entry of moods maps a time to a finished drawing, and both exports read
 * that table, so a new mood appears in both.
 */
import { diceLayers } from '../dice/dice';
import type { Kind } from '../dice/kinds';
import { at, down, INK, icon, line, metal, mirror, oval, ramps, rect, solid, star, tint, turn } from '../kit';
import { defineAnimation, definePictures, picture } from '../recipe';
import { animate, fade, round, sign, stretch, wave } from './shapes';

const white = '#ffffff';
const eyes = (look: { x?: number; y?: number; lid?: number }) => {
  const { x = 0, y = 0, lid = 0 } = look;
  // An eye is placed by its side but not mirrored, so x moves both pupils the same way. A lid of
  // 0.32 ends at about -12 + 7 = -5, a little above the eye's middle; 0 draws none.
  const ball = (side: number) =>
    at(
      side * 12,
      -5,
      solid(oval(0, 0, 9.5, 11), white, 1.6, 1) +
        tint(INK, oval(x, y, 4.4, 5.2)) +
        tint(white, oval(x - 1.5, y - 2, 1.6)) +
        (lid ? tint(INK, `M-11-12H11V${round(-12 + 22 * lid)}H-11Z`, 0.9) : ''),
    );
  return ball(-1) + ball(1);
};
/** Squeezed shut: happily upwards, or downwards. */
const shut = (bend: number) =>
  line(`M-20-4Q-13 ${-4 - bend}-6-4M6-4Q13 ${-4 - bend} 20-4`, INK, 7) +
  line(`M-20-4Q-13 ${-4 - bend}-6-4M6-4Q13 ${-4 - bend} 20-4`, white, 3.6);
/**
 * The corners stay at y 8 and only the jaw drops with high, so animating high opens and closes the
 * mouth.
 */
const mouth = (wide: number, high: number) =>
  solid(
    `M${-wide} 8Q0 ${12} ${wide} 8Q${round(wide * 0.9)} ${round(8 + high)} 0 ${round(9 + high)}Q${round(-wide * 0.9)} ${round(8 + high)} ${-wide} 8Z`,
    '#7a2247',
    1.8,
    1,
  ) +
  tint('#ff8fa0', oval(0, round(6 + high), round(wide * 0.5), round(Math.max(1, high * 0.22)))) +
  tint(white, `M${-wide + 4} 9.6Q0 13 ${wide - 4} 9.6L${wide - 6} 13Q0 16 ${-wide + 6} 13Z`);
/**
 * A positive slope lowers the inner ends and raises the outer ones: slope 6 with lift -3 gives y
 * -6 inside and -20 outside, an angry look.
 */
const brows = (slope: number, lift = 0) => mirror(line(`M5 ${-15 + slope - lift}L22 ${-17 - slope - lift}`, INK, 5));

const thumb = solid(
  'M-22 0H-10C-5-8-5-18-3-27C4-34 13-28 11-15L9-5H23C31-5 31 5 27 7C31 10 30 17 25 18C28 22 26 28 20 29C21 33 17 36 12 36H-8L-22 32Z',
  down('#ffe9cf', '#ffc79c'),
  2.6,
  3,
);

/** A die that makes a face; `squash` below 1 makes it flatter. */
const head = (kind: Kind, face: string, squash = 1) => {
  const { crest, frame, glass, gloss } = diceLayers({ kind, level: 0 });
  // What the height loses, the width gains: squash 0.95 gives factors of 1.254 and 1.386. The die
  // is moved above the origin before the stretch, so it is squashed towards its foot and not its
  // middle.
  return at(0, 62, stretch(1.32 * (2 - squash), 1.32 * squash, at(-38, -82, crest + frame + glass + gloss + at(38, 40, face))));
};

const moods: Record<string, (time: number) => string> = {
  bq_daxiao: (time) =>
    head('bolt', shut(9) + mouth(17, 15 + 4 * wave(time * 2)), 1 + 0.05 * wave(time * 2)) +
    mirror(at(44, round(-6 - 14 * time), fade(1 - time * 0.7, solid('M0-9C7-2 8 8 0 8C-8 8-7-2 0-9Z', metal('sky'), 1.8, 1.5)))),
  bq_daku: (time) => {
    // Slips an offset into the finished text, so it relies on line writing stroke-dasharray.
    // Dashes of 9 and gaps of 12 repeat after 21, and -21 * time moves them by one whole period,
    // so the loop has no jump.
    const flood = mirror(
      line('M17-2C24 6 30 14 31 46', ramps.sky[1], 11) +
        line('M17-2C24 6 30 14 31 46', white, 4, 0.8, '9 12').replace(
          'stroke-dasharray',
          `stroke-dashoffset="${round(-21 * time)}" stroke-dasharray`,
        ),
    );
    return head('ice', shut(-6) + brows(-5, 2) + mouth(12, 12 + 3 * wave(time * 2)) + flood, 1 + 0.025 * wave(time * 2));
  },
  bq_shengqi: (time) => {
    const steam = mirror(
      at(
        round(50 + 9 * time),
        round(-2 - 12 * time),
        fade(1.1 - time, solid(oval(0, 0, round(6 + 6 * time)), down(white, ramps.stone[0]), 2, 3)),
      ),
    );
    return (
      at(
        round(2.5 * wave(time * 4)),
        0,
        head(
          'fire',
          eyes({ y: 2 }) +
            brows(6, -3) +
            solid(rect(-15, 9, 30, 12, 4), white, 1.8, 1) +
            line('M-5 9V21M5 9V21M-15 15H15', INK, 1.6),
        ),
      ) + steam
    );
  },
  bq_dianzan: (time) =>
    head('leaf', at(0, 0, eyes({ x: 1 })) + line('M3-5Q12-13 21-5', INK, 8, 0) + line('M-11 11Q0 21 12 10', INK, 4.5)) +
    at(36, round(28 - 7 * Math.max(0, wave(time))), turn(round(-8 + 8 * wave(time)), thumb), 1.05),
  // The dots appear one by one, past times 0.15, 0.4 and 0.65.
  bq_fadai: (time) =>
    head('iron', eyes({ x: 3.5, y: -4, lid: 0.32 }) + line('M-6 14H7', INK, 4.5)) +
    [0, 1, 2].map((i) => (time * 4 > i + 0.6 ? at(30 + i * 13, -46 - i * 4, solid(oval(0, 0, 5), white, 1.8, 1)) : '')).join(''),
  // A four-pointed star looks the same after 90 degrees, so its turn closes when the frames
  // repeat.
  bq_jinguan: (time) =>
    head('star', shut(-5) + line('M-10 11Q4 19 13 7', INK, 4.5)) +
    at(round(-32), round(-71 + 3 * wave(time)), icon(64, 'crown')) +
    at(30, -50, turn(round(time * 90), tint('#fff3a8', star(4, round(7 + 5 * wave(time)), 3)))) +
    at(-46, 8, fade(0.8 + 0.2 * wave(time), sign('star', 'yellow', 14 + 4 * wave(time, 0.5)))),
};

export const faces = Object.entries(moods).map(([name, draw]) =>
  defineAnimation(`face/${name}`, animate(8, 148, 150, draw), { pages: 'face/faces', scale: 1 }),
);
/**
 * The icon is the mood frozen at time 0.3, so a change to the motion can change it too; bq_fadai
 * shows one dot there.
 */
export const faceIcons = definePictures(
  'icon',
  Object.fromEntries(
    Object.entries(moods).map(([name, draw]) => [`${name}.png`, picture(120, 120, at(60, 62, draw(0.3), 0.74))]),
  ),
);
