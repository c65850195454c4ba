/** The server's end of one client socket, whatever carries its frames. */
export interface Peer {
  /** Address of the host as this client reaches it, without scheme: "localhost:8080". */
  host: string;
  secure?: boolean;
  /** Type number of the language pack that its player reads; simplified Chinese unless it says otherwise. */
  language?: number;
  send(frame: Uint8Array): void;
  close(): void;
}

/** What a peer's frames go to. */
export interface Receiver {
  receive(frame: Uint8Array): void;
  closed(): void;
}

/** Lets a client send a burst, then a steady stream; what exceeds both is refused. */
export class Allowance {
  private left: number;
  private time = 0;

  constructor(
    private readonly burst: number,
    private readonly perSecond: number,
  ) {
    this.left = burst;
  }

  take(now: number) {
    this.left = Math.min(this.burst, this.left + ((now - this.time) / 1000) * this.perSecond);
    this.time = now;
    if (this.left < 1) return false;
    this.left--;
    return true;
  }
}
