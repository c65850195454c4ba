/*
 * Moves items into and out of a player's possession. Amounts live in fields of the account record
 * or in a bag keyed by item id; `amountOf` reads both, `add` writes both, and `take` checks before
 * it subtracts. `grant` sends each item to the code for its kind and leaves the rest to `add`.
 * Gifts, crystals and chests lead back into `grant` with what they hold, so one call can set off
 * further ones.
 */
import { crystal } from '../../../content/tables/itemIds';
import { Currency, FaceSource, ItemType } from '../../../src/protocol';
import { type ArticleVo, DataBase, type TreasureVo } from '../../../src/tables';
import { gainDice } from '../dice/collection';
import { refuse } from '../feature';
import { gainCrowns } from '../seasons/crowns';
import { count } from './counters';
import { capped } from './limits';
import type { Player } from './player';
import { gainExperience, gainTrophies } from './progress';

export interface Item {
  id: number;
  num: number;
}

/** Adds up items that are listed more than once. */
export function joined(items: readonly Item[]): Item[] {
  const sums = new Map<number, number>();
  for (const { id, num } of items) sums.set(id, (sums.get(id) ?? 0) + num);
  return [...sums].map(([id, num]) => ({ id, num }));
}

const bagOf = (player: Player): Record<number, number> => player.part('bag', () => ({}));

/** Items that are fields of the account record. */
const currencies: Record<number, 'gold' | 'diamond' | 'keynum'> = {
  [Currency.gold]: 'gold',
  [Currency.diamond]: 'diamond',
  [Currency.key]: 'keynum',
};

export const amountOf = (player: Player, id: number) =>
  currencies[id] ? player.record[currencies[id]] : (bagOf(player)[id] ?? 0);

/**
 * Relies on `refuse` not returning: with 5 keys and a price of 10, the subtraction is never
 * reached.
 */
export function take(player: Player, id: number, num: number) {
  if (amountOf(player, id) < num) refuse(id === Currency.gold ? '金币不足' : id === Currency.diamond ? '钻石不足' : '道具不足');
  add(player, id, -num);
  if (id === Currency.diamond) count(player, player.now(), 'diamonds', num);
}

/** Takes diamonds that can come back, and so do not count as spent. */
export function stake(player: Player, diamonds: number) {
  take(player, Currency.diamond, diamonds);
  // `take` has just counted these diamonds as spent, so the negative count cancels that: 50 - 50
  // leaves the tally where it was.
  count(player, player.now(), 'diamonds', -diamonds);
}

/** Takes a whole price, or nothing of it. */
export function pay(player: Player, price: readonly Item[]) {
  // Entries without a positive id name no item and cost nothing.
  const whole = price.filter(({ id }) => id > 0);
  // The first pass changes nothing. `take` is called here only for an item that falls short, so
  // that it refuses with the message for that item before anything else is taken.
  for (const { id, num } of whole) if (amountOf(player, id) < num) take(player, id, num);
  for (const { id, num } of whole) take(player, id, num);
}

/**
 * `num` is negative when it comes from `take`. Only the upper limit is enforced here, so callers
 * must check that enough is there.
 */
function add(player: Player, id: number, num: number) {
  if (currencies[id]) player.record[currencies[id]] = capped(amountOf(player, id) + num);
  else bagOf(player)[id] = capped(amountOf(player, id) + num);
  // Sent after the change, because the message carries the new total and not the difference.
  if (isMaterial(id)) player.push('DICE_AWAKE_METERIAL_UPDATE', { awakenbaclist: [{ id, num: amountOf(player, id) }] });
}

const isMaterial = (id: number) => DataBase.getElementById('article', id)?.isMaterial;

/** The player's materials for awakening dice. */
export const materialsOf = (player: Player): Item[] =>
  Object.entries(bagOf(player)).flatMap(([id, num]) => (isMaterial(Number(id)) ? { id: Number(id), num } : []));

const soulsInCrystal = 10;

/** Each crystal holds the souls of some die that can awaken. */
function soulsOf(crystals: number, random: () => number): Item[] {
  // The table must have at least one material, or there is nothing to draw from.
  const kinds = DataBase.getTableByName('article').filter((row) => row.isMaterial);
  const drawn = Array.from({ length: crystals }, () => kinds[Math.floor(random() * kinds.length)].id);
  // Repeated draws are merged: three crystals that come up as A, B, A give 20 of A and 10 of B.
  return [...new Set(drawn)].map((id) => ({ id, num: soulsInCrystal * drawn.filter((one) => one === id).length }));
}

/** Gives items to a player: each goes where its kind belongs. Returns what the player got, for the reply to show. */
export function grant(player: Player, items: readonly Item[], random: () => number): Item[] {
  return items.flatMap(({ id, num }) => {
    // Written as negations so that NaN and missing values are dropped too, not just zero and
    // below.
    if (!(id > 0) || !(num > 0)) return [];
    const article = DataBase.getElementById('article', id);
    if (id === Currency.exp) gainExperience(player, num);
    else if (id === Currency.trophy) gainTrophies(player, num);
    else if (id === Currency.crown) gainCrowns(player, num);
    else if (id === crystal) return grant(player, soulsOf(num, random), random);
    else if (article?.isdice) gainDice(player, article.secondid, num);
    else if (article?.isdicechest) {
      // Chests are opened one at a time, so each has its own draw, its own count for tasks and its
      // own push.
      for (let chest = 0; chest < num; chest++) openChest(player, article, random);
    } else if (article?.isgift && article.ids) return grant(player, contentsOf(article, num), random);
    else if (article && looks[article.articleType]) addLook(player, looks[article.articleType], article.secondid);
    else add(player, id, num);
    // A chest is reported as the chest itself, while gifts and crystals have returned their
    // contents above.
    return [{ id, num }];
  });
}

