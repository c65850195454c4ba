import { AdvertisementCollection, by } from '../../../model';
import { firstSpecialTask, GrowTaskState, type Message, Quality, type Reply } from '../../../protocol';
import { DataBase } from '../../../tables';

export type GrowTask = Message<'Tasklist'>;
export type GrowPack = Message<'Giftlist'>;

export const planDays = 7;

/** Each day has one special task, which is done by doing the others and has no button. */
export const checkSpecialTask = ({ tasktype }: GrowTask): boolean =>
  tasktype >= firstSpecialTask && tasktype < firstSpecialTask + planDays;

/** Packs of other types go on sale on a later day. */
export const isOnSale = ({ type }: GrowPack): boolean => type === 1;

const { ready, inProgress, tomorrow, claimed } = GrowTaskState;
const stateOrder: number[] = [ready, inProgress, tomorrow, claimed];
const taskOrder = by<GrowTask>(
  (task) => (checkSpecialTask(task) ? 0 : 1),
  ({ type }) => stateOrder.indexOf(type),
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
