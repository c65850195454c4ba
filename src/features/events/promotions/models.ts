import { changeSecondToHourString } from '../../../common';
import { factories } from '../../../framework';
import { bindReplies, ClientObject, countDown, type Timed } from '../../../model';
import { type Message, type Reply, RewardState, SpecialGiftType } from '../../../protocol';
import { t } from '../../../tables';

// Gifts that have a button in the hall, which must know of them before their windows are ever opened.

const tellHall = () => factories.find('SceneFactory')?.dispatchAction('.hall.activity.change');

/** A pack that an account can buy once, as long as it lasts. */
class OneGift extends ClientObject implements Timed {
  show = 0;
  state = 0;
  shopid = 0;
  cdtime = 0;
  /** The best ones first. */
  reward: Message<'ArticleInfo'>[] = [];

  setInfo({ onegift }: Reply<'ONEGIFT_INFO'>): void {
    if (!onegift) return;
    const { show, state, shopid, cdtime, reward } = onegift;
    const hasChanged = show !== this.show || state !== this.state;
    Object.assign(this, { show, state, shopid, cdtime, reward: [...reward].sort((a, b) => b.id - a.id) });
    if (hasChanged) tellHall();
  }

  get isBought(): boolean {
    return this.state !== 0;
  }

  get isRunning(): boolean {
    return this.show === 1;
  }

  /** The time that is left, as "hh:mm:ss". */
  get timeLeft(): string {
    return changeSecondToHourString(Math.max(0, Math.floor(this.cdtime / 1000)));
  }

  canShowMenu = (): boolean => this.isRunning && !this.isBought;

  refreshTime(seconds: number): boolean {
    return this.isRunning && countDown(this, ['cdtime'], seconds);
  }
}

/** A gift that is bought once and claimed on three days. */
class SpecialGift extends ClientObject {
  type: number = SpecialGiftType.over;
  specialgiftreward: Message<'SpecialgiftInfo'>[] = [];
  money = 0;
  showmoney = '';

  setInfo({ type, specialgiftreward, money, showmoney }: Reply<'SPECIALGIFT_INFO'>): void {
    const states = (days: Message<'SpecialgiftInfo'>[]) => days.map(({ state }) => state).join();
    const hasChanged = type !== this.type || states(specialgiftreward) !== states(this.specialgiftreward);
    Object.assign(this, { type, specialgiftreward, money, showmoney });
    if (hasChanged) tellHall();
  }

  /** The index of the day that can be claimed; below 0 if there is none. */
  getCanRewardsIndex(): number {
    return this.getRewardsTips().indexOf(true);
  }

  getRewardsTips(): boolean[] {
    return this.specialgiftreward.map(({ state }) => this.type !== SpecialGiftType.onSale && state === RewardState.ready);
  }

  canClaim = (): boolean => this.getCanRewardsIndex() >= 0;

  canShowMenu = (): boolean =>
    this.type === SpecialGiftType.onSale ||
    (this.type === SpecialGiftType.bought && this.specialgiftreward.some(({ state }) => state !== RewardState.claimed));

  /** What the button of the hall shows once the gift is bought. */
  nextGift = (): { id: number; hint: string } | undefined => {
    if (this.type !== SpecialGiftType.bought) return undefined;
    const days = this.specialgiftreward;
    const day = days.find(({ state }) => state !== RewardState.claimed) ?? days.at(-1);
    const hint = t(['次日领取', '可领取', '已领取'][day?.state ?? 0] ?? '');
    return day?.articlelist.length ? { id: day.articlelist[0].id, hint } : undefined;
  };
}

export const oneGift = bindReplies(new OneGift(), { ONEGIFT_INFO: (gift, reply) => gift.setInfo(reply) });
export const specialGift = bindReplies(new SpecialGift(), { SPECIALGIFT_INFO: (gift, reply) => gift.setInfo(reply) });
