// Roads of rewards (crown pass, trophies, birthday), what is sold along them, rankings of events, and the hall of fame.

import type { Text } from '../../tables/text';
import type { CreatureName } from '../creatures/creatures';
import { dice } from '../dice/dice';
import type { Kind } from '../dice/kinds';
import { animate, fade, flying, round } from '../effects/shapes';
import {
  at,
  badge,
  button,
  card,
  chest,
  clip,
  cloud,
  down,
  fittedText,
  INK,
  icon,
  medal,
  outlines,
  plate,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  slab,
  star,
  strip,
  type Tone,
  tint,
  tones,
  wordBubble,
} from '../kit';
import { headed } from '../posters';
import { cake, die, monster, scene, sign } from '../props';
import { defineAnimation, defineAtlas, definePictures, type Picture, picture } from '../recipe';
import { perks } from '../shop/offers';

/**
 * The 52-wide icon is centred by hand, since (236 - 52) / 2 is 92, and it is drawn after the
 * ribbon so that its lower part lies over the band that begins at y 38. The words get 150 of the
 * 236 and take their outline from the same tone as the ribbon, so one argument recolours both.
 */
const heading = (tone: Tone, drawn: string, [cn, en, tw]: Text): Picture =>
  picture(
    236,
    100,
    (say) =>
      at(0, 38, ribbon(236, 58, { tone })) +
      at(92, 1, icon(52, drawn)) +
      fittedText(118, 68, say(cn, en, tw), 150, 27, outlines[tone]),
  );
/**
 * Icon and words are centred from the width, while the words hang from the bottom edge: at 112 by
 * 78 the icon begins at x 33 and the words sit at 56, 55 with 92 to fill. The icon keeps its size
 * of 46 whatever the button measures, so a much lower button would push the words into it.
 */
const signed = (width: number, height: number, tone: Tone, drawn: string, [cn, en, tw]: Text): Picture =>
  picture(
    width,
    height,
    (say) =>
      button(width, height, { tone }) +
      at(width / 2 - 23, 3, icon(46, drawn)) +
      fittedText(width / 2, height - 23, say(cn, en, tw), width - 20, 20, outlines[tone]),
  );

/**
 * A slanted band of light whose top edge runs from 50% to 88% of the width and whose bottom edge
 * runs from 12% to 50%. At 70 by 125 that is 35 to 61.6 above and 8.4 to 35 below. The last two
 * digits of each colour are its opacity, so the white thins out along the gradient.
 */
const sweep = (width: number, height: number) =>
  picture(
    width,
    height,
    tint(down('#ffffffcc', '#ffffff88'), `M${width * 0.5} 0H${width * 0.88}L${width * 0.5} ${height}H${width * 0.12}Z`),
  );
/**
 * Shared by the heading of the roads and the one in the admittance atlas, so a new wording changes
 * both.
 */
const free: Text = ['免费奖励', 'Free', '免費獎勵'];

/** A piece of a road that runs from top to bottom, and one that leads from it to the rewards. */
const rail = (fill: string, light: string) =>
  picture(30, 20, tint(INK, rect(0, -4, 30, 28)) + tint(fill, rect(4, -4, 22, 28)) + tint(light, rect(8, -4, 5, 28)));
/**
 * The bars begin 4 before the left edge and end 4 past the right one, so ink shows only above and
 * below the fill, from 0 to 3 and from 11 to 14. That lets pieces be laid end to end without an
 * outline between them; the rail does the same from top to bottom.
 */
const tie = (fill: string) => picture(20, 14, tint(INK, rect(-4, 0, 28, 14)) + tint(fill, rect(-4, 3, 28, 8)));

/** The pictures that all roads share. */
const road = {
  'free_admission.png': heading('blue', 'gift', free),
  'small_animation.png': sweep(70, 125),
  'big_animation.png': sweep(84, 153),
  'grown_bg.png': picture(60, 60, tint('#8fd8ff', rect(0, 0, 60, 60), 0.38)),
  'rail.png': rail('#39437d', '#4a569a'),
  'rail_lit.png': rail(ramps.yellow[2], ramps.yellow[0]),
  'tie.png': tie('#39437d'),
  'tie_lit.png': tie(ramps.yellow[2]),
  'stone.png': picture(132, 156, slab(132, 156, tones.navy, 24, 7)),
  'lane.png': picture(
    60,
    20,
    tint(ramps.violet[3], rect(0, -4, 60, 28), 0.5) + [0, 56].map((x) => tint(ramps.yellow[1], rect(x, -4, 4, 28), 0.8)).join(''),
  ),
  'line.png': picture(60, 4, tint('#1f3f80', rect(0, 0, 60, 2), 0.5) + tint('#8fb8ff', rect(0, 2, 60, 2), 0.35)),
};

