import { clock } from '../../engine';
import { jsonp, startBusy, stopBusy, withQuery } from '../../framework/data';
import { userInfo } from '../../model';
import { RechargeType } from '../../protocol';
import { AppConfig, type ShopVo, t } from '../../tables';
import { addMsg } from '../windows/messages';
import { hostPage } from './hostPage';
import { MusicPlayer } from './musicPlayer';
import { DynamicLoadJs } from './pageScripts';

export { RechargeType };

const { pack, growthPack, growthPlan, luckyPack } = RechargeType;
const gifts = [pack, growthPack, growthPlan, luckyPack];
/** The channel that stands in for those without an address of their own. */
const fallbackChannel = 'qoran';
const fallbackAddress = 'order';

/** Whether this player can buy with real money on this device. */
export function openRecharge(): boolean {
  const { device, IosRecharge } = AppConfig;
  if (device.miniGame && device.ios && !IosRecharge) return false;
  return userInfo.recharge === 0;
}

const request = 'recharge';
/** Milliseconds after an order in which a tap on a price means the same order: the payment window has not opened yet. */
const orderPause = 500;
let nextOrderAt = 0;

export const RechargeManager = {
  /** Ignores taps for a moment: an order has gone a step further, and the player cannot see the next step yet. */
  pauseOrders(): void {
    nextOrderAt = clock.now() + orderPause;
  },

  /**
   * Begins a purchase; `packId` is the pack's row in the shop table. The outcome is not returned: the host takes the payment, and
   * RECHARGE_PUSH announces what was bought.
   */
  startRecharge(amount: number, type: RechargeType, packId = 0): void {
    // A screen that has not been told its price yet must not order.
    if (!(amount > 0) || clock.now() < nextOrderAt) return;
    if (!openRecharge()) {
      addMsg(t('暂未开放'));
      return;
    }
    RechargeManager.pauseOrders();
    if (gifts.includes(type)) MusicPlayer.playSound('rechargegift');
    const { TOKEN, USERNAME, CHANNEL, SERVERID, OLD_SERVERID, isApp, device } = AppConfig;
    const order = {
      token: TOKEN,
      amount,
      username: USERNAME,
      channel: CHANNEL,
      rechargetype: type,
      libaoid: packId,
      pt: device.android ? 1 : device.ios ? 2 : 0,
      serverid: SERVERID,
      old_sid: OLD_SERVERID,
    };
    const ask = (address: string) => jsonp.send(request, withQuery(address, { ...order, callback: 'callbackJsonp' }));
    if (isApp) {
      const address = hostPage.rechargeDic?.[CHANNEL];
      if (address) ask(address);
      else console.info(`该渠道未定义订单接口${CHANNEL}`);
    } else if (device.miniGame) {
      hostPage.sendpay?.(order);
    } else {
      const channel = hostPage.indentPort?.[CHANNEL] ? CHANNEL : fallbackChannel;
      const address = hostPage.indentPort?.[channel] ?? fallbackAddress;
      const withPause = (proceed: () => void) => () => {
        RechargeManager.pauseOrders();
        proceed();
      };
      // The payment's script may load for longer than the spinner turns.
      nextOrderAt = Number.POSITIVE_INFINITY;
      startBusy(request, 10);
      const [done, failed] = [withPause(() => ask(address)), withPause(() => stopBusy(request))];
      DynamicLoadJs.loadJS(channel, { needsSupport: true, done, failed });
    }
  },
};

/** The discount, which languages write either as the `tenths` of the price that are left, or as the percentage saved. */
export const discountFigure = (priceRatio: number, tenths: string): string | number =>
  AppConfig.LANG_PACK_VO?.sales ? Math.round((1 - priceRatio) * 100) : tenths;

export function discountText({ displaynum, price }: ShopVo): string {
  const priceRatio = Number(displaynum) / Number(price);
  return t('x折', [discountFigure(priceRatio, (priceRatio * 10).toFixed(1))]);
}
