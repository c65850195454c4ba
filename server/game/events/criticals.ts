/*
 * Ranks players by the critical damage their dice reach, in a weekly contest with prizes down to
 * place 100. The score is not added up battle by battle: noteCriticals writes the current value,
 * and the ranking command calls it before reading the list, so players see a place that fits the
 * dice they have now.
 */
import { diamond, gold } from '../../../content/tables/itemIds';
import { DataBase } from '../../../src/tables';
import { untilNext, week } from '../clock';
import { collectionOf, criticalDamage } from '../dice/collection';
import type { Commands, Context } from '../feature';
import { newContest, prizeTable, setScore } from '../modes/contest';
import type { Player } from '../player/player';
import { ranksOf } from './event';

const criticals = newContest({
  name: 'criticals',
  period: week,
  // A resident with 2000 trophies scores 2000 + 500 = 2500.
  residentScore: (trophies) => 2000 + trophies / 4,
  title: '暴击榜',
  prizes: [
    { to: 1, items: [{ id: diamond, num: 300 }] },
    { to: 3, items: [{ id: diamond, num: 200 }] },
    { to: 10, items: [{ id: diamond, num: 100 }] },
    { to: 100, items: [{ id: gold, num: 1500 }] },
  ],
});

/** Updates the ranking with the critical damage that the player's dice reach now. */
export function noteCriticals({ player, realm }: Context) {
  // Residents are skipped, since their scores come from residentScore.
  if (!realm.isResident(player.uid)) setScore(realm, criticals, player, criticalDamage(player));
}

const qualities = [1, 2, 3, 4];
const diceByQuality = (player: Player) => {
  // A die missing from the table gets an undefined quality and so counts in none of the four
  // numbers.
  const owned = collectionOf(player).dice.map(({ diceid }) => DataBase.getElementById('dice', diceid)?.quality);
  return qualities.map((quality) => owned.filter((one) => one === quality).length);
};

export const criticalCommands: Commands = {
  CRITICAL_STRIKE_RANK_INFO(context) {
    noteCriticals(context);
    const { list, score, ranking } = ranksOf(context, criticals);
    return {
      ranklist: list.map(({ player, ...row }) => ({ ...row, dicenum: diceByQuality(player) })),
      criticalstrike: score,
      ranking,
      endtime: untilNext(week, context.realm.now()),
    };
  },
  CRITICAL_STRIKE_RANK_REWARDSLIST: () => ({ rewardlist: prizeTable(criticals.prizes ?? []) }),
};
