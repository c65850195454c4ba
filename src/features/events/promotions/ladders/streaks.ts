/*
 * Builds two windows for rewards on the number of days with a purchase: one with a tab for each of
 * two amounts, the other with a daily gift and a luxury rung above its list. Both show their rungs
 * in a `DayList`, which needs the number of days reached besides the rungs. The first counts these
 * days from the states of its rungs, the second takes them from the reply. Their workers share
 * `StreakGraphWorker`, so a ready rung is claimed at once and an unreached one asks before it
 * leads to the shop.
 */
import { Alert, CloseType, norTabs, richText, ShopEnum, StageClosePanel, setComponentRed, showAlert } from '../../../../common';
import { ActivityRow, activityModule, claimButton, type RowOptions, type RowView } from '../../../../common/eventWindow';
import { markup, Node, picture } from '../../../../engine';
import { latest, onReply, send } from '../../../../model';
import {
  ActivityEnum,
  type CommandName,
  type Message,
  type Reply,
  RewardState,
  StreakRung,
  StreakTier,
} from '../../../../protocol';
import { AppConfig, ColorEnum, t } from '../../../../tables';
import { getActiveTips } from '../../registry';
import { DailyGift } from './dailyGift';
import { addLine, frame, LadderGraphWorker, RungList, rungView } from './rungs';

// Ladders on the number of days with a purchase.

type Rung = Message<'Continuous'>;

/**
 * Writes both numbers in one line, such as 3/7, with `color` for the number reached.
 */
const daysLine = (reached: number, { day }: Rung, color?: string) => richText('累计达成天数', [reached, day], color);

/** The last rung of a list has a frame of its own. */
class DayList extends RungList<Rung> {
  private reached = 0;

  constructor(parent: Node, options: { y: number; bottom?: number } & Omit<RowOptions<Rung>, 'view'>) {
    // Made before `super` has run, so it must not be called until the constructor is through: it
    // reads `reached` and `items` from `this`. It looks them up when a row is drawn, not when the
    // list is created.
    const view = (rung: Rung, index: number): RowView => {
      const color = rung.status === RewardState.waiting ? ColorEnum.COLOR_WHITE : ColorEnum.COLOR_GREEN_TEXT;
      return {
        ...rungView(rung.status, daysLine(this.reached, rung, color), rung.rewards),
        isGrand: index === this.items.length - 1,
      };
    };
    super(parent, { ...options, view });
  }

  setInfo(rungs: Rung[], reached: number): void {
    // Comes before the items, because the rows drawn for them read it.
    this.reached = reached;
    this.items = rungs;
  }
}

/** Asks before an unreached rung leads to the shop. */
class StreakGraphWorker<Panel extends StageClosePanel, Info extends CommandName> extends LadderGraphWorker<Panel, Info> {
  /**
   * `press` calls this for a waiting rung. The way to the shop is taken only on confirmation;
   * cancelling leaves the window as it is.
   */
  protected override pressUnreached(): void {
    showAlert(t('是否前往充值'), { flag: Alert.CONFIRM_CANCEL, confirm: () => this.leaveForShop() });
  }
}

