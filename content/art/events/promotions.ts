// Windows that thank for money, diamonds and opened chests, and the wheel of discounts.

import type { Text } from '../../tables/text';
import {
  at,
  badge,
  card,
  chest,
  clip,
  down,
  INK,
  icon,
  type Ramp,
  ramps,
  rays,
  rect,
  ring,
  solid,
  text,
  tint,
  tones,
} from '../kit';
import { banner, headed, nameRibbon } from '../posters';
import { box, die, monster, type Placed, type Prop, scene, sign } from '../props';
import { defineAtlas, definePictures, picture } from '../recipe';

/** The head of a window shows things side by side on one ground line. */
const shown = (...things: Placed[]) => at(70, 148, scene(...things));
/**
 * Without a third thing the first one stands on both sides: a gem and a chest give gem, chest,
 * gem. The middle is larger, 140 against 104.
 */
const around = (side: Prop, middle: Prop, other = side) => shown([-160, 104, side], [0, 140, middle], [160, 104, other]);

/**
 * Eleven of the windows take their height from here. `hot_events` has the same number written out
 * and wouldn't follow a change.
 */
const tall = 1080;
/**
 * Each row becomes one picture: the file's name without its ending, the height, the colour, the
 * things at the head and the title. The art is already drawn when the list is built, so rows hold
 * finished strings. A title may be left out, as in the first row.
 */
const windows: [file: string, height: number, ramp: Ramp, art: string, name?: Text][] = [
  // Two ladders share it, each with a title of its own.
  ['recharge', tall, 'orange', around(sign('gem'), box('royal', true))],
  ['consume', tall, 'sky', around(sign('gem'), monster('piggy')), ['今日消费有礼', 'Spent Today', '今日消費有禮']],
  ['consume2', tall, 'violet', around(sign('gem'), box('king')), ['累计消费有礼', 'Big Spender', '累計消費有禮']],
  ['caristmas_recharge', tall, 'red', around(sign('gift'), box('golden', true)), ['充值送好礼', 'A Little Extra', '儲值送好禮']],
  [
    'halloween_masonry',
    tall,
    'night',
    around(die('pumpkin'), monster('ghost'), sign('gem')),
    ['钻石狂欢', 'Diamond Night', '鑽石狂歡'],
  ],
  [
    'recharge_courtesy',
    tall,
    'blue',
    around(box('golden'), sign('crown'), box('king')),
    ['累充有礼', 'Regulars’ Table', '累儲有禮'],
  ],
  ['con_recharge', tall, 'pink', around(die('sun'), sign('calendar'), die('moon')), ['连续充值', 'Day After Day', '連續儲值']],
  [
    'ncontinuousrecharge',
    tall,
    'lime',
    around(sign('gift'), sign('calendar'), sign('gem')),
    ['天天有礼', 'A Gift a Day', '天天有禮'],
  ],
  [
    'chestgift',
    tall,
    'violet',
    around(box('golden'), box('king', true), box('diamond')),
    ['开箱有礼', 'Chest Champion', '開箱有禮'],
  ],
  ['openchest', tall, 'teal', around(box('golden'), box('diamond', true), box('king')), ['新手开箱', 'First Chests', '新手開箱']],
  [
    'festival',
    tall,
    'red',
    around(sign('key'), box('king', true), sign('crown')),
    ['开箱领好礼', 'Fit for a King', '開箱領好禮'],
  ],
  [
    'specialgift',
    700,
    'orange',
    around(box('golden'), sign('gift'), box('king')),
    ['三日大礼', 'Three Days, Three Gifts', '三日大禮'],
  ],
  ['one_gift', 960, 'red', around(die('fire'), sign('hourglass'), die('sun')), ['绝版礼包', 'Once in a Lifetime', '絕版禮包']],
  ['good_gift', 600, 'sky', around(die('angel'), sign('gift'), die('fairy')), ['天降好礼', 'A Gift from Above', '天降好禮']],
  ['lucky_discount', 1020, 'violet', around(sign('gift'), die('fortune')), ['幸运折扣', 'Lucky Discount', '幸運折扣']],
  ['discount', 830, 'orange', around(sign('gem'), sign('gift')), ['折扣礼包', 'Yours for Less', '折扣禮包']],
  ['hot_events', 1080, 'red', around(die('fire'), sign('gem'), die('blaze')), ['热门推荐', 'Hot Right Now', '熱門推薦']],
];
/** One file has its number at the end of its name. */
const fileOf = (name: string) => (name === 'consume2' ? 'consume_bg2.png' : `${name}_bg.png`);

/**
 * `fileOf` turns the first column into the key, so `consume` gives `consume_bg.png` and `consume2`
 * gives `consume_bg2.png`. Two rows with the same file name would leave only the later one. The
 * banner isn't a window and is added by hand.
 */
