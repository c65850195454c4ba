/*
 * Draws the animations of a fight and registers them under names starting with effect/. Factories
 * such as visit, falling, slash and flamesOf take sizes, ramps and emblems and give animate a
 * function from time to drawing text, with 0,0 in the middle of the picture. Four tables map names
 * to the resulting frames, and battleEffects joins them with options per table. All of it is
 * computed while the module loads, so a constant must stand above the table that uses it.
 */
import { creature } from '../creatures/creatures';
import { emblems } from '../dice/parts';
import { at, chest, down, line, metal, oval, path, rect, solid, tint, turn } from '../kit';
import { ramps } from '../kit/paint';
import { defineAnimation, type Options, type Picture } from '../recipe';
import {
  animate,
  blessing,
  casing,
  cast,
  easeOut,
  fade,
  flying,
  halo,
  hit,
  hoop,
  pillar,
  portal,
  progress,
  rise,
  round,
  sign,
  smoke,
  stamp,
  stretch,
  wave,
} from './shapes';

/** Grows out of nothing and sinks back: a small thing that acts on a die or a monster. */
const visit = (width: number, height: number, draw: (time: number) => string, count = 8) =>
  animate(count, width, height, (time) => {
    // Growth ends at time 0.3 and shrinking starts at 0.8. Its window runs on to 1.1, so a third
    // of the size is left at time 1. The floor of 0.05 below keeps the scale from reaching zero on
    // the first frame.
    const size = easeOut(progress(time, 0, 0.3)) * (1 - progress(time, 0.8, 1.1)) + 0.08 * wave(progress(time, 0.2, 0.7));
    return at(0, 0, draw(time), round(Math.max(0.05, size)));
  });

const doorway = animate(6, 92, 100, (time) => {
  const [glow] = ramps.green;
  const light = tint(down(glow, '#ffffff'), 'M-23 44V-8C-23-30 23-30 23-8V44Z', 0.75 + 0.25 * wave(time));
  // One outline runs up the outer arch and back along the inner one, so the opening stays empty
  // and the light drawn before it shows through.
  const frame = solid('M-38 46V-12C-38-58 38-58 38-12V46H23V-8C23-32-23-32-23-8V46Z', metal('wood'), 2.6, 3);
  const vines = line('M-36 30C-24 20-40 8-30-4C-22-14-34-22-24-32M34 20C26 8 40 0 30-12', ramps.green[2], 4);
  const leaves = [-30, 8, 26]
    .map((x, i) => at(x, -34 + (i % 2) * 8, turn(10 * wave(time, i / 3), sign('leaf', 'green', 20))))
    .join('');
  return halo('lime', 46 + 3 * wave(time)) + light + frame + vines + leaves;
});

/** `reach` is how far the falling thing stands out above the point that strikes the ground. */
const falling = (width: number, height: number, ground: number, reach: number, draw: string, ramp: keyof typeof ramps) =>
  animate(8, width, height, (time) => {
    // Squaring makes the fall speed up: at time 0.2, half of the window, only a quarter of the way
    // is done.
    const fallen = progress(time, 0, 0.4) ** 2;
    // Puts the top of the thing at the picture's upper edge. With height 260, reach 92 and ground
    // 84 it starts at 92 - 130 = -38 and falls 122.
    const start = reach - height / 2;
    const y = start + (ground - start) * fallen;
    // The impact begins at 0.36, when 81 percent of the way is covered, so the flash overlaps the
    // end of the fall. Until then struck is 0 and the branch below adds nothing.
    const struck = progress(time, 0.36, 1);
    return (
      (struck
        ? at(
            0,
            ground,
            fade(
              1.1 - struck,
              halo(ramp, width * 0.5) + hoop(ramp, width * (0.15 + 0.32 * easeOut(struck)), 7 * (1 - struck) + 1, 0.5),
            ),
          )
        : '') + fade(1 - progress(time, 0.7, 1), at(0, round(y), draw))
    );
  });

