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
const usualChannel = 'qoran';
const usualAddress = 'order';

/** Whether this player can buy with real money on this device. */
export function openRecharge(): boolean {
  const { device, IosRecharge } = AppConfig;
  if (device.miniGame && device.ios && !IosRecharge) return false;
  return userInfo.recharge === 0;
}

const request = 'recharge';
/** A tap on a price so soon after the last order means the same one: the payment's own window is not there yet. */
const settlingTime = 500;
let nextOrderAt = 0;

export const RechargeManager = {
  /** An order has gone a step further, and what follows is still to be seen. */
  settle(): void {
    nextOrderAt = clock.now() + settlingTime;
  },

  /**
   * Begins a purchase; a pack is named by its row of the shop table. Nobody hears how it goes on: the host takes the payment,
   * and what was bought is announced by RECHARGE_PUSH.
   */
  startRecharge(amount: number, type: RechargeType, packId = 0): void {
    // A screen that has not been told its price yet must not order.
    if (!(amount > 0) || clock.now() < nextOrderAt) return;
    if (!openRecharge()) {
      addMsg(t('暂未开放'));
      return;
    }
    RechargeManager.settle();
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
      const channel = hostPage.indentPort?.[CHANNEL] ? CHANNEL : usualChannel;
      const address = hostPage.indentPort?.[channel] ?? usualAddress;
      const then = (proceed: () => void) => () => {
        RechargeManager.settle();
        proceed();
      };
      // The payment's script may load for longer than the spinner turns.
      nextOrderAt = Number.POSITIVE_INFINITY;
      startBusy(request, 10);
      const [done, failed] = [then(() => ask(address)), then(() => stopBusy(request))];
      DynamicLoadJs.loadJS(channel, { needsSupport: true, done, failed });
    }
  },
};

/** How much cheaper: languages count either what is left of the price, in `tenths`, or what is saved of it. */
export const discountFigure = (part: number, tenths: string): string | number =>
  AppConfig.LANG_PACK_VO?.sales ? Math.round((1 - part) * 100) : tenths;

export function discountText({ displaynum, price }: ShopVo): string {
  const part = Number(displaynum) / Number(price);
  return t('x折', [discountFigure(part, (part * 10).toFixed(1))]);
}
