// Results of the battle modes, and the screen where dice are banned.

import type { Text } from '../../tables/text';
import { creature } from '../creatures/creatures';
import { dice } from '../dice/dice';
import {
  across,
  at,
  card,
  clip,
  down,
  glow,
  growth,
  INK,
  icon,
  lane,
  line,
  onGrid,
  outlines,
  oval,
  panel,
  plate,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  slab,
  solid,
  stamp,
  star,
  type Tone,
  text,
  tilt,
  tint,
  veil,
} from '../kit';
import { defineAtlas, definePictures, picture } from '../recipe';

/**
 * The offsets in the scenes below are counted for this width, so changing it means placing crown,
 * stars, dice and ribbon anew.
 */
const [headWidth, headHeight] = [560, 340];

const star5 = (size: number) => onGrid(size, (w) => solid(star(5, 44, 20), down('#fff3a0', '#ffb521'), w, 4));
/**
 * Centres across the width only and keeps the art at the top: a size of 120 starts at x 220. Art
 * that should hang lower brings its own shift, as the crown does with 8.
 */
const middle = (size: number, art: string) => at((headWidth - size) / 2, 0, art);

/** A scene over the ribbon that carries the words. */
const head = (scene: string, light: string, tone: 'yellow' | 'blue') =>
  picture(
    headWidth,
    headHeight,
    middle(300, glow(300, light) + rays(300, light, 14, 0.7)) + scene + at(30, 254, ribbon(500, 70, { tone })),
  );
/**
 * The stars leave 100 free on either side, since 384 + 76 ends at 460 of 560. The die comes last
 * because its top at 112 overlaps the crown, which reaches down to 128.
 */
const champion =
  middle(120, at(0, 8, icon(120, 'crown'))) +
  at(100, 118, star5(76)) +
  at(384, 118, star5(76)) +
  at(210, 112, dice(140, { kind: 'star', level: 6 }));
/**
 * The die is painted after the creature and covers its right edge, from 262 to 300. The name
 * 'walker' has to be a key of the creatures table.
 */
const worn =
  at(150, 70, creature(150, 'walker')) + at(262, 104, dice(134, { kind: 'ice', level: 2 })) + at(378, 60, icon(56, 'moon'));

/**
 * The tone picks the outline colour from outlines, so lettering matches a ribbon of the same tone.
 * The wording is passed on to say unchanged, and the text is centred on 200, half the width.
 */
const words = (tone: Tone, ...spoken: Text) =>
  picture(400, 56, (say) => text(200, 43, say(...spoken), 42, { outline: outlines[tone] }));
/**
 * Unlike words, this takes a plain colour and not a tone, and hands it straight to stamp.
 */
const seal = (color: string, ...spoken: Text) => picture(150, 96, (say) => stamp(150, 96, say(...spoken), color));
const ground = (tone: Tone) => picture(640, 240, panel(640, 240, { tone }));

/** A button that leads to a way of getting stronger, with room for its name. */
const advice = (sign: string, ramp: Ramp) =>
  picture(120, 120, at(10, 0, card(100, 100, ramp, { r: 26 })) + at(30, 12, icon(60, sign)));

/**
 * In road.png the clip is 3 smaller on every side than the ink below it, which leaves the dark
 * frame. The lane is 600 wide and drawn at 0.65, so 390, and an x of 113 centres it in 616. Its
 * ends reach 40 + 440 * 0.65 = 326, beyond the height of 310, so the road runs out of the picture
 * instead of stopping in view.
 */
