// Families of short animations. Each takes a size, a colour and mostly the sign of the die that causes it.

import { type Emblem, emblems } from '../dice/parts';
import { at, down, INK, line, metal, oval, path, radial, radiate, rect, solid, star, tint, turn } from '../kit';
import { type Ramp, ramps } from '../kit/paint';
import { type Picture, picture } from '../recipe';

/** Draws `count` frames of a box around 0,0; time runs from just above 0 to just below 1. */
export const animate = (count: number, width: number, height: number, draw: (time: number) => string): Picture[] =>
  Array.from({ length: count }, (_, i) => picture(width, height, at(width / 2, height / 2, draw((i + 0.4) / count))));

/**
 * Rounds to two decimals, so 3.14159 becomes 3.14, which keeps the generated path strings short.
 */
export const round = (value: number) => Math.round(value * 100) / 100;
/**
 * Fast start, slow end: 0.5 gives 0.75. Input must stay within 0 to 1, because beyond 1 the curve
 * falls again and 1.5 also gives 0.75.
 */
export const easeOut = (time: number) => 1 - (1 - time) ** 2;
/** From 0 to 1 between two times. */
export const progress = (time: number, from: number, to: number) => Math.min(1, Math.max(0, (time - from) / (to - from)));
/**
 * One full sine swing per unit of time, so 0 and 1 meet and a loop closes. The shift is a share of
 * a swing: 0.25 starts at the peak.
 */
export const wave = (time: number, shift = 0) => Math.sin((time + shift) * 2 * Math.PI);
/**
 * Accepts opacities outside 0 to 1, and callers count on that: 1.1 minus a progress stays solid
 * for a while before it fades. Near or below zero the body is left out altogether, and at 1 or
 * more it needs no group.
 */
export const fade = (opacity: number, body: string) =>
  opacity <= 0.02 ? '' : opacity >= 1 ? body : `<g opacity="${round(opacity)}">${body}</g>`;
/**
 * Scales around 0,0, so the body has to be drawn around that point or it shifts as well. Outlines
 * are scaled too.
 */
export const stretch = (x: number, y: number, body: string) => `<g transform="scale(${round(x)} ${round(y)})">${body}</g>`;

/**
 * Emblems are scaled by size / 100, so a size of 42 gives 0.42. The rounding means that sizes less
 * than one unit apart can look the same.
 */
export const sign = (emblem: Emblem, ramp: Ramp, size: number) =>
  at(0, 0, solid(emblems[emblem], down('#ffffff', ...ramps[ramp].slice(0, 2)), 6, 4), round(size / 100));
/**
 * The suffixes are alpha digits, so ramp colours must be six-digit hex. The last two stops share
 * one colour, which lets the edge fade out without a change of hue.
 */
export const halo = (ramp: Ramp, radius: number) =>
  tint(radial(`${ramps[ramp][0]}ee`, `${ramps[ramp][1]}88`, `${ramps[ramp][1]}00`), oval(0, 0, round(radius)));
/**
 * A `flat` below 1 squashes the height but not the stroke: radius 100 with 0.36 reaches only 36 up
 * and down, like a hoop lying on the ground.
 */
export const hoop = (ramp: Ramp, radius: number, width: number, flat = 1) => {
  const [glow, light] = ramps[ramp];
  // Two half arcs, because an SVG arc that ends where it starts draws nothing.
  const circle = `M0 ${round(-radius * flat)}A${round(radius)} ${round(radius * flat)} 0 1 1 0 ${round(radius * flat)}A${round(radius)} ${round(radius * flat)} 0 1 1 0 ${round(-radius * flat)}Z`;
  return line(circle, light, round(width)) + line(circle, glow, round(width * 0.45));
};
/** Bits that fly apart, slower and smaller as they go. */
export const flying = (count: number, distance: number, body: (index: number) => string, turned = 0) =>
  Array.from({ length: count }, (_, i) =>
    turn((i * 360) / count + turned, at(0, round(-distance * (i % 2 ? 0.82 : 1)), body(i))),
  ).join('');