const crosshair = animate(8, 110, 110, (time) => {
  const shut = easeOut(progress(time, 0, 0.7));
  const lock = time > 0.7;
  const radius = 48 - 22 * shut;
  // The arms start a quarter turn ahead and swing back to their own angles. Each bar reaches from
  // 7 outside the hoop to 9 inside it, so it follows the shrinking radius: at 48 it spans 55 to
  // 39.
  const arms = [0, 90, 180, 270]
    .map((degrees) => turn(degrees + 90 * (1 - shut), path(`M-3.5 ${round(-radius - 7)}H3.5V${round(-radius + 9)}H-3.5Z`)))
    .join('');
  return (
    hoop('red', radius, lock ? 7 : 5) +
    solid(arms, metal('red'), 1.6, 1) +
    (lock ? tint('#ffffff', oval(0, 0, 6)) : tint(ramps.red[1], oval(0, 0, 4)))
  );
});

/**
 * Math.abs turns the wave into hops, which only lift the bull above its base height of 22. The
 * dust puffs stay in place and grow from 4 to 13 while they fade.
 */
const bullRush = animate(
  8,
  144,
  120,
  (time) =>
    at(
      round(-46 + 46 * easeOut(time)),
      round(22 - 14 * Math.abs(wave(time * 1.5))),
      fade(0.3 + time, solid(emblems.bull, metal('wood'), 4, 4)),
      0.72,
    ) +
    [0, 1, 2]
      .map((i) => at(-50 + i * 14, 50, fade(0.9 - time, solid(oval(0, 0, round(4 + 9 * time)), metal('sand'), 1.6, 2))))
      .join(''),
);

/**
 * The lid and the stars hang on the same threshold of 0.4 and must change together.
 */
const treasure = (tier: 'gold' | 'royal') =>
  visit(
    110,
    110,
    (time) =>
      at(-40, -36, chest(80, { tier, open: time > 0.4 })) +
      (time > 0.4 ? flying(5, 22 + 34 * progress(time, 0.4, 1), () => sign('star', 'violet', 15), 36) : ''),
    10,
  );

/**
 * Squeezing the width imitates a turn about the upright axis; the share of 0.35 keeps the star
 * visible where the wave passes zero.
 */
const spinningStar = animate(8, 26, 26, (time) =>
  stretch(0.35 + 0.65 * Math.abs(wave(time / 2, 0.2)), 1, sign('star', 'violet', 21)),
);

const slash = (ramp: keyof typeof ramps) =>
  animate(7, 110, 110, (time) => {
    const [glow, light] = ramps[ramp];
    // One stroke lengthens during the 0.3 after from and thins during the 0.3 before to. The first
    // call, with from at -0.1, is therefore a third into its growth at time 0, and the second
    // follows at 0.15.
    const cut = (from: number, to: number) => {
      const long = easeOut(progress(time, from, from + 0.3));
      const thin = 11 * (1 - progress(time, to - 0.3, to));
      // Skips a stroke that has not begun or has thinned to almost nothing. At full length the tip
      // is at 50 and the widest point at 46.
      return thin > 0.5 && long > 0
        ? tint(
            light,
            `M-46 0L${round(-46 + 92 * long)} ${round(-thin)}L${round(-46 + 96 * long)} 0L${round(-46 + 92 * long)} ${round(thin)}Z`,
          ) + tint('#ffffff', `M-40 0L${round(-40 + 80 * long)} ${round(-thin / 2.4)}V${round(thin / 2.4)}Z`)
        : '';
    };
    return (
      fade(1 - time, halo(ramp, 44)) +
      turn(-42, cut(-0.1, 0.75)) +
      turn(42, cut(0.15, 1)) +
      flying(6, 18 + 30 * time, () => tint(glow, oval(0, 0, round(3.5 * (1 - time)))), 20)
    );
  });

/**
 * Wings and ring share the same wave, so they bob together. The ring's inner ellipse runs against
 * the outer one, which makes it a hole under SVG's default fill rule.
 */
