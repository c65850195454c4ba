// The game has one midnight, that of the server's time zone. Days, weeks and seasons all begin at it.

let moment: number | undefined;

/** The system's time. It stands still while something is handled, so that no new day begins half way through. */
export function systemTime(): number {
  if (moment === undefined) {
    moment = Date.now();
    queueMicrotask(() => {
      moment = undefined;
    });
  }
  return moment;
}

export const hour = 3_600_000;
export const day = 24 * hour;
export const week = 7 * day;

const behindUtc = (time: number) => new Date(time).getTimezoneOffset() * 60_000;
const localTime = (time: number) => time - behindUtc(time);

/** The number of the day, week or season that a moment lies in. */
export const periodOf = (period: number, time: number) => Math.floor(localTime(time) / period);

/** Whether the day, week or season of that moment is over. */
export const isPast = (period: number, time: number, now: number) => periodOf(period, time) < periodOf(period, now);

/** The moment when the period with that number begins, or when the local clock has advanced by `offset` since. */
export function periodStart(period: number, number: number, offset = 0) {
  const local = number * period + offset;
  const guess = local + behindUtc(local);
  // The second look-up is right even when summer time begins or ends in between.
  const start = local + behindUtc(guess);
  // Where summer time begins at midnight, no clock shows that hour: the day begins when it would have come.
  return localTime(start) < local ? guess : start;
}

/** How far the local clock has advanced within the running period. */
export const timeInto = (period: number, now: number) => localTime(now) % period;

/** Weekly tasks start over on Mondays; the weeks of `periodOf` begin on Thursdays. */
const daysAfterMonday = 3;
export const taskWeek = (now: number) => Math.floor((periodOf(day, now) + daysAfterMonday) / 7);
export const taskWeekEnd = (now: number) => periodStart(day, 7 * (taskWeek(now) + 1) - daysAfterMonday);

export const untilNext = (period: number, now: number) => periodStart(period, periodOf(period, now) + 1) - now;

/** The draws of the evening take place at ten; what happens later counts for the next day's. */
const drawTime = 22 * hour;
export const evening = (now: number) => periodOf(day, now) + (timeInto(day, now) < drawTime ? 0 : 1);
export const eveningEnd = (number: number) => periodStart(day, number, drawTime);

/** As "2027-01-15". */
export const localDate = (time: number) => new Date(localTime(time)).toISOString().slice(0, 10);

/** As "18:05". */
export const localHour = (time: number) => new Date(localTime(time)).toISOString().slice(11, 16);
