/*
 * Runs two win-counting events from one set of classes, with the differences held in a Contest
 * object. An info reply fills the model, and the worker passes it to the panel, which shows the
 * reward ladder, the leaders and the countdown. Taps on the ladder claim a ready reward or explain
 * another one, and the trophy button requests the ranking, which opens in its own window once
 * accepted. The Contest and its model outlive a single opening, whereas the panel and the worker
 * are made by factory functions.
 */
import {
  CloseType,
  entityOf,
  getArticle,
  type Item,
  LeaderBoard,
  MusicPlayer,
  onAccepted,
  RankingPanel,
  rankRows,
  richText,
  StageClosePanel,
  showAlert,
  showArticleTip,
  showDiceChest,
  timeLeft,
} from '../../common';
import { ActivityGraphWorker, activityModule, openPrizes, paragraphs, RewardLadder } from '../../common/eventWindow';
import { markup, picture, row } from '../../engine';
import { bindReplies, messageModel, refresh, send } from '../../model';
import { type Reply, RewardState } from '../../protocol';
import { AppConfig, ColorEnum, DataBase, isInTutorial, t } from '../../tables';

/**
 * Both events use this model class but create their own instance, so their countdowns and rewards
 * don't mix.
 */
class VictoryInfo extends messageModel('VictoryMain') {}

/**
 * The commands of one event belong together: info has to be the one its model is bound to, or the
 * worker would wait for a reply that fills another model.
 */
interface Contest {
  name: string;
  model: VictoryInfo;
  info: 'VICTORY_INFO' | 'DUEL_INFO';
  claim: 'VICTORY_REWARD_GET' | 'DUEL_GET_REWARD';
  ranking: 'VICTORY_RANK_INFO' | 'DUEL_RANKING_INFO';
  prizes: 'VICTORY_RANK_REWARD' | 'DUEL_RANLING_REWARD';
  background: string;
  boardTitle: string;
  rulesTitle: string;
  rules: string[];
  /** Whether the first reply of a run scrolls the ladder to the player. */
  scrolls: boolean;
  /** For a tap on a reward that cannot be claimed. */
  explain: (item: Item) => void;
  showClaimed: (reply: Reply<Contest['claim']>) => void;
}

class VictoryPanel extends StageClosePanel {
  /**
   * Hidden until setTime has a time to show, so the clock doesn't appear beside an empty text
   * before the first reply.
   */
  private readonly timer = row(this.body, { centerX: 0, y: 254, space: 6, align: 'middle', visible: false });
  private readonly timeTxt;
  readonly ladder = new RewardLadder(this.body, {
    x: 20,
    y: 296,
    width: 616,
    spacing: { side: 95, interval: 205, beyond: 95 / 3 },
  });
  private readonly board;
  readonly trophyicon;

  constructor({ background, boardTitle, rules, rulesTitle }: Contest) {
    super({ picture: AppConfig.BG_URL + background });
    picture(this.timer, { src: 'library/clock.png', width: 32, height: 32, fit: 'inside' });
    this.timeTxt = markup(this.timer, { look: 'amount' });
    this.setHelpInfo(t(rulesTitle), paragraphs(...rules));
    this.board = new LeaderBoard(this.body, { title: t(boardTitle), y: 500, width: 616, hasOwnLine: true });
    this.trophyicon = this.board.addTitleButton();
  }

  /**
   * Translates the reply's names into those of the shared widgets: victorynum inside a reward is
   * the number of wins needed, while the outer victorynum is what the player has. In the ranking,
   * round holds the wins of a leader.
   */
  setInfo(info: VictoryInfo, scrolls: boolean): void {
    const { ranklist, rewardinfo, victorynum } = info;
    const steps = rewardinfo.map(({ victorynum: needed, articlelist: item }) => ({ needed, item }));
    this.ladder.setInfo(steps, victorynum, scrolls);
    const leaders = ranklist.map((one) => ({ ...one, place: one.ranking, value: t('x胜场', [one.round]) }));
    this.board.setInfo(leaders, richText('我的胜场', victorynum, ColorEnum.COLOR_YELLOW_TEXT));
    this.setTime(info);
  }

  setTime({ cdtime }: VictoryInfo): void {
    this.timer.visible = true;
    this.timeTxt.text = richText('距离活动结束还有xx', timeLeft(cdtime));
  }
}

/** Its help button would lead to the prizes of the places, but is never shown. */
class VictoryRankingPanel extends RankingPanel {
  /**
   * The player's own line is passed separately from the rows, with its own place and wins, so it
   * doesn't depend on the player being in the list.
   */
  constructor({ ranklist, ranking, winnum }: Reply<Contest['ranking']>, onHelp: () => void) {
    super({ row: rankRows({ badges: ['league', 'cards'] }) });
    const rows = ranklist.map((one) => ({ ...one, place: one.ranking, detail: richText('胜场x', one.round) }));
    this.setInfo(rows, { place: ranking, detail: richText('胜场x', winnum) });
    this.btnHelp.on('tap', onHelp);
  }
}

