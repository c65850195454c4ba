import {
  AdvertisementCollection,
  bindReplies,
  by,
  ClientObject,
  copyFields,
  countDown,
  diceList,
  messageModel,
  type Timed,
  userInfo,
} from '../../model';
import { Currency, FreeChestType, hasField, type Message, MoneyType, type Reply } from '../../protocol';
import { AppConfig, ArticleEntity, DataBase } from '../../tables';

/** Discounts are given in tenths of the price. */
export const fullPrice = 10;

/** The state of goods and packs. In any other state they are drawn as on sale but cannot be bought. */
export const SaleState = { onSale: 0, sold: 1 } as const;

export type Pack = Message<'LimitGift'>;

/** Something on sale, as shelves and the windows to buy it show it. */
export interface Goods {
  /** The id by which the server knows it. */
  id: number;
  item: ArticleEntity;
  price: number;
  /** The item that it is paid with, and how many of it the player has. */
  currency: number;
  held: number;
  /** A `SaleState`. */
  state: number;
  /** In tenths of the full price. */
  discount?: number;
  /** In place of the item's own picture. */
  icon?: string;
}

const itemOf = (id: number, num: number) => new ArticleEntity().setArticleInfo({ id, num });

const paidIn = (money: number) =>
  money === MoneyType.gold
    ? { currency: Currency.gold, held: userInfo.gold }
    : { currency: Currency.diamond, held: userInfo.diamond };

/** A die that the player does not have yet. */
export const isNewDie = ({ item: { article } }: Goods): boolean => !!article?.isdice && !diceList.getDiceById(article.secondid);

/** A row of the shop table as goods that cost diamonds. */
function goodsOf(id: number, discount: number): Goods | undefined {
  const row = DataBase.getElementById('shop', id);
  return (
    row && {
      id,
      item: row.reward,
      price: Math.floor((row.num * discount) / fullPrice),
      discount,
      state: SaleState.onSale,
      ...paidIn(MoneyType.diamond),
    }
  );
}

/** A royal chest, and the keys that open it instead of diamonds. */
export interface RoyalChest extends Goods {
  key: ArticleEntity;
  /** Whether the discount belongs to an event. */
  isEvent: boolean;
}

/** A chest that is paid for by watching adverts. */
export interface FreeChest extends Message<'FreetreasureInfo'> {
  /** The slot of its adverts; only the first three chests have one. */
  adid: number | undefined;
  /** Whether one advert opens it; the others collect adverts first. */
  isInstant: boolean;
  /** Whether it is used up for today. */
  finished: boolean;
  /** Whether it has had all the adverts that it needs. */
  isEarned: boolean;
}

const { FREE_CHEST_1, FREE_CHEST_2, FREE_CHEST_3 } = AdvertisementCollection;
const freeSlots = [FREE_CHEST_1, FREE_CHEST_2, FREE_CHEST_3];

/** Fields that keep their values when a reply leaves them out. */
const lasting = [
  'showrankvipmoney',
  'showcardmoney',
  'activitygifttime',
  'monthcardbigreward',
  'legendrefprice',
  'legendrefarticle',
  'legendshopexemptref',
  'showrankfund',
  'rankfundmoney',
] as const;

const timeFields = [
  'cdtime',
  'advertisementtime',
  'shopbagcdtime',
  'limitcdtime',
  'lucklyBoxtime',
  'signactivitytime',
  'activitygifttime',
  'pointtime',
  'activityuptime',
] as const;

const emptySlot = -1;
const pairs = (ids: number[], states: number[]) =>
  ids.map((id, i) => ({ id, status: states[i] ?? 0 })).filter(({ id }) => id !== emptySlot);
const filled = <Entry extends { id: number }>(entries: Entry[]) => entries.filter(({ id }) => id !== 0);

/** Everything that the shop offers right now. */
export class ShopInfo extends messageModel('ShopMain') implements Timed {
  /** Packs for real money with what the player has bought of them. */
  shopbagArr: { id: number; status: number }[] = [];
  activegiftArr: { id: number; status: number }[] = [];
  /** Dice that come out of royal chests more often than usual. */
  rateupid: number[] = [];

  setInfo(reply: Reply<'SHOP_INFO'>): void {
    const before = Object.fromEntries(lasting.filter((name) => !hasField(reply, name)).map((name) => [name, this[name]]));
    Object.assign(copyFields(this, reply, true), before);
    this.shopbagArr = pairs(reply.shopbagids, reply.shopbagstatuss);
    this.activegiftArr = pairs(reply.activitygiftbagids, reply.activitygiftbagstatus);
    this.limitlist = filled(reply.limitlist);
    this.upgradepack = filled(reply.upgradepack);
    this.diceuplist = filled(reply.diceuplist);
    this.squadgiftlist = filled(reply.squadgiftlist);
    this.shopinfolist = filled(reply.shopinfolist);
    this.rateupid = reply.shopids.filter((id) => id > 0);
  }

  /** An event's discount wins; without one the last chest has the shop's own. */
  get chestList(): RoyalChest[] {
    return this.treasureshoplist.flatMap((id, i, all) => {
      const event = this.activityboxdiscount[i] ?? 0;
      const isEvent = event > 0 && event < fullPrice;
      const chest = goodsOf(id, isEvent ? event : i === all.length - 1 ? this.discount : fullPrice);
      const key = new ArticleEntity().setArticleInfo(this.treasureshopkey[i] ?? {});
      return chest ? [{ ...chest, key, isEvent }] : [];
    });
  }

