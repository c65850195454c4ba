import { SystemTime } from '../../../common';
import { type Digits, digits, type Movie, Node, type Picture, tween } from '../../../engine';
import { runState } from '../../../model';
import { BuffTypeEnum, FightTypeEnum } from '../../../protocol';
import { DamageTarget } from '../damage';
import { fightData } from '../model/fightData';
import { type FightBuff, MonsterPresence, type PVPFightMonster } from '../model/monster';
import type { MonsterPath } from '../model/path';
import type { MonsterView } from '../viewInterfaces';
import { AddSpGrid } from './addSp';
import { effectUrl, pinnedPicture, playOnce } from './effects';
import type { Field } from './field';
import { FieldSprite } from './fieldSprite';
import { MonsterFigure } from './monsterFigure';

/** New monsters pop up when they are first seen this near the start. */
const entranceLength = 45;
const flightTime = 800;
const flinchTime = 110;

const killMarks: Partial<Record<number, string>> = {
  [BuffTypeEnum.DEATH_BUFF]: 'skill_death',
  [BuffTypeEnum.N_DEATH_BUFF]: 'skill_ndeath',
};
const tickingBuffs = [BuffTypeEnum.POISON_BUFF, BuffTypeEnum.VOLCANO_BUFF];

/** In a circle battle the path has no end. */
const isPathEndless = () => fightData.fighttype === FightTypeEnum.CIRCLE_FIGHT;

/** How a kind comes and goes. */
export interface MonsterKind {
  entrance?: string;
  /** Its own death animation, which also shows the SP for the kill. */
  death?: string;
}

/** A monster on its path. Between two synchronisations it walks on by itself. */
export class MonsterBase extends FieldSprite implements MonsterView {
  vo: PVPFightMonster | undefined;
  /** For effects that must not hide the face. */
  readonly backLayer = new Node(this);
  protected readonly bg = new MonsterFigure(this);
  protected readonly buffSp = new Node(this);
  private readonly hpSp = new Node(this);
  protected readonly hpTxt: Digits;
  /** For effects that play on the monster. */
  readonly frontLayer: Node;
  protected field!: Field;
  protected path!: MonsterPath;
  private kind: MonsterKind = {};
  private readonly icons = new Map<number, Picture>();
  private overlay: Node | undefined;
  private returnAni: Movie | undefined;
  private death = false;
  /** The scale of the body while a new monster grows to its full size. */
  private growth = 1;
  private flinchesUntil = 0;

  constructor(protected readonly isBoss = false) {
    super();
    const look = isBoss ? 'bossHealth' : 'health';
    this.hpTxt = digits(this.hpSp, { look, align: 'center', width: 200, height: 20, x: -100, y: 5 });
    this.frontLayer = new Node(this);
  }

  setBaseInfo(field: Field, path: MonsterPath, kind: MonsterKind = {}): void {
    this.field = field;
    this.path = path;
    this.kind = kind;
  }

  /** Hidden until its first frame; but shots may aim at it before, and it may be dead by then. */
  setInfo(vo: PVPFightMonster, isShown = false): void {
    this.vo = vo;
    this.bg.show(vo.monster);
    this.visible = isShown;
    this.placeAt(vo.distance);
  }

  /** Every frame. */
  update(): void {
    const { vo } = this;
    if (!vo) return;
    this.visible = true;
    if (vo.deathState === MonsterPresence.gone) {
      this.monsterdie();
      return;
    }
    if (vo.deathState === MonsterPresence.arriving && vo.distance < entranceLength) {
      vo.deathState = MonsterPresence.present;
      this.comeOut();
    }
    this.showHp(vo.blood);
    if (!vo.clearskill) this.checkBuff(vo);
    this.move();
  }

  /** Takes off the icon of one buff. */
  removeBuff(type: number): void {
    this.vo?.removeBuff(type);
    this.icons.get(type)?.destroy();
    this.icons.delete(type);
  }