class VictoryGraphWorker extends ActivityGraphWorker<VictoryPanel> {
  private scrolls: boolean;

  constructor(panel: VictoryPanel, contest: Contest) {
    const { name, model, info, claim, ranking, prizes } = contest;
    super(name, panel, info);
    // Copied because it is used up by the first reply. The contest object is shared by later
    // openings and must keep its value, or the ladder would scroll on the first opening alone.
    this.scrolls = contest.scrolls;
    // Limits the explanations in the prize window to dice chests.
    const explains = (item: Item) => !!entityOf(item).article?.isdicechest;
    const isOver = () => model.cdtime <= 0;
    // The first info reply may scroll the ladder; later ones, such as after a claim, leave it
    // where the player has moved it. During the tutorial the first reply doesn't scroll, yet still
    // uses up the chance. If the time is already over, the info is refreshed after drawing.
    this.onInfo(() => {
      panel.setInfo(model, this.scrolls && !isInTutorial());
      this.scrolls = false;
      if (isOver()) refresh(info);
    });
    this.onCountdown(isOver, () => panel.setTime(model));
    this.onClaim(claim, { show: (_, reply) => contest.showClaimed(reply) });
    // The ranking and the prizes are fetched on demand: a window opens when its reply has been
    // accepted, not at the tap.
    onAccepted(this, ranking, (reply) => new VictoryRankingPanel(reply, () => send(prizes)).openAlone());
    onAccepted(this, prizes, ({ rewardlist }) => openPrizes(rewardlist, { closeType: CloseType.shade, explains }));
    // The id is the position in rewardinfo and goes to the server unchanged. A reward that is not
    // ready, whether still locked or already claimed, is explained instead. An entry without an
    // item gives just the click sound.
    panel.ladder.on('.select', (id: number) => {
      const item = model.rewardinfo[id].articlelist;
      if (item?.state === RewardState.ready) send(claim, { id });
      else if (item) contest.explain(item);
      MusicPlayer.playSound('click');
    });
    panel.trophyicon.on('tap', () => send(ranking));
  }
}

/**
 * Items of other kinds give no explanation, so a tap on them is answered by the sound alone.
 */
function explainChestOrCoin(item: Item): void {
  const { article } = entityOf(item);
  if (article?.isdicechest) showDiceChest(article.id);
  else if (article?.ischangecoin) showAlert(article.description, { title: article.name });
}

/** Dice are not announced, and a chest has its own reveal. */
function showCurrencies({ oldid, rewardinfo }: Reply<Contest['claim']>): void {
  // oldid names the article that was claimed, while rewardinfo lists what came out of it. The
  // chest is therefore recognised by the former, before its contents are filtered.
  if (DataBase.getElementById('article', oldid)?.isdicechest) return;
  getArticle(rewardinfo.filter((item) => !entityOf(item).article?.isdice));
}

/**
 * The panel and worker are wrapped in functions so that they are built when the module asks for
 * them, while the contest is captured once and shared.
 */
const contestModule = (contest: Contest) =>
  activityModule({
    pictures: [contest.background],
    panel: () => new VictoryPanel(contest),
    worker: (panel) => new VictoryGraphWorker(panel, contest),
  });

/** Rewards and a ranking for wins in ranked battles. */
export const VictoryModule = contestModule({
  name: 'VictoryGraphWorker',
  model: bindReplies(new VictoryInfo(), { VICTORY_INFO: 'whole' }, ['cdtime']),
  info: 'VICTORY_INFO',
  claim: 'VICTORY_REWARD_GET',
  ranking: 'VICTORY_RANK_INFO',
  prizes: 'VICTORY_RANK_REWARD',
  scrolls: true,
  explain: explainChestOrCoin,
  showClaimed: showCurrencies,
  background: 'victory_bg.png',
  boardTitle: '胜场荣耀榜',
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
  model: bindReplies(new VictoryInfo(), { DUEL_INFO: 'whole' }, ['cdtime']),
  info: 'DUEL_INFO',
  claim: 'DUEL_GET_REWARD',
  ranking: 'DUEL_RANKING_INFO',
  prizes: 'DUEL_RANLING_REWARD',
  scrolls: false,
  explain: showArticleTip,
  // Unlike showCurrencies, this passes on the whole list, dice included.
  showClaimed: ({ rewardinfo }) => getArticle(rewardinfo),
  background: 'duel_bg.png',
  boardTitle: '荣耀榜',
  rulesTitle: '对决之王活动说明',
  rules: ['1.本活动只计算针锋对决的胜场', '2.每累计一定胜场即可领取对应奖励', '3.胜场高的玩家将计入排行榜，前三名进入荣耀榜'],
});
