/*
 * Draws the small parts of a game's main screen: menu signs, progress bars, the two battle
 * entries, chest places, prize frames, bubbles and buttons. Helpers build the parts that repeat,
 * and their results are put into one atlas, where the key of each picture is its file name. Plain
 * art is put together as soon as the module loads; art with words is a function that waits for
 * `say`, so it can be drawn anew for each language. The ground of the crown chest is kept out of
 * the atlas and goes to the loose files of `bg`.
 */
import { defineAtlas, definePictures, picture } from '../../tools/art/recipe';
import { creature } from './creatures';
import { dice } from './dice';
import {
  at,
  badge,
  button,
  card,
  chest,
  down,
  entry,
  fill,
  framed,
  INK,
  icon,
  note,
  outlines,
  panel,
  plate,
  type Ramp,
  ramps,
  rect,
  ribbon,
  stamp,
  text,
  tilt,
  tint,
  tip,
  track,
  veil,
  wordBubble,
} from './kit';

/**
 * Gives two pictures for one bar: the empty track under the plain name and the filling under the
 * same name with `$bar` added. Both have the same box, so the filling lies exactly on the track; a
 * change of size has to reach both. The result is a record made to be spread into an atlas:
 * `bars('prograss_crown', 'red')` adds `prograss_crown.png` and `prograss_crown$bar.png`, each 80
 * × 32. The names must differ from call to call, or the later pair replaces the earlier one.
 */
const bars = (name: string, tone: 'yellow' | 'green' | 'red' | 'blue', height = 32) => ({
  [`${name}.png`]: picture(80, height, track(80, height)),
  [`${name}$bar.png`]: picture(80, height, fill(80, height, tone)),
});

// The menu window's functions by id.
const functions: Record<number, [sign: string, ramp: Ramp]> = {
  101: ['book', 'sky'],
  102: ['trophy', 'violet'],
  103: ['handshake', 'green'],
  104: ['swords', 'orange'],
  105: ['mail', 'sky'],
  106: ['gear', 'violet'],
  107: ['map', 'teal'],
  108: ['calendar', 'pink'],
  109: ['check', 'sky'],
  110: ['person', 'teal'],
  111: ['flag', 'red'],
  112: ['star', 'blue'],
  113: ['banner', 'orange'],
  114: ['phone', 'green'],
  115: ['phone', 'sky'],
  117: ['chat', 'pink'],
  118: ['medalStar', 'violet'],
  119: ['plus', 'blue'],
  120: ['addPerson', 'green'],
  121: ['book', 'orange'],
  122: ['gift', 'red'],
};
/**
 * The id goes into the file name as it stands, so 101 becomes `fun_icon_101.png` with the book.
 * Ids may have gaps, as at 116, and an id that is left out simply gets no picture. Two ids may
 * share a sign, as 114 and 115 do, and still get a file each.
 */
const functionIcons = Object.fromEntries(
  Object.entries(functions).map(([id, [sign]]) => [`fun_icon_${id}.png`, picture(48, 48, icon(48, sign))]),
);

/**
 * A round dot in a dark ring. The radius is half the side in both shapes, which turns the squares
 * into circles, and the inset of 3 leaves a ring of that width: 3 + 14 + 3 = 20. The coloured
 * circle has to come second, or the dark one would cover it.
 */
const pageDot = (color: string) => picture(20, 20, tint(INK, rect(0, 0, 20, 20, 10)) + tint(color, rect(3, 3, 14, 14, 7)));

/**
 * Later keys replace earlier ones, so a name written out below must not repeat one that is spread
 * in above. Where Chinese and English need different letter sizes, the entry compares what `say`
 * returns with the English words: `BATTLE` is set at 37, the two Chinese characters at 46. The
 * English words there stand in two places and have to be changed together, or English falls back
 * to the larger size. The grounds and states of the crown and team chests share one box of 340 ×
 * 108, and the numbers of `chest_bg_` follow the states named above them.
 */
