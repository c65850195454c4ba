/*
 * Shows a daily ladder and one for the whole event behind two tabs, with a single reply carrying
 * the data of both. The worker remembers which tab is shown, and a reply fills just that page, so
 * a change of tab sends a new request. Position 0 or 1 ties everything together: tab names, pages,
 * red dots and the type sent with a claim must keep the same order. Each event supplies a record
 * that turns its reply into two page views and says how a rung is drawn and claimed.
 */
import { changeTimeToDateFormat, norTabs, ShopEnum, StageClosePanel, setComponentRed } from '../../../../common';
import { type ActivityWindow, activityModule, type RowView } from '../../../../common/eventWindow';
import { label, Node, picture, row } from '../../../../engine';
import { latest, onReply, redDots, send } from '../../../../model';
import type { Message, Reply } from '../../../../protocol';
import { AppConfig, t } from '../../../../tables';
import { addLine, frame, LadderGraphWorker, RungList, rungView, stateLine } from './rungs';
import { forMoney } from './totals';

/**
 * The id is optional because one event claims a rung by its place in the list and the other by the
 * id in the reply.
 */
type Rung = Pick<Message<'TotaDiamondReward'>, 'num' | 'status' | 'articlelist'> & { id?: number };
type InfoCommand = 'CARISTMAS_RECHARGE_INFO' | 'HALLOWEEN_INFO';

interface PageView {
  rungs: Rung[];
  total: number;
  head: string;
  note: string;
}

/** Today's ladder and the whole event's, behind two tabs. */
interface Ladders<Info extends InfoCommand> {
  worker: string;
  info: Info;
  claim: 'CARISTMAS_RECHARGE_GET' | 'HALLOWEEN_REWARD_GET';
  background: string;
  tabs: [string, string];
  isDecorated?: boolean;
  help?: { title: string; content: string };
  /**
   * Daily page first, then the whole event, matching the order of tabs and tips.
   */
  pages: (reply: Reply<Info>) => [PageView, PageView];
  rung: (rung: Rung, total: number) => RowView;
  /** The id that claims a rung. */
  idOf: (rung: Rung, index: number) => number | undefined;
  /** The red dots of the tabs. */
  tips: () => boolean[];
  shop?: number;
}

type Look = Pick<Ladders<InfoCommand>, 'background' | 'tabs' | 'isDecorated' | 'help' | 'rung'>;

/**
 * The 62 is made up of 50 for the tab buttons and a gap of 12.
 */
const pageTop = frame.top + 62;

class LadderPage extends Node {
  private readonly headTxt;
  private readonly noteTxt = addLine(this, { look: 'caption', y: frame.bottom - 30 });
  readonly rungs;
  private total = 0;

  constructor({ isDecorated, rung }: Look) {
    super(null, { width: 680 });
    const head = row(this, { centerX: 0, y: pageTop, space: 8, align: 'middle' });
    if (isDecorated) picture(head, { src: 'caristmasrecharge/yellow_stars.png' });
    this.headTxt = label(head, { look: 'amount' });
    this.rungs = new RungList<Rung>(this, { y: pageTop + 44, bottom: frame.bottom - 36, view: (one) => rung(one, this.total) });
  }

  setInfo({ rungs, total, head, note }: PageView): void {
    // Stored first, since the view callback of the list reads it.
    this.total = total;
    this.headTxt.text = head;
    this.noteTxt.text = note;
    this.rungs.items = rungs;
  }
}

class TwoTabPanel extends StageClosePanel {
  readonly norTab = norTabs(this.body, { width: 680, tabY: frame.top, buttonWidth: 230, buttonHeight: 50, space: 40 });
  readonly pages;

  constructor(look: Look) {
    super({ picture: AppConfig.BG_URL + look.background });
    this.pages = look.tabs.map((name) => {
      const page = new LadderPage(look);
      this.norTab.addTab(t(name), page);
      return page;
    });
    if (look.help) this.setHelpInfo(t(look.help.title), t(look.help.content));
    if (look.isDecorated) picture(this.body, { src: 'caristmasrecharge/pumpkin.png', right: -14, bottom: -20, touchable: false });
  }

  /**
   * Writes unlit dots as well, which clears old ones. There must be no more entries than tabs, as
   * a button is assumed to exist for each.
   */
  setTip(tips: boolean[]): void {
    for (const [index, isLit] of tips.entries()) setComponentRed(this.norTab.getBtn(index)!, isLit);
  }
}

class TwoTabGraphWorker<Info extends InfoCommand> extends LadderGraphWorker<TwoTabPanel, Info> {
  private shownTab = 0;

  constructor(
    panel: TwoTabPanel,
    private readonly ladders: Ladders<Info>,
  ) {
    const { worker, info, claim, shop, pages, idOf, tips } = ladders;
    super(worker, panel, info, shop);
    this.onInfo((reply) => {
      // Both views are built but one is used; the hidden page keeps its old content until its tab
      // is selected and the next reply arrives.
      panel.pages[this.shownTab].setInfo(pages(reply)[this.shownTab]);
      panel.setTip(tips());
    });
    this.onClaim(claim);
    // The dots may change without a new info reply, so they are also refreshed here.
    onReply(this, 'NEW_TIP', () => panel.setTip(tips()));
    panel.norTab.on('.select', () => this.select(panel.norTab.selectIndex));
    panel.pages.forEach(({ rungs }, type) => {
      rungs.on('.click', (rung: Rung, index: number) =>
        this.press(rung.status, () => send(claim, { id: idOf(rung, index), type })),
      );
    });
  }

