/*
 * Draws the small pictures of the battle screen, such as buttons, hearts, speech bubbles, progress
 * bars and the reel of bosses, and gathers them in one atlas. Short helpers build the shapes that
 * recur with other colours or sizes, and two tables of ready pictures are spread into the atlas
 * beside the single entries. The key of an entry is the picture's name, and the first two
 * arguments of picture are its width and height. Everything is built when the module loads, so
 * helpers and tables have to stand above the atlas that uses them.
 */
import { dice } from '../dice/dice';
import { sign } from '../effects/shapes';
import {
  at,
  button,
  clip,
  down,
  emblems,
  fill,
  glow,
  INK,
  icon,
  line,
  medal,
  mirror,
  note,
  onGrid,
  oval,
  panel,
  plate,
  type Ramp,
  ramps,
  rect,
  ribbon,
  solid,
  star,
  text,
  tint,
  tip,
  track,
  turn,
  veil,
} from '../kit';
import { defineAtlas, picture } from '../recipe';

/**
 * Centres the icon across the full width but within a height that is 8 less, so it sits 4 above
 * the true middle and leaves room for the button's lower edge. At 50 by 48 with an icon of 30 it
 * lands at x 10 and y 5.
 */
const control = (w: number, h: number, tone: 'red' | 'blue' | 'yellow' | 'navy' | 'green', name: string, size = 46) =>
  picture(w, h, button(w, h, { tone }) + at((w - size) / 2, (h - 8 - size) / 2, icon(size, name)));

/**
 * The position is the number in the picture's name, so reordering gives the existing emblems other
 * colours.
 */
const leagueRamps: Ramp[] = ['sky', 'violet', 'orange', 'red'];
/**
 * Pips grow with the index: rank_0.png is sky with three, rank_3.png is red with six.
 */
const emblemsOfModes = Object.fromEntries(
  leagueRamps.map((ramp, i) => [`rank_${i}.png`, picture(116, 104, at(8, 2, medal(100, { ramp, pips: i + 3 })))]),
);

/**
 * The full and the empty heart share outline and size, so one can replace the other without a
 * jump. Only the fill and the strength of the gleam differ; fillColour may be a gradient from
 * down, as both callers pass.
 */
const heart = (fillColour: string, shine: number) =>
  picture(
    33,
    33,
    onGrid(33, (w) => solid(emblems.heart, fillColour, w, 4) + line('M-32-18C-32-26-26-30-20-30', '#ffffff', 6, shine)),
  );

/**
 * The pupils sit 2 nearer the middle and 2 lower than the whites, which gives the face its look.
 * The features are the same for both sides, so the ramp alone tells them apart: lime for self, red
 * for the opponent and for bosses.
 */
const face = (ramp: Ramp, size: number) =>
  onGrid(
    size,
    (w) =>
      solid(oval(0, 0, 42), down(ramps[ramp][1], ramps[ramp][2]), w, 4) +
      tint('#ffffff', oval(-14, -6, 10) + oval(14, -6, 10)) +
      tint(INK, oval(-12, -4, 5) + oval(12, -4, 5)),
  );

// The reel of bosses: a machine's front, its drum behind the cells, light above them and glass.
const reelWidth = 640;
/**
 * The drum in boss_bg.png and the glass in boss_mask.png use the same window, 600 by 170 at 20, 40
 * with corners of 14. Change them together, or the glass no longer covers the drum. The clip
 * matters because the slanted gleam starts at x 0, left of the window. The mask is dark above and
 * below and clear in the middle, so the cells seem to curve away.
 */
const reel = {
  'boss_bg.png': picture(
    reelWidth,
    250,
    panel(reelWidth, 250, { tone: 'red' }) + tint(down('#2a1f4e', '#5a3c8a', '#2a1f4e'), rect(20, 40, reelWidth - 40, 170, 14)),
  ),
  'boss_select.png': picture(176, 196, tint(down('#ffe56600', '#ffe566aa', '#ffe56600'), rect(0, 0, 176, 196, 20))),
  'boss_select_top.png': picture(
    176,
    214,
    at(88, 8, solid('M-20 0H20L0 24Z', down('#fff08a', '#ffa913'), 3, 2)) +
      at(88, 206, solid('M-20 0H20L0-24Z', down('#fff08a', '#ffa913'), 3, 2)) +
      `<g fill="none" stroke="${INK}" stroke-width="11">${rect(8, 30, 160, 154, 18)}</g><g fill="none" stroke="#ffc021" stroke-width="5">${rect(8, 30, 160, 154, 18)}</g>`,
  ),
  'boss_mask.png': picture(
    reelWidth,
    250,
    clip(
      rect(20, 40, reelWidth - 40, 170, 14),
      tint(down('#1a123ccc', '#1a123c00', '#1a123c00', '#1a123ccc'), rect(20, 40, reelWidth - 40, 170)) +
        tint('#ffffff', `M60 40H180L120 210H0Z`, 0.07),
    ),
  ),
};

/**
 * A track and its $bar picture have equal sizes, so the fill lies exactly over its groove.
 * Downward and upward arrows mirror their anchor: in a height of 24 the tip is placed at 21 or,
 * turned by 180, at 3. Art that contains words is a function of say, which receives the simplified
 * Chinese, English and traditional Chinese wording in that order.
 */
