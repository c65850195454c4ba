import { DataBase } from '../../../src/tables';
import { week } from '../clock';
import type { Context } from '../feature';

export const torchSection = 23;
const most = 3;

const bought = ({ player, realm }: Context) => player.periodic<Record<number, number>>('torches', week, realm.now(), () => ({}));

/** The packs of the treasure hunt's own shop, each so many times a week. */
export const torchPacks = (context: Context) =>
  DataBase.getTableByName('shop').flatMap(({ id, shoptype }) =>
    shoptype === torchSection ? [{ shopid: id, num: most - (bought(context)[id] ?? 0) }] : [],
  );

/** False when none of these is left. */
export function takeTorchPack(context: Context, id: number): boolean {
  const times = bought(context)[id] ?? 0;
  if (times >= most) return false;
  bought(context)[id] = times + 1;
  return true;
}
