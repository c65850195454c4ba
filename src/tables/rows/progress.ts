/*
 * Builds the rows for trophies, ranks, levels and honours, each with its reward parsed during
 * construction. Rank and level rows have no id: `DataBase` files them under `level`, which must
 * therefore be unique within each table.
 */
import { AppConfig } from '../appConfig';
import { int, row, text, translated } from '../columns';
import { parseReward, parseRewards } from './article';

export class TrophyVo extends row({ id: int, consume: int, reward: text, reset: int, vipreward: text, rank: int }) {
  readonly rewardVo = parseReward(this.reward);
  readonly vipRewardVo = parseReward(this.vipreward);
}

export class RankVo extends row({
  level: int,
  name: translated('language'),
  icon: text,
  consume: int,
  reward: text,
  gettrophy: text,
  reducetrophy: text,
}) {
  /**
   * An empty reward leaves one entry without an item in this list.
   */
  readonly rewardList = parseRewards(this.reward);

  get iconUrl() {
    return AppConfig.RANK_URL + this.icon;
  }
}

export class LevelVo extends row({
  level: int,
  experience: int,
  reward: text,
  prize: int,
  icon: text,
  open: text,
  describe: translated('language'),
}) {
  /**
   * Undefined when the level has no reward, unlike the trophy and honour rows, which then hold an
   * entry without an item.
   */
  readonly rewardVo = this.reward ? parseReward(this.reward) : undefined;

  get iconUrl() {
    return AppConfig.ICON_URL + this.icon;
  }
}

export class HonorVo extends row({
  id: int,
  name: translated('language'),
  icon: text,
  type: int,
  num: int,
  reward: text,
  sort: int,
}) {
  readonly rewardVo = parseReward(this.reward);

  get iconUrl() {
    return AppConfig.ICON_URL + this.icon;
  }
}
