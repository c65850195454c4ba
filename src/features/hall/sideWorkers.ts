import { hostPage, openRecharge, StatisManager } from '../../common';
import { factories, GraphWorker } from '../../framework';
import { onReply } from '../../model';
import { AppConfig } from '../../tables';
import { fightEnds } from './fightEnds';
import type { HallLeft, HallRight } from './hallFrame';

/** Holds an offer of dice packs back until the player has seen the new dice. */
export class DicePackGraphWorker extends GraphWorker<HallLeft> {
  private getgift = false;

  constructor(anchor: HallLeft) {
    super('HallLeftGraphWorker', anchor);
    onReply(this, 'SHOP_PUSH_DICE_PACK', () => {
      this.getgift = true;
    });
    this.on('.check.get.new.dice', () => this.showDiceGift());
    onReply(this, 'RECHARGE_STATIS', ({ monthcard, totalrecharge }) => {
      if (monthcard === 1) StatisManager.reportMilestone('firstDayMonth');
      if (totalrecharge === 1) StatisManager.reportMilestone('firstDayRecharge');
    });
  }

  private showDiceGift(): void {
    if (!this.getgift || !openRecharge()) return;
    this.getgift = false;
    factories.get('DiceGrowGiftFactory').startFactory();
  }
}

/** After a battle, shows the host's customer service again and tells the hall that the player is back. */
export class FightEndGraphWorker extends GraphWorker<HallRight> {
  constructor(anchor: HallRight) {
    super('HallRightGraphWorker', anchor);
    for (const end of fightEnds) this.on(end, () => this.fightEnd());
  }

  private fightEnd(): void {
    if (AppConfig.device.miniGame) hostPage.kfShow?.();
    factories.get('SceneFactory').dispatchAction('return.Scene');
  }
}
