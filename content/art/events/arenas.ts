// The timed modes of the active page: their cards, posters and the frames of their screens.

import type { Text } from '../../tables/text';
import { type CreatureName, creature } from '../creatures/creatures';
import { dice } from '../dice/dice';
import type { Kind } from '../dice/kinds';
import {
  across,
  at,
  badge,
  card,
  chest,
  clip,
  cloud,
  down,
  emblems,
  fill,
  glow,
  INK,
  icon,
  line,
  metal,
  note,
  onGrid,
  oval,
  plate,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  shadow,
  slab,
  solid,
  star,
  text,
  tilt,
  tint,
  tones,
  words,
} from '../kit';
import { defineAtlas, definePictures, type Picture, picture, type Say } from '../recipe';

/**
 * Lettering laid straight on coloured cards takes this fill. The first two stops are the same
 * white, so the warm tint comes in only toward the last one. Text on the yellow ribbons leaves it
 * out.
 */
const bright = down('#ffffff', '#ffffff', '#fff3b0');

/**
 * Here x and y are the upper left corner of the die before it is turned. The drawing is first
 * moved back by half its size so that its middle lies on 0,0, and tilt then turns it there. With
 * 20, 72 and size 92 it is moved by -46 and turned around 66,118, so changing the angle does not
 * shift the die.
 */
const die = (x: number, y: number, size: number, kind: Kind, degrees = 0) =>
  tilt(x + size / 2, y + size / 2, degrees, at(-size / 2, -size / 2, dice(size, { kind })));
/**
 * Takes its arguments in the same order as die, whereas creature wants the size before the name.
 */
const monster = (x: number, y: number, size: number, name: CreatureName) => at(x, y, creature(size, name));
/**
 * The name is a plain string, so the compiler accepts any text here, while monster has its names
 * checked by CreatureName. Match a new sign to the icon set by hand.
 */
const sign = (x: number, y: number, size: number, name: string) => at(x, y, icon(size, name));

/** One of the plain signs in a colour of its own. */
const emblem = (x: number, y: number, size: number, name: keyof typeof emblems, ramp: Ramp) =>
  at(
    x,
    y,
    onGrid(size, (outline) => solid(emblems[name], metal(ramp), outline, 4)),
  );
/**
 * Lays a paler copy of the same shape inside the red flame. Its origin is halfway across and 68
 * percent down, and its scale follows the size, so both flames grow together: at size 124 the copy
 * sits at 62,84.3 with a scale of about 0.65.
 */
const flame = (x: number, y: number, size: number) =>
  emblem(x, y, size, 'flame', 'red') +
  at(x + size / 2, y + size * 0.68, tint(down('#fff3a0', '#ffb521'), emblems.flame), size / 190);

/**
 * One record feeds the card, the head and the posters of a mode. The art is finished markup in its
 * own pixels, and each user moves and scales it: 0.9 on cards, 0.8 on heads, 1.3 on the stage. New
 * art therefore has to read well at all of these sizes.
 */
interface Mode {
  /**
   * Key into ramps, whose entries are used by position: entry 0 colours the rays behind the art
   * and entry 3 the band at the bottom.
   */
  ramp: Ramp;
  /**
   * Shown on the mode's card only; heads and posters write the motto instead.
   */
  name: Text;
  /**
   * When the first entry is empty, modeCard leaves the line out and writes the name at 100 instead
   * of 122. The heads and posters write the motto without that test, so a mode listed for them
   * needs one.
   */
  motto: Text;
  /** Drawn in the 330 x 240 pixels on the left; the card's upper edge is 50 pixels lower. */
  art: string;
  /** Its card needs no room for a countdown. */
  isEndless?: boolean;
}