/** Everybody has these; the table marks them apart from those that are sold or won. */
const defaultSkins = () => DataBase.getTableByName('skin').filter((row) => row.isdefault === 1);
const defaultEmotes = () =>
  DataBase.getTableByName('expression').filter((row) => row.emtype === 0 && row.isdefault === FaceSource.given);

const looks: Record<number, Look> = { [ItemType.skin]: 'skins', [ItemType.emote]: 'emotes', [ItemType.avatar]: 'photos' };

type Look = 'skins' | 'photos' | 'emotes';

export function addLook(player: Player, what: Look, id: number) {
  const owned = ownedOf(player, what);
  // A look that is already owned brings nothing in its place, though `grant` still reports it.
  if (owned.includes(id)) return;
  owned.push(id);
  unseenOf(player)[what].push(id);
}

/** What the player has got and not looked at yet. */
export const unseenOf = (player: Player) =>
  player.part<Record<Look, number[]>>('unseen', () => ({ skins: [], photos: [], emotes: [] }));

/**
 * The defaults are filled in only when nothing is kept yet; later looks are appended to the same
 * lists, which `addLook` changes in place.
 */
export const ownedOf = (player: Player, what: Look) =>
  player.part<Record<Look, number[]>>('owned', () => ({
    skins: defaultSkins().map((row) => row.id),
    photos: [1001],
    emotes: defaultEmotes().map((row) => row.id),
  }))[what];

/**
 * Three gifts that hold 5 of an item give 15 of it.
 */
const contentsOf = (article: ArticleVo, times: number) =>
  article.getParseReward(article.ids).map(({ id, num }) => ({ id, num: num * times }));

/** Opens a chest of dice; the hall shows the reveal whenever the push comes. */
export function openChest(
  player: Player,
  article: ArticleVo,
  random: () => number,
  contents?: readonly Item[],
  extra: readonly Item[] = [],
) {
  // The level picks the chest's table row, so it is read before the contents, which may raise it.
  // Given `contents` replace the draw, and `extra` is added either way.
  const treasure = DataBase.getTreasureByArticleId(article.secondid, player.record.level);
  const items = [...(contents ?? (treasure ? contentsOfChest(treasure, random) : [])), ...extra];
  for (const item of items) grant(player, [item], random);
  count(player, player.now(), 'chests');
  player.push('DICE_CHEST_OPEN_INFO', { treasureid: article.id, articlelist: items });
  return items;
}

/**
 * The order matters: position plus one is the quality in the dice table, so white is 1 and orange
 * is 4.
 */
const bands = ['white', 'blue', 'purple', 'orange'] as const;

/**
 * Draws kinds of each quality and spreads that quality's cards over them at random. Favoured items come twice as often.
 */
export function contentsOfChest(treasure: TreasureVo, random: () => number, favoured: readonly number[] = []): Item[] {
  // Hides dice only from the draw by quality; a chest that lists its own articles can still hold
  // them.
  const dice = DataBase.getTableByName('dice').filter((row) => row.show !== 1);
  const cards = bands.flatMap((band, index): Item[] => {
    const num = treasure[`${band}num`] || 0;
    // In thousandths: 250 lets the quality appear in a quarter of the chests. A negative or
    // missing chance means that it is not left to luck.
    const chance = treasure[`${band}probability`];
    if (num === 0 || (chance >= 0 && random() * 1000 >= chance)) return [];
    const listed = treasure[`${band}article`].split(',').map((entry) => Number.parseInt(entry, 10));
    const pool =
      treasure[`${band}dice`] === 1
        ? listed.filter(Boolean)
        : dice.filter((row) => row.quality === index + 1).map((row) => row.articleid);
    // No more kinds than cards, than the chest allows or than the pool offers: 5 cards, 3 kinds
    // and a pool of 2 give 2 kinds.
    const kinds = Array.from({ length: Math.min(num, treasure[`${band}type`] || 1, pool.length) }, () => {
      // Favoured kinds are entered a second time. In a pool of four with one favoured there are
      // five lots, and it holds two of them.
      const lots = [...pool, ...pool.filter((id) => favoured.includes(id))];
      const [kind] = lots.splice(Math.floor(random() * lots.length), 1);
      // Taking the kind out of the pool keeps it from being drawn again.
      pool.splice(pool.indexOf(kind), 1);
      return kind;
    });
    // Each kind starts with one card so that none comes up empty. With 10 cards and 3 kinds, the
    // other 7 are spread at random. An empty pool gives no cards.
    const counts = kinds.map(() => 1);
    for (let rest = num - kinds.length; rest > 0 && kinds.length > 0; rest--) counts[Math.floor(random() * kinds.length)]++;
    return kinds.map((id, kind) => ({ id, num: counts[kind] }));
  });
  return [...treasure.rewardList.map(({ id, num }) => ({ id, num })), ...cards];
}
