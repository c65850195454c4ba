// Where players look for each other: the search, the windows before a battle, and rooms.

import { animate, round, stretch } from '../effects/shapes';
import {
  at,
  button,
  clip,
  cloud,
  down,
  entry,
  flag,
  growth,
  INK,
  icon,
  land,
  line,
  metal,
  oval,
  plant,
  type Ramp,
  ramps,
  rect,
  solid,
  type Tone,
  text,
  tilt,
  tint,
  tower,
  towerTop,
  turn,
} from '../kit';
import { die, monster, type Placed, scene, sign } from '../props';
import { defineAnimation, defineAtlas, definePictures, picture } from '../recipe';

/**
 * Drawn around 0, 0, with room at the right for the glass.
 */
const cloudShape = 'M-70 34C-104 32-98-8-66-8C-62-46-6-52 8-20C40-42 82-14 66 14C84 26 70 44 50 40Z';
/**
 * Made once and used for every frame, since the cloud itself does not change; the eyes and the
 * lens do.
 */
const puff = solid(cloudShape, down('#ffffff', ramps.sky[0]), 3, 5);

/** A cloud that looks around through a magnifying glass, which makes one of its eyes large. */
export const searching = defineAnimation(
  'effect/search_pvp',
  animate(8, 360, 330, (time) => {
    // A point that goes round a circle once per unit of time. Times 0 and 1 give the same point,
    // so the movement closes into a loop without a jump.
    const [x, y] = [Math.cos(time * 2 * Math.PI), Math.sin(time * 2 * Math.PI)];
    // `size` enlarges the path of the eye as well as the eye: at 1 it wanders 5 to each side and 3
    // up and down, at 1.7 it is 8.5 and 5.1.
    const eye = (size: number) =>
      at(round(x * 5 * size), round(y * 3 * size), tint(INK, oval(0, 0, 6, 8)) + tint('#ffffff', oval(-2, -3, 2.2)), size);
    const face = at(-40, 2, eye(1)) + tint(ramps.pink[1], oval(-54, 17, 8, 5), 0.7) + line('M-28 20Q-20 28-12 20', INK, 3);
    // The handle is turned about the middle of the lens, so it points away from it at a slant. Its
    // upper end, at 28, lies under the rim of radius 31 and has to be painted first to be hidden.
    const handle = turn(-35, solid(rect(-6, 28, 12, 42, 5), metal('wood'), 3, 2));
    const glass = solid(oval(0, 0, 31), metal('yellow'), 3, 3) + solid(oval(0, 0, 23), down('#ffffff', ramps.sky[0]), 2, 0);
    // The eye lies on the pane and the streak of light comes last, so the eye seems to be behind
    // the glass.
    const lens = handle + glass + eye(1.7) + line('M-16-6C-14-13-8-17-2-18', ramps.sky[1], 3);
    // The lens drifts in the same direction as the eyes look. With its own 4 and the 8.5 of the
    // large eye, that eye moves up to 12.5 to the side.
    return stretch(1.65, 1.65, puff + face + at(round(22 + 4 * x), round(2 + 3 * y), lens));
  }),
);

/**
 * This outline serves twice: as the land itself and as the clip for the plants on it. It spans -72
 * to 62, which is the 134 given to `growth`; reshape it and that number has to follow.
 */
const meadow = 'M-300 0C-280-56-150-72 0-72C150-72 280-56 300 0C306 40 190 62 0 62C-190 62-306 40-300 0Z';
/**
 * Painted before the meadow, which covers its upper edge.
 */
const rock = 'M-286 12C-240 84-170 70-116 112C-76 138-44 108 0 150C40 110 72 138 112 110C164 70 250 84 290 12Z';
/**
 * The flag comes first so that the tower hides the foot of its pole, which is sunk 4 below the
 * top. `towerTop` takes how many entries `floors` has, not the numbers inside them.
 */
