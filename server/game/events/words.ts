/*
 * Runs a weekly exchange of collected words for chests. Chests yield words through `wordInChest`,
 * the info command shows what every box costs and how many exchanges remain, and the exchange
 * command takes the words and grants the box. Exchange counts live in a record that is renewed
 * weekly, while switched-off reminders sit in a separate part of the player that outlasts the
 * week. The red dot is worked out from the info command's own answer, so dot and screen agree.
 */
import { gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { WordReminder } from '../../../src/protocol';
import { untilNext, week } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { sendMail } from '../mail';
import { amountOf, grant, type Item, take } from '../player/items';
import { takeLeftovers } from './event';

// Words: arena and co-op chests drop them, and a whole saying buys a box.

const words = [1000041, 1000042, 1000043, 1000044];
/**
 * `needs` holds indexes into `words`, not item ids, so reordering `words` changes prices and drop
 * odds together. Box 2 costs one each of 1000041, 1000042 and 1000043, at most five times a week.
 */
const boxes = [
  { boxid: 1, box: { id: ironChest, num: 1 }, needs: [0, 1], times: 10 },
  { boxid: 2, box: { id: goldenChest, num: 1 }, needs: [0, 1, 2], times: 5 },
  { boxid: 3, box: { id: kingsChest, num: 1 }, needs: [0, 1, 2, 3], times: 2 },
];
const exchanged = ({ player, realm }: Context) => player.periodic<Record<number, number>>('words', week, realm.now(), () => ({}));

const goldPerWord = 50;
/** Words that the last event left behind are worth a little gold. */
export function payForOldWords(context: Context) {
  const { player, realm } = context;
  const count = takeLeftovers(context, 'words of', words);
  const worth = [{ id: gold, num: count * goldPerWord }];
  if (count > 0) sendMail(player, realm.now(), '集字换宝', '活动结束了，剩下的字换成了金币。', worth);
}
/** Boxes whose reminder the player has switched off. */
const silenced = ({ player }: Context) => player.part('silent words', () => ({ boxes: [] as number[] }));

/** Most chests hold a word; the later words are rarer. */
export function wordInChest({ realm: { random } }: Context): Item[] {
  // Squaring the second draw pulls it towards zero: anything below 0.5 gives index 0, while index
  // 3 takes about 0.866 or more. Of the chests with a word, half hold the first and some 13
  // percent the last.
  return random() < 0.7 ? [{ id: words[Math.floor(random() ** 2 * words.length)], num: 1 }] : [];
}

export const wordCommands = {
  COLLECT_WORDS_INFO(context) {
    return {
      box: boxes.map(({ boxid, box, needs, times }) => ({
        boxid,
        box,
        num: times - (exchanged(context)[boxid] ?? 0),
        exchangeword: needs.map((word) => ({ id: words[word], num: 1 })),
        order: boxid,
        status: silenced(context).boxes.includes(boxid) ? WordReminder.off : WordReminder.on,
      })),
      word: words.map((id) => ({ id, num: amountOf(context.player, id) })),
      endtime: untilNext(week, context.realm.now()),
    };
  },
  COLLECT_WORDS_EXCHAGNE_HINT(context, { id }) {
    if (!boxes.some(({ boxid }) => boxid === id)) refuse('商品不存在');
    const choice = silenced(context);
    // Flips the choice, so sending the same request twice restores it.
    choice.boxes = choice.boxes.includes(id) ? choice.boxes.filter((one) => one !== id) : [...choice.boxes, id];
    return {};
  },
  COLLECT_WORDS_EXCHAGNE(context, { id }) {
    const { player, realm } = context;
    const { box, needs, times } = boxes.find(({ boxid }) => boxid === id) ?? refuse('商品不存在');
    const count = exchanged(context)[id] ?? 0;
    if (count >= times) refuse('商品已售出');
    // Testing for one of each is enough, because no box lists an index twice.
    if (needs.some((word) => amountOf(player, words[word]) < 1)) refuse('道具不足');
    for (const word of needs) take(player, words[word], 1);
    exchanged(context)[id] = count + 1;
    return { articlelist: grant(player, [box], realm.random) };
  },
} satisfies Commands;

export const wordDots: RedDots = {
  COLLECTWORD_TIP_ID: (context) =>
    wordCommands
      .COLLECT_WORDS_INFO(context)
      .box.some(
        ({ num, status, exchangeword }) =>
          num > 0 && status === WordReminder.on && exchangeword.every((word) => amountOf(context.player, word.id) >= word.num),
      ),
};
