/*
 * Builds the rows for combo line-ups, combo skills, recommended line-ups, skins and emotes. Id
 * lists and costs are parsed once during construction, while items are looked up in the store when
 * a getter is read. A combo skill also gathers its line-ups by `type` while it is built, which
 * makes the loading order of those two tables matter.
 */
import { AppConfig } from '../appConfig';
import { int, intOr, row, splitInts, text, translated } from '../columns';
import { find, rowsOf } from '../store';
import { ArticleEntity, parseReward, parseRewards } from './article';

/** A line-up that activates a combo skill. */
export class SyncytiumdiceVo extends row({
  id: int,
  dicegroup: text,
  name: translated('language1'),
  describe: translated('language2'),
  type: int,
  coefficient: int,
  priority: int,
  sort: int,
  reward: text,
}) {
  readonly diceids = splitInts(this.dicegroup);
  /**
   * Without a reward this is an unfilled entry whose id and count are NaN, so callers need no
   * check for undefined.
   */
  readonly article = this.reward ? parseReward(this.reward) : new ArticleEntity();
}

/** One level of a combo skill. */
export class SyncytiumskillVo extends row({
  id: int,
  type: int,
  name: translated('language1'),
  icon: text,
  icon1: text,
  icon2: text,
  level: int,
  quality: int,
  consume: text,
  describe: translated('language2'),
  numtype: int,
  display: int,
  num: int,
}) {
  readonly cost = parseRewards(this.consume);
  /**
   * The syncytiumdice table must already be loaded, or the list misses its line-ups for good.
   * `filter` makes a new array, so sorting it leaves the stored order alone.
   */
  readonly groupList = rowsOf('syncytiumdice')
    .filter((lineUp) => lineUp.type === this.type)
    .sort((a, b) => a.sort - b.sort);

  get nameIcon() {
    return AppConfig.SKILL_URL + this.icon;
  }
}

export class RecommenddiceVo extends row({
  id: int,
  type: int,
  functiontype: int,
  typename: translated('language1'),
  name: translated('language2'),
  dice: text,
  describe: translated('language3'),
  sort: int,
  win: int,
  reward: text,
}) {
  readonly diceids = splitInts(this.dice);
}

export class SkinVo extends row({
  id: int,
  name: translated('language1'),
  articleid: int,
  icon: text,
  icon1: text,
  icon2: text,
  icon3: text,
  icon4: text,
  channel: int,
  type: int,
  num: int,
  isdefault: int,
  describe: translated('language2'),
}) {
  get banner() {
    return AppConfig.BG_URL + this.icon;
  }
  get pvpbg() {
    return AppConfig.BG_URL + this.icon1;
  }
  get pvebg() {
    return AppConfig.BG_URL + this.icon2;
  }
  get personbg() {
    return AppConfig.BG_URL + this.icon3;
  }
  get pvpbg1() {
    return AppConfig.BG_URL + this.icon4;
  }
  get article() {
    return find('article', this.articleid);
  }
}

/** An animated emote, or a chat phrase where `emtype` is not 0. */
export class ExpressionVo extends row({
  id: int,
  articleid: int,
  icon: text,
  isdefault: int,
  time: int,
  type: int,
  num: int,
  describe: translated('language2'),
  word: translated('language1'),
  emtype: intOr(0),
  eminfo: translated('language3'),
  icon1: intOr(0),
}) {
  get aniUrl() {
    return `${AppConfig.RES_URL}face/${this.icon}.atlas`;
  }
  get article() {
    return find('article', this.articleid);
  }
  /**
   * Gives an empty text when the emote's item is not in the article table.
   */
  get iconUrl() {
    return this.article?.iconUrl ?? '';
  }
}
