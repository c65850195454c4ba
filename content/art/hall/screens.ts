// Atlases of small windows: loading, agreements, settings, results, rooms, records, the tile game.

import type { Text } from '../../tables/text';
import {
  at,
  badge,
  button,
  card,
  down,
  entry,
  fill,
  framed,
  glow,
  INK,
  icon,
  note,
  onGrid,
  outlines,
  oval,
  panel,
  paper,
  plate,
  qualityRamps,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  solid,
  text,
  tint,
  turn,
} from '../kit';
import { defineAtlas, picture } from '../recipe';

/** A square side button of the first screen: a sign with its words below. */
const doorSign = (sign: string, ramp: Ramp, words: Text) =>
  picture(
    76,
    84,
    (say) =>
      card(76, 78, ramp, { r: 16 }) +
      at(20, 6, icon(36, sign)) +
      text(38, 60, say(...words), say(...words).length > 5 ? 13 : 17, { width: 2.6 }),
  );

/**
 * The trough of the bar is set in by 3 and its filling by 4, so a line of 1 stays visible around
 * the filling when one lies on the other. The door signs shrink their words by length: "Privacy"
 * has 7 characters and gets size 13, while "Terms" with 5 and the four Chinese characters get 17.
 */
export const loading = defineAtlas('loading', {
  'loadingbarbg.png': picture(60, 36, tint(INK, rect(0, 0, 60, 36, 10)) + tint('#39437d', rect(3, 3, 54, 30, 8))),
  'loadingbar.png': picture(
    60,
    36,
    tint(down('#ffe566', '#ffa913'), rect(4, 4, 52, 28, 7)) + tint('#ffffff', rect(10, 7, 40, 5, 2), 0.55),
  ),
  'btnage.png': picture(
    76,
    92,
    (say) =>
      card(76, 90, 'green', { r: 16 }) +
      text(38, 46, '12+', 33, { outline: outlines.green }) +
      text(38, 70, say('适龄提示', 'Ages', '適齡提示'), 15, { width: 2.4 }),
  ),
  'btnPolicy.png': doorSign('book', 'sky', ['用户协议', 'Terms', '用戶協議']),
  'btnPrivacy.png': doorSign('shield', 'violet', ['隐私政策', 'Privacy', '隱私政策']),
  'btnEnter.png': picture(330, 110, (say) =>
    entry(330, 110, { art: text(165, 66, say('进入游戏', 'PLAY', '進入遊戲'), 46, { outline: outlines.yellow }) }),
  ),
});

/**
 * The title ribbon is 560 wide in a picture of 580, which leaves 10 free at each end.
 */
export const protocol = defineAtlas('protocol', {
  'button_blue.png': picture(80, 60, button(80, 60, { tone: 'blue' })),
  'button_yellow.png': picture(80, 60, button(80, 60)),
  'kuang_bg.png': picture(100, 110, panel(100, 110)),
  'centerbg.png': picture(100, 100, paper(100, 100)),
  'title_bg.png': picture(580, 74, at(10, 2, ribbon(560, 56, { tone: 'yellow' }))),
  'phonebg.png': picture(60, 60, note(60, 60, 16)),
  'phone.png': picture(66, 66, icon(66, 'phone')),
});

/**
 * Both pills have a radius of half their height, 25 and 22, which makes their ends round. The
 * handle sits at 95 when on and at 25 when off, equally far from the two ends of the 120 wide
 * switch.
 */
const knob = (on: boolean) =>
  tint(INK, rect(0, 0, 120, 50, 25)) +
  tint(on ? down('#37bd6b', '#84e58f') : down('#4f5c87', '#8696bb'), rect(3, 3, 114, 44, 22)) +
  at(on ? 95 : 25, 25, solid(oval(0, 0, 17), down('#ffffff', '#dfe8fb'), 3, 3));
/**
 * Both states come from the same function and have the same size, so only the handle and the
 * colour change when one replaces the other.
 */