/**
 * Longer than wide, and drawn upright: `flying` moves it up first and turns it afterwards, so its
 * long side follows the direction of flight.
 */
const spark = (ramp: Ramp, size: number) => tint(ramps[ramp][0], oval(0, 0, round(size * 0.45), round(size)));

/** A hit: a star with a white heart whose points break off and fly away among small signs. */
export const hit = (size: number, ramp: Ramp, emblem?: Emblem, points = 9) =>
  animate(7, size, size, (time) => {
    const half = size / 2;
    // With seven frames the times are about 0.06, 0.2, 0.34, 0.49 and so on, so three frames show
    // the whole star and four show it broken.
    if (time < 0.4) {
      // Grows from roughly half to at most 0.91 of `half`, so even the halo at 1.05 times this
      // stays inside the frame.
      const grown = half * (0.45 + 1.15 * time);
      const open = progress(time, 0.1, 0.4);
      const heart =
        tint(ramps[ramp][0], star(points, grown * 0.72, grown * 0.46)) +
        tint('#ffffff', star(points, grown * (0.5 + 0.16 * open), grown * 0.36));
      return halo(ramp, grown * 1.05) + solid(star(points, grown * 0.94, grown * 0.6), metal(ramp), 2.2, 2) + heart;
    }
    // Starts at 0.28, before the branch is reached, so the first broken frame at 0.49 already has
    // its splinters about 0.29 of the way out.
    const away = progress(time, 0.28, 1);
    const point = size * 0.14 * (1 - 0.8 * away);
    const splinter = solid(
      `M0 ${round(-point * 1.3)}L${round(point * 0.62)} ${round(point)}H${round(-point * 0.62)}Z`,
      metal(ramp),
      1.6,
      1,
    );
    // Without an emblem plain sparks fly instead. Both kinds shrink to 40 percent of their first
    // size.
    const bit = emblem ? sign(emblem, ramp, size * 0.25 * (1 - 0.6 * away)) : spark(ramp, size * 0.07 * (1 - 0.6 * away));
    return (
      fade(1 - away * 1.3, halo(ramp, half * 0.7)) +
      flying(points, half * (0.48 + 0.32 * easeOut(away)), () => splinter) +
      flying(3, half * (0.2 + 0.5 * easeOut(away)), () => bit, 30)
    );
  });

/** Magic on a die or monster: a ring opens, its sign rises and fades. */
export const cast = (size: number, ramp: Ramp, emblem: Emblem, count = 8) =>
  animate(count, size, size, (time) => {
    const half = size / 2;
    // Drives the halo, the hoop and the sparks together, so they widen as one. The hoop also thins
    // from 9 to 2 as this nears 1.
    const open = easeOut(progress(time, 0, 0.6));
    // The sign stops growing at 0.4, before the ring is fully open, and then holds 0.55 of the
    // frame while it fades.
    const sized = size * (0.25 + 0.3 * easeOut(progress(time, 0, 0.4)));
    return (
      fade(1 - progress(time, 0.3, 0.9), halo(ramp, half * (0.5 + 0.5 * open))) +
      fade(1 - progress(time, 0.4, 1), hoop(ramp, half * (0.3 + 0.6 * open), 7 * (1 - open) + 2)) +
      fade(
        1.1 - progress(time, 0.35, 1),
        flying(8, half * (0.3 + 0.6 * open), () => spark(ramp, size * 0.05), time * 40),
      ) +
      fade(
        progress(time, -0.15, 0.15) * (1.2 - progress(time, 0.6, 1)),
        at(0, round(-half * 0.25 * time), sign(emblem, ramp, sized)),
      )
    );
  });

