/*
 * Shows two tables of season rewards in the tabs of one window: one by league, one by place in the
 * ranking. Both tabs share a layout and differ in their headings, their row builder and their
 * height. A worker per tab sends that tab's command and puts the accepted list into its table. A
 * third worker links the button under the second table to the ranking screen. The module builds
 * the panel first, hands its tabs to the workers, and opens the tab asked for on start.
 */
import { norTabs, PanelModule, rankIcon, StageClosePanel, TabGraphWorker } from '../../common';
import { type Prize, PrizeRow, placeRange, prizeRowWidth } from '../../common/eventWindow';
import { button, label, list, markup, Node, picture } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { send, userInfo } from '../../model';
import { ColorEnum, Locale, t } from '../../tables';

const boardHeight = 780;
const trophyRankingTab = 1;
const line = { look: 'value', align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** A table of rewards for the end of the season, with a note under it. */
class PrizeTab extends Node {
  protected readonly board = picture(this, {
    src: 'library/centerbg2.png',
    slice: '20,20,20,20',
    x: 12,
    y: 66,
    width: 632,
    height: boardHeight,
  });
  private readonly rows;

  /**
   * The subclass supplies the height of the table and the builder of its rows; both are spread
   * into the list's options below.
   */
  constructor(heading: string, note: string, rows: { height: number; row: (parent: Node) => PrizeRow }) {
    super(null, { width: 656, height: 900 });
    const { board } = this;
    label(board, { ...line, size: 29, text: t(heading), x: 11, y: 14, width: 270, height: 50 });
    label(board, { ...line, size: 29, text: t('奖励'), x: 341, y: 14, width: 220, height: 50 });
    this.rows = list<Prize>(board, { x: 11, y: 70, width: prizeRowWidth, ...rows });
    // The same colour is passed four times as the arguments of the text. Should the lookup give
    // nothing, the note stays empty.
    const text = Locale.getHtmlString(note, Array(4).fill(ColorEnum.COLOR_YELLOW_TEXT)) ?? '';
    markup(board, { ...line, look: 'caption', text, x: 20, bottom: 14, width: 592, height: 60, wrap: true });
  }

  setInfo(prizes: Prize[]): void {
    this.rows.items = prizes;
  }
}

/** A league is shown by its badge; league 0 stands for all leagues without a row. */
const leagueColumn = {
  // A missing or unreadable rank is treated like 0, since `Number` then gives NaN, which is falsy
  // too. Otherwise the text is empty and the badge speaks for itself.
  rankText: ({ rank }: Prize) => (Number(rank) ? '' : t('其他段位')),
  rankIcon: ({ rank }: Prize) => rankIcon(Number(rank)),
};

class FormatRewardRankPanel extends PrizeTab {
  constructor() {
    super('段位', '赛季结束后', { height: boardHeight - 160, row: (parent) => new PrizeRow(parent, leagueColumn) });
  }
}

class FormatSettlementPanel extends PrizeTab {
  readonly btnRank = button(this.board, { look: 'yellow', text: t('查看排名'), centerX: 0, bottom: 84 });

  constructor() {
    const row = (parent: Node) => new PrizeRow(parent, { rankText: placeRange });
    // The table is 780 - 230 = 550 high, 70 less than the one for leagues. Starting at 70 it ends
    // at 620, which leaves room for the button above the note.
    super('名次', '赛季结束后，达到x段位', { height: boardHeight - 230, row });
  }

  override setInfo(prizes: Prize[]): void {
    super.setInfo(prizes);
    // Decided anew with each reply: a player below the unlock level sees the button but cannot use
    // it.
    this.btnRank.disabled = userInfo.level < userInfo.rankingunlocklv;
  }
}

class PrizeGraphWorker extends TabGraphWorker<PrizeTab> {
  constructor(
    name: string,
    tab: PrizeTab,
    private readonly command: 'FORMAT_REWARD_INFO' | 'FORMAT_SETTLEMENT_INFO',
  ) {
    super(name, tab);
    // A reply fills the table only while its tab is shown.
    this.onAcceptedWhileShown(command, ({ rewardlist }) => tab.setInfo(rewardlist), { refusal: 'drawn' });
  }

  protected override ask(): void {
    // `command` is assigned after the base constructor has returned, so `ask` must not be called
    // from within that constructor.
    send(this.command);
  }
}

class FormatChallengePanel extends StageClosePanel {
  readonly norTab = norTabs(this.body, { y: 70, width: 656, height: 900, buttonWidth: 260, space: 20 });
  readonly reward = new FormatRewardRankPanel();
  readonly settle = new FormatSettlementPanel();

  constructor() {
    super({ height: 950, title: t('联赛挑战') });
    // The order of these calls sets the tab numbers: the league rewards are tab 0 and the ranking
    // rewards tab 1. The `start` argument of the module counts on that.
    this.norTab.addTab(t('结算奖励'), this.reward);
    this.norTab.addTab(t('排行奖励'), this.settle);
  }
}

class FormatChallengeGraphWorker extends GraphWorker<FormatChallengePanel> {
  constructor(panel: FormatChallengePanel) {
    super('FormatChallengeGraphWorker', panel);
    panel.settle.btnRank.on('tap', () => factories.get('BattleRankFactory').startFactory(trophyRankingTab));
  }
}

/** The rewards for the end of the season. */
export default class FormatChallengeModule extends PanelModule {
  /**
   * Must stay above `graphWorkers`: fields are initialised in order, and the workers take this
   * panel and its tabs.
   */
  readonly panel = new FormatChallengePanel();
  override readonly graphWorkers = [
    new PrizeGraphWorker('FormatRewardRankGraphWorker', this.panel.reward, 'FORMAT_REWARD_INFO'),
    new PrizeGraphWorker('FormatSettlementGraphWorker', this.panel.settle, 'FORMAT_SETTLEMENT_INFO'),
    new FormatChallengeGraphWorker(this.panel),
  ];

  override start(tab: unknown = 0): void {
    super.start();
    // The argument can be a number, a text or absent. '1' opens tab 1, while text without a
    // leading number parses to NaN and falls back to tab 0.
    this.panel.norTab.open(Number.parseInt(`${tab}`, 10) || 0);
  }
}
