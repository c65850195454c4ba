import { Currency } from '../../src/protocol/codes';

// The items that several files use. The number of an item that only one file uses stands in that file.

export const { gold, diamond } = Currency;

export const refreshCoin = 1000008;
/** The tickets of the draws. */
export const [torch, shovel, wheelTicket, wishCoin] = [1000009, 1000010, 1000011, 1000012];
export const contribution = 1000017;
export const activityPoints = 1000019;
/** Tokens that the wheel and the well give in addition to their prizes; they buy goods. */
export const [cookie, star] = [1000021, 1000022];
/** Buys dice and chests at the points exchange of the shop. */
export const chestPoints = 1000026;
export const crystal = 1000027;
export const [goldenKey, diamondKey, kingsKey] = [1000032, 1000033, 1000034];

export const woodenChest = 1002101;
export const [ironChest, goldenChest, diamondChest, kingsChest] = [1002102, 1002103, 1002104, 1002105];
export const [freeChest, coopChest, crownChest] = [1002106, 1002108, 1002109];
/** Chests whose owner picks one of several dice. */
export const [normalChoice, rareChoice, epicChoice, legendaryChoice] = [1006001, 1006002, 1006003, 1006004];
/** Chests won in battles, from common to rare. */
export const [battleChest, knightsChest, dragonsChest] = [1006551, 1006552, 1006553];