const guardian = animate(
  6,
  86,
  82,
  (time) =>
    at(0, round(4 + 2 * wave(time)), sign('wings', 'sky', 66)) +
    at(
      0,
      round(-26 + 2 * wave(time)),
      solid('M0-8C24-8 24 8 0 8C-24 8-24-8 0-8Z M0-3C-14-3-14 3 0 3C14 3 14-3 0-3Z', metal('yellow'), 1.8, 1.5),
    ),
);
/** A ring of small signs that leaves the face in its middle free. */
const splash = (size: number, ramp: keyof typeof ramps, emblem: keyof typeof emblems) =>
  animate(6, size, size, (time) => {
    const ring = hoop(ramp, size * (0.22 + 0.18 * easeOut(time)), 8 - 6 * time);
    const bit = turn(180, sign(emblem, ramp, size * (0.2 - 0.08 * time)));
    // The signs travel just outside the hoop, from 0.27 to 0.42 of the size, which keeps the
    // middle open.
    return fade(1.3 - time * 1.1, ring + flying(8, size * (0.27 + 0.15 * easeOut(time)), () => bit));
  });
const hovering = (emblem: 'sword' | 'star', ramp: keyof typeof ramps) =>
  animate(6, 76, 96, (time) =>
    at(
      0,
      round(-18 + 3 * wave(time)),
      halo(ramp, 26 + 3 * wave(time)) + turn(emblem === 'sword' ? 135 : 8 * wave(time), sign(emblem, ramp, 46)),
    ),
  );

const petals = (size: number) =>
  animate(8, size, size, (time) => {
    const away = size * (0.12 + 0.36 * easeOut(time));
    const petal = solid('M0-7C-9-4-9 6 0 9C9 6 9-4 0-7Z', metal('pink'), 1.6, 1.5);
    return (
      fade(1 - time, halo('pink', size * 0.45)) +
      flying(9, away, () => at(0, 0, petal, round(1.25 - 0.7 * time)), 80 * time) +
      fade(1.2 - 1.6 * time, sign('blossom', 'pink', size * 0.42))
    );
  });

const flamesOf = (size: number, ramp: keyof typeof ramps) =>
  animate(8, size, size, (time) => {
    const [glow, light] = ramps[ramp];
    const tongue = (i: number) => {
      // Height follows half a sine wave: 0.31 of the full height at time 0, the peak near 0.43,
      // almost nothing at the end. Math.min stops the angle at half a turn and the floor of 0.05
      // keeps the scale positive.
      const tall = size * 0.0062 * Math.max(0.05, Math.sin(Math.PI * Math.min(1, time * 0.92 + 0.1))) * (i % 2 ? 0.75 : 1);
      const x = (i - 2) * size * 0.145;
      // Rising by tall * 45 at a scale of tall * 0.75 holds the point 60 units below the emblem's
      // middle at size * 0.3, so a flame grows up from the ground. For size 130 that is y 39.
      return at(
        round(x),
        round(size * 0.3 - tall * 45),
        solid(emblems.flame, metal(ramp), 3, 3) +
          at(0, 14, tint(light, emblems.flame), 0.6) +
          at(0, 24, tint(glow, emblems.flame), 0.34),
        round(tall * 0.75),
      );
    };
    // Later tongues cover earlier ones: the two short ones go to the back, the middle one to the
    // front.
    return fade(1 - progress(time, 0.5, 1), halo(ramp, size * 0.48)) + [1, 3, 0, 4, 2].map(tongue).join('');
  });

/** Effects that every battle shows; they share one page. */
const always: Record<string, Picture[]> = {
  monster_death: smoke(96, 'cream'),
  skill_explorsion: hit(120, 'yellow', 'star', 10),
  skill_death: stamp(100, 'violet', 'skull'),
  skill_ndeath: stamp(100, 'lime', 'skull'),
  skill_return: pillar(84, 130, 'pink', 'swap'),
  sp_monster_die: hit(110, 'violet', 'star', 12),
  sp_monster_out: smoke(110, 'violet', 'star'),
  sp_monster_out1: smoke(110, 'pink', 'star'),
  dice_science_lvlup: rise(92, 100, 'yellow'),
  skill_summon: cast(100, 'teal', 'portal'),
  skill_summon1: cast(100, 'yellow', 'portal'),
};

