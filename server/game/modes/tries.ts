import { diamond } from '../../../content/tables/itemIds';
import { day, isPast } from '../clock';
import { type Context, checkAdverts, refuse } from '../feature';
import { take } from '../player/items';

/** Free battles a day; a few more can be had for diamonds or an advert. */
export const triesADay = 3;
export const triesPrice = 30;

export const triesOf = ({ player, realm }: Context, mode: string) =>
  player.periodic(`${mode} tries`, day, realm.now(), () => ({ left: triesADay, watched: 0 }));

/** Takes a try, unless the battle began yesterday: then it has cost one of yesterday's. */
export function spendTry(context: Context, mode: string, began: number) {
  const tries = triesOf(context, mode);
  if (!isPast(day, began, context.realm.now())) tries.left = Math.max(0, tries.left - 1);
}

export function buyTries(context: Context, mode: string, count: number) {
  const tries = triesOf(context, mode);
  if (tries.left > 0) refuse('你还有挑战次数');
  take(context.player, diamond, triesPrice);
  tries.left = count;
  return {};
}

export function watchForTry(context: Context, mode: string) {
  checkAdverts(context);
  const tries = triesOf(context, mode);
  if (tries.left > 0) refuse('你还有挑战次数');
  tries.watched++;
  tries.left++;
  return {};
}
