// What the shop shows beside its goods: banners, grounds of packs, privilege cards and the frames of its pop-ups.

import { offers } from '../../tables/shop';
import type { Text } from '../../tables/text';
import { dice } from '../dice/dice';
import type { Kind } from '../dice/kinds';
import {
  at,
  badge,
  card,
  chest,
  clip,
  down,
  fittedSize,
  glow,
  icon,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  text,
  tilt,
  tint,
  words,
} from '../kit';
import { offerLooks, sheet } from '../posters';
import { defineAtlas, definePictures, type Picture, picture, type Say } from '../recipe';
import { heap } from './market';

/** A card with light that breaks out behind a point of it. */
const lit = (w: number, h: number, ramp: Ramp, x = w / 2, y = h / 2) =>
  card(w, h, ramp, { r: 26, thickness: 9 }) +
  clip(rect(6, 7, w - 12, h - 19, 21), at(x - h * 1.5, y - h * 1.5, rays(h * 3, ramps[ramp][0], 20, 0.5)));
/** The same card with a large faint sign on it. */
const ground = (ramp: Ramp, sign: string) =>
  picture(650, 304, lit(650, 304, ramp) + clip(rect(6, 7, 638, 285, 21), `<g opacity=".14">${at(420, 40, icon(250, sign))}</g>`));
/**
 * Markup that comes later is painted over what came before, so the glow lies at the back, the rays
 * over it and the art on top. Glow and rays both span the full `size`, while the art is not moved
 * or scaled: a caller must place it inside that square itself.
 */
const shining = (size: number, art: string) => glow(size, '#fff6b8', 0.8) + rays(size, '#ffffff', 14, 0.7) + art;
/**
 * The light's square is 1.7 times the die, which leaves 0.35 of a die on the left and on the right
 * (0.35 + 1 + 0.35). From the top it is 0.42, so the die sits a little low. With a size of 160 the
 * square is 272 and the die stands at 56, 67.2.
 */
const star = (kind: Kind, size: number) => shining(size * 1.7, at(size * 0.35, size * 0.42, dice(size, { kind })));

/**
 * The card is 650 wide on a picture of 720, so it is moved 35 to the right to stand in the middle,
 * and the spare margin has no ground behind it. The centre of its light falls at 195, 150 of the
 * picture. The star's square of 272 starts at 62, 6, which puts its centre at 198, 142, close to
 * that light; move one and the other must follow. Gem and coin come after the die and may overlap
 * its rays.
 */
const gift = (kind: Kind, ramp: Ramp, title: Text, about: Text) =>
  picture(
    720,
    304,
    (say) =>
      at(35, 0, lit(650, 304, ramp, 160, 150)) +
      at(62, 6, star(kind, 160)) +
      at(262, 196, icon(76, 'gem')) +
      at(60, 200, icon(72, 'coin')) +
      words(say, title, 500, 140, 320, 48, down('#ffffff', '#ffffff', '#fff3b0')) +
      words(say, about, 500, 188, 310, 28),
  );

/**
 * `art` is expected to fill a square of about 200. Put at 58, 16, its centre is then 158, 116, the
 * very point from which the card's light breaks out and half of the width of 316. The ribbon has
 * to come before the title, since both share the band from 216 to 262 and the later one is painted
 * on top. The smaller line at 298 stands clear below the ribbon.
 */
const privilege = (ramp: Ramp, art: string, title: Text, about: Text) =>
  picture(
    316,
    400,
    (say) =>
      lit(316, 400, ramp, 158, 116) +
      at(58, 16, art) +
      words(say, about, 158, 298, 270, 22) +
      at(16, 216, ribbon(284, 46, { tone: 'red' })) +
      words(say, title, 158, 248, 212, 29),
  );
/**
 * `count` goes to `heap` as it is. The weekly, monthly and royal cards pass 1, 3 and 6, so a
 * dearer card shows a richer pile. The square of 200 is the size that `privilege` places its art
 * for.
 */
const gems = (count: number) => shining(200, at(2, 0, heap('gem', count), 1.5));

/**
 * The sign is the name of an icon and is a plain string, so the type does not catch a misspelt
 * one. The line holds simplified Chinese, English and traditional Chinese in that order, and is
 * spread into `say`. `perks` gives row i an icon at 34 + 84i and its words at 74 + 84i: with four
 * rows the last icon runs from 286 to 344. Nothing there limits the number of rows, so a longer
 * list moves down towards the place of the button.
 */
