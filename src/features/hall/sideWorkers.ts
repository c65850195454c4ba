import { hostPage, openRecharge, StatisManager } from '../../common';
import { type FightEndAction, factories, GraphWorker } from '../../framework';
import { onReply, runState } from '../../model';
import { AppConfig } from '../../tables';
import { fightEnds } from './fightEnds';
import type { HallLeft, HallRight } from './hallFrame';

/** An offer of dice packs waits until the player has got something new. */
export class DicePackGraphWorker extends GraphWorker<HallLeft> {
  private getgift = false;

  constructor(anchor: HallLeft) {
    super('HallLeftGraphWorker', anchor);
    onReply(this, 'SHOP_PUSH_DICE_PACK', () => {
      this.getgift = true;
    });
    this.on('.check.get.new.dice', () => this.showDiceGift());
    onReply(this, 'RECHARGE_STATIS', ({ monthcard, totalrecharge }) => {
      if (monthcard === 1) StatisManager.reach('firstDayMonth');
      if (totalrecharge === 1) StatisManager.reach('firstDayRecharge');
    });
  }

  private showDiceGift(): void {
    if (!this.getgift || runState.lock_new_dice || !openRecharge()) return;
    this.getgift = false;
    factories.get('DiceGrowGiftFactory').startFactory();
  }
}

/** Tells everybody that a battle is over. */
export class FightEndGraphWorker extends GraphWorker<HallRight> {
  constructor(anchor: HallRight) {
    super('HallRightGraphWorker', anchor);
    for (const end of fightEnds) this.on(end, () => this.fightEnd(end));
  }

  private fightEnd(end: FightEndAction): void {
    if (AppConfig.device.miniGame) hostPage.kfShow?.();
    factories.get('SceneFactory').dispatchAction('return.Scene');
    factories.dispatchAllFactory('fight.end', end);
  }
}
