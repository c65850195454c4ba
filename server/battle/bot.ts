import type { Die } from './die';
import { emote, type Hands, move, raisePower } from './hands';
import { Move, type MoveRequest, moveOf } from './moves';
import { rules } from './rules';
import type { Side } from './side';

const emotesApart = 25_000;

/** Plays a side as a person of some skill would: in bursts, with pauses, and not without mistakes. */
export class Bot {
  private nextThought = 0;
  private nextEmote = 15_000;
  private lives = rules.lives;
  private round = 1;

  constructor(
    private readonly side: Side,
    private readonly hands: Hands,
    /** 0 plays carelessly, 1 as well as it can; below 0 it only looks on. */
    private readonly skill: number,
  ) {}

  step() {
    const { battle } = this.side;
    if (!battle.running || this.side.out || battle.now < this.nextThought || this.skill < 0) return;
    this.feel();
    const acted = this.act();
    const haste = 1.6 - this.skill;
    this.nextThought = battle.now + (acted ? 450 : 900) * haste * (0.6 + battle.random() * 1.2);
    // Now and then somebody looks away from the screen.
    if (battle.random() < 0.12 * (1 - this.skill)) this.nextThought += 5000;
  }

  private act(): boolean {
    const { side } = this;
    const { random, pick } = side.battle;
    const { emptyCells } = side;
    const crowded = emptyCells.length <= 2;
    if (emptyCells.length < 10 && random() > this.skill && random() < 0.25) {
      // A careless moment: a merge that nobody needed, or SP for the wrong die.
      if (random() < 0.6) return this.merge();
      return raisePower(this.hands, pick(side.kinds).id);
    }
    const power = this.bestPowerUp();
    if (power && (crowded || random() < 0.2)) return raisePower(this.hands, power);
    if (emptyCells.length > 0 && side.sp >= side.price) {
      return this.send({ type: Move.summon, from: -1, to: pick(emptyCells), diceid: this.anyKind() });
    }
    return crowded && this.merge();
  }

  private merge() {
    const { side } = this;
    const { cells } = side;
    const pairs = side.takenCells.flatMap((from) =>
      side.takenCells.flatMap((to) => {
        const type = moveOf(cells[from], cells[to]);
        // Changing places rarely helps, and never makes room.
        const useful = type !== undefined && (type !== Move.swap || side.battle.random() < 0.05);
        const movable = cells[from]!.canMove && cells[to]!.canMove;
        return useful && movable ? [{ type, from, to, worth: this.worth(cells[from]!) + this.worth(cells[to]!) }] : [];
      }),
    );
    if (pairs.length === 0) return false;
    pairs.sort((a, b) => a.worth - b.worth);
    // A careless player merges whatever he sees first.
    const { type, from, to } = side.battle.random() < this.skill ? pairs[0] : side.battle.pick(pairs);
    const diceid = cells[from]!.kind.type === 44 ? cells[to]!.kind.id : this.anyKind();
    const extra = side.battle.pick(side.emptyCells.length > 0 ? side.emptyCells : [from]);
    const victims = side.rival?.takenCells ?? [];
    const kills = [cells[from], cells[to]].some((die) => die!.kind.type === 40);
    const to1 = kills ? (victims.length > 0 ? side.battle.pick(victims) : -1) : extra;
    return this.send({ type, from, to, diceid, to1, diceid1: this.anyKind(), level: 1 });
  }

  private worth(die: Die) {
    return die.level * 1000 + die.kind.attack / Math.max(1, die.kind.row.speed);
  }

  /** The kind with most pips on the board, when it can be paid with something left for a summon. */
  private bestPowerUp() {
    const { side } = this;
    const pips = new Map<number, number>();
    for (const die of side.cells) if (die) pips.set(die.kind.id, (pips.get(die.kind.id) ?? 0) + die.level);
    const [best] = [...pips].sort((a, b) => b[1] - a[1]);
    const price = best && rules.powerPrices[side.kind(best[0])!.power - 1];
    return price && side.sp >= price ? best[0] : undefined;
  }

  private feel() {
    const { side } = this;
    const { battle } = side;
    const moved = side.life < this.lives || battle.round > this.round;
    this.lives = side.life;
    this.round = battle.round;
    const { emotes } = side.player;
    if (emotes.length === 0 || battle.now < this.nextEmote || !(moved ? battle.random() < 0.7 : battle.random() < 0.01)) return;
    this.nextEmote = battle.now + emotesApart;
    emote(this.hands, battle.pick(emotes));
  }

  private anyKind() {
    return this.side.battle.pick(this.side.kinds).id;
  }

  private send(request: Partial<MoveRequest>) {
    return move(this.hands, { type: 0, from: -1, to: -1, diceid: 0, to1: -1, diceid1: 0, level: 0, ...request });
  }
}
