import { dispatchTo, factories } from '../framework';
import { userInfo } from '../model';
import { AppConfig, ConstCollection, t } from '../tables';
import { Alert } from './windows/alerts';
import { addMsg } from './windows/messages';
import { showAlert } from './windows/popUps';
import { CloseType } from './windows/windows';

/** Leads to the crown pass. */
export const GoToType_TOKEN = 1000;

const unionPage = 3;
const friendsPage = 5;
const fightPage = 2;

const start = (name: Parameters<typeof factories.get>[0], ...args: unknown[]) => factories.get(name).startFactory(...args);
const tellHall = dispatchTo('HallFactory');
const selectPage = (page: number) => tellHall('.scene.function.select', [page, true]);

/** What a task or an event means by the number of the feature it leads to. Other numbers are pages of the hall. */
const jumps: Record<number, (value: number) => void> = {
  0: (shopType) => tellHall('.go.to.shop', shopType),
  101: () => start('MatchFactory', 0),
  102: () => start('TaskFactory'),
  103: () => start('MatchFactory', 1),
  104: () => (userInfo.keynum >= userInfo.keyneednum ? selectPage(fightPage) : start('MatchFactory', 1)),
  [GoToType_TOKEN]: (value) => start('CrownBoxFactory', value),
};

/** False, with a word to the player, while the feature is still closed to them. */
export function checkCanGoto(code: number): boolean {
  if (code < 0) return false;
  const { level, unionid, unionlocklv, friendunlocklv } = userInfo;
  const needed = code === unionPage && !unionid ? unionlocklv : code === friendsPage ? friendunlocklv : 0;
  if (level >= needed) return true;
  addMsg(t('等级达到x级开启', [needed]));
  return false;
}

export function gotoFunction(code: number, value = 0): boolean {
  if (!checkCanGoto(code)) return false;
  const jump = jumps[code];
  if (jump) jump(value);
  else selectPage(code);
  return true;
}

/** Sections of the shop, by the numbers that lead the hall to them. */
export const ShopSection = { daily: 2, royalChests: 4, diamonds: 5, gold: 6, gifts: 15, fragments: 18 } as const;

export const gotoRecharge = (shopType: number = ShopSection.diamonds): void => tellHall('.go.to.shop', shopType);

/** Whether this player can buy with real money on this device. */
export function openRecharge(): boolean {
  const { device, IosRecharge } = AppConfig;
  if (device.miniGame && device.ios && !IosRecharge) return false;
  return userInfo.recharge === 0;
}

const shortages = {
  gold: { offer: '金币不足前往充值', refusal: '金币不足', shop: ShopSection.gold },
  diamond: { offer: '钻石不足前往充值', refusal: '钻石不足', shop: ShopSection.diamonds },
};

/** Whether the player can pay; if not they are told, and led to the shop where there is one. */
export function currencyEnough(currency: 'gold' | 'diamond' | 0 | 1, amount: number, handler?: () => void): boolean {
  const name = currency === 0 ? 'gold' : currency === 1 ? 'diamond' : currency;
  if (userInfo[name] >= amount) return true;
  const { offer, refusal, shop } = shortages[name];
  if (openRecharge()) {
    const confirm = handler ?? (() => gotoRecharge(shop));
    showAlert(t(offer), { flag: Alert.CONFIRM_CANCEL, closeType: CloseType.button, confirm, single: false });
  } else {
    addMsg(t(refusal));
  }
  return false;
}

interface WatchEntry {
  url: string;
  roomid: number;
  wssid: number;
  status: number;
}

/** Goes to watch somebody else's battle, unless it is over. */
export function enterWatching({ url, roomid, wssid, status }: WatchEntry): void {
  Object.assign(ConstCollection, { fight_socket_url: url, fight_table_show_id: roomid, fight_wss_id: wssid });
  if (status !== 1) start('WatchRoyaleFightFactory');
}
