import { RED_DOTS, type RedDot } from '../../src/protocol';
import type { Context } from './feature';
import { redDots } from './features';
import type { Player } from './player/player';

const checkDelay = 1000;
/** Dots are checked at least this often: time alone lights some, and so do others' changes to shared records. */
const checkInterval = 30_000;

/** Keeps the red dots of online players up to date: sends them soon after a change, and only those that differ. */
export class Dots {
  private readonly waiting = new Map<Player, number>();
  private readonly told = new WeakMap<Player, { lit: Map<number, number>; at: number }>();

  /** Something has changed for that player. */
  touch(player: Player, now: number) {
    if (player.online && !this.waiting.has(player)) this.waiting.set(player, now + checkDelay);
  }

  /** Called for every command, heartbeats included. */
  touchIfStale(player: Player, now: number) {
    if (now + checkDelay - (this.told.get(player)?.at ?? 0) >= checkInterval) this.touch(player, now);
  }

  /** Sends every dot at once, for when it is not known what the client shows, as after a log-in. */
  renew(player: Player, now: number) {
    this.told.delete(player);
    this.waiting.set(player, now);
  }

  /** The online players whose dots are to be checked now. */
  due(now: number): Player[] {
    const players = [...this.waiting].flatMap(([player, at]) => (at <= now ? [player] : []));
    for (const player of players) this.waiting.delete(player);
    return players.filter(({ online }) => online);
  }

  /** Several names may stand for one dot: it is lit when any of them is. */
  tell(context: Context) {
    const { player, realm } = context;
    const names = Object.keys(redDots) as RedDot[];
    const before = this.told.get(player)?.lit;
    const lit = new Map<number, number>();
    for (const name of names) {
      const id = RED_DOTS[name];
      lit.set(id, Math.max(lit.get(id) ?? 0, Number(redDots[name]?.(context) ?? 0)));
    }
    this.told.set(player, { lit, at: realm.now() });
    const changed = [...lit].filter(([id, state]) => before?.get(id) !== state);
    if (changed.length > 0) player.push('NEW_TIP', { reds: changed.map(([id, state]) => ({ id, type: state ? 1 : 0 })) });
  }
}
