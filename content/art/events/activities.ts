// Windows of tasks, calendars and activities: each a picture of its own, with the cards and signs that lie on it.

import { dice as diceRows } from '../../tables/dice';
import type { Text } from '../../tables/text';
import { creature } from '../creatures/creatures';
import { dice } from '../dice/dice';
import { type Kind, kinds } from '../dice/kinds';
import {
  at,
  badge,
  card,
  clip,
  down,
  fittedText,
  glow,
  INK,
  icon,
  line,
  onGrid,
  outlines,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  ring,
  slab,
  solid,
  stamp,
  star,
  text,
  tint,
  tones,
  veil,
} from '../kit';
import { box, die, monster, scene, sign, windowArt } from '../props';
import { defineAtlas, definePictures, picture } from '../recipe';

/**
 * Each entry is a shift from the middle, a size, and a function that draws at that size. The
 * middle one is the largest so that it leads.
 */
const calendar = scene([-150, 104, die('leaf')], [0, 140, sign('calendar')], [150, 116, box('royal')]);

/**
 * Titles hold simplified Chinese, English and traditional Chinese, in that order. The calendar
 * window passes no title, and ribbons with its name are in `signArt`. In the first picture the
 * rays are 390 wide and start at -125, -131, so their centre falls at 70, 64, the left end of the
 * card at half its inner height.
 */
export const activityWindows = definePictures('bg', {
  'jiemian4.png': picture(
    608,
    132,
    card(608, 132, 'violet', { r: 18 }) + clip(rect(6, 7, 596, 114, 13), at(-125, -131, rays(390, ramps.violet[0], 16, 0.6))),
  ),
  'sign_bg.png': windowArt(680, 856, 'sky', calendar, undefined, 170),
  'outing_bg.png': windowArt(
    680,
    742,
    'green',
    scene([-150, 110, die('flower')], [0, 122, die('leaf')], [150, 110, die('sakura')]),
    ['七日签到', 'Seven-Day Outing', '七日簽到'],
  ),
  'weekend_sign_bg.png': windowArt(
    680,
    637,
    'violet',
    scene([-150, 110, die('cake')], [0, 136, sign('gift')], [150, 110, die('drum')]),
    ['周末有礼', 'Weekend Gifts', '週末有禮'],
  ),
  'new_mid_sign_bg.png': windowArt(
    680,
    780,
    'red',
    scene([-150, 104, die('firecracker')], [0, 140, sign('calendar')], [150, 110, box('king')]),
    ['八天签到', 'Eight-Day Calendar', '八天簽到'],
  ),
  'novicelogin_bg.png': windowArt(
    680,
    684,
    'orange',
    scene([-160, 110, box('wood')], [0, 140, die('star')], [160, 116, box('royal')]),
    ['新手登录', 'Beginner’s Log-In', '新手登入'],
  ),
  'morelogin_bg.png': windowArt(
    680,
    980,
    'pink',
    scene([-160, 110, sign('gift')], [0, 140, box('crown', true)], [160, 116, sign('gift')]),
    ['登录有礼', 'Welcome Gifts', '登入有禮'],
  ),
  'back_d_old.png': windowArt(
    680,
    914,
    'teal',
    scene([-150, 116, die('cake')], [0, 140, (size) => creature(size, 'piggy')], [150, 116, box('royal')]),
    ['欢迎回家', 'Welcome Back!', '歡迎回家'],
  ),
  'stayingup_bg.png': windowArt(
    680,
    1010,
    'night',
    scene([-150, 104, die('moon')], [0, 136, monster('dozer')], [150, 104, die('star')]),
    ['新春守岁', 'The Late Shift', '新春守歲'],
  ),
  'awaken_bg.png': windowArt(
    680,
    1080,
    'violet',
    scene([-150, 112, die('fire', true)], [0, 140, die('star', true)], [150, 112, die('ice', true)]),
    ['全民觉醒', 'The Great Awakening', '全民覺醒'],
  ),
  'activity_grow.png': windowArt(
    680,
    1076,
    'lime',
    scene([-160, 100, monster('walker')], [0, 122, die('leaf', true)], [160, 116, box('royal')]),
    ['七日成长计划', 'Seven-Day Plan', '七日成長計劃'],
  ),
  'shouji_bg.png': windowArt(
    680,
    1100,
    'blue',
    scene([-150, 112, die('fire')], [0, 140, sign('swords')], [150, 112, die('bolt')]),
    ['激活阵容领豪礼', 'Complete the Line-up', '啟用陣容領豪禮'],
  ),
  'advertisebg.png': windowArt(
    680,
    1036,
    'pink',
    scene([-170, 116, sign('film')], [0, 146, box('royal', true)], [170, 116, sign('video')]),
    ['免费宝箱', 'Free Chest', '免費寶箱'],
  ),
});