/**
 * The position in this list becomes the digit in the file name, from level_00 to level_04, and the
 * last entry alone gets a crown. Adding a ramp at the end therefore moves the crown to it, and
 * inserting one renumbers those after it.
 */
const shields: Ramp[] = ['stone', 'green', 'sky', 'violet', 'orange'];
/**
 * Both states share the ground and the row of three things. What differs is the ramp, the lid of
 * the chest and the lower part: an offer button while closed, a bare plate once open.
 */
const vault = (isOpen: boolean) =>
  picture(640, 300, (say) => {
    // Needed as a name, because the card takes the name while the rays look up their colour in the
    // table with it.
    const ramp: Ramp = isOpen ? 'yellow' : 'night';
    // The clip lies just within the rim of the card, so the burst cannot paint over its border.
    // Rays of size 600 placed at 20, -150 have their middle at 320, 150, which is the middle of
    // the card.
    const ground =
      card(640, 300, ramp, { r: 26, thickness: 9 }) +
      clip(rect(6, 7, 628, 281, 21), at(20, -150, rays(600, ramps[ramp][0], 20, 0.4)));
    // Each entry is an x offset from the middle, a size and something that draws at a given size.
    // The chest also needs options, which is why it is wrapped in a function that passes the size
    // on.
    const hoard = scene(
      [-190, 110, sign('coin')],
      [0, 150, (size) => chest(size, { tier: 'gold', open: isOpen })],
      [190, 110, sign('coin')],
    );
    // Button and words share the middle x of 320: 210 plus half of 220. Moving one means moving
    // the other.
    const offer =
      at(210, 183, button(220, 66)) + fittedText(320, 213, say('获取战令', 'Get the pass', '獲取戰令'), 180, 29, '#935f05');
    return ground + at(320, 176, hoard) + (isOpen ? at(150, 200, plate(340, 50, 20)) : offer);
  });

/**
 * The shared road pictures are spread first, so an entry of the same name further down would
 * replace the shared one in this atlas only.
 */
export const crownbox = defineAtlas('crownbox', {
  ...road,
  'crown_token.png': heading('yellow', 'crown', ['荣耀战令', 'Glory Pass', '榮耀戰令']),
  'skip.png': signed(112, 74, 'green', 'up', ['升级', 'Level up', '升級']),
  'jiemian3.png': picture(380, 110, (say) =>
    wordBubble(380, 110, say('对战获得王冠，集满即可升级！', 'Battles bring crowns, and a full bar is a new level!')),
  ),
  'privilege.png': signed(112, 78, 'yellow', 'crown', ['获取', 'Get pass', '獲取']),
  'privilegeing.png': signed(112, 78, 'green', 'crown', ['已激活', 'Active', '已啟用']),
  ...Object.fromEntries(
    shields.map((ramp, i) => [
      `level_0${i}.png`,
      picture(104, 104, at(5, 8, medal(94, { ramp, pips: 0, crowned: i === shields.length - 1 }))),
    ]),
  ),
  'vault_bg0.png': vault(false),
  'vault_bg1.png': vault(true),
});

/** The road of a strip that runs from left to right. */
const track = (fill: string, light: string) =>
  picture(40, 30, tint(INK, rect(0, 0, 40, 30, 12)) + tint(fill, rect(3, 4, 34, 22, 9)) + tint(light, rect(9, 7, 22, 5, 2)));

/**
 * Uses the same road pieces as the crownbox atlas, so a change to one of them shows in both. The
 * name crown_token.png occurs in both atlases with different words, and the two must not be mixed
 * up.
 */
export const format = defineAtlas('format', {
  ...road,
  'crown_token.png': heading('yellow', 'crown', ['赛季特权', 'Privilege', '賽季特權']),
  'challenge.png': signed(112, 78, 'blue', 'trophy', ['赛季奖励', 'Prizes', '賽季獎勵']),
  'bubble.png': picture(380, 110, (say) =>
    wordBubble(380, 110, say('赢得对战，获得奖杯，领取奖励！', 'Won battles bring trophies, and trophies bring these!')),
  ),
  'season.png': picture(60, 60, card(60, 60, 'violet', { r: 14 })),
  'track.png': track('#39437d', '#4a569a'),
  'track_best.png': track(ramps.sky[2], ramps.sky[1]),
  'track_lit.png': track(ramps.yellow[2], ramps.yellow[0]),
  'track_beyond.png': track(ramps.orange[2], ramps.orange[0]),
  'track_tick.png': picture(10, 40, tint(INK, rect(0, 0, 10, 40, 5)) + tint(ramps.stone[0], rect(3, 3, 4, 34, 2))),
  'track_arrow.png': picture(20, 30, tint(INK, 'M0 15L20 0V30Z') + tint('#ffffff', 'M5 15L17 6V24Z')),
});