export const install = defineAtlas('install', {
  'music_open.png': picture(120, 50, knob(true)),
  'music_shut.png': picture(120, 50, knob(false)),
});

/**
 * The pale field of the reward card is 9 from both sides and ends at 94 of 132, leaving a strip of
 * the card's own colour below it.
 */
export const banding = defineAtlas('banding', {
  'input_bg.png': picture(60, 64, note(60, 64)),
  'reward_bg.png': picture(124, 132, card(124, 132, 'sky') + tint('#eafaff', rect(9, 10, 106, 84, 10), 0.55)),
});

/**
 * The signs are centred across, 16 + 42 + 16 = 74 and 13 + 32 + 13 = 58, but sit above the middle
 * of the height, with 7 above and 17 below on the first.
 */
export const report = defineAtlas('report', {
  'btnback.png': picture(74, 66, button(74, 66, { tone: 'blue' }) + at(16, 7, icon(42, 'back'))),
  'fh.png': picture(58, 60, button(58, 60, { tone: 'red' }) + at(13, 10, icon(32, 'close'))),
});

/**
 * The normal and get versions match in size, so one can take the other's place. In the note, both
 * lines are anchored at their start at x 116, clear of the star that ends at 96, so they line up
 * on the left in every language.
 */
export const user = defineAtlas('user', {
  'normal_bg.png': picture(
    80,
    80,
    tint('#1d3975', rect(0, 0, 80, 80, 18)) + tint(down('#4c82d4', '#3465b8'), rect(3, 3, 74, 71, 16)),
  ),
  'get_bg.png': picture(80, 80, card(80, 80, 'yellow', { r: 18 })),
  'normal_icon.png': picture(104, 80, card(104, 80, 'sky', { r: 18 })),
  'get_icon.png': picture(104, 80, card(104, 80, 'orange', { r: 18 })),
  'jiemian2.png': picture(
    430,
    150,
    (say) =>
      note(430, 140, 18) +
      at(20, 28, icon(76, 'star')) +
      text(116, 62, say('赢得排位赛获得经验', 'Ranked wins fill this bar.', '贏得排位賽獲得經驗'), 25, {
        color: '#37444c',
        outline: 'none',
        anchor: 'start',
      }) +
      text(116, 100, say('每升一级都有奖励', 'Every level has a prize.', '每升一級都有獎勵'), 25, {
        color: '#37444c',
        outline: 'none',
        anchor: 'start',
      }),
  ),
});

export const battlerank = defineAtlas('battlerank', {
  'rank_bg.png': picture(60, 60, framed(60, 60, 'blue')),
});

/**
 * Sides and their colours, read by two atlases. A side added here gets a crown in both the combat
 * and the result pictures, under the same file name but in different sizes.
 */
const crowns: Record<string, Ramp> = { self: 'sky', oppo: 'red' };
/**
 * Written around 0, 0. The three balls in the crown function are placed by hand just above these
 * tips, at -44, 0 and 44, so moving a tip means moving its ball.
 */
const crownShape = 'M-36 30L-44-22L-20-4L0-36L20-4L44-22L36 30Z';
/**
 * The shape is drawn once in fixed coordinates and fitted to the wanted size by onGrid, which also
 * supplies the line width w. The balls come second so that they cover the tips.
 */
const crown = (size: number, light: string, base: string) =>
  onGrid(
    size,
    (w) =>
      solid(crownShape, down(light, base), w, 4) + solid(oval(-44, -24, 5) + oval(0, -39, 6) + oval(44, -24, 5), light, w, 1),
  );
/**
 * Makes square pictures, with the ramp's entry 1 as the light colour and entry 2 as the base. The
 * result window needs a lower picture and therefore builds its crowns itself.
 */
const sideCrowns = (size: number) =>
  Object.fromEntries(
    Object.entries(crowns).map(([side, ramp]) => [
      `crown_${side}.png`,
      picture(size, size, crown(size, ramps[ramp][1], ramps[ramp][2])),
    ]),
  );

