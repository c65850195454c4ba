/*
 * Draws the animations of the menus, such as glints on dice pictures, level and rank changes,
 * hopping tab signs and the showers for a win or a loss. Tables group the frames by the options
 * they need, and interfaceEffects registers them under effect/. Several loops close by moving a
 * repeating pattern one full period, so ray counts and turns, dash lengths and offsets, or fall
 * heights and wraps must change together. fortuneSticks gives a still when called without a time.
 */
import { emblems } from '../dice/parts';
import { tabSigns } from '../hall/hall';
import { at, icon, line, metal, path, rays, rect, solid, star, tint, turn } from '../kit';
import { type Ramp, ramps } from '../kit/paint';
import { defineAnimation, type Picture } from '../recipe';
import { animate, easeOut, fade, flying, halo, hit, hoop, pillar, progress, rise, round, sign, stretch, wave } from './shapes';

const twinkle = (size: number, ramp: Ramp = 'yellow') =>
  tint(ramps[ramp][0], star(4, size, size * 0.28)) + tint('#ffffff', star(4, size * 0.6, size * 0.2));

/** Lies over a legendary die's picture: light runs round its edge, stars light up one after the other. */
const legend = (ramp: Ramp) =>
  animate(8, 190, 190, (time) => {
    const glints = [
      [-64, -58, 0],
      [66, -40, 0.3],
      [-58, 62, 0.55],
      [62, 66, 0.8],
      [4, -78, 0.45],
    ].map(([x, y, shift]) => {
      // Math.max drops the negative part of the wave, so a star is dark for a while, and the
      // shifts spread the stars out in time. The power makes them swell early: half of the wave
      // already gives 0.66 of the size.
      const size = 17 * Math.max(0, wave(time, shift)) ** 0.6;
      return size > 2 ? at(x, y, turn(round(time * 90), twinkle(round(size), ramp))) : '';
    });
    const edge = 'M-48-62H48Q68-62 68-42V46Q68 66 48 66H-48Q-68 66-68 46V-42Q-68-62-48-62Z';
    // Dash and gap add up to 90 + 151 = 241, the distance the offset moves from time 0 to 1, so
    // the light runs on without a jump. The offset is slipped in before stroke-dasharray, which
    // line must write.
    const running = (color: string, width: number) =>
      line(edge, color, width, 0.9, '90 151').replace(
        'stroke-dasharray',
        `stroke-dashoffset="${round(-241 * time)}" stroke-dasharray`,
      );
    return fade(0.5, running(ramps[ramp][1], 9)) + running(ramps[ramp][0], 4) + glints.join('');
  });

/** The sign of a hall tab hops when its page opens. */
const hop = (art: string) =>
  animate(8, 211, 181, (time) => {
    const up = Math.max(0, Math.sin(progress(time, 0.1, 0.6) * Math.PI));
    // Two squashes: a slight one before the leap and a deeper one that starts just before the
    // landing at 0.6. Below, width makes up for height: a flat of 0.9 gives 1.035 high and 1.265
    // wide.
    const flat =
      1 - 0.16 * Math.max(0, wave(progress(time, 0.55, 0.95) / 2)) - 0.1 * Math.max(0, wave(progress(time, 0, 0.15) / 2));
    const stars = flying(6, 30 + 50 * time, () => twinkle(round(9 * (1 - time))), 15);
    const leaping = at(0, round(10 - 14 * up), stretch(1.15 * (2 - flat), 1.15 * flat, at(-38, -76, art)));
    return at(0, 30, fade(1.2 - time * 1.2, stars) + leaping);
  });

const pulse = animate(6, 130, 130, (time) => {
  const ring = (shift: number) => {
    // Each ring has its own clock, wrapped at 1. With shifts half a cycle apart, the radii at time
    // 0 are 24 and 42.
    const own = (time + shift) % 1;
    return fade(1 - own, hoop('yellow', 24 + 36 * own, 7 * (1 - own) + 2));
  };
  return ring(0) + ring(0.5) + hoop('yellow', 24 + 2 * wave(time), 5);
});