  /** Only the last pack can be cheaper. */
  get goldList(): Goods[] {
    return this.goldshoplist.flatMap(
      ({ goldid, discount }, i, all) => goodsOf(goldid, i === all.length - 1 ? discount : fullPrice) ?? [],
    );
  }

  get everydayList(): Goods[] {
    return this.everydayshoplist.flatMap((id, i) => {
      const row = DataBase.getElementById('everydayshop', id);
      if (!row) return [];
      const { articleid, num, price, moneytype, icon, iconUrl } = row;
      const state = this.edshopbuystatus[i] ?? SaleState.onSale;
      return [{ id, item: itemOf(articleid, num), price, state, icon: icon && iconUrl, ...paidIn(moneytype) }];
    });
  }

  /** The id of these goods is their index in the server's list. */
  get highMallList(): Goods[] {
    return this.shopinfolist.map(({ articlelist, buytype, price, discount, state }, id) => ({
      id,
      item: new ArticleEntity().setArticleInfo(articlelist ?? {}),
      price: (price * discount) / fullPrice,
      discount,
      state,
      ...paidIn(buytype),
    }));
  }

  get freeList(): FreeChest[] {
    return this.treasurelist.map((chest, i) => ({
      ...chest,
      isInstant: chest.type === FreeChestType.instant,
      adid: freeSlots[i],
      finished: chest.rewardnum >= chest.rewardmax,
      isEarned: chest.type !== FreeChestType.instant && chest.looknum >= chest.needlooknum,
    }));
  }

  get timedPacks(): Pack[] {
    return [...this.limitlist, ...this.upgradepack, ...this.diceuplist, ...this.squadgiftlist];
  }

  refreshTime(seconds: number): boolean {
    const { upactivityshop, timedPacks } = this;
    const running = [
      countDown(this, timeFields, seconds),
      !!upactivityshop && countDown(upactivityshop, ['cdtime'], seconds),
      ...this.treasurelist.map((chest) => countDown(chest, ['cd'], seconds)),
      ...timedPacks.map((pack) => countDown(pack, ['time'], seconds)),
    ];
    return running.includes(true);
  }

  /** Whether a countdown has run out, so the shop has to be asked for again. */
  get isOutdated(): boolean {
    const { upactivityshop } = this;
    const hasGifts = this.activegiftArr.length > 0 || (AppConfig.PrivilegeGift && this.privilegelist.length > 0);
    return (
      this.timedPacks.some(({ time }) => time <= 0) ||
      this.cdtime <= 0 ||
      this.shopbagcdtime <= 0 ||
      this.pointtime <= 0 ||
      (this.activityuptime <= 0 && this.rateupid.length > 0) ||
      (this.advertisementtime <= 0 && this.islook === 1) ||
      (this.limitcdtime <= 0 && this.isrefresh === 1 && this.islimitlook === 0) ||
      (this.activitygifttime <= 0 && hasGifts) ||
      (this.lucklyBoxtime <= 0 && this.lucklyBoxopen === 1) ||
      (this.signactivitytime <= 0 && this.signopen === 1) ||
      (!!upactivityshop && upactivityshop.id > 0 && upactivityshop.cdtime <= 0)
    );
  }
}

export const shopInfo = bindReplies(new ShopInfo(), { SHOP_INFO: (shop, reply) => shop.setInfo(reply) });

/** Goods for points or coins instead of money. */
const exchangeOf = ({ id, articlelist, exchange }: Message<'SeniorExchange'>, held: number): Goods => ({
  id,
  item: new ArticleEntity().setArticleInfo(articlelist[0] ?? {}),
  price: exchange[0]?.num ?? 0,
  currency: exchange[0]?.id ?? 0,
  held,
  state: SaleState.onSale,
});

/** A shop that takes an item instead of money. */
export interface Exchange {
  goods: Goods[];
  /** The item that it takes, and how many the player has. */
  balance: { id: number; num: number } | undefined;
  /** Milliseconds until other goods come, where they do. */
  mallpointtime?: number;
}

/** What chest points buy. */
class PointsExchangeInfo extends ClientObject implements Exchange {
  goods: Goods[] = [];
  balance: Exchange['balance'];
  mallpointtime = 0;

  setInfo({ senior, mallpointtime, mallacticle }: Reply<'SHOP_POINTS_INFO'>): void {
    this.mallpointtime = mallpointtime;
    this.balance = mallacticle;
    this.goods = [...senior]
      .sort((a, b) => a.sort - b.sort)
      .map((goods) => ({
        ...exchangeOf(goods, mallacticle?.num ?? 0),
        state: goods.number > 0 ? SaleState.onSale : SaleState.sold,
      }));
  }
}

/** What tokens buy; what the player can afford stands first. */
class ExchangeMallData extends ClientObject implements Exchange {
  goods: Goods[] = [];

  setInfo({ senior }: Reply<'EXCHANGE_MALL_INFO'>): void {
    this.goods = [...senior]
      .sort((a, b) => a.sort - b.sort)
      .map((goods) => exchangeOf(goods, goods.number))
      .sort(by(({ held, price }) => Number(held < price)));
  }

  /** The reply has no field for the player's tokens: each of its goods brings their number. */
  get balance(): Exchange['balance'] {
    const [first] = this.goods;
    return first && { id: first.currency, num: first.held };
  }
}

export const exchangeMall = bindReplies(new ExchangeMallData(), { EXCHANGE_MALL_INFO: (shop, reply) => shop.setInfo(reply) });
export const pointsExchange = bindReplies(new PointsExchangeInfo(), { SHOP_POINTS_INFO: (shop, reply) => shop.setInfo(reply) }, [
  'mallpointtime',
]);
