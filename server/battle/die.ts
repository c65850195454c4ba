import { mostPips } from '../../src/protocol';
import { type Kind, orZero } from './kind';
import type { Monster } from './monster';

export interface Muzzle {
  id: number;
  /** When it fires next. */
  firesAt: number;
}

/** Marks that other dice leave on a die, named after the message fields by which the client shows them. */
export type Mark = 'tagdice' | 'tagfight' | 'shenshengtag' | 'xingyantag';

export class Die {
  muzzles: Muzzle[] = [];
  /** When it was put on the board. */
  born = 0;
  /** Current form of kinds that change form; it also decides their bullet. */
  state = 0;
  layer = 1;
  /** Number of linked dice of its kind, itself included. */
  links = 1;
  /** Turned to stone: `locked` by a boss, `boundUntil` that time by a die of the other side. */
  locked = false;
  boundUntil = 0;
  readonly marks: Partial<Record<Mark, 1>> = {};
  spell?: { strength: number; until: number };
  shots = 0;
  /** For its skill: a counter, the monster that it keeps aiming at, and when the skill is due next. */
  counter = 0;
  focus?: Monster;
  due = 0;

  /** Attack that its skill has gathered, and bonuses of other dice in per mille. */
  extra = 0;
  haste = 0;
  critrate = 0;
  strength = 0;
  deathrate = 0;

  constructor(
    readonly kind: Kind,
    public level: number,
    /** The level of its awakening; 0 for a plain die, which an awakened kind brings too. */
    readonly awakening: number,
  ) {}

  /** Not stone: it fires, and it may be moved. */
  get isFree() {
    return !this.locked && !this.boundUntil;
  }

  /** The two values of the kind's skill. */
  get num1() {
    return this.awakening ? this.kind.awakened1 : this.kind.num1;
  }

  get num2() {
    return this.awakening ? this.kind.awakened2 : this.kind.num2;
  }

  get interval() {
    const awakened = this.awakening ? this.kind.awakenedSpeed : 0;
    const interval = (this.kind.interval - awakened) / Math.max(0.3, 1 + this.haste / 1000);
    // The seven pips of the highest level share one muzzle, which fires as often as eight.
    return Math.max(25, this.level === mostPips ? interval / 8 : interval);
  }

  /** What its awakening adds to a critical hit, in per mille of a plain one. */
  get criticalDamage() {
    return this.awakening ? orZero(this.kind.awakeningRow?.critratedamage) : 0;
  }

  get attack() {
    const awakened = this.awakening ? this.kind.awakenedAttack : 0;
    return (this.kind.attack + this.extra) * Math.max(0.1, 1 + (awakened + this.strength) / 1000);
  }
}
