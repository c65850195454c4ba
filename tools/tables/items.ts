/*
 * Builds the rows of the article, treasure, shop and everydayshop tables from the content lists.
 * Each table is a constant worked out while the module loads, so the arrow functions and constants
 * it uses must stand above it. Item numbers tie the tables together: an article row defines an
 * item under a number from one of the small id functions, and chest contents, offers and daily
 * goods refer to it by the same number. Texts stay in all languages here and are resolved when the
 * files are written.
 */
import { chests, choiceChests } from '../../content/tables/chests';
import { emotes, skins } from '../../content/tables/collection';
import { dice } from '../../content/tables/dice';
import { items } from '../../content/tables/items';
import { avatars } from '../../content/tables/profile';
import { dailyGoods, type Offer, offers } from '../../content/tables/shop';
import type { Text } from '../../content/tables/text';
import { ItemType, Quality } from '../../src/protocol';
import { Currency } from '../../src/protocol/codes';
import { itemOf, materialOf, qualityOf } from './dice';
import { type RawRow, reward } from './raw';

/**
 * Each kind of item has its own block of numbers, so the content can count its ids from small
 * numbers: skin 3 becomes item 1004003. Skin ids must stay below 3000, and emote and avatar ids
 * below 1000, or they run into the next block.
 */
export const skinItem = (id: number) => 1004000 + id;
export const emoteItem = (id: number) => 1007000 + id;
export const avatarItem = (id: number) => 1008000 + id;
const packItem = (offer: Offer) => 1009000 + offer.id;

/**
 * `rest` is spread last, so it overrides the defaults. A key that is present with the value
 * undefined also wins over its default, and the column is then left out of the file.
 */
const article = (id: number, name: Text, iconName: string, articleType: number, rest: RawRow): RawRow => ({
  id,
  name,
  iconName: `${iconName}.png`,
  articleType,
  subType: 1,
  type: 0,
  pinzhi: 1,
  add: '1',
  ...rest,
});

/**
 * Only the first X of each pattern is replaced, so a pattern may hold just one. The result has no
 * traditional text even if the name has one; `inLanguage` then converts the filled-in simplified
 * text.
 */
const withName = (cn: string, en: string, [nameCn, nameEn]: Text): Text => [cn.replace('X', nameCn), en.replace('X', nameEn)];

const CHOICES_PER_CHEST = 8;
/**
 * Takes the first eight dice of the quality in the order of the dice list, so reordering that list
 * changes what a choice chest offers. With fewer than eight dice it offers those there are.
 */
const choices = (quality: number, cards: number) =>
  dice
    .filter((die) => qualityOf(die) === quality)
    .slice(0, CHOICES_PER_CHEST)
    .map((die) => [itemOf(die), cards] as const);

/**
 * Offers become a pack item only if they sell more than one thing. `shopRows` tests the same
 * condition before it refers to `packItem`, so both must change together, or an offer would point
 * to an item without a row.
 */
export const articleRows: RawRow[] = [
  ...items.map((item) =>
    article(item.id, item.name, item.icon, ItemType.currency, {
      pinzhi: item.quality,
      description: item.about,
      obtain: item.hint && 1,
      produce: item.shines && 1,
    }),
  ),
  ...dice.map((die) =>
    article(itemOf(die), die.name, `sz_${die.id}`, ItemType.dice, {
      pinzhi: qualityOf(die),
      description: die.about,
      secondid: die.id,
      produce: qualityOf(die) === 4 ? 1 : undefined,
    }),
  ),
  ...dice
    .filter((die) => die.awakening)
    .map((die) =>
      article(materialOf(die), withName('X之魂', 'Soul of X', die.name), `jx_${die.id}`, ItemType.material, {
        pinzhi: 4,
        description: withName('觉醒“X”所需的材料。', 'Awakens X. Handle with care, it hums.', die.name),
        obtain: 1,
      }),
    ),
  ...chests.map((chest) =>
    article(chest.item, chest.name, `bx_${chest.icon}`, ItemType.chest, {
      pinzhi: chest.quality,
      icon: `bx_${chest.icon}_open.png`,
      type: chest.battleMinutes ? 1 : 0,
      description: chest.about,
      secondid: chest.id,
      produce: chest.quality === 4 ? 1 : undefined,
    }),
  ),
  ...choiceChests.map((chest) =>
    article(chest.item, chest.name, `bx_zixuan_${chest.quality}`, ItemType.choice, {
      pinzhi: chest.quality,
      icon: `bx_zixuan_${chest.quality}_open.png`,
      type: 1,
      description: chest.about,
      ids: reward(...choices(chest.quality, chest.cards)),
    }),
  ),
  ...skins.map((skin) =>
    article(skinItem(skin.id), skin.name, `pf_${skin.id}`, ItemType.skin, {
      pinzhi: 3,
      description: skin.about,
      secondid: skin.id,
    }),
  ),
  ...emotes.map((emote) =>
    article(emoteItem(emote.id), emote.name, emote.icon, ItemType.emote, {
      pinzhi: 2,
      description: ['在对战中表达你的心情。', 'Says in battle what words cannot.'],
      secondid: emote.id,
    }),
  ),
  ...avatars.map((avatar) =>
    article(avatarItem(avatar.id), avatar.name, avatar.icon, ItemType.avatar, {
      pinzhi: 2,
      description: avatar.about ?? ['换个样子见人。', 'A new face to show the world.'],
      secondid: avatar.id,
    }),
  ),
  ...offers
    .filter((offer) => offer.sells.length > 1)
    .map((offer) =>
      article(packItem(offer), offer.name, `lb_${offer.picture ?? 'pack'}`, ItemType.pack, {
        pinzhi: 3,
        description: offer.title ?? offer.name,
        ids: reward(...offer.sells),
        secondid: offer.lineUp,
      }),
    ),
];

