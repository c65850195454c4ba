/*
 * Gives out free chests for adverts, with a daily limit and a wait for each chest. The list shown
 * to the client and the command that takes a chest read the same states of the day. A chest with
 * one advert opens in a single call; the others first count adverts call by call and need one more
 * call to open.
 */
import { freeChest, goldenChest, ironChest } from '../../../content/tables/itemIds';
import { type Fields, FreeChestType } from '../../../src/protocol';
import { day } from '../clock';
import { type Commands, type Context, checkAdverts, refuse } from '../feature';
import { grant } from '../player/items';

const minute = 60_000;

/** One advert opens the first; the better ones collect several and are opened afterwards. */
const chests = [
  { id: 1, item: freeChest, most: 5, wait: 5 * minute, adverts: 1 },
  { id: 2, item: ironChest, most: 2, wait: 30 * minute, adverts: 2 },
  { id: 3, item: goldenChest, most: 1, wait: 30 * minute, adverts: 4 },
];

/**
 * One state for each chest, matched by position and not by id, so both the list and take rely on
 * the order of the chests table.
 */
const todayOf = ({ player, realm }: Context) =>
  player.periodic('freeChests', day, realm.now(), () => ({ states: chests.map(() => ({ taken: 0, looked: 0, readyAt: 0 })) }))
    .states;

export const freeChests = (context: Context): Fields<'FreetreasureInfo'>[] =>
  todayOf(context).map(({ taken, looked, readyAt }, i) => ({
    treasureid: chests[i].id,
    articleid: chests[i].item,
    type: chests[i].adverts > 1 ? FreeChestType.collecting : FreeChestType.instant,
    cd: Math.max(0, readyAt - context.realm.now()),
    looknum: looked,
    needlooknum: chests[i].adverts,
    rewardnum: taken,
    rewardmax: chests[i].most,
  }));

/**
 * Serves both commands, so the state of the chest decides whether a call counts an advert or opens
 * it.
 */
function take(context: Context, { id }: { id: number }) {
  checkAdverts(context);
  const { player, realm } = context;
  const chest = chests.find((one) => one.id === id) ?? refuse('宝箱不存在');
  const state = todayOf(context)[chests.indexOf(chest)];
  if (state.taken >= chest.most) refuse('今日次数已用完');
  // Checked before the adverts are counted, so none can be collected during the wait.
  if (state.readyAt > realm.now()) refuse('宝箱冷却中');
  // Chest 3 counts four calls, looked going from 0 to 4, and the fifth opens it. For chest 1 this
  // step is skipped.
  if (chest.adverts > 1 && state.looked < chest.adverts) {
    state.looked++;
    return {};
  }
  // The wait starts with the opening, and looked goes back to 0 so that the next chest needs all
  // its adverts again.
  Object.assign(state, { taken: state.taken + 1, looked: 0, readyAt: realm.now() + chest.wait });
  return { articlelist: grant(player, [{ id: chest.item, num: 1 }], realm.random) };
}

export const freeChestCommands: Commands = { FREE_CHEST_OPEN: take, FREE_CHEST_ADVERSE: take };
