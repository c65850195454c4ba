/*
 * Measures a player's progress towards badges and pays the reward of each once. Battles add to
 * sums kept among the player's feats, while other badges are worked out anew from the record, the
 * collection, counters and lists of champions. progressOf joins both into one table by badge id,
 * which the list, the claim and the red dot share, so they agree on what is ready.
 */
import { FightTypeEnum } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Outcome } from '../../battle/table';
import { collectionOf, criticalDamage } from '../dice/collection';
import type { BattleHook } from '../events/event';
import { anyReady, type Commands, type Context, type RedDots, refuse } from '../feature';
import { royaleChampions } from '../modes/tournament';
import { bossChampions } from '../modes/worldBoss';
import { countOf } from '../player/counters';
import { Feat, featsOf, noteFeat } from '../player/feats';
import type { Player } from '../player/player';
import { mostRoundsOf, stateOf } from '../player/progress';
import { claim } from '../rewards';
import type { Edition } from './champions';

const forAdverts = 7;

const honoursOf = (player: Player) => player.part('honours', () => ({ done: [] as number[] }));

const wins = ({ won }: Outcome) => Number(won);

/** The badges that battles of a type add up to, and what each battle adds. */
const sums: Record<number, readonly [feat: Feat, added: (outcome: Outcome) => number]> = {
  [FightTypeEnum.PVE_FIGHT]: [Feat.coop, ({ rounds }) => rounds],
  [FightTypeEnum.ARENA_FIGHT]: [Feat.arena, wins],
  [FightTypeEnum.CIRCLE_FIGHT]: [Feat.circle, wins],
  [FightTypeEnum.MULTIPLY_FIGHT]: [Feat.survival, wins],
  [FightTypeEnum.PERSON_FIGHT]: [Feat.solo, ({ score }) => score],
};

export const noteForHonours: BattleHook = ({ player }, outcome) => {
  // A battle type that is not listed yields neither value and is skipped. noteFeat receives the
  // new total, not the increase: 40 rounds and a battle of 12 give 52.
  const [feat, added] = sums[outcome.fighttype] ?? [];
  if (feat && added) noteFeat(player, feat, (featsOf(player)[feat] ?? 0) + added(outcome));
};

/** Earlier versions kept only a player's best co-op battle: the sum of all rounds begins with it. */
export const countOldRounds = ({ player }: Context) => noteFeat(player, Feat.coop, mostRoundsOf(player));

const titlesOf = ({ uid }: Player, editions: Edition[]) => editions.filter(({ uids }) => uids.includes(uid)).length;

/**
 * The entries after the feats win if both have the same id.
 */
const progressOf = ({ player, realm }: Context): Record<number, number> => ({
  ...featsOf(player),
  1: titlesOf(player, royaleChampions(realm)),
  3: player.record.maxscore,
  5: collectionOf(player).dice.length,
  6: Math.floor(criticalDamage(player) / 10),
  [forAdverts]: countOf(player, realm.now(), 'adverts'),
  9: countOf(player, realm.now(), 'chests'),
  13: titlesOf(player, bossChampions(realm)),
  15: player.record.maxrank,
});

/**
 * Checked with satisfies rather than annotated, so the red dot below can read honorlist with its
 * exact type.
 */
export const honourCommands = {
  HONOR_LIST(context) {
    const progress = progressOf(context);
    return {
      honorlist: DataBase.getTableByName('honor').map(({ id, num }) => {
        // Capped for display: 14 of 10 is shown as 10, and a badge without progress as 0.
        const hasnum = Math.min(num, progress[id] ?? 0);
        const status = stateOf(honoursOf(context.player).done, id, hasnum >= num);
        return { id, hasnum, status, isadvertising: id === forAdverts ? 1 : 0 };
      }),
    };
  },
  HONOR_GET(context, { id }) {
    const { num, rewardVo } = DataBase.getElementById('honor', id) ?? refuse('奖励不可领取');
    // Without an entry in the table the comparison is false, so claim refuses the badge.
    return { reward: claim(context, honoursOf(context.player).done, id, progressOf(context)[id] >= num, [rewardVo]).articlelist };
  },
} satisfies Commands;

export const honourDots: RedDots = {
  Honor_Tip: (context) => anyReady(honourCommands.HONOR_LIST(context).honorlist),
};
