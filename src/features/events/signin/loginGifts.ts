import { factories, type Signal } from '../../../framework';
import { bindReplies, ClientObject } from '../../../model';
import type { Message } from '../../../protocol';
import { RewardState } from '../../../protocol';
import { t } from '../../../tables';

/** One gift for each day with a log-in. The hall has a button for them that shows what is next. */
export class LoginGifts extends ClientObject {
  rewardlist: Message<'ArticleInfo'>[] = [];
  day = 0;

  /** `bigDays` have the major gifts; `changeAction` tells the hall of a change. */
  constructor(
    private readonly bigDays: number[],
    private readonly changeAction: Signal,
  ) {
    super();
  }

  setInfo({ rewardlist, day }: { rewardlist: Message<'ArticleInfo'>[]; day: number }): void {
    const states = (list: Message<'ArticleInfo'>[]) => list.map(({ state }) => state).join();
    const hasChanged = day !== this.day || states(rewardlist) !== states(this.rewardlist);
    Object.assign(this, { rewardlist, day });
    if (hasChanged) factories.find('SceneFactory')?.dispatchAction(this.changeAction);
  }

  getState = (index: number): number => this.rewardlist[index]?.state ?? RewardState.waiting;

  /** The first major day whose gift has not been claimed; the last one when all have. */
  getshowHintPicIndex(): number {
    return this.bigDays.find((day) => this.getState(day - 1) < RewardState.claimed) ?? this.bigDays.at(-1)!;
  }

  /** What the button of the hall says about that day. */
  getshowHintText(day: number): string {
    const state = this.getState(day - 1);
    if (state === RewardState.waiting) return day <= this.day + 1 ? t('次日领取') : t('X天后领取', [day - this.day]);
    return state === RewardState.ready ? t('可领取') : t('已领取');
  }

  /** What the button of the hall shows. */
  nextGift = (): { id: number; hint: string } | undefined => {
    const day = this.getshowHintPicIndex();
    const item = this.rewardlist[day - 1] ?? this.rewardlist.at(-1);
    return item && { id: item.id, hint: this.getshowHintText(day) };
  };

  canShowMenu = (): boolean => this.rewardlist.some(({ state }) => state !== RewardState.claimed);

  checkBigRewardDay = (index: number): boolean => this.bigDays.includes(index + 1);
}

export const moreLogin = bindReplies(new LoginGifts([2, 7, 11, 14], '.hall.activity.change'), {
  LOGINGIFT_INFO: (gifts, reply) => gifts.setInfo(reply),
});
export const noviceLogin = bindReplies(new LoginGifts([2, 5, 7], '.novice.login.change'), {
  NOVICELOGIN_INFO: (gifts, reply) => gifts.setInfo(reply),
});
