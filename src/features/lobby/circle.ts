/*
 * Runs a weekly mode in which wins fill a ladder with a free and a paid row of rewards. The
 * LOOP_INFO reply fills one shared object, from which the panel paints the ladder, the leader
 * board, the pass button and the clock. The worker turns taps into requests: claims, the ranking,
 * a match or the purchase of the pass. A paid reward that is still out of reach opens a preview,
 * from which the player can go on to the offer. The purchase itself happens in a window started
 * through its own factory.
 */
import {
  Alert,
  addMsg,
  EffectDirectMove,
  InfoMode,
  isPlaceTaken,
  LeaderBoard,
  MusicPlayer,
  onAccepted,
  openRecharge,
  progressBar,
  richText,
  showAlert,
  showDiceChest,
  showDiceInfo,
  showGiftChest,
  showHelpAlert,
  timeLeft,
} from '../../common';
import type { Step } from '../../common/eventWindow';
import { button, label, Node } from '../../engine';
import { factories } from '../../framework';
import { bindReplies, diceList, messageModel, send, userInfo } from '../../model';
import { type Message, RewardState } from '../../protocol';
import { DataBase, t } from '../../tables';
import { addClock, blockWidth, centred, LadderSection } from './blocks';
import { ModeModule } from './modeModule';
import { ModePanel } from './modePanel';
import { ActiveType } from './modes';
import { ModeGraphWorker } from './modeWorker';
import { LoopVictoryRankPanel } from './rankings/modeRankings';

const help = [
  '1.本活动持续一周，玩家购买的魔力特权仅对当周活动有效。',
  '2.活动每周都会重置，重置后，玩家胜场场数、活动奖励、魔力特权和排行榜一并重置。',
];

class LoopInfo extends messageModel('LoopsecctionMain') {}
/**
 * The single state of this mode; panel and worker read it directly, so nothing is passed along
 * when it changes.
 */
const loopInfo = bindReplies(new LoopInfo(), { LOOP_INFO: 'whole' }, ['countdown']);

const passSize = 100;

class LoopPanel extends ModePanel {
  readonly btnHelp = this.addButton('library/btn_help.png', 'btnHelp');
  private readonly rewards = new LadderSection(this.main, {
    y: 124,
    spacing: { side: 95, interval: 205, beyond: 95 / 3 },
    reward: { size: 80, shakes: true, shines: true },
    extra: { size: 84, shakes: true, shines: true, grounds: { plain: 'scene/unavailable.png', ready: 'scene/available.png' } },
  });
  readonly ladder = this.rewards.ladder;
  readonly btnPass = button(this.rewards, {
    skin: 'active/loop_pass_0.png',
    name: 'btnPass',
    right: 20,
    y: 22,
    width: passSize,
    height: passSize,
  });
  /**
   * Leaves a margin of 12 on each side, 76 of the button's 100, and clips the moving light to it.
   * Being untouchable, it lets taps through to the button.
   */
  private readonly clipArea = new Node(this.btnPass, {
    x: 12,
    y: 12,
    width: passSize - 24,
    height: passSize - 24,
    touchable: false,
  });
  private readonly shine = new EffectDirectMove(this.clipArea, 'scene/chest_light.png', passSize);
  private readonly wins = progressBar(this.rewards, { x: 150, y: 74, width: 380, height: 34 });
  readonly board = new LeaderBoard(this.main, { title: t('魔力圈圈排行'), width: blockWidth });
  readonly btnRank = this.board.addTitleButton();
  readonly btnStart = button(this.main, { look: 'yellow', text: t('开始战斗'), width: 250, centerX: 0 });

  constructor() {
    super(t('魔力圈圈'), ActiveType.loop);
    addClock(this.rewards);
    label(this.rewards, {
      look: 'value',
      text: t('胜场数'),
      x: 24,
      y: 74,
      width: 120,
      height: 34,
      ...centred,
      overflow: 'shrink',
    });
    this.clipArea.clip = true;
    this.stack([this.rewards, this.board, this.btnStart]);
  }