export const personresult = defineAtlas('personresult', {
  'bg_blue.png': ground('blue'),
  'bg_red.png': ground('red'),
  'blue_title.png': head(worn, '#8be0ff', 'blue'),
  'gold_title.png': head(champion, '#ffe566', 'yellow'),
  'fail_title_0.png': words('blue', '挑战结束', 'WELL FOUGHT', '挑戰結束'),
  'fail_title_1.png': words('yellow', '新的纪录', 'NEW RECORD', '新的紀錄'),
  'pass_title.png': words('yellow', '挑战成功', 'CLEARED', '挑戰成功'),
  'champion.png': words('yellow', '冠军', 'CHAMPION', '冠軍'),
  'eliminate.png': words('blue', '遗憾淘汰', 'KNOCKED OUT', '遺憾淘汰'),
  'fail_0.png': seal('#5a6b95', '未通关', 'NOT YET', '未通關'),
  'pass_0.png': seal('#29837c', '已通关', 'CLEARED', '已通關'),
  'pass_1.png': seal('#d8365a', '新纪录', 'RECORD', '新紀錄'),
  // A small picture of another player's path.
  'road.png': picture(
    616,
    310,
    tint(INK, rect(0, 0, 616, 310, 16)) +
      clip(
        rect(3, 3, 610, 304, 13),
        tint(down(...ramps.grass.slice(0, 2)), rect(0, 0, 616, 310)) +
          growth(616, 310, 'meadow') +
          at(113, 40, lane('M0 440V60Q0 0 60 0H540Q600 0 600 60V440', 'meadow'), 0.65),
      ),
  ),
  'icon_danren_gain.png': advice('gift', 'violet'),
  'icon_danren_team.png': advice('exchange', 'sky'),
  'icon_danren_up.png': advice('up', 'green'),
  'icon_danren_crit.png': advice('target', 'orange'),
});

/**
 * Appending 00 makes the same colour fully transparent, so the line fades without a change of hue.
 * This needs a colour of six hex digits: '#bae8ff' becomes '#bae8ff00', while a short or named
 * colour would give an invalid value.
 */
const divider = (color: string) => picture(560, 6, tint(across(`${color}00`, color, `${color}00`), rect(0, 0, 560, 6, 3)));

/**
 * The blue title passes an empty scene, which leaves the light, the rays and the ribbon alone.
 */
export const worldbossresult = defineAtlas('worldbossresult', {
  'bg_blue.png': ground('blue'),
  'bg_red.png': ground('red'),
  'blue_title.png': head('', '#8be0ff', 'blue'),
  'gold_title.png': head(champion, '#ffe566', 'yellow'),
  'blue_line.png': divider('#bae8ff'),
  'red_line.png': divider('#ffd0b8'),
  'fail.png': words('blue', '首领逃跑', 'IT GOT AWAY', '首領逃跑'),
  'pass.png': words('yellow', '击败首领', 'BOSS DOWN', '擊敗首領'),
});

/**
 * The two dice lean away from each other by 10 degrees and leave a gap of 18 between their boxes.
 * The handshake is added last so that it lies over both.
 */
export const pveresult = defineAtlas('pveresult', {
  'pve_bg.png': picture(640, 320, panel(640, 320)),
  'pve_title.png': head(
    tilt(132, 66, -10, dice(140, { kind: 'fire', level: 4 })) +
      tilt(290, 44, 10, dice(140, { kind: 'ice', level: 4 })) +
      at(226, 140, icon(110, 'handshake')),
    '#ffe566',
    'yellow',
  ),
  'row_bg.png': picture(60, 60, plate(60, 60, 18)),
  'self.png': picture(
    54,
    32,
    (say) => slab(54, 32, ramps.green, 9, 4, 2.5) + text(27, 21, say('我', 'YOU'), 17, { outline: '#29837c' }),
  ),
  'score_v.png': picture(56, 56, at(4, 4, icon(48, 'crown'))),
});

/** Lights that run over the mentor's name. */
const streak = (color: string, height: number) =>
  picture(
    460,
    height,
    tint(across(`${color}00`, `${color}cc`, '#ffffff', `${color}00`), rect(0, height * 0.35, 460, height * 0.3, 9)),
  );

/**
 * These are defined as single pictures under 'bg' and not as an atlas. In a streak the light fills
 * only the middle 30% of the height: at 90 it is 27 high and starts at 31.5, and the rest stays
 * transparent.
 */
export const mentor = definePictures('bg', {
  'teacher_light_1.png': streak('#ffe566', 90),
  'teacher_light_2.png': streak('#8be0ff', 110),
  'teacher_light_3.png': picture(80, 300, tint(down('#ffffff', '#ffe566aa', '#ffe56600'), 'M40 0L70 300H10Z')),
  'teacher_word.png': picture(
    420,
    100,
    (say) =>
      at(0, 16, ribbon(420, 68, { tone: 'yellow' })) +
      text(210, 64, say('导师助阵', 'MENTOR', '導師助陣'), 42, { outline: outlines.yellow }),
  ),
});

