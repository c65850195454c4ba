/*
 * Keeps one cell of the battle board in step with its record: it draws or removes the die, plays
 * the effects of skills, shows locks and auras, and times the shots. Changes are made in the
 * record first and drawn from it, often at the end of the frame. Flags in the record say what is
 * still to be shown, and several are cleared by the callback of an effect, which then asks for a
 * redraw. Shooting runs apart from this: `update` checks the muzzles and emits events on the
 * field.
 */
import { SystemTime } from '../../../common';
import { type Movie, Node, type Point, picture, type Touch, timers } from '../../../engine';
import { runState } from '../../../model';
import type { Message } from '../../../protocol';
import { Aim, DiceCollection, FightTypeEnum, mostPips, Owner, SpLook } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { auras } from '../model/buffs';
import { fightData } from '../model/fightData';
import { type FightDiceVo, LockDisplay } from '../model/fightDice';
import type { MonsterPath } from '../model/path';
import type { CellView, SideNumber } from '../viewInterfaces';
import { AddSpEffectGrid, AddSpGrid } from './addSp';
import { aurasOn } from './auras';
import { boardSkills } from './boardSkills';
import { CellMarks } from './cellMarks';
import { DiceTower } from './diceTower';
import { type EffectOptions, effectUrl, playOnce } from './effects';
import type { Field } from './field';
import { flyPointer } from './pointers';

const size = 76;
const middle = size / 2;
/** The die reaches a little above its cell. */
const rise = 4;
/** With this many bullets on the field, only some shots are shown. */
const bulletCrowd = 90;

/** These kinds fire no filler shots. */
const neverFills = [DiceCollection.Katana_Dice, DiceCollection.Icelance_Dice];

/** The faces of these kinds turn faster the more of them are linked. */
const linking = [DiceCollection.Gear_Dice, DiceCollection.Pyroblast_Dice];

/**
 * Filler shots are those a die fires at its own speed when the server has planned none. A die
 * without attack, speed or target has none. Gun dice lose theirs at the highest level, and
 * crossbow dice have them only while `new_Tutor_Fight` is set.
 */
function firesFillers({ dice, level }: FightDiceVo): boolean {
  if (!dice?.attack || !dice.speed || dice.targettype === Aim.nobody || neverFills.includes(dice.type)) return false;
  if (dice.type === DiceCollection.Gun_Dice) return level < mostPips;
  return dice.type !== DiceCollection.Crossbow_Dice || runState.new_Tutor_Fight;
}

const isCoop = (fighttype: number) => fighttype === FightTypeEnum.PVE_FIGHT;

/** One cell of a board. It shows what its record says, and tells the field when a muzzle is due. */
export class DiceGrid extends Node implements CellView {
  vo: FightDiceVo | undefined;
  dice: DiceTower | undefined;
  /** Lies over all dice and monsters. */
  readonly effectSp: Node;
  private readonly marks: CellMarks;
  private readonly masksp: Node;
  /** The kind that `dice` shows. */
  private diceid = 0;
  /**
   * The effects now playing over the cell, by name, so that one can be restarted or found to be
   * still running.
   */
  private readonly running = new Map<string, Movie>();
  private stoped = false;
  /**
   * Set while this cell's own die is being dragged. `addDice` then does nothing, since a redraw
   * would put the die back at its place in the cell.
   */
  private startmove = false;

  constructor(
    parent: Node,
    private readonly field: Field,
    readonly type: SideNumber,
    readonly gridID: number,
    /** The cell's place on the battlefield, not in its parent. */
    private readonly corner: Point,
  ) {
    super(parent, { x: corner.x - parent.x, y: corner.y - parent.y, width: size, height: size });
    // Lies in the field's effect layer and not in the cell, hence the battlefield corner instead
    // of the local position.
    this.effectSp = new Node(field.effectLayer, { ...corner, touchable: false });
    this.marks = new CellMarks(this.effectSp);
    this.masksp = picture(this.effectSp, {
      src: 'fight/dice_mask.png',
      slice: '10,10,10,10',
      y: -3,
      width: size,
      height: 79,
      visible: false,
    });
    // Own dice are picked up as soon as they are pressed; those of the other side can only be
    // tapped for an explanation.
    if (type === Owner.self) this.on('down', this.grab, this);
    else this.on('tap', this.explain, this);
  }

  takeBullet(): number {
    return this.dice?.takeBullet() ?? 0;
  }

