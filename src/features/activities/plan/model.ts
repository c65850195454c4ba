import { by } from '../../../model';
import type { Message, Reply } from '../../../protocol';
import { Quality } from '../../../protocol';
import { AdvertisementCollection, DataBase } from '../../../tables';

export type GrowTask = Message<'Tasklist'>;
export type GrowPack = Message<'Giftlist'>;

export const TaskState = { inProgress: 0, ready: 1, claimed: 2, tomorrow: 3 };

/** Done along the way: their button leads nowhere. */
export const checkSpecialTask = ({ tasktype }: GrowTask): boolean => tasktype >= 101 && tasktype <= 107;

/** Other packs open on a later day. */
export const isOnSale = ({ type }: GrowPack): boolean => type === 1;

const { ready, inProgress, tomorrow, claimed } = TaskState;
const taskOrder = by<GrowTask>(
  (task) => (checkSpecialTask(task) ? 0 : 1),
  ({ type }) => [ready, inProgress, tomorrow, claimed].indexOf(type),
  ({ id }) => id,
);
const packOrder = by<GrowPack>(
  ({ completenum, number }) => (completenum < number ? 0 : 1),
  ({ id }) => id,
);

/** The seven days in the order in which they are shown. */
export function planOf({ day, endtime, seven, active, activenum, signreward }: Reply<'ACTIVITY_GROWUP'>) {
  const hasAdverts = AdvertisementCollection.getAdOpen(AdvertisementCollection.COOPERATION_TIMES_ADD);
  return {
    day,
    endtime,
    active,
    signreward,
    points: activenum ?? { id: 0, num: 0 },
    days: seven.map(({ taks, gift, freedreward }) => ({
      tasks: taks.filter(({ poster }) => hasAdverts || poster !== 1).sort(taskOrder),
      packs: [...gift].sort(packOrder),
      gifts: freedreward,
      isReady: taks.some(({ type }) => type === ready),
    })),
    /** The first die among the rewards that is worth a closer look. */
    featured: active
      .map(({ reward: [item] }) => DataBase.getElementById('article', item?.id ?? 0))
      .find((article) => article?.isdice && article.pinzhi >= Quality.legendary),
  };
}

export type Plan = ReturnType<typeof planOf>;