/** Marks that stay for a while and are therefore drawn sharp. */
const lasting: Record<string, Picture[]> = {
  buff_speed: blessing('yellow', 'chevrons', -45),
  buff_crit: blessing('red', 'target', 45),
  buff_death: blessing('sky', 'gate', 135),
  buff_death_1: blessing('violet', 'gate', 135, true),
  buff_moon: blessing('slate', 'moon', -135),
  buff_drum: blessing('orange', 'drum', 90),
  buff_berserker: blessing('red', 'axe', 180),
  buff_cross_0: blessing('green', 'compass', 0),
  buff_cross_1: blessing('yellow', 'compass', 0, true),
  buff_time: animate(6, 34, 34, (time) => turn(10 * wave(time * 2), sign('alarm', 'teal', 30))),
  buff_time1: animate(6, 40, 40, (time) => halo('yellow', 19) + turn(14 * wave(time * 2), sign('alarm', 'yellow', 34))),
  buff_change: blessing('cream', 'moonstar', -90, true),
  buff_sword: hovering('sword', 'yellow'),
  buff_xinyan: hovering('star', 'orange'),
  skill_angel: guardian,
  skill_stone: casing('sand', 'scarab'),
  skill_addsp: spinningStar,
  wild_door: doorway,
};

/** Effects that only some kinds of dice cause. */
const byKind: Record<string, Picture[]> = {
  skill_arraw: cast(110, 'lime', 'arrow'),
  skill_iceblast: cast(110, 'sky', 'crystal'),
  combo: rise(100, 130, 'orange'),
  combo_1: rise(120, 140, 'yellow', 'star'),
  eat_combo: cast(110, 'plum', 'planet'),
  satan_combo: cast(110, 'red', 'trident'),
  oracle_combo: cast(110, 'orange', 'dragon'),
  oracle_combo1: cast(130, 'yellow', 'dragon'),
  effect_lv_add: rise(92, 100, 'green', 'seedling'),
  skill_copy: cast(100, 'violet', 'mask'),
  skill_magic: cast(110, 'pink', 'swap'),
  skill_sacrifice: pillar(84, 130, 'yellow', 'candle'),
  skill_grow: rise(92, 100, 'lime', 'seedling'),
  skill_grow1: rise(92, 110, 'yellow', 'seedling'),
  skill_mammon: treasure('gold'),
  skill_mammon1: treasure('royal'),
  skill_wild: visit(100, 100, () => sign('paw', 'green', 78)),

  // Skills that strike monsters and the opponent's dice
  kill_up: slash('violet'),
  kill_down: slash('red'),
  sakura_up: petals(120),
  sakura_down: petals(110),
  gun_target: crosshair,
  oracle_explosion: splash(120, 'orange', 'flame'),
  oracle_explosion1: splash(140, 'violet', 'flame'),
  dragon_explosion1: splash(120, 'sky', 'snow'),
  dragon_explosion2: splash(140, 'sky', 'snow'),
  meteor_explosion: hit(140, 'orange', 'comet', 11),
  meteor_explosion1: hit(150, 'violet', 'comet', 11),
  meteorfire_explosion: flamesOf(130, 'red'),
  pumpkin_explosion: hit(130, 'orange', 'pumpkin', 10),
  skill_fairy: falling(
    120,
    260,
    84,
    92,
    at(0, -40, solid(rect(-5, -46, 10, 92, 4), metal('pink'), 2.4, 2) + at(0, 46, sign('star', 'yellow', 50))),
    'pink',
  ),
  light_sword: falling(130, 290, 90, 130, at(0, -60, turn(135, sign('sword', 'yellow', 126))), 'yellow'),
  skill_rage: falling(120, 180, 10, 48, sign('roar', 'red', 84), 'red'),
  skill_shadow: splash(110, 'violet', 'raven'),
  skill_water: splash(120, 'sky', 'drop'),
  effect_bull: bullRush,
  NBomb_explosion: hit(190, 'red', 'flame', 13),
  NBomb_explosion1: hit(220, 'violet', 'flame', 13),
};

