/*
 * Draws the small pictures of the hall, such as progress bars, battle buttons, chests, prize
 * plates and bubbles, and gathers them into one atlas, with the ground of the crown chest as a
 * picture apart. Small helpers return pictures or whole groups of named pictures, which are spread
 * into the atlas next to the single entries. The keys are the file names, so two entries with the
 * same key would leave only the later one. Pictures with words are functions of say, which gets
 * the simplified Chinese, English and traditional Chinese wording in that order.
 */
import { creature } from '../creatures/creatures';
import { dice } from '../dice/dice';
import {
  at,
  badge,
  button,
  card,
  chest,
  down,
  entry,
  fill,
  fittedSize,
  framed,
  INK,
  icon,
  note,
  outlines,
  panel,
  plate,
  ramps,
  rect,
  stamp,
  text,
  tilt,
  tint,
  tip,
  track,
  veil,
  wordBubble,
} from '../kit';
import { defineAtlas, definePictures, picture } from '../recipe';

/**
 * Gives two entries of equal size, the empty track and its filling, so the filling can lie exactly
 * over the track. The name "prograss_crown" yields prograss_crown.png and prograss_crown$bar.png.
 * A height that is passed in applies to both.
 */
const bars = (name: string, tone: 'yellow' | 'green' | 'red' | 'blue', height = 32) => ({
  [`${name}.png`]: picture(80, height, track(80, height)),
  [`${name}$bar.png`]: picture(80, height, fill(80, height, tone)),
});

// The menu window's functions by id.
const functions: Record<number, string> = {
  101: 'speaker',
  102: 'trophy',
  104: 'swords',
  105: 'mail',
  106: 'gear',
  107: 'map',
  108: 'calendar',
  109: 'check',
  110: 'person',
  114: 'star',
  115: 'phone',
  117: 'chat',
  119: 'plus',
  121: 'book',
  122: 'gift',
};
/**
 * The id goes into the file name, so 101 becomes fun_icon_101.png with the speaker sign. A
 * function that is missing from the table gets no picture, and a new one needs just its line
 * there.
 */
const functionIcons = Object.fromEntries(
  Object.entries(functions).map(([id, sign]) => [`fun_icon_${id}.png`, picture(68, 68, icon(68, sign))]),
);

/**
 * A corner radius of half the side turns both squares into circles. The inner one is 14 wide and
 * set in by 3, leaving a dark rim of 3 all round. The selected and unselected dots differ only in
 * colour, so swapping them moves nothing.
 */
const pageDot = (color: string) => picture(20, 20, tint(INK, rect(0, 0, 20, 20, 10)) + tint(color, rect(3, 3, 14, 14, 7)));

/**
 * Pictures that show states of one thing keep one size, so that they can replace each other in
 * place: the framed chest places are all 60 by 64, and the grounds of the crown and team chests
 * all 340 by 108. The double card month_big_1.png puts its violet card 16 to the right and 6 down,
 * which ends at 76 of 78 across and exactly at 50, the full height. A larger card or offset there
 * needs a larger picture.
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
  'fight_mode.png': picture(284, 142, entry(284, 142, { tone: 'yellow' })),
  'fight_mode_art.png': picture(
    150,
    150,
    at(14, 0, icon(120, 'swords')) + tilt(10, 84, -10, dice(58, { kind: 'fire' })) + tilt(76, 74, 10, dice(58, { kind: 'ice' })),
  ),
  'cooperate_mode.png': picture(284, 142, entry(284, 142, { tone: 'blue' })),
  'coordination_mask.png': picture(60, 60, veil(60, 60, 24)),
  'grade_loop_banner.png': picture(272, 40, veil(272, 40, 20)),
  'cooperate_mode_art.png': picture(
    150,
    150,
    at(27, 26, creature(88, 'golem')) + tilt(6, 90, -8, dice(54, { kind: 'leaf' })) + tilt(82, 82, 8, dice(54, { kind: 'bolt' })),
  ),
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
  'fight_pvp_bg.png': picture(80, 38, card(80, 38, 'red', { r: 16, thickness: 4 })),

  // Crown and team chests
  'coop_chest_bg.png': picture(
    340,
    108,
    (say) => panel(340, 108) + text(212, 40, say('合作宝箱', 'Co-op Chest', '合作寶箱'), 26, { outline: outlines.blue }),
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
  'chest_none.png': picture(84, 84, `<g opacity=".22">${chest(84, { tier: 'silver' })}</g>`),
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
  // Hangs below its button, so its tail points up.
  'sabog_icon.png': picture(360, 80, (say) => {
    const line = say('所有骰子的等级都会提高暴击伤害', 'Each die level adds to it', '所有骰子的等級都會提高暴擊傷害');
    // The matrix turns y into 80 - y, which mirrors the bubble top to bottom within its own
    // height, so 0 goes to 80 and 80 to 0. The last number must follow the height if that changes.
    // The bubble gets an empty text, since words inside the group would be mirrored too.
    const bubble = `<g transform="matrix(1 0 0 -1 0 80)">${wordBubble(360, 80, '')}</g>`;
    // The words are added outside the mirrored group and so stay upright.
    return bubble + text(180, 55, line, fittedSize(line, 330, 22), { color: '#37444c', outline: 'none' });
  }),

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

/** The ground of the crown chest. The server sends the name of this file. */
export const crownBox = definePictures('bg', {
  'crown_box.png': picture(
    340,
    108,
    (say) =>
      panel(340, 108, { tone: 'yellow' }) +
      text(212, 40, say('皇冠宝箱', 'Crown Chest', '皇冠寶箱'), 26, { outline: outlines.yellow }),
  ),
});