/** Sparks that dance around something special. */
export const signEffect = defineAnimation(
  'effect/sign',
  animate(8, 143, 143, (time) =>
    flying(
      7,
      54,
      (i) => {
        // Despite its name this is 0 when a spark is at its brightest and 1 at both ends of its
        // cycle. The step of 0.37 gives the seven sparks different phases, and the remainder makes
        // each start again whenever time has grown by 1.
        const life = Math.abs(((time + i * 0.37) % 1) * 2 - 1);
        // Opacity and size grow together. With time 0.25 and i 1 the phase is 0.62 and life 0.24,
        // so the star has opacity 0.76 and a size of about 14.4. The added 3 keeps the size above
        // zero when the spark has faded out.
        return fade(1 - life, tint('#ffffff', star(4, round(15 * (1 - life)) + 3, 3)));
      },
      time * 25,
    ),
  ),
);

/**
 * The clip is needed because the rays start above and left of the picture and the clouds reach
 * past its edges. The things stand around x 184 and the words are centred on 524 with 320 to fill,
 * so they keep to 364 through 684 and leave the left side free.
 */
const banner = (ramp: Ramp, things: string, [cn, en, tw]: Text) =>
  picture(
    720,
    202,
    (say) =>
      tint(down(ramps[ramp][1], ramps[ramp][2]), rect(0, 0, 720, 202)) +
      clip(
        rect(0, 0, 720, 202),
        at(-130, -250, rays(720, ramps[ramp][0], 22, 0.5)) + at(500, 130, cloud(200)) + at(-40, 150, cloud(170)),
      ) +
      at(184, 184, things) +
      fittedText(524, 84, say(cn, en, tw), 320, 50),
  );

// One poster a season; after a year they come round again.
const seasons: [name: Text, ramp: Ramp, kind: Kind, guest: CreatureName][] = [
  [['烈焰赛季', 'Season of Embers', '烈焰賽季'], 'red', 'fire', 'hothead'],
  [['寒冰赛季', 'Season of Frost', '寒冰賽季'], 'sky', 'ice', 'storm'],
  [['樱花赛季', 'Season of Blossoms', '櫻花賽季'], 'pink', 'sakura', 'moth'],
  [['疾风赛季', 'Season of Gales', '疾風賽季'], 'teal', 'wind', 'gatecrasher'],
  [['丛林赛季', 'Season of Leaves', '叢林賽季'], 'green', 'leaf', 'walker'],
  [['骄阳赛季', 'Season of the Sun', '驕陽賽季'], 'orange', 'sun', 'phoenix'],
  [['潮汐赛季', 'Season of Tides', '潮汐賽季'], 'blue', 'wave', 'crab'],
  [['雷霆赛季', 'Season of Thunder', '雷霆賽季'], 'violet', 'bolt', 'golem'],
  [['巨龙赛季', 'Season of Dragons', '巨龍賽季'], 'green', 'dragon', 'dragon'],
  [['南瓜赛季', 'Season of Pumpkins', '南瓜賽季'], 'orange', 'pumpkin', 'ghost'],
  [['月光赛季', 'Season of the Moon', '月光賽季'], 'night', 'moon', 'dozer'],
  [['星辰赛季', 'Season of Stars', '星辰賽季'], 'violet', 'star', 'conjurer'],
];
/**
 * The position decides the size on the poster: the first line is set at 32, later ones at 25.
 */
const newSeason: Text[] = [
  ['新赛季开始了！', 'A new season begins!', '新賽季開始了！'],
  ['赢得对战，冲击更高段位', 'Win battles, climb the leagues', '贏得對戰，衝擊更高段位'],
];
/**
 * The parameter type is taken from the table, so a changed column there shows up here as a type
 * error. The frame and the season's name are left to headed, and the callback draws only what goes
 * inside.
 */