/** In the order of `ActiveType`. */
const modes: Mode[] = [
  {
    ramp: 'violet',
    name: ['随机战场', 'Random Arena', '隨機戰場'],
    motto: ['抽到什么，就打什么', 'Play what you are dealt', '抽到什麼，就打什麼'],
    art:
      die(20, 72, 92, 'joker', -14) + die(206, 74, 92, 'gambler', 14) + sign(88, 14, 144, 'swords') + die(106, 92, 108, 'whim'),
  },
  {
    ramp: 'teal',
    name: ['镜像战场', 'Mirror Match', '鏡像戰場'],
    motto: ['同样的骰子，不同的你', 'Same dice, different hands', '同樣的骰子，不同的你'],
    art:
      die(26, 50, 116, 'blaze', -6) +
      `<g opacity=".75">${die(186, 50, 116, 'blaze', 6)}</g>` +
      tint(down('#ffffff', '#b9f4ff'), rect(158, 30, 10, 164, 5), 0.95) +
      tint('#ffffff', rect(146, 20, 34, 8, 4) + rect(146, 196, 34, 8, 4)),
  },
  {
    ramp: 'green',
    isEndless: true,
    name: ['单人挑战', 'Solo Challenge', '單人挑戰'],
    motto: ['只有你和它们', 'Just you and all of them', '只有你和它們'],
    art:
      monster(12, 40, 100, 'boulder') +
      monster(208, 44, 98, 'knight') +
      monster(114, 26, 96, 'walker') +
      die(112, 100, 104, 'sword', -4),
  },
  {
    ramp: 'orange',
    name: ['吃鸡战场', 'Royale', '吃雞戰場'],
    motto: ['人人都来，一人戴冠', 'Many come, one is crowned', '人人都來，一人戴冠'],
    art:
      die(14, 108, 76, 'ice', -16) +
      die(236, 108, 76, 'leaf', 16) +
      die(64, 76, 88, 'thunder', -8) +
      die(176, 76, 88, 'poison', 8) +
      sign(94, 2, 138, 'crown') +
      die(114, 108, 100, 'fire'),
  },
  {
    ramp: 'sky',
    name: ['循环战场', 'Magic Circles', '循環戰場'],
    motto: ['绕着圈来，追着圈打', 'They go round. You do not', '繞著圈來，追著圈打'],
    art:
      monster(14, 84, 96, 'runner') + monster(218, 84, 96, 'ghost') + sign(74, 12, 180, 'refresh') + die(118, 62, 92, 'magician'),
  },
  {
    ramp: 'red',
    name: ['血战到底', 'To the Bitter End', '血戰到底'],
    motto: ['四个进去，一个出来', 'Four walk in, one walks out', '四個進去，一個出來'],
    art:
      die(8, 92, 92, 'beast', -12) +
      die(228, 92, 92, 'nemesis', 12) +
      die(78, 40, 92, 'ice', -5) +
      die(160, 40, 92, 'battery', 5) +
      emblem(112, 104, 104, 'heartbreak', 'red'),
  },
  {
    ramp: 'night',
    name: ['世界BOSS', 'World Boss', '世界BOSS'],
    motto: ['', ''],
    art: `<g opacity=".9">${at(20, -8, glow(280, '#8f7bff', 0.7))}</g>`,
  },
  {
    ramp: 'pink',
    name: ['针锋对决', 'Ban and Pick', '針鋒對決'],
    motto: ['你的王牌，我先收走', 'Your best die? Not today', '你的王牌，我先收走'],
    art:
      die(28, 66, 104, 'sun', -8) +
      die(196, 66, 104, 'moon', 8) +
      line('M42 76L118 158M118 76L42 158', '#e4344f', 18) +
      line('M42 76L118 158M118 76L42 158', '#ff8b98', 7) +
      sign(112, 8, 104, 'sword'),
  },
  {
    ramp: 'yellow',
    name: ['火力全开', 'Full Fire', '火力全開'],
    motto: ['全部满级，放手去打', 'Everything at full level', '全部滿級，放手去打'],
    art: flame(10, 62, 124) + flame(192, 62, 124) + flame(72, 4, 184) + die(104, 84, 116, 'volcano'),
  },
];