/**
 * The position is the quality less one, here and in RARITIES. The words are the beginnings of
 * column names: the band at index 1 fills "bluenum", "bluetype" and "blueprobability".
 */
const BANDS = ['white', 'blue', 'purple', 'orange'];
const RARITIES: Text[] = [
  ['普通', 'Normal'],
  ['稀有', 'Rare'],
  ['史诗', 'Epic'],
  ['传说', 'Legendary'],
];
/**
 * Row ids leave a hundred numbers to each chest, so more than 100 levels would run into the ids of
 * the next one.
 */
const MAX_LEVEL = 50;

/** One diamond buys this many seconds of waiting. */
const SECONDS_PER_DIAMOND = 600;

/**
 * Filters the dice list instead of mapping `ids`, so the result follows the order of the dice,
 * names a repeated id once and passes over ids that no die has.
 */
const oneOfEach = (ids: readonly number[]) =>
  reward(...dice.filter(({ id }) => ids.includes(id)).map((die) => [itemOf(die), 1] as const));

/** The dice that a chest may bring in one quality; its window lists them for the two best qualities. */
const diceOfQuality = (quality: number) => oneOfEach(dice.filter((die) => qualityOf(die) === quality).map(({ id }) => id));

/**
 * A chest with growth gets one row for each level from 1 to 50; a chest without gets a single row
 * whose level stays empty.
 */
export const treasureRows: RawRow[] = chests.flatMap((chest) => {
  const row = (level?: number): RawRow => {
    // Growth is linear, not compounded: with a growth of 0.1, level 11 gives 1 + 0.1 × 10 = 2,
    // twice the cards and gold. Level 1, a missing level and a missing growth all give 1.
    const grown = 1 + (chest.growth ?? 0) * ((level ?? 1) - 1);
    // A missing band still yields an empty object, because the index decides the quality of the
    // bands after it. The third entry of a band is its chance in thousandths; without one the band
    // counts as certain.
    const bands = chest.bands.map((band, index): RawRow => {
      if (!band) return {};
      const [cards, kinds] = band;
      const name = BANDS[index];
      return {
        [`${name}num`]: Math.round(cards * grown),
        [`${name}type`]: kinds,
        [`${name}probability`]: band[2],
        ...(index + 1 >= Quality.epic && { [`${name}display`]: 1, [`${name}article`]: diceOfQuality(index + 1) }),
      };
    });
    // The id joins chest and level: chest 1002 at level 7 gives 200 + 10000 + 7 = 10207. The
    // spread of `legends` must follow the bands, since its "orangearticle" replaces the full list
    // that the orange band may have set. In `displaynum`, each existing band gives its quality and
    // whether it is uncertain: two certain bands, a gap and a fourth with chance 50 give
    // "1:0,2:0,4:1".
    return {
      id: (chest.id - 1000) * 100 + 10000 + (level ?? 1),
      treasureid: chest.id,
      icon: `bx_${chest.icon}.png`,
      effect: `bx_${chest.icon}baoxiang`,
      level,
      articleid: chest.gold ? reward([Currency.gold, Math.round(chest.gold * grown)]) : undefined,
      ...Object.assign({}, ...bands),
      ...(chest.legends && { orangedice: 1, orangearticle: oneOfEach(chest.legends), display: 1 }),
      displaynum: chest.bands
        .flatMap((band, index) => (band ? `${index + 1}:${(band[2] ?? 1000) < 1000 ? 1 : 0}` : []))
        .join(','),
      time: (chest.battleMinutes ?? 0) * 60,
      money: SECONDS_PER_DIAMOND,
      publicity: chest.odds && odds(chest.bands),
    };
  };
  return chest.growth ? Array.from({ length: MAX_LEVEL }, (_, index) => row(index + 1)) : [row()];
});