export type Perk = readonly [sign: string, line: Text];
/** The frame of a card's pop-up: what it brings stands on its paper, with room for a button below. */
export const perks = (ramp: Ramp, art: string, title: Text, lines: readonly Perk[]) =>
  sheet(620, 800, ramp, art, title, (say) =>
    lines
      .map(
        ([sign, line], i) =>
          at(34, 34 + i * 84, icon(58, sign)) +
          text(112, 74 + i * 84, say(...line), fittedSize(say(...line), 420, 27), {
            color: '#37444c',
            outline: 'none',
            anchor: 'start',
          }),
      )
      .join(''),
  );

/**
 * The signs are 120 wide and 148 apart, a spacing made for three: they start at 76, 224 and 372
 * and end at 492, so their middle is 284, next to the 282 used for the line below. A fourth would
 * end at 640, which is wider than the sheet's 620.
 */
const advert = (ramp: Ramp, title: Text, signs: string[], line: Text) =>
  sheet(
    620,
    700,
    ramp,
    chest(140, { tier: 'royal' }),
    title,
    (say) => signs.map((sign, i) => at(76 + i * 148, 44, icon(120, sign))).join('') + words(say, line, 282, 226, 500, 32),
  );

/** A recharge gift as its row of the shop table lists it: the die between the two other things, over a plate for words. */
function giftOf(say: Say, id: number, kind: Kind, second: string): string {
  // The entries of `sells` are read by position: the die first, then the second thing, then the
  // gold, and from each of them just the count. Reordering the row in the table would put the
  // counts under the wrong pictures. The die's kind and the art of the second thing are not read
  // from the table but come from the caller, and must be kept in step with the row by hand. An id
  // that is not in the table makes this line throw when the picture is drawn.
  const [[, dieCount], [, secondCount], [, gold]] = offers.find((offer) => offer.id === id)!.sells;
  return (
    at(170, -6, glow(260, '#ffe566', 0.9) + rays(260, '#ffffff', 14, 0.9)) +
    at(222, 50, dice(156, { kind })) +
    at(56, 92, second) +
    at(436, 84, heap('coin', 6), 0.9) +
    text(108, 236, `x${secondCount}`, 30) +
    words(say, [`传说骰子 x${dieCount}`, `Legend x${dieCount}`, `傳說骰子 x${dieCount}`], 300, 250, 220, 30, '#fff17c') +
    text(494, 236, `x${gold}`, 30) +
    at(18, 364, tint('#2f4a99', rect(0, 0, 564, 102, 18)))
  );
}

/**
 * Here `gems` is the number of diamonds and hides the function `gems` of this module. The result
 * is a whole row with its icon; the weekly card takes just the words out of it with
 * `daily(20)[1]`, so card and pop-up name the same amount.
 */
const daily = (gems: number): Perk => ['gem', [`每天领取${gems}钻石`, `${gems} diamonds every day`, `每天領取${gems}鑽石`]];
/**
 * The amount is written inside the strings, unlike in `daily`, so a change has to be made in all
 * three languages.
 */
const royal: Perk = ['gift', ['每天80钻石和一个铁宝箱', '80 diamonds and a chest a day', '每天80鑽石和一個鐵寶箱']];
const trophies: Perk = ['trophy', ['每场胜利多得3个奖杯', '3 more trophies for a win', '每場勝利多得3個獎盃']];
/**
 * This row is the one difference between `monthly_card_bg.png` and `monthly_card_bg_1.png`.
 */
const noAdvert: Perk = ['film', ['每日特价免广告刷新', 'New daily goods, no advert', '每日特價免廣告刷新']];
const queue: Perk = ['hourglass', ['宝箱可以排队解锁', 'Chests queue up to unlock', '寶箱可以排隊解鎖']];
/**
 * `big_monthly_card_02.png` has this row and `big_monthly_card_01.png` goes without it; otherwise
 * the two are alike.
 */
const mall: Perk = [
  'refresh',
  ['黄金段位起，高级商城免费刷新', 'Free mall restocks from Gold I', '黃金段位起，高級商城免費刷新'],
];
const packs: Perk = ['crown', ['可购买特权礼包', 'Opens privilege packs', '可購買特權禮包']];
/**
 * Each list given to `perks` ends with this row, so the length of a card is found at the foot of
 * its pop-up.
 */
const days = (count: number): Perk => ['calendar', [`持续${count}天`, `For ${count} days`, `持續${count}天`]];

