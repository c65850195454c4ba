import { type Digits, digits, ease, type Look, type Point, pool, tween } from '../../engine';
import { app } from '../../framework';
import { copyFields } from '../../model';
import { DataBase } from '../../tables';
import type { MonsterPath } from './model/path';
import { pointIn } from './points';
import type { CellView, MonsterView, SideNumber } from './seam';

/** On a crowded screen a number only shows by chance. */
const crowd = 40;
const numberWidth = 200;
const numberHeight = 40;
/** Numbers leave from the head: the health below it stays readable. */
const headroom = 40;
/** A boss is tall and talks: its numbers rise beside it. */
const besideBoss = 58;
const edge = 28;
/** Where numbers come to rest over a monster, in turn: what hits it at once can be read side by side. */
const places = [
  [0, 0],
  [-26, 24],
  [26, 12],
  [-20, -14],
  [22, -24],
  [0, 36],
] as const;
let turn = 0;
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
  /** The shown health changes with the number. */
  forcelose = false;
  /** Shows in every crowd. */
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
    showNumber(look, `${heals ? '+' : ''}${Math.floor(fightblood)}`, pointIn(app.hpLayer, monster), !!monster.vo?.isBoss);
    if (forcelose) monster.loseHp(heals ? -fightblood : fightblood);
  }
}

function showNumber(look: (typeof numberLooks)[number], text: string, { x, y }: Point, isBoss: boolean): void {
  const key = keyOf(look);
  const number = pool.take(
    key,
    (): Digits => digits(null, { font: look, align: 'center', width: numberWidth, height: numberHeight }),
  );
  number.text = text;
  number.alpha = 1;
  const [across, down] = places[turn++ % places.length];
  const middle = x + across + (isBoss ? besideBoss * (across < 0 ? -1 : 1) : 0);
  number.x = Math.min(Math.max(middle, edge), app.StageWidth - edge) - numberWidth / 2;
  number.y = y - numberHeight / 2 - headroom;
  app.hpLayer.add(number);
  tween(number)
    .to({ y: number.y - 65 + down }, 450, ease.quartOut)
    .to({ alpha: 0 }, 150)
    .call(() => pool.give(key, number.remove()));
}

/** Takes away all numbers, those kept for later too. */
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
  /** Of a throw that lays a ground buff: where it lands, what it lays, and on which path. */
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
    this.bulletid = bulletid ?? shoot.bulletid;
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
  /** One ordinary hit, which the eye does not miss among many. */
  get isPlain(): boolean {
    const [{ critrate, forcelose }, another] = this.damageList;
    return !another && !critrate && !forcelose && !this.fighttype && !this.fightskill;
  }

  /** Damage of a shot that only fills a silence. */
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