/**
 * Chances are in thousandths, so 50 reads "5%" and a missing chance "100%". The lines of the text
 * are separated by "#". As a function declaration it can be called by `treasureRows` above.
 */
function odds(bands: (typeof chests)[number]['bands']): Text {
  const lines = bands.flatMap((band, index) => (band ? [[RARITIES[index], (band[2] ?? 1000) / 10] as const] : []));
  return [lines.map(([[cn], rate]) => `${cn}：${rate}%`).join('#'), lines.map(([[, en], rate]) => `${en}: ${rate}%`).join('#')];
}

/**
 * A single thing is sold as itself, several as the pack item that stands for them. A price in
 * diamonds sets type 1 and fills `num`; otherwise `num` holds the money. Offers with a tier use
 * the content columns differently: name and title joined by "@", and the list of goods where
 * others have their description. Hours become milliseconds, so 2 gives 7200000.
 */
export const shopRows: RawRow[] = offers.map((offer) => ({
  id: offer.id,
  icon: offer.picture && `shop_${offer.picture}.png`,
  shoptype: offer.section,
  name: offer.name,
  articleid: offer.sells.length > 1 ? reward([packItem(offer), 1]) : reward(offer.sells[0]),
  type: offer.diamonds ? 1 : 2,
  price: offer.before ?? offer.money,
  num: offer.diamonds ?? offer.money,
  displaynum: offer.money,
  basemap: 0,
  icon1: offer.picture && `shop_bg_${offer.picture}.png`,
  time: offer.hours && offer.hours * 3_600_000,
  gifttype: offer.tier,
  content:
    offer.tier === undefined
      ? offer.title
      : offer.title && [`${offer.name[0]}@${offer.title[0]}`, `${offer.name[1]}@${offer.title[1]}`],
  content1: offer.tier === undefined ? offer.about : reward(...offer.sells),
}));

/** Dice cards on sale, by quality: a small lot for gold and a large one for diamonds, each as [cards, price]. */
const LOTS = [
  { gold: [20, 200], diamonds: [100, 80] },
  { gold: [10, 500], diamonds: [50, 150] },
  { gold: [2, 1000], diamonds: [10, 250] },
  { gold: [1, 12000], diamonds: [2, 800] },
];

/**
 * Gives every die two entries, one for gold and one for diamonds. A die of quality 3 lies on shelf
 * 4, as 2 cards for 1000 gold or 10 for 250 diamonds. Qualities must be 1 to 4: any other finds no
 * lot, and the destructuring throws while the module loads.
 */
const diceGoods = dice.flatMap((die) => {
  const quality = qualityOf(die);
  const { gold, diamonds } = LOTS[quality - 1];
  const common = { shelf: quality + 1, item: itemOf(die), weight: quality === 4 ? 20 : 100 };
  return [
    { ...common, count: gold[0], price: gold[1], diamonds: false },
    { ...common, count: diamonds[0], price: diamonds[1], diamonds: true },
  ];
});

const materialGoods = dice
  .filter((die) => die.awakening)
  .map((die) => ({ shelf: 6, item: materialOf(die), count: 2, price: 120, diamonds: true, weight: 20 }));

/**
 * Ids are positions in the joined list, so a new entry in `dailyGoods` shifts the ids of all dice
 * and materials. Goods without a `diamonds` key are sold for gold.
 */
export const everydayshopRows: RawRow[] = [...dailyGoods, ...diceGoods, ...materialGoods].map((goods, index) => ({
  id: index + 1,
  type: goods.shelf,
  articleid: goods.item,
  num: goods.count,
  moneytype: 'diamonds' in goods && goods.diamonds ? 1 : 0,
  price: goods.price,
  probability: goods.weight,
}));
