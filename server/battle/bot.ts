import { DiceCollection as D, MoveType } from '../../src/protocol';
import type { Die } from './die';
import type { Kind } from './kind';
import { type MoveRequest, moveOf } from './moves';
import { type Actor, emote, move, raisePower } from './playerCommands';
import { rules } from './rules';
import type { Side } from './side';

const emotesApart = 25_000;
/** A power-up is worth its price if, for the SP of one summon, it strengthens this many pips. */
const pipsOfSummon = 3;

/** Plays a side as a person would: in bursts, with pauses and mistakes. */
export class Bot {
  private nextThought = 0;
  private nextEmote = 0;
  private lives = rules.lives;
  private round = 1;

  constructor(
    private readonly side: Side,
    private readonly actor: Actor,
    /** 0 plays carelessly, 1 as well as it can; below 0 it only looks on. */
    private readonly skill: number,
  ) {}

  step() {
    const { battle } = this.side;
    if (!battle.running || this.side.out || battle.now < this.nextThought || this.skill < 0) return;
    this.maybeEmote();
    const acted = this.act();
    // A bot that looked for a move counts as active, even if there was none.
    this.side.movedAt = battle.now;
    const slowness = 0.7 / (0.12 + this.skill);
    this.nextThought = battle.now + (acted ? 450 : 900) * slowness * (0.6 + battle.random() * 1.2);
    // Now and then somebody looks away from the screen.
    if (battle.random() < 0.3 * (1 - this.skill) ** 3) this.nextThought += 10_000;
  }

  private act(): boolean {
    const { side } = this;
    const { random, pick } = side.battle;
    const { emptyCells } = side;
    if (emptyCells.length < 10 && random() > this.skill && random() < 0.2) {
      // A careless moment: a merge that nobody needed, or SP for the wrong die.
      return random() < 0.6 ? this.merge() : raisePower(this.actor, pick(side.kinds).id);
    }
    const [best] = side.kinds.map((kind) => ({ kind, gain: this.gainOf(kind) })).sort((a, b) => b.gain - a.gain);
    // Careless players hardly ever think of power-ups.
    const thinksOfPower = random() < this.skill ** 2;
    if (thinksOfPower && best.gain * side.price >= pipsOfSummon && raisePower(this.actor, best.kind.id)) return true;
    // A merge costs pips, so it needs SP to fill the gap, unless no die shoots and so no SP will come.
    if (side.sp < side.price) return !side.cells.some((die) => die && die.kind.attack > 0) && this.merge();
    if (emptyCells.length > 0)
      return this.send({ type: MoveType.summon, from: -1, to: pick(emptyCells), diceid: this.anyKind() });
    return this.merge() || (thinksOfPower && raisePower(this.actor, best.kind.id));
  }

  private merge() {
    const { side } = this;
    const { cells } = side;
    const pairs = side.takenCells.flatMap((from) =>
      side.takenCells.flatMap((to) => {
        const type = moveOf(cells[from], cells[to]);
        // Changing places rarely helps, and never makes room.
        const useful = type !== undefined && (type !== MoveType.swap || side.battle.random() < 0.05);
        const movable = cells[from]!.isFree && cells[to]!.isFree;
        return useful && movable ? [{ type, from, to, worth: this.worth(cells[from]!) + this.worth(cells[to]!) }] : [];
      }),
    );
    if (pairs.length === 0) return false;
    pairs.sort((a, b) => a.worth - b.worth);
    // A careless player merges the first pair they see.
    const { type, from, to } = side.battle.random() < this.skill ? pairs[0] : side.battle.pick(pairs);
    const diceid = cells[from]!.kind.type === D.Nutrition_Dice ? cells[to]!.kind.id : this.anyKind();
    const extra = side.battle.pick(side.emptyCells.length > 0 ? side.emptyCells : [from]);
    const victims = side.rival?.takenCells ?? [];
    const kills = [cells[from], cells[to]].some((die) => die!.kind.type === D.Kill_Dice);
    const to1 = kills ? (victims.length > 0 ? side.battle.pick(victims) : -1) : extra;
    return this.send({ type, from, to, diceid, to1, diceid1: this.anyKind(), level: 1 });
  }

  private worth(die: Die) {
    return die.level * 1000 + die.kind.attack / Math.max(1, die.kind.row.speed);
  }

  /** Pips that a power-up of the kind strengthens, for each SP that it costs. */
  private gainOf(kind: Kind) {
    const pips = this.side.cells.reduce((sum, die) => sum + (die?.kind === kind ? die.level : 0), 0);
    return pips / (rules.powerPrices[kind.power - 1] ?? Number.POSITIVE_INFINITY);
  }

  private maybeEmote() {
    const { side } = this;
    const { battle } = side;
    const hasReason = side.life < this.lives || battle.round > this.round;
    this.lives = side.life;
    this.round = battle.round;
    const { emotes } = side.player;
    this.nextEmote ||= battle.now + emotesApart / 2;
    if (emotes.length === 0 || battle.now < this.nextEmote || !(hasReason ? battle.random() < 0.7 : battle.random() < 0.01))
      return;
    this.nextEmote = battle.now + emotesApart;
    emote(this.actor, battle.pick(emotes));
  }

  private anyKind() {
    return this.side.battle.pick(this.side.kinds).id;
  }

  private send(request: Partial<MoveRequest>) {
    return move(this.actor, { type: MoveType.summon, from: -1, to: -1, diceid: 0, to1: -1, diceid1: 0, level: 0, ...request });
  }
}
