import { DiceCollection } from '../../../protocol';
import type { DiceVo } from '../../../tables';
import type { PVPFightMonster } from '../../battle/model/monster';

/** Which monster a kind aims at. */
enum LessonAim {
  first,
  inTurn,
  strongest,
}

/** The shots that a muzzle fires at once, each with all monsters that it hits. `monsters` begins with the one farthest along. */
export function shotsAt({ id, type, targettype, content }: DiceVo, monsters: readonly PVPFightMonster[]): PVPFightMonster[][] {
  const [first, second] = monsters;
  if (!first) return [];
  if (targettype === LessonAim.strongest) return [[monsters.reduce((most, one) => (one.blood > most.blood ? one : most))]];
  if (targettype === LessonAim.inTurn) return [[nextInTurn(id, monsters)]];
  if (targettype !== LessonAim.first) return [];
  if (type === DiceCollection.Crossbow_Dice && second) return [[first], [second]];
  if (type !== DiceCollection.Fire_Dice) return [[first]];
  const blast = Number.parseInt(content, 10) || 0;
  return [monsters.filter(({ distance }) => first.distance - distance <= blast)];
}

/** Every monster is hit once before any is hit again. */
function nextInTurn(diceid: number, monsters: readonly PVPFightMonster[]): PVPFightMonster {
  let next = monsters.find(({ fireSign }) => !fireSign.includes(diceid));
  if (!next) {
    for (const monster of monsters) monster.clearSign(diceid);
    next = monsters[0];
  }
  next.addSign(diceid);
  return next;
}