/**
 * The icon of 66 sits in a square of 78 with 6 free at the sides. `bannerArt` places the whole at
 * 22, 12, where it ends at 100, clear of the words.
 */
const calendarSign = (ramp: Ramp) => at(0, 0, tint(ramps[ramp][3], rect(0, 0, 78, 78, 18), 0.5) + at(6, 5, icon(66, 'calendar')));
/**
 * Radii of 49 and 43 give a scalloped rim, and 36 and 35 almost a circle. The outline width comes
 * from `onGrid` instead of a fixed number.
 */
const badgeOf = (size: number) =>
  onGrid(size, (w) => solid(star(16, 49, 43), down('#ff8f78', '#c9455f'), w, 4) + tint('#a92a52', star(24, 36, 35), 0.6));

/** The card of a day: a darker band above for its name, a hollow for its gift. */
const dayCard = (width: number, height: number, ramp: Ramp, { band = 44, shine = false } = {}) => {
  // Takes the lightest and the deepest of four colours and skips the two between.
  const [light, , , deep] = ramps[ramp];
  // Ends 68 above the lower edge whatever the band is: at height 222 and band 44 it runs from 50
  // to 154. The height must exceed the band by more than 74, or nothing is left of it.
  const hollow = rect(10, band + 6, width - 20, height - band - 74, 12);
  // The rays are centred across the card, 80 below the band, and are wider than most cards, so
  // they must be clipped to the hollow. Without `shine` an empty string adds nothing.
  const light2 = shine ? clip(hollow, at(width / 2 - 110, band - 30, rays(220, '#ffffff', 14, 0.7))) : '';
  return picture(
    width,
    height,
    card(width, height, ramp, { r: 18, thickness: 8 }) +
      (band ? tint(deep, rect(7, 8, width - 14, band - 6, 11), 0.75) : '') +
      tint(light, hollow, 0.4) +
      light2,
  );
};
/** A card for a gift, without room for a button. */
const gift = (width: number, height: number, ramp: Ramp, shine = false) =>
  picture(
    width,
    height,
    card(width, height, ramp, { r: 18, thickness: 7 }) +
      clip(
        rect(8, 10, width - 16, height - 26, 11),
        tint(ramps[ramp][0], rect(0, 0, width, height), 0.35) +
          (shine ? at(width / 2 - 120, height / 2 - 120, rays(240, '#ffffff', 14, 0.8)) : ''),
      ),
  );
/**
 * The default radius equals that of `dayCard`, so the veil follows the card's corners. Pass
 * another one for cards with other corners.
 */
const cover = (width: number, height: number, r = 18) => picture(width, height, veil(width, height, r));

/**
 * `say` picks the language when the picture is drawn, so the words arrive as a set. They are
 * centred on 300 and at most 330 wide, from 135 to 465, between the art on the left and the rays
 * centred on 580.
 */
const bannerArt = (ramp: Ramp, words: Text, art: string) =>
  picture(
    632,
    108,
    (say) =>
      card(632, 108, ramp, { r: 20, thickness: 8 }) +
      clip(rect(6, 7, 620, 88, 15), at(420, -110, rays(320, ramps[ramp][0], 16, 0.7))) +
      at(22, 12, art) +
      fittedText(300, 50, say(...words), 330, 34),
  );
/**
 * The words get 380 of the ribbon's 480, which keeps them off its ends. The tone also chooses the
 * outline, so it must be a key of `outlines`.
 */
const ribbonTitle = (tone: 'yellow' | 'red', words: Text) =>
  picture(500, 78, (say) => at(10, 4, ribbon(480, 60, { tone })) + fittedText(250, 33, say(...words), 380, 36, outlines[tone]));