/**
 * The pictures follow `offerLooks`: a new look there adds a `shop_<name>.png` here with no further
 * work. The return type on the arrow is needed because TypeScript would otherwise take the pair
 * for a plain array of mixed values. `Object.fromEntries` lets a later entry replace an earlier
 * one of the same name, but the chest banner has no `shop_` in front and cannot meet one of the
 * looks.
 */
export const offerGrounds = definePictures(
  'activebanner',
  Object.fromEntries([
    ...Object.entries(offerLooks).map(([name, [ramp, sign]]): [string, Picture] => [`shop_${name}.png`, ground(ramp, sign)]),
    [
      'chest_shop_banner.png',
      picture(
        650,
        124,
        (say) => lit(650, 124, 'violet', 100, 60) + words(say, ['双倍概率', 'Twice as likely', '雙倍機率'], 390, 62, 240, 34),
      ),
    ],
  ]),
);

/**
 * The three banners of 650 by 220 share one layout: light from 150, 110, a shining square of 190
 * at 40, 16, and words at 440. Art inside that square is centred near 95, such as a die of 110 at
 * 40. The small tilted things are first moved back by half their size, a die of 72 by 36, so that
 * they turn about their own middle. The pop-ups of the cards pass an empty string as art and bring
 * no picture for the head of the sheet.
 */
