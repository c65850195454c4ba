import type { Deed } from '../player/counters';

/** Where the button of a task leads, by the numbers that the client knows. */
export const [toShop, toDice, toChests, toBattle, toCoop, nowhere] = [0, 1, 2, 101, 103, -1];
/** The section of the shop that has something for every purse. */
const dailyShop = 3;

const kinds = {
  battles: ['完成{0}场对战', toBattle],
  wins: ['赢得{0}场对战', toBattle],
  coops: ['完成{0}场合作', toCoop],
  summons: ['召唤{0}颗骰子', toBattle],
  bosses: ['击败{0}名首领', toBattle],
  chests: ['开启{0}个宝箱', toChests],
  upgrades: ['升级骰子{0}次', toDice],
  awakenings: ['觉醒{0}颗骰子', toDice],
  purchases: ['在商城购买{0}件商品', toShop],
  logins: ['登录{0}天', nowhere],
  shares: ['分享{0}次游戏', nowhere],
} satisfies { [D in Deed]?: [words: string, goto: number] };

export type GoalKind = keyof typeof kinds;

/** What a task asks for, how it says so, and where that is done. */
export function goal(deed: GoalKind, num: number) {
  const [words, goto] = kinds[deed];
  return { deed, num, describe: words.replace('{0}', `${num}`), goto, shop: dailyShop };
}
export type Goal = ReturnType<typeof goal>;
