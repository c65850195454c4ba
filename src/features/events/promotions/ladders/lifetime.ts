/*
 * Shows what an account has paid in total as a bar and a list of rungs, of which later ones can be
 * locked. A reply sets the bar, the amount still missing and the rows, and then scrolls to the
 * first open rung. Presses go back to the worker, which claims a ready rung by its id or leads to
 * the shop for a waiting one.
 */
import { CloseType, progressBar, richText, ShopEnum, StageClosePanel } from '../../../../common';
import { activityModule, disabledButton, paragraphs, type RowView } from '../../../../common/eventWindow';
import { button } from '../../../../engine';
import { send } from '../../../../model';
import { lockedTier, type Message, type Reply, RewardState } from '../../../../protocol';
import { AppConfig, ColorEnum, t } from '../../../../tables';
import { addLine, frame, LadderGraphWorker, RungList, roundToCents, rungView } from './rungs';

type Rung = Message<'Lifetimerechargemx'>;

const background = 'recharge_courtesy_bg.png';
const rules = [
  '1.该活动不设期限，永久有效',
  '2.该活动面向所有充值，任何类型的充值金额都将计入累充',
  '3.累充金额到达指定值，即可领取对应奖励',
];

/**
 * A locked rung is drawn as a waiting one with a disabled button and a cover. Only the view is
 * changed; the rung itself keeps its status.
 */
function viewOf({ target, rewardstatus, articlelist }: Rung): RowView {
  const view = rungView(rewardstatus, richText('累计充值x奖励', target), articlelist);
  return rewardstatus === lockedTier
    ? { ...view, state: RewardState.waiting, button: disabledButton('充值'), isLocked: true }
    : view;
}

class RechargeCourtesyPanel extends StageClosePanel {
  private readonly bar = progressBar(this.body, { x: 30, y: frame.top + 10, width: 450, height: 34 });
  readonly btnShop = button(this.body, {
    look: 'yellow-small',
    text: t('充值'),
    right: 30,
    y: frame.top,
    width: 150,
    height: 54,
  });
  /**
   * Has to stand above the two texts, since fields are set in the order in which they are written.
   */
  private readonly line = { look: 'amount', y: frame.top + 60 } as const;
  private readonly totalTxt = addLine(this.body, {
    ...this.line,
    color: ColorEnum.COLOR_YELLOW_TEXT,
    x: 32,
    width: 240,
    align: 'left',
  });
  private readonly missingTxt = addLine(this.body, { ...this.line, x: 280, width: 368, align: 'right' });
  readonly rungs = new RungList<Rung>(this.body, { y: frame.top + 102, view: viewOf });

  constructor() {
    super({ picture: AppConfig.BG_URL + background, closeType: CloseType.both });
    this.setHelpInfo(t('累充好礼说明'), paragraphs(...rules));
  }

  setInfo({ chargemx, rechargemoney: paid }: Reply<'LIFT_TIME_RECHARGE'>): void {
    // 0 means that no rung is waiting.
    const next = chargemx.find(({ rewardstatus }) => rewardstatus === RewardState.waiting)?.target ?? 0;
    // Subtracting fractions can leave a long tail of digits, so the result is rounded to cents.
    // With 32.5 paid of 40 it is 7.5; with no waiting rung it is 0, which empties the text.
    const missing = roundToCents(Math.max(0, next - paid));
    // Without a waiting rung the bar measures against the last target, as in '3000/3000'.
    const target = next || (chargemx.at(-1)?.target ?? 0);
    this.totalTxt.text = richText('当前已充值x', paid);
    this.missingTxt.text = missing ? richText('再充值x即可领取下档奖励', missing) : '';
    this.bar.value = paid / target;
    this.bar.text = `${paid}/${target}`;
    this.rungs.items = chargemx;
    this.rungs.scrollToOpen(chargemx.map(({ rewardstatus }) => rewardstatus));
  }
}

class RechargeCourtesyGraphWorker extends LadderGraphWorker<RechargeCourtesyPanel, 'LIFT_TIME_RECHARGE'> {
  constructor(panel: RechargeCourtesyPanel) {
    super('RecharGecourtestGraphWorker', panel, 'LIFT_TIME_RECHARGE', ShopEnum.RECHARGE_DIAMOND);
    this.onInfo((reply) => panel.setInfo(reply));
    this.onClaim('LIFT_TIME_RECHARGE_GET');
    panel.btnShop.on('tap', () => this.leaveForShop());
    // The claim needs the rung's own `id`, not its index. A locked status matches neither branch
    // of `press`, so such a rung sends nothing and doesn't lead to the shop.
    panel.rungs.on('.click', ({ id, rewardstatus }: Rung) => {
      this.press(rewardstatus, () => send('LIFT_TIME_RECHARGE_GET', { id, type: 0 }));
    });
  }
}

/** Rewards for all that an account has ever paid; the rungs open one after the other. */
export default activityModule({
  pictures: [background],
  panel: () => new RechargeCourtesyPanel(),
  worker: (panel) => new RechargeCourtesyGraphWorker(panel),
});
