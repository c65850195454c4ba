import { type Item, RechargeManager, RechargeType, StageClosePanel } from '../../common';
import { ActivityGraphWorker, ActivityRow, activityModule, buttonOf, type RowView, word } from '../../common/activity';
import { button, label, list } from '../../engine';
import { type RankLevelRewardVo, rankLevelRewards, send } from '../../model';
import { AppConfig, t } from '../../tables';

const width = 608;

const viewOf = ({ rank, reward, type }: RankLevelRewardVo): RowView => ({
  state: type,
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

class RankLevelRewardGraphWorker extends ActivityGraphWorker<RankLevelRewardPanel> {
  constructor(panel: RankLevelRewardPanel) {
    super('RankLevelRewardGraphWorker', panel, 'USER_RANK_GROW_REWARD');
    this.onInfo(() => panel.setInfo(rankLevelRewards));
    this.onClaim('USER_RANK_GROW_REWARD_GET');
    this.askAfterPurchase();
    panel.btnConfirm.on('tap', () => this.buy());
    panel.on('.select', ({ id }: RankLevelRewardVo) => {
      if (rankLevelRewards.type === 0) this.buy();
      else send('USER_RANK_GROW_REWARD_GET', { id });
    });
  }

  /** The shop marks the offer while there is something to claim. */
  protected override showReward(items: Item[]): void {
    super.showReward(items);
    send('SHOP_INFO');
  }

  private buy(): void {
    const { type, price } = rankLevelRewards;
    if (type === 0) RechargeManager.startRecharge(price, RechargeType.rankRewards);
  }
}

/** Sold once: a reward for every third league that the player reaches. */
export default activityModule({
  pictures: ['rankrewardbg.png'],
  panel: () => new RankLevelRewardPanel(),
  worker: (panel) => new RankLevelRewardGraphWorker(panel),
});
