import { DataBase } from '../../../src/tables';
import { week } from '../clock';
import type { Context } from '../feature';

export const torchSection = 23;
const most = 3;

const bought = ({ player, realm }: Context) => player.periodic<Record<number, number>>('torches', week, realm.now(), () => ({}));

/** The packs of the treasure hunt's own shop, with how often each can still be bought this week. */
export const torchPacks = (context: Context) =>
  DataBase.getTableByName('shop').flatMap(({ id, shoptype }) =>
    shoptype === torchSection ? [{ shopid: id, num: most - (bought(context)[id] ?? 0) }] : [],
  );

/** Counts a torch pack as bought; false if none is left this week. */
export function takeTorchPack(context: Context, id: number): boolean {
  const times = bought(context)[id] ?? 0;
  if (times >= most) return false;
  bought(context)[id] = times + 1;
  return true;
}
