import { type Digits, digits, ease, type Look, type Point, pool, tween } from '../../engine';
import { app } from '../../framework';
import { copyFields } from '../../model';
import { DataBase } from '../../tables';
import { pointIn } from './geometry';
import type { MonsterPath } from './model/path';
import type { CellView, MonsterView, SideNumber } from './viewInterfaces';

/** With more numbers than this on the screen, most new ones are left out. */
const crowd = 40;
const numberWidth = 200;
const numberHeight = 40;
const sideways = 20;
const rise = 100;
const riseTime = 800;
const keyOf = (look: Look) => `damage number ${look}`;
const numberLooks = ['damage', 'critical', 'poison', 'heal'] as const satisfies readonly Look[];

/** One damage or heal number, bound to the monster that it belongs to. */
export class DamageTarget {
  fightblood = 0;
  /** 1: health given back. */
  fightbloodtype = 0;
  fightmonster = 0;
  critrate = 0;
  poison = 0;
  recover = 0;
  /** Whether the number also changes the monster's shown health. */
  forcelose = false;
  /** Whether it is shown even on a crowded screen. */
  forceshow = false;

  constructor(
    readonly monster: MonsterView | undefined,
    values: object,
  ) {
    copyFields(this, values, true);
  }

  /** Whether the monster is still there, and still the same. */
  checkTarget(): boolean {
    const { monster } = this;
    return !!monster && !monster.destroyed && monster.onStage && monster.vo?.id === this.fightmonster;
  }

  explosion(): void {
    const { monster, fightblood, forcelose, forceshow } = this;
    const count = app.hpLayer.children.length;
    if (!forceshow && count > crowd && Math.random() > 1 / count) return;
    if (!monster || !this.checkTarget() || fightblood <= 0) return;
    const heals = this.recover === 1 || this.fightbloodtype === 1;
    const look = heals ? 'heal' : this.critrate === 1 ? 'critical' : this.poison === 1 ? 'poison' : 'damage';
    showNumber(look, `${heals ? '+' : ''}${Math.floor(fightblood)}`, pointIn(app.hpLayer, monster));
    if (forcelose) monster.loseHp(heals ? -fightblood : fightblood);
  }
}

function showNumber(look: (typeof numberLooks)[number], text: string, { x, y }: Point): void {
  const key = keyOf(look);
  const number = pool.take(key, (): Digits => digits(null, { look, align: 'center', width: numberWidth, height: numberHeight }));
  number.text = text;
  number.alpha = 1;
  number.x = x + (2 * Math.random() - 1) * sideways - numberWidth / 2;
  number.y = y - numberHeight / 2;
  app.hpLayer.add(number);
  tween(number)
    .to({ y: number.y - rise, alpha: 0.5 }, riseTime, ease.quartOut)
    .call(() => pool.give(key, number.remove()));
}

/** Removes all numbers, pooled ones included. */
export function clearNumbers(): void {
  app.hpLayer.clear();
  for (const look of numberLooks) pool.clear(keyOf(look));
}

export interface DamageOptions {
  target?: MonsterView;
  bulletid?: number;
  pos: Point;
  fighttype?: number;
  fightskill?: number;
  damageList?: DamageTarget[];
  /** Only a shot that lays a ground buff has these. */
  distance?: number;
  buffid?: number;
  buffuid?: number;
  path?: MonsterPath;
}

/** One shot in flight. */
export class DamageVo {
  readonly target: MonsterView | undefined;
  readonly bulletid: number;
  /** Where the bullet starts, in the coordinates of the battlefield. */
  readonly pos: Point;
  readonly fighttype: number;
  readonly fightskill: number;
  readonly type: SideNumber;
  readonly distance: number;
  readonly buffid: number;
  readonly buffuid: number;
  readonly path: MonsterPath | undefined;
  damage = 0;
  damageList: DamageTarget[];

  constructor(
    readonly shoot: CellView,
    { target, bulletid, pos, damageList = [], path, ...numbers }: DamageOptions,
  ) {
    this.target = target;
    this.bulletid = bulletid ?? shoot.takeBullet();
    this.pos = pos;
    this.type = shoot.type;
    this.path = path;
    this.damageList = damageList;
    this.fighttype = numbers.fighttype ?? 0;
    this.fightskill = numbers.fightskill ?? 0;
    this.distance = numbers.distance ?? 0;
    this.buffid = numbers.buffid ?? 0;
    this.buffuid = numbers.buffuid ?? 0;
  }

  get bullet() {
    return DataBase.getElementById('bullet', this.bulletid);
  }

  /** Calculates the damage number of a filler shot. */
  calcDamage(): void {
    this.damage = Math.floor(this.shoot.vo?.damage ?? 0);
    this.damageList = [new DamageTarget(this.target, { fightblood: this.damage, fightmonster: this.target?.vo?.id ?? 0 })];
  }

  explosion(): void {
    for (const damage of this.damageList) damage.explosion();
  }

  checkTarget(): boolean {
    return this.damageList[0]?.checkTarget() ?? false;
  }
}
