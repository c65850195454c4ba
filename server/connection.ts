/** The server's end of one client socket, whatever carries its frames. */
export interface Peer {
  /** Address of the host as this client reaches it, without scheme: "localhost:8080". */
  host: string;
  secure?: boolean;
  /** Type number of the language pack that its player reads; simplified Chinese unless it says otherwise. */
  language?: number;
  /** `arrived` is called when the client has answered a heartbeat that followed the frame. */
  send(frame: Uint8Array, arrived?: () => void): void;
  close(): void;
}

/** What a peer's frames go to. */
export interface Receiver {
  receive(frame: Uint8Array): void;
  closed(): void;
}

/** A token bucket: a client may send a burst, then a steady rate; anything more is refused. */
export class RateLimiter {
  private left: number;
  private time = 0;

  constructor(
    private readonly burst: number,
    private readonly perSecond: number,
  ) {
    this.left = burst;
  }

  allows(now: number) {
    // A clock that is set back takes nothing away.
    this.left = Math.min(this.burst, this.left + (Math.max(0, now - this.time) / 1000) * this.perSecond);
    this.time = now;
    return this.left >= 1;
  }

  take(now: number) {
    if (!this.allows(now)) return false;
    this.left--;
    return true;
  }
}

/** One limiter per key. The least recently used are evicted, so that the map stays small. */
export class RateLimiters<Key> {
  private readonly byKey = new Map<Key, RateLimiter>();

  constructor(
    private readonly burst: number,
    private readonly perSecond: number,
  ) {}

  of(key: Key): RateLimiter {
    const limiter = this.byKey.get(key) ?? new RateLimiter(this.burst, this.perSecond);
    this.byKey.delete(key);
    this.byKey.set(key, limiter);
    if (this.byKey.size > mostRemembered) this.byKey.delete(this.byKey.keys().next().value!);
    return limiter;
  }
}

const mostRemembered = 20_000;

/** Frames beyond the limit are dropped unread, and an exception closes only this socket. */
export function guarded(receiver: Receiver, peer: Peer, limiter: RateLimiter, now: () => number): Receiver {
  const safely = (act: () => void) => {
    try {
      act();
    } catch (error) {
      console.error('A socket failed:', error);
      peer.close();
    }
  };
  return {
    receive(frame) {
      if (limiter.take(now())) safely(() => receiver.receive(frame));
    },
    closed: () => safely(() => receiver.closed()),
  };
}
