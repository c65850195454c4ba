import { day, periodOf, periodStart } from '../clock';
import type { Player } from './player';

/** When the running session of each online player began. */
const sessions = new WeakMap<Player, number>();

const endedSessions = (player: Player, now: number) => player.periodic('onlineToday', day, now, () => ({ time: 0 }));

/** How long a player has been online since midnight, over all sessions. */
export function onlineToday(player: Player, now: number): number {
  const began = Math.max(sessions.get(player) ?? now, periodStart(day, periodOf(day, now)));
  return endedSessions(player, now).time + now - began;
}

export function endSession(player: Player, now: number): void {
  endedSessions(player, now).time = onlineToday(player, now);
  sessions.delete(player);
}

/** A log-in may take over from a connection that is still open. */
export function beginSession(player: Player, now: number): void {
  endSession(player, now);
  sessions.set(player, now);
}
