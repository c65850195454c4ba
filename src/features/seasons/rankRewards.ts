/*
 * Shows a window in which one purchase opens a list of rank rewards, and claims those rewards
 * afterwards. The worker redraws the panel from the shared rankLevelRewards record when its
 * information arrives, and the rows read the same record, so its type decides what a tap does: 0
 * leads to the purchase, anything else to a claim. A claim asks for the information again, which
 * refreshes the list.
 */
import { getArticle, onAccepted, RechargeManager, RechargeType, StageClosePanel } from '../../common';
import {
  ActivityGraphWorker,
  ActivityRow,
  activityModule,
  claimButton,
  greyButton,
  type RowView,
  yellowButton,
} from '../../common/eventWindow';
import { button, label, list } from '../../engine';
import { type RankLevelRewardVo, rankLevelRewards, send } from '../../model';
import { Currency, RewardState } from '../../protocol';
import { AppConfig, t } from '../../tables';

const width = 608;

/**
 * The button follows the row's own type even before the purchase, so a reached row already shows
 * its claim button while its state stays waiting.
 */
const viewOf = ({ rank, reward, type }: RankLevelRewardVo): RowView => ({
  // Before the purchase there is nothing to claim: every button buys.
  state: rankLevelRewards.type ? type : RewardState.waiting,
  text: t('升级段位可以领取', [rank?.name ?? '']),
  rewards: [reward],
  button: claimButton(type, yellowButton('未达成'), greyButton('已领取')),
});

class RankLevelRewardPanel extends StageClosePanel {
  private readonly rows;
  readonly btnConfirm = button(this.body, { look: 'yellow', width: 240, centerX: 0, bottom: 62, visible: false });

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

  setInfo({ type, price, showprice, ranklist }: typeof rankLevelRewards): void {
    this.rows.items = ranklist;
    // Type 0 with price 0 hides the button, type 0 with price 30 shows the price, and type 1 shows
    // it grey whatever the price is.
    this.btnConfirm.visible = type !== 0 || price > 0;
    this.btnConfirm.text = type ? t('已购买') : t('符号价格', [showprice]);
    this.btnConfirm.grey = type !== 0;
  }
}

class RankLevelRewardGraphWorker extends ActivityGraphWorker<RankLevelRewardPanel> {
  constructor(panel: RankLevelRewardPanel) {
    super('RankLevelRewardGraphWorker', panel, 'USER_RANK_GROW_REWARD');
    this.onInfo(() => panel.setInfo(rankLevelRewards));
    onAccepted(this, 'USER_RANK_GROW_REWARD_GET', ({ articlelist }) => {
      getArticle(articlelist.filter(({ id }) => id === Currency.gold || id === Currency.diamond));
      // The shop marks the offer while there is something to claim.
      send('SHOP_INFO');
      this.ask();
    });
    this.askAfterPurchase();
    panel.btnConfirm.on('tap', () => this.buy());
    // After the purchase, a tap on a row that is still waiting or already claimed sends nothing.
    panel.on('.select', ({ id, type }: RankLevelRewardVo) => {
      if (rankLevelRewards.type === 0) this.buy();
      else if (type === RewardState.ready) send('USER_RANK_GROW_REWARD_GET', { id });
    });
  }

  /**
   * The confirm button and the rows both end here. The type is checked again because the grey
   * button still receives taps after the purchase.
   */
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