/** A card with light behind its art, which reaches out at the top; `foot` is the height of a dark band at the bottom. */
function scene(width: number, height: number, top: number, ramp: Ramp, art: string, foot = 0) {
  // The inner face of the card, 3 pixels in from its sides. Rays and foot band are clipped to it,
  // but the art between them is not, which lets it rise over the upper edge. On a mode card
  // (height 246, top 46) the face runs from y 52 to 243, so a foot of 56 shows from 190 to 243.
  // The band is painted after the art and covers its lower end.
  const face = rect(3, top + 6, width - 6, height - top - 9, 23);
  return (
    at(0, top, card(width, height - top, ramp, { r: 26, thickness: 9 })) +
    clip(face, at(-40, top - 100, rays(400, ramps[ramp][0], 18, 0.55))) +
    art +
    clip(face, tint(ramps[ramp][3], rect(0, height - foot, width, foot)) + tint(INK, rect(0, height - foot, width, foot), 0.3))
  );
}

/**
 * At 0.9 the 330 pixels of art end at x 309, and the words, 262 wide around 466, begin at 335, so
 * the two stay apart. An endless mode has no foot band, and its art sits 12 pixels lower. The
 * picture is given as a function because its words depend on the language.
 */
const modeCard = ({ ramp, name, motto, art, isEndless }: Mode): Picture =>
  picture(
    658,
    246,
    (say) =>
      scene(658, 246, 46, ramp, at(12, isEndless ? 16 : 4, art, 0.9), isEndless ? 0 : 56) +
      words(say, name, 466, motto[0] ? 122 : 100, 262, 44, bright) +
      (motto[0] ? words(say, motto, 466, 160, 262, 22) : ''),
  );

/** A low banner for the top of a mode's screen that has little room. */
const modeHead = ({ ramp, motto, art }: Mode) =>
  picture(680, 180, (say) => scene(680, 180, 30, ramp, at(14, 0, art, 0.8)) + words(say, motto, 478, 112, 350, 32, bright));

/** The mode's dice on a bank of clouds, in their own light. */
const stage = (height: number, foot: number, { ramp, art }: Mode) =>
  card(680, height, ramp, { r: 30, thickness: 10 }) +
  clip(
    rect(7, 8, 666, height - 24, 24),
    at(-70, -230, rays(820, ramps[ramp][0], 22, 0.55)) +
      `<g opacity=".55">${[-70, 130, 300, 480].map((x, i) => at(x, height - foot - 96 + (i % 3) * 14, cloud(280))).join('')}</g>` +
      tint(ramps[ramp][3], rect(0, height - foot, 680, foot)),
  ) +
  at(126, 22, art, 1.3);

/**
 * A foot of 84 puts the band at y 316, and the motto at 362 stands on it. The art, scaled by 1.3
 * from y 22, may reach down to 334 and so overlaps the band a little, in front of the clouds.
 */
const modePoster = (mode: Mode) =>
  picture(680, 400, (say) => stage(400, 84, mode) + words(say, mode.motto, 340, 362, 600, 34, bright));

/** The modes whose screens need a head and a poster; mirror, world boss and ban have pictures of their own. */
const stacked = [1, 3, 4, 5, 6, 9];

/**
 * File names count from 1 and the array from 0: active_1.png is modes[0] and head_9.png is
 * modes[8]. The order of modes therefore decides which picture gets which name, and a mode put in
 * the middle would shift all that follow. Types outside stacked get a card but no head or poster
 * here.
 */
export const modeBanners = definePictures('activebanner', {
  ...Object.fromEntries(modes.map((mode, i) => [`active_${i + 1}.png`, modeCard(mode)])),
  ...Object.fromEntries(stacked.map((type) => [`head_${type}.png`, modeHead(modes[type - 1])])),
  ...Object.fromEntries(stacked.map((type) => [`poster_${type}.png`, modePoster(modes[type - 1])])),
});