  setInfo(scrolls: boolean): void {
    const { rewardlist, ranklist, winnum, isloopvip, isopen } = loopInfo;
    // Closing the mode blocks new battles only; rewards, ranking and pass stay usable.
    this.btnStart.disabled = isopen === 0;
    this.btnPass.skin = `active/loop_pass_${isloopvip ? 1 : 0}.png`;
    // Once the pass is bought, the light is hidden as well as stopped, so no half-finished sweep
    // stays on the button.
    this.clipArea.visible = !isloopvip;
    if (isloopvip) this.shine.stopEffect();
    else this.shine.playEffect();
    // Rows without a taken place are left out before the board gets them. The spread keeps the
    // row's own fields for the board.
    this.board.setInfo(
      ranklist.filter(isPlaceTaken).map((row) => ({ ...row, place: row.looprank, value: t('x胜场', [row.winnum]) })),
    );
    const steps = rewardlist.map(({ round, articlelist, viparticlelist }) => ({
      needed: round,
      item: articlelist,
      extra: viparticlelist,
    }));
    this.ladder.setInfo(steps, winnum, scrolls);
    // The last step defines the full bar. With 5 wins and a last step of 25 the bar stands at 0.2
    // and reads 5/25; an empty list gives 0 instead of a division by zero.
    const last = rewardlist.at(-1)?.round ?? 0;
    this.wins.value = last && winnum / last;
    this.wins.text = `${winnum}/${last}`;
    this.setTime();
  }

  /**
   * Separate from setInfo, so that the countdown can repaint the title without rebuilding ladder
   * and board.
   */
  setTime(): void {
    this.rewards.title = richText('离本期结束还有', timeLeft(loopInfo.countdown));
  }
}

/** Explains an item that cannot be claimed yet; `confirm` runs when the player goes on. */
function preview({ id }: Message<'ArticleInfo'>, confirm: () => void): void {
  const article = DataBase.getElementById('article', id);
  // Stays falsy for an article that is no die, so the chain below moves on to gifts and coins. An
  // article of no listed kind, or an unknown id, confirms at once without a window.
  const dice = article?.isdice && diceList.getDiceAlways(article.secondid);
  if (article?.isdicechest) showDiceChest(id, { confirm, label: t('开启') });
  else if (dice) showDiceInfo(dice, InfoMode.viewOnly, { confirm });
  else if (article?.isgift) showGiftChest(id, confirm);
  else if (article?.ischangecoin) {
    showAlert(article.description, { title: article.name, names: [t('领取')], flag: Alert.SINGLE_CONFIRM, confirm });
  } else confirm();
}

class LoopGraphWorker extends ModeGraphWorker<LoopPanel> {
  constructor(panel: LoopPanel) {
    super('LoopGraphWorker', panel, ActiveType.loop);
    this.onClaim('LOOP_REWARD', 'LOOP_VIP_REWARD');
    onAccepted(this, 'LOOP_RANK_INFO', (reply) => new LoopVictoryRankPanel(reply).openAlone());
    // The first function tells when the time is up, upon which the state is requested again; the
    // second repaints the clock until then.
    this.onCountdown(
      () => loopInfo.countdown <= 0,
      () => panel.setTime(),
    );
    panel.btnStart.on('tap', () => this.match());
    panel.btnPass.on('tap', () => openRecharge() && this.openPass());
    panel.btnHelp.on('tap', () => showHelpAlert(help.map((line) => t(line)).join('<br/>'), t('魔力圈圈介绍')));
    panel.btnRank.on('tap', () => send('LOOP_RANK_INFO'));
    panel.ladder.on('.select', (index: number, { item }: Step) => this.pickReward('LOOP_REWARD', index, item));
    panel.ladder.on('.selecetd.vip.reward', this.chooseExtra, this);
    // The hint about winning battles appears only when there is no pass left to offer.
    panel.ladder.on('.click.lock', () => {
      if (!this.offerPass()) addMsg(t('参与对局赢得胜场，解锁更多奖励！'));
    });
  }

  protected override showInfo(isFirst: boolean): void {
    this.base.setInfo(isFirst);
  }

  private chooseExtra(item: Message<'ArticleInfo'>, index: number): void {
    // Only a waiting reward is previewed. Any other state goes on to the claim under the command
    // of the paid row.
    if (item.state === RewardState.waiting) {
      MusicPlayer.playSound('click');
      preview(item, () => this.offerPass());
    } else this.pickReward('LOOP_VIP_REWARD', index, item);
  }

  private openPass(): void {
    factories.get('LoopMagicFactory').startFactory();
  }

  /** Offers the pass; false if there is nothing to buy. */
  private offerPass(): boolean {
    // The order matters: a player who has the pass is never asked about recharging, and false
    // tells the caller to show something else.
    const isOffered = userInfo.loopsectionvip === 0 && openRecharge();
    if (isOffered) this.openPass();
    return isOffered;
  }
}

export default class LoopModule extends ModeModule {
  override readonly graphWorkers = [new LoopGraphWorker(new LoopPanel())] as const;
}