/** Soft balls that swell and drift apart. */
export const smoke = (size: number, ramp: Ramp, emblem?: Emblem) =>
  animate(8, size, size, (time) => {
    const half = size / 2;
    const away = easeOut(time);
    // Balls alternate between two radii and shrink from 0.3 onwards to 45 percent, while `flying`
    // also sets the odd ones closer in, which breaks up the circle.
    const ball = (i: number) =>
      solid(oval(0, 0, round(half * (i % 2 ? 0.26 : 0.34) * (1 - 0.55 * progress(time, 0.3, 1)))), metal(ramp), 2.2, 3);
    return (
      fade(1 - progress(time, 0.1, 0.4), tint('#ffffff', star(8, half * 0.75, half * 0.4))) +
      fade(1.1 - progress(time, 0.5, 1), flying(7, half * (0.2 + 0.45 * away), ball, 25 * time)) +
      (emblem ? fade(1.1 - progress(time, 0.5, 1), at(0, round(-half * 0.5 * time), sign(emblem, ramp, size * 0.36))) : '')
    );
  });

/** Light from the ground; 0,0 lies in the middle of the box, the ground at its lower edge. */
export const pillar = (width: number, height: number, ramp: Ramp, emblem?: Emblem) =>
  animate(8, width, height, (time) => {
    const [glow, light] = ramps[ramp];
    // Leaves room below for the lower half of the hoop: at width 100 that needs about 18 units
    // including its stroke, and 20 are kept.
    const foot = height / 2 - width * 0.2;
    // Half the width of the beam. It opens until 0.25 and closes from 0.6; the added 0.05 keeps a
    // thin thread of light at both ends.
    const wide = width * 0.34 * (progress(time, 0, 0.25) * (1 - progress(time, 0.6, 1)) + 0.05);
    const high = foot + height / 2;
    const beam = (w: number, color: string) =>
      tint(down(`${color}00`, color), rect(round(-w), round(-height / 2), round(2 * w), round(high)));
    // The remainder sends a spark that reaches the top back to the foot, and the 0.21 per index
    // spreads the five over the height.
    const bits = [-0.7, 0.1, 0.75, -0.25, 0.45].map((x, i) =>
      at(round(x * width * 0.36), round(foot - high * ((time * 0.9 + i * 0.21) % 1)), spark(ramp, width * 0.045)),
    );
    return (
      beam(wide, light) +
      beam(wide * 0.55, glow) +
      beam(wide * 0.2, '#ffffff') +
      at(
        0,
        round(foot),
        fade(1 - progress(time, 0.6, 1), hoop(ramp, width * 0.42 * easeOut(progress(time, 0, 0.5)) + 2, 5, 0.36)),
      ) +
      fade(1 - progress(time, 0.7, 1), bits.join('')) +
      (emblem
        ? at(
            0,
            round(foot - high * 0.25 - high * 0.4 * time),
            fade(1.2 - progress(time, 0.5, 1), sign(emblem, ramp, width * 0.42)),
          )
        : '')
    );
  });

/** A frame of light around a die, with a small sign at the place given by its angle. Loops. */
export const blessing = (ramp: Ramp, emblem: Emblem, angle: number, twice = false) =>
  animate(6, 118, 118, (time) => {
    const [glow, light] = ramps[ramp];
    // The dash and its gap add up to 66, the distance that `turnabout` uses for a full loop.
    // Change them together.
    const rim = (color: string, width: number, opacity: number) =>
      line('M-24-38H24Q38-38 38-24V24Q38 38 24 38H-24Q-38 38-38 24V-24Q-38-38-24-38Z', color, width, round(opacity), '26 40');
    // Relies on `line` writing a `stroke-dasharray` attribute. Over one loop the dashes move 66,
    // exactly one period, so the last frame runs into the first without a jump.
    const turnabout = (body: string) =>
      body.replace('stroke-dasharray=', `stroke-dashoffset="${round(time * -66)}" stroke-dasharray=`);
    // Angles run clockwise from the right, since y points down: 90 lies below the die. The sign
    // bobs by 2 and swells between 24 and 30, a quarter of a swing apart.
    const place = (degrees: number) => {
      const radians = (degrees * Math.PI) / 180;
      return at(
        round(37 * Math.cos(radians)),
        round(37 * Math.sin(radians) + 2 * wave(time)),
        sign(emblem, ramp, 27 + 3 * wave(time, 0.25)),
      );
    };
    return turnabout(rim(light, 6, 0.55)) + turnabout(rim(glow, 2.5, 0.95)) + place(angle) + (twice ? place(angle + 180) : '');
  });