/**
 * The three day cards have one size and one layout, so that a day can change its look without
 * moving its name or gift. The two titles differ only in tone.
 */
export const signArt = defineAtlas('sign', {
  'yellow_bg.png': dayCard(150, 222, 'orange'),
  'bonus_bg.png': dayCard(150, 222, 'green', { shine: true }),
  'blue_bg.png': dayCard(150, 222, 'sky'),
  'double.png': picture(
    60,
    34,
    (say) => card(60, 34, 'red', { r: 12, thickness: 4 }) + fittedText(30, 15, say('双倍', '×2', '雙倍'), 46, 22),
  ),
  'sign_title1.png': ribbonTitle('yellow', ['每日签到', 'Daily Calendar', '每日簽到']),
  'sign_title2.png': ribbonTitle('red', ['每日签到', 'Daily Calendar', '每日簽到']),
  'sign_banner1.png': bannerArt(
    'violet',
    ['连签七天得大奖', 'Seven days, one big chest', '連簽七天得大獎'],
    calendarSign('violet'),
  ),
  'sign_banner2.png': bannerArt('pink', ['连签七天得大奖', 'Seven days, one big chest', '連簽七天得大獎'], calendarSign('pink')),
});

/**
 * The mask has the size and the corners of the day cards and covers one exactly.
 */
export const outingArt = defineAtlas('outing', {
  'outing_0.png': dayCard(150, 222, 'yellow', { shine: true }),
  'outing_1.png': dayCard(150, 222, 'violet', { shine: true }),
  'outing_2.png': dayCard(150, 222, 'teal'),
  'maskbg.png': cover(150, 222),
});

/**
 * Taller cards with a wider band: at 245 and 50 the hollow runs from 56 to 177. The mask has to
 * change size along with them.
 */
export const weekendArt = defineAtlas('weekendsign', {
  'violet_bg.png': dayCard(158, 245, 'violet', { band: 50 }),
  'red_bg.png': dayCard(158, 245, 'red', { band: 50, shine: true }),
  'yellow_bg.png': dayCard(158, 245, 'yellow', { band: 50, shine: true }),
  'maskbg.png': cover(158, 245),
  'banner.png': bannerArt('pink', ['天天都来有大奖', 'Come every day for this', '天天都來有大獎'], calendarSign('pink')),
});

/**
 * A band of 40 starts the hollow 4 higher than the default does, but it still ends at 154.
 */
export const eightDaysArt = defineAtlas('mid', {
  'red_mid_bg.png': dayCard(150, 222, 'red', { band: 40 }),
  'yellow_mid_bg.png': dayCard(150, 222, 'yellow', { band: 40, shine: true }),
  'bound_bg.png': dayCard(150, 222, 'violet', { band: 40, shine: true }),
  'black_mid_bg.png': cover(150, 222),
});

/** The banner that announces the big gift of a day. */
const nextBig = (day: number, ramp: Ramp) =>
  picture(
    420,
    96,
    (say) =>
      card(420, 96, ramp, { r: 20, thickness: 8 }) +
      clip(rect(6, 7, 408, 76, 15), at(240, -100, rays(280, ramps[ramp][0], 16, 0.7))) +
      fittedText(168, 44, say(`第${day}天领大奖`, `Big gift on day ${day}`, `第${day}天領大獎`), 280, 32),
  );
/**
 * Builds entries to spread into an atlas, with the day in the file name: day 7 becomes
 * `seven_banner7.png`. The days must match the names that the atlas is expected to hold.
 */
const bigGifts = (days: number[], ramp: Ramp) =>
  Object.fromEntries(days.map((day) => [`seven_banner${day}.png`, nextBig(day, ramp)]));

/**
 * The last card is 296 wide, which is two ordinary cards of 142 and a gap of 12.
 */
export const firstLoginsArt = defineAtlas('novicelogin', {
  'item_0.png': gift(142, 144, 'sky'),
  'item_1.png': gift(142, 144, 'yellow', true),
  'last_item_bg.png': gift(296, 144, 'violet', true),
  ...bigGifts([2, 5, 7], 'violet'),
});
/**
 * Uses the same file names as `firstLoginsArt`; the atlas name keeps the two sets apart. Here the
 * last card is no wider than the others, and there are four big days.
 */