  /** The middle of the cell on the battlefield. */
  get center(): Point {
    return { x: this.corner.x + middle, y: this.corner.y + middle };
  }

  setInfo(vo: FightDiceVo): void {
    // Another record means that the old die's drag and effects no longer concern this cell. The
    // same record may come again and leaves both alone.
    if (vo !== this.vo) {
      this.startmove = false;
      for (const effect of this.running.values()) effect.destroy();
      this.running.clear();
    }
    this.vo = vo;
    this.addDice();
    this.passiveBuff();
  }

  refreshGrid(): void {
    // Waiting for the end of the frame lets the redraw include whatever else changes in the record
    // during this frame.
    timers.atFrameEnd(this, this.redraw);
  }

  updateDice(): void {
    if (!this.vo?.unsame) return;
    this.vo.unsame = false;
    this.refreshGrid();
  }

  refreshState(): void {
    this.dice?.refreshState();
    this.passiveBuff();
  }

  passiveBuff(): void {
    timers.atFrameEnd(this, this.showAuras);
  }

  removeDice(): void {
    this.dice?.retire();
    this.dice = undefined;
    this.diceid = 0;
    this.marks.showMarks(this.vo);
  }

  /** Shows what the server has done to the die. Only the first change that applies is shown. */
  changeDice(): void {
    const { vo, dice } = this;
    if (vo?.diceid) {
      const kind = vo.dice?.type;
      const happened = boardSkills.find(({ when }) => when(vo));
      if (happened) happened.show(this, vo);
      else if (vo.type === 1) {
        vo.type = 0;
        // The state has to be compared before the redraw, because `changeState` may set `open`,
        // which makes the redraw play the opening animation. The early return leaves locks, marks
        // and auras to that redraw.
        dice?.changeState();
        this.refreshGrid();
        return;
      } else if (kind === DiceCollection.Fairy_Dice && dice && dice.activeState !== vo.state) {
        // The face still shows the old state, so the die opens again with the new one.
        vo.open = true;
        this.refreshGrid();
      } else if (kind && linking.includes(kind)) dice?.changeDice();
      else if (kind === DiceCollection.Nevermore_Dice) dice?.refreshState();
    }
    this.showLocks();
    this.marks.showMarks(vo);
    this.passiveBuff();
  }

  startMove(dragged: FightDiceVo): void {
    if (dragged === this.vo) this.startmove = true;
    // Darkens the cells whose die cannot take the dragged one. Empty cells and the dragged die's
    // own cell stay clear.
    this.masksp.visible = !!this.vo?.diceid && !!this.dice && !this.dice.startMove(dragged);
  }

  endMove(dragged: FightDiceVo): void {
    this.masksp.visible = false;
    // The mask goes from every cell that is told, but only the cell the die came from has to draw
    // it again.
    if (dragged !== this.vo) return;
    this.startmove = false;
    this.redraw();
    this.passiveBuff();
  }

  private grab(touch: Touch): void {
    if (this.vo?.canmove) this.field.emit('.start.move.dice', this, touch);
  }

  private explain(): void {
    if (this.vo?.userDice) this.field.emit('.check.fight.dice', this.vo.userDice);
  }

  /** Every frame; a muzzle fires at most once. */
  update(): void {
    const { vo, dice } = this;
    if (!vo?.diceid || !dice) return;
    const fills = firesFillers(vo);
    for (let muzzle = 0; muzzle < dice.batteryNum; muzzle++) {
      // A planned shot goes before fillers: while the list holds any, even if none is due yet, the
      // muzzle fires no filler.
      const planned = vo.batteryList[muzzle]?.nextattack;
      if (planned?.length) this.firePlanned(vo, dice, muzzle, planned);
      else if (fills) this.fireFiller(vo, muzzle);
    }
  }

  /** Filler shots that fall due during the pause are skipped. */
  stop(): void {
    this.stoped = true;
  }

