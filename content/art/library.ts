/*
 * Builds the table of the atlas named 'library', which gives each file name a width, a height and
 * a drawing put together from kit pieces. Families that differ only in tone, ramp or sign are
 * computed first and spread at the top of the table; single pictures follow. Drawings are strings,
 * and in a sum the later term is painted over the earlier one. Pictures with words pass a function
 * instead, which hands `say` its text in simplified Chinese, English and traditional Chinese, in
 * that order.
 */
import {
  at,
  badge,
  button,
  card,
  cell,
  chest,
  down,
  glow,
  INK,
  icon,
  medal,
  note,
  onGrid,
  oval,
  panel,
  paper,
  pip,
  plate,
  qualityRamps,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  ring,
  slab,
  solid,
  star,
  strip,
  type Tone,
  text,
  tint,
  tip,
  tones,
  turn,
  veil,
} from './kit';
import { defineAtlas, picture } from './recipe';

/**
 * Takes the name first, while `icon` takes the size first.
 */
const iconPicture = (name: string, size: number) => picture(size, size, icon(size, name));
/**
 * The picture is 2 pixels higher than it is wide. The sign takes 0.6 of the width with 0.2 left on
 * either side, and sits higher than the middle to make room for the button's thick lower edge. At
 * size 64 it is 38.4 wide and starts at 12.8, 9.6, which leaves 18 below it in a height of 66.
 */
const square = (size: number, tone: Tone, sign: string) =>
  picture(size, size + 2, button(size, size + 2, { tone }) + at(size * 0.2, size * 0.15, icon(size * 0.6, sign)));

// Full buttons are 70 high with ends of 27, small ones 44 with ends of 17.
const buttonTones: Tone[] = ['blue', 'yellow', 'green', 'red'];
/**
 * Each tone yields two pairs, hence flatMap. The height also picks the style inside `button`: 70
 * gives corners of 21 and a thickness of 8, while 44 is below 60 and gives 14 and 5. Both corners
 * fit within the ends of 27 and 17, so a larger radius in the kit would need larger ends too.
 */
const buttons = Object.fromEntries(
  buttonTones.flatMap((tone) => [
    [`button_${tone}.png`, picture(197, 70, button(197, 70, { tone }))],
    [`button_${tone}_small.png`, picture(120, 44, button(120, 44, { tone }))],
  ]),
);

// Places 1 to 3 wear their metal; the number is written on the shield by the row.
const placeRamps: Ramp[] = ['yellow', 'stone', 'orange', 'blue'];
/**
 * The first three rows share their ramps with the medals, but the fourth is slate where the fourth
 * medal is blue. Without `as const` the added name would widen to string, which `card` does not
 * accept as a ramp.
 */
const rankRows = Object.fromEntries(
  [...placeRamps.slice(0, 3), 'slate' as const].map((ramp, i) => [
    `rank_row_${i + 1}.png`,
    picture(80, 104, card(80, 104, ramp, { r: 16 })),
  ]),
);
/**
 * Numbers start at 1, so the order of `placeRamps` decides which file gets which colour. The
 * shapes inside `onGrid` use the grid's units around 0,0 and not the 77 pixels of the picture; `w`
 * is the outline width to use there.
 */
const places = Object.fromEntries(
  placeRamps.map((ramp, i) => [
    `medal_${i + 1}.png`,
    picture(
      77,
      77,
      onGrid(77, (w) => {
        // Ribbon tails for the first three places only. The fourth adds an empty string, which
        // leaves the shield alone.
        const ends =
          i < 3 ? solid('M-30 4L-42 46L-24 38L-12 48L0 10L12 48L24 38L42 46L30 4Z', down(ramps.red[1], ramps.red[2]), w, 2) : '';
        // The tails come first so that the shield covers their upper ends at y 4, while their
        // points at y 48 still show below its radius of 44. The half-clear disc in the ramp's
        // darkest colour gives the number a calmer ground.
        return (
          ends + solid(star(14, 44, 39), down(ramps[ramp][1], ramps[ramp][2]), w, 4) + tint(ramps[ramp][3], oval(0, 1, 28), 0.45)
        );
      }),
    ),
  ]),
);

/**
 * File numbers follow the key order of `qualities` in the kit: 1 is normal, 2 rare, 3 epic and 4
 * legendary. Putting a new quality between them would renumber the files after it.
 */
