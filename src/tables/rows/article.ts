/*
 * Turns item rows into typed objects and reads the "id:count" notation in which other tables write
 * rewards, prices and costs. An entry keeps just the item's id and count and looks the item up in
 * the store whenever `article` is read. Entries can therefore be built before the article table is
 * loaded, but `article` finds its row only afterwards.
 */
import { Currency, ItemType } from '../../protocol';
import { AppConfig } from '../appConfig';
import { int, row, text, toInt, translated } from '../columns';
import { find } from '../store';

export class ArticleVo extends row({
  id: int,
  name: translated('language1'),
  iconName: text,
  icon: text,
  pinzhi: int,
  articleType: int,
  articleLevel: int,
  subType: int,
  type: int,
  description: translated('language2'),
  add: text,
  ids: text,
  sellnum: text,
  secondid: int,
  obtain: int,
  produce: int,
}) {
  get iconUrl() {
    return AppConfig.ICON_URL + this.iconName;
  }
  get iconopenUrl() {
    return AppConfig.ICON_URL + this.icon;
  }
  get isgold() {
    return this.id === Currency.gold;
  }
  get isdiamond() {
    return this.id === Currency.diamond;
  }
  get iskey() {
    return this.id === Currency.key;
  }
  get isdice() {
    return this.is(ItemType.dice);
  }
  get isMaterial() {
    return this.is(ItemType.material);
  }
  get isdicechest() {
    return this.is(ItemType.chest);
  }
  get isgift() {
    return this.is(ItemType.pack);
  }
  get isskin() {
    return this.is(ItemType.skin);
  }
  get isphoto() {
    return this.is(ItemType.avatar);
  }
  get isChoiceChest() {
    return this.is(ItemType.choice);
  }
  get ischangecoin() {
    return this.obtain === 1;
  }
  get isShowAni() {
    return this.produce === 1;
  }

  getParseReward(rewards: string) {
    return parseRewards(rewards);
  }

  /**
   * Both columns must match: a row with the chest's `articleType` but a `subType` of 2 is no chest
   * here.
   */
  private is(articleType: number) {
    return this.articleType === articleType && this.subType === 1;
  }
}

/** An item with its count: a reward, a price, a cost. */
export class ArticleEntity {
  _rewards = '';
  /**
   * NaN marks an entry that has not been filled yet.
   */
  id = Number.NaN;
  num = Number.NaN;
  state = 0;

  get article(): ArticleVo | undefined {
    return find('article', this.id);
  }

  /**
   * Overwrites all three values, so a value left out becomes 0 instead of keeping what it was.
   */
  setArticleInfo(info: { id?: number; num?: number; state?: number }): this {
    this.id = info.id ?? 0;
    this.num = info.num ?? 0;
    this.state = info.state ?? 0;
    return this;
  }

  /** Reads "item id:count". */
  setRewards(reward: string): this {
    // "12:300" gives id 12 and count 300.
    const [id, num] = reward.split(':');
    this._rewards = reward;
    this.id = toInt(id);
    this.num = toInt(num);
    return this;
  }
}

export const parseReward = (reward: string): ArticleEntity => new ArticleEntity().setRewards(reward);

/** Reads "id:count,id:count"; an empty text gives one entry that holds no item. */
export const parseRewards = (rewards: string): ArticleEntity[] => rewards.split(',').map(parseReward);
