import { CloseType, norTabs, PanelModule, rankIcon, StageClosePanel, TabGraphWorker } from '../../common';
import { type Prize, PrizeRow, placeRange, prizeRowWidth } from '../../common/activity';
import { button, label, list, markup, Node, picture } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { send, userInfo } from '../../model';
import { ColorEnum, DataBase, Locale, t } from '../../tables';

const boardHeight = 780;
const line = { look: 'value', align: 'center', valign: 'middle', overflow: 'shrink' } as const;

interface PrizeKind {
  name: string;
  command: 'FORMAT_REWARD_INFO' | 'FORMAT_SETTLEMENT_INFO';
  heading: string;
  note: string;
  ofLeagues: boolean;
}

/** What the end of the season brings, one row for each league or place. */
const leagueColumn = {
  rankText: ({ rank }: Prize) => DataBase.getElementById('rank', Number(rank))?.name ?? t('其他段位'),
  rankIcon: ({ rank }: Prize) => rankIcon(Number(rank)),
};

class PrizeTab extends Node {
  readonly rows;
  readonly btnRank;

  constructor({ heading, note, ofLeagues }: PrizeKind) {
    super(null, { width: 656, height: 900 });
    const slice = '20,20,20,20';
    const board = picture(this, { src: 'library/centerbg2.png', slice, x: 12, y: 66, width: 632, height: boardHeight });
    label(board, { ...line, size: 29, text: t(heading), x: 11, y: 14, width: 290, height: 50 });
    label(board, { ...line, size: 29, text: t('奖励'), x: 341, y: 14, width: 220, height: 50 });
    this.rows = list<Prize>(board, {
      x: 11,
      y: 70,
      width: prizeRowWidth,
      height: boardHeight - (ofLeagues ? 160 : 230),
      row: (parent) => new PrizeRow(parent, ofLeagues ? leagueColumn : { rankText: placeRange }),
    });
    const colors = Array(4).fill(ColorEnum.COLOR_YELLOW_TEXT);
    const text = Locale.getHtmlString(note, colors) ?? '';
    markup(board, {
      look: 'caption',
      text,
      x: 20,
      bottom: 14,
      width: 592,
      height: 60,
      align: 'center',
      valign: 'middle',
      wrap: true,
    });
    this.btnRank = button(board, { look: 'yellow', text: t('查看排名'), centerX: 0, bottom: 84, visible: !ofLeagues });
  }
}

class PrizeGraphWorker extends TabGraphWorker<PrizeTab> {
  constructor(
    tab: PrizeTab,
    private readonly kind: PrizeKind,
  ) {
    super(kind.name, tab);
    this.hearWhileShown(kind.command, ({ rewardlist }) => {
      tab.rows.items = rewardlist;
      tab.btnRank.disabled = userInfo.level < userInfo.rankingunlocklv;
    });
    tab.btnRank.on('tap', () => factories.get('BattleRankFactory').startFactory(1));
  }

  protected override onSelect(): void {
    send(this.kind.command);
  }
}

const leagues: PrizeKind = {
  name: 'FormatRewardRankGraphWorker',
  command: 'FORMAT_REWARD_INFO',
  heading: '段位',
  note: '赛季结束后',
  ofLeagues: true,
};
const places: PrizeKind = {
  name: 'FormatSettlementGraphWorker',
  command: 'FORMAT_SETTLEMENT_INFO',
  heading: '名次',
  note: '赛季结束后，达到x段位',
  ofLeagues: false,
};

class FormatChallengePanel extends StageClosePanel {
  readonly norTab = norTabs(this.body, { y: 70, width: 656, height: 900, buttonWidth: 260, space: 20 });
  readonly reward = new PrizeTab(leagues);
  readonly settle = new PrizeTab(places);

  constructor() {
    super({ height: 950, closeType: CloseType.both, title: t('联赛挑战') });
    this.norTab.addTab(t('结算奖励'), this.reward);
    this.norTab.addTab(t('排行奖励'), this.settle);
  }
}

/** What the end of the season brings. */
export default class FormatChallengeModule extends PanelModule {
  readonly panel = new FormatChallengePanel();
  override readonly graphWorkers = [
    new PrizeGraphWorker(this.panel.reward, leagues),
    new PrizeGraphWorker(this.panel.settle, places),
    new GraphWorker('FormatChallengeGraphWorker', this.panel),
  ];

  override start(tab: unknown = 0): void {
    super.start();
    this.panel.norTab.open(Number.parseInt(`${tab}`, 10) || 0);
  }
}
