/*
 * Turns the events of the shop's sections into dialogs, requests and payments. Handlers are found
 * by event name and receive the goods, pack or number that the section showed. For the daily, high
 * mall and exchange goods, `offerGoods` picks a dialog, and once the player agrees `buyAsShown`
 * compares the goods with the shelf before the seller's `buy` runs. Packs for real money go to
 * `RechargeManager` instead, and other events just start a module. The handlers change neither
 * goods nor balances themselves; they ask for it.
 */
import {
  AdvertisementManager,
  Alert,
  addMsg,
  CloseType,
  chestOf,
  confirmDiamonds,
  currencyEnough,
  DotEnum,
  InfoMode,
  MusicPlayer,
  RechargeManager,
  RechargeType,
  showAlert,
  showArticleTip,
  showDiceChest,
  showDiceInfo,
  showHelpAlert,
} from '../../common';
import { blockSlowDoubleTap, factories, type ModuleName } from '../../framework';
import { crownState, diceList, send } from '../../model';
import { Currency, GoodsType, type Message, RefreshPayment } from '../../protocol';
import { type ArticleEntity, DataBase, t } from '../../tables';
import { ChestTreasurePanel, DiceListPanel, FreeChestTreasurePanel, GoodsPanel, OpenChestBoxPanel } from './dialogs';
import {
  type Exchange,
  exchangeMall,
  type FreeChest,
  type Goods,
  type Pack,
  type RoyalChest,
  SaleState,
  shopInfo,
} from './model';
import { Recruit } from './offers';
import type { Gift } from './privileges';
import { ShopEnum, shopName } from './shopTypes';

/**
 * Whatever isn't gold is checked against the diamonds. The exchange has currencies of its own and
 * compares `held` with the price instead.
 */
const canPay = ({ currency, price }: Pick<Goods, 'currency' | 'price'>) =>
  currencyEnough(currency === Currency.gold ? 'gold' : 'diamond', price);

/**
 * Only dice are explained by default; a tap on other items does nothing.
 */
const explainDie = (item: ArticleEntity) => item.article?.isdice && showArticleTip(item);

/** Buys the goods as they were shown. If the goods or the price have changed meanwhile, offers the new ones instead. */
function buyAsShown<Kind extends Goods>(shown: Kind, shelf: readonly Kind[], buy: () => void, offer: (now: Kind) => void): void {
  // The shelf may have been refilled while the dialog was open, so the goods are looked up again
  // by id. The same id can then stand for another item, count or price.
  const now = shelf.find(({ id }) => id === shown.id);
  // For example, 10 pieces shown at 500 and still 10 at 500 are bought. If it is now 20 pieces or
  // a price of 600, the new goods are offered and nothing is bought yet.
  if (now?.item.id === shown.item.id && now.item.num === shown.item.num && now.price === shown.price) buy();
  else if (now) offer(now);
  else addMsg(t('商品已售出'));
}

/** What differs between the places that sell goods. */
interface Seller {
  section: ShopEnum;
  /** What is on sale there at the moment. */
  shelf: () => readonly Goods[];
  buy: (goods: Goods) => void;
  /** Goods of price 0 need no buy dialog. */
  givesAway?: boolean;
  /** The sign before the count in the buy dialog. */
  timesSign?: string;
  explain?: (item: ArticleEntity) => void;
}