  loseHp(amount: number): void {
    const { vo } = this;
    if (!vo) return;
    vo.blood -= amount;
    if (vo.blood > 0) this.showHp(vo.blood);
    else {
      vo.deathState = MonsterPresence.gone;
      if (!this.death) this.field.emit('.tutor.fight.kill.monster', vo);
      this.monsterdie();
    }
  }

  /** Starts a wince, unless the last one still plays. */
  flinch(): void {
    const now = SystemTime.now();
    if (now >= this.flinchesUntil) this.flinchesUntil = now + flinchTime;
  }

  /** Shows the health on a layer over the shots, or on the body again. */
  liftHealth(layer?: Node): void {
    const { hpSp, frontLayer } = this;
    if (layer) hpSp.position.copyFrom(this.position);
    if (hpSp.parent === (layer ?? this)) return;
    if (layer) layer.add(hpSp);
    else this.addChildAt(hpSp.set({ x: 0, y: 0 }), this.getChildIndex(frontLayer));
  }

  /** A boss comes: everything flies to the middle of the path, where ordinary monsters vanish. */
  flyToCenter(): void {
    tween.cancel(this);
    this.liftHealth();
    this.visible = true;
    this.growth = 1;
    const { points } = this.path;
    const next = Math.max(1, Math.floor(points.length / 2));
    const [[fromX, fromY], [toX, toY]] = [points[next - 1], points[next]];
    tween(this)
      .to({ x: (fromX + toX) / 2, y: (fromY + toY) / 2 }, flightTime)
      .call(() => this.flyOver());
  }

  /** In the tutorial monsters cross over from the other side. */
  flyToOppo(x: number, y: number): void {
    tween.cancel(this);
    this.liftHealth();
    this.visible = true;
    this.showHp(this.vo?.blood ?? 0);
    this.position.set(x, y);
    const [[startX, startY]] = this.path.points;
    tween(this)
      .wait(flightTime)
      .to({ x: startX, y: startY }, 1000)
      .call(() => this.field.emit('.tutor.fight.monster.start'));
  }

  /** A place for effects that stay on the monster, over everything else. */
  get effectLayer(): Node {
    this.overlay ??= new Node(this.field.overlay, { x: this.x, y: this.y });
    return this.overlay;
  }

  protected flyOver(): void {
    this.retire();
  }

  protected move(): void {
    const { vo, path } = this;
    if (!vo) return;
    const now = SystemTime.now();
    vo.distance += (vo.speed * (now - vo.lastTime)) / 1000;
    vo.lastTime = now;
    const { distance } = vo;
    if (distance > path.length && !isPathEndless()) {
      this.field.emit('.tutor.fight.monster.move.out', vo);
      this.retire();
      return;
    }
    this.placeAt(distance);
    const { x, y } = this;
    this.overlay?.position.set(x, y);
    const squash = (0.07 * Math.max(0, this.flinchesUntil - now)) / flinchTime;
    this.bg.scale.set(this.growth * (1 + squash), this.growth * (1 - squash));
    this.bg.walk(distance);
  }

  private placeAt(distance: number): void {
    const { path } = this;
    const { x, y } = path.at(isPathEndless() ? distance % path.length : distance);
    this.position.set(x, y);
  }

  protected showHp(blood: number): void {
    this.hpTxt.text = Math.max(0, Math.floor(blood));
    if (this.isBoss) return;
    const scale = blood < 100_000 ? 1 : blood < 10_000_000 ? 0.9 : 0.8;
    if (this.hpTxt.scaleX === scale) return;
    this.hpTxt.scale.set(scale);
    this.hpTxt.position.set(-100 * scale, 15 - 10 * scale);
  }

  protected monsterdie(): void {
    if (this.death) return;
    this.death = true;
    this.showBody(false);
    playOnce(this.frontLayer, effectUrl('monster_death'), {}, () => this.afterDeath());
  }

