/*
 * Draws a die on the field and adds what the table of kinds prescribes: a counter, a halo, a
 * second bullet or special clips. `setInfo` looks up the kind and passes it on to the face, and
 * the later calls read the same entry. The cell asks `fire` whether a shot is due, which may load
 * the second bullet, and `takeBullet` then uses it up. Towers come from a pool, so `reset` must
 * undo whatever a cell has set.
 */
import { SystemTime } from '../../../common';
import { type Movie, type Node, type Point, tween } from '../../../engine';
import type { Message } from '../../../protocol';
import { ShotType } from '../../../protocol';
import type { FightDiceVo } from '../model/fightDice';
import { cansyn, Merge } from '../model/rules';
import type { DieView } from '../viewInterfaces';
import type { Battery } from './battery';
import { Dice } from './dice';
import { type Counter, type DieKind, dieKinds } from './dieKinds';
import { effectUrl, pictureUrl, pinnedMovie, pinnedPicture, playOnce } from './effects';
import { FieldSprite } from './fieldSprite';

const width = 76;
const height = 80;
/** One turn of a halo. */
const turnTime = 3000;

/** A die on a cell: its face, and what its kind adds. */
export class DiceTower extends FieldSprite implements DieView {
  vo: FightDiceVo | undefined;
  /** Where it stands on the battlefield. */
  private readonly corner: Point = { x: 0, y: 0 };
  /**
   * The face gets the `corner` object itself and hands it on to the pips. It must therefore be
   * changed in place, as `setInfo` does, and never replaced.
   */
  private readonly dice = new Dice(this, this.corner);
  private kind: DieKind = {};
  private laststate = -1;
  private combo: number | undefined;
  private halo: Node | undefined;
  private effect: Movie | undefined;
  /** Whether the next bullet is the kind's second one. */
  private takesSecond = false;
  private effectLayer!: Node;

  static make = (): DiceTower => FieldSprite.take('DiceTower', () => new DiceTower());

  constructor() {
    super();
    this.resize(width, height);
  }

  /** `effectLayer` lies over all dice, at the place of the cell. */
  setInfo(vo: FightDiceVo, effectLayer: Node, corner: Point): void {
    this.vo = vo;
    this.effectLayer = effectLayer;
    Object.assign(this.corner, corner);
    this.kind = dieKinds[vo.dice?.type ?? 0] ?? {};
    const { counter, halo } = this.kind;
    // For counting kinds, only `changeState` updates `laststate`.
    if (!counter) this.laststate = vo.state;
    this.dice.setInfo(vo, this.kind);
    if (counter) this.setCombo(counter, vo);
    this.showHalo(halo, vo);
  }

  getBattery(index: number): Battery | undefined {
    return this.dice.batteryArr[index];
  }
  get batteryNum(): number {
    return this.dice.batteryArr.length;
  }
  get activeState(): number {
    return this.dice.activeState;
  }

  /** The server reports another condition of the die. */
  changeState(): void {
    const { vo, laststate } = this;
    // A fresh tower starts at -1, so for a counting kind the first report of state 2 goes from -1
    // to 2 and opens the die by the default rule. A later change from 2 to 3 does not.
    if (!vo || vo.state === laststate) return;
    this.laststate = vo.state;
    const opens = this.kind.opens ?? ((state, last) => state > 0 && last <= 0);
    if (opens(vo.state, laststate)) vo.open = true;
  }

  /** Whether the dragged die may be dropped here. */
  startMove(dragged: FightDiceVo): boolean {
    const { vo } = this;
    return dragged === vo || (!!vo && dragged.canmove && cansyn(dragged, vo) > Merge.missed);
  }

  refreshState(): void {
    const { vo, kind } = this;
    const { counter } = kind;
    const count = vo && counter?.value(vo);
    // `setCombo` stores the count, so the effect plays only if this runs before a redraw has
    // brought the new number in.
    if (!counter || count === undefined || count === this.combo) return;
    this.setCombo(counter, vo!);
    if (!counter.effect) return;
    const effect = playOnce(this.effectLayer, effectUrl(counter.effect(vo!)), { x: width / 2, y: height / 2 });
    const { effectY } = counter;
    // The width is read only once the movie is ready, and the pivot then fixes the point `effectY`
    // below its top.
    if (effectY) effect.on('ready', () => effect.pivot.set(effect.width / 2, effectY));
    this.show(effect);
  }