export const shopPictures = definePictures('bg', {
  'banner_01.png': gift(
    'sun',
    'red',
    ['首充送太阳', 'The Sun is on us', '首儲送太陽'],
    ['任意金额即可领取', 'with any purchase', '任意金額即可領取'],
  ),
  'banner_02.png': gift(
    'pegasus',
    'violet',
    ['天马驾到', 'Enter Pegasus', '天馬駕到'],
    ['累计充值100元即可领取', 'once you have spent ¥100', '累計儲值100元即可領取'],
  ),
  'banner_awake.png': picture(
    650,
    220,
    (say) =>
      lit(650, 220, 'orange', 150, 110) +
      at(40, 16, shining(190, at(32, 28, icon(128, 'blaze')))) +
      tilt(212, 150, -12, at(-36, -36, dice(72, { kind: 'ice' }))) +
      tilt(54, 166, 14, at(-30, -30, dice(60, { kind: 'leaf' }))) +
      words(say, ['觉醒熔炼', 'Awakening Furnace', '覺醒熔煉'], 440, 106, 360, 46, down('#ffffff', '#ffffff', '#fff3b0')) +
      words(say, ['多余的传说，炼成觉醒水晶', 'Spare legends become crystals', '多餘的傳說，煉成覺醒水晶'], 440, 148, 350, 24),
  ),
  'crown_recharge.png': picture(
    650,
    220,
    (say) =>
      lit(650, 220, 'violet', 150, 110) +
      at(40, 16, shining(190, at(27, 22, icon(136, 'crown')))) +
      tilt(212, 158, 10, at(-38, -38, chest(76, { tier: 'royal' }))) +
      tilt(56, 164, -14, at(-30, -30, icon(60, 'gem'))) +
      words(say, ['皇家通行证', 'The Crown Pass', '皇家通行證'], 440, 106, 360, 46, down('#ffffff', '#ffffff', '#fff3b0')) +
      words(say, ['赢得王冠，级级有奖', 'Win crowns, claim every level', '贏得王冠，級級有獎'], 440, 148, 350, 24),
  ),
  'banner_lucky.png': picture(
    650,
    220,
    (say) =>
      lit(650, 220, 'green', 150, 110) +
      at(40, 16, shining(190, at(40, 36, dice(110, { kind: 'star' })))) +
      tilt(56, 164, -14, at(-30, -30, icon(60, 'gem'))) +
      words(say, ['幸运卡牌', 'Lucky Cards', '幸運卡牌'], 440, 106, 360, 46, down('#ffffff', '#ffffff', '#fff3b0')) +
      words(say, ['翻开卡牌，试试手气', 'Turn a card, try your luck', '翻開卡牌，試試手氣'], 440, 148, 350, 24),
  ),
  'daily_banner.png': picture(
    650,
    124,
    (say) =>
      lit(650, 124, 'green', 80, 60) +
      at(26, 6, icon(104, 'shop')) +
      words(say, ['今天有什么好东西？', 'What have we got today?', '今天有什麼好東西？'], 380, 70, 440, 36),
  ),
  'gift_bg_3.png': ground('pink', 'star'),
  'gift_bg_4.png': ground('orange', 'crown'),

  'privilege_card_05.png': privilege('teal', gems(1), ['周卡', 'Weekly Card', '週卡'], daily(20)[1]),
  'privilege_card_01.png': privilege(
    'blue',
    gems(3),
    ['月卡', 'Monthly Card', '月卡'],
    ['钻石，还免广告', 'Diamonds, fewer adverts', '鑽石，還免廣告'],
  ),
  'privilege_card_04.png': privilege(
    'night',
    gems(6),
    ['至尊月卡', 'Royal Card', '至尊月卡'],
    ['更多钻石和宝箱', 'More diamonds, and chests', '更多鑽石和寶箱'],
  ),
  'privilege_card_03.png': privilege(
    'red',
    at(10, 6, shining(180, at(25, 25, icon(130, 'medalStar')))),
    ['段位基金', 'League Rewards', '段位基金'],
    ['段位越高，领得越多', 'Pays as you climb', '段位越高，領得越多'],
  ),
  'privilege_card_02.png': privilege(
    'violet',
    at(10, 6, shining(180, at(25, 25, icon(130, 'crown')))),
    ['赛季特权', 'Season Privilege', '賽季特權'],
    ['双份段位奖励', 'Twice the league rewards', '雙份段位獎勵'],
  ),

  'week_card_bg.png': perks('teal', '', ['周卡', 'Weekly Card', '週卡'], [daily(20), packs, days(7)]),
  'monthly_card_bg.png': perks('blue', '', ['月卡', 'Monthly Card', '月卡'], [daily(50), noAdvert, queue, days(30)]),
  'monthly_card_bg_1.png': perks('blue', '', ['月卡', 'Monthly Card', '月卡'], [daily(50), queue, days(30)]),
  'big_monthly_card_02.png': perks('night', '', ['至尊月卡', 'Royal Card', '至尊月卡'], [royal, trophies, mall, days(30)]),
  'big_monthly_card_01.png': perks('night', '', ['至尊月卡', 'Royal Card', '至尊月卡'], [royal, trophies, days(30)]),

  'tt_monthly_card_bg.png': perks('blue', '', ['月卡', 'Monthly Card', '月卡'], [daily(50), queue, packs, days(30)]),
  'tt_big_monthly_card_02.png': perks('night', '', ['至尊月卡', 'Royal Card', '至尊月卡'], [royal, trophies, packs, days(30)]),

  'charge_02.png': sheet(
    656,
    790,
    'red',
    icon(140, 'gift'),
    ['首充有礼', 'First Purchase', '首儲有禮'],
    (say) =>
      giftOf(say, 31, 'sun', icon(104, 'gem')) +
      words(say, ['任意金额，太阳到家', 'Any purchase brings the Sun', '任意金額，太陽到家'], 300, 426, 500, 32),
  ),
  'charge_01.png': sheet(656, 790, 'violet', icon(140, 'crown'), ['累充有礼', 'Loyal Customer', '累儲有禮'], (say) =>
    giftOf(say, 32, 'pegasus', chest(104, { tier: 'king' })),
  ),
  'dicegrowgift_bg.png': sheet(620, 740, 'teal', icon(140, 'gift'), ['骰子助力包', 'A Boost for Your Dice', '骰子助力包']),
  'gradeGrowth_bg.png': sheet(620, 720, 'green', chest(140, { tier: 'gold' }), ['成长礼包', 'Growing Up', '成長禮包']),
  'format_gift_bg.png': sheet(656, 816, 'blue', icon(140, 'swords'), ['阵容礼包', 'Line-up Pack', '陣容禮包']),
  'special_banner.png': advert(
    'orange',
    ['限时特价', 'Limited Offers', '限時特價'],
    ['gift', 'gem', 'coin'],
    ['今天的礼包，最多省八成', 'Today’s packs: up to 80% off', '今天的禮包，最多省八成'],
  ),
  'time_banner.png': advert(
    'pink',
    ['限时热卖', 'Hot Right Now', '限時熱賣'],
    ['flame', 'gift', 'hourglass'],
    ['传说宝箱，卖完即止', 'Legendary chests, while they last', '傳說寶箱，賣完即止'],
  ),
});

/**
 * The badge is as large as its picture, so both sizes have to change together.
 */
export const giftIcon = defineAtlas('giftbag', {
  'hot_events_icon.png': picture(84, 84, badge(84, 'flame', { ramp: 'orange' })),
});
