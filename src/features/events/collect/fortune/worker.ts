/*
 * Runs the stick-drawing window. Each info reply is turned into a sign state and drawn, after
 * which a tap on the sign button goes through `press`, which starts the swing, asks for an unlock
 * or shows the result. The end of the swing sends the draw, its acceptance reveals the stick, and
 * `ask` then follows. `luck` holds the last info and the panel's `sign.state` the current step;
 * most handlers read both, so the two have to be changed together.
 */
import {
  AdvertisementManager,
  addMsg,
  currencyEnough,
  type Item,
  onAccepted,
  RechargeManager,
  RechargeType,
} from '../../../../common';
import { ActivityGraphWorker } from '../../../../common/eventWindow';
import { blockSlowDoubleTap } from '../../../../framework';
import { AdvertisementCollection, isAwaited, send } from '../../../../model';
import { LuckyPackState, RewardState, StickGift, StickPayment, sticksADay } from '../../../../protocol';
import { DataBase, t } from '../../../../tables';
import type { GoodLuckSignPanel } from './panel';
import type { Pack } from './shopTab';
import { type Luck, needsUnlock, SignState, signAdvert } from './signTab';

export class GoodLuckSignGraphWorker extends ActivityGraphWorker<GoodLuckSignPanel, 'LUCKSIGN_INFO'> {
  private luck: Luck | undefined;
  private shopPage = 0;

  constructor(panel: GoodLuckSignPanel) {
    super('GoodLuckSignGraphWorker', panel, 'LUCKSIGN_INFO');
    const { sign, shop, tabs } = panel;
    const showTips = this.trackRedDots([tabs.getBtn(0)!, 'LUCKGIFT_TIP_ID'], [tabs.getBtn(1)!, 'LUCKSHOP_TIP_ID']);
    this.onInfo((luck) => {
      // The state must be worked out before `luck` is replaced, because `stateFor` compares the
      // new draw count with the old one.
      sign.state = this.stateFor(luck);
      this.luck = luck;
      this.showInfo();
      showTips();
    });
    onAccepted(
      this,
      'LUCKSIGN_SIGN',
      () => {
        sign.state = SignState.show;
        // The reveal hides the tab bar, and the player may have gone to the shop during the swing.
        tabs.selectIndex = 0;
        this.ask();
      },
      { onRefused: () => this.isUsedUp || this.showInfo(SignState.init) },
    );
    onAccepted(this, 'LUCKSIGN_AD', () => this.isUsedUp || this.play());
    this.onClaim('LUCKSIGN_GIFT_REWARD', { showsFirst: true });
    this.askAfterPurchase();
    sign.luckbtn.on('tap', () => this.luck && this.press(this.luck));
    sign.on('.unlock', () => this.unlock());
    sign.on('.complete', () => send('LUCKSIGN_SIGN', {}));
    sign.confirmBtn.on('tap', () => {
      if (this.luck?.rewardtype === RewardState.claimed) addMsg(t('已领取'));
      else send('LUCKSIGN_GIFT_REWARD', { type: StickGift.sign });
    });
    shop.costBtn.on('tap', () => {
      // Flips between pages 0 and 1.
      this.shopPage = 1 - this.shopPage;
      this.showInfo();
    });
    panel.on('.lucksign.shop.buy', ({ shopid, type }: Pack) => {
      const row = DataBase.getElementById('shop', shopid);
      if (type === LuckyPackState.locked) addMsg(t('请先购买基础礼包'));
      else if (type === LuckyPackState.onSale && row) RechargeManager.startRecharge(row.num, RechargeType.luckyPack, row.id);
    });
    panel.on('.lucksign.gift.get.reward', ({ state }: Item) => {
      if (state !== RewardState.claimed) send('LUCKSIGN_GIFT_REWARD', { type: StickGift.free });
    });
  }

  /** A new day starts over. A draw whose answer was lost with the connection has counted, so its result is shown. */
  private stateFor({ singnum }: Luck): SignState {
    const { state, isSwinging } = this.base.sign;
    // During a swing or while a draw awaits its answer, an info reply must not disturb the step on
    // screen.
    if (isSwinging || isAwaited('LUCKSIGN_SIGN')) return state;
    if (singnum === 0) return SignState.init;
    // With 1 stored and 2 arriving, the result is shown. On the first info nothing is stored, so a
    // nonzero count also leads to the result.
    if (state !== SignState.show && singnum !== this.luck?.singnum) return SignState.result;
    // `press` does nothing in the play state, so without this step back to init a swing that was
    // cut short would leave the button dead.
    return state === SignState.play ? SignState.init : state;
  }

  private get isUsedUp(): boolean {
    return this.luck?.singnum === sticksADay;
  }

  /**
   * Called without an argument it only redraws. The state is stored even when no info has come
   * yet.
   */
  private showInfo(state = this.base.sign.state): void {
    this.base.sign.state = state;
    if (this.luck) this.base.setInfo(this.luck, this.shopPage);
  }

  private play(): void {
    this.base.sign.state = SignState.play;
    this.base.sign.signPlay();
  }

  private press(luck: Luck): void {
    const { state } = this.base.sign;
    if (state === SignState.show) this.showInfo(SignState.result);
    else if (state === SignState.result) {
      // An unclaimed reward holds the player on the result. After exactly one draw the sign
      // returns to init for another; with any other count the tap has no effect.
      if (luck.rewardtype === RewardState.ready) addMsg(t('还有奖励没有领取'));
      else if (luck.singnum === 1) {
        this.showInfo(SignState.init);
        blockSlowDoubleTap();
      }
    } else if (state === SignState.init) {
      if (this.isUsedUp) addMsg(t('已开启'));
      else if (needsUnlock(luck)) this.unlock();
      else this.play();
    }
  }

  private unlock(): void {
    const pay = (type: number) => send('LUCKSIGN_AD', { id: 1, type });
    // An available advert comes first and pays once it is confirmed. Otherwise diamonds are
    // needed, and a missing price counts as 0.
    if (AdvertisementCollection.getAdOpen(signAdvert)) AdvertisementManager.confirmAd(signAdvert, () => pay(StickPayment.advert));
    else if (currencyEnough('diamond', this.luck?.luckshop?.expendDiamond ?? 0, this.goShop)) pay(StickPayment.diamonds);
  }
}
