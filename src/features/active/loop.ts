/*
 * Shows the weekly loop mode, where wins unlock a row of rewards and a paid pass unlocks a second
 * row beside it. `LOOP_INFO` fills `loopInfo`, the panel draws from it, and a tick updates the
 * remaining time. A tap on a reward claims it, explains it or leads to the pass, depending on its
 * state. Whether the pass can still be offered is read from `userInfo`, while the picture of the
 * pass follows `loopInfo`.
 */
import {
  Alert,
  addMsg,
  DetailLabel,
  isTaken,
  LeaderBoard,
  MusicPlayer,
  openRanking,
  openRecharge,
  progressBar,
  type Ranked,
  RankRow,
  rich,
  showAlert,
  showDiceChest,
  showDiceInfo,
  showGiftChest,
  showHelpAlert,
  timeLeft,
} from '../../common';
import type { Step } from '../../common/activity';
import { button, label, type Node, picture, stage } from '../../engine';
import { factories } from '../../framework';
import { diceList, holding, keep, onTick, refresh, send, userInfo } from '../../model';
import type { Message } from '../../protocol';
import { DataBase, t } from '../../tables';
import { addClock, blockWidth, LadderSection } from './blocks';
import { ModeGraphWorker, ModeModule, ModePanel } from './frame';
import { ActiveType } from './modes';

/**
 * Each line is a key for `t` by itself, so the lines are translated one by one and joined
 * afterwards.
 */
const help = [
  '1.本活动持续一周，玩家购买的魔力特权仅对当周活动有效。',
  '2.活动每周都会重置，重置后，玩家胜场场数、活动奖励、魔力特权和排行榜一并重置。',
];

class LoopInfo extends holding('LoopsecctionMain') {}
const loopInfo = keep(new LoopInfo(), { LOOP_INFO: 'whole' }, ['countdown']);

class LoopPanel extends ModePanel {
  readonly btnHelp = this.sign('library/btn_help.png');
  /**
   * Starting at 150 leaves a column at the left for the pass, which ends at 26 + 110 = 136, and
   * for the bar of wins, which ends at 20 + 122 = 142.
   */
  private readonly rewards = new LadderSection(this.main, {
    x: 150,
    width: blockWidth - 162,
    shape: { side: 20, interval: 122, beyond: 10 },
    reward: { size: 80, shakes: true, shines: true },
    extra: { size: 84, shakes: true, shines: true, grounds: { plain: 'scene/unavailable.png', ready: 'scene/available.png' } },
  });
  readonly ladder = this.rewards.ladder;
  readonly btnPass = button(this.rewards, { skin: 'active/loop_pass_0.png', x: 26, y: 66, width: 110, height: 110 });
  private readonly wins = progressBar(this.rewards, { x: 20, y: 270, width: 122, height: 32 });
  readonly board = new LeaderBoard(this.main, { title: t('魔力圈圈排行'), width: blockWidth });
  readonly btnRank = this.board.sign();
  readonly btnStart = button(this.main, { look: 'yellow', text: t('开始战斗'), width: 250, centerX: 0 });

  constructor() {
    super(t('魔力圈圈'), ActiveType.loop);
    addClock(this.rewards);
    label(this.rewards, { look: 'amount', text: t('胜场数'), x: 20, y: 232, width: 122, align: 'center', overflow: 'shrink' });
    this.stack([this.rewards, this.board, this.btnStart]);
  }

  setInfo(scrolls: boolean): void {
    const { rewardlist, ranklist, winnum, isloopvip, isopen } = loopInfo;
    this.btnStart.disabled = isopen === 0;
    // Only the value 1 picks the second picture; all other values fall back to picture 0.
    this.btnPass.skin = `active/loop_pass_${isloopvip === 1 ? 1 : 0}.png`;
    this.board.setInfo(ranklist.filter(isTaken).map((row) => ({ ...row, place: row.looprank, value: t('x胜场', [row.winnum]) })));
    // Both rewards of a step hang on the same number of wins; `extra` is the one that belongs to
    // the pass.
    const steps = rewardlist.map(({ round, articlelist, viparticlelist }) => ({
      needed: round,
      item: articlelist,
      extra: viparticlelist,
    }));
    this.ladder.setInfo(steps, winnum, scrolls);
    // The last step sets the full length of the bar: 5 wins of 25 give 0.2. Without steps `last`
    // is 0, and the check in the next line avoids a division by zero and leaves the bar empty.
    const last = rewardlist.at(-1)?.round ?? 0;
    this.wins.value = last && winnum / last;
    this.wins.text = `${winnum}/${last}`;
    this.setTime();
  }

  /**
   * Also called by the tick, so it touches nothing but the title.
   */
  setTime(): void {
    this.rewards.title = rich('距离本期结束x', timeLeft(loopInfo.countdown));
  }
}

type LoopRanked = Ranked & { loopvip: number };

