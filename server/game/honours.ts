/*
 * Keeps track of the badges and pays their rewards. Progress comes from two sources: feats are
 * noted as they happen, here after a battle or by other code through noteFeat, while the rest is
 * read from the player's present state. progressOf joins both by badge id, and the list and the
 * claim both use it, so they agree on what is reached.
 */
import { DataBase } from '../../src/tables';
import { collectionOf, criticalDamage } from './collection';
import { countOf } from './counters';
import type { Follow } from './events/event';
import { type Commands, type Context, refuse } from './feature';
import { claim } from './ladder';
import type { Player } from './player';
import { bestOf, stateOf } from './progress';

/** The badges whose progress is noted when it happens, by their ids in the table. */
export enum Honour {
  royale = 1,
  arena = 2,
  vault = 8,
  circle = 10,
  survival = 11,
  solo = 12,
  mostDamage = 13,
  lastBlow = 14,
}
const forAdverts = 7;

export const honoursOf = (player: Player) => player.part('honours', () => ({ done: [] as number[] }));
const featsOf = (player: Player) => player.part<Record<number, number>>('feats', () => ({}));

/** The best that was ever reached counts. */
export function noteFeat(player: Player, honour: Honour, reached = 1) {
  // A lower result later on does not take progress away.
  featsOf(player)[honour] = Math.max(featsOf(player)[honour] ?? 0, reached);
}

/** By fight type. */
const forWins: Record<number, Honour> = { 5: Honour.circle, 6: Honour.survival };
const [royale, solo] = [4, 100];

export const followHonours: Follow = ({ player }, { fighttype, won, score }) => {
  const honour = forWins[fighttype];
  // noteFeat keeps a maximum, so a count has to be passed as the new total: after 2 wins the third
  // notes 3.
  if (won && honour) noteFeat(player, honour, (featsOf(player)[honour] ?? 0) + 1);
  if (won && fighttype === royale) noteFeat(player, Honour.royale);
  // The score counts here whether the battle was won or lost.
  if (fighttype === solo) noteFeat(player, Honour.solo, score);
};

/**
 * The ids written out here must stay apart from those in Honour, since a later key would replace
 * the noted feat.
 */
const progressOf = ({ player, realm }: Context): Record<number, number> => ({
  ...featsOf(player),
  3: player.record.maxscore,
  4: bestOf(player).coop,
  5: collectionOf(player).dice.length,
  6: Math.floor(criticalDamage(player) / 10),
  [forAdverts]: countOf(player, realm.now(), 'adverts'),
  9: countOf(player, realm.now(), 'chests'),
  15: player.record.maxrank,
});

export const honourCommands: Commands = {
  HONOR_LIST(context) {
    const progress = progressOf(context);
    return {
      honorlist: DataBase.getTableByName('honor').map(({ id, num }) => {
        // Progress is capped at the goal, so hasnum reaches num exactly when the badge is earned:
        // 12 of 10 shows as 10.
        const hasnum = Math.min(num, progress[id] ?? 0);
        const status = stateOf(honoursOf(context.player).done, id, hasnum >= num);
        return { id, hasnum, status, isadvertising: id === forAdverts ? 1 : 0 };
      }),
    };
  },
  HONOR_GET(context, { id }) {
    const { num, rewardVo } = DataBase.getElementById('honor', id) ?? refuse('奖励不可领取');
    // A badge without any progress yields undefined, and comparing that with num is false, so it
    // cannot be claimed.
    return { reward: claim(context, honoursOf(context.player).done, id, progressOf(context)[id] >= num, [rewardVo]).articlelist };
  },
};
