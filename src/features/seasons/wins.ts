import { CloseType, hear, LeaderBoard, openRanking, rankRows, rich, StageClosePanel, timeLeft } from '../../common';
import { ActivityGraphWorker, activityModule, openPrizes, paragraphs, RewardLadder } from '../../common/activity';
import { markup } from '../../engine';
import { holding, keep, send } from '../../model';
import type { Reply } from '../../protocol';
import { AppConfig, ColorEnum, t } from '../../tables';

class VictoryInfo extends holding('VictoryMain') {}

interface Contest {
  name: string;
  model: VictoryInfo;
  info: 'VICTORY_INFO' | 'DUEL_INFO';
  claim: 'VICTORY_REWARD_GET' | 'DUEL_GET_REWARD';
  ranking: 'VICTORY_RANK_INFO' | 'DUEL_RANKING_INFO';
  prizes: 'VICTORY_RANK_REWARD' | 'DUEL_RANLING_REWARD';
  picture: string;
  board: string;
  rulesTitle: string;
  rules: string[];
}

class VictoryPanel extends StageClosePanel {
  private readonly timeTxt = markup(this.body, { look: 'amount', y: 256, width: 656, height: 30, align: 'center' });
  readonly ladder = new RewardLadder(this.body, {
    x: 20,
    y: 284,
    width: 616,
    shape: { side: 95, interval: 205, beyond: 95 / 3 },
  });
  private readonly board;
  readonly trophyicon;

  constructor({ picture, board, rules, rulesTitle }: Contest) {
    super({ picture: AppConfig.BG_URL + picture });
    this.setHelpInfo(t(rulesTitle), paragraphs(...rules));
    this.board = new LeaderBoard(this.body, { title: t(board), y: 500, width: 616, hasOwnLine: true });
    this.trophyicon = this.board.sign();
  }

  setInfo(info: VictoryInfo): void {
    const { ranklist, rewardinfo, victorynum } = info;
    const steps = rewardinfo.map(({ victorynum: needed, articlelist: item }) => ({ needed, item, state: item?.state ?? 0 }));
    this.ladder.setInfo(steps, victorynum, !this.manager);
    const leaders = ranklist.map((one) => ({ ...one, place: one.ranking, value: t('x胜场', [one.round]) }));
    this.board.setInfo(leaders, rich('我的胜场', victorynum, ColorEnum.COLOR_YELLOW_TEXT));
    this.setTime(info);
  }

  setTime({ cdtime }: VictoryInfo): void {
    this.timeTxt.text = rich('距离活动结束还有xx', timeLeft(cdtime));
  }
}

class VictoryGraphWorker extends ActivityGraphWorker<VictoryPanel> {
  constructor(panel: VictoryPanel, { name, model, info, claim, ranking, prizes }: Contest) {
    super(name, panel, info);
    this.onInfo(() => panel.setInfo(model));
    this.onCountdown(
      () => model.cdtime <= 0,
      () => panel.setTime(model),
    );
    this.onClaim(claim);
    hear(this, ranking, (reply) => showRanking(reply, () => send(prizes)));
    hear(this, prizes, ({ rewardlist }) => openPrizes(rewardlist, { closeType: CloseType.shade }));
    panel.ladder.on('.select', (id: number) => {
      const item = model.rewardinfo[id].articlelist;
      this.claimOrExplain(item?.state, item, () => send(claim, { id }));
    });
    panel.trophyicon.on('tap', () => send(ranking));
  }
}

function showRanking({ ranklist, ranking, winnum }: Reply<Contest['ranking']>, onHelp: () => void): void {
  const rows = ranklist.map((one) => ({ ...one, place: one.ranking, detail: rich('胜场x', one.round) }));
  const own = { place: ranking, detail: rich('胜场x', winnum) };
  openRanking(rows, own, { row: rankRows({ badges: ['league', 'cards'] }) }).btnHelp.on('tap', onHelp);
}

const contestModule = (contest: Contest) =>
  activityModule({
    pictures: [contest.picture],
    panel: () => new VictoryPanel(contest),
    worker: (panel) => new VictoryGraphWorker(panel, contest),
    opens: 'withReply',
  });

/** Rewards and a ranking for wins in ranked battles. */
export const VictoryModule = contestModule({
  name: 'VictoryGraphWorker',
  model: keep(new VictoryInfo(), { VICTORY_INFO: 'whole' }, ['cdtime']),
  info: 'VICTORY_INFO',
  claim: 'VICTORY_REWARD_GET',
  ranking: 'VICTORY_RANK_INFO',
  prizes: 'VICTORY_RANK_REWARD',
  picture: 'victory_bg.png',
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
  model: keep(new VictoryInfo(), { DUEL_INFO: 'whole' }, ['cdtime']),
  info: 'DUEL_INFO',
  claim: 'DUEL_GET_REWARD',
  ranking: 'DUEL_RANKING_INFO',
  prizes: 'DUEL_RANLING_REWARD',
  picture: 'duel_bg.png',
  board: '荣耀榜',
  rulesTitle: '对决之王活动说明',
  rules: ['1.本活动只计算针锋对决的胜场', '2.每累计一定胜场即可领取对应奖励', '3.胜场高的玩家将计入排行榜，前三名进入荣耀榜'],
});
