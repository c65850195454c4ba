/*
 * Chooses the bullet for a row of the bullet table, first by id and then by type. Each Kind pairs
 * a key with a factory, and both are handed to FieldSprite.take, which supplies the sprite.
 */
import type { BulletVo } from '../../../tables';
import { GunEffect, LightBullet } from './beams';
import { BulletBase } from './bulletBase';
import { ChainBullet } from './chainBullet';
import { FieldSprite } from './fieldSprite';
import { GroundBullet } from './groundBullet';
import { SkillBullet } from './skillBullet';

type Kind = [key: string, make: () => BulletBase];

const arrow: Kind = ['ArrowBullet', () => new BulletBase('arrow')];
/**
 * The colour is fixed when a ChainBullet is built, so it belongs in the key; without it blue and
 * pink would ask under the same one.
 */
const thor = (color: string): Kind => [`ThorBullet ${color}`, () => new ChainBullet(color)];

/** Bullets with a behaviour of their own, by id. */
const special: Record<number, Kind> = {
  1002: ['DianBullet', () => new ChainBullet('yellow')],
  1206: ['GaiDianBullet', () => new ChainBullet('red')],
  1330: thor('blue'),
  2007: thor('pink'),
  1304: ['SwordBullet', () => new SkillBullet('sword')],
  1107: ['RageBullet', () => new SkillBullet('rage')],
  1010: ['WaterBullet', () => new SkillBullet('water')],
  1356: ['MeteorBullet', () => new SkillBullet('meteor')],
  1324: ['GunEffect', () => new GunEffect()],
};

/** The others, by type. */
const plain: Record<number, Kind> = {
  1: ['BulletBase', () => new BulletBase()],
  2: ['LightBullet', () => new LightBullet()],
  3: arrow,
  4: ['GroundBullet', () => new GroundBullet()],
};

/**
 * An id listed in `special` wins over the type, so row 1330 is a blue chain whatever its type.
 * Without a row or a match the result is undefined.
 */
export function createBullet(row: BulletVo | undefined): BulletBase | undefined {
  const kind = row && (special[row.id] ?? plain[row.type]);
  return kind && FieldSprite.take(...kind);
}
