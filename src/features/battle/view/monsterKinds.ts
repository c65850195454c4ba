/*
 * Supplies the monster view for a table row, a boss or an ordinary one, and binds it to its field,
 * path and special effects. The caller still has to pass the monster's data through setInfo.
 */
import { MonsterType } from '../../../protocol';
import type { MonsterVo } from '../../../tables';
import type { MonsterPath } from '../model/path';
import { BossMonster } from './bossMonster';
import type { Field } from './field';
import { FieldSprite } from './fieldSprite';
import { MonsterBase, type MonsterKind } from './monsterBase';

/** Monsters that come or go in their own way, by id. */
const kinds: Record<number, MonsterKind> = {
  10031: { death: 'sp_monster_die' },
  10032: { entrance: 'sp_monster_out' },
  10033: { entrance: 'sp_monster_out' },
};

export function createMonster(row: MonsterVo | undefined, field: Field, path: MonsterPath): MonsterBase {
  const monster =
    row?.type === MonsterType.boss
      ? FieldSprite.take('BossMonster', () => new BossMonster())
      : FieldSprite.take('MonsterBase', () => new MonsterBase());
  // An id without an entry passes undefined, which setBaseInfo replaces with an empty kind. This
  // also clears the effects of an earlier use, which reset leaves in place.
  monster.setBaseInfo(field, path, kinds[row?.id ?? 0]);
  return monster;
}
