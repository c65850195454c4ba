import { battleChest, dragonsChest, knightsChest } from '../../../content/tables/itemIds';
import { ChestOpening, ChestState, Currency } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { drawIndex } from '../../random';
import { eventDrops } from '../events/drops';
import { type Commands, checkAdverts, refuse } from '../feature';
import { openChest, take } from './items';
import type { Player } from './player';

interface Slot {
  articleid: number;
  state: number;
  /** When it can be opened, once it is unlocking. */
  opensAt: number;
  advertising: 0 | 1;
  /** The chest of the first battle, which opens while the player watches. */
  first?: true;
}

const diamonds = Currency.diamond;
const hour = 3_600_000;
/** Clients count whole seconds, and may ask a little early. */
const tolerance = 1000;

/** Chests that battles bring, by item id, and the share of wins that bring each. */
const battleChests = [battleChest, knightsChest, dragonsChest];
const shares = [0.74, 0.21, 0.05];

const slotsOf = (player: Player): Slot[] => player.part('chests', () => Array.from({ length: 4 }, emptySlot));
const emptySlot = (): Slot => ({ articleid: 0, state: ChestState.locked, opensAt: 0, advertising: 0 });

const article = (slot: Slot) => DataBase.getElementById('article', slot.articleid);
const treasure = (player: Player, slot: Slot) =>
  DataBase.getTreasureByArticleId(article(slot)?.secondid ?? 0, player.record.level);

const unlockTime = (player: Player, slot: Slot) => (slot.first ? 3 : treasure(player, slot)?.time || 900) * 1000;

/** Brings the slots up to date: a chest that is done lets the queued one start at that moment. */
function updateSlots(player: Player, now: number) {
  const slots = slotsOf(player);
  for (let running = slots.find(isDone); running; running = slots.find(isDone)) {
    running.state = ChestState.ready;
    const next = slots.find((slot) => slot.state === ChestState.queued);
    if (next) Object.assign(next, { state: ChestState.unlocking, opensAt: running.opensAt + unlockTime(player, next) });
  }
  return slots;

  function isDone(slot: Slot) {
    return slot.state === ChestState.unlocking && slot.opensAt <= now + tolerance;
  }
}

const secondsLeft = (player: Player, slot: Slot, now: number) => {
  if (slot.state === ChestState.ready || slot.articleid === 0) return 0;
  return Math.ceil((slot.state === ChestState.unlocking ? slot.opensAt - now : unlockTime(player, slot)) / 1000);
};

/** Puts a chest won in battle into a free slot. Without one the result only names it, with `num` 0. */
export function winChest(player: Player, random: () => number): { id: number; num: number } {
  const id = battleChests[drawIndex(shares, random())];
  const free = slotsOf(player).find((slot) => slot.articleid === 0);
  if (free) Object.assign(free, emptySlot(), { articleid: id });
  return { id, num: free ? 1 : 0 };
}

/** The first chest is as full as its kind always is, but nothing in it is left to chance: nobody starts with its first die. */
const firstContents = [
  { id: 1000112, num: 4 },
  { id: 1000111, num: 2 },
  { id: Currency.gold, num: 40 },
];

export function winFirstChest(player: Player): void {
  Object.assign(slotsOf(player)[0], emptySlot(), { articleid: battleChests[0], first: true });
}

const requireSlot = (player: Player, id: number, now: number) => {
  const slot = updateSlots(player, now)[id - 1];
  return slot?.articleid > 0 ? slot : refuse('宝箱不存在');
};

const isRunning = (player: Player) => slotsOf(player).some((slot) => slot.state === ChestState.unlocking);

export const chestCommands: Commands = {
  USER_CHEST_LIST({ player, realm }) {
    const now = realm.now();
    return {
      articlelist: updateSlots(player, now).map((slot, index) => ({
        id: index + 1,
        articleid: slot.articleid,
        articlenum: slot.articleid ? 1 : 0,
        time: secondsLeft(player, slot, now),
        state: slot.state,
        advertising: slot.advertising,
      })),
    };
  },
  USER_CHEST_START({ player, realm }, { id }) {
    const slot = requireSlot(player, id, realm.now());
    if (slot.state !== ChestState.locked || isRunning(player)) refuse('已有宝箱正在解锁');
    Object.assign(slot, { state: ChestState.unlocking, opensAt: realm.now() + unlockTime(player, slot) });
  },
  USER_CHEST_QUEUE({ player, realm }, { id }) {
    const slot = requireSlot(player, id, realm.now());
    const queued = slotsOf(player).some((other) => other.state === ChestState.queued);
    if (player.record.monthcard !== 1) refuse('需要激活月卡');
    if (slot.state !== ChestState.locked || queued || !isRunning(player)) refuse('无法排队');
    slot.state = ChestState.queued;
  },
  USER_CHEST_OPEN({ player, realm }, { id, type }) {
    const now = realm.now();
    const slot = requireSlot(player, id, now);
    if (type === ChestOpening.advert) {
      checkAdverts({ realm });
      if (slot.state !== ChestState.unlocking || slot.advertising === 1) refuse('无法加速');
      Object.assign(slot, { opensAt: slot.opensAt - hour, advertising: 1 });
      return;
    }
    if (type === ChestOpening.diamonds && slot.state !== ChestState.ready) {
      take(player, diamonds, Math.ceil(secondsLeft(player, slot, now) / (treasure(player, slot)?.money || 60)));
    } else if (slot.state !== ChestState.ready) refuse('宝箱尚未解锁');
    const chest = article(slot);
    const contents = slot.first && firstContents;
    delete slot.first;
    Object.assign(slot, emptySlot());
    // The queued chest does not wait for one that is gone.
    const next = isRunning(player) ? undefined : slotsOf(player).find((other) => other.state === ChestState.queued);
    if (next) Object.assign(next, { state: ChestState.unlocking, opensAt: now + unlockTime(player, next) });
    if (chest) openChest(player, chest, realm.random, contents, contents ? [] : eventDrops({ player, realm }));
  },
};