const modeMark = (sign: string, ramp: Ramp) => picture(48, 48, badge(48, sign, { ramp }));
export const combat = defineAtlas('combat', {
  ...sideCrowns(44),
  'arena.png': modeMark('trophy', 'orange'),
  'ban_select.png': modeMark('lock', 'violet'),
  'chicken.png': modeMark('crown', 'red'),
  'firepower.png': modeMark('bomb', 'red'),
  'mirror.png': modeMark('exchange', 'sky'),
  'quanquan.png': modeMark('refresh', 'green'),
  'yule.png': modeMark('note', 'pink'),
  'box.png': picture(42, 42, button(42, 42, { tone: 'red' }) + at(8, 4, icon(27, 'alert'))),
  'report_btn.png': picture(44, 44, note(44, 44, 12)),
  'strip_won.png': picture(60, 56, card(60, 56, 'green', { thickness: 4 })),
  'strip_lost.png': picture(60, 56, card(60, 56, 'red', { thickness: 4 })),
  'strip_together.png': picture(60, 56, card(60, 56, 'violet', { thickness: 4 })),
  'crown_buttom.png': picture(70, 70, tint('#1d3975', rect(0, 0, 70, 70, 18)) + tint('#3465b8', rect(3, 3, 64, 61, 16))),
  'crown_score_bg.png': picture(50, 30, plate(50, 30, 10)),
});

/**
 * The crowns are drawn at 86 on a picture only 80 high and moved up by 2, so rows 2 to 82 of the
 * drawing are kept. The empty crown uses the same numbers in grey and lies exactly where a
 * coloured one would. Behind the winner's ribbon, glow and rays are 170 wide from 115, which
 * centres them on 200, the middle of the picture.
 */
export const pvpresult = defineAtlas('pvpresult', {
  ...Object.fromEntries(
    Object.entries(crowns).map(([side, ramp]) => [
      `crown_${side}.png`,
      picture(86, 80, at(0, -2, crown(86, ramps[ramp][1], ramps[ramp][2]))),
    ]),
  ),
  'crown_empty.png': picture(86, 80, at(0, -2, crown(86, '#56618f', '#39437d'))),
  'blue_bg.png': picture(600, 70, card(600, 70, 'blue', { r: 20 }) + tint('#1d3975', rect(10, 10, 580, 46, 12), 0.45)),
  'red_bg.png': picture(600, 70, card(600, 70, 'red', { r: 20 }) + tint('#7a2247', rect(10, 10, 580, 46, 12), 0.45)),
  'win_icon.png': picture(
    400,
    170,
    (say) =>
      at(115, 0, glow(170, '#ffe566')) +
      at(115, 0, rays(170, '#fff6b8', 14, 0.9)) +
      at(14, 90, ribbon(372, 62, { tone: 'yellow' })) +
      text(200, 136, say('胜利', 'WINNER', '勝利'), 46, { outline: outlines.yellow }),
  ),
  'btn_ad_win.png': picture(
    250,
    70,
    button(250, 70, { tone: 'green' }) + at(16, 6, icon(50, 'film')) + at(74, 10, icon(44, 'gift')),
  ),
  'btn_ad_lose.png': picture(250, 70, button(250, 70) + at(16, 6, icon(50, 'film')) + at(74, 10, icon(44, 'trophy'))),
  'recommendbg.png': picture(570, 113, panel(570, 113, { tone: 'navy' })),
});

/**
 * The path points down, with its tip at 0, 24, so 0 degrees is a down arrow and 180 an up arrow.
 * The shading lies inside the turn and goes round with the shape.
 */
const foldArrow = (ramp: Ramp, degrees: number) =>
  picture(
    44,
    44,
    onGrid(44, (w) => turn(degrees, solid('M-40-18L-24-34L0-10L24-34L40-18L0 24Z', down('#ffffff', ramps[ramp][1]), w, 3))),
  );
