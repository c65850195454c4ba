/*
 * Tells which dice combos and recommended line-ups a player has complete, hands out their rewards
 * and raises the combo skills. Whether something is complete is worked out from the dice
 * collection each time; only the claimed ids and the skill levels are stored. A kind of combo
 * without a stored level counts as level 1 throughout.
 */
import { DataBase, parseRewards } from '../../../src/tables';
import { type Commands, type RedDots, refuse } from '../feature';
import { amountOf, pay } from '../player/items';
import type { Player } from '../player/player';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';
import { collectionOf, combosOf } from './collection';

// What there is to know about dice: combos and recommended line-ups.

const owns = (player: Player, ids: string) =>
  ids.split(',').every((id) => collectionOf(player).dice.some((die) => die.diceid === Number(id)));

/**
 * Ids whose reward has been claimed. Combos and line-ups come from different tables, where the
 * same id may occur, so each has its own list.
 */
const claimsOf = (player: Player) => player.part('codex', () => ({ combos: [] as number[], lineups: [] as number[] }));

/** How far the player has raised each kind of combo skill. */
const comboLevels = (player: Player): Record<number, number> => player.part('comboLevels', () => ({}));

/** The combo skills that are active in a line-up; a mode may lend them a level. */
export function combosIn(player: Player, diceids: number[], lentLevel?: number) {
  // The ids come from this same table, so each of them has a row.
  const rows = combosOf(diceids).map((id) => DataBase.getElementById('syncytiumdice', id)!);
  // Combos of the same type share one entry and one level: rows 3 and 5, both of type 2, give a
  // single entry of type 2 with the ids 3 and 5. A lent level replaces the player's own, even a
  // higher one.
  return [...new Set(rows.map(({ type }) => type))].map((type) => ({
    type,
    level: lentLevel ?? comboLevels(player)[type] ?? 1,
    combinationskillid: rows.filter((row) => row.type === type).map(({ id }) => id),
  }));
}

export const codexCommands: Commands = {
  COMBO_SKILL_INFO({ player }) {
    const types = [...new Set(DataBase.getTableByName('syncytiumskill').map(({ type }) => type))];
    const { combos } = claimsOf(player);
    return {
      skills: types.map((type) => {
        const level = comboLevels(player)[type] ?? 1;
        const cost = DataBase.getSyncytiumskill(type, level)?.cost.filter(({ id }) => id > 0) ?? [];
        // The number of rows serves as the highest level, which holds as long as the levels of a
        // type run from 1 without gaps.
        const maxlevel = DataBase.getTableByName('syncytiumskill').filter((row) => row.type === type).length;
        // `num` is what the player has of each material, not what the level costs.
        return { type, level, maxlevel, rewardlist: cost.map(({ id }) => ({ id, num: amountOf(player, id) })) };
      }),
      syncy: DataBase.getTableByName('syncytiumdice').map(({ id, dicegroup }) => {
        return { id, status: stateOf(combos, id, owns(player, dicegroup)) };
      }),
    };
  },
  // Here `id` is the type of the combo skill, not the id of a combo. A level without any real cost
  // item counts as the last one. The cost is that of the present level, so it has to be read
  // before the level goes up.
  COMBO_SKILL_LEVEL_UP({ player }, { id }) {
    const levels = comboLevels(player);
    const cost = DataBase.getSyncytiumskill(id, levels[id] ?? 1)?.cost.filter((item) => item.id > 0) ?? [];
    if (cost.length === 0) refuse('已达到最高等级');
    pay(player, cost);
    levels[id] = (levels[id] ?? 1) + 1;
  },
  COMBO_SKILL_GET_REWARD(context, { id }) {
    const row = DataBase.getElementById('syncytiumdice', id);
    // The reward is a single item written as "id:number": "1001:5" becomes item 1001, five times.
    const [item, num] = (row?.reward ?? '').split(':').map(Number);
    return claim(context, claimsOf(context.player).combos, id, row && owns(context.player, row.dicegroup), [{ id: item, num }]);
  },
  /** No window offers a like, so no die has any. */
  LIKE_DICE_INFO: (_, { id }) => ({ praiseinfo: { id } }),
  LIKE_RECOMMEND_INFO: ({ player }) => ({
    praiselist: DataBase.getTableByName('recommenddice').map(({ id, dice }) => {
      return { id, type: stateOf(claimsOf(player).lineups, id, owns(player, dice)) };
    }),
  }),
  // Unlike a combo, a recommended line-up can bring several items, hence `parseRewards`.
  DICE_GROUP_GETREWARDS(context, { id }) {
    const row = DataBase.getElementById('recommenddice', id);
    return claim(
      context,
      claimsOf(context.player).lineups,
      id,
      row && owns(context.player, row.dice),
      parseRewards(row?.reward ?? ''),
    );
  },
};

/**
 * Lights up as long as a complete combo has an unclaimed reward. Recommended line-ups do not count
 * here.
 */
export const codexDots: RedDots = {
  COMBO_SKILL_TIP({ player }) {
    const { combos } = claimsOf(player);
    return DataBase.getTableByName('syncytiumdice').some(({ id, dicegroup }) => !combos.includes(id) && owns(player, dicegroup));
  },
};
