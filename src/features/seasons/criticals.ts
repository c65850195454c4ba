import { CloseType, gotoRecharge, hear, RankRow, rankRowWidth, rich, StageClosePanel, timeLeft } from '../../common';
import { ActivityGraphWorker, activityModule, openPrizes } from '../../common/activity';
import { button, label, list, markup, Node, picture, type Row, row } from '../../engine';
import { send } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';

type Hitter = Message<'CriticalstrikeRank'>;

const royalChests = 4;
const percent = (tenths: number) => `${Math.floor(tenths / 10)}%`;

/** A player with the critical damage of his dice, and below him how many he has of each quality. */
class CriticalstrikeRankElement extends Node implements Row<Hitter> {
  private readonly shelf = picture(this, { src: 'library/task_quiet.png', slice: '24,24,24,24', x: 12, y: 70, height: 100 });
  private readonly dice = row(this.shelf, { x: 34, y: 40, space: 24 });
  private readonly head = new RankRow(this, { badges: ['level'] });

  constructor(parent: Node) {
    super(parent, { width: rankRowWidth, height: 170 });
    this.shelf.width = rankRowWidth - 24;
  }

  show(one: Hitter): void {
    const { ranking: place, photo, playername, serveruid, level, score, dicenum } = one;
    this.head.show({ place, photo, playername, serveruid, level, figures: [{ text: percent(score) }] });
    this.dice.clear();
    for (const [index, count] of dicenum.entries()) {
      const cell = new Node(this.dice, { width: 116, height: 50 });
      picture(cell, { src: `criticalstrikerank/baoshang_touzi_${index + 1}.png`, width: 50, height: 50 });
      label(cell, { look: 'amount', text: `×${count}`, x: 56, height: 50, valign: 'middle' });
    }
  }
}

class CriticalstrikeRankPanel extends StageClosePanel {
  private readonly timeTxt = markup(this.body, { look: 'amount', x: 0, y: 254, width: 656, height: 32, align: 'center' });
  private readonly rows = list<Hitter>(this.body, {
    x: 24,
    y: 294,
    width: rankRowWidth,
    height: 704,
    space: 8,
    row: (parent) => new CriticalstrikeRankElement(parent),
  });
  private readonly nothing = label(this.body, { look: 'heading', text: t('暂无记录'), centerX: 0, y: 600, visible: false });
  private readonly placeTxt = markup(this.body, { look: 'value', x: 30, bottom: 72, height: 34 });
  private readonly ownTxt = markup(this.body, { look: 'value', x: 30, bottom: 34, height: 34 });
  readonly levelUpBtn = button(this.body, { look: 'yellow', width: 230, text: t('前往提升'), right: 28, bottom: 34 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}baoshang_bg.png`, closeType: CloseType.both });
    this.btnHelp.visible = true;
  }

  setInfo({ ranklist, ranking, criticalstrike, endtime }: Reply<'CRITICAL_STRIKE_RANK_INFO'>): void {
    this.rows.items = ranklist;
    this.nothing.visible = !ranklist.length;
    this.timeTxt.text = rich('距离活动结束还有xx', timeLeft(endtime));
    this.placeTxt.text = rich('我的名次', ranking > 0 ? ranking : t('未上榜'));
    this.ownTxt.text = rich('我的暴击伤害', percent(criticalstrike));
  }
}

class CriticalstrikeRankGraphWorker extends ActivityGraphWorker<CriticalstrikeRankPanel, 'CRITICAL_STRIKE_RANK_INFO'> {
  constructor(panel: CriticalstrikeRankPanel) {
    super('CriticalstrikeRankGraphWorker', panel, 'CRITICAL_STRIKE_RANK_INFO');
    this.onInfo((reply) => panel.setInfo(reply));
    hear(this, 'CRITICAL_STRIKE_RANK_REWARDSLIST', ({ rewardlist }) => openPrizes(rewardlist, { note: t('爆伤排行榜提示') }));
    panel.btnHelp.on('tap', () => send('CRITICAL_STRIKE_RANK_REWARDSLIST'));
    panel.levelUpBtn.on('tap', () => {
      gotoRecharge(royalChests);
      panel.closePanel();
    });
  }
}

/** Whose dice hit hardest. */
export default activityModule({
  pictures: ['baoshang_bg.png'],
  panel: () => new CriticalstrikeRankPanel(),
  worker: (panel) => new CriticalstrikeRankGraphWorker(panel),
  isReleased: true,
});