const climbing = (size: number, ramp: Ramp) =>
  animate(6, size, size, (time) =>
    at(
      0,
      round(-size * 0.07 * wave(time)),
      solid('M0-40L40 2H17V38H-17V2H-40Z', metal(ramp), 7, 4),
      round((size * (0.9 + 0.05 * wave(time, 0.25))) / 110),
    ),
  );

/**
 * Twelve rays lie 30 degrees apart, so a turn by 30 ends on the same picture.
 */
const sunburst = animate(
  4,
  400,
  400,
  (time) => turn(round(time * 30), at(-200, -200, rays(400, '#ffe566', 12, 0.8))) + halo('yellow', 130),
);

const cards = animate(8, 300, 420, (time) =>
  [0, 1, 2, 3, 4]
    .map((i) => {
      // The five lights start 0.1 apart and take 0.6 each, so the last arrives at time 1. They
      // begin 52 apart and draw together as they fall from -190 to 10.
      const own = progress(time, i * 0.1, i * 0.1 + 0.6);
      const side = (i - 2) * 52 * (1 - own);
      return own > 0 && own < 1
        ? at(round(side), round(-190 + 200 * own ** 1.6), halo('sky', 30) + twinkle(round(20 * (1 - own * 0.4)), 'sky'))
        : '';
    })
    .join(''),
);

/** The league emblem arrives: light bursts from behind, then wings of light open or fall. */
const rankUp = animate(10, 420, 420, (time) => {
  // Rays, hoop and stars all spread with open, which is complete at half time; after that they
  // only fade or shrink.
  const open = easeOut(progress(time, 0, 0.5));
  return (
    fade(
      1.1 - progress(time, 0.7, 1),
      at(0, 0, at(-200, -200, rays(400, '#ffe566', 16, 0.85)), round(0.25 + 0.75 * open)) +
        hoop('yellow', 60 + 130 * open, 16 * (1 - open) + 3),
    ) +
    fade(
      1.2 - time,
      flying(12, 50 + 130 * open, () => twinkle(round(20 * (1.1 - time)))),
    )
  );
});
/**
 * The remainder scatters the streaks but gives the same start in each frame: i of 1, 2 and 3 begin
 * 97, 74 and 51 below -170. Random numbers would make them jump.
 */
const rankDown = animate(
  10,
  420,
  420,
  (time) =>
    fade(1.1 - progress(time, 0.6, 1), halo('blue', 170)) +
    Array.from({ length: 9 }, (_, i) =>
      at(
        (i - 4) * 40,
        round(-170 + ((i * 97) % 120) + 220 * time),
        tint(ramps.sky[1], rect(-2.5, -22, 5, 44, 2.5), round(Math.max(0.05, 0.85 - time * 0.8))),
      ),
    ).join(''),
);

const like = animate(
  8,
  90,
  110,
  (time) =>
    at(
      0,
      round(26 - 52 * easeOut(time)),
      fade(1.3 - time * 1.2, sign('heart', 'pink', 52 * easeOut(progress(time, 0, 0.25)) + 4)),
    ) +
    fade(
      1 - time,
      flying(6, 12 + 34 * time, () => at(0, 0, sign('heart', 'red', 11)), 30),
    ),
);

const mentor = animate(
  8,
  190,
  190,
  (time) =>
    fade(0.8, at(-95, -95, rays(190, '#ffe566', 10, 0.7))) +
    turn(round(5 * wave(time)), at(-55, -55, icon(110, 'trophy'))) +
    at(56, -52, twinkle(round(13 + 6 * wave(time)))),
);

