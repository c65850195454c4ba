/*
 * Checks where startRecharge sends an order from a browser, a phone and a mini-game, and which
 * taps it ignores. Addresses are recorded by replacing platform.addScript, and orders to a
 * mini-game host by a mocked sendpay. The time until which orders are ignored lives in the
 * recharge module and outlasts a test, so the clock has to move on before each new order.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { clock } from '../../engine';
import { platform } from '../../framework/data';
import { AppConfig } from '../../tables';
import { hostPage } from './hostPage';
import { RechargeManager, RechargeType } from './recharge';

const asked: string[] = [];
const sendpay = vi.fn();

beforeEach(() => {
  asked.length = 0;
  sendpay.mockClear();
  platform.addScript = (url) => {
    asked.push(url);
    return {};
  };
  Object.assign(AppConfig, {
    TOKEN: 'a&b',
    USERNAME: 'ann',
    CHANNEL: 'shore',
    SERVERID: 3,
    OLD_SERVERID: 4,
    isApp: false,
    device: {},
  });
  Object.assign(hostPage, { sendpay, indentPort: undefined, rechargeDic: undefined, jsDic: undefined });
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const tapPack = () => RechargeManager.startRecharge(30, RechargeType.pack, 42);
/**
 * The 600 ms outlast the pause of 500 ms after an order, so this counts as a new order, while
 * tapPack alone repeats the last one.
 */
const pack = () => {
  clock.advance(600);
  tapPack();
};
const order = 'token=a%26b&amount=30&username=ann&channel=shore&rechargetype=1&libaoid=42';

it('orders in a browser at the channel’s address, or else at the usual one', () => {
  pack();
  hostPage.indentPort = { qoran: 'https://usual/order' };
  pack();
  hostPage.indentPort = { ...hostPage.indentPort, shore: 'https://shore/order' };
  pack();
  // No script is named in jsDic here, so loadJS proceeds at once and the requests are recorded
  // without any waiting.
  const rest = `${order}&pt=0&serverid=3&old_sid=4&callback=callbackJsonp`;
  expect(asked).toEqual(['order', 'https://usual/order', 'https://shore/order'].map((address) => `${address}?${rest}`));
});

it('orders on a phone only where its channel sells, and leaves mini-games to their host', () => {
  Object.assign(AppConfig, { isApp: true, device: { app: true, android: true } });
  pack();
  expect(asked).toEqual([]);
  hostPage.rechargeDic = { shore: 'https://phone/order' };
  pack();
  expect(asked).toEqual([expect.stringContaining(`https://phone/order?${order}&pt=1`)]);

  Object.assign(AppConfig, { isApp: false, device: { miniGame: true, ios: true }, IosRecharge: false });
  pack();
  // On iOS the order is refused before it reaches the host for as long as IosRecharge is false.
  expect(sendpay).not.toHaveBeenCalled();
  AppConfig.IosRecharge = true;
  pack();
  // The one request is still that of the phone: the mini-game's order goes to sendpay alone.
  expect(asked.length).toBe(1);
  expect(sendpay).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ amount: 30, rechargetype: 1, libaoid: 42, pt: 2 }));
});

it('orders once for two quick taps, however long the payment script takes to load', async () => {
  Object.assign(AppConfig, { device: { miniGame: true } });
  pack();
  tapPack();
  expect(sendpay).toHaveBeenCalledOnce();

  Object.assign(AppConfig, { device: {} });
  const scripts: HTMLScriptElement[] = [];
  vi.stubGlobal('document', { createElement: () => ({ remove() {} }), head: { append: (one: never) => scripts.push(one) } });
  hostPage.jsDic = { qoran: 'pay.js' };
  // The first wait lets the loader append its script, which is then ended by hand; the second lets
  // the loader react, by ordering or by appending the next script.
  const finish = async (how: 'onload' | 'onerror') => {
    await new Promise(setImmediate);
    (scripts.pop()![how] as () => void)();
    await new Promise(setImmediate);
  };
  pack();
  // Even a minute does not let the second order through, since orders stay blocked until the
  // script has loaded or failed.
  clock.advance(60_000);
  pack();
  // Two scripts load here, the support library and then pay.js. The library stays loaded, so the
  // later orders append only pay.js.
  for (const end of ['onload', 'onload'] as const) await finish(end);
  expect(asked.length).toBe(1);
  // A script that cannot be loaded ends the order, and the next order tries again.
  pack();
  // Three errors use up the tries for pay.js. The failure replaces the endless block with the
  // usual pause, which the next pack() outlasts.
  for (const end of ['onerror', 'onerror', 'onerror'] as const) await finish(end);
  pack();
  await finish('onload');
  expect([asked.length, scripts.length]).toEqual([2, 0]);
});