  private firePlanned(vo: FightDiceVo, dice: DiceTower, muzzle: number, planned: Message<'Dicenextattack'>[]): void {
    if (!vo.bulletid) {
      // A die without a bullet drops its planned shots unseen, one per frame for each muzzle.
      planned.shift();
      return;
    }
    let due = 0;
    // Takes the first shot that is due, not just the head of the list. `fire` is asked anew each
    // frame and may also load the second bullet, so it must not be called merely to look.
    while (due < planned.length && !dice.fire(planned[due])) due++;
    if (due === planned.length) return;
    const [attack] = planned.splice(due, 1);
    const { bulletNum } = runState;
    // From 90 bullets on, a shot is shown with a chance of one in `bulletNum`, so at 100 about one
    // in a hundred. A shot that is not shown still counts as fired and leaves the list.
    if (bulletNum < bulletCrowd || Math.random() < 1 / bulletNum) {
      runState.bulletNum++;
      this.field.emit('.battery.order.fire', this, muzzle, attack);
    }
    this.stoped = false;
    // Fillers take up the rhythm from the last planned shot, one interval after its time.
    if (!planned.length) vo.nextfighttime[muzzle] = attack.fighttime + vo.speed;
  }

  private fireFiller({ nextfighttime: next, speed }: FightDiceVo, muzzle: number): void {
    const now = SystemTime.now();
    // Zero or a missing entry means that no time is set yet, so the first filler comes a full
    // interval from now.
    next[muzzle] ||= now + speed;
    if (next[muzzle] > now) return;
    next[muzzle] += speed;
    // With a speed of 500, a shot due at 1000 and a resumption at 2300, the next two frames only
    // move the time to 1500 and 2000. The third moves it to 2500 and fires. Without a pause, late
    // shots are made up for, one per frame.
    if (next[muzzle] < now && this.stoped) return;
    this.field.emit('.battery.fire', this, muzzle);
    this.stoped = false;
  }

  lvlup(): void {
    if (!this.vo?.scienceLvUp) return;
    this.vo.scienceLvUp = false;
    if (this.vo.diceid) this.play('dice_science_lvlup');
  }

  lvpower(): void {
    this.play('effect_lv_add');
  }

  dicekill(source: CellView, fighttype: number): void {
    // Held for the callbacks, which run after the flight and the effect, when the cell may already
    // show another record. The flag must be cleared in the record that was hit.
    const { vo } = this;
    this.forceunlock();
    this.strike('skill_light', source, () =>
      this.play(isCoop(fighttype) ? 'kill_up' : 'kill_down', { interval: 50 }, () => {
        if (vo) vo.kill = 0;
        this.endHit(vo);
      }),
    );
  }

  diceSakura(source: CellView, fighttype: number): void {
    const { vo } = this;
    this.strike('sakura_light', source, () => {
      // Outside cooperative fights there is no second effect, and `tagdice` is left as it is.
      if (!isCoop(fighttype)) this.refreshGrid();
      else {
        this.play('sakura_up', { interval: 50 }, () => {
          if (vo) vo.tagdice = 0;
          this.endHit(vo);
        });
      }
    });
  }

  diceAngel(source: CellView): void {
    this.strike('angel_light', source, () => this.refreshGrid());
  }

  diceRock(source: CellView): void {
    const { vo } = this;
    this.strike('skill_band', source, () => {
      // The stone has landed. Until now `showLocks` held it back because `needBand` was still
      // `locking`.
      if (vo) vo.needBand = LockDisplay.shown;
      this.showLocks();
    });
  }

  diceSacrifice(): void {
    const { vo } = this;
    this.play('skill_sacrifice', { anchorY: 77 / 130 }, () => {
      if (vo) vo.sacrifice = 0;
      this.refreshGrid();
    });
  }

  /** A bomb flies to a place on the path. */
  bombN(distance: number, path: MonsterPath, kind: number): void {
    const variant = kind === 2 ? '' : '1';
    // Worked out once at the start, so that the flight and the explosion share the same place.
    const target = path.at(distance);
    const { effectLayer } = this.field;
    flyPointer(effectLayer, `Nbomb${variant}`, this.center, target, {}, () =>
      playOnce(effectLayer, effectUrl(`NBomb_explosion${variant}`), { ...target, interval: 50 }),
    );
  }

  wildDoor(distance: number, path: MonsterPath): void {
    flyPointer(this.field.effectLayer, 'wild_point', this.center, path.at(distance), { time: 350 }, () =>
      this.field.emit('.add.wild.door', this.type),
    );
  }

  addSp({ type, addsp }: Message<'Commondicebuffaddsp'>): void {
    const Gain = type === SpLook.number ? AddSpGrid : type === SpLook.sparks ? AddSpEffectGrid : undefined;
    if (Gain) new Gain(this.effectSp, { x: middle, y: 0 }).setInfo(addsp);
  }