/**
 * The taller poster. A foot of 220 starts the band at y 340, and the ribbon, from 306 to 384, lies
 * across that edge and carries the motto. The lines follow 44 pixels apart, at 448 and 492 for two
 * of them.
 */
const poster = (mode: Mode, lines: readonly Text[]) =>
  picture(
    680,
    560,
    (say) =>
      stage(560, 220, mode) +
      at(70, 306, ribbon(540, 78, { tone: 'yellow' })) +
      words(say, mode.motto, 340, 356, 460, 36) +
      lines.map((text, i) => words(say, text, 340, 448 + i * 44, 610, 27)).join(''),
  );

/**
 * Here x and y are the middle of the ticket, not its corner. The shift by half the card, 70 and
 * 44, is multiplied by the scale too, or a small ticket would swing around a point beside its
 * middle. At 0.6 the shift is 42 and 26.4.
 */
const ticket = (x: number, y: number, degrees: number, scale = 1) =>
  tilt(
    x,
    y,
    degrees,
    at(-70 * scale, -44 * scale, card(140, 88, 'yellow', { r: 14, thickness: 6 }) + at(42, 10, icon(56, 'star')), scale),
  );
/**
 * Unlike stage, this has no clouds and no band, and the art arrives already placed in the
 * picture's own pixels. Rays, name and lines are centred on half the width. The ribbon at y 292 is
 * drawn after the art, so art that reaches lower is covered by it.
 */
const offer = (width: number, height: number, ramp: Ramp, art: string, name: Text, lines: readonly Text[], step = 44) =>
  picture(
    width,
    height,
    (say) =>
      card(width, height, ramp, { r: 30, thickness: 10 }) +
      clip(rect(7, 8, width - 14, height - 24, 24), at(width / 2 - 420, -210, rays(840, ramps[ramp][0], 22, 0.5))) +
      art +
      at(60, 292, ribbon(width - 120, 78, { tone: 'yellow' })) +
      words(say, name, width / 2, 343, width - 260, 42) +
      lines.map((text, i) => words(say, text, width / 2, 424 + i * step, width - 90, 28)).join(''),
  );

/**
 * Modes are picked by their place in the array (0, 1 and 7), so these indexes must follow any
 * change of order. The offers are laid out around x 328, half of 656: the arena art, 330 wide,
 * starts at 163, the chest of 200 at 228, and the tickets stand 198 to either side.
 */
export const modePosters = definePictures('bg', {
  'mirror_banner.png': poster(modes[1], [
    ['系统给双方同一组骰子，等级也一样。', 'Both get the same dice at the same level.'],
    ['输了可别怪骰子。', 'So do not blame the dice.'],
  ]),
  'ban_banner.jpg': poster(modes[7], [
    ['带上你的十五种骰子入场。', 'Bring fifteen of your own dice.'],
    ['看看对手最怕哪一颗。', 'Find out which of them they fear.'],
  ]),
  'arena_but_bg.png': offer(
    656,
    700,
    'violet',
    at(163, 40, modes[0].art),
    ['竞技场门票', 'Arena Ticket', '競技場門票'],
    [
      ['从随机骰子里选五颗，一路打下去。', 'Choose five of the dice we draw for you.'],
      ['每赢一场都有奖励，输三场就结束。', 'Every win pays. Three losses and it is over.'],
    ],
  ),
  'loop_banner.png': offer(
    656,
    640,
    'sky',
    at(228, 60, chest(200, { tier: 'royal' })) + ticket(130, 190, -14) + ticket(526, 190, 14),
    ['循环特权', 'Circle Privilege', '循環特權'],
    [
      ['本周每一档，都多领一份奖励。', 'A second reward on every step, all week.'],
      ['已经赢下的，马上就能领。', 'What you have won already is yours at once.'],
    ],
  ),
});