export const loginGiftsArt = defineAtlas('morelogin', {
  'item_0.png': gift(142, 134, 'sky'),
  'item_1.png': gift(142, 134, 'yellow', true),
  'last_item_bg.png': gift(142, 134, 'violet', true),
  ...bigGifts([2, 7, 11, 14], 'orange'),
});

/**
 * The glow comes first, so it lies behind the body, and it is larger than the picture, so the
 * light runs up to the edges. Unlit, the body and tassels turn grey while the gold caps stay, so
 * both states line up exactly.
 */
const lantern = (isLit: boolean) =>
  picture(
    92,
    120,
    (isLit ? at(-19, -8, glow(130, '#ffd873', 0.9)) : '') +
      solid('M46 2V16', INK, 4, 0) +
      solid(rect(28, 12, 36, 14, 5), down(ramps.yellow[1], ramps.yellow[2]), 3, 2) +
      solid(rect(4, 22, 84, 72, 30), isLit ? down('#ff8f78', '#ea4660') : down('#9a7f96', '#6b5570'), 3.4, 4) +
      solid(rect(28, 90, 36, 12, 5), down(ramps.yellow[1], ramps.yellow[2]), 3, 2) +
      line('M36 104V116M46 104V119M56 104V116', isLit ? '#ea4660' : '#6b5570', 4),
  );
/**
 * The curve reaches only halfway to its control point: hanging, it dips from 4 to 19, otherwise it
 * rises from 22 to 7. The icons stay at one height in both, inside the 26 units of the picture.
 */
const garland = (isHanging: boolean) =>
  picture(
    600,
    26,
    line(isHanging ? 'M4 4Q300 34 596 4' : 'M4 22Q300 -8 596 22', '#ffc021', 4) +
      [60, 180, 300, 420, 540].map((x, i) => at(x - 11, 2, icon(22, i % 2 ? 'star' : 'spark'))).join(''),
  );
/**
 * The number in the lantern's name is its state: 0 is unlit, 1 is lit.
 */
export const vigilArt = defineAtlas('stayingup', {
  'denglong_bg_0.png': lantern(false),
  'denglong_bg_1.png': lantern(true),
  'img_over.png': picture(140, 84, (say) => stamp(140, 84, say('已失效', 'TOO LATE', '已失效'), '#8a90a8')),
  'hint_up.png': garland(true),
  'hint_down.png': garland(false),
});

/** A sign and a few words on a small card. */
const tag = (width: number, ramp: Ramp, art: string, words: Text) =>
  picture(width, 42, (say) => {
    // What remains for the words after the icon and the margins. At width 230 this is 174, centred
    // on 133, so they run from 46 to 220 and longer ones are made to fit.
    const room = width - 56;
    return (
      card(width, 42, ramp, { r: 14, thickness: 4 }) +
      at(10, 3, icon(32, art)) +
      fittedText(46 + room / 2, 19, say(...words), room, 24)
    );
  });

export const returningArt = defineAtlas('regress', {
  'icon.png': tag(230, 'red', 'gift', ['回归大礼', 'For coming back', '回歸大禮']),
});

/**
 * `×2` reads the same in each language, so this card needs no `say`.
 */
export const taskArt = defineAtlas('task', {
  'share_icon.png': picture(34, 34, badge(34, 'send', { ramp: 'green' })),
  'double_Icon.png': picture(44, 30, card(44, 30, 'red', { r: 10, thickness: 3 }) + text(22, 20, '×2', 18)),
});

/**
 * The cover is given a radius of 16 to match these cards, as its default of 18 would not follow
 * their corners.
 */
export const planArt = defineAtlas('activity_grow', {
  'day.png': picture(116, 66, card(116, 66, 'sky', { r: 16, thickness: 6 })),
  'day_on.png': picture(116, 66, card(116, 66, 'yellow', { r: 16, thickness: 6 })),
  'day_cover.png': cover(116, 66, 16),
});

/**
 * The rays on the banner are 330 wide and start at 140, which puts their centre at 305, behind the
 * middle of the words. All tags share a width of 230, so they line up when stacked.
 */
