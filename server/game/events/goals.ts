import { Destination } from '../../../src/protocol';
import type { Deed } from '../player/counters';

/** The shop section that purchase tasks lead to: it has something for every budget. */
const dailyShop = 3;

const kinds = {
  battles: ['完成{0}场对战', Destination.ranked],
  wins: ['赢得{0}场对战', Destination.ranked],
  coops: ['完成{0}场合作', Destination.coop],
  summons: ['召唤{0}颗骰子', Destination.ranked],
  bosses: ['击败{0}名首领', Destination.ranked],
  chests: ['开启{0}个宝箱', Destination.fight],
  upgrades: ['升级骰子{0}次', Destination.dice],
  awakenings: ['觉醒{0}颗骰子', Destination.dice],
  purchases: ['在商城购买{0}件商品', Destination.shop],
  logins: ['登录{0}天', Destination.nowhere],
  shares: ['分享{0}次游戏', Destination.nowhere],
} satisfies { [D in Deed]?: [words: string, goto: number] };

export type GoalKind = keyof typeof kinds;

/** What a task asks for, its description, and the screen where it is done. */
export function goal(deed: GoalKind, num: number) {
  const [words, goto] = kinds[deed];
  return { deed, num, describe: words.replace('{0}', `${num}`), goto, shop: dailyShop };
}
export type Goal = ReturnType<typeof goal>;