export const fight = defineAtlas('fight', {
  ...emblemsOfModes,
  ...reel,
  'btnbuy.png': picture(110, 104, button(110, 104) + at(34, 8, icon(42, 'plus'))),
  'icon_sp.png': picture(50, 50, icon(50, 'energy')),
  'name_bg.png': picture(60, 36, plate(60, 36, 15)),
  'heart_full.png': heart(down('#ff8f78', '#f04a58'), 0.9),
  'heart_empty.png': heart(down('#56618f', '#39437d'), 0.25),
  'giveup.png': picture(84, 62, button(84, 62, { tone: 'red' }) + at(20, 5, icon(44, 'flag'))),
  'chat_self.png': picture(88, 70, button(88, 70, { tone: 'blue' }) + at(20, 7, icon(48, 'chat'))),
  'chat_enemy_0.png': control(50, 48, 'blue', 'speaker', 30),
  'chat_enemy_1.png': control(50, 48, 'navy', 'mute', 30),
  'btncomboskill.png': picture(
    90,
    64,
    button(90, 64, { tone: 'blue' }) + at(9, 5, dice(36, { kind: 'fire' })) + at(46, 5, dice(36, { kind: 'star' })),
  ),
  'btn_quit.png': control(60, 58, 'red', 'back', 36),
  'check.png': picture(34, 36, tint(INK, oval(17, 18, 12.5)) + tint('#5d78cf', oval(17, 18, 10)) + at(9, 10, icon(16, 'info'))),
  'science_level_bg.png': picture(60, 27, tint(INK, rect(0, 0, 60, 27, 11))),
  'oppo_level_bg.png': picture(34, 19, tint(INK, rect(0, 0, 34, 19, 9))),
  'dice_mask.png': picture(50, 52, veil(50, 52, 12)),
  'clock.png': picture(65, 65, icon(65, 'timer')),

  // Speech of players and bosses
  'chat_content_bg.png': picture(60, 64, tint('#232c66', rect(0, 0, 60, 64, 12)) + tint('#7f9be6', rect(12, 2, 36, 2), 0.6)),
  'chat_word_bg.png': picture(60, 50, note(60, 50, 18)),
  'word_grid.png': picture(50, 50, note(50, 50, 15)),
  'arrow_down.png': picture(34, 24, at(17, 21, tip('#eaf1ff'))),
  'arrow_up.png': picture(34, 24, at(17, 3, tip('#ffffff', 180))),
  'word_arrow_down.png': picture(30, 20, at(15, 17, tip('#eaf1ff', 0, 0.85))),
  'word_arrow_up.png': picture(30, 20, at(15, 3, tip('#ffffff', 180, 0.85))),
  'word_arrow.png': picture(34, 24, at(17, 21, tip('#eaf1ff'))),
  'chat_bg.png': picture(160, 160, panel(160, 160)),
  'chat_bottom_bg.png': picture(160, 160, tint('#1a2a63', rect(8, 0, 144, 152, 16), 0.9)),
  'chat_out_bg.png': picture(465, 44, plate(465, 44, 14)),

  // Counts and bars of the other modes
  'monster_self.png': picture(30, 30, face('lime', 30)),
  'monster_oppo.png': picture(30, 30, face('red', 30)),
  'monster_normale.png': picture(18, 18, face('lime', 18)),
  'monster_boss.png': picture(30, 30, face('red', 30)),
  'monster_kill.png': picture(34, 34, icon(34, 'skull')),
  'prograss_self.png': picture(110, 26, track(110, 26)),
  'prograss_self$bar.png': picture(110, 26, fill(110, 26, 'blue')),
  'prograss_oppo.png': picture(110, 26, track(110, 26)),
  'prograss_oppo$bar.png': picture(110, 26, fill(110, 26, 'red')),
  'self_power.png': picture(64, 64, glow(64, '#38b2f5') + at(10, 10, icon(44, 'comet'))),
  'oppo_power.png': picture(64, 64, glow(64, '#f04a58') + at(10, 10, icon(44, 'comet'))),
  'fire_ball.png': picture(60, 96, tint(down('#ffb54dcc', '#f8802a00'), 'M4 30L30 96L56 30Z') + at(4, 2, icon(52, 'flame'))),
  'obsolete_bg.png': picture(70, 70, veil(70, 70, 22)),
  'obsolete_icon.png': picture(
    150,
    80,
    (say) => at(4, 8, ribbon(142, 50, { tone: 'navy' })) + text(75, 42, say('已淘汰', 'OUT', '已淘汰'), 27),
  ),
  'img_hang.png': picture(40, 40, icon(40, 'moon')),
  'img_report.png': control(46, 48, 'red', 'alert', 30),

  // Snow of the storm: the awakened one glitters
  'snow.png': picture(40, 40, at(20, 20, sign('snow', 'sky', 36))),
  'snow_1.png': picture(
    54,
    54,
    glow(54, '#8be0ff') +
      at(
        7,
        7,
        onGrid(40, (w) => solid(mirror(turn(22, star(4, 46, 14))) + star(4, 48, 16), down('#ffffff', '#8be0ff'), w, 2)),
      ),
  ),
});