/** A cylinder of fortune sticks; 0,0 is the middle of its rim. */
export const fortuneSticks = (time = 0) => {
  const sticks = [-28, -10, 9, 27]
    .map((x, i) =>
      solid(
        rect(x - 5, -60 - ((i * 37) % 26) - 6 * Math.abs(wave(time, i / 5)), 10, 70, 4),
        metal(i % 2 ? 'red' : 'sand'),
        2.5,
        2,
      ),
    )
    .join('');
  const cup =
    solid('M-52-10H52L44 104C30 116-30 116-44 104Z', metal('red'), 4, 5) +
    solid(rect(-57, -18, 114, 20, 8), metal('yellow'), 3.4, 3) +
    at(0, 50, solid(emblems.clover, metal('yellow'), 5, 4), 0.5);
  // The cup comes after the sticks and hides their lower ends.
  return sticks + cup;
};
/** It swings from its top. */
const fortune = animate(8, 300, 340, (time) => at(0, -165, turn(round(15 * wave(time)), at(0, 130, fortuneSticks(time)))));

const won = (ramp: Ramp) =>
  animate(4, 620, 300, (time) => {
    // A scrap falls 240 in one loop and wraps at 240, so it ends where it began: i = 3 at time 0.5
    // gives (183 + 120) % 240 = 63, hence y -57. Its half turn closes too, as a plain bar looks
    // the same upside down.
    const flutter = Array.from({ length: 18 }, (_, i) =>
      at(
        ((i * 83) % 560) - 280,
        round(((i * 61 + time * 240) % 240) - 120),
        turn(i * 47 + time * 180, tint(ramps[(['yellow', 'pink', 'sky', 'lime'] as const)[i % 4]][1], rect(-5, -8, 10, 16, 2))),
      ),
    );
    return at(0, 0, stretch(1.5, 0.75, at(-200, -200, turn(0, rays(400, ramps[ramp][1], 16, 0.6))))) + flutter.join('');
  });
const lost = animate(4, 620, 300, (time) =>
  Array.from({ length: 14 }, (_, i) =>
    at(
      ((i * 97) % 560) - 280,
      round(((i * 53 + time * 240) % 240) - 120),
      tint(ramps.sky[1], path('M0-11C3-4 6 0 6 4C6 9-6 9-6 4C-6 0-3-4 0-11Z'), 0.7),
    ),
  ).join(''),
);

/**
 * Ten rays lie 36 degrees apart, which matches the turn.
 */
const badgeShine = animate(
  6,
  96,
  96,
  (time) =>
    fade(0.75, turn(round(time * 36), at(-48, -48, rays(96, '#fff08a', 10, 0.9)))) +
    at(-24, -24, icon(48, 'gem')) +
    at(24, -26, twinkle(round(9 + 5 * wave(time)))),
);

const small: Record<string, Picture[]> = {
  tutor_round: pulse,
  canlevel: climbing(34, 'green'),
  levelup_arrow: climbing(30, 'yellow'),
  icon_effect: badgeShine,
  give_like: like,
  teacher_icon: mentor,
  round_add: hit(120, 'green', 'heart', 10),
  honor_open: pillar(150, 230, 'yellow', 'star'),
};
const large: Record<string, Picture[]> = {
  dice_effect: legend('yellow'),
  dice_awake_effect: legend('pink'),
  dice_lv_up: rise(240, 260, 'yellow'),
  dice_lv_up_fly: cards,
  dice_lv_up_light: sunburst,
  rank_up: rankUp,
  rank_down: rankDown,
  swing_sign: fortune,
};
const results = { win_label_effect: won('yellow'), lose_label_effect: lost };

/**
 * A tab animation is named by its position in tabSigns, so reordering that list gives the signs
 * other hallBtn numbers.
 */
export const interfaceEffects = [
  ...Object.entries(small).map(([name, frames]) => defineAnimation(`effect/${name}`, frames)),
  ...Object.entries(large).map(([name, frames]) => defineAnimation(`effect/${name}`, frames, { scale: 0.6 })),
  ...Object.entries(results).map(([name, frames]) =>
    defineAnimation(`effect/${name}`, frames, { pages: 'effect/results', scale: 0.5 }),
  ),
  ...tabSigns.map((art, i) => defineAnimation(`effect/hallBtn_${i}`, hop(art), { pages: 'effect/tabs', scale: 1 })),
];
