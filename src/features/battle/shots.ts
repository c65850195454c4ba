/*
 * Turns the shots of a cell into bullets on the fight panel. A planned attack whose target is
 * found becomes either one bullet that carries the damage of all hits, or one bullet for each hit,
 * by the kind of die and its pips. With no target it can still become a bullet along the path, if
 * it has a buff and a distance. Planned and filler shots alike begin by playing the firing
 * animations, and the pip gives the starting point, so without a pip no bullet is added.
 */
import type { Message } from '../../protocol';
import { Aim, DiceCollection, mostPips, Owner, ShotType } from '../../protocol';
import { DamageTarget, DamageVo } from './damage';
import type { CellView, FightPanel, MonsterView, PipView } from './viewInterfaces';

type Attack = Message<'Dicenextattack'>;
type Hit = Message<'Dicenextattackone'>;

/** These kinds fire one bullet at each monster that they hit. So does a Gun die, but only below seven pips. */
const bulletPerHit = [DiceCollection.Crossbow_Dice, DiceCollection.Katana_Dice, DiceCollection.Icelance_Dice];

/** Plays the firing animations of pip and die, and returns the pip. */
function fire({ dice }: CellView, muzzle: number): PipView | undefined {
  // A missing pip doesn't stop the die from playing its own animation; the caller sees the
  // undefined result and adds no bullet.
  const pip = dice?.getBattery(muzzle);
  pip?.fire();
  dice?.simulateFire();
  return pip;
}

function hitBullet({ vo }: CellView, bulletid: number, { fighttype, fightskill1 }: Hit): number {
  const { bulletArr = [], dice, awakennum = 0 } = vo ?? {};
  const kind = dice?.type;
  // A hit with a nonzero `fightskill1` takes the second bullet of the row, other hits the first.
  if (kind === DiceCollection.Katana_Dice || kind === DiceCollection.Icelance_Dice) return bulletArr[fightskill1 ? 1 : 0];
  if (kind === DiceCollection.Gun_Dice && awakennum > 0 && fighttype === ShotType.skill) return bulletArr[2];
  return bulletid;
}

function shotBullet({ vo }: CellView, bulletid: number, { fighttype }: Attack): number {
  const { bulletArr = [], dice, awakennum = 0 } = vo ?? {};
  const isSpecial = fighttype === ShotType.skill;
  switch (dice?.type) {
    case DiceCollection.Double_Spirit_Dice:
      // The attack type itself is the index, so type 1 takes the second entry.
      return bulletArr[fighttype];
    case DiceCollection.Mars_Dice:
    case DiceCollection.Bull_Dice:
      return isSpecial && awakennum > 0 ? bulletArr[1] : bulletid;
    case DiceCollection.Cake_Dice:
      return isSpecial ? bulletArr[1] : bulletid;
    default:
      return bulletid;
  }
}

/** Fires an attack that the server has planned for a muzzle. Hits whose monster is gone are dropped. */
export function firePlanned(panel: FightPanel, cell: CellView, muzzle: number, attack: Attack): void {
  const row = cell.vo?.dice;
  const { fighttype, buffid, distance } = attack;
  const target = panel.getMonster(attack.fightmonster);
  if (target) {
    // Leaves before `fire`, so a die that aims at nobody doesn't even play its animation.
    if (!row || row.targettype === Aim.nobody) return;
    const pos = fire(cell, muzzle)?.localPoint;
    if (!pos) return;
    // If no hit is left, the shared bullet below still flies, with an empty damage list, while the
    // loop for single bullets adds none.
    const live = attack.listnextattack.flatMap((hit) => {
      const monster = panel.getMonster(hit.fightmonster);
      return monster && !monster.destroyed ? { hit, monster } : [];
    });
    const isGrowing = row.type === DiceCollection.Gun_Dice && (cell.vo?.level ?? 0) < mostPips;
    if (!isGrowing && !bulletPerHit.includes(row.type)) {
      const damageList = live.map(({ hit, monster }) => new DamageTarget(monster, hit));
      const bulletid = shotBullet(cell, cell.takeBullet(), attack);
      panel.addDiceBullet(new DamageVo(cell, { target, bulletid, pos, fighttype, fightskill: attack.fightskill, damageList }));
      return;
    }
    // Follow-up hits land on the same monster as their hit: a hit with two of them gives one
    // bullet with three damage targets.
    for (const { hit, monster } of live) {
      const damageList = [hit, ...hit.listnextnextattack].map((one) => new DamageTarget(monster, one));
      const { fightskill } = hit;
      const bulletid = hitBullet(cell, cell.takeBullet(), hit);
      panel.addDiceBullet(new DamageVo(cell, { target: monster, bulletid, pos, fighttype, fightskill, damageList }));
    }
  } else if (buffid > 0 && distance > 0) {
    const pos = fire(cell, muzzle)?.localPoint;
    // The bullet follows the path of the side that owns the cell.
    const { path } = cell.type === Owner.self ? panel.self : panel.oppo;
    if (pos) panel.addDiceBullet(new DamageVo(cell, { pos, buffid, buffuid: attack.groundid, distance, path }));
  }
}

/** A shot for show, when the server has planned none. It changes no health. */
export function fireFiller(panel: FightPanel, cell: CellView, muzzle: number, target: MonsterView): void {
  const pos = fire(cell, muzzle)?.localPoint;
  if (!pos) return;
  const damage = new DamageVo(cell, { target, pos });
  damage.calcDamage();
  panel.addDiceBullet(damage);
}