export const promotionWindows = definePictures('bg', {
  ...Object.fromEntries(windows.map(([file, height, ramp, art, name]) => [fileOf(file), headed(680, height, ramp, art, name)])),
  'openchest_banner.png': banner(632, 112, 'orange', chest(82, { tier: 'king' }), [
    '前往皇家宝箱',
    'To the Royal Chests',
    '前往皇家寶箱',
  ]),
});

/**
 * As wide as the windows, 680, and separate from them, so that one window can carry either title.
 */
const titled = (name: Text) => picture(680, 84, (say) => nameRibbon(680, say(...name)));
/**
 * Used by both atlases below under the same file name.
 */
const starSign = picture(34, 34, icon(34, 'star'));

/**
 * `die` returns a function that still wants a size, hence the second pair of brackets, and the 84
 * there has to match the picture.
 */
export const rechargeArt = defineAtlas('caristmasrecharge', {
  'lei_charge_bg.png': titled(['累计充值', 'Top-Up Ladder', '累計儲值']),
  'ri_charge_bg.png': titled(['每日充值', 'Daily Top-Up', '每日儲值']),
  'yellow_stars.png': starSign,
  'pumpkin.png': picture(84, 84, die('pumpkin')(84)),
});

/**
 * The plus is drawn at the full 30 of its picture, without a margin.
 */
export const streakArt = defineAtlas('ncontinuousrecharge', {
  'yellow_stars.png': starSign,
  'additem.png': picture(30, 30, icon(30, 'plus')),
  'icon.png': picture(220, 42, (say) => {
    // Centred on 128, halfway between the crown's right edge at 44 and a margin of 8 at the card's
    // end.
    const words = text(128, 27, say('豪华奖励', 'The big one', '豪華獎勵'), 24);
    return card(220, 42, 'red', { r: 14, thickness: 4 }) + at(12, 3, icon(32, 'crown')) + words;
  }),
});

/**
 * The slots and the frame for the chosen one are both measured from these. The frame's picture is
 * 460 by 124: its ring stands out 30 on the left and right of a slot, and the two badges, 44 wide,
 * start at 0 and 416 and so end flush with the picture.
 */
const [slotWidth, slotHeight] = [360, 104];
/**
 * A colour's place is the number of tenths it stands for. The first one only fills place 0 and is
 * cut off below, so there is no `0.png`.
 */
const slots: Ramp[] = ['stone', 'red', 'orange', 'yellow', 'lime', 'green', 'teal', 'sky', 'blue', 'violet'];

/** Chinese texts name the tenths of the price to pay, English ones the percentage saved. */
export const discountArt = defineAtlas('luckydiscount', {
  ...Object.fromEntries(
    slots.slice(1).map((ramp, i) => {
      // The cut list counts from 0 again, so 1 is added back. Red becomes `1.png` with 1折 or 90%
      // off, violet `9.png` with 9折 or 10% off. An eleventh colour would read 0% off.
      const tenths = i + 1;
      return [
        `${tenths}.png`,
        picture(
          slotWidth,
          slotHeight,
          (say) =>
            card(slotWidth, slotHeight, ramp, { r: 22, thickness: 8 }) +
            clip(rect(6, 7, slotWidth - 12, slotHeight - 20, 17), at(20, -110, rays(320, ramps[ramp][0], 16, 0.55))) +
            text(slotWidth / 2, 66, say(`${tenths}折`, `${100 - tenths * 10}% off`), 50),
        ),
      ];
    }),
  ),
  'select_bg.png': picture(
    slotWidth + 100,
    slotHeight + 20,
    at(20, 0, ring(slotWidth + 60, slotHeight + 20, '#fff17c', 28, 9)) +
      [0, slotWidth + 56].map((x) => at(x, slotHeight / 2 - 12, badge(44, 'star', { ramp: 'red' }))).join(''),
  ),
});

/** The parts of the bar that counts opened chests; the game stretches them to its height. */
export const kingChestsArt = defineAtlas('festival', {
  'bar.png': picture(44, 80, tint(INK, rect(0, 0, 44, 80, 20)) + tint(tones.navy[2], rect(4, 4, 36, 72, 17))),
  'rounded_rectangle2.png': picture(28, 60, solid(rect(1, 1, 26, 58, 13), down(ramps.yellow[1], ramps.yellow[2]), 2, 0)),
  'dividing_line3.png': picture(44, 4, tint('#ffffff', rect(0, 0, 44, 4), 0.75)),
  'marker.png': picture(
    156,
    50,
    card(140, 50, 'orange', { r: 15, thickness: 5 }) + solid('M134 12L152 24L134 36Z', ramps.orange[2], 2, 0),
  ),
});
