/*
 * Builds four reward ladders, each for an amount paid or spent, from one panel, one worker and a
 * record of settings per ladder. The reply to the info command reaches the panel, which keeps the
 * total and passes the rungs to the list; the view of a rung is worked out from that rung and the
 * kept total. A click travels the other way, from the list to the worker, which claims the rung by
 * its id. Another ladder of this kind needs just another record.
 */
import { ShopEnum, StageClosePanel } from '../../../../common';
import { activityModule, type RowView } from '../../../../common/eventWindow';
import { label, picture, row } from '../../../../engine';
import { send } from '../../../../model';
import { type Message, RewardState } from '../../../../protocol';
import { AppConfig, ColorEnum, t } from '../../../../tables';
import { frame, LadderGraphWorker, RungList, roundToCents, rungView, stateLine } from './rungs';

type Rung = Pick<Message<'CommonRewardInfo'>, 'num' | 'status' | 'articlelist'>;

/** A ladder on what was paid or spent, today or during the event. */
interface Ladder {
  worker: string;
  info: `${'LEI' | 'RI'}_${'CHONG' | 'XIAO'}_INFO`;
  claim: `${'LEI' | 'RI'}_${'CHONG' | 'XIAO'}_GET`;
  background: string;
  /** Only for a background without a title of its own. */
  title?: string;
  hasPumpkin?: boolean;
  head: (total: number) => string;
  rung: (rung: Rung, total: number) => RowView;
  shop: number;
}

/** Rungs that show how much money is missing. */
export const forMoney =
  (color?: string) =>
  ({ num, status, articlelist }: Rung, paid: number): RowView => ({
    ...rungView(status, t('累计充值x元', [num]), articlelist),
    ...stateLine(status, t('再充x元', [roundToCents(num - paid)]), color),
  });

/**
 * Shows progress instead of a missing amount: 300 spent on a rung of 500 reads "300/500", and 700
 * spent reads "700/500", as nothing caps it. The name is written after the spread, so it wins over
 * one that rungView may return.
 */
const forDiamonds =
  (title: string, waiting: string) =>
  ({ num, status, articlelist }: Rung, spent: number): RowView => ({
    ...rungView(status, t(title, [num]), articlelist, waiting),
    name: `${spent}/${num}`,
    nameColor: status === RewardState.ready ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE,
  });

class TotalPanel extends StageClosePanel {
  private readonly headTxt;
  readonly rungs;
  private total = 0;

  constructor(private readonly ladder: Ladder) {
    super({ picture: AppConfig.BG_URL + ladder.background });
    const head = row(this.body, { centerX: 0, y: frame.top, space: 8, align: 'middle' });
    if (ladder.title) {
      picture(this.body, { src: ladder.title, centerX: 0, y: 182 });
      picture(head, { src: 'caristmasrecharge/yellow_stars.png' });
    }
    this.headTxt = label(head, { look: 'value' });
    // The callback reads the total when it is called, not when the list is built, so a later reply
    // needs no new list.
    this.rungs = new RungList<Rung>(this.body, { y: frame.top + 48, view: (rung) => ladder.rung(rung, this.total) });
    if (ladder.hasPumpkin)
      picture(this.body, { src: 'caristmasrecharge/pumpkin.png', right: -14, bottom: -20, touchable: false });
  }

  setInfo({ rewardinfo, number }: { rewardinfo: Rung[]; number: number }): void {
    // Has to come before the rungs are assigned: rows drawn by that assignment would otherwise be
    // worked out from the previous total.
    this.total = number;
    this.headTxt.text = this.ladder.head(number);
    this.rungs.items = rewardinfo;
  }
}

class TotalGraphWorker extends LadderGraphWorker<TotalPanel, Ladder['info']> {
  constructor(panel: TotalPanel, { worker, info, claim, shop }: Ladder) {
    super(worker, panel, info, shop);
    this.onInfo((reply) => panel.setInfo(reply));
    this.onClaim(claim);
    // Type is fixed at 0 here, while the worker with two tabs sends the index of the tab in that
    // field.
    panel.rungs.on('.click', ({ status }: Rung, id: number) => this.press(status, () => send(claim, { id, type: 0 })));
  }
}

const moduleOf = (ladder: Ladder) =>
  activityModule({
    pictures: [ladder.background],
    panel: () => new TotalPanel(ladder),
    worker: (panel) => new TotalGraphWorker(panel, ladder),
  });

export const LeiChongModule = moduleOf({
  worker: 'LeiChongGraphWorker',
  info: 'LEI_CHONG_INFO',
  claim: 'LEI_CHONG_GET',
  background: 'recharge_bg.png',
  title: 'caristmasrecharge/lei_charge_bg.png',
  // The same key as in forMoney, which fills in the threshold of a rung; here it gets the amount
  // paid.
  head: (paid) => t('累计充值x元', [roundToCents(paid)]),
  rung: forMoney(ColorEnum.COLOR_YELLOW_TEXT),
  shop: ShopEnum.RECHARGE_DIAMOND,
});

export const RiChongModule = moduleOf({
  worker: 'RiChongGraphWorker',
  info: 'RI_CHONG_INFO',
  claim: 'RI_CHONG_GET',
  background: 'recharge_bg.png',
  title: 'caristmasrecharge/ri_charge_bg.png',
  hasPumpkin: true,
  head: (paid) => t('今日累计充值x元', [paid]),
  rung: forMoney(),
  shop: ShopEnum.RECHARGE_DIAMOND,
});

export const RiXiaoModule = moduleOf({
  worker: 'RiXiaoGraphWorker',
  info: 'RI_XIAO_INFO',
  claim: 'RI_XIAO_GET',
  background: 'consume_bg.png',
  head: (spent) => t('今日累计消耗x砖石', [spent]),
  rung: forDiamonds('今日累计消耗x钻石', '充值'),
  shop: ShopEnum.RECHARGE_DIAMOND,
});

export const LeiXiaoModule = moduleOf({
  worker: 'LeiXiaoGraphWorker',
  info: 'LEI_XIAO_INFO',
  claim: 'LEI_XIAO_GET',
  background: 'consume_bg2.png',
  head: (spent) => t('累计消耗xx钻石', [spent]),
  rung: forDiamonds('消耗x钻石档位', '前往'),
  shop: ShopEnum.ROYAL_CHEST,
});