/** The signs for the paragraphs of the rules. */
const topics: Record<string, [sign: string, ramp: Ramp]> = {
  des_icon_0: ['heart', 'red'],
  des_icon_2: ['comet', 'orange'],
  des_icon_3: ['twins', 'teal'],
  single_icon_1: ['person', 'green'],
  single_icon_2: ['up', 'sky'],
  single_icon_3: ['gift', 'pink'],
  royale_description2: ['friends', 'blue'],
  royale_description3: ['handshake', 'teal'],
  royale_description4: ['lock', 'red'],
  royale_description5: ['hourglass', 'violet'],
  loop_icon_1: ['bolt', 'yellow'],
  loop_icon_2: ['skull', 'night'],
  world_boss_1: ['swords', 'red'],
  world_boss_2: ['book', 'blue'],
  world_boss_3: ['chevrons', 'orange'],
  help_forbid: ['close', 'red'],
  fire_descrip1: ['flame', 'red'],
  fire_descrip2: ['trophy', 'violet'],
  fire_descrip3: ['crown', 'blue'],
};

/**
 * Fills a picture of 500 x 570. One path serves as both cloth and clip, so the rays cannot spill
 * over the dark border; change both copies together. The golden rod is drawn after the cloth and
 * hides its upper edge. The art comes later still, in the picture's pixels, and should end above
 * the title at 372.
 */
const pennant = (say: Say, ramp: Ramp, art: string, title: Text, about: Text) =>
  `<path d="M30 20H470V470L250 560L30 470Z" fill="${INK}"/>` +
  tint(ramps[ramp][2], 'M38 28H462V464L250 550L38 464Z') +
  clip('M38 28H462V464L250 550L38 464Z', at(-50, -60, rays(600, ramps[ramp][0], 20, 0.55))) +
  tint(down('#ffe566', '#e08a12'), rect(8, 4, 484, 34, 17)) +
  art +
  words(say, title, 250, 372, 370, 62, bright) +
  words(say, about, 250, 424, 350, 27);

/**
 * Carries no words, so one picture serves every language. The pale strip near the top, 10 pixels
 * in from both ends, gives the flat colour a sheen.
 */
const label = (color: string) =>
  picture(300, 44, tint(color, rect(0, 0, 300, 44, 14), 0.9) + tint('#ffffff', rect(10, 5, 280, 4, 2), 0.35));
/**
 * Shared by the header and label_bg.png, so that both keep the same colours and corners at
 * different sizes.
 */
const board = (width: number, height: number) => slab(width, height, ['#7f9be6', '#3d66bb', '#3d66bb', '#263c80'], 20, 6);
/**
 * The blue top is a slab 76 high of which only y 3 to 53 is kept. Its rounded lower corners fall
 * outside the clip, so the blue ends in a straight edge, and the dark line from 51 to 54 covers
 * that seam.
 */
const header =
  board(120, 120) + clip(rect(3, 3, 114, 50), slab(120, 76, tones.blue, 20, 0)) + tint('#263c80', rect(3, 51, 114, 3));

/**
 * The rule signs are built from topics, where each key becomes a file name; the sign unpacked
 * there hides the helper of the same name inside that callback. Pictures that take turns share one
 * layout: loop_pass_0 and loop_pass_1 differ in colour and small sign, lost_0 and lost_1 in the
 * heart, which has 9 pixels around it on a disc of 58. In firest_pic.png the medal is drawn around
 * 0,0 by onGrid, while the 1 is placed afterwards in plain pixels.
 */
