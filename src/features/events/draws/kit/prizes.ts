import { DiceGetPanel, entityOf, type Item, nameAndCount, showArticleTip, showCurrencyEffect } from '../../../../common';
import { pointer } from '../../../../engine';

/** Milliseconds for which a prize is seen before the reveal of a chest covers it. */
export const prizeViewTime = 1000;

export const iconOf = (item: Item = {}): string => entityOf(item).article?.iconUrl ?? '';
export const nameOf = (item: Item): string => entityOf(item).article?.name ?? '';
export const textOf = (item: Item, sign?: string): string => nameAndCount(nameOf(item), item.num ?? 1, sign);

/** Opens the information of a die; other items open nothing. */
export function explainDie(item: Item): void {
  if (entityOf(item).article?.isdice) showArticleTip(item);
}

/** Gold and diamonds fly to their counters and a die is revealed; other items show nothing. */
export function showGain(item: Item): void {
  const { article } = entityOf(item);
  if (article?.isgold) showCurrencyEffect(pointer.lastPoint, 'gold');
  else if (article?.isdiamond) showCurrencyEffect(pointer.lastPoint, 'diamond');
  else if (article?.isdice) new DiceGetPanel().setInfo(item);
}
