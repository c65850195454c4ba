/*
 * Turns each USER_RANK_GROW_REWARD reply into a sorted list of rewards. `init` replaces the whole
 * list, so an entry kept from an earlier reply goes stale. The getters look up tables and build
 * articles at each access.
 */
import type { Message, Reply } from '../protocol';
import { ArticleEntity, DataBase } from '../tables';
import { by, claimOrder } from './order';
import { ClientObject, copyFields } from './store';

/** One league's reward on the paid reward track. */
export class RankLevelRewardVo {
  id = 0;
  rankid = 0;
  /** A `RewardState`. */
  type = 0;
  describe = '';
  articlelist: Message<'ArticleInfo'>[] = [];

  get rank() {
    return DataBase.getElementById('rank', this.rankid);
  }
  /**
   * Takes the first article alone; an empty list gives an entity set from `{}`.
   */
  get reward(): ArticleEntity {
    return new ArticleEntity().setArticleInfo(this.articlelist[0] ?? {});
  }
}

export class RankLevelRewardList extends ClientObject {
  /** 0 until the track is bought. */
  type = 0;
  price = 0;
  showprice = '';
  ranklist: RankLevelRewardVo[] = [];

  init({ type, price, showprice, ranklist }: Reply<'USER_RANK_GROW_REWARD'>): void {
    Object.assign(this, { type, price, showprice });
    // `map` makes a new array, so sorting leaves the reply's own list in its order.
    this.ranklist = ranklist
      .map((entry) => copyFields(new RankLevelRewardVo(), entry))
      .sort(
        by(
          (entry) => claimOrder(entry.type),
          (entry) => entry.rankid,
        ),
      );
  }
}

export const rankLevelRewards = new RankLevelRewardList();