/**
 * Ramp comes before emblem, as signed unpacks them. as const keeps both as literal types instead
 * of widening them to string.
 */
const bossSigns = {
  boss_summon: ['violet', 'skull'],
  boss_summon_boss: ['red', 'skull'],
  boss_lock: ['teal', 'eye'],
  boss_magic: ['pink', 'wand'],
  boss_aerolite: ['orange', 'comet'],
  boss_recover: ['green', 'heart'],
  boss_sprint: ['sky', 'wind'],
  boss_fireball: ['red', 'flame'],
  boss_egg: ['yellow', 'egg'],
  boss_revive: ['orange', 'wings'],
} as const;

const rock =
  solid('M-26-10L-12-28L14-26L29-8L24 18L4 28L-20 22Z', metal('stone'), 2.8, 4) +
  line('M-10-6L2 2L-4 14', ramps.stone[3], 3, 0.7);
/**
 * The boulder falls from -96 to 96, speeding up, and lands at time 0.9. Its trail gets a clear end
 * by adding the alpha digits 00 to a ramp colour, which needs six-digit hex colours in ramps.
 */
const bosses: Record<string, Picture[]> = {
  boss_portal: portal(120, 'violet'),
  boss_portal_boss: portal(136, 'red', 'skull'),
  boss_petrifaction: casing('stone', 'eye'),
  boss_change: visit(114, 130, (time) => at(-40, -24, creature(72, 'conjurer')) + fade(time, halo('pink', 50))),
  boss_tar: animate(
    6,
    92,
    92,
    (time) => hoop('red', 40 - 14 * time, 6) + fade(0.6 + 0.4 * wave(time * 2), sign('target', 'red', 44)),
  ),
  boss_aerolite_fall: animate(6, 84, 260, (time) =>
    at(
      0,
      round(-96 + 192 * progress(time, 0, 0.9) ** 2),
      tint(down(`${ramps.orange[2]}00`, ramps.orange[1]), 'M0-90L24 0H-24Z') + rock,
    ),
  ),
  boss_aerolite_explor: smoke(120, 'sand'),
  boss_downgrade: animate(8, 92, 120, (time) =>
    at(0, round(-30 + 52 * time), fade(1.2 - time, turn(180, sign('chevrons', 'red', 58)))),
  ),
  boss_down: smoke(100, 'red'),
  boss_fireball_explosion: flamesOf(130, 'red'),
  boss_select_fire: flamesOf(210, 'orange'),
};

/**
 * The explicit tuple type matters: without it each pair would widen to a mixed array and
 * Object.fromEntries would lose the Picture[] value type.
 */
const signed = Object.entries(bossSigns).map(([name, [ramp, emblem]]): [string, Picture[]] => [name, cast(124, ramp, emblem, 6)]);

/**
 * The prefix puts the keys of all tables into one name space, so they must differ between tables.
 */
const animations = (list: Record<string, Picture[]>, options: Options) =>
  Object.entries(list).map(([name, frames]) => defineAnimation(`effect/${name}`, frames, options));

/**
 * The boss signs are spread after bosses and would win if a key occurred in both. Merged like
 * this, the two share one page and scale.
 */
export const battleEffects = [
  ...animations(always, { pages: 'effect/always', scale: 1 }),
  ...animations({ ...bosses, ...Object.fromEntries(signed) }, { pages: 'effect/boss', scale: 0.88 }),
  ...animations(lasting, {}),
  ...animations(byKind, { scale: 1 }),
];