/** Opens the buy dialog that suits the goods. */
function offerGoods(goods: Goods, seller: Seller): void {
  const { section, shelf, givesAway, timesSign = 'X', explain = explainDie } = seller;
  // The new goods go through the whole process again, so a purchase needs a confirmation of
  // exactly what is on the shelf.
  const offer = (now: Goods) => offerGoods(now, seller);
  // `shelf()` is called on confirmation, not when the dialog opens; an array taken earlier could
  // be out of date.
  const buy = () => buyAsShown(goods, shelf(), () => seller.buy(goods), offer);
  MusicPlayer.playSound('click');
  const { item, price, state } = goods;
  // Goods already sold make the click sound but open nothing.
  if (state !== SaleState.onSale) return;
  const isFree = givesAway && price === 0;
  // A chest gets its own dialog only if `chestOf` knows it; otherwise it is treated like ordinary
  // goods.
  if (item.article?.isdicechest && chestOf(item.id)) {
    // A free chest still shows its contents first, while other free goods are taken at once by the
    // next branch.
    if (isFree) showDiceChest(item.id, { label: t('打开'), confirm: buy });
    else new ChestTreasurePanel(goods, buy).openAlert();
  } else if (isFree) buy();
  else new GoodsPanel(goods, { title: shopName(section), timesSign, buy, explain }).openAlert();
}

const confirm = (text: string, act: () => void) =>
  showAlert(text, { flag: Alert.CONFIRM_CANCEL, closeType: CloseType.button, confirm: act });

/** Asks before diamonds are spent on new goods. */
function refreshForDiamonds(price: number, act: () => void): void {
  // Without enough diamonds the question isn't asked at all.
  if (currencyEnough('diamond', price)) confirm(t('花费钻石刷新商店', [price]), act);
}

/** A refresh may cost a coin without a question, so the button is covered against a hasty second tap. */
function renewGoods(command: 'SHOP_REFRESH' | 'SHOP_REFRESH_LIMIT' | 'SHOP_REFRESH_HIGT', type: RefreshPayment): void {
  blockSlowDoubleTap();
  send(command, { type }, true);
}

function buyPack(id: number, type = RechargeType.pack): void {
  const row = DataBase.getElementById('shop', id);
  // `row.num` is passed as the amount and the id names the pack. An id without a row starts no
  // payment.
  if (row) RechargeManager.startRecharge(row.num, type, row.id);
}

const start = (name: ModuleName, ...args: unknown[]) => factories.get(name).startFactory(...args);

/** The privilege cards by their numbers, which begin at 1, with the funnel point of each. */
const cardModules: [ModuleName, dot?: number][] = [
  ['WeekCardFactory'],
  ['MonthlyCardFactory', DotEnum.SHOP_MONTH],
  ['BigMonthlyCardFactory', DotEnum.SHOP_MONTH_BIG],
  ['RankLevelRewardFactory', DotEnum.SHOP_RANK],
  ['LeagueBuyFactory', DotEnum.SHOP_LEAGUE],
];

const recruitHelp = [
  '1.该礼包可招募黑洞',
  '2.招募黑洞几率较高',
  '3.招募分1次和10次',
  '4.概率公示',
  '5.概率up骰子概率：0.012',
  '6.非概率up传说骰子概率：0.188',
  '7.传说骰子兑换币概率：0.8',
];

function recruit(choice: Recruit.once | Recruit.tenTimes, price: number): void {
  const text = t(choice === Recruit.once ? '是否花费x钻招募1次' : '是否花费x钻招募10次', [price]);
  // The balance is checked after the confirmation, directly before sending, because it may have
  // changed while the question was open.
  confirmDiamonds(text, () => currencyEnough('diamond', price) && send('UP_SHOP_DRAW', { type: choice }));
}

function takeFreeChest({ treasureid: id, isInstant, adid, finished, cd, isEarned }: FreeChest): void {
  // Instant chests and those behind an advert are claimed by different commands.
  const claim = () => send(isInstant ? 'FREE_CHEST_OPEN' : 'FREE_CHEST_ADVERSE', { id });
  // The order of the checks matters. A chest with no turns left says so even while it cools down,
  // and one with `cd` above 0 can't be claimed even if earned. The advert comes last, and `claim`
  // is handed to it.
  if (finished) addMsg(t('今日次数已用完'));
  else if (cd > 0) addMsg(t('宝箱冷却中'));
  else if (isEarned) claim();
  else if (adid) AdvertisementManager.confirmAd(adid, claim);
}

export type ExchangeCommand = 'SHOP_POINTS_GET_REWARD' | 'SHOP_LEGEND_GET_REWARD';

