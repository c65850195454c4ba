import type { GraphWorker } from '../framework';
import { onTick, refresh } from '../model';
import { type CommandName, RewardState } from '../protocol';
import type { Item } from './items/itemCells';
import { getArticle, showArticleTip } from './windows/popUps';

/** The fields in which replies list the rewards that they hand out. */
const rewardFields = ['articlelist', 'rewardlist', 'rewardinfo', 'rewards', 'reward'] as const;

const itemsOf = (reply: object): Item[] => {
  const given = reply as Partial<Record<(typeof rewardFields)[number], Item[]>>;
  return rewardFields.map((name) => given[name]).find((items) => items?.length) ?? [];
};

/** For replies that hand out rewards: asks for what the claim has changed, and shows what was received. */
export const afterClaim =
  <Reply extends object>(
    ask: () => void,
    show: (items: Item[], reply: Reply) => void = (items) => getArticle(items),
    showsFirst = false,
  ) =>
  (reply: Reply): void => {
    if (!showsFirst) ask();
    show(itemsOf(reply), reply);
    if (showsFirst) ask();
  };

/** A tap on a reward claims it when it is ready, and otherwise explains it. */
export function claimOrExplain(state: number | undefined, item: Item | undefined, claim: () => void): void {
  if (state === RewardState.ready) claim();
  else if (item) showArticleTip(item);
}

/** Calls `update` once a second while the model of a command counts down, and asks for it again when its time is over. */
export function onCountdown(worker: GraphWorker, command: CommandName, isOver: () => boolean, update: () => void): void {
  onTick(worker, command, () => {
    update();
    if (isOver()) refresh(command);
  });
}