// Combo skills by quality.
const combos = Object.fromEntries(
  qualityRamps.flatMap((ramp, i) => {
    // File names count from 1 while the list counts from 0. The order of qualityRamps therefore
    // decides which colour each quality gets.
    const quality = i + 1;
    // Five pairs of name and picture for each quality. The flatMap call removes just the outer
    // list, leaving the pairs that Object.fromEntries needs.
    return [
      [`combo_title_${quality}.png`, picture(100, 84, card(100, 84, ramp, { r: 20 }))],
      [
        `combo_bg_${quality}.png`,
        picture(100, 100, tint(ramps[ramp][3], rect(0, 0, 100, 100, 22)) + tint('#2f5cab', rect(4, 4, 92, 90, 18))),
      ],
      [`combo_name_bg_${quality}.png`, picture(190, 46, card(190, 46, ramp, { r: 16, thickness: 4 }))],
      [`arrow_${quality}_0.png`, foldArrow(ramp, 180)],
      [`arrow_${quality}_1.png`, foldArrow(ramp, 0)],
    ];
  }),
);
export const comboskill = defineAtlas('comboskill', {
  ...combos,
  'combo_line.png': picture(500, 6, tint('#ffffff', 'M0 3L250 0L500 3L250 6Z', 0.5)),
  'combo_skill_bg.png': picture(100, 100, tint('#1d3975', rect(0, 0, 100, 100, 18), 0.55)),
  'levelbg.png': picture(60, 34, plate(60, 34)),
});

/**
 * The position gives the number in the file name, so the red heart is icon_1.png and the violet
 * moon icon_5.png. Reordering the list changes what each number shows. Colour and sign both differ
 * from gem to gem.
 */
const gems: [ramp: Ramp, sign: string][] = [
  ['red', 'heart'],
  ['sky', 'drop'],
  ['yellow', 'star'],
  ['green', 'leaf'],
  ['violet', 'moon'],
];
/**
 * All layers are centred across the 83 wide tile: 3 + 77 + 3 for the card, 14 + 55 + 14 for the
 * darker field and 18 + 47 + 18 for the sign.
 */
const tiles = Object.fromEntries(
  gems.map(([ramp, sign], i) => [
    `icon_${i + 1}.png`,
    picture(
      83,
      83,
      at(3, 2, card(77, 79, ramp, { r: 18 })) + tint(ramps[ramp][3], rect(14, 14, 55, 50, 12), 0.4) + at(18, 15, icon(47, sign)),
    ),
  ]),
);
/**
 * The selection frame has the size of a tile, 83 by 83, and its white filling is only 0.3 opaque,
 * so the gem below stays visible. Its stroke of 5 reaches 2.5 beyond the rectangle, which starts
 * at 5 and so keeps the line inside the picture.
 */
export const stargame = defineAtlas('stargame', {
  ...tiles,
  'bar.png': picture(374, 30, fill(374, 30, 'yellow')),
  'btnrestart.png': picture(76, 78, button(76, 78, { tone: 'blue' }) + at(14, 8, icon(48, 'refresh'))),
  'gamebg.png': picture(120, 120, tint('#1b2a66', rect(0, 0, 120, 120, 26), 0.9) + tint('#2c4694', rect(5, 5, 110, 108, 22))),
  'rewardbg.png': picture(90, 90, panel(90, 90, { tone: 'navy' })),
  'selectsp.png': picture(
    83,
    83,
    `<g fill="#ffffff" fill-opacity=".3" stroke="#ffffff" stroke-width="5">${rect(5, 5, 73, 72, 18)}</g>`,
  ),
  'missioncomplete.png': picture(
    520,
    220,
    (say) =>
      at(150, 0, glow(220, '#ffe566') + rays(220, '#fff6b8', 14, 0.9)) +
      at(20, 70, ribbon(480, 80, { tone: 'yellow' })) +
      text(260, 129, say('过关成功', 'LEVEL CLEAR', '過關成功'), 52, { outline: outlines.yellow }),
  ),
});