  override begin(window: ActivityWindow, tab: unknown = 0): void {
    // Whatever does not truncate to 1 opens the first tab: "1" and 1.7 give 1, while 2, -1 and
    // text that is no number give 0.
    this.shownTab = Math.trunc(Number(tab)) === 1 ? 1 : 0;
    // The field above is already up to date, so if this assignment emits '.select', the handler
    // sees no change and sends no extra request.
    this.base.norTab.selectIndex = this.shownTab;
    this.base.setTip(this.ladders.tips());
    super.begin(window);
  }

  /** Every change of tab asks the server again. */
  private select(index: number): void {
    if (index === this.shownTab) return;
    this.shownTab = index;
    this.ask();
  }
}

const moduleOf = <Info extends InfoCommand>(ladders: Ladders<Info>) =>
  activityModule({
    pictures: [ladders.background],
    panel: () => new TwoTabPanel(ladders),
    worker: (panel) => new TwoTabGraphWorker(panel, ladders),
  });

const closingNote = (key: string, time: number) => t(key, [changeTimeToDateFormat(time, 'MM-dd hh:mm')]);

export const ChristmasRechargeModule = moduleOf({
  worker: 'CaristmasRechargeGrpahWorker',
  info: 'CARISTMAS_RECHARGE_INFO',
  claim: 'CARISTMAS_RECHARGE_GET',
  background: 'caristmas_recharge_bg.png',
  tabs: ['单日充值', '累计充值'],
  isDecorated: true,
  help: {
    title: '充值送好礼说明',
    content: '1.活动期间，已充值的玩家可在【充值送好礼】的【单日充值】和【累计充值】中领取额外奖励（仅限钻石充值）',
  },
  pages: ({ rewardlist1, rewardlist2, todayrecharge, totalrecharge, endtime }) => [
    {
      rungs: rewardlist1,
      total: todayrecharge,
      head: t('今日累计充值x元', [todayrecharge]),
      note: t('单日充值活动，每日24点充值，未领取奖励将通过邮箱发送'),
    },
    {
      rungs: rewardlist2,
      total: totalrecharge,
      head: t('累计充值x元', [totalrecharge]),
      note: closingNote('累计充值活动，1日24点关闭，未领取奖励将通过邮箱发送', endtime),
    },
  ],
  rung: forMoney(),
  // The place in the list is what gets claimed, so the page must pass on the rungs in the order of
  // the reply.
  idOf: (_, index) => index,
  tips() {
    // Before the first reply there is nothing to read, and both dots stay off.
    const { todayred, totalred } = latest('CARISTMAS_RECHARGE_INFO') ?? {};
    return [!!todayred, !!totalred];
  },
  shop: ShopEnum.RECHARGE_DIAMOND,
});

/** What is still missing for the next reward; the total spent once all are reached. */
function spendingHead(rungs: Rung[], spent: number): string {
  // Relies on rungs in ascending order. With rungs of 100, 500 and 1000, 300 spent leaves 200 to
  // go; exactly 500 spent counts as reached, so the next is 1000 and 500 is shown.
  const next = rungs.find(({ num }) => num > spent);
  return next ? t('累计消耗x砖石', [next.num - spent]) : t('累计消耗xx钻石', [spent]);
}

export const HalloweenMasonryModule = moduleOf({
  worker: 'HalloweenMasonryGraphWorker',
  info: 'HALLOWEEN_INFO',
  claim: 'HALLOWEEN_REWARD_GET',
  background: 'halloween_masonry_bg.png',
  tabs: ['单日消耗', '累计消耗'],
  // Despite their names, the two recharge totals are used here as diamonds spent.
  pages: ({ rewardlist, rewardlist2, todayrecharge, totalrecharge, endtime }) => [
    {
      rungs: rewardlist,
      total: todayrecharge,
      head: t('今日累计消耗x砖石', [todayrecharge]),
      note: t('单日消耗钻石奖励，每日24点重置'),
    },
    {
      rungs: rewardlist2,
      total: totalrecharge,
      head: spendingHead(rewardlist2, totalrecharge),
      note: closingNote('活动期间消耗钻石活动，将于x点关闭', endtime),
    },
  ],
  rung: ({ num, status, articlelist }, spent) => ({
    ...rungView(status, t('消耗x钻石档位', [num]), articlelist, '未达成'),
    ...stateLine(status, t('在消耗x砖石', [num - spent])),
  }),
  idOf: ({ id }) => id,
  // The names of the two red dots are swapped: 'Cumulative' is the dot of the daily tab.
  tips: () => [redDots.has('Halloween_Cumulative_Red'), redDots.has('Halloween_Days_Red')],
});
