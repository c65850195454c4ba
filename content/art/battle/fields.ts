// Battlefields: floating land around the boards, with the paths exactly where monsters walk.

import {
  at,
  board,
  cloud,
  down,
  growth,
  INK,
  land,
  lane,
  line,
  oval,
  plant,
  type Ramp,
  ramps,
  rect,
  scatter,
  soft,
  solid,
  tint,
  tower,
  type World,
} from '../kit';
import { definePictures, picture } from '../recipe';

/**
 * A new skin needs at least two entries in trees, opponentTrees and flowers, because garden picks
 * index 0 or 1 by a plant's place in its list. A shorter array would hand plant an undefined ramp.
 */
export interface Skin {
  /**
   * Ground, path and board of the player's half. The team and lone fields are built from this
   * world alone.
   */
  own: World;
  /**
   * Used where a second side is drawn, in opponentField and circleField.
   */
  opponent: World;
  /**
   * Gradient stops from top to bottom, which skyBetween spreads into down.
   */
  sky: string[];
  clouds: string;
  trees: Ramp[];
  opponentTrees: Ramp[];
  flowers: Ramp[];
}

/** Looks of the battlefield by the skin's id. */
export const skins: Record<number, Skin> = {
  2: {
    own: 'meadow',
    opponent: 'heath',
    sky: ['#2f6fd0', '#6ec8ff', '#9fe2ff'],
    clouds: '#eefaff',
    trees: ['green', 'lime'],
    opponentTrees: ['violet', 'pink'],
    flowers: ['red', 'pink'],
  },
  11: {
    own: 'snow',
    opponent: 'dusk',
    sky: ['#3b6ec4', '#8fc8f5', '#d5efff'],
    clouds: '#ffffff',
    trees: ['teal', 'sky'],
    opponentTrees: ['blue', 'violet'],
    flowers: ['sky', 'violet'],
  },
  8: {
    own: 'canyon',
    opponent: 'ember',
    sky: ['#7a2b4e', '#e0663a', '#ffc46b'],
    clouds: '#ffd9b0',
    trees: ['orange', 'lime'],
    opponentTrees: ['red', 'violet'],
    flowers: ['yellow', 'red'],
  },
  5: {
    own: 'candy',
    opponent: 'mint',
    sky: ['#c65bc0', '#ff9fd0', '#ffd9ec'],
    clouds: '#ffffff',
    trees: ['pink', 'violet'],
    opponentTrees: ['teal', 'green'],
    flowers: ['yellow', 'sky'],
  },
  6: {
    own: 'night',
    opponent: 'ember',
    sky: ['#191a4d', '#3b3f92', '#7d6fc8'],
    clouds: '#8f8ad6',
    trees: ['blue', 'teal'],
    opponentTrees: ['red', 'violet'],
    flowers: ['yellow', 'teal'],
  },
  12: {
    own: 'palace',
    opponent: 'chamber',
    sky: ['#3b2a80', '#8a6be0', '#ffe0a0'],
    clouds: '#fff3d8',
    trees: ['yellow', 'violet'],
    opponentTrees: ['pink', 'yellow'],
    flowers: ['red', 'sky'],
  },
};

/**
 * The size is both the width and the height of the square the plant is drawn in, so a larger one
 * grows upwards and to both sides while the foot stays put.
 */
type Plant = [kind: 'tree' | 'bush' | 'mushroom' | 'rock', x: number, y: number, size: number];

/** Plants stand with their foot on x and y. They grow in the gaps between board and path and densely at the edges. */
const garden = (plants: Plant[], { flowers }: Skin, trees: Ramp[]) =>
  plants
    .map(([kind, x, y, size], i) => {
      // Colours alternate by position in the list, not by kind. In ownPlants both mushrooms have
      // odd indexes, 7 and 17, so skin 2 paints them both pink. Inserting a plant early in a list
      // swaps the colours of the trees, bushes and mushrooms after it.
      const ramp = kind === 'rock' ? 'stone' : kind === 'mushroom' ? flowers[i % 2] : trees[i % 2];
      // The foot is taken to lie 94% down the square. The tree at 214, 628 with size 62 therefore
      // starts at x 183 and y 569.72.
      return at(x - size / 2, y - size * 0.94, plant(size, kind, { ramp }));
    })
    .join('');

/**
 * The water fades to nothing at its lower end, so the three foam ovals at about 0.8 of the height
 * go on last to hide where it stops. They reach past both sides: at width 34 the foam runs from
 * about -15 to 50.
 */