/** A block that closes over a die; its last frame stays. */
export const casing = (ramp: Ramp, emblem: Emblem) =>
  animate(6, 92, 96, (time) => {
    // The last of six frames falls at 5.4 / 6 = 0.9, so ending here makes the block that stays
    // fully closed and no longer offset.
    const closed = easeOut(progress(time, 0, 0.9));
    const block = 'M-26-40H26L38-28V30L28 41H-28L-38 30V-28Z';
    const cracks = line('M-38-8L-22 0L-28 14M38-20L24-10L30 6M10 41L14 28L28 24', ramps[ramp][3], 2.5, 0.7);
    return fade(
      0.25 + closed * 0.67,
      at(0, round(-16 * (1 - closed)), solid(block, metal(ramp), 2.8, 4) + cracks + sign(emblem, ramp, 42)),
    );
  });

/** A number that grows: arrows shoot up from the die. */
export const rise = (width: number, height: number, ramp: Ramp, emblem: Emblem = 'chevrons') =>
  animate(8, width, height, (time) =>
    [-0.3, 0, 0.3]
      .map((x, i) => {
        // The middle arrow leads and the outer two follow at 0.14. Their own progress is still 0
        // in the first frame, so `fade` leaves them out.
        const own = progress(time, i === 1 ? 0 : 0.14, i === 1 ? 0.85 : 1);
        const lift = height * (0.3 - 0.62 * easeOut(own));
        return fade(
          Math.min(1, own * 5) * (1.3 - own * 1.3),
          at(round(x * width), round(lift), sign(emblem, ramp, width * (i === 1 ? 0.42 : 0.28))),
        );
      })
      .join(''),
  );

/** A mark that comes down on its target. */
export const stamp = (size: number, ramp: Ramp, emblem: Emblem) =>
  animate(8, size, size, (time) => {
    const fallen = progress(time, 0, 0.3);
    // Falls from 1.15 to 0.65 of the size, then swings once by 0.06 either way. The wave is 0 at
    // both ends of its span, so the size doesn't jump.
    const large = size * (1.15 - 0.5 * fallen + 0.06 * wave(progress(time, 0.3, 0.6)));
    return (
      fade(
        (time > 0.25 ? 1 : 0) * (1 - progress(time, 0.3, 0.75)),
        halo(ramp, size / 2) + tint(ramps[ramp][0], radiate(10, `M0 0L${-size * 0.04} ${-size * 0.48}H${size * 0.04}Z`), 0.6),
      ) + fade(Math.min(1, 0.4 + fallen) * (1 - progress(time, 0.7, 1)), sign(emblem, ramp, large))
    );
  });

/** A hole in the air that turns. Loops. */
export const portal = (size: number, ramp: Ramp, emblem?: Emblem) =>
  animate(6, size, size, (time) => {
    const half = size / 2;
    const [, light, base, deep] = ramps[ramp];
    // Five arms repeat every 72 degrees, and the loop turns by just that much, so it closes
    // without a full turn.
    const arm = path(
      `M${-half * 0.06} ${-half * 0.78}C${half * 0.4} ${-half * 0.76} ${half * 0.5} ${-half * 0.26} 0 0C${half * 0.22} ${-half * 0.34} ${half * 0.1} ${-half * 0.6} ${-half * 0.06} ${-half * 0.78}Z`,
    );
    return (
      stretch(
        1,
        0.86,
        halo(ramp, half) +
          tint(INK, oval(0, 0, half * 0.88)) +
          tint(radial(INK, deep, base), oval(0, 0, half * 0.82)) +
          turn(round(-time * 72), tint(light, radiate(5, arm), 0.8)) +
          hoop(ramp, half * 0.84, size * 0.05),
      ) + (emblem ? sign(emblem, ramp, size * 0.34) : '')
    );
  });
