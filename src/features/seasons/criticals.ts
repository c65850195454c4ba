import {
  avatarIcon,
  CloseType,
  CommonRankingRewardAlert,
  getHelpContent,
  getNameColor,
  gotoFunction,
  hear,
  highlight,
  levelBadge,
  medal,
  PanelModule,
  StageClosePanel,
  timeLeft,
} from '../../common';
import { box, button, label, list, markup, Node, picture, type Row, row } from '../../engine';
import { GraphWorker } from '../../framework';
import { send } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { PrizeRow } from './prizeRow';

type Ranked = Message<'CriticalstrikeRank'>;

const width = 608;
const rowHeight = 196;
const shopPage = 0;
const royalChests = 4;
const percent = (tenths: number) => `${Math.floor(tenths / 10)}%`;

/** A player with the critical damage of his dice, and how many he has of each quality. */
class CriticalstrikeRankElement extends Node implements Row<Ranked> {
  private readonly content = box(this, { width, height: rowHeight });

  constructor(parent: Node) {
    super(parent, { width, height: rowHeight });
  }

  show({ ranking, photo, playername, serveruid, level, score, dicenum }: Ranked): void {
    const { content } = this;
    content.clear();
    picture(content, { src: 'library/grid_bg_1.png', slice: '15,15,15,15', width, height: rowHeight });
    picture(content, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: 76 });
    medal(content, ranking, { x: 4, y: 3, size: 70 });
    picture(content, { src: avatarIcon(photo), x: 80, y: 6, width: 64, height: 64, fit: 'grow' });
    const middle = { valign: 'middle', overflow: 'shrink' } as const;
    const name = label(content, {
      look: 'value',
      text: playername,
      color: getNameColor(serveruid),
      x: 156,
      width: 340,
      height: 74,
      ...middle,
    });
    levelBadge(content, { x: 166 + Math.min(340, name.textWidth), y: 15, size: 46 }).text = level;

    const dice = row(content, { x: 18, y: 88, space: 8 });
    dicenum.forEach((count, i) => {
      const die = picture(dice, { src: `criticalstrikerank/baoshang_touzi_${i + 1}.png`, width: 88, height: 88 });
      label(die, { look: 'value', text: count, y: 54, width: 88, align: 'center' });
    });
    const value = { x: 424, width: 168, align: 'center', ...middle } as const;
    label(content, { look: 'caption', text: t('暴击伤害'), y: 88, height: 30, ...value });
    const plate = { src: 'criticalstrikerank/baoshang_wzd.png', slice: '14,14,14,14', x: 424, y: 122, width: 168, height: 50 };
    picture(content, plate);
    label(content, { look: 'good', size: 28, text: percent(score), y: 122, height: 48, ...value });
  }
}

class CriticalstrikeRankPanel extends StageClosePanel {
  private readonly timeTxt = markup(this.body, { look: 'amount', x: 0, y: 252, width: 656, height: 32, align: 'center' });
  private readonly rows = list<Ranked>(this.body, {
    x: 24,
    y: 292,
    width,
    height: 700,
    space: 10,
    row: (parent) => new CriticalstrikeRankElement(parent),
  });
  private readonly nothing = label(this.body, { look: 'heading', text: t('暂无记录'), centerX: 0, y: 600, visible: false });
  private readonly placeTxt = markup(this.body, { look: 'value', x: 30, bottom: 72, height: 34 });
  private readonly ownTxt = markup(this.body, { look: 'value', x: 30, bottom: 34, height: 34 });
  readonly levelUpBtn = button(this.body, { look: 'yellow', width: 210, text: t('前往提升'), right: 28, bottom: 34 });
  readonly btnComHelp = button(this.body, { skin: 'library/btn_help.png', x: 24, y: 24 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}baoshang_bg.png`, closeType: CloseType.both });
  }

  setInfo({ ranklist, ranking, criticalstrike, endtime }: Reply<'CRITICAL_STRIKE_RANK_INFO'>): void {
    this.rows.items = ranklist;
    this.nothing.visible = !ranklist.length;
    this.timeTxt.text = highlight('距离活动结束还有xx', timeLeft(endtime));
    this.placeTxt.text = highlight('我的名次', ranking > 0 ? ranking : t('未上榜'));
    this.ownTxt.text = highlight('我的暴击伤害', percent(criticalstrike));
  }
}

class CriticalstrikeRankGraphWorker extends GraphWorker<CriticalstrikeRankPanel> {
  constructor(panel: CriticalstrikeRankPanel) {
    super('CriticalstrikeRankGraphWorker', panel);
    hear(this, 'CRITICAL_STRIKE_RANK_INFO', (reply) => panel.setInfo(reply));
    hear(this, 'CRITICAL_STRIKE_RANK_REWARDSLIST', ({ rewardlist }) => {
      const addRows = (rows: Node) => {
        for (const [i, prize] of rewardlist.entries()) new PrizeRow(rows, false, 'paperTitle').show(prize, i);
      };
      new CommonRankingRewardAlert(addRows, getHelpContent(t('爆伤排行榜提示'))).openAlert();
    });
    panel.levelUpBtn.on('tap', () => gotoFunction(shopPage, royalChests) && panel.closePanel());
    panel.btnComHelp.on('tap', () => send('CRITICAL_STRIKE_RANK_REWARDSLIST'));
  }
}

/** Whose dice hit hardest. */
export default class CriticalstrikeRankModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}baoshang_bg.png`, kind: 'picture' as const }];
  readonly panel = new CriticalstrikeRankPanel();
  override readonly graphWorkers = [new CriticalstrikeRankGraphWorker(this.panel)];
  protected override readonly isReleased = true;

  override start(): void {
    super.start();
    send('CRITICAL_STRIKE_RANK_INFO');
  }
}
