import { diamond, diamondChest, goldenChest, ironChest, kingsChest, shovel } from '../../../content/tables/itemIds';
import { faceDown, Quality } from '../../../src/protocol';
import { day, untilNext } from '../clock';
import { anyReady, type Commands, type Context, type RedDots, refuse } from '../feature';
import { amountOf, type Item, take } from '../player/items';
import { award, commonPrizes, diceOf, draw, news, plain } from './chance';
import { claimsOf } from './event';
import { finishTask, progressOf, tasksFor } from './tasks';

// Cards lie face down, and one of them is what the player has wished for. On average the search costs what the shop asks for
// the wish and for what lies under the other cards.

interface Deck {
  target: Item | null;
  /** What each card turned out to be; nothing while it lies face down. */
  cards: (Item | null)[];
  /** How many decks or floors were finished before. */
  floor: number;
  /** How often diamonds were paid for stamina. */
  bought?: number;
}

const newDeck = (size: number, floor = 0): Deck => ({ target: null, cards: Array(size).fill(null), floor, bought: 0 });
/** The number of cards on the table, and on a floor of the palace. */
const sizes = { luckyCards: 12, underground: 9 };
const cardBack = { id: 0, num: 0, state: faceDown };

function deckOf({ player }: Context, name: keyof typeof sizes): Deck {
  const deck = player.part(name, () => newDeck(sizes[name]));
  // A deck begun in an earlier version is paid for at today's prices, so its wish also brings today's amount.
  const offers = name === 'underground' ? targetsOf(deck.floor) : wishes();
  deck.target = offers.find(({ id }) => id === deck.target?.id) ?? deck.target;
  return deck;
}
const shown = ({ cards }: Deck) => cards.map((card) => (card ? { ...card, state: 0 } : cardBack));

/** Turns a card. The wish lies under a random one of those that are left, so it comes with the last at the latest. */
function turn(context: Context, deck: Deck, index: number, pay: () => void) {
  if (!deck.target || deck.cards[index] !== null) refuse('奖励已领取');
  pay();
  const hidden = deck.cards.filter((card) => !card).length;
  const isTarget = !deck.cards.some((card) => card?.id === deck.target!.id) && context.realm.random() * hidden < 1;
  const card = isTarget ? deck.target : plain(fillers[draw(context, fillers)]);
  deck.cards[index] = card;
  return { isTarget, won: award(context, [card]) };
}

const chests: number[] = [ironChest, goldenChest, diamondChest, kingsChest];
const fillers = commonPrizes.filter(({ id }) => !chests.includes(id));

const flipTicket = 1000028;
/** Each card costs a little more than the one before. The price of a new deck depends on how many still lie face down. */
const turnPrice = ({ cards }: Deck) => 80 + 15 * cards.filter(Boolean).length;
const deckPrice = (deck: Deck) => (isFound(deck) ? 0 : 10 * deck.cards.filter((card) => !card).length);
const isFound = ({ cards, target }: Deck) => cards.some((card) => card && card.id === target?.id);
const tasks = tasksFor(flipTicket);

/** The wish of the lucky cards is a die: half a dozen rare ones are on offer. */
function wishes(): Item[] {
  const rare = [Quality.legendary, Quality.epic].flatMap((quality) => diceOf(quality).slice(0, 3));
  return rare.map((row) => ({ id: row.articleid, num: row.quality === Quality.legendary ? 1 : 8 }));
}

/** Stamina gets more expensive each time it is bought on one floor. */
const digPrice = ({ bought = 0 }: Deck) => 160 + 40 * bought;
const freeDig = (context: Context) => claimsOf(context, 'free dig', day);
const floors: Item[] = [
  { id: goldenChest, num: 3 },
  { id: diamondChest, num: 1 },
  { id: ironChest, num: 6 },
];
const lastFloor = { id: kingsChest, num: 1 };
/** Every fifth floor hides a better chest. */
const targetsOf = (floor: number) => (floor % 5 === 4 ? [floors[0], lastFloor, floors[1]] : floors);