const poster = ([name, ramp, kind, guest]: (typeof seasons)[number]) =>
  headed(620, 760, ramp, '', name, (say) => {
    // The sky ends at y 573, which leaves the strip below it for the two lines of text.
    const sky = tint(down(ramps[ramp][1], ramps[ramp][2]), rect(11, 13, 598, 560, 9));
    // Clipped to the same rectangle as the sky, because the clouds reach beyond both sides: the
    // right one starts at 380 and is 280 wide, past the poster's 620.
    const light = clip(
      rect(11, 13, 598, 560, 9),
      at(-90, -110, rays(800, ramps[ramp][0], 24, 0.45)) + at(-40, 470, cloud(280)) + at(380, 480, cloud(280)),
    );
    const cast = scene([-130, 210, monster(guest)], [110, 240, die(kind)]);
    // Lines are 38 apart, so they land at 612 and 650.
    const lines = newSeason.map(([cn, en, tw], i) => fittedText(310, 612 + i * 38, say(cn, en, tw), 540, i ? 25 : 32));
    // Later strings paint over earlier ones, so the guest and the die must follow the clouds to
    // stand in front of them.
    return sky + light + at(250, 40, icon(120, 'trophy')) + at(310, 552, cast) + lines.join('');
  });

/**
 * Season posters are numbered by their place in the table, from season_bg_1 to season_bg_12, so
 * inserting a season in the middle shifts the files of all that follow. The art handed to headed
 * and perks is laid out on a square of 140: icons and medals fill it directly, while scenes are
 * built around x 0 and so are moved 70 to the right.
 */
export const seasonPictures = definePictures('bg', {
  'crown_title.png': banner(
    'orange',
    scene([-110, 110, die('star')], [0, 140, sign('crown')], [112, 110, (size) => chest(size, { tier: 'crown' })]),
    ['皇家通行证', 'Crown Pass', '皇家通行證'],
  ),
  'format_banner01.jpg': banner(
    'blue',
    scene(
      [-110, 116, (size) => medal(size)],
      [0, 140, sign('trophy')],
      [112, 116, (size) => medal(size, { ramp: 'red', pips: 5 })],
    ),
    ['奖杯之路', 'Trophy Road', '獎盃之路'],
  ),
  'crown_token.png': picture(
    560,
    150,
    (say) =>
      card(560, 150, 'orange', { r: 22, thickness: 8 }) +
      clip(rect(6, 7, 548, 132, 17), at(-60, -120, rays(390, ramps.orange[0], 18, 0.5))) +
      at(130, 124, scene([-44, 96, sign('crown')], [52, 96, (size) => chest(size, { tier: 'royal' })])) +
      fittedText(382, 70, say('尊享奖励', 'Twice the loot', '尊享獎勵'), 300, 42),
  ),
  'crown_banner.png': perks('orange', icon(140, 'crown'), ['荣耀战令', 'Glory Pass', '榮耀戰令'], []),
  'league_bg.png': perks(
    'violet',
    icon(140, 'trophy'),
    ['赛季特权', 'Season Privilege', '賽季特權'],
    [
      ['gift', ['奖杯之路额外奖励', 'Extra trophy road rewards', '獎盃之路額外獎勵']],
      ['flag', ['附赠冬日市集战场', 'The Winter Market battlefield', '附贈冬日市集戰場']],
      ['up', ['已达成的奖励立即可领', 'Reached steps pay at once', '已達成的獎勵立即可領']],
    ],
  ),
  'rankrewardbg.png': headed(656, 1000, 'red', medal(140, { ramp: 'red', pips: 5 }), ['段位礼包', 'League Rewards', '段位禮包']),
  'baoshang_bg.png': headed(
    656,
    1120,
    'red',
    at(70, 148, scene([-150, 104, die('dagger')], [0, 132, die('berserker', true)], [150, 104, die('target')])),
    ['暴击排行', 'Critical Hitters', '暴擊排行'],
  ),
  'caristmas_boss_bg.png': headed(
    680,
    800,
    'violet',
    at(70, 150, scene([-170, 130, monster('urchin')], [0, 150, monster('golem')], [170, 130, monster('demon')])),
    ['击退首领', 'Boss Hunt', '擊退首領'],
  ),
  'victory_bg.png': headed(
    656,
    904,
    'orange',
    at(70, 148, scene([-156, 108, die('fire')], [0, 144, sign('trophy')], [156, 108, die('ice')])),
    ['赢对战得豪礼', 'Winner’s Gifts', '贏對戰得豪禮'],
  ),
  'duel_bg.png': headed(
    656,
    904,
    'teal',
    at(70, 148, scene([-156, 108, die('katana')], [0, 144, sign('swords')], [156, 108, die('hammer')])),
    ['对决之王', 'King of Duels', '對決之王'],
  ),
  'admittance_bg.png': headed(
    656,
    1130,
    'pink',
    at(70, 140, scene([-150, 112, die('cake')], [0, 136, cake], [150, 112, die('firecracker')])),
    ['周年通行证', 'Anniversary Pass', '週年通行證'],
  ),
  'admittanceprivilege.png': perks(
    'pink',
    icon(140, 'gift'),
    ['周年特权', 'Anniversary Privilege', '週年特權'],
    [
      ['gift', ['解锁第二排奖励', 'A second reward at each level', '解鎖第二排獎勵']],
      ['check', ['已达成的等级立即可领', 'Reached levels pay at once', '已達成的等級立即可領']],
      ['crown', ['满级可得王者宝箱', 'A King’s Chest at the end', '滿級可得王者寶箱']],
    ],
  ),
  ...Object.fromEntries(seasons.map((season, i) => [`season_bg_${i + 1}.png`, poster(season)])),
});

