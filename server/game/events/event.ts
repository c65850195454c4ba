import type { Outcome } from '../../battle/table';
import { day, periodOf, periodStart, untilNext, week } from '../clock';
import type { Context } from '../feature';
import { boardOf, type Contest } from '../modes/contest';
import { countOf, type Deed } from '../player/counters';
import { amountOf, take } from '../player/items';
import { type Ladder, rungs } from '../rewards';

/** The time over which an event counts. Newcomers' events use `ever`: they come once and count all that the player has done. */
export const spans = { day, week, ever: Number.POSITIVE_INFINITY };
export type Span = keyof typeof spans;

export const countIn = ({ player, realm }: Context, deed: Deed, span: Span | 'evening') =>
  countOf(player, realm.now(), deed, span === 'ever' ? undefined : span);

/** What a player has claimed of an event in its present run: most run for a week. */
export const claimsOf = ({ player, realm }: Context, event: string, period = week) =>
  player.periodic(`event ${event}`, period, realm.now(), () => ({ done: [] as number[] })).done;

/** The same of an earlier run, whose rewards are now settled. */
export function takeOldClaims({ player, realm }: Context, event: string, period: number, run: number): number[] {
  const old = player.takePast<{ done: number[] }>(`event ${event}`, period, realm.now());
  return old?.number === run ? old.data.done : [];
}

/** At the first call of a new week, takes the items of a weekly event away. Returns how many they were. */
export function takeLeftovers({ player, realm }: Context, name: string, ids: readonly number[]): number {
  const now = periodOf(week, realm.now());
  const event = player.part(name, () => ({ week: now }));
  if (event.week === now) return 0;
  event.week = now;
  const left = ids.map((id) => ({ id, num: amountOf(player, id) }));
  for (const { id, num } of left) take(player, id, num);
  return left.reduce((sum, { num }) => sum + num, 0);
}

export const endOfWeek = ({ realm }: Context) => realm.now() + untilNext(week, realm.now());
/** The last moment of the week, for clients that show its date as the last day. */
export const lastOfWeek = (context: Context) => endOfWeek(context) - 1;
export const startOfWeek = (context: Context) => endOfWeek(context) - week;

/** How many days newcomers' events run, from the player's first log-in. */
export const newcomerDays = 7;
export function newcomer({ player, realm }: Context) {
  const { at } = player.part('since', () => ({ at: realm.now() }));
  const first = periodOf(day, at);
  const left = Math.max(0, periodStart(day, first + newcomerDays) - realm.now());
  return { since: at, day: 1 + periodOf(day, realm.now()) - first, left };
}

/** How long the days 8 to 14 of an account still last; 0 before and after them. */
export function secondWeekLeft(context: Context) {
  const { since, left } = newcomer(context);
  return left > 0 ? 0 : Math.max(0, periodStart(day, periodOf(day, since) + 2 * newcomerDays) - context.realm.now());
}

export const timeLeft = (context: Context, span: Span) =>
  span === 'ever' ? newcomer(context).left : untilNext(spans[span], context.realm.now());

/** A ladder as most events list it. */
export const stepsOf = (ladder: Ladder, reached: number, done: readonly number[]) =>
  rungs(ladder, reached, done).map(({ at, articlelist }) => ({
    num: at,
    articlelist: [articlelist],
    status: articlelist.state,
  }));

/** The ranking of an event. Each row repeats its place and score under every field name that a screen reads. */
export function ranksOf({ player, realm }: Context, contest: Contest, size?: number) {
  const { rows, score, ranking } = boardOf(realm, contest, player, size);
  const list = rows.map((row) => ({ ...row, ranking: row.place, round: row.score, killranging: row.place, killnum: row.score }));
  return { list, score, ranking };
}

/** Called after a battle, for events and honours that count what happened in it. */
export type BattleHook = (context: Context, outcome: Outcome) => void;