export const deckCommands = {
  LUCKY_BOX_CHOICE_INFO: (context) => ({ articlelist: wishes(), type: deckOf(context, 'luckyCards').target ? 1 : 0 }),
  LUCKY_BOX_CHOICE(context, { id }) {
    const deck = deckOf(context, 'luckyCards');
    if (deck.target) refuse('奖励已领取');
    deck.target = wishes()[id] ?? refuse('商品不存在');
    return {};
  },
  LOCKY_BOX_DRAW_INFO(context) {
    const deck = deckOf(context, 'luckyCards');
    return {
      articlelist: shown(deck),
      needdiamond: turnPrice(deck),
      contents: news(context),
      freenum: amountOf(context.player, flipTicket),
      articleone: deck.target ?? undefined,
      reset: 1,
      resetdiamond: deckPrice(deck),
    };
  },
  LOCKY_LUCK_DRAW(context, { id }) {
    const { player } = context;
    const deck = deckOf(context, 'luckyCards');
    const pay = () => (amountOf(player, flipTicket) > 0 ? take(player, flipTicket, 1) : take(player, diamond, turnPrice(deck)));
    const { won } = turn(context, deck, id, pay);
    return { articleone: won[0] };
  },
  LOCKY_BOX_DRAE_RESET(context) {
    const deck = deckOf(context, 'luckyCards');
    if (!deck.cards.some(Boolean)) refuse('奖励不可领取');
    take(context.player, diamond, deckPrice(deck));
    Object.assign(deck, newDeck(sizes.luckyCards, deck.floor + 1));
    return {};
  },
  LUCKY_TASK_INFO(context) {
    const time = untilNext(day, context.realm.now());
    return { time, tasklist: progressOf(context, 'luckyCards', tasks, 'day') };
  },
  LUCKY_GET_REWARD: (context, { id }) => ({
    reward: finishTask(context, 'luckyCards', tasks, id, 'day').articlelist,
  }),

  UNDERGROUND_SELECT_INFO(context) {
    const { floor, target } = deckOf(context, 'underground');
    return { articlelist: targetsOf(floor), number: floor + 1, type: target ? 1 : 0 };
  },
  UNDERGROUND_SELECT_DICE(context, { id }) {
    const deck = deckOf(context, 'underground');
    if (deck.target) refuse('奖励已领取');
    deck.target = targetsOf(deck.floor)[id] ?? refuse('宝箱不存在');
    return { choiceid: id };
  },
  UNDERGROUND_DRAW_INFO(context) {
    const deck = deckOf(context, 'underground');
    return {
      number: deck.floor + 1,
      physical: { id: shovel, num: amountOf(context.player, shovel) },
      rewardlist: shown(deck),
      neednum: digPrice(deck),
      freenum: freeDig(context).length === 0 ? 1 : 0,
    };
  },
  UNDERGROUND_DRAW_GRID(context, { id }) {
    const { player } = context;
    const deck = deckOf(context, 'underground');
    const pay = () => {
      const free = freeDig(context);
      if (free.length === 0) free.push(0);
      else if (amountOf(player, shovel) > 0) take(player, shovel, 1);
      else {
        take(player, diamond, digPrice(deck));
        deck.bought = (deck.bought ?? 0) + 1;
      }
    };
    const { isTarget, won } = turn(context, deck, id, pay);
    if (isTarget) Object.assign(deck, newDeck(sizes.underground, deck.floor + 1));
    return { choiceid: id, isfinalreward: isTarget ? 1 : 0, rewardlist: won };
  },
  UNDERGROUND_REWARD_INFO() {
    // The list shows no counts, so each kind is named once.
    const ids = new Set([lastFloor, ...floors, ...fillers].map(({ id }) => id));
    return { allreward: [...ids].map((id) => ({ id, num: 1 })) };
  },
} satisfies Commands;

export const deckDots: RedDots = {
  Lucky_Red_Tip: ({ player }) => amountOf(player, flipTicket) > 0,
  Lucky_Task_Tip: (context) => anyReady(deckCommands.LUCKY_TASK_INFO(context).tasklist),
  UNDERGROUND_TIP: (context) => freeDig(context).length === 0,
};