class ContinuousRechargePanel extends StageClosePanel {
  private readonly norTab = norTabs(this.body, { width: 680, tabY: frame.top, buttonWidth: 230, buttonHeight: 50, space: 40 });
  private readonly todayTxt = addLine(this.body, { y: frame.top + 60 });
  /**
   * Uses `norTab`, which must therefore be set first. `setInfo` later writes the amounts into the
   * tab titles.
   */
  readonly tiers = [0, 1].map((tier) => {
    const page = new Node();
    this.norTab.addTab(t('X元累充', [tier]), page);
    // Ends at 1014 and leaves room for the line that starts at 1020.
    return new DayList(page, { y: frame.top + 104, bottom: frame.bottom - 36 });
  });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}con_recharge_bg.png` });
    addLine(this.body, { look: 'caption', text: t('未领取的奖励请及时领取'), y: frame.bottom - 30 });
    this.showHelpFor([0, 0]);
  }

  setInfo({ continone, contintwo, daymoney, gear, gear2 }: Reply<'CONTINUOUS_RECHARGE_INFO'>): void {
    [continone, contintwo].forEach((rungs, tier) => {
      // A rung that is no longer waiting stands for a day that was reached: one claimed, one ready
      // and five waiting give 2.
      const reached = rungs.filter(({ status }) => status !== RewardState.waiting).length;
      this.tiers[tier].setInfo(
        [...rungs].sort((a, b) => a.day - b.day),
        reached,
      );
      this.norTab.getBtn(tier)!.text = t('X元累充', [tier ? gear2 : gear]);
    });
    this.todayTxt.text = richText('今日已充值', daymoney, '#ffcc00');
    this.showHelpFor([gear, gear2]);
  }

  setTips(tips: boolean[]): void {
    // The position in `tips` is the index of the tab, so there must be a tab for each entry.
    for (const [tier, isLit] of tips.entries()) setComponentRed(this.norTab.getBtn(tier)!, isLit);
  }

  private showHelpFor(amounts: number[]): void {
    this.setHelpInfo(t('连续充值说明'), t('连续充值说明内容', amounts));
  }
}

class ContinuousRechargeGraphWorker extends StreakGraphWorker<ContinuousRechargePanel, 'CONTINUOUS_RECHARGE_INFO'> {
  constructor(panel: ContinuousRechargePanel) {
    super('ContinuousRechargeGraphWorker', panel, 'CONTINUOUS_RECHARGE_INFO', ShopEnum.RECHARGE_DIAMOND, { refusal: 'told' });
    // The tips are read at the time of the call. They are shown after a reply and again on
    // 'NEW_TIP', since either can arrive without the other.
    const showTips = () => panel.setTips(getActiveTips(ActivityEnum.Activity_ContinuousRecharge));
    this.onInfo((reply) => {
      panel.setInfo(reply);
      showTips();
    });
    onReply(this, 'NEW_TIP', showTips);
    this.onClaim('CONTINUOUS_RECHARGE_GETREWARD', { showsFirst: true });
    this.askAfterPurchase();
    panel.tiers.forEach((rungs, tier) => {
      rungs.on('.click', ({ status, day }: Rung) => {
        // `id` is the day and not the index, because the rows have been sorted. The type is
        // counted up from the first tier, so the tiers' numbers must follow each other.
        this.press(status, () => send('CONTINUOUS_RECHARGE_GETREWARD', { id: day, type: StreakTier.first + tier }));
      });
    });
  }
}

/** Two ladders, each for the days on which its amount was paid. */
export const ContinuousRechargeModule = activityModule({
  pictures: ['con_recharge_bg.png'],
  panel: () => new ContinuousRechargePanel(),
  worker: (panel) => new ContinuousRechargeGraphWorker(panel),
  releasesOnClose: true,
});

/**
 * Shared by the list and the luxury rung, so that their rewards have the same gaps and signs.
 */
const withPlusSigns: Omit<RowOptions<Rung>, 'view'> = {
  space: 45,
  // The sign starts 7 beyond the edge of its cell, in the gap of 45 before the next reward, so the
  // last reward gets none. It takes no touches.
  decorate(cell, _, isLast) {
    if (!isLast) picture(cell, { src: 'ncontinuousrecharge/additem.png', x: cell.width + 7, centerY: 0, touchable: false });
  },
};

/** Has a badge instead of a title, and the count of days instead of a button until it is reached. */
class LuxuryRung extends ActivityRow<Rung> {
  private readonly daysTxt = markup(this.face, {
    look: 'amount',
    right: 18,
    y: 66,
    width: 260,
    height: 60,
    align: 'right',
    valign: 'middle',
  });

  constructor(parent: Node) {
    // Passing null instead of a button leaves an unreached rung without one, and the count of days
    // is shown in that place.
    const view = ({ status, rewards }: Rung) => ({
      state: status,
      text: '',
      rewards,
      button: claimButton(status, null),
      isGrand: true,
    });
    // Passes no index, as there is a single rung; the worker puts in 0.
    const press = (rung: Rung) => this.emit('.click', rung);
    super(parent, { ...withPlusSigns, width: frame.width, arrangement: 'titled', view, press });
    this.daysTxt.restyle({ wrap: true, overflow: 'shrink' });
    picture(this.face, { src: 'ncontinuousrecharge/icon.png', x: 12, y: 8 });
  }

  setInfo(rung: Rung | undefined, reached: number): void {
    // A reply may come without a luxury rung. The row is then hidden and its old content left as
    // it was.
    this.visible = !!rung;
    if (!rung) return;
    this.show(rung, 0);
    // Emptied once the rung is reached, to make room for the button.
    this.daysTxt.text = rung.status === RewardState.waiting ? daysLine(reached, rung) : '';
  }
}

class NewContinuousRechargePanel extends StageClosePanel {
  /**
   * The gift reaches from 304 to 390, the luxury rung starts at 398 and the list at 562. A change
   * in one height has to move what lies below.
   */
  readonly gift = new DailyGift(this.body, { x: frame.x, y: frame.top + 40, width: frame.width });
  readonly luxury = new LuxuryRung(this.body).set({ x: frame.x, y: frame.top + 134, visible: false });
  readonly rungs = new DayList(this.body, { ...withPlusSigns, y: frame.top + 298 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}ncontinuousrecharge_bg.png`, closeType: CloseType.both });
    picture(this.body, { src: 'ncontinuousrecharge/yellow_stars.png', x: 34, y: frame.top - 2 });
    addLine(this.body, { look: 'amount', text: t('活动期间'), x: 76, y: frame.top - 2, width: 570, align: 'left' });
    this.setHelpInfo(t('提示'), t('新连续充值活动说明'));
  }

  setInfo({ continone, othercontinone, daynum, reward }: Reply<'NEW_CONTINUOUS_RECHARGE_INFO'>): void {
    // Without a gift in the reply the row keeps what it showed before.
    if (reward) this.gift.setInfo(reward);
    this.luxury.setInfo(othercontinone, daynum);
    // The order of the reply is kept, because a claim sends the index in this list.
    this.rungs.setInfo(continone, daynum);
  }
}