  /** Whether a planned shot leaves now. */
  fire(attack: Message<'Dicenextattack'>): boolean {
    const { secondBullet } = this.kind;
    const time = SystemTime.now();
    const isSecond = secondBullet?.ground ? attack.buffid > 0 && attack.distance > 0 : attack.fighttype === ShotType.skill;
    // With a lead of 100, a skill shot planned for 1000 loads the second bullet and starts its
    // effect at 900, yet returns false until 1000.
    if (secondBullet && isSecond && attack.fighttime - (secondBullet.lead ?? 0) <= time) {
      this.takesSecond = true;
      // Marks the shot as dealt with, so that the frames up to its departure do not start the
      // effect again.
      if (!secondBullet.ground) attack.fighttype = ShotType.plain;
      if (secondBullet.effect)
        this.show(playOnce(this.effectLayer, effectUrl(secondBullet.effect), { x: width / 2, y: height / 2 }));
    }
    return attack.fighttime <= time;
  }

  takeBullet(): number {
    const { vo, kind } = this;
    if (!vo?.dice) return 0;
    if (kind.bullet) return kind.bullet(vo);
    if (!this.takesSecond) return vo.bulletid;
    // Reading the bullet uses up the loaded one, so call this once per bullet. The next call gives
    // the plain one again.
    this.takesSecond = false;
    return vo.bulletArr[1] ?? vo.bulletid;
  }

  simulateFire(): void {
    if (this.vo) this.dice.playClip(this.kind.shot?.(this.vo));
  }

  startSkill(): void {
    if (this.vo) this.dice.playClip(this.kind.skill?.(this.vo));
  }

  /** A boss turns it into another kind. */
  change(): void {
    if (this.kind.secondBullet?.lostOnChange) this.takesSecond = false;
  }

  /** Its neighbours have changed. */
  changeDice(): void {
    // Not idle: the setter of the face chooses clip and rate again. A gear die with four
    // connections then turns at rate 0.4.
    this.dice.activeState = this.activeState;
  }

  protected reset(): void {
    this.vo = undefined;
    this.kind = {};
    this.laststate = -1;
    this.combo = undefined;
    this.takesSecond = false;
    this.dice.recycle();
    this.showHalo(undefined);
    this.effect?.destroy();
    this.effect = undefined;
  }

  private setCombo({ value, color, stroke, smallest = 33 }: Counter, vo: FightDiceVo): void {
    const count = value(vo);
    if (count === undefined) return;
    this.combo = count;
    // A count of 7 gets size 55, 250 gets 44 and 1200 gets 33, but a kind whose `smallest` is 44
    // keeps 1200 at 44.
    const size = Math.max(smallest, count < 100 ? 55 : count < 1000 ? 44 : 33);
    this.dice.showCount(count, size, typeof color === 'string' ? color : color(vo), stroke);
  }

  private showHalo(halo: DieKind['halo'], vo?: FightDiceVo): void {
    const isOn = !!halo && !!vo && halo.shows(vo);
    // A halo already in the wanted condition is left alone, so redraws do not restart its turning.
    if (isOn === !!this.halo) return;
    this.halo?.destroy();
    this.halo = undefined;
    if (!isOn) return;
    const middle = { x: width / 2, y: height / 2 };
    if (halo.picture) {
      this.halo = pinnedPicture(this.effectLayer, { src: pictureUrl(halo.picture), ...middle });
      tween(this.halo).to({ angle: 360 }, turnTime).to({ angle: 0 }, 0).repeat();
    } else {
      this.halo = pinnedMovie(this.effectLayer, effectUrl(halo.effect!), { interval: 150, ...middle });
    }
  }

  private show(effect: Movie): void {
    // The tower holds one effect at a time, so a new one cuts off the last.
    this.effect?.destroy();
    this.effect = effect;
  }
}