export const scene = defineAtlas('scene', {
  ...functionIcons,
  ...bars('prograss_normal', 'yellow'),
  ...bars('prograss_normal_g', 'green'),
  ...bars('prograss_crown', 'red'),
  ...bars('prograss_recharge', 'yellow', 36),
  ...bars('prograss_normal2', 'yellow', 30),
  'prograss_normal2_max.png': picture(80, 30, fill(80, 30, 'blue')),

  // The two ways to battle
  'fight_mode.png': picture(284, 142, (say) =>
    entry(284, 142, {
      tone: 'yellow',
      art:
        at(12, 6, icon(104, 'swords')) +
        tilt(10, 72, -10, dice(54, { kind: 'fire' })) +
        tilt(72, 62, 10, dice(54, { kind: 'ice' })) +
        text(201, 72, say('对战', 'BATTLE', '對戰'), say('对战', 'BATTLE') === 'BATTLE' ? 37 : 46, {
          outline: outlines.yellow,
          color: down('#ffffff', '#ffffff', '#ffe9a0'),
        }) +
        text(201, 102, '1 vs 1', 23, { outline: outlines.yellow }),
    }),
  ),
  'cooperate_mode.png': picture(284, 142, (say) =>
    entry(284, 142, {
      tone: 'blue',
      art:
        at(27, 24, creature(76, 'golem')) +
        tilt(8, 78, -8, dice(50, { kind: 'leaf' })) +
        tilt(80, 71, 8, dice(50, { kind: 'bolt' })) +
        text(210, 50, say('协同', 'TEAM UP', '協同'), say('协同', 'TEAM UP') === 'TEAM UP' ? 28 : 38, { outline: outlines.blue }),
    }),
  ),
  'coordination_mask.png': picture(90, 90, veil(90, 84, 22)),
  'grade_loop_banner.png': picture(400, 84, at(12, 4, ribbon(376, 62, { tone: 'navy' }))),
  'cooperate_video.png': picture(
    136,
    52,
    (say) =>
      button(136, 52) +
      at(8, 3, icon(40, 'film')) +
      text(90, 33, say('次数+', 'More', '次數+'), 22, { outline: outlines.yellow }),
  ),
  'cooperate_video_free.png': picture(
    136,
    52,
    (say) =>
      button(136, 52, { tone: 'green' }) +
      at(8, 3, icon(40, 'energy')) +
      text(90, 33, say('免费', 'Free', '免費'), 24, { outline: outlines.green }),
  ),
  'fight_pvp_bg.png': picture(80, 46, card(80, 46, 'red', { r: 18, thickness: 5 })),

  // Crown and team chests
  'coop_chest_bg.png': picture(
    340,
    108,
    (say) => panel(340, 108) + text(212, 40, say('协同宝箱', 'Team Chest', '協同寶箱'), 26, { outline: outlines.blue }),
  ),
  'coop_chest.png': picture(112, 112, chest(112, { tier: 'silver' })),
  'chest_light.png': picture(60, 112, tint(down('#ffffffcc', '#ffffff99'), 'M30 0H52L30 112H8Z')),
  'crown_get.png': picture(
    340,
    108,
    (say) =>
      panel(340, 108, { tone: 'green' }) +
      at(8, -1, chest(98, { tier: 'gold' })) +
      text(218, 66, say('可领取', 'Ready!', '可領取'), 36, { color: '#a7ffce' }),
  ),
  'crown_close_bg.png': picture(
    340,
    108,
    (say) =>
      panel(340, 108, { tone: 'navy' }) +
      at(22, 11, icon(78, 'lock')) +
      text(216, 65, say('未开放', 'Closed', '未開放'), 32, { color: '#b9c8f4' }),
  ),

  'league_bg.png': picture(60, 60, plate(60, 60, 18)),

  // Chest places: empty, locked, unlocking, ready
  'chest_bg_0.png': picture(60, 64, plate(60, 64, 14)),
  'chest_bg_1.png': picture(60, 64, framed(60, 64, 'blue')),
  'chest_bg_2.png': picture(60, 64, framed(60, 64, 'yellow')),
  'chest_bg_3.png': picture(60, 64, framed(60, 64, 'green')),
  'bg_white.png': picture(60, 63, tint('#1c2658', rect(8, 27, 44, 27, 6), 0.72)),
  'chest_ad.png': picture(52, 40, at(3, -3, icon(46, 'film'))),
  'chest_queue.png': picture(46, 46, badge(46, 'hourglass', { ramp: 'sky' })),
  'chest_unlock.png': picture(44, 44, icon(44, 'lock')),

  // Prizes on the league's road
  'item_bg.png': picture(60, 60, card(60, 60, 'stone', { r: 13 })),
  'item_bg_1.png': picture(60, 60, card(60, 60, 'lime', { r: 13 })),
  'available.png': picture(60, 60, card(60, 60, 'yellow', { r: 13 })),
  'unavailable.png': picture(60, 60, card(60, 60, 'violet', { r: 13 })),
  'reward_arrow.png': picture(30, 22, at(15, 19, tip(ramps.stone[1], 0, 0.8))),
  'reward_arrow_1.png': picture(30, 22, at(15, 19, tip(ramps.lime[1], 0, 0.8))),
  'icon_mask.png': picture(60, 60, veil(60, 60, 13)),
  'icon_get.png': picture(50, 50, icon(50, 'check')),
  'have_get.png': picture(110, 70, (say) => stamp(110, 70, say('已领取', 'CLAIMED', '已領取'), '#3cc46a')),
  'icon_challenge.png': picture(60, 46, note(60, 46, 10)),
  'task_base.png': picture(60, 60, tint('#1f3f80', rect(0, 0, 60, 60, 10)) + tint('#2f5cab', rect(2, 3, 56, 55, 9))),
  'bar_line.jpg': picture(3, 30, tint(INK, rect(0, 0, 3, 30), 0.65)),

  // Bubbles and their tips
  'cup_num_bg.png': picture(50, 50, note(50, 50, 12)),
  'arraw_down.png': picture(34, 26, at(17, 23, tip('#eaf1ff'))),
  'arraw_up.png': picture(34, 26, at(17, 3, tip('#ffffff', 180))),
  'arraw_left.png': picture(26, 34, at(3, 17, tip('#f4f8ff', 90))),
  'cup_count_bg.png': picture(60, 32, plate(60, 32, 12)),
  'tip_bg.png': picture(644, 177, panel(644, 177, { tone: 'navy' })),
  'tip_word.png': picture(
    130,
    52,
    (say) =>
      card(130, 50, 'yellow', { r: 14, thickness: 5 }) + text(65, 33, say('提示', 'Tip'), 27, { outline: outlines.yellow }),
  ),
  'sabog_icon.png': picture(360, 100, (say) =>
    wordBubble(
      360,
      100,
      say('所有骰子的等级都会提高暴击伤害', 'Every dice level adds critical damage', '所有骰子的等級都會提高暴擊傷害'),
    ),
  ),

  // Buttons and marks
  'btn_menu.png': picture(62, 66, button(62, 66, { tone: 'blue' }) + at(13, 10, icon(36, 'menu'))),
  'btnchange.png': picture(58, 56, button(58, 56, { tone: 'green' }) + at(10, 5, icon(38, 'exchange'))),
  'yellow_lock.png': picture(52, 52, icon(52, 'lock')),
  'recharge_selected.png': pageDot('#ffc021'),
  'recharge_unselected.png': pageDot('#7f9be6'),
  'crown_card.png': picture(60, 44, card(60, 44, 'sky', { r: 10, thickness: 4 }) + at(16, 5, icon(28, 'gem'))),
  'month_big_0.png': picture(60, 44, card(60, 44, 'violet', { r: 10, thickness: 4 }) + at(15, 4, icon(30, 'crown'))),
  'month_big_1.png': picture(
    78,
    50,
    at(0, 0, card(58, 42, 'sky', { r: 10, thickness: 4 })) +
      at(16, 6, card(60, 44, 'violet', { r: 10, thickness: 4 }) + at(15, 4, icon(30, 'crown'))),
  ),
});

/** Servers choose the ground of the crown chest by its file. */
export const crownBox = definePictures('bg', {
  'crown_box.png': picture(
    340,
    108,
    (say) =>
      panel(340, 108, { tone: 'yellow' }) +
      text(212, 40, say('皇冠宝箱', 'Crown Chest', '皇冠寶箱'), 26, { outline: outlines.yellow }),
  ),
});