  /** Plays an effect over the die. If it is already playing, it starts again. */
  play(name: string, options: EffectOptions = {}, done?: () => void): void {
    this.running.get(name)?.destroy();
    // The options come last and so replace the defaults, as with the interval of 50 that many
    // callers pass.
    const effect = playOnce(this.effectSp, effectUrl(name), { x: middle, y: middle, interval: 100, ...options }, () => {
      this.running.delete(name);
      done?.();
    });
    this.running.set(name, effect);
  }

  forceunlock(): void {
    const { vo } = this;
    // Setting `needBand` as well matters: a stone on its way would otherwise make `showLocks`
    // return before it removes the cover.
    if (vo) Object.assign(vo, { lockState: 0, bandState: 0, needLock: LockDisplay.shown, needBand: LockDisplay.shown });
    this.showLocks();
  }

  /** Ends a hit: a die without pips is removed. */
  endHit(vo: FightDiceVo | undefined): void {
    if (vo && vo.level <= 0) vo.removeDice();
    this.refreshGrid();
    this.passiveBuff();
  }

  override destroy(): void {
    this.dice?.destroy();
    super.destroy();
  }

  private strike(pointer: string, source: CellView, hit: () => void): void {
    // The source must really be a cell of this class, as the cast reads its `center`.
    const from = (source as DiceGrid).center;
    flyPointer(this.field.effectLayer, pointer, from, this.center, { scale: 0.2 }, hit);
  }

  private redraw(): void {
    this.addDice();
    this.showAuras();
  }

  private addDice(): void {
    const { vo } = this;
    if (this.startmove || !vo) return;
    // A die of another kind, or none, retires the old one before anything new is drawn.
    if (this.dice && this.diceid !== vo.diceid) this.removeDice();
    if (vo.diceid && vo.summon) this.appear(vo);
    else if (vo.diceid) this.showDice(vo);
    this.showLocks();
    this.marks.showMarks(vo);
  }

  private showDice(vo: FightDiceVo): void {
    const dice = this.dice ?? DiceTower.make();
    this.dice = dice;
    this.diceid = vo.diceid;
    const { x, y } = this.corner;
    // The corner on the battlefield is raised by the same 4 as the position in the cell, so that
    // both describe the same place.
    dice.setInfo(vo, this.effectSp, { x, y: y - rise });
    dice.position.set(0, -rise);
    this.add(dice, true);
    if (vo.copy !== 1) return;
    // Cleared before the effect starts, so that a redraw while it plays does not start it again.
    vo.copy = 0;
    this.play('skill_copy');
  }

  /** Plays the summoning effect, after which the die is drawn. */
  private appear(vo: FightDiceVo): void {
    const name = vo.summon === 1 ? 'skill_summon' : 'skill_summon1';
    // `summon` stays set until the effect ends, so each redraw in between comes back here and must
    // neither restart it nor draw the die.
    if (this.running.has(name)) return;
    this.play(name, { interval: 50 }, () => {
      vo.summon = 0;
      this.refreshGrid();
    });
  }

  private showLocks(): void {
    const { vo } = this;
    if (!vo) return;
    const isHere = vo.diceid > 0;
    this.marks.cover('boss_petrifaction', isHere && vo.lockState === 1, 200);
    // Nothing delays the petrifaction, so it counts as shown at once, unlike the stone below.
    vo.needLock = LockDisplay.shown;
    // The stone is still on its way.
    if (vo.bandState === 1 && vo.needBand === LockDisplay.locking) return;
    this.marks.cover('skill_stone', isHere && vo.bandState === 1);
    vo.needBand = LockDisplay.shown;
  }

  private showAuras(): void {
    const { vo, type } = this;
    if (!vo) return;
    const side = fightData.sides[type];
    const found = side.buff ? aurasOn(vo, side, fightData.sides[1 - type]) : undefined;
    for (const { kind, bit, effects, interval } of auras) {
      if (!(side.buff & (1 << bit))) continue;
      // Strengths count from 1: strength 2 takes `effects[1]`, or the first effect if the list has
      // no second. Without a strength, `showLoop` gets undefined instead of a path.
      const strength = found?.get(kind);
      const effect = strength && AppConfig.RES_URL + (effects[strength - 1] ?? effects[0]);
      this.marks.showLoop(
        kind,
        effect || undefined,
        kind === DiceCollection.Time_Dice ? { interval, x: 10, y: 5 } : { interval },
      );
    }
    // The idle clip of this kind depends on `bufftype`, so the face has to choose it again.
    if (vo.dice?.type === DiceCollection.Berserker_Dice) this.dice?.changeDice();
  }
}
