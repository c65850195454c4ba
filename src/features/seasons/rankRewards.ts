import { getArticle, hear, PanelModule, RechargeManager, RechargeType, RewardState, StageClosePanel } from '../../common';
import { ActivityRow, buttonOf, type RowView, word } from '../../common/activity';
import { button, label, list } from '../../engine';
import { GraphWorker } from '../../framework';
import { onReply, type RankLevelRewardVo, rankLevelRewards, send } from '../../model';
import { AppConfig, t } from '../../tables';

const width = 608;

const viewOf = ({ rank, reward, type }: RankLevelRewardVo): RowView => ({
  text: t('升级段位可以领取', [rank?.name ?? '']),
  rewards: [reward],
  button: buttonOf(type, word('未达成')),
});

class RankLevelRewardPanel extends StageClosePanel {
  private readonly rows;
  readonly btnConfirm = button(this.body, { look: 'yellow', width: 240, centerX: 0, bottom: 62 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}rankrewardbg.png` });
    this.rows = list<RankLevelRewardVo>(this.body, {
      x: 24,
      y: 266,
      width,
      height: 580,
      space: 8,
      row: (parent) => new ActivityRow(parent, { view: viewOf, press: (vo) => this.emit('.select', vo) }),
    });
    label(this.body, { look: 'caption', text: t('充值算入累充'), centerX: 0, bottom: 28 });
  }

  setInfo({ type, showprice, ranklist }: typeof rankLevelRewards): void {
    this.rows.items = ranklist;
    this.btnConfirm.text = type ? t('已购买') : t('x元', [showprice]);
    this.btnConfirm.grey = type !== 0;
  }
}

class RankLevelRewardGraphWorker extends GraphWorker<RankLevelRewardPanel> {
  constructor(panel: RankLevelRewardPanel) {
    super('RankLevelRewardGraphWorker', panel);
    onReply(this, 'USER_RANK_GROW_REWARD', () => panel.setInfo(rankLevelRewards));
    hear(this, 'USER_RANK_GROW_REWARD_GET', ({ articlelist }) => {
      getArticle(articlelist);
      // The shop marks the offer while there is something to claim.
      send('SHOP_INFO');
      send('USER_RANK_GROW_REWARD');
    });
    onReply(this, 'RECHARGE_PUSH', () => send('USER_RANK_GROW_REWARD'));
    panel.btnConfirm.on('tap', () => this.buy());
    panel.on('.select', ({ id, type }: RankLevelRewardVo) => {
      if (rankLevelRewards.type === 0) this.buy();
      else if (type === RewardState.ready) send('USER_RANK_GROW_REWARD_GET', { id });
    });
  }

  private buy(): void {
    const { type, price } = rankLevelRewards;
    if (type === 0) RechargeManager.startRecharge(price, RechargeType.rankRewards);
  }
}

/** Sold once: a reward for every third league that the player reaches. */
export default class RankLevelRewardModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}rankrewardbg.png`, kind: 'picture' as const }];
  readonly panel = new RankLevelRewardPanel();
  override readonly graphWorkers = [new RankLevelRewardGraphWorker(this.panel)];

  override start(): void {
    super.start();
    send('USER_RANK_GROW_REWARD');
  }
}
