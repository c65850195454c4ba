import { Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Player } from '../player';

const [growth, boosts] = [11, 21];
const levelsForPack = 10;

const rows = (section: number) => DataBase.getTableByName('shop').filter(({ shoptype }) => shoptype === section);
const packOf = (row: ReturnType<typeof rows>[number]) => ({
  id: row.id,
  time: row.time,
  articlelist: row.giftList.map(({ id, num }) => ({ id, num })),
});

/** One growth pack for every ten levels. */
export const growthPacks = (level: number) => rows(growth).slice(0, Math.floor(level / levelsForPack));

export function offerGrowthPack(player: Player) {
  const { level } = player.record;
  const pack = level % levelsForPack === 0 ? growthPacks(level).at(level / levelsForPack - 1) : undefined;
  if (pack) player.push('SHOP_PUSH_UPGRADEPACK', { upgradepack: packOf(pack) });
}

/** A new legend wants to grow too. */
export function offerBoost(player: Player, diceid: number) {
  const pack = DataBase.getElementById('dice', diceid)?.quality === Quality.legendary ? rows(boosts).at(-1) : undefined;
  if (pack) player.push('SHOP_PUSH_DICE_PACK', { dicepack: packOf(pack) });
}
