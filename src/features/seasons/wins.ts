import {
  changeSecondToDateString,
  getArticle,
  hear,
  highlight,
  MusicPlayer,
  openRanking,
  PanelModule,
  StageClosePanel,
} from '../../common';
import { LeaderBoard } from '../../common/leaderBoard';
import { RewardLadder } from '../../common/rewardLadder';
import { button, label, picture, row } from '../../engine';
import { GraphWorker } from '../../framework';
import { queue } from '../../framework/data';
import { countDown, holding, keep, onReply, onTick, refresh, send, sock, type Timed } from '../../model';
import type { Reply } from '../../protocol';
import { t } from '../../tables';
import { showRules } from './rules';

class VictoryInfo extends holding('VictoryMain') implements Timed {
  refreshTime(seconds: number): boolean {
    return countDown(this, ['cdtime'], seconds);
  }
}

interface Contest {
  name: string;
  model: VictoryInfo;
  info: 'VICTORY_INFO' | 'DUEL_INFO';
  claim: 'VICTORY_REWARD_GET' | 'DUEL_GET_REWARD';
  ranking: 'VICTORY_RANK_INFO' | 'DUEL_RANKING_INFO';
  title: string;
  board: string;
  rulesTitle: string;
  rules: string[];
}

/** Between the marks of the ladder. */
const shape = { side: 95, interval: 205, beyond: 95 / 3 };

class VictoryPanel extends StageClosePanel {
  private readonly clock = row(this.body, { centerX: 0, y: 62, space: 8, align: 'middle' });
  private readonly timeTxt;
  readonly ladder;
  readonly board;
  readonly trophyicon;
  readonly btnhelp = button(this.body, { skin: 'library/btn_help.png', right: 14, y: 12 });

  constructor({ title, board }: Contest) {
    super({ height: 716, title: t(title) });
    const ground = { src: 'library/centerbg2.png', slice: '20,20,20,20', centerX: 0, width: 636 };
    picture(this.body, { ...ground, y: 110, height: 214 });
    picture(this.clock, { src: 'library/clock.png', width: 34, height: 34, fit: 'inside' });
    this.timeTxt = label(this.clock, { look: 'amount' });
    this.ladder = new RewardLadder(this.body, { x: 18, y: 134, width: 620, shape });
    this.board = new LeaderBoard(this.body, { title: t(board), y: 352 });
    this.trophyicon = this.board.btnRank;
  }

  setInfo(info: VictoryInfo, scrolls: boolean): void {
    const { ranklist, rewardinfo, victorynum } = info;
    const steps = rewardinfo.map((step) => ({ at: step.victorynum, item: step.articlelist }));
    this.ladder.setInfo(steps, victorynum, scrolls);
    const rows = ranklist.map((one) => ({ ...one, place: one.ranking, value: t('x胜场', [one.round]) }));
    this.board.setInfo(rows, { own: t('我的胜场', [victorynum]) });
    this.setTime(info);
  }

  setTime({ cdtime }: VictoryInfo): void {
    this.timeTxt.text = t('距离活动结束还有xx', [changeSecondToDateString(Math.max(0, Math.floor(cdtime / 1000)))]);
  }
}

/** Everybody with their wins. */
function showRanking({ ranklist, ranking, winnum }: Reply<Contest['ranking']>): void {
  const figures = (wins: number) => [{ text: highlight('胜场x', wins) }];
  const rows = ranklist.map((one) => ({ ...one, place: one.ranking, figures: figures(one.round) }));
  openRanking(rows, ranking, figures(winnum));
}

class VictoryGraphWorker extends GraphWorker<VictoryPanel> {
  private scroll = true;

  constructor(
    panel: VictoryPanel,
    private readonly contest: Contest,
  ) {
    super(contest.name, panel);
    const { model, info, claim, ranking, rules, rulesTitle } = contest;
    onReply(this, info, () => this.showInfo());
    onTick(this, info, () => (model.cdtime > 0 ? panel.setTime(model) : refresh(info)));
    hear(this, claim, ({ rewardinfo }) => {
      send(info);
      getArticle(rewardinfo);
    });
    hear(this, ranking, showRanking);
    panel.ladder.on('.select', (id: number) => {
      MusicPlayer.playSound('click');
      send(claim, { id });
    });
    panel.trophyicon.on('tap', () => send(ranking));
    panel.btnhelp.on('tap', () => showRules(rulesTitle, rules));
  }

  private showInfo(): void {
    this.base.setInfo(this.contest.model, this.scroll);
    this.scroll = false;
  }
}

const contestModule = (contest: Contest) =>
  class extends PanelModule {
    readonly panel = new VictoryPanel(contest);
    override readonly dataWorkers = [sock, queue];
    override readonly graphWorkers = [new VictoryGraphWorker(this.panel, contest)];

    override start(): void {
      super.start();
      send(contest.info);
    }
  };

/** Rewards and a ranking for wins in ranked battles. */
export const VictoryModule = contestModule({
  name: 'VictoryGraphWorker',
  model: keep(new VictoryInfo(), { VICTORY_INFO: 'whole' }),
  info: 'VICTORY_INFO',
  claim: 'VICTORY_REWARD_GET',
  ranking: 'VICTORY_RANK_INFO',
  title: '赢对战换豪礼',
  board: '胜场荣耀榜',
  rulesTitle: '胜者为王活动说明',
  rules: [
    '1.活动期间，参与【对战竞技】赢得胜利，即可获得胜场（不含开房间的对战竞技）',
    '2.累计的胜场可以领取对应胜场奖励',
    '3.胜场高的玩家还将纳入排行榜，并或得排行榜奖励。排名越高，奖励越丰厚。',
  ],
});

/** The same for duels with banned dice. */
export const DuelModule = contestModule({
  name: 'DuelGraphWorker',
  model: keep(new VictoryInfo(), { DUEL_INFO: 'whole' }),
  info: 'DUEL_INFO',
  claim: 'DUEL_GET_REWARD',
  ranking: 'DUEL_RANKING_INFO',
  title: '对决之王',
  board: '荣耀榜',
  rulesTitle: '对决之王活动说明',
  rules: ['1.本活动只计算针锋对决的胜场', '2.每累计一定胜场即可领取对应奖励', '3.胜场高的玩家将计入排行榜，前三名进入荣耀榜'],
});