export const lineUpArt = defineAtlas('novicecombination', {
  'banner.png': picture(
    612,
    92,
    (say) =>
      card(612, 92, 'orange', { r: 20, thickness: 7 }) +
      clip(rect(6, 7, 600, 74, 15), at(140, -120, rays(330, '#ffffff', 18, 0.35))) +
      fittedText(306, 42, say('五颗好骰，自带组合技', 'Five dice that go together', '五顆好骰，自帶組合技'), 540, 34),
  ),
  'light.png': picture(120, 120, glow(120, '#fff17c', 0.55)),
  'tz_guiche.png': tag(230, 'red', 'gift', ['首充礼包', 'First purchase', '首儲禮包']),
  'tz_shensheng.png': tag(230, 'sky', 'shop', ['商城', 'Shop', '商城']),
  'tz_zhanqi.png': tag(230, 'green', 'calendar', ['七日成长', 'Seven days', '七日成長']),
  'tz_jiping.png': tag(230, 'orange', 'gem', ['累充礼包', 'Loyal customer', '累儲禮包']),
  'tz_moxing.png': tag(230, 'violet', 'crown', ['传说召唤', 'Legend Summon', '傳說召喚']),
  'shouji_dj.png': picture(612, 116, slab(612, 116, tones.navy, 18, 6)),
  'shouji_content_4.png': picture(612, 58, tint(INK, rect(0, 0, 612, 58, 16), 0.25)),
});

/**
 * The triangle on the mask is centred on 47, half the width, and is drawn after the ring so that
 * it lies on top of it.
 */
export const advertChestArt = defineAtlas('advertisechest', {
  'mask.png': picture(94, 100, ring(94, 100, '#ffc021', 16, 7) + solid('M36 4H58L47 18Z', down('#ffe566', '#ffa913'), 3, 2)),
  'ad_up.png': picture(34, 34, card(34, 34, 'red', { r: 11, thickness: 3 }) + at(6, 4, icon(22, 'up'))),
  'btn_watch.png': picture(230, 84, (say) => {
    // The icon ends at 70 and the words, at most 130 wide around 142, begin at 77 or later, so the
    // two don't touch.
    return (
      slab(230, 84, tones.yellow, 22, 9) +
      at(20, 14, icon(50, 'video')) +
      fittedText(142, 38, say('观看', 'Watch', '觀看'), 130, 34, outlines.yellow)
    );
  }),
  'crit_bg.png': picture(260, 62, at(10, 2, ribbon(240, 46))),
  'crit_extra.png': picture(
    96,
    34,
    (say) => card(96, 34, 'red', { r: 12, thickness: 4 }) + fittedText(48, 15, say('暴击', 'Bonus', '暴擊'), 84, 19),
  ),
  'crit_tip_img.png': picture(150, 56, (say) => {
    // The words may take 132 of the 150, which leaves 9 on either side.
    return (
      card(150, 56, 'red', { r: 16, thickness: 5 }) + fittedText(75, 25, say('下次暴击', 'Next one doubles', '下次暴擊'), 132, 22)
    );
  }),
  'newplayer.png': picture(
    100,
    36,
    (say) => card(100, 36, 'green', { r: 12, thickness: 4 }) + fittedText(50, 16, say('新手', 'Beginners', '新手'), 86, 19),
  ),
});

/** Banners for the legendary die whose odds are raised. */
export const featuredLegends = definePictures(
  'bg',
  Object.fromEntries(
    diceRows
      .filter(({ id }) => Math.floor(id / 100) === 13)
      .map((row) => [
        `advert_${row.id}.png`,
        picture(
          480,
          140,
          (say) =>
            card(480, 140, 'violet', { r: 22, thickness: 8 }) +
            clip(rect(6, 7, 468, 120, 17), at(-80, -100, rays(340, ramps.violet[0], 16, 0.6))) +
            at(44, 30, dice(92, { kind: (Object.keys(kinds) as Kind[])[row.type - 1] })) +
            fittedText(310, 48, say(...row.name), 290, 38) +
            fittedText(310, 94, say('本期概率提升', 'Better odds this week', '本期機率提升'), 290, 24),
        ),
      ]),
  ),
);

