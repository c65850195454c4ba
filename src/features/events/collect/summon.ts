/*
 * Shows reward tiers for an amount reached, with a progress bar towards the next tier. `setInfo`
 * derives the bar, the remaining amount and the scroll position from one reply, while `view` turns
 * a tier into what its row displays. Row taps are emitted with the tier and its index, and the
 * worker either claims the tier or goes to the shop, depending on the state.
 */
import {
  CloseType,
  gotoRecharge,
  type Item,
  type PackageGrid,
  progressBar,
  radixNumber,
  richText,
  ShopEnum,
} from '../../../common';
import {
  ActivityGraphWorker,
  ActivityRow,
  activityModule,
  claimButton,
  disabledButton,
  PicturePanel,
  type RowView,
  yellowButton,
} from '../../../common/eventWindow';
import { button, label, list, markup, type Node } from '../../../engine';
import { send } from '../../../model';
import { lockedTier, type Message, type Reply, RewardState } from '../../../protocol';
import { t } from '../../../tables';

type Tier = Message<'Lifetimerechargemx'>;
type Info = Reply<'LEGEND_DICE_INFO'>;

const rules = [
  '1.每解锁指定数量的传说骰子，都可领取对应奖励',
  '2.本活动仅开放7天',
  '3.活动结束后，未领取的奖励将会作废，请及时领取',
];

/**
 * The tier's state is copied onto each of its rewards, because `decorate` sees only the single
 * item and needs the state to highlight it.
 */
function view({ target, articlelist, rewardstatus: state }: Tier): RowView {
  const tier = { text: richText('需要解锁数量x', target), rewards: articlelist.map(({ id, num }) => ({ id, num, state })) };
  // Locked tiers are sorted out before `claimButton` is reached. They get a disabled button, and
  // the view carries no state of its own.
  if (state === lockedTier) return { ...tier, button: disabledButton('前往获取'), isLocked: true };
  return { ...tier, state, button: claimButton(state, yellowButton('前往获取')) };
}

class LegendSummonPanel extends PicturePanel {
  private readonly countTxt = markup(this.body, { look: 'value', x: 40, y: 232 });
  private readonly neededTxt = markup(this.body, { look: 'amount', right: 40, y: 234, width: 400, align: 'right' });
  private readonly bar = progressBar(this.body, { x: 160, y: 268, width: 480, height: 34 });
  private readonly tiers;
  readonly btn = button(this.body, { skin: 'legendsummon/recharge_btn.png', centerX: 0, bottom: 34 });

  constructor() {
    super({ background: 'legend_summon_bg.png', closeType: CloseType.both, help: { rules } });
    label(this.body, {
      look: 'amount',
      text: t('当前进度'),
      x: 40,
      y: 268,
      width: 112,
      height: 34,
      valign: 'middle',
      overflow: 'shrink',
    });
    const press = (tier: Tier, index: number) => this.emit('.click', tier, index);
    // Highlights the rewards that can be claimed now.
    const decorate = (cell: PackageGrid, { state }: Item) => cell.setSelect(state === RewardState.ready, 'library/item_bg_1.png');
    const row = (parent: Node) => new ActivityRow(parent, { width: 632, view, press, decorate });
    this.tiers = list<Tier>(this.body, { x: 24, y: 322, width: 632, height: 620, space: 10, row });
  }

  setInfo({ chargemx, rechargemoney }: Info): void {
    // The first waiting tier in list order sets the goal; 0 means that none is waiting.
    const next = chargemx.find(({ rewardstatus }) => rewardstatus === RewardState.waiting)?.target ?? 0;
    // With a goal of 10 and 7 reached, 3 are needed. With no goal the difference is negative and
    // becomes 0, which blanks the line below.
    const needed = Math.max(0, radixNumber(next - rechargemoney, 2));
    // When no tier is waiting, the bar measures against the last tier. An empty list leaves 0,
    // which the bar's value must not be divided by.
    const target = next || (chargemx.at(-1)?.target ?? 0);
    this.countTxt.text = richText('已解锁数量x', rechargemoney);
    this.neededTxt.text = needed ? richText('再解锁x个即可领取下档奖励', needed) : '';
    this.bar.value = target ? rechargemoney / target : 0;
    this.bar.text = `${rechargemoney}/${target}`;
    this.tiers.items = chargemx;
    // Finds the first tier that still concerns the player, be it waiting or ready to claim.
    const open = chargemx.findIndex(
      ({ rewardstatus }) => rewardstatus === RewardState.waiting || rewardstatus === RewardState.ready,
    );
    // When no such tier exists the index is -1, and the list goes to the top.
    this.tiers.scrollTo(Math.max(0, open));
  }
}

class LegendSummonGraphWorker extends ActivityGraphWorker<LegendSummonPanel, 'LEGEND_DICE_INFO'> {
  constructor(panel: LegendSummonPanel) {
    super('LegendSummonGraphWorker', panel, 'LEGEND_DICE_INFO');
    this.onInfo((info) => panel.setInfo(info));
    this.onClaim('LEGEND_DICE_GET');
    // Shared by the large button and the waiting rows, so both leave the event in the same way.
    const goShop = () => {
      gotoRecharge(ShopEnum.ROYAL_CHEST);
      panel.closePanel();
    };
    // The row index doubles as the id of the claim. Claimed and locked tiers do not react.
    panel.on('.click', ({ rewardstatus }: Tier, id: number) => {
      if (rewardstatus === RewardState.ready) send('LEGEND_DICE_GET', { id });
      else if (rewardstatus === RewardState.waiting) goShop();
    });
    panel.btn.on('tap', goShop);
  }
}

export default activityModule({
  pictures: ['legend_summon_bg.png'],
  panel: () => new LegendSummonPanel(),
  worker: (panel) => new LegendSummonGraphWorker(panel),
});
