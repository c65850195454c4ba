import { addMsg, CloseType, getArticle, hear, norTabs, PanelModule, StageClosePanel } from '../../../common';
import { column, Node, scroll } from '../../../engine';
import { factories, GraphWorker } from '../../../framework';
import { by, onReply, type RecommendVo, recommendList, send } from '../../../model';
import { RewardState } from '../../../protocol';
import { t } from '../../../tables';
import { explain } from '../explain';
import { cardWidth, SynergiaGroupElement, tabNames } from './lineUpElement';

class RecommendDicePanel extends StageClosePanel {
  readonly tab = norTabs(this.body, { y: 50, width: this.width });
  readonly area = scroll(this.body, { centerX: 0, y: 116, width: cardWidth, height: this.height - 140 });
  private readonly list = column(this.area.content, { space: 10 });
  private cards: SynergiaGroupElement[] = [];

  constructor() {
    super({ height: 1040, title: t('冠军阵容'), closeType: CloseType.both });
    for (const name of tabNames) this.tab.addTab(t(name), new Node());
  }

  setInfo(entries: RecommendVo[]): void {
    this.list.clear();
    this.cards = entries.map((entry) => new SynergiaGroupElement(this.list, entry, this));
  }

  showLike(): void {
    for (const card of this.cards) card.showLike();
  }
}

/** What a request about a like asks for. */
const Like = { give: 0, withdraw: 1 };

class RecommendDiceGraphWorker extends GraphWorker<RecommendDicePanel> {
  constructor(panel: RecommendDicePanel) {
    super('RecommendDiceGraphWorker', panel);
    onReply(this, 'LIKE_RECOMMEND_INFO', () => this.show());
    hear(this, 'DICE_GROUP_GETREWARDS', ({ articlelist }) => {
      getArticle(articlelist);
      send('LIKE_RECOMMEND_INFO');
    });
    hear(this, 'LIKE_RECOMMEND', () => panel.showLike());
    panel.on('.recommend.like', ({ id, ispraise }: RecommendVo) => {
      send('LIKE_RECOMMEND', { id, type: ispraise === 1 ? Like.withdraw : Like.give });
    });
    panel.tab.on('.select', () => {
      panel.area.offset = 0;
      this.show();
    });
    panel.on('.click', explain);
    panel.on('.recommend.use', (vo: RecommendVo) => {
      if (vo.isHave) factories.get('SceneFactory').dispatchAction('.recommend.use', { vo });
      else addMsg(t('你尚未拥有该阵容的全部骰子'));
    });
    panel.on('.recommend.get.reward', ({ id, type }: RecommendVo) => {
      if (type === RewardState.ready) send('DICE_GROUP_GETREWARDS', { id });
      else addMsg(type === RewardState.claimed ? t('已领取') : t('请收集齐该阵容后再来领奖'));
    });
  }

  /** What the player can use stands first. */
  private show(): void {
    const entries = recommendList.getListByType(this.base.tab.selectIndex);
    const order = by<RecommendVo>(
      ({ isHave }) => -Number(isHave),
      ({ recommenddice }) => recommenddice.sort,
    );
    this.base.setInfo(entries.sort(order));
  }
}

/** Line-ups of the champions. */
export default class RecommendDiceModule extends PanelModule {
  readonly panel = new RecommendDicePanel();
  override readonly graphWorkers = [new RecommendDiceGraphWorker(this.panel)];
  protected override readonly isReleased = true;

  override start(): void {
    super.start();
    send('LIKE_RECOMMEND_INFO');
  }
}