/** The event handlers of an exchange that sells with this command. */
export const exchangeHandlers = (command: ExchangeCommand, shop: Exchange) => ({
  '.show.currency'({ currency }: Goods) {
    MusicPlayer.playSound('click');
    const item = DataBase.getElementById('article', currency);
    // Only exchange coins are explained; other currencies get no more than the click sound.
    if (item?.ischangecoin) showAlert(item.description, { title: item.name, flag: Alert.SINGLE_CONFIRM });
  },
  '.shop.buy.exchange.mall.goods'(goods: Goods) {
    const buy = ({ id, held, price, currency }: Goods) => {
      // Holding exactly the price is enough: 30 coins buy goods for 30, while 29 bring the message
      // with the coin's name.
      if (held >= price) send(command, { id });
      else addMsg(t('兑换币不足', [DataBase.getElementById('article', currency)?.name ?? '']));
    };
    offerGoods(goods, { section: ShopEnum.EXCHANGE_MALL_SHOP, shelf: () => shop.goods, timesSign: '×', buy });
  },
});

/** The handlers of the sections' events, by event name. */
export const sectionHandlers = {
  '.shop.recharge'({ rmb }: Message<'DiamondInfo'>) {
    RechargeManager.startRecharge(rmb, RechargeType.diamonds);
    DotEnum.addDot(DotEnum.SHOP_DIAMOND);
  },
  '.shop.buy.gold'(goods: Goods) {
    MusicPlayer.playSound('click');
    DotEnum.addDot(DotEnum.SHOP_GOLD);
    // Gold is bought after a plain question, without a goods dialog or a comparison with the
    // shelf.
    confirm(t('是否购买该商品'), () => canPay(goods) && send('SHOP_BUY', { id: goods.id, type: GoodsType.shop }));
  },
  '.shop.buy.everyday.goods'(goods: Goods) {
    DotEnum.addDot(DotEnum.SHOP_DAILY);
    const buy = (one: Goods) => canPay(one) && send('SHOP_BUY', { id: one.id, type: GoodsType.daily }, true);
    offerGoods(goods, { section: ShopEnum.DAILY_SHOP, shelf: () => shopInfo.everydayList, buy, givesAway: true });
  },
  '.shop.bug.high.mall.goods'(goods: Goods) {
    const buy = (one: Goods) => {
      if (!canPay(one)) return;
      send('SHOP_LEGEND_BUY', { id: one.id }, true);
      MusicPlayer.playSound('click');
    };
    const shelf = () => shopInfo.highMallList;
    // Passing `showArticleTip` itself explains every item here, where the default explains only
    // dice.
    offerGoods(goods, { section: ShopEnum.HIGH_MALL_SHOP, shelf, buy, givesAway: true, explain: showArticleTip });
  },
  '.shop.chest.box'(chest: RoyalChest) {
    const { id, key } = chest;
    MusicPlayer.playSound('click');
    DotEnum.addDot(DotEnum.SHOP_CHEST);
    // A count below 1 sends nothing.
    const open = (num: number) => num >= 1 && send('SHOP_BUY', { id, type: GoodsType.shop, num });
    const buy = () => {
      if (!canPay(chest)) return;
      send('SHOP_BUY', { id, type: GoodsType.shop });
      MusicPlayer.playSound('chestbuy');
    };
    // The handler serves as its own `offer`: a chest that has changed opens anew, and since `key`
    // is read again this may now be the key dialog.
    const buyThis = () => buyAsShown(chest, shopInfo.chestList, buy, sectionHandlers['.shop.chest.box']);
    // A single key is enough to get the opening dialog instead of the one with a price.
    (key.num >= 1 ? new OpenChestBoxPanel(chest, open) : new ChestTreasurePanel(chest, buyThis)).openAlert();
  },
  '.free.chest.watch'(chest: FreeChest) {
    DotEnum.addDot(DotEnum.SHOP_FREE_CHEST);
    // The pause runs on while the window is open.
    const take = () => takeFreeChest(shopInfo.freeList.find(({ treasureid }) => treasureid === chest.treasureid) ?? chest);
    new FreeChestTreasurePanel(chest, take).openAlert();
  },
  ...exchangeHandlers('SHOP_LEGEND_GET_REWARD', exchangeMall),
  '.shop.chest.points': () => start('PointsExchangeFactory'),
  '.shop.buy.dice'({ id }: Pack) {
    DotEnum.addDot(DotEnum.SHOP_HOT);
    const row = DataBase.getElementById('shop', id);
    if (row) new DiceListPanel(row, () => currencyEnough('diamond', row.num) && send('SHOP_LIMIT_BUY', { id })).openAlert();
  },

  '.daily.shop.refresh'(way: RefreshPayment) {
    const refresh = () => renewGoods('SHOP_REFRESH', way);
    // Diamonds call for a question; another way of paying refreshes at once.
    if (way === RefreshPayment.diamonds) refreshForDiamonds(shopInfo.advdiamond, refresh);
    else refresh();
  },
  '.shop.restrict.shop'(way: RefreshPayment) {
    const refresh = () => {
      renewGoods('SHOP_REFRESH_LIMIT', way);
      MusicPlayer.playSound('click');
    };
    if (way === RefreshPayment.diamonds) refreshForDiamonds(shopInfo.freshdiamond, refresh);
    else refresh();
  },
  '.shop.high.mall'(way: RefreshPayment) {
    const refresh = () => renewGoods('SHOP_REFRESH_HIGT', way);
    if (way === RefreshPayment.diamonds) confirm(t('兑换币不足,是否花费x砖石刷新商店', [shopInfo.legendrefprice]), refresh);
    else refresh();
  },

  '.shop.buy.gift'({ id }: Pack) {
    buyPack(id);
    DotEnum.addDot(DotEnum.SHOP_RESTRICT);
  },
  '.shop.grow.gift': ({ id }: Pack) => buyPack(id, RechargeType.growthPack),
  '.shop.buy.dice.grow.up': ({ id }: Pack) => buyPack(id),
  '.lineup.gift.click': ({ id, time }: Pack) => start('FormatGiftFactory', id, time),
  '.shop.buy.privilege.gift'({ id, Privilegestatus }: Gift) {
    // A paid privilege gift needs an active privilege; without one the player gets a hint instead
    // of a payment.
    if (Privilegestatus) buyPack(id);
    else addMsg(t('尚未激活任意特权，快去获得特权'));
  },
  '.shop.get.privilege.freegift': () => send('SHOP_PRIVILEGE_GETREWARD'),

  'card.type.shop'(card: number) {
    // Card numbers begin at 1 and the list at 0, so card 2 finds entry 1, the monthly card.
    const [name, dot] = cardModules[card - 1];
    start(name);
    // The week card has no funnel point, so none is recorded for it.
    if (dot) DotEnum.addDot(dot);
  },
  '.first.charge.shop'(index: number) {
    start('GiftBagFactory', index);
    DotEnum.addDot(DotEnum.SHOP_FIRST);
  },
  '.fragment.gift.click'(choice: Recruit) {
    // Without a running activity the prices and the die's id fall back to 0.
    const { diceid = 0, money1 = 0, money2 = 0 } = shopInfo.upactivityshop ?? {};
    const die = diceList.getDiceAlways(diceid);
    // Help and the die are told apart from the two ways to recruit, so `recruit` receives only
    // `once` or `tenTimes`, each with its own price.
    if (choice === Recruit.help) showHelpAlert(recruitHelp.map((key) => t(key)).join('<br/>'));
    else if (choice !== Recruit.die) recruit(choice, choice === Recruit.once ? money1 : money2);
    else if (die) showDiceInfo(die, InfoMode.viewOnly);
  },
  'awake.smelting.shop': () => start('SmeltingFactory'),
  '.lucky.card': () => start('LuckyCardFactory'),
  '.shop.crown': () => crownState.open === 0 && start('CrownBoxFactory'),
};
