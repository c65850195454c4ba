export interface Room {
  code: number;
  fighttype: number;
  owner: number;
  /** The owner's line-up. */
  group: number;
  seen: number;
}

/** Rooms survive this long without a request: while the owner sends the code to a friend, the phone may suspend the page. */
const roomTimeout = 5 * 60_000;

/** The rooms in which somebody waits for a friend. Nobody has more than one. */
export class Rooms {
  private readonly byOwner = new Map<number, Room>();

  constructor(
    private readonly now: () => number,
    private readonly random: () => number,
  ) {}

  find(code: number): Room | undefined {
    this.forget();
    return [...this.byOwner.values()].find((room) => room.code === code);
  }

  /** Opens a room, or keeps the owner's present one open. */
  keep(owner: number, fighttype: number, group: number): Room {
    this.forget();
    const now = this.now();
    const old = this.byOwner.get(owner);
    const room = old?.fighttype === fighttype ? old : { code: this.freeCode(), fighttype, owner, group, seen: now };
    this.byOwner.set(owner, Object.assign(room, { group, seen: now }));
    return room;
  }

  close(owner: number) {
    this.byOwner.delete(owner);
  }

  private freeCode(): number {
    const code = 100_000 + Math.floor(this.random() * 900_000);
    return this.find(code) ? this.freeCode() : code;
  }

  private forget() {
    const now = this.now();
    for (const { owner, seen } of this.byOwner.values()) if (now - seen > roomTimeout) this.close(owner);
  }
}