const qualityDice = Object.fromEntries(
  qualityRamps.map((ramp, i) => [
    `dice_icon_${i + 1}.png`,
    picture(
      64,
      64,
      onGrid(64, (w) => {
        // Two pieces and not three: the first is the centre pip, the second a string that already
        // holds both diagonal pips.
        const pips = [at(0, 0, pip('cream'), 1.3), at(-16, -16, pip('cream'), 1.2) + at(16, 16, pip('cream'), 1.2)];
        // An odd index shows the diagonal pair, an even one adds the centre. Files 1 and 3
        // therefore have three pips and files 2 and 4 have two, so the colour tells the quality
        // and the pip count does not.
        return (
          solid(rect(-38, -38, 76, 76, 20), down(ramps[ramp][1], ramps[ramp][2]), w, 5) + (i % 2 ? pips[1] : pips[0] + pips[1])
        );
      }),
    ),
  ]),
);

// Signs in front of a die's values: attack effect, strength, speed, target, critical hit …
const attributes = ['help', 'flame', 'sword', 'timer', 'target', 'skull', 'star', 'plus'];
/**
 * Numbers start at 0 here, unlike the medals and dice: `attr_icon_0.png` is 'help' and
 * `attr_icon_7.png` is 'plus'. Add new signs at the end of the list to keep the existing file
 * names on their pictures.
 */
const attributeIcons = Object.fromEntries(attributes.map((name, i) => [`attr_icon_${i}.png`, iconPicture(name, 56)]));

/**
 * Takes the colours first and the size second. The fill is 4 pixels shorter than the rim below it,
 * so the rim shows as a lip along the bottom. A pointer added by a caller is painted after the
 * bubble and takes the rim's colour, so that it joins this lip and covers the ink edge.
 */
const bubble = (fill: string, rim: string) => (w: number, h: number) =>
  tint(INK, rect(0, 0, w, h, 20)) + tint(rim, rect(3, 3, w - 6, h - 6, 17)) + tint(fill, rect(3, 3, w - 6, h - 10, 17));

/** The card of a task that stands out from the others. */
const rimmed = (tone: 'green' | 'yellow') =>
  picture(96, 118, slab(96, 118, tones[tone], 18, 6) + tint(down(tones.navy[1], tones.navy[2]), rect(8, 9, 80, 95, 11)));

/**
 * Keys must stay unique, since a later one silently replaces a spread one. `item_bg.png` is a
 * normal cell without its single pip: the pattern cuts the last group from the markup, so it
 * relies on `cell` drawing pips last and on the exact text that `tint` and `oval` write. If it
 * stops matching, `replace` changes nothing and the pip returns without an error. In
 * `title_festive.png` the ribbon is scaled by 1.4, so 408 becomes about 571 and fits 600 with 14
 * at either side. `tutor_point.png` shifts its icon by half of 84 before turning, so it turns
 * around its middle.
 */
