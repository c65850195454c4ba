import { MonsterType, PhraseType, reelBossType } from '../../src/protocol';
import { type BuffVo, DataBase, type DiceVo, type MonsterVo } from '../../src/tables';

/** What a battle looks up in the configuration tables. */
export interface ConfigTables {
  dice(id: number): DiceVo;
  monster(id: number): MonsterVo;
  buff(id: number): BuffVo | undefined;
  /** The buff that stands for a type of effect on monsters. */
  effect(type: number): number | undefined;
  /** The bosses at which the reel can stop. */
  bosses: MonsterVo[];
  walkers: MonsterVo[];
  /** The recommended line-up for duels that has most in common with these dice. */
  lineUpLike(kinds: number[]): number | undefined;
  /** Phrases that all players may say in a battle, besides their own emotes. */
  phrases(coop: boolean): number[];
}

export function configTables(): ConfigTables {
  const monsters = DataBase.getTableByName('monster');
  const known = <T>(row: T | undefined, name: string, id: number): T => {
    if (!row) throw new Error(`The table "${name}" has no row ${id}`);
    return row;
  };
  return {
    dice: (id) => known(DataBase.getElementById('dice', id), 'dice', id),
    monster: (id) => known(DataBase.getElementById('monster', id), 'monster', id),
    effect: (type) => DataBase.getTableByName('buff').find((row) => row.type === type)?.id,
    buff: (id) => DataBase.getElementById('buff', id),
    bosses: monsters.filter((row) => row.type === MonsterType.boss && row.bosstype === reelBossType),
    lineUpLike(kinds) {
      const shared = ({ diceids }: { diceids: number[] }) => diceids.filter((id) => kinds.includes(id)).length;
      const forDuels = DataBase.getTableByName('recommenddice').filter((row) => row.functiontype === 0);
      return forDuels.sort((a, b) => shared(b) - shared(a))[0]?.id;
    },
    phrases: (coop) => DataBase.getChatWordsByType(coop ? PhraseType.coop : PhraseType.duel).map((row) => row.id),
    walkers: monsters.filter((row) => row.type === MonsterType.plain || row.type === MonsterType.tough),
  };
}