class NewContinuousRechargeGraphWorker extends StreakGraphWorker<NewContinuousRechargePanel, 'NEW_CONTINUOUS_RECHARGE_INFO'> {
  constructor(panel: NewContinuousRechargePanel) {
    super('NewContinuousRechargeGraphWorker', panel, 'NEW_CONTINUOUS_RECHARGE_INFO', ShopEnum.RECHARGE_DIAMOND);
    this.onInfo((reply) => panel.setInfo(reply));
    // The rungs and the daily gift are claimed by different commands, and both count as claims of
    // this window.
    this.onClaim(['NEW_CONTINUOUS_RECHARGE_GET', 'NEW_CONTINUOUS_RECHARGE_LOADING'], { showsFirst: true });
    // The first listed rung and the luxury one both send id 0, so `type` has to tell them apart.
    const press = ({ status }: Rung, id: number, type: number) =>
      this.press(status, () => send('NEW_CONTINUOUS_RECHARGE_GET', { id, type }));
    panel.rungs.on('.click', (rung: Rung, index: number) => press(rung, index, StreakRung.listed));
    panel.luxury.on('.click', (rung: Rung) => press(rung, 0, StreakRung.luxury));
    panel.gift.on('tap', () => {
      // The row can be tapped in any state, so the latest reply is checked here. Unless the gift
      // is ready, a tap sends nothing, and unlike a rung it doesn't lead to the shop.
      if (latest('NEW_CONTINUOUS_RECHARGE_INFO')?.reward?.state === RewardState.ready) send('NEW_CONTINUOUS_RECHARGE_LOADING');
    });
  }
}

/** One ladder for days with any purchase, with a daily gift and a luxury rung. */
export const NewContinuousRechargeModule = activityModule({
  pictures: ['ncontinuousrecharge_bg.png'],
  panel: () => new NewContinuousRechargePanel(),
  worker: (panel) => new NewContinuousRechargeGraphWorker(panel),
});