export const library = defineAtlas('library', {
  ...buttons,
  ...places,
  ...rankRows,
  ...qualityDice,
  ...attributeIcons,
  'button_green_s.png': picture(136, 54, button(136, 54, { tone: 'green' })),
  'btnclose.png': picture(58, 60, button(58, 60, { tone: 'red' }) + at(13, 10, icon(32, 'close'))),
  'btn_help.png': picture(50, 52, button(50, 52, { tone: 'blue' }) + at(8, 5, icon(34, 'help'))),
  'btnrecord.png': square(64, 'blue', 'camera'),
  'btnstoprecord.png': square(64, 'red', 'stop'),
  'menu_fun_btn.png': picture(60, 60, button(60, 60, { tone: 'blue' })),
  'tabbutton.png': picture(120, 60, button(120, 60, { tone: 'blue' })),
  'tab_blue.png': picture(90, 60, button(90, 60, { tone: 'blue' })),

  // Frames
  'panelbg_b.png': picture(100, 110, panel(100, 110)),
  'panelbg_r.png': picture(100, 110, panel(100, 110, { tone: 'red' })),
  'title_bg.png': picture(420, 74, at(10, 2, ribbon(400, 56, { tone: 'yellow' }))),
  'title_festive.png': picture(600, 108, at(14, 4, ribbon(408, 60, { tone: 'yellow' }), 1.4)),
  'centerbg.png': picture(80, 80, paper(80, 80)),
  'centerbg2.png': picture(60, 60, strip(60, 60, '#2a5199', { r: 10 }) + strip(60, 58, '#2f5cab', { r: 10 })),
  'grid_bg_1.png': picture(60, 60, strip(60, 60, '#1f3f80', { r: 10 }) + at(2, 3, strip(56, 55, '#4576c9', { r: 9 }))),
  'rounded_rectangle.png': picture(60, 60, strip(60, 60, '#1d3975', { r: 10 }) + strip(60, 57, '#2b54a6', { r: 10 })),
  'task_open.png': picture(96, 118, slab(96, 118, tones.navy, 18, 6)),
  'task_ready.png': rimmed('green'),
  'task_grand.png': rimmed('yellow'),
  'task_quiet.png': picture(96, 118, strip(96, 116, '#1d3975', { r: 18, opacity: 0.6 })),
  'task_cover.png': picture(96, 118, veil(96, 118, 18)),
  'lock_band.png': picture(316, 56, card(316, 56, 'red', { r: 18, thickness: 5 })),
  'discount_badge.png': picture(62, 62, card(62, 62, 'red', { r: 16, thickness: 5 })),
  'points_badge.png': picture(64, 64, slab(64, 64, tones.blue, 30, 5)),
  'jiemian8.png': picture(60, 52, strip(60, 52, '#1d3975', { r: 10, opacity: 0.75 })),
  'statistics_bg.png': picture(60, 50, strip(60, 50, '#1d3975', { r: 8, opacity: 0.45 })),
  'battlebg.png': picture(48, 48, badge(48, 'swords', { ramp: 'yellow' })),
  'item_bg.png': picture(84, 84, cell(84).replace(/<g fill="[^"]*" fill-opacity="1"><ellipse[^>]*\/><\/g>$/, '')),
  'item_bg_1.png': picture(84, 84, card(84, 84, 'lime', { r: 14 }) + tint(down('#c9f587', '#6ddb5c'), rect(8, 9, 68, 62, 9))),
  'reward_bg.png': picture(84, 84, card(84, 84, 'yellow', { r: 14 }) + tint(down('#fff3a8', '#ffd23f'), rect(8, 9, 68, 62, 9))),
  'reward_can_get.png': picture(96, 96, card(96, 96, 'yellow') + tint(down('#fff3a8', '#ffd23f'), rect(9, 10, 78, 72, 10))),
  'reward_haveget_bg.png': picture(96, 96, card(96, 96, 'stone') + tint(down('#aab8d6', '#8696bb'), rect(9, 10, 78, 72, 10))),
  'month_card_bg.png': picture(80, 80, card(80, 80, 'violet') + tint('#6f47d6', rect(8, 9, 64, 58, 10), 0.5)),
  'info_griry_bg.png': picture(60, 40, plate(60, 40, 14)),
  'announce_bg.png': picture(90, 46, tint(down('#2b2f5ecc', '#2b2f5e99'), rect(0, 0, 90, 46, 14))),
  'scroll_tip_bg.png': picture(
    620,
    64,
    tint(INK, rect(60, 0, 500, 64, 32), 0.86) + tint('#7f9be6', rect(92, 4, 436, 2.5, 1), 0.5),
  ),
  'substrate.png': picture(560, 70, plate(560, 70, 24)),
  'converbg.png': picture(80, 80, bubble('#ffffff', '#c8d6f2')(80, 80)),
  'good_gift_bg.png': picture(140, 160, card(140, 160, 'sky') + tint('#eafaff', rect(9, 10, 122, 110, 10), 0.6)),
  'grade_title_bg.png': picture(320, 44, plate(320, 44, 14)),
  'grade_yellow.png': picture(167, 211, card(167, 211, 'yellow') + tint('#fff6c4', rect(10, 46, 147, 112, 12), 0.7)),
  'input_bg.png': picture(60, 60, note(60, 60)),
  'activity_selected_bg.png': picture(40, 40, note(40, 40, 11)),
  'selected_bg.png': picture(120, 120, ring(120, 120, ramps.yellow[2], 16, 7)),
  'photo_mask.png': picture(101, 101, veil(101, 101, 14)),
  'task_zt_0.png': picture(170, 40, plate(170, 40, 14)),
  'task_zt_1.png': picture(
    170,
    40,
    `${plate(170, 40, 14)}<g fill="none" stroke="#a7ffce" stroke-width="3">${rect(2, 2, 166, 35, 13)}</g>`,
  ),
  'item_pao.png': picture(96, 120, bubble('#eaf6ff', '#9fcdf5')(96, 96) + at(48, 116, tip('#9fcdf5'))),

  // Money, keys and prizes
  'icon_gold.png': iconPicture('coin', 56),
  'icon_diamond.png': iconPicture('gem', 56),
  'icon_video.png': iconPicture('film', 56),
  'icon_video_1.png': iconPicture('video', 56),
  'icon_key.png': iconPicture('key', 52),
  'icon_cup.png': iconPicture('trophy', 64),
  'icon_crown.png': iconPicture('crown', 92),
  'glory_icon.png': picture(96, 96, at(0, 0, medal(96, { ramp: 'yellow', pips: 5 }))),
  'box_token_0.png': picture(70, 70, badge(70, 'crown', { ramp: 'orange' })),
  'box_token_1.png': picture(70, 70, badge(70, 'crown', { ramp: 'violet' })),
  'league_buy_12000.png': picture(
    320,
    180,
    at(70, 0, glow(180, '#ffe566') + rays(180, '#fff6b8', 14, 0.9)) + at(85, 10, chest(150, { tier: 'gold', open: true })),
  ),

  // Signs
  'lock.png': iconPicture('lock', 44),
  'check.png': square(34, 'blue', 'info'),
  'clock.png': iconPicture('timer', 40),
  'funnel.png': iconPicture('hourglass', 64),
  'wifi.png': iconPicture('wifi', 110),
  'zan.png': iconPicture('like', 46),
  'comment_icon.png': square(54, 'blue', 'chat'),
  'del_icon.png': iconPicture('bin', 36),
  'handshake.png': iconPicture('handshake', 40),
  'chatarrow.png': picture(36, 30, at(18, 26, solid('M-15-21H15L0 0Z', ramps.yellow[2], 2.5, 2))),
  'photo_blank.png': picture(101, 101, cell(101) + at(20, 14, icon(61, 'help'))),
  'statistics_win_01.png': picture(
    104,
    50,
    (say) => ribbon(104, 38, { tone: 'yellow' }) + text(52, 27, say('胜利', 'WIN', '勝利'), 22, { outline: '#935f05' }),
  ),
  'statistics_win_02.png': picture(
    104,
    50,
    (say) => ribbon(104, 38, { tone: 'navy' }) + text(52, 27, say('失败', 'LOSS', '失敗'), 22),
  ),

  // Mentors, privileges and other marks with words
  'collaborative_privilege.png': picture(44, 44, badge(44, 'friends', { ramp: 'yellow' })),
  'primary.bg.png': picture(
    110,
    36,
    (say) => card(110, 36, 'sky', { r: 12, thickness: 4 }) + text(55, 24, say('初级导师', 'Mentor', '初級導師'), 19),
  ),
  'senior_bg.png': picture(
    110,
    36,
    (say) => card(110, 36, 'orange', { r: 12, thickness: 4 }) + text(55, 24, say('高级导师', 'Master', '高級導師'), 19),
  ),
  'open_privilege.png': picture(
    300,
    84,
    (say) =>
      button(300, 84) +
      at(14, 8, icon(58, 'crown')) +
      text(180, 50, say('开通特权', 'Get privilege', '開通特權'), 30, { outline: '#935f05' }),
  ),
  'privilege.png': picture(
    300,
    84,
    (say) =>
      button(300, 84, { tone: 'green' }) +
      at(14, 8, icon(58, 'crown')) +
      text(180, 50, say('特权已开通', 'Privileged', '特權已開通'), 30, { outline: '#29837c' }),
  ),
  'pvp_bubble1.png': picture(
    190,
    70,
    (say) =>
      bubble('#fffdf2', '#ffd873')(190, 54) +
      at(95, 68, tip('#ffd873')) +
      text(95, 34, say('对战赢大奖', 'Win prizes!', '對戰贏大獎'), 22, { color: '#b05a12', outline: 'none' }),
  ),
  'pvp_bubble2.png': picture(
    190,
    70,
    (say) =>
      bubble('#f2fbff', '#9fdcff')(190, 54) +
      at(95, 68, tip('#9fdcff')) +
      text(95, 34, say('限时挑战', 'For a short time', '限時挑戰'), 22, { color: '#1b70c0', outline: 'none' }),
  ),

  // The tutorial's finger and the arrow between two dice
  'tutor_point.png': picture(86, 96, at(34, 42, turn(-28, at(-42, -42, icon(84, 'hand'))))),
  'tutor_arrow.png': picture(44, 70, solid('M22 3L41 27H30V67H14V27H3Z', down(ramps.yellow[1], ramps.yellow[2]), 3, 2)),
});
