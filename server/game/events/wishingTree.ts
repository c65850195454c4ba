/*
 * Gives up to five gifts a day for time spent online, together with a random wish line to show.
 * The waits are measured against the day's total online time, so a claim does not restart the
 * clock and several gifts can be ready one after another. A daily record holds how many gifts were
 * taken and which line was shown last. nextGift judges the state for the commands and for the red
 * dot alike.
 */
import { diamond, gold, ironChest } from '../../../content/tables/itemIds';
import { RewardState } from '../../../src/protocol';
import { day } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { grant, type Item } from '../player/items';
import { onlineToday } from '../player/online';

// The wishing tree: it grants wishes for the day's time online.

/** The day's online time that each wish needs. */
const waits = [2, 5, 15, 30, 60].map((minutes) => minutes * 60_000);
/**
 * Paired with waits by position, so both lists must have the same length.
 */
const treeGifts: Item[] = [
  { id: gold, num: 200 },
  { id: diamond, num: 5 },
  { id: gold, num: 600 },
  { id: ironChest, num: 1 },
  { id: diamond, num: 20 },
];
const wishLines = [
  '愿你的骰子都是六点！',
  '愿首领今天放假。',
  '愿队友从不掉线。',
  '愿宝箱里有惊喜。',
  '愿每次合成都刚刚好。',
  '愿怪物都迷路。',
  '愿金币多到数不清。',
  '愿明天也能赢一局。',
  '愿小猪永远好胃口。',
];

/**
 * The daily record starts with no gifts taken and no wish shown. Callers change it directly.
 */
const treeOf = ({ player, realm }: Context) =>
  player.periodic<{ taken: number; wish?: string }>('tree', day, realm.now(), () => ({ taken: 0 }));

/**
 * With two gifts taken the next needs 15 minutes, so 16 minutes online make it ready. Once it is
 * taken, the next needs 30, and 14 minutes (840,000 ms) remain.
 */
function nextGift(context: Context) {
  const { taken } = treeOf(context);
  // Guards the lookup below, which would find no wait after the last gift.
  if (taken === waits.length) return { state: RewardState.claimed, endtime: 0 };
  const endtime = Math.max(0, waits[taken] - onlineToday(context.player, context.realm.now()));
  return { state: endtime === 0 ? RewardState.ready : RewardState.waiting, endtime };
}

/** Any other wish than the last one. */
function nextWish(context: Context): string {
  const tree = treeOf(context);
  // On the first call of a day no wish is stored, so all nine lines can come up; later calls
  // choose among eight.
  const others = wishLines.filter((line) => line !== tree.wish);
  tree.wish = others[Math.floor(context.realm.random() * others.length)];
  return tree.wish;
}

export const treeCommands: Commands = {
  WISHING_TREE_INFO: (context) => nextGift(context),
  WISHING_TREE_GET(context) {
    const { player, realm } = context;
    const tree = treeOf(context);
    // Turns away both a gift that is still waiting and a day whose gifts are all taken.
    if (nextGift(context).state !== RewardState.ready) refuse('奖励不可领取');
    // Picked before the count rises, since taken is also the position of the next gift.
    const gift = treeGifts[tree.taken];
    tree.taken++;
    return { articlelist: grant(player, [gift], realm.random) };
  },
  // When all gifts are taken there is no next one, so the last gift is shown with the claimed
  // state. The call also moves the wish line on.
  WISHING_TREE_REWARD_INFO(context) {
    const { taken } = treeOf(context);
    return { state: nextGift(context).state, rewardlist: [treeGifts[taken] ?? treeGifts.at(-1)], barrage: nextWish(context) };
  },
  // Shares the remembered line with the reward info, so switching between the two does not repeat
  // a wish.
  WISHING_TREE_BARRAGE: (context) => ({ barrage: nextWish(context) }),
  WISHING_TREE_BARRAGE_LIST: () => ({ barrage: wishLines }),
  // The wait is sent as text in minutes: 900,000 ms becomes '15'.
  WISHING_TREE_REWARD_LIST: () => ({
    rewardlist: treeGifts.map((gift, index) => ({ rank: String(waits[index] / 60_000), articlelist: [gift] })),
  }),
};

export const treeDots: RedDots = {
  // Goes out once the ready gift is claimed, unless the online time already covers the next one.
  WISHING_TREE_TIP: (context) => nextGift(context).state === RewardState.ready,
};
