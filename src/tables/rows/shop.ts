/*
 * Builds the rows for chests, the shop and the daily shop. A chest row spreads its contents over
 * columns named by colour, which are gathered into one object per quality on demand. A shop row
 * works out while it is built what it sells, so the article table has to be loaded before the shop
 * table.
 */
import { AppConfig } from '../appConfig';
import { int, intOr, row, text, toInt, translated } from '../columns';
import { find } from '../store';
import { type ArticleEntity, parseReward, parseRewards } from './article';

/**
 * The position gives the quality, counted from 1, and the names must match the prefixes of the
 * columns in `TreasureVo`.
 */
const BANDS = ['white', 'blue', 'purple', 'orange'] as const;

/**
 * Gives an empty list for an empty text, where `parseRewards` would give one entry without an
 * item.
 */
const entriesOf = (rewards: string): ArticleEntity[] => (rewards ? parseRewards(rewards) : []);

/** The dice cards of one quality that a chest holds. */
export interface TreasureDiceVo {
  quality: number;
  dice: number;
  num: number;
  type: number;
  articleid: string;
  probability: number;
  display: number;
  /** 0 shows "x" and the count, 1 "x0-" and the count. */
  displaytype: number;
  diceList: ArticleEntity[];
}

export class TreasureVo extends row({
  id: int,
  treasureid: int,
  icon: text,
  effect: text,
  level: int,
  articleid: text,
  whitedice: int,
  whitenum: int,
  whitetype: int,
  whitearticle: text,
  whiteprobability: int,
  whitedisplay: int,
  bluedice: int,
  bluenum: int,
  bluetype: int,
  bluearticle: text,
  blueprobability: int,
  bluedisplay: int,
  purpledice: int,
  purplenum: int,
  purpletype: int,
  purplearticle: text,
  purpleprobability: int,
  purpledisplay: int,
  orangedice: int,
  orangenum: int,
  orangetype: int,
  orangearticle: text,
  orangeprobability: int,
  orangedisplay: int,
  displaynum: text,
  display: intOr(0),
  time: int,
  money: int,
  publicity: translated('language2'),
}) {
  readonly rewardList = entriesOf(this.articleid);
  readonly publicityList = this.publicity ? this.publicity.split('#') : [];

  /**
   * "1:0,3:1" gives the white cards with display type 0 and then the purple ones with type 1. The
   * text thus decides which qualities appear and in what order.
   */
  get diceList(): TreasureDiceVo[] {
    return this.displaynum.split(',').flatMap((pair) => {
      const [quality, displaytype] = pair.split(':').map(toInt);
      const band = BANDS[quality - 1];
      // Skips a pair such as "5:0", which has no colour, and one whose display type is missing or
      // neither 0 nor 1.
      if (!band || (displaytype !== 0 && displaytype !== 1)) return [];
      const articleid = this[`${band}article`];
      return {
        quality,
        dice: this[`${band}dice`],
        num: this[`${band}num`],
        type: this[`${band}type`],
        articleid,
        probability: this[`${band}probability`],
        display: this[`${band}display`],
        displaytype,
        diceList: articleid.split(',').filter(Boolean).map(parseReward),
      };
    });
  }

  get iconUrl() {
    return AppConfig.ICON_URL + this.icon;
  }
  get effectUrl() {
    return `${AppConfig.RES_URL}box/${this.effect}.atlas`;
  }
}

/** A shop row's `type`. */
export const ShopPayment = { diamonds: 1, money: 2 } as const;
/** A shop row's `articleType`: what the row sells, or what its pack holds. */
export const PackContent = { plain: 0, chest: 1, die: 2, choiceChest: 3 } as const;

export class ShopVo extends row({
  id: int,
  icon: text,
  shoptype: int,
  name: translated('language1'),
  articleid: text,
  type: int,
  price: text,
  num: int,
  displaynum: text,
  basemap: int,
  icon1: text,
  diceid: text,
  time: int,
  gifttype: int,
  content: translated('language2'),
  content1: translated('language3'),
}) {
  articleType: number = PackContent.plain;
  _boxid = 0;
  /**
   * Stays -1 unless the item is a pack that names a recommended line-up in `secondid`.
   */
  _formatid = -1;
  readonly reward = parseReward(this.articleid);
  readonly giftList: ArticleEntity[] = [];

  /**
   * The fields above are set once `super` returns, so `giftList` and `reward` are ready here. An
   * unknown item leaves the row plain and without gifts.
   */
  constructor(attributes: Record<string, string>) {
    super(attributes);
    const item = this.reward.article;
    if (!item) return;
    // A chest or die sold directly is its own only gift; for other items the gifts come from the
    // item's `ids`.
    if (item.isdicechest || item.isdice || item.isChoiceChest) this.addGift(this.reward);
    else for (const gift of entriesOf(item.ids)) this.addGift(gift);
    if (item.isgift && item.secondid) this._formatid = item.secondid;
  }

  get boxid() {
    return this._boxid;
  }
  get banner() {
    return AppConfig.ACTIVE_BANNER_URL + this.icon;
  }
  get bg() {
    return AppConfig.BG_URL + this.icon1;
  }
  get format() {
    return find('recommenddice', this._formatid);
  }
  getParseReward(rewards: string) {
    return parseRewards(rewards);
  }

  /**
   * The last chest or die decides the type: a pack of chest 7, die 12 and gold ends as a die with
   * `_boxid` 12, as gold returns early. A choice chest counts only when sold directly, not inside
   * a pack.
   */
  private addGift(gift: ArticleEntity) {
    this.giftList.push(gift);
    const item = gift.article;
    if (item?.isdicechest) this.articleType = PackContent.chest;
    else if (item?.isdice) this.articleType = PackContent.die;
    else if (item?.isChoiceChest && gift === this.reward) this.articleType = PackContent.choiceChest;
    else return;
    this._boxid = gift.id;
  }
}

export class EverydayShopVo extends row({
  id: int,
  type: int,
  articleid: int,
  num: int,
  icon: text,
  moneytype: int,
  price: int,
  probability: int,
}) {
  get article() {
    return find('article', this.articleid);
  }
  /**
   * The row's own icon comes first, then the item's, and an empty text if neither exists.
   */
  get iconUrl() {
    return this.icon ? AppConfig.ICON_URL + this.icon : (this.article?.iconUrl ?? '');
  }
}
