/*
 * Builds the rows for avatars, legion pictures, legion rewards and activities, and the entries of
 * the knowledge book. Rewards are parsed once into a field where a row has a single one, while the
 * knowledge book parses its list on request.
 */
import { AppConfig } from '../appConfig';
import { int, row, text, translated } from '../columns';
import { parseReward, parseRewards } from './article';

/**
 * Both picture tables use this set, so a change to a column affects avatars and legion pictures
 * alike; they differ in the folder of their icons.
 */
const PICTURE_COLUMNS = {
  id: int,
  name: translated('language1'),
  articleid: text,
  icon: text,
  channel: int,
  type: int,
  num: int,
  describe: translated('language3'),
  sort: int,
  word: translated('language2'),
};

export class PhotoVo extends row(PICTURE_COLUMNS) {
  get iconUrl() {
    return AppConfig.PHOTO_URL + this.icon;
  }
}

export class LegionphotoVo extends row(PICTURE_COLUMNS) {
  get iconUrl() {
    return AppConfig.ICON_URL + this.icon;
  }
}

export class LegionPersonalVo extends row({ id: int, consume: int, reward: text }) {
  readonly rewardVo = parseReward(this.reward);
}

export class LegionActivityVo extends row({
  id: int,
  type: int,
  name: text,
  time: int,
  continuedtime: int,
  starttime: text,
  endtime: text,
  icon: text,
  icon1: text,
  reward: text,
  content: int,
  desc: translated('language'),
  display: int,
  priority: int,
  clientdisplay: int,
}) {
  readonly rewardVo = parseReward(this.reward);

  get bannerUrl() {
    return AppConfig.BG_URL + this.icon;
  }
  get bgUrl() {
    return AppConfig.BG_URL + this.icon1;
  }
  /**
   * The column works the other way round from the getter: 0 shows the activity and any other value
   * hides it.
   */
  get isShow() {
    return this.clientdisplay === 0;
  }
}

export class KnowledgeVo extends row({
  id: int,
  type: int,
  subtype: int,
  diceid: int,
  sort: int,
  typename: translated('language1'),
  name: translated('language2'),
  icon: text,
  pic: text,
  describe: translated('language3'),
  reward: text,
}) {
  get iconUrl() {
    return AppConfig.TREASUREBOOK_URL + this.icon;
  }
  get picUrl() {
    return AppConfig.TREASUREBOOK_URL + this.pic;
  }
  /**
   * Each call builds new entries, so a caller may change them without touching the row.
   */
  getParseReward() {
    return parseRewards(this.reward);
  }
}