export const active = defineAtlas('active', {
  ...Object.fromEntries(
    Object.entries(topics).map(([name, [sign, ramp]]) => [`${name}.png`, picture(72, 72, badge(72, sign, { ramp }))]),
  ),
  'active_mask.png': picture(60, 60, tint('#34509f', rect(0, 0, 60, 60, 26), 0.3)),
  'red_buttom.png': label('#c63b55'),
  'blue_bottom.png': label('#2c6fd0'),
  'green_bottom.png': label('#21935a'),
  'boss_grid.png': picture(60, 60, note(60, 60, 18)),
  'change_img.png': picture(40, 40, icon(40, 'exchange')),
  'label_bg.png': picture(72, 72, board(72, 72)),
  'label_bg_right.png': picture(60, 60, plate(60, 60, 16)),
  'title_bg.png': picture(120, 120, header),
  'redblue_big.png': picture(
    648,
    92,
    tint(INK, rect(0, 0, 648, 92, 18)) + tint(across('#2c82dd', '#3a4c9c', '#3a4c9c', '#d8485f'), rect(3, 3, 642, 86, 15)),
  ),
  'boss_life.png': picture(60, 30, fill(60, 30, 'red')),
  'boss_stage.png': picture(
    680,
    446,
    card(680, 446, 'night', { r: 24, thickness: 8 }) +
      clip(
        rect(3, 3, 674, 432, 21),
        at(-170, -140, rays(600, '#b9a8ff', 18, 0.5)) +
          at(130, 238, shadow(70, 14)) +
          tint('#2a2660', rect(0, 0, 680, 56) + rect(0, 300, 680, 146), 0.55),
      ),
  ),
  'zkuang_bg.png': picture(60, 34, plate(60, 34, 10)),
  'round_bg.png': picture(60, 36, plate(60, 36)),
  'watch_pic.png': picture(72, 72, badge(72, 'eye', { ramp: 'green' })),
  'guanjun_bg.png': picture(
    680,
    316,
    at(0, 40, card(680, 272, 'orange', { r: 28, thickness: 9 })) +
      clip(rect(6, 47, 668, 250, 22), at(-70, -200, rays(820, ramps.orange[0], 24, 0.6))) +
      at(130, 52, ribbon(420, 62, { tone: 'red' })) +
      at(302, -4, icon(76, 'crown')),
  ),
  'firest_pic.png': picture(
    76,
    80,
    onGrid(
      76,
      (w) =>
        solid('M-30 4L-40 50L-22 42L-12 54L0 14Z', metal('red'), w, 2) +
        solid('M30 4L40 50L22 42L12 54L0 14Z', metal('red'), w, 2) +
        solid(star(12, 44, 36), metal('yellow'), w, 3) +
        tint(down('#fff3a6', '#ffca35'), oval(0, 0, 27)),
    ) + text(38, 50, 1, 36, { outline: '#935f05' }),
  ),
  'win_flag.png': picture(500, 570, (say) =>
    pennant(
      say,
      'orange',
      at(150, 70, icon(200, 'crown')),
      ['冠军！', 'Champion!', '冠軍！'],
      ['没有人赢过你', 'Nobody could beat you', '沒有人贏過你'],
    ),
  ),
  'lose_flag.png': picture(500, 570, (say) =>
    pennant(
      say,
      'blue',
      monster(150, 80, 200, 'dozer'),
      ['淘汰', 'You Are Out', '淘汰'],
      ['下一场见', 'See you at the next one', '下一場見'],
    ),
  ),
  'loop_card.png': picture(46, 42, badge(42, 'star', { ramp: 'violet' })),
  'loop_pass_0.png': picture(
    110,
    110,
    card(110, 110, 'violet', { r: 24, thickness: 8 }) + ticket(55, 44, -12, 0.6) + at(62, 56, icon(42, 'lock')),
  ),
  'loop_pass_1.png': picture(
    110,
    110,
    card(110, 110, 'orange', { r: 24, thickness: 8 }) + ticket(55, 44, -12, 0.6) + at(62, 56, icon(42, 'check')),
  ),
  'lost_0.png': picture(58, 58, plate(58, 58, 29) + emblem(9, 9, 40, 'heart', 'red')),
  'lost_1.png': picture(58, 58, plate(58, 58, 29) + emblem(9, 9, 40, 'heartbreak', 'stone')),
  'record.png': picture(72, 72, badge(72, 'calendar', { ramp: 'violet' })),
  'advert.png': picture(84, 72, badge(72, 'film', { ramp: 'green' })),
});
