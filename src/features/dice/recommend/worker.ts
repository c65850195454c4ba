/*
 * Connects the champions' line-up panel to the server. Requests go out on taps, and the replies
 * update the panel, which is always filled from `recommendList` through `show`.
 */
import { addMsg, getArticle, onAccepted } from '../../../common';
import { factories, GraphWorker } from '../../../framework';
import { by, onReconnection, onReply, type RecommendVo, recommendList, send } from '../../../model';
import { RewardState } from '../../../protocol';
import { t } from '../../../tables';
import { viewDie } from '../viewDie';
import type { RecommendDicePanel } from './panel';

/** The `type` of a like request. */
const Like = { give: 0, withdraw: 1 };

export class RecommendDiceGraphWorker extends GraphWorker<RecommendDicePanel> {
  constructor(panel: RecommendDicePanel) {
    super('RecommendDiceGraphWorker', panel);
    onReply(this, 'LIKE_RECOMMEND_INFO', () => this.show());
    onAccepted(this, 'DICE_GROUP_GETREWARDS', ({ articlelist }) => {
      getArticle(articlelist);
      // Collecting a reward changes the entries, so the list is requested again and its reply
      // redraws the cards.
      send('LIKE_RECOMMEND_INFO');
    });
    onAccepted(this, 'LIKE_RECOMMEND', () => panel.showLike());
    onReconnection(this, () => send('LIKE_RECOMMEND_INFO'));
    panel.on('.recommend.like', ({ id, ispraise }: RecommendVo) => {
      // One button both gives and takes back: `ispraise` 1 sends type 1, any other value sends 0.
      send('LIKE_RECOMMEND', { id, type: ispraise === 1 ? Like.withdraw : Like.give });
    });
    panel.tab.on('.select', () => {
      // Back to the top, so that the new tab does not open at the scroll position of the old one.
      panel.area.offset = 0;
      this.show();
    });
    panel.on('.click', viewDie);
    panel.on('.recommend.use', (vo: RecommendVo) => {
      if (vo.isHave) factories.get('SceneFactory').dispatchAction('.recommend.use', { vo });
      else addMsg(t('你尚未拥有该阵容的全部骰子'));
    });
    panel.on('.recommend.get.reward', ({ id, type }: RecommendVo) => {
      if (type === RewardState.ready) send('DICE_GROUP_GETREWARDS', { id });
      else addMsg(type === RewardState.claimed ? t('已领取') : t('请收集齐该阵容后再来领奖'));
    });
  }

  /** Line-ups that the player can use come first. */
  private show(): void {
    const entries = recommendList.getListByType(this.base.tab.selectIndex);
    const order = by<RecommendVo>(
      ({ isHave }) => -Number(isHave),
      ({ recommenddice }) => recommenddice.sort,
    );
    // `sort` reorders in place the very array that `getListByType` returned.
    this.base.setInfo(entries.sort(order));
  }
}