/** A sealed envelope; its flap covers the share `flap` of its height. */
const envelope = (width: number, height: number, ramp: Ramp, flap = 0.56) => {
  const [light, mid, base, deep] = ramps[ramp];
  // The point that the other shapes are built around: the middle of the width and the height of
  // the flap's tip. At height 420 a flap of 0.56 puts it at about 235, and 0.76 at about 319.
  const [x, y] = [width / 2, height * flap];
  return picture(
    width,
    height,
    solid(rect(4, 4, width - 8, height - 12, 26), down(light, mid), 5, 8) +
      tint(base, `M10 ${height - 20}L${x} ${y * 0.82}L${width - 10} ${height - 20}Z`, 0.55) +
      solid(`M12 14H${width - 12}L${x + 30} ${y - 16}Q${x} ${y + 8} ${x - 30} ${y - 16}Z`, down('#ffffff', light), 5, 8) +
      line(`M30 ${height - 40}L${x - 60} ${y + 20}M${width - 30} ${height - 40}L${x + 60} ${y + 20}`, deep, 4, 0.5),
  );
};
/**
 * The body is one string for each language, with a bar between its rows. Rows are drawn at a fixed
 * size of 26 and are not fitted, so each must be short enough for the paper.
 */
const sheetOfPaper = (ramp: Ramp, words: Text, body: Text) =>
  picture(660, 790, (say) => {
    // The number of rows sets where the two dice go: four rows put them at 156 + 4 * 48 = 348. Up
    // to ten rows keep them on the tinted inner sheet, which ends at 748. Languages may differ in
    // their number of rows.
    const lines = say(...body).split('|');
    return (
      slab(660, 790, ramps[ramp], 24, 8) +
      tint('#fffaf0', rect(22, 24, 616, 736, 14)) +
      tint(ramps[ramp][0], rect(34, 36, 592, 712, 10), 0.25) +
      at(90, 6, ribbon(480, 64, { tone: 'yellow' })) +
      fittedText(330, 36, say(...words), 380, 38, outlines.yellow) +
      lines.map((row, i) => text(330, 160 + i * 48, row, 26, { color: '#37444c', outline: 'none' })).join('') +
      at(250, 156 + lines.length * 48, dice(74, { kind: 'cake' })) +
      at(336, 156 + lines.length * 48, dice(74, { kind: 'star' }))
    );
  });
/**
 * The pink envelope gets a deeper flap than the red one, so they differ in shape as well as
 * colour.
 */
export const letters = definePictures('bg', {
  'latter_bg.png': envelope(600, 420, 'red'),
  'letter_bg.png': envelope(600, 420, 'pink', 0.76),
  'latter_content_bg.png': sheetOfPaper(
    'red',
    ['给你的一封信', 'A Letter for You', '給你的一封信'],
    [
      '谢谢你守护骰子王国！|怪物们也向你问好——|它们说下次不会再走错路了。|信封里有一点小心意。',
      'Thank you for guarding our kingdom!|The monsters send their regards.|They say they took a wrong turn. Again.|There is a little something in here.',
      '謝謝你守護骰子王國！|怪物們也向你問好——|牠們說下次不會再走錯路了。|信封裡有一點小心意。',
    ],
  ),
  'latter_content_bg1.png': sheetOfPaper(
    'pink',
    ['又一封信', 'Another Letter', '又一封信'],
    [
      '我们又想你了。|城堡又高了一层，|多出来的骰子都归你。|记得常来看看！',
      'We missed you already.|The castle has grown by a storey,|and the spare dice are all yours.|Do drop by!',
      '我們又想你了。|城堡又高了一層，|多出來的骰子都歸你。|記得常來看看！',
    ],
  ),
  'growup_bg.png': windowArt(
    680,
    900,
    'teal',
    scene([-150, 110, sign('book')], [0, 140, sign('map')], [150, 110, sign('flag')]),
    ['我的历程', 'My Journey', '我的歷程'],
  ),
});

/**
 * The art is laid on the badge as it is, so the caller has to move it to the middle first.
 */
const seal = (size: number, art: string) => picture(size, size, badgeOf(size) + art);
/**
 * An icon of 80 in a seal of 130 leaves 25 on each side. The crown is set 2 higher than the heart.
 */
export const letterArt = defineAtlas('letter', {
  'ox_head.png': seal(130, at(25, 23, icon(80, 'crown'))),
  'open_icon.png': seal(130, at(25, 25, icon(80, 'heart'))),
});
