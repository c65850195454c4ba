import { expect, it } from 'vitest';
import { Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Combatant } from '../../battle/combatant';
import { quickPlayer, testWorld } from '../../testing';
import { gainTrophies } from '../player/progress';

const commons = [1001, 1002, 1003, 1004, 1006];

/** The dice of the rival that the server finds for a player with these trophies and dice. All else is the same each time. */
function rivalOf(trophies: number, level: number, kinds = commons) {
  const { world } = testWorld();
  const { self } = quickPlayer(world, 'ann');
  gainTrophies(self, trophies);
  const dice = kinds.map((id) => ({ id, level: Math.max(level, DataBase.getElementById('dice', id)!.dicelevel), awaken: 0 }));
  return world.game.opponent({ ...(world.game.combatant(self.uid, 0, 0) as Combatant), dice }).dice;
}

it('gives opponents dice by league, so that a better line-up brings no stronger opponents', () => {
  for (const [trophies, level] of [
    [400, 4],
    [2500, 8],
  ]) {
    const rival = rivalOf(trophies, level);
    expect(rivalOf(trophies, level + 1)).toEqual(rival);
    expect(rivalOf(trophies, level, [1001, 1002, 1003, 1314, 1321])).toEqual(rival);
  }
  const best = (dice: Combatant['dice']) => Math.max(...dice.map(({ id }) => DataBase.getElementById('dice', id)!.quality));
  expect(best(rivalOf(299, 1))).toBeLessThan(Quality.epic);
  expect(best(rivalOf(899, 5))).toBeLessThan(Quality.legendary);
  expect(rivalOf(8000, 15).map(({ level }) => level)).toEqual([15, 15, 15, 15, 15]);
  // A strong player who has just begun, and a weak one who was lucky.
  expect([rivalOf(0, 10)[0].level, rivalOf(8000, 5)[0].level]).toEqual([7, 9]);
});