  protected showBody(isOn: boolean): void {
    for (const part of [this.bg, this.buffSp, this.hpTxt]) part.visible = isOn;
  }

  protected reset(): void {
    for (const icon of this.icons.values()) icon.destroy();
    this.icons.clear();
    this.overlay?.destroy();
    this.overlay = undefined;
    this.returnAni?.destroy();
    this.returnAni = undefined;
    tween.cancel(this);
    this.frontLayer.clear();
    this.backLayer.clear();
    this.liftHealth();
    this.showBody(true);
    this.death = false;
    this.growth = 1;
    this.flinchesUntil = 0;
    this.vo = undefined;
  }

  override destroy(): void {
    this.overlay?.destroy();
    this.returnAni?.destroy();
    super.destroy();
  }

  private comeOut(): void {
    const effect = this.kind.entrance;
    if (effect) {
      this.showBody(false);
      playOnce(this.frontLayer, effectUrl(effect), {}, () => this.showBody(!this.death));
    } else {
      this.growth = 0.5;
      tween(this).to({ growth: 1 }, 400);
    }
  }

  /** Plays the mark of the die that killed it, or shows its SP. What the kind adds of its own plays along. */
  private afterDeath(): void {
    const { vo, kind } = this;
    const mark = vo?.buffList.map(({ type }) => killMarks[type]).find(Boolean);
    const play = (name: string, done?: () => void) => playOnce(this.frontLayer, effectUrl(name), { interval: 100 }, done);
    const retire = () => this.retire();
    if (mark) {
      play(mark, retire);
      if (kind.death) play(kind.death);
      return;
    }
    if (kind.death || (runState.new_Tutor_Fight && vo?.addsp)) this.showSpGain(vo?.addsp ?? 0);
    if (kind.death) play(kind.death, retire);
    else retire();
  }

  private showSpGain(amount: number): void {
    new AddSpGrid(this.field.overlay, { x: this.x, y: this.y }).setInfo(amount);
  }

  private checkBuff({ buffList, buffDic, monster }: PVPFightMonster): void {
    if (!buffList.length && !this.icons.size) return;
    const now = SystemTime.now();
    for (const buff of buffList) {
      if (killMarks[buff.type]) continue;
      this.showIcon(buff, now, monster?.proportion || 1);
      if (buff.nexttime <= now && buff.intervaltime > 0) this.tick(buff);
    }
    for (const [type, icon] of this.icons) {
      if (buffDic.has(type)) continue;
      icon.destroy();
      this.icons.delete(type);
    }
  }

  private showIcon(buff: FightBuff, now: number, scale: number): void {
    const icon = this.icons.get(buff.type);
    const { skin } = buff;
    if (icon) {
      if (icon.src !== skin && buff.nexttime <= now) icon.src = skin;
    } else if (buff.starttime <= now) {
      this.icons.set(buff.type, pinnedPicture(this.buffSp, { src: skin, scale }));
      if (buff.type === BuffTypeEnum.RETURN_BUFF) this.diceReturn();
    }
  }

  /** At most one tick a frame: missed ticks follow in the next frames. */
  private tick(buff: FightBuff): void {
    if (tickingBuffs.includes(buff.type)) {
      new DamageTarget(this, { fightblood: buff.num, fightmonster: this.vo?.id, poison: 1 }).explosion();
    } else if (buff.type === BuffTypeEnum.SP_BUFF) {
      this.showSpGain(buff.num);
    } else {
      return;
    }
    buff.nexttime += buff.intervaltime;
  }

  /** Plays the effect where the monster was caught; it does not follow the monster. */
  private diceReturn(): void {
    this.returnAni?.destroy();
    const place = { x: this.x, y: this.y, anchorY: 1, interval: 100 };
    this.returnAni = playOnce(this.field.overlay, effectUrl('skill_return'), place, () => {
      this.returnAni = undefined;
    });
  }
}