const waterfall = (w: number, h: number) =>
  tint(down('#ffffff', '#8fe0ff', '#c8f2ffcc', '#ffffff00'), rect(0, 0, w, h, w * 0.3)) +
  tint(down('#ffffff', '#ffffff00'), rect(w * 0.18, 4, w * 0.16, h * 0.8, 3) + rect(w * 0.6, 10, w * 0.12, h * 0.7, 3)) +
  tint(
    '#ffffff',
    oval(-w * 0.1, h * 0.8, w * 0.34, 8) + oval(w * 0.5, h * 0.77, w * 0.44, 11) + oval(w * 1.1, h * 0.81, w * 0.36, 8),
    0.9,
  );

/**
 * The band starts at -10 and is 740 wide, so its side edges fall outside a picture 720 wide. The
 * clouds hang at fixed distances of 80 to 120 below top and do not follow height, so a low band
 * may let them reach past its end.
 */
const skyBetween = ({ sky, clouds }: Skin, top: number, height: number) =>
  tint(down(...sky), rect(-10, top, 740, height)) +
  soft(
    1.2,
    at(-60, top + 80, cloud(260, clouds)) + at(430, top + 90, cloud(330, clouds)) + at(170, top + 120, cloud(300, clouds)),
  );

/**
 * At 0.2 opacity the glow only warms the ground. The fields add it before the garden and boards,
 * which keep their full colour.
 */
const sunlight = (x: number, y: number, color: string) => soft(30, tint(color, oval(x, y, 260, 90), 0.2));
// A tray for the player's own controls closes the field at the bottom.
const trayTop =
  'M-10 1128C90 1116 190 1112 262 1112C286 1112 284 1084 312 1084H408C436 1084 434 1112 458 1112C530 1112 630 1116 730 1128';
/**
 * Follows trayTop about 8 lower, for example 1092 against 1084 on the raised middle, so the
 * highlight stays inside the tray. Move both curves together.
 */
const trayEdge =
  'M-10 1136C90 1124 190 1120 262 1120C292 1120 286 1092 312 1092H408C434 1092 428 1120 458 1120C530 1120 630 1124 730 1136';
/**
 * The trayTop curve is left open so that the ink is stroked along the upper edge only; adding
 * V1500H-10Z closes it for the fills. The gradient sits 6 lower than the flat dark fill, which
 * leaves a dark lip showing. Fields paint the tray last, so it covers the ends of paths and the
 * ground that run beneath it.
 */
const tray =
  line(trayTop, INK, 8) +
  tint('#1f2f6e', `${trayTop}V1500H-10Z`) +
  at(0, 6, tint(down('#5b7bd6', '#34509f', '#2a3f86', '#223575'), `${trayTop}V1500H-10Z`)) +
  line(trayEdge, '#9db7ff', 3, 0.8);

/**
 * Bottom comes before top in the arguments. The road is open below, with corners of 60:
 * pathAround(1160, 665) climbs at x 60 to 725, turns into the level stretch at 665 and comes down
 * at x 660. Those sides are centred on 360, half the picture's width.
 */
const pathAround = (bottom: number, top: number) =>
  `M60 ${bottom}V${top + 60}Q60 ${top} 120 ${top}H600Q660 ${top} 660 ${top + 60}V${bottom}`;
/**
 * Only the wavy upper edge, between about 592 and 616, is meant to be seen. The sides at -20 and
 * 740 and the floor at 1500 lie outside the cut.
 */
const ownLand =
  'M-20 614C60 598 120 616 190 604C270 592 320 612 400 602C470 594 540 614 610 602C660 594 700 606 740 598V1500H-20Z';
/**
 * Order matters here: loneField takes the first thirteen plants and leaves out the last six, which
 * stand near the tray at 1078 to 1088. It also moves them by top - 665, the distance from the
 * duel's path, so with top 402 a foot at 628 lands at 365. Add plants meant only for the duel at
 * the end.
 */
const ownPlants: Plant[] = [
  ['tree', 214, 628, 62],
  ['tree', 252, 626, 48],
  ['tree', 470, 628, 56],
  ['tree', 508, 630, 68],
  ['bush', 556, 628, 40],
  ['bush', 290, 628, 34],
  ['bush', 118, 830, 34],
  ['mushroom', 118, 905, 26],
  ['rock', 602, 1010, 30],
  ['bush', 602, 900, 36],
  ['bush', 4, 870, 46],
  ['bush', 716, 960, 50],
  ['bush', 6, 700, 44],
  ['tree', 128, 1085, 62],
  ['tree', 586, 1080, 60],
  ['bush', 540, 1088, 40],
  ['rock', 470, 1078, 34],
  ['mushroom', 238, 1078, 30],
  ['bush', 270, 1086, 36],
];