/**
 * Ramps and dice kinds are two lists matched by position: number 1 is an iron die on stone, number
 * 4 a sun die on orange. Both must keep the same length and order.
 */
export const criticalstrikerank = defineAtlas('criticalstrikerank', {
  'baoshang_wzd.png': picture(140, 52, plate(140, 52, 18)),
  ...Object.fromEntries(
    (['stone', 'sky', 'violet', 'orange'] as const).map((ramp, i) => [
      `baoshang_touzi_${i + 1}.png`,
      picture(
        100,
        100,
        card(100, 100, ramp, { r: 22 }) + at(14, 12, dice(72, { kind: (['iron', 'ice', 'star', 'sun'] as const)[i] })),
      ),
    ]),
  ),
});

export const bossraid = defineAtlas('bossraid', {
  'all.png': picture(64, 64, badge(64, 'friends', { ramp: 'violet' })),
  'own.png': picture(64, 64, badge(64, 'swords', { ramp: 'red' })),
});

/**
 * Borrows the headings and buttons of the roads but not their shared set, so line.png here is a
 * separate picture, 8 high instead of 4.
 */
export const admittance = defineAtlas('admittance', {
  'free_icon.png': heading('blue', 'gift', free),
  'privilege_icon.png': heading('yellow', 'crown', ['特权奖励', 'Privilege', '特權獎勵']),
  'privilege_0.png': signed(112, 78, 'yellow', 'crown', ['购买特权', 'Privilege', '購買特權']),
  'privilege_1.png': signed(112, 78, 'green', 'crown', ['已拥有', 'Active', '已擁有']),
  'level_bg.png': picture(76, 76, card(76, 76, 'orange', { r: 24 })),
  'line.png': picture(60, 8, strip(60, 8, '#fff17c', { r: 4 })),
});

/**
 * The keys become file names, so renaming one renames its picture.
 */
const halls: Record<string, [ramp: Ramp, drawn: string]> = {
  bg_liansai: ['blue', 'trophy'],
  bg_huangg: ['orange', 'crown'],
  bg_xietong: ['green', 'handshake'],
  bg_chiji: ['violet', 'swords'],
  bg_worldboss: ['red', 'dragon'],
};
/**
 * The dark veil goes from clear at y 220 to about two thirds opaque at the bottom (aa is 170 of
 * 255), so the burst above it keeps its colour. The sign is added last, at a fifth of full
 * opacity, in the lower right corner.
 */
export const hallfame = defineAtlas('hallfame', {
  ...Object.fromEntries(
    Object.entries(halls).map(([name, [ramp, drawn]]) => [
      `${name}.png`,
      picture(
        296,
        513,
        card(296, 513, ramp, { r: 24, thickness: 8 }) +
          clip(
            rect(6, 7, 284, 494, 19),
            at(-102, -90, rays(500, ramps[ramp][0], 20, 0.45)) + tint(down('#1c265800', '#1c2658aa'), rect(0, 220, 296, 290)),
          ) +
          `<g opacity=".2">${at(198, 402, icon(96, drawn))}</g>`,
      ),
    ]),
  ),
  'gift.png': picture(48, 48, badge(48, 'gift', { ramp: 'red' })),
  'history.png': picture(48, 48, badge(48, 'book', { ramp: 'sky' })),
});
