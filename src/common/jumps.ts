import { app, dispatchTo, factories } from '../framework';
import { runState, userInfo } from '../model';
import { Destination, FightTypeEnum, MoneyType } from '../protocol';
import { t } from '../tables';
import { openRecharge } from './platform/recharge';
import { Alert } from './windows/alerts';
import { addMsg } from './windows/messages';
import { showAlert } from './windows/popUps';
import { CloseType } from './windows/windows';

const start = (name: Parameters<typeof factories.get>[0], ...args: unknown[]) => factories.get(name).startFactory(...args);
const tellHall = dispatchTo('HallFactory');
const selectPage = (page: number) => tellHall('.scene.function.select', [page, true]);

/** What these `Destination` codes open; all others are pages of the hall. */
const jumps: Record<number, (value: number) => void> = {
  [Destination.shop]: (shopType) => tellHall('.go.to.shop', shopType),
  [Destination.ranked]: () => start('MatchFactory', FightTypeEnum.PVP_FIGHT),
  [Destination.tasks]: () => start('TaskFactory'),
  [Destination.coop]: () => start('MatchFactory', FightTypeEnum.PVE_FIGHT),
  [Destination.coopChest]: () =>
    userInfo.keynum >= userInfo.keyneednum ? selectPage(Destination.fight) : start('MatchFactory', FightTypeEnum.PVE_FIGHT),
  [Destination.crownPass]: (value) => start('CrownBoxFactory', value),
};

/** False, with a floating message, while the player's level is too low for the feature. */
export function checkCanGoto(code: number): boolean {
  if (code < 0) return false;
  const { level, unionid, unionlocklv, friendunlocklv } = userInfo;
  const needed = code === Destination.union && !unionid ? unionlocklv : code === Destination.friends ? friendunlocklv : 0;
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

/** The sections of the shop by the numbers that jumps, tables and bubbles use. */
export enum ShopEnum {
  CROWN_GIFT = 0,
  FIRST_RECHARGE = 1,
  SALES_GIFT = 2,
  DAILY_SHOP = 3,
  ROYAL_CHEST = 4,
  RECHARGE_DIAMOND = 5,
  GOLD_SHOP = 6,
  MONTH_CARD = 7,
  FREE_CHEST = 8,
  HOT_BUY = 9,
  LUCKY_BRAND = 10,
  GROW_SHOP = 11,
  CARNIVAL_SHOP = 12,
  CHRISTMAS_SHOP = 13,
  DOUBLE_ELEVEN_SHOP = 14,
  ACTIVE_GIFT_SHOP = 15,
  HIGH_MALL_SHOP = 16,
  EXCHANGE_MALL_SHOP = 17,
  FRAGMENT_GIFT_SHOP = 18,
  LINEUP_GIFT_SHOP = 19,
  PRIVILEGE_GIFT_SHOP = 20,
  DICE_HELP_GIFT_SHOP = 21,
  AWAKE_SMELTING = 22,
}

export const gotoRecharge = (shopType: number = ShopEnum.RECHARGE_DIAMOND): void => tellHall('.go.to.shop', shopType);

const shortages = {
  gold: { offer: '金币不足前往充值', refusal: '金币不足', shop: ShopEnum.GOLD_SHOP },
  diamond: { offer: '钻石不足前往充值', refusal: '钻石不足', shop: ShopEnum.RECHARGE_DIAMOND },
};

/** Whether the player can pay. If not, an alert offers the shop, or a message says so where nothing can be bought. */
export function currencyEnough(currency: 'gold' | 'diamond' | 0 | 1, amount: number, handler?: () => void): boolean {
  const name = currency === MoneyType.gold ? 'gold' : currency === MoneyType.diamond ? 'diamond' : currency;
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

/** Goes to watch somebody else's battle, unless it is a co-op one. */
export function enterWatching({ url, roomid, wssid, status }: WatchEntry): void {
  Object.assign(runState, { fight_socket_url: url, fight_table_show_id: roomid, fight_wss_id: wssid });
  if (status !== FightTypeEnum.PVE_FIGHT) start('WatchRoyaleFightFactory');
}

const keptModules = [
  'StartFactory',
  'SDKFactory',
  'TutorFactory',
  'SceneFactory',
  'HallFactory',
  'LoginNotifyFactory',
  'AnnounceFactory',
  'InviteFightFactory',
  'FacLoadingFactory',
];

/** Closes everything but the hall and its services, for a battle that the player was called to: a friend's or a royale. */
export function closeAllButHall(): void {
  const match = factories.get('MatchFactory');
  if (match.isStart) match.dispatchAction('.close.match.game');
  factories.disposeAllFactory(keptModules);
  // This has also closed the mode that covered the list of modes.
  factories.get('SceneFactory').dispatchAction('.back.to.active');
  app.toppopUpManager.removeAll();
  app.popUpManager.removeAll();
}