/** The lower half, from design height 430 down: transparent above its land. */
const ownField = (skin: Skin) =>
  land(ownLand, skin.own, { drop: 0 }) +
  at(0, 630, growth(720, 700, skin.own, 11)) +
  lane(pathAround(1160, 665), skin.own) +
  sunlight(120, 700, '#fffbd0') +
  garden(ownPlants, skin, skin.trees) +
  at(153, 744, board(skin.own)) +
  tray;

/**
 * The land begins at -220, above the cut at -200, so just its wavy lower edge shows, with the sky
 * under it.
 */
const opponentLand =
  'M-20-220H740V456C690 478 640 458 590 468C520 484 470 462 400 472C330 482 270 460 200 470C130 480 70 458-20 474Z';
/**
 * Negative heights are valid, since this half is cut from -200: a foot at -40 lies 160 below the
 * picture's upper edge.
 */
const opponentPlants: Plant[] = [
  ['bush', 119, 120, 34],
  ['bush', 602, 330, 36],
  ['mushroom', 118, 250, 26],
  ['rock', 119, 372, 30],
  ['bush', 600, 190, 30],
  ['mushroom', 603, 130, 24],
  ['bush', 8, 250, 44],
  ['bush', 716, 300, 44],
  ['tree', 8, -20, 66],
  ['tree', 714, -40, 70],
  ['bush', 300, -30, 50],
  ['tree', 420, -60, 66],
];

/** The upper half from design height -200 down, with the sky between the sides. */
const opponentField = (skin: Skin) =>
  skyBetween(skin, 440, 220) +
  land(opponentLand, skin.opponent, { drop: 38 }) +
  at(0, -200, growth(720, 640, skin.opponent, 5)) +
  lane('M660-220V363Q660 423 600 423H120Q60 423 60 363V-220', skin.opponent) +
  at(252, 474, waterfall(34, 96)) +
  at(506, 472, waterfall(36, 92)) +
  sunlight(130, 30, '#fff0ff') +
  garden(opponentPlants, skin, skin.opponentTrees) +
  at(153, 95, board(skin.opponent));

/** Where monsters come out of the ground and go back into it. */
const burrow = (x: number, y: number) =>
  at(
    x,
    y,
    solid(oval(0, 0, 46, 30), down(ramps.stone[1], ramps.stone[2]), 3, 4) + tint(down('#141433', '#3a2f5c'), oval(0, 2, 33, 19)),
  );

/** What is being defended: three towers whose feet are at 0,0. */
const castle = (size: number) =>
  at(-size, 0, tower(size * 0.8, [['sky', 3]], { roof: 'violet' })) +
  at(size, 0, tower(size * 0.8, [['pink', 4]], { roof: 'sky' })) +
  tower(size, [
    ['violet', 2],
    ['cream', 5],
  ]);

// In team battles both boards face one shared road to the right.
const teamPlants: Plant[] = [
  ['tree', 200, -40, 66],
  ['bush', 420, -60, 48],
  ['tree', 620, -30, 60],
  ['bush', 124, 300, 38],
  ['mushroom', 122, 420, 28],
  ['bush', 640, 180, 44],
  ['tree', 664, 290, 66],
  ['bush', 122, 760, 38],
  ['mushroom', 640, 700, 30],
  ['tree', 660, 860, 66],
  ['bush', 620, 980, 40],
  ['rock', 122, 940, 32],
  ['bush', 170, 1070, 42],
  ['tree', 680, 1070, 58],
];
/**
 * The land spans -220 to 1500 and the cut shows -160 to 1440, so no sky is needed behind it. The
 * road runs down the left side, with a branch at 544 between the two boards. Burrows cover the
 * three road ends, and the castle stands just above the right one, so moving the lane means moving
 * these too.
 */
const teamField = (skin: Skin) =>
  land('M-20-220H740V1500H-20Z', skin.own, { drop: 0 }) +
  at(0, -200, growth(720, 1500, skin.own, 17)) +
  lane('M60 34V1054M90 544H670', skin.own) +
  burrow(60, 32) +
  burrow(60, 1058) +
  burrow(668, 546) +
  at(656, 486, castle(40)) +
  sunlight(140, 90, '#fffbd0') +
  garden(teamPlants, skin, skin.trees) +
  at(154, 163, board(skin.own)) +
  at(154, 675, board(skin.own)) +
  tray;

/** Fills the ground below a board that stands high. */
const meadowPlants: Plant[] = [
  ['tree', 180, 880, 78],
  ['bush', 232, 896, 44],
  ['mushroom', 140, 910, 30],
  ['rock', 372, 850, 40],
  ['tree', 500, 900, 64],
  ['tree', 552, 916, 82],
  ['bush', 456, 926, 38],
  ['bush', 30, 980, 56],
  ['mushroom', 664, 960, 34],
];