/** With a mark for those who have the privilege. */
class LoopVictoryRankElement extends RankRow<LoopRanked> {
  constructor(parent: Node) {
    super(parent, { badges: ['league', 'cards'], hasLineUp: true });
  }

  /**
   * The mark is added to the badges after the base row has been filled, and only where `loopvip`
   * is set.
   */
  override show(entry: LoopRanked): void {
    super.show(entry);
    if (!entry.loopvip) return;
    const mark = picture(this.badges, { src: 'active/loop_card.png', width: 42, height: 42, fit: 'inside' });
    mark.on('tap', () => {
      // The bubble goes away with the next press anywhere on the stage. The press that belongs to
      // this tap is already past, so it does not close the bubble at once.
      const bubble = new DetailLabel(this.head, { src: 'scene/cup_count_bg.png', x: 178, y: 96 });
      bubble.setInfo(t('尊贵魔力特权'));
      stage.once('down', () => bubble.destroy(), bubble);
    });
  }
}

/** Tells what an item is before it can be had; `confirm` leads on. */
function preview({ id }: Message<'ArticleInfo'>, confirm: () => void): void {
  // The first kind that fits decides: dice chest, die, gift, then exchange item, each with its own
  // window that runs `confirm`. An item of no such kind, or one not found in the table, skips the
  // window and runs `confirm` directly.
  const article = DataBase.getElementById('article', id);
  const dice = article?.isdice && diceList.getDiceAlways(article.secondid);
  if (article?.isdicechest) showDiceChest(id, { confirm, label: t('开启') });
  else if (dice) showDiceInfo(dice, 1, { confirm });
  else if (article?.isgift) showGiftChest(id, confirm);
  else if (article?.ischangecoin) {
    showAlert(article.description, { title: article.name, names: [t('领取')], flag: Alert.SINGLE_CONFIRM, confirm });
  } else confirm();
}

class LoopGraphWorker extends ModeGraphWorker<LoopPanel> {
  constructor(panel: LoopPanel) {
    super('LoopGraphWorker', panel, ActiveType.loop);
    this.hearChanges('LOOP_REWARD', 'LOOP_VIP_REWARD');
    // A ranking of 0 means no place, and then the player's own row gets no figure for his wins.
    this.hear('LOOP_RANK_INFO', ({ rankinfo, ranking, winnum }) => {
      const figures = (wins: number) => [{ caption: t('胜场:'), text: wins }];
      const rows = rankinfo.filter(isTaken).map((row) => ({ ...row, place: row.looprank, figures: figures(row.winnum) }));
      openRanking(
        rows,
        { place: ranking, figures: ranking > 0 ? figures(winnum) : [] },
        { row: (parent) => new LoopVictoryRankElement(parent) },
      );
    });
    // At zero new info is asked for instead of drawing, so the title keeps its last time until the
    // reply comes.
    onTick(this, 'LOOP_INFO', () => {
      if (loopInfo.countdown <= 0) refresh('LOOP_INFO');
      else panel.setTime();
    });
    panel.btnStart.on('tap', () => this.match());
    panel.btnPass.on('tap', () => openRecharge() && this.openPass());
    panel.btnHelp.on('tap', () => showHelpAlert(help.map((line) => t(line)).join('<br/>'), t('魔力圈圈介绍')));
    panel.btnRank.on('tap', () => send('LOOP_RANK_INFO'));
    // The step itself is passed as the item.
    panel.ladder.on('.select', (index: number, step: Step) => this.claimOrExplain('LOOP_REWARD', index, step));
    panel.ladder.on('.selecetd.vip.reward', this.chooseExtra, this);
    // A locked reward leads to the pass if it can be bought; otherwise a message tells the player
    // to win more battles.
    panel.ladder.on('.click.lock', () => {
      if (!this.offerPass()) addMsg(t('参与对局赢得胜场，解锁更多奖励！'));
    });
  }

  protected override showInfo(isFirst: boolean): void {
    this.base.setInfo(isFirst);
  }

  /**
   * State 1 is claimed and state 0 is previewed, with the pass offered on confirming. In any other
   * state the tap does nothing.
   */
  private chooseExtra(item: Message<'ArticleInfo'>, index: number): void {
    if (item.state === 1) this.claim('LOOP_VIP_REWARD', index);
    else if (item.state === 0) {
      MusicPlayer.playSound('click');
      preview(item, () => this.offerPass());
    }
  }

  private openPass(): void {
    factories.get('LoopMagicFactory').startFactory();
  }

  /** False where there is nothing to buy. */
  private offerPass(): boolean {
    // `openRecharge` is asked only when the player has no pass yet. The result tells the caller
    // whether the pass window was opened.
    const isOffered = userInfo.loopsectionvip === 0 && openRecharge();
    if (isOffered) this.openPass();
    return isOffered;
  }
}

export default class LoopModule extends ModeModule {
  override readonly graphWorkers = [new LoopGraphWorker(new LoopPanel())] as const;
}
