/*
 * Keeps the weekly, monthly and big monthly cards: their sale, daily rewards and the answers about
 * them. The truth is the end time stored for each card; the flags on the account record are a
 * copy, which cardStates brings up to date whenever it runs. Claims of the day are kept apart from
 * the end times, so a new day opens the rewards again without touching the cards. The info
 * commands and red dots all read through cardStates, while claim checks the time and the day's
 * list itself.
 */
import { ironChest } from '../../../content/tables/itemIds';
import { Currency, RewardState } from '../../../src/protocol';
import { day } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { grant, type Item } from '../player/items';
import type { Player } from '../player/player';

const { diamond } = Currency;

/**
 * The field is the flag on the player's record that mirrors this card, price is the amount that
 * buys it, and daily is what one claim brings.
 */
interface Card {
  field: 'weeklycard' | 'monthcard' | 'monthcardbig';
  price: number;
  days: number;
  daily: Item[];
}

export const cards = {
  week: { field: 'weeklycard', price: 12, days: 7, daily: [{ id: diamond, num: 20 }] },
  month: { field: 'monthcard', price: 30, days: 30, daily: [{ id: diamond, num: 50 }] },
  big: {
    field: 'monthcardbig',
    price: 68,
    days: 30,
    daily: [
      { id: diamond, num: 80 },
      { id: ironChest, num: 1 },
    ],
  },
} satisfies Record<string, Card>;

/**
 * Works because satisfies checks the table without widening its keys, so this is exactly the three
 * names. A new card in the table extends it by itself.
 */
type CardName = keyof typeof cards;

/**
 * Holds end times, not durations. A missing name means the card was never bought and counts as 0.
 */
const endsOf = (player: Player) => player.part<Partial<Record<CardName, number>>>('cards', () => ({}));
const claims = (player: Player, now: number) =>
  player.periodic<{ done: CardName[] }>('cardsToday', day, now, () => ({ done: [] }));

/**
 * Never negative, so 0 covers both a card that ran out and one never bought.
 */
const timeLeft = (player: Player, name: CardName, now: number) => Math.max(0, (endsOf(player)[name] ?? 0) - now);

/** The `RewardState` of today's reward for each card; `waiting` (0) without the card. */
export function cardStates(player: Player, now: number) {
  const state = (name: CardName) => {
    // Comes before the claims, so a card that ran out after today's claim is reported as waiting
    // and not as claimed.
    if (timeLeft(player, name, now) === 0) return RewardState.waiting;
    return claims(player, now).done.includes(name) ? RewardState.claimed : RewardState.ready;
  };
  const [week, month, big] = [state('week'), state('month'), state('big')];
  // A card that has run out is taken off the account when somebody next looks.
  for (const name of Object.keys(cards) as CardName[]) player.record[cards[name].field] = timeLeft(player, name, now) > 0 ? 1 : 0;
  return { week, month, big };
}

/** The cards that others see beside a player. An account keeps a card that has run out until the player comes back. */
export function shownCards(player: Player) {
  // The flag alone is not enough: it stays 1 after the end until cardStates runs for that player.
  // This function only reads, so looking at somebody does not change their account.
  const isShown = (name: CardName) => player.record[cards[name].field] === 1 && timeLeft(player, name, player.now()) > 0;
  return { monthcard: Number(isShown('month')), monthcardbig: Number(isShown('big')) };
}

/** Any card or pass opens the privilege packs. */
export const isPrivileged = (player: Player, now: number): boolean =>
  player.record.rankvip === 1 || Object.values(cardStates(player, now)).some(Boolean);

/**
 * Three trophies for a win and 300 in all, so a card's bonus lasts for 100 wins.
 */
const [trophiesForWin, mostTrophies] = [3, 300];
const cardBonusOf = (player: Player) => player.part('cardTrophies', () => ({ trophies: 0 }));

/** Trophies that the big card adds to a won ranked battle, until it has given all that it holds. */
export function cardTrophies(player: Player, now: number): number {
  if (timeLeft(player, 'big', now) === 0) return 0;
  // The last win is cut to what is left: after 299 trophies it adds min(3, 1) = 1, and after 300
  // it adds 0.
  const more = Math.min(trophiesForWin, mostTrophies - cardBonusOf(player).trophies);
  cardBonusOf(player).trophies += more;
  return more;
}

function claim({ player, realm }: Context, name: CardName) {
  // This is the stored list itself, so the push below is what blocks a second claim today.
  const { done } = claims(player, realm.now());
  if (timeLeft(player, name, realm.now()) === 0 || done.includes(name)) refuse('奖励不可领取');
  // Noted before the grant, after both checks have passed.
  done.push(name);
  return { articlelist: grant(player, cards[name].daily, realm.random) };
}

export function deliverCard({ player, realm }: Context, amount: number): boolean {
  // The price is the only thing that tells the cards apart, so 12, 30 and 68 must stay distinct;
  // with equal prices the first card would be delivered.
  const name = (Object.keys(cards) as CardName[]).find((each) => cards[each].price === amount);
  if (!name) return false;
  // Each purchase of the big card opens a fresh 300 trophies, also when the old card is still
  // running.
  if (name === 'big') cardBonusOf(player).trophies = 0;
  // Adds to the time that is left. With 5 days to go, a 30-day card ends 35 days from now; after
  // it has run out, timeLeft is 0 and it ends in 30.
  endsOf(player)[name] = realm.now() + timeLeft(player, name, realm.now()) + cards[name].days * day;
  // Called for its side effect: it sets the flag on the record at once, and the result is not
  // needed.
  cardStates(player, realm.now());
  return true;
}

export const cardCommands: Commands = {
  MONTH_INFO({ player, realm }) {
    // The states are numbers with 0 for no card, so month can serve below as a yes or no for
    // owning it.
    const { month } = cardStates(player, realm.now());
    const cdtime = timeLeft(player, 'month', realm.now());
    return {
      money: cards.month.price,
      showmoney: String(cards.month.price),
      reward: month === RewardState.claimed ? 1 : 0,
      monthcard: month ? 1 : 0,
      cdtime,
      state: 1,
    };
  },
  MONTH_REWORD(context) {
    claim(context, 'month');
  },
  MONTH_BIG_INFO({ player, realm }) {
    const { big } = cardStates(player, realm.now());
    const endtime = timeLeft(player, 'big', realm.now());
    return {
      endtime,
      trophy: cardBonusOf(player).trophies,
      maxntrophy: mostTrophies,
      type: big === RewardState.claimed ? 1 : 0,
      cardstate: big ? 1 : 0,
      state: 1,
    };
  },
  SHOP_MONTH_GET_REWARD: (context) => claim(context, 'big'),
  SHOP_WEEK_INFO({ player, realm }) {
    const { week } = cardStates(player, realm.now());
    const cdtime = timeLeft(player, 'week', realm.now());
    return {
      money: cards.week.price,
      showmoney: String(cards.week.price),
      reward: week === RewardState.claimed ? 1 : 0,
      weeklycard: week ? 1 : 0,
      cdtime,
    };
  },
  SHOP_WEEK_GET_REWARD: (context) => claim(context, 'week'),
};

/**
 * A dot shows only while a reward can be claimed, so it goes out after the claim and when the card
 * ends.
 */
export const cardDots: RedDots = {
  Month_Card_Tip: ({ player, realm }) => cardStates(player, realm.now()).month === RewardState.ready,
  Big_Month_Card_Tip: ({ player, realm }) => cardStates(player, realm.now()).big === RewardState.ready,
  WEEK_TIP_ID: ({ player, realm }) => cardStates(player, realm.now()).week === RewardState.ready,
};