// For modes without an opponent's board: one board, with the path around it.
const loneField = (skin: Skin, top: number) =>
  skyBetween(skin, -200, top + 200) +
  soft(1.2, at(-70, top - 170, cloud(300, skin.clouds)) + at(470, top - 190, cloud(330, skin.clouds))) +
  at(360, top - 56, castle(54)) +
  at(0, top - 665, land(ownLand, skin.own, { drop: 0 }) + at(0, 630, growth(720, 900, skin.own, 11))) +
  lane(pathAround(top + 400, top), skin.own) +
  burrow(60, top + 404) +
  burrow(660, top + 404) +
  garden(
    ownPlants.slice(0, 13).map(([kind, x, y, size]): Plant => [kind, x, y + top - 665, size]),
    skin,
    skin.trees,
  ) +
  garden(top < 500 ? meadowPlants : [], skin, skin.trees) +
  at(153, top + 79, board(skin.own)) +
  // The controls stand higher than in a duel.
  at(0, -53, tray);

/**
 * A closed road, unlike pathAround. Bottom must lie at least 120 below top, or the two corners of
 * 60 on a side would overlap; both uses here are 390 high.
 */
const loop = (top: number, bottom: number) =>
  `M120 ${bottom}Q60 ${bottom} 60 ${bottom - 60}V${top + 60}Q60 ${top} 120 ${top}H600Q660 ${top} 660 ${top + 60}V${bottom - 60}Q660 ${bottom} 600 ${bottom}Z`;
/**
 * The upper land ends between about 520 and 540 and the lower one starts near 572, so the sky band
 * from 500 to 640 shows in the gap. Each board sits 67 below the top of its loop, 175 against 108
 * and 695 against 628; keep that distance when a loop moves.
 */
const circleField = (skin: Skin) =>
  skyBetween(skin, 500, 140) +
  land('M-20-220H740V526C600 540 120 520-20 540Z', skin.opponent, { drop: 30 }) +
  at(0, -200, growth(720, 700, skin.opponent, 5)) +
  lane(loop(108, 498), skin.opponent) +
  land('M-20 580C120 566 600 586 740 572V1500H-20Z', skin.own, { drop: 0 }) +
  at(0, 600, growth(720, 700, skin.own, 11)) +
  lane(loop(628, 1018), skin.own) +
  at(153, 175, board(skin.opponent)) +
  at(153, 695, board(skin.own)) +
  tray;

/**
 * A star takes three values from next, in the order x, y and radius. The strip is 120 high and is
 * moved down to 500 for skin 6, which places it within the sky band of 440 to 660.
 */
const stars = scatter(9, 40, (next) => tint('#ffffff', oval(next() * 720, next() * 120, 1 + next() * 2), 0.8));
/**
 * Scenes share one set of design heights, and top is the height that becomes 0 in the picture.
 * cut(430, 1010, art) shows 430 to 1440 and cut(-200, 860, art) shows -200 to 660, so the two
 * halves of a duel overlap by 230.
 */
const cut = (top: number, height: number, art: string) => picture(720, height, at(0, -top, art));

/**
 * Object.entries turns the numeric ids into strings, which is why the night stars are tested with
 * '6' and not 6. The last picture of a skin is its preview: the shift by -40 and -560 shows the
 * part from 40 to 680 and 560 to 860, framed by two outlines.
 */
const skinPictures = Object.fromEntries(
  Object.entries(skins).flatMap(([name, skin]) => [
    [`skin_${name}_self.jpg`, cut(430, 1010, ownField(skin))],
    [`skin_${name}_oppo.jpg`, cut(-200, 860, opponentField(skin) + (name === '6' ? at(0, 500, stars) : ''))],
    [`skin_${name}_coop.jpg`, cut(-160, 1600, teamField(skin))],
    [`skin_${name}_single.jpg`, cut(-160, 1600, loneField(skin, 402))],
    [
      `skin_${name}.jpg`,
      picture(
        640,
        300,
        at(-40, -560, skyBetween(skin, 440, 220) + ownField(skin)) +
          `<g fill="none" stroke="${INK}" stroke-width="10">${rect(0, 0, 640, 300, 6)}</g><g fill="none" stroke="#9fd8ff" stroke-width="4">${rect(5, 5, 630, 290, 4)}</g>`,
      ),
    ],
  ]),
);

/**
 * Skin 2 must stay in the table, as both extra fields are drawn from it. Here the lone board
 * starts at 527, which is not below 500, so loneField leaves out the meadow plants that it adds
 * for the skins' own pictures at 402.
 */
export const fields = definePictures('bg', {
  ...skinPictures,
  'mutiply_fight_bg.jpg': cut(-160, 1600, loneField(skins[2], 527)),
  'circle_fight_bg.jpg': cut(-160, 1600, circleField(skins[2])),
});
