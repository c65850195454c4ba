import { GraphWorker } from '../../../framework';
import { activityList, HIDDEN_ACTIVITY_CHANGE, onReply, onTick, refresh, runState, SideFunction, send } from '../../../model';
import { oneGift } from '../../events/promotions/models';
import { FCollection } from '../functions';
import type { HallMenuPanel } from './sideButtons';

/** Keeps the side buttons up to date. */
export class HiddenActivityGraphWorker extends GraphWorker<HallMenuPanel> {
  private openarr: number[] = [];

  constructor(panel: HallMenuPanel) {
    super('HiddenActivityGraphWorker', panel);
    this.on('.hall.start', () => {
      this.rebuild();
      for (const offer of ['ONEGIFT_INFO', 'LOGINGIFT_INFO', 'SPECIALGIFT_INFO'] as const) send(offer);
    });
    for (const news of ['.hall.activity.change', '.novice.login.change', '.tutor.new.end', HIDDEN_ACTIVITY_CHANGE] as const)
      this.on(news, () => this.rebuild());
    onReply(this, 'NEW_TIP', () => this.showTips());
    onTick(this, 'ACTIVITY_MAIN', () => this.checkTimes());
    onTick(this, 'ONEGIFT_INFO', () => {
      this.showGiftTime();
      if (this.openarr.includes(SideFunction.oneGift) && oneGift.cdtime <= 0) refresh('ONEGIFT_INFO');
    });
  }

  private rebuild(): void {
    this.openarr = FCollection.getOpenList();
    this.base.setValue(this.openarr);
    for (const id of this.openarr) this.base.getBtn(id).showGift(FCollection.nextGift(id));
    this.showGiftTime();
    this.showTips();
  }

  private showTips(): void {
    for (const id of this.openarr) this.base.getBtn(id).newTip = FCollection.hasTip(id);
  }

  /** Asks for the list again when an activity with a button of its own has begun or ended. */
  private checkTimes(): void {
    if (runState.fight_state) return;
    if (activityList.hiddenlist.some(({ isExpired }) => isExpired)) refresh('ACTIVITY_MAIN');
  }

  /** The button of the one-time gift counts down in place of its name. */
  private showGiftTime(): void {
    if (this.openarr.includes(SideFunction.oneGift)) this.base.getBtn(SideFunction.oneGift).hint = oneGift.timeLeft;
  }
}
