import { addMsg, CloseType, getArticle, hear, norTabs, PanelModule, StageClosePanel } from '../../../common';
import { list, Node } from '../../../engine';
import { factories, GraphWorker } from '../../../framework';
import { by, onReply, type RecommendVo, recommendList, send } from '../../../model';
import { t } from '../../../tables';
import { explain } from '../combo/activePanel';
import { SynergiaGroupElement } from './lineUpElement';

const events = ['.recommend.use', '.recommend.get.reward', '.click'];

class RecommendDicePanel extends StageClosePanel {
  readonly tab = norTabs(this.body, { y: 50, width: this.width });
  readonly cards = list<RecommendVo>(this.body, {
    centerX: 0,
    y: 116,
    width: 622,
    height: this.height - 140,
    space: 10,
    row: (parent) => {
      const card = new SynergiaGroupElement(parent);
      for (const event of events) card.on(event, (what: unknown) => this.emit(event, what));
      return card;
    },
  });

  constructor() {
    super({ height: 1040, title: t('冠军阵容'), closeType: CloseType.both });
    for (const name of ['竞技', '协同']) this.tab.addTab(t(name), new Node());
  }

  setInfo(entries: RecommendVo[]): void {
    this.cards.items = entries;
  }
}

class RecommendDiceGraphWorker extends GraphWorker<RecommendDicePanel> {
  constructor(panel: RecommendDicePanel) {
    super('RecommendDiceGraphWorker', panel);
    onReply(this, 'LIKE_RECOMMEND_INFO', () => this.show());
    hear(this, 'DICE_GROUP_GETREWARDS', ({ articlelist }) => {
      getArticle(articlelist);
      send('LIKE_RECOMMEND_INFO');
    });
    panel.tab.on('.select', () => {
      panel.cards.offset = 0;
      this.show();
    });
    panel.on('.click', explain);
    panel.on('.recommend.use', (vo: RecommendVo) => {
      if (vo.isHave) factories.get('SceneFactory').dispatchAction('.recommend.use', { vo });
      else addMsg(t('你尚未拥有该阵容的全部骰子'));
    });
    panel.on('.recommend.get.reward', ({ id, type }: RecommendVo) => {
      if (type === 1) send('DICE_GROUP_GETREWARDS', { id });
      else addMsg(type === 2 ? t('已领取') : t('请收集齐该阵容后再来领奖'));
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
