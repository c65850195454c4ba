import { lineUpSize, Quality } from '../../../src/protocol';
import { DataBase, type DiceVo } from '../../../src/tables';
import type { Combatant } from '../../battle/combatant';

/** All dice that a mode may lend. */
export const lendableKinds = () => DataBase.getTableByName('dice').filter((row) => row.show !== 1);

/** Draws that many different kinds. */
function drawKinds(from: readonly DiceVo[], count: number, random: () => number): DiceVo[] {
  const rest = [...from];
  return Array.from({ length: count }, () => rest.splice(Math.floor(random() * rest.length), 1)[0]);
}

/** Random dice that one can win with: of every five, four shoot. */
export function dealKinds(count: number, random: () => number, leastQuality = 0): DiceVo[] {
  const kinds = lendableKinds().filter(({ quality }) => quality >= leastQuality);
  const shooters = kinds.filter((row) => row.attacktype === 1);
  const others = kinds.filter((row) => row.attacktype !== 1);
  return [...drawKinds(shooters, (count * 4) / 5, random), ...drawKinds(others, count / 5, random)];
}

/** The player with dice that they did not choose, and so without their own combo skills. */
export const withDice = <Player extends Combatant>(player: Player, dice: Combatant['dice']): Player => ({
  ...player,
  dice,
  comboSkills: [],
});

/** Gives bots good dice in modes where people choose from all qualities, and so take good ones. */
export function dealIfBot<Player extends Combatant & { botSkill?: number }>(player: Player, random: () => number): Player {
  if (player.botSkill === undefined) return player;
  const kinds = dealKinds(lineUpSize, random, Quality.epic);
  return withDice(
    player,
    kinds.map(({ id, dicelevel: level }) => ({ id, level, awaken: 0 })),
  );
}
