import { ActivityEnum, FightTypeEnum } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Outcome } from '../../battle/table';
import { day, periodOf } from '../clock';
import type { Context } from '../feature';
import { winChest } from '../player/chests';
import { grant, type Item } from '../player/items';
import { newcomer } from './event';

/** Events that add something to every battle until the day's goal is reached, by their ids in the activity table. */
const Bonus = { gold: ActivityEnum.Activity_Extra_Gold, trophies: ActivityEnum.Activity_Newer_Cup, keys: 4, exp: 5, chests: 6 };
export const bonuses: number[] = Object.values(Bonus);
/** Clients have no banner for these: a row in the activity list would open nothing. They show on the battle button only. */
export const unlistedBonuses = [Bonus.keys, Bonus.exp, Bonus.chests];

const { PVP_FIGHT, PVE_FIGHT } = FightTypeEnum;
const chestChance = 0.3;

/** What each bonus asks of a battle. */
const conditions: Record<number, (outcome: Outcome, context: Context) => boolean> = {
  [Bonus.gold]: ({ won, fighttype }) => won && fighttype !== PVE_FIGHT,
  [Bonus.trophies]: ({ won, fighttype }, context) => won && fighttype === PVP_FIGHT && newcomer(context).left > 0,
  [Bonus.keys]: ({ fighttype }) => fighttype === PVE_FIGHT,
  // The result of a defeat or of a co-op battle has room for only one reward, and that is taken by another.
  [Bonus.exp]: ({ won, fighttype }) => won && fighttype !== PVE_FIGHT,
  [Bonus.chests]: ({ won, fighttype }, { realm }) => won && fighttype === PVP_FIGHT && realm.random() < chestChance,
};

/** One of these runs each day. Newcomers also have the trophy bonus during their whole first week. */
export const dailyBonuses = [Bonus.gold, ...unlistedBonuses];
export const bonusToday = ({ realm }: Context) => dailyBonuses[periodOf(day, realm.now()) % dailyBonuses.length];

export const bonusCounts = ({ player, realm }: Context) =>
  player.periodic<Record<number, number>>('bonus', day, realm.now(), () => ({}));

/** What the running events add to a battle's rewards. */
export function bonusOf(context: Context, outcome: Outcome): Item[] {
  if (outcome.room && outcome.fighttype !== PVE_FIGHT) return [];
  const counts = bonusCounts(context);
  return [Bonus.trophies, bonusToday(context)].flatMap((id) => {
    const row = DataBase.getElementById('activity', id);
    const got = counts[id] ?? 0;
    if (!row || got >= row.content || !conditions[id](outcome, context)) return [];
    const { id: article, num } = row.rewardVo;
    const isChest = DataBase.getElementById('article', article)?.isdicechest;
    // A chest without a free slot is not won: its `num` is 0, so it does not count.
    const won = isChest ? winChest(context.player, context.realm.random) : { id: article, num };
    if (!isChest) grant(context.player, [won], context.realm.random);
    counts[id] = got + won.num;
    return won;
  });
}