const lookout = (x: number, floors: [Ramp, number][], roof: Ramp) =>
  at(x, -32 - towerTop(54, floors.length) + 4, flag('yellow'), 0.7) + at(x, -32, tower(54, floors, { roof }));

/**
 * Everything is drawn around 320, 220. The rock reaches 150 below that, to 370 of the 380
 * available, so there is little room to hang anything lower.
 */
export const island = definePictures('bg', {
  'search_island.png': picture(
    640,
    380,
    at(
      320,
      220,
      solid(rock, down('#d6a272', '#9a6250', '#6d4256'), 4, 6) +
        land(meadow, 'meadow', { drop: 18 }) +
        clip(meadow, at(-300, -72, growth(600, 134, 'meadow', 9))) +
        lookout(
          -200,
          [
            ['sky', 3],
            ['cream', 2],
          ],
          'red',
        ) +
        lookout(
          200,
          [
            ['pink', 4],
            ['cream', 1],
          ],
          'blue',
        ) +
        at(-296, -76, plant(72, 'tree')) +
        at(226, -72, plant(68, 'tree', { ramp: 'lime' })) +
        at(-150, -84, plant(44, 'bush')) +
        at(110, -84, plant(40, 'bush', { ramp: 'lime' })),
    ),
  ),
});

/**
 * Used by the small scene and by the button of the room alike, so a change here shows in both; the
 * same holds for `allies`.
 */
const rivals: Placed[] = [
  [-62, 70, die('fire')],
  [62, 70, die('ice')],
  [0, 62, sign('swords')],
];
const allies: Placed[] = [
  [0, 104, monster('golem')],
  [-64, 58, die('bolt')],
  [64, 58, die('ice')],
];
const horde: Placed[] = [
  [0, 96, monster('urchin')],
  [-66, 60, monster('walker')],
  [66, 60, monster('runner')],
];
const friends: Placed[] = [
  [-64, 68, die('fire')],
  [64, 68, die('bolt')],
  [0, 66, sign('handshake')],
];
/**
 * The shadow is painted first, at the feet. Around 105, 118 it covers 5 to 205 across and ends at
 * 128, just inside the picture.
 */
const vignette = (things: Placed[]) => picture(210, 130, at(105, 118, tint(INK, oval(0, 0, 100, 10), 0.14) + scene(...things)));

/**
 * In `nothing_here.png` two clouds follow the monster and lie in front of it, while the large one
 * stays behind. The letters grow from 30 to 40 as they rise.
 */
export const vignettes = defineAtlas('scene', {
  'about_rivals.png': vignette(rivals),
  'about_allies.png': vignette(allies),
  'about_horde.png': vignette(horde),
  'about_friends.png': vignette(friends),
  'nothing_here.png': picture(
    300,
    200,
    at(10, 70, cloud(270, '#cfe4ff')) +
      at(150, 150, scene([0, 120, monster('dozer')])) +
      at(40, 118, cloud(220), 0.7) +
      at(130, 124, cloud(200), 0.7) +
      tilt(226, 66, 12, text(0, 0, 'z', 30)) +
      tilt(252, 42, 12, text(0, 0, 'Z', 40)),
  ),
});

const mode = (tone: Tone, things: Placed[]) =>
  picture(560, 190, entry(560, 190, { tone, art: at(146, 150, scene(...things), 1.25) }));
/**
 * Without art this is a blank key. The art is laid on unplaced, so the caller centres it: an icon
 * of 48 at 51 has its middle at 75, half of 150.
 */
const key = (tone: Tone, art = '') => picture(150, 84, button(150, 84, { tone }) + art);

export const room = defineAtlas('room', {
  'btn_num.png': key('blue'),
  'btn_clear.png': key('red'),
  'btn_back.png': key('blue', at(51, 14, icon(48, 'back'))),
  'btn_pvp.png': mode('yellow', rivals),
  'btn_pve.png': mode('blue', allies),
});
