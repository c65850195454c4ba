import { DataBase } from '../../../src/tables';
import type { Outcome } from '../../battle/table';
import { winChest } from '../chests';
import { day, periodOf } from '../clock';
import type { Context } from '../feature';
import { grant, type Item } from '../items';
import { newcomer } from './event';

/** Events that add something to every battle until the day's goal is reached; what each asks of the battle. */
const asks: Record<number, (outcome: Outcome, context: Context) => boolean> = {
  1: ({ won, fighttype }) => won && fighttype !== 1,
  2: ({ won, fighttype }, context) => won && fighttype === 0 && newcomer(context).left > 0,
  4: ({ fighttype }) => fighttype === 1,
  5: () => true,
  6: ({ won, fighttype }, { realm }) => won && fighttype === 0 && realm.random() < 0.3,
};

/** One of them runs each day, and newcomers have theirs all week. */
export const dailyBonuses = [1, 4, 5, 6];
export const bonusToday = ({ realm }: Context) => dailyBonuses[periodOf(day, realm.now()) % dailyBonuses.length];

export const bonusCounts = ({ player, realm }: Context) =>
  player.periodic<Record<number, number>>('bonus', day, realm.now(), () => ({}));

/** What the running events add to a battle's rewards. */
export function bonusOf(context: Context, outcome: Outcome): Item[] {
  if (outcome.room) return [];
  const counts = bonusCounts(context);
  return [2, bonusToday(context)].flatMap((id) => {
    const row = DataBase.getElementById('activity', id);
    const got = counts[id] ?? 0;
    if (!row || got >= row.content || !asks[id](outcome, context)) return [];
    const { id: article, num } = row.rewardVo;
    counts[id] = got + num;
    const isChest = DataBase.getElementById('article', article)?.isdicechest;
    return isChest
      ? [winChest(context.player, context.realm.random)]
      : grant(context.player, [{ id: article, num }], context.realm.random);
  });
}
