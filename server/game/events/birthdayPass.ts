/*
 * Runs a weekly pass whose levels are opened with cakes or bought with diamonds, and which has a
 * free and a paid reward on each level. Chests yield cakes up to a daily limit, and `passOf` turns
 * the cakes a player holds into levels. That conversion happens whenever the current pass is read,
 * so even asking for its state can spend cakes. The commands, the payment and the dot go through
 * `passOf` and therefore see the raised level.
 */
import { diamond, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { PassLadder } from '../../../src/protocol';
import { day, untilNext, week } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { amountOf, type Item, take } from '../player/items';
import { birthdayPassPrice } from '../player/prices';
import { stateOf } from '../player/progress';
import { claim, mailForgotten, type PassRewards, restOfPass } from '../rewards';

/** Battle and co-op chests hold cakes, which open the levels of the pass. */
const cake = 1000038;
/**
 * Five chests fill a day's limit and two chests make a level. The nine levels above the first cost
 * 90 cakes, which is 18 chests and falls on the fourth day at the earliest.
 */
const [cakesPerChest, cakesPerDay, cakesPerLevel] = [5, 25, 10];
const levelPrice = 60;
const item = (id: number, num: number): Item => ({ id, num });
/**
 * The free reward comes first in each pair and the paid one second; claims pick them by position.
 */
const levels: PassRewards[] = [
  [item(gold, 300), item(diamond, 30)],
  [item(gold, 400), item(ironChest, 1)],
  [item(diamond, 10), item(gold, 2000)],
  [item(ironChest, 1), item(diamond, 60)],
  [item(gold, 800), item(goldenChest, 1)],
  [item(diamond, 20), item(diamond, 80)],
  [item(ironChest, 1), item(gold, 5000)],
  [item(gold, 1500), item(goldenChest, 2)],
  [item(diamond, 40), item(diamond, 150)],
  [item(goldenChest, 1), item(kingsChest, 1)],
];

interface Pass {
  /**
   * Runs from 1 to the number of levels. A new pass starts at 1, so its first row can be claimed
   * without any cakes.
   */
  level: number;
  paid: boolean;
  /** The levels whose rewards are claimed. */
  free: number[];
  /**
   * Claims on the paid side, as indexes from 0 like those in `free`. Separate lists let one level
   * be claimed once on each side.
   */
  extra: number[];
}

/** Mails what was left in the pass of an earlier week, if it was paid for. */
export function mailLastBirthdayPass(context: Context) {
  // The rewards stop at the level stored in that pass. Without payment nothing is mailed, not even
  // open free rewards.
  const last = context.player.takePast<Pass>('birthdayPass', week, context.realm.now())?.data;
  if (last?.paid)
    mailForgotten(context, '周年通行证', restOfPass(levels.slice(0, last.level), { free: last.free, paid: last.extra }));
}

/** This week's pass, raised as far as the player's cakes go. */
function passOf({ player, realm }: Context) {
  const create = (): Pass => ({ level: 1, paid: false, free: [], extra: [] });
  const pass = player.periodic('birthdayPass', week, realm.now(), create);
  // A player on level 1 with 25 cakes rises to level 3 and keeps 5. On the last level the loop
  // stops and further cakes stay with the player.
  while (pass.level < levels.length && amountOf(player, cake) >= cakesPerLevel) {
    take(player, cake, cakesPerLevel);
    pass.level++;
  }
  return pass;
}

/** What a battle or co-op chest holds besides its own contents. */
export function cakesInChest(context: Context): Item[] {
  const { player, realm } = context;
  const today = player.periodic('cakes', day, realm.now(), () => ({ found: 0 }));
  // `passOf` first spends the cakes already held, so a pass they complete yields no more.
  // Otherwise the count goes 0, 5, up to 25 and then stops.
  if (today.found >= cakesPerDay || passOf(context).level === levels.length) return [];
  // The cakes count as found as soon as they are returned. Callers must therefore hand them out
  // and not call this just to look.
  today.found += cakesPerChest;
  return [item(cake, cakesPerChest)];
}

export function deliverBirthdayPass(context: Context, amount: number): boolean {
  const pass = passOf(context);
  // False means that this payment did nothing here: the amount is another one, or this week's pass
  // is paid for already.
  if (amount !== birthdayPassPrice || pass.paid) return false;
  pass.paid = true;
  return true;
}

export const birthdayPassCommands: Commands = {
  ADMITTANCE_INFO(context) {
    const { level, paid, free, extra } = passOf(context);
    // Paid rewards depend on `paid` and `level` together, so paying late opens the paid side of
    // all levels reached so far.
    return {
      crownlevel: level,
      crownsum: amountOf(context.player, cake),
      crownarticleid: cake,
      needcrown: cakesPerLevel,
      crownisvip: paid ? 1 : 0,
      psasinfo: levels.map(([freeReward, paidReward], index) => ({
        crownrewardlist: { ...freeReward, state: stateOf(free, index, index < level) },
        crownviprewardlist: { ...paidReward, state: stateOf(extra, index, paid && index < level) },
        level: index + 1,
      })),
      overtime: untilNext(week, context.realm.now()),
      needdiamond: levelPrice,
      unlocklevel: level,
      money: birthdayPassPrice,
      showmoney: String(birthdayPassPrice),
      maxlevel: levels.length,
    };
  },
  ADMITTANCE_GET_REWARDS(context, { id, type }) {
    const { level, paid, free, extra } = passOf(context);
    const isPaid = type === PassLadder.paid;
    // On level 3 the ids 0 to 2 are earned, and on the paid side only after payment.
    const earned = id >= 0 && id < level && (!isPaid || paid);
    return claim(context, isPaid ? extra : free, id, earned, levels[id] && [levels[id][isPaid ? 1 : 0]]);
  },
  ADMITTANCE_SKIP(context) {
    const pass = passOf(context);
    if (pass.level === levels.length) refuse('已达到最高等级');
    take(context.player, diamond, levelPrice);
    // The diamonds make up for the cakes that are missing.
    take(context.player, cake, amountOf(context.player, cake));
    // `passOf` has already turned each full ten cakes into a level, so fewer than ten are given up
    // with the purchase. With 7 cakes on level 4 the player ends on level 5 with none.
    pass.level++;
  },
};

export const birthdayPassDots: RedDots = {
  ADMITTANCE_TIP_ID(context) {
    const { level, paid, free, extra } = passOf(context);
    // Comparing lengths is enough as long as a level stands at most once in each list: two free
    // claims on level 3 leave one open.
    return free.length < level || (paid && extra.length < level);
  },
};