/**
 * The ink below shows as a line of 3 at the top and bottom, because the two gradients cover 3 to
 * height - 3 and meet at 87. The sides run from -4 to 724, so no outline appears there. The dark
 * inset ends at 242, which a smaller height would cut off; the two uses are 276 and 292.
 */
const sideBar = (height: number, ramp: Ramp) => {
  // Ramps list their colours from glow to deep; the first one is skipped here.
  const [, light, base, deep] = ramps[ramp];
  return picture(
    720,
    height,
    tint(INK, rect(-4, 0, 728, height)) +
      tint(down(light, base), rect(-4, 3, 728, 84)) +
      tint(down(base, deep), rect(-4, 87, 728, height - 90)) +
      tint(INK, rect(14, 118, 692, 124, 20), 0.28),
  );
};
/**
 * Calls divide, a const declared further down. That works because turnPlate first runs inside the
 * atlas below, when divide already has its value; calling it any earlier would throw. The colour
 * needs six hex digits, as 00 is appended to it.
 */
const turnPlate = (color: string) =>
  picture(720, 60, tint(across(`${color}00`, color, color, `${color}00`), rect(0, 0, 720, 60)) + divide(2) + divide(56));
const divide = (y: number) => tint(across('#ffffff00', '#ffffffaa', '#ffffff00'), rect(0, y, 720, 2));
/**
 * Starts at the left edge instead of being centred, so a longer translation grows to the right and
 * the beginnings stay aligned.
 */
const stage = (...spoken: Text) => picture(150, 32, (say) => text(4, 24, say(...spoken), 21, { anchor: 'start' }));
/**
 * The red disc has radius 38 on a white one of 44, so a white ring of 6 remains. It gets an
 * outline of 0, as the white disc already carries the ink. The same drawing serves at 66 and at
 * 38.
 */
const forbidden = (size: number) =>
  onGrid(
    size,
    (w) =>
      solid(oval(0, 0, 44), '#ffffff', w, 3) +
      solid(oval(0, 0, 38), down('#ff8f78', '#ea4660'), 0, 0) +
      line('M-19-19L19 19', '#ffffff', 13),
  );

/**
 * The sign in round_ban.png is placed at (420 - 66) / 2 = 177 to stand centred over the words.
 * centerbg.png and centermask.png share one size, so the veil can cover the panel fully.
 */
export const bandice = defineAtlas('bandice', {
  'title_oppo.png': sideBar(276, 'violet'),
  'title_self.png': sideBar(292, 'blue'),
  'title_mask.png': picture(720, 120, tint('#171c47', rect(0, 0, 720, 120), 0.55)),
  'round_bg_oppo.png': turnPlate('#c8365a'),
  'round_bg_self.png': turnPlate('#2470c8'),
  'centerbg.png': picture(160, 160, panel(160, 160)),
  'centermask.png': picture(160, 160, veil(160, 160, 22)),
  'round_ban.png': picture(
    420,
    130,
    (say) =>
      at(177, 0, forbidden(66)) +
      text(210, 112, say('对方正在禁用', 'THEIR TURN TO BAN', '對方正在禁用'), 32, { outline: outlines.red }),
  ),
  'icon_bg.png': picture(
    60,
    60,
    tint(INK, rect(0, 0, 60, 60, 14)) + tint('#3d5fae', rect(3, 3, 54, 54, 12)) + tint('#34519a', rect(6, 8, 48, 48, 10)),
  ),
  'banicon.png': picture(38, 38, forbidden(38)),
  'lock_img.png': picture(110, 110, icon(110, 'lock')),
  'change_img.png': picture(40, 34, at(4, 1, icon(32, 'exchange'))),
  'ban_stage_0.png': stage('已禁用', 'BANNED'),
  'ban_stage_1.png': stage('出战阵容', 'LINE-UP', '出戰陣容'),
});
