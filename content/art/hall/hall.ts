/*
 * Draws the small pictures of the main screen: round side buttons, tab signs with their words,
 * shop bubbles, and the bars, plates and counters around them. Three tables are first turned into
 * sets of named pictures, and these are spread into one atlas beside the pictures written out by
 * hand. File names are built from a function id or from a position in a list, so the order of the
 * lists matters.
 */
import { dice } from '../dice/dice';
import {
  at,
  badge,
  button,
  cell,
  down,
  fill,
  INK,
  icon,
  medal,
  metal,
  onGrid,
  oval,
  panel,
  plate,
  type Ramp,
  rect,
  solid,
  text,
  tint,
  track,
  wordBubble,
} from '../kit';
import { defineAtlas, picture } from '../recipe';

// Side buttons of the battle page by function id.
const functions: Record<number, [sign: string, ramp: Ramp]> = {
  300: ['flag', 'orange'],
  301: ['gift', 'pink'],
  302: ['star', 'violet'],
  303: ['check', 'orange'],
  304: ['mail', 'sky'],
  305: ['phone', 'green'],
  306: ['gem', 'violet'],
  307: ['help', 'sky'],
  308: ['exchange', 'violet'],
  309: ['film', 'green'],
  310: ['life', 'sky'],
  311: ['target', 'yellow'],
  312: ['crown', 'violet'],
  313: ['gift', 'orange'],
  314: ['calendar', 'sky'],
  315: ['calendar', 'orange'],
  316: ['gift', 'red'],
};
/**
 * The id goes straight into the file name, and several ids share a sign and differ only in their
 * ramp, as 301, 313 and 316 do.
 */
const sideButtons = Object.fromEntries(
  Object.entries(functions).map(([id, [sign, ramp]]) => [`icon_${id}.png`, picture(68, 68, badge(68, sign, { ramp }))]),
);

// Tabs by type: shop, dice, battle, union, events, friends.
export const tabSigns = [
  icon(76, 'shop'),
  at(2, 2, dice(72, { kind: 'fire' })),
  icon(76, 'swords'),
  icon(76, 'banner'),
  icon(76, 'helmet'),
  icon(76, 'friends'),
];
/**
 * Matched by position to the signs above, so both lists must be reordered together.
 */
const tabWords: [string, string, string][] = [
  ['商城', 'Shop', '商城'],
  ['骰子', 'Dice', '骰子'],
  ['战斗', 'Battle', '戰鬥'],
  ['公会', 'Union', '公會'],
  ['战场', 'Arenas', '戰場'],
  ['好友', 'Friends', '好友'],
];
/**
 * A sign of 76 is centred in 95 by the offset of 9.5. The English words are longer and are set at
 * 26 instead of 36 to fit the width of 96.
 */
const tabs = Object.fromEntries(
  tabSigns.flatMap((sign, i) => [
    [`tool_icon_${i}.png`, picture(95, 83, at(9.5, 4, sign))],
    [`tool_word_${i}.png`, picture(96, 48, (say) => text(48, 34, say(...tabWords[i]), say('', 'en') ? 26 : 36, { width: 5 }))],
  ]),
);

const bubbles: [string, string, string][] = [
  ['限时礼包', 'New pack!', '限時禮包'],
  ['成长礼包', 'Grow fast!', '成長禮包'],
  ['阵容礼包', 'Line-up!', '陣容禮包'],
  ['骰子助力', 'Dice boost', '骰子助力'],
  ['传说助力', 'Legendary!', '傳說助力'],
];
const shopBubbles = Object.fromEntries(
  bubbles.map((words, i) => [`bubble_tip_${i + 1}.png`, picture(126, 48, (say) => wordBubble(126, 48, say(...words)))]),
);

/**
 * The track and its yellow bar have the same size, so one can be laid exactly over the other. The
 * button behind the selected tab is drawn 128 high in a picture of 122, which pushes its lowest 6
 * over the edge.
 */
export const hall = defineAtlas('hall', {
  ...sideButtons,
  'icon_gift.png': picture(
    68,
    68,
    onGrid(68, (outline) => solid(oval(0, 0, 45), metal('yellow'), outline, 5)),
  ),
  ...tabs,
  ...shopBubbles,
  'top_bg.png': picture(698, 101, panel(698, 101, { tone: 'navy' })),
  'halltoolbg.jpg': picture(
    60,
    150,
    tint(INK, rect(0, 0, 60, 150)) +
      tint(down('#5b7bd6', '#34509f', '#2a3f86'), rect(0, 4, 60, 146)) +
      tint('#9db7ff', rect(0, 4, 60, 3)),
  ),
  'halltoolselectbg.jpg': picture(60, 122, button(60, 128, { tone: 'blue' })),
  'icon_line.jpg': picture(3, 122, tint('#20306e', rect(0, 14, 1.5, 94)) + tint('#7f9be6', rect(1.5, 14, 1.5, 94), 0.6)),
  'itemnum_bg.png': picture(70, 32, plate(70, 32)),
  'btnadd.png': picture(32, 32, button(32, 32, { tone: 'green' }) + at(7, 4, icon(18, 'plus'))),
  'levelbg.png': picture(50, 50, icon(50, 'shield')),
  'levelbg_b.png': picture(190, 190, medal(190, { ramp: 'violet', pips: 0 }), 20),
  'progress_level.png': picture(70, 26, track(70, 26)),
  'progress_level$bar.png': picture(70, 26, fill(70, 26, 'yellow')),
  'newtips.png': picture(30, 30, icon(30, 'alert')),
  'numtips.png': picture(36, 36, tint(INK, oval(18, 18, 18)) + tint(down('#ff8f78', '#f04a58'), oval(18, 18, 15))),
  'friend_icon.png': picture(58, 58, button(58, 58, { tone: 'green' }) + at(9, 5, icon(40, 'addPerson'))),
  'player_grid.png': picture(420, 420, panel(420, 420, { tone: 'navy' })),
  'player_icon.png': picture(150, 150, cell(150, { quality: 'rare' }) + at(28, 20, icon(94, 'person'))),
});
