/*
 * Drives the treasure hunt: it hands the server's replies to the panel and turns taps into
 * requests. The constructor attaches the listeners, and begin then asks for the ranking. Prices,
 * stages and the draw count come with the info reply, the ranking with a message of its own, so
 * both are asked for after a draw. A stage's prize is held in a field until the light stops or the
 * dialog closes, whichever comes first, and is shown once.
 */
import {
  addMsg,
  CloseType,
  CommonItemsElement,
  CommonItemsPanel,
  type Item,
  OneWindow,
  onAccepted,
  rankRows,
  richText,
} from '../../../../common';
import {
  ActivityRow,
  type ActivityWindow,
  claimButton,
  openPrizes,
  type RowView,
  yellowButton,
} from '../../../../common/eventWindow';
import type { Node } from '../../../../engine';
import { factories } from '../../../../framework';
import { onReply, runState, send, userInfo } from '../../../../model';
import { DrawKind, type Message, type Reply, RewardState } from '../../../../protocol';
import { ColorEnum, t } from '../../../../tables';
import { DrawGraphWorker, DrawRankingPanel, GoalsPanel, MidComboLotteryPanel, type Ranking, ticketsFor } from '../kit';
import type { SeekingTreasuresPanel } from './panel';
import { askToSpendDiamonds, tellDiamondsShort } from './shortage';
import { SeekingProgressPanel } from './stagePanel';

/** A reward for a number of draws, with how many the player has made. */
type Extra = Message<'Secretreward'> & { draws: number };

const extraView = ({ hasnum, status, rewards, draws }: Extra): RowView => ({
  state: status,
  text: richText(
    '探索次数X',
    `\u00a0${hasnum}`,
    status === RewardState.waiting ? ColorEnum.COLOR_WHITE : ColorEnum.COLOR_GREEN_TEXT,
  ),
  rewards,
  progress: { reached: draws, needed: hasnum },
  button: claimButton(status, yellowButton('领取')),
});

/**
 * Renames the server's fields to those the panel and the ranking window share: num becomes the
 * score, in the list and for the player alike.
 */
const rankingOf = ({ list, rank, num }: Reply<'SEEKING_TREASURES_RANK'>): Ranking => ({
  rankinfo: list.map(({ secretplacerank, num: score, ...one }) => ({ ...one, ranking: secretplacerank, score })),
  ranking: rank,
  score: num,
});

const openTorchShop = () => factories.get('TreasuresShopFactory').startFactory();

export class SeekingTreasuresGraphWorker extends DrawGraphWorker<SeekingTreasuresPanel, 'SEEKING_TREASURES_INFO'> {
  /**
   * Index of the stage last opened, read by makeDialog when the dialog is built.
   */
  private stage = 0;
  private readonly dialog = this.sideWindow(() => this.makeDialog());
  /** The prize drawn from a stage, kept until the light has stopped. */
  private stagePrize: Item[] | undefined;

  constructor(panel: SeekingTreasuresPanel) {
    super('SeekingTreasuresGraphWorker', panel, 'SEEKING_TREASURES_INFO', { refusal: 'told' });
    const showTips = this.trackRedDots([panel.btnExtra, 'TREASUR_REWARD_TIP_ID']);
    this.onInfo((reply) => {
      showTips();
      panel.setInfo(reply);
      panel.news.setLines(reply.contents);
    });
    this.askAfterPurchase();
    this.onDraw('SEEKING_TREASURES_LOTTERY', ({ articlelist }) => {
      // The show ends when this window reports its closing; the two requests below do not wait for
      // that.
      new MidComboLotteryPanel(() => this.endShow()).setInfo(articlelist);
      this.ask();
      send('SEEKING_TREASURES_RANK');
    });
    this.listenToTreasures();
    this.listenToStages();
    this.listenToExtras();
    this.listenToRanking();
    panel.btnOnce.on('tap', () => this.explore(DrawKind.single));
    panel.btnTen.on('tap', () => this.explore(DrawKind.multi));
    panel.btnShop.on('tap', openTorchShop);
  }

  override begin(window: ActivityWindow): void {
    super.begin(window);
    send('SEEKING_TREASURES_RANK');
  }

  protected override catchUp(): void {
    super.catchUp();
    send('SEEKING_TREASURES_RANK');
  }

  /**
   * Draws at once if the torches suffice, otherwise pays the difference in diamonds, after asking
   * unless the player has switched the question off.
   */
  private explore(type: number): void {
    const { info } = this;
    if (!info || this.mustWait()) return;
    const draw = () => this.sendDraw('SEEKING_TREASURES_LOTTERY', { type });
    // With 10 torches needed and 7 owned, 3 are missing; at a torchprice of 20 that is 60
    // diamonds. A free draw gives 0 or less and goes straight through.
    const missing = ticketsFor(info.ticket[type]) - info.torchnum;
    const price = missing * info.torchprice;
    // Compares the diamonds when the player decides, not when the question appears, as the balance
    // may have changed in between.
    const pay = () => {
      if (userInfo.diamond >= price) draw();
      else tellDiamondsShort({ withDiamonds: this.goShop, toTorchShop: openTorchShop });
    };
    if (missing <= 0) draw();
    else if (runState.HintSkip_SeekingTreasure) pay();
    else {
      askToSpendDiamonds(price, { withDiamonds: pay, toTorchShop: openTorchShop }, (isTicked) => {
        if (isTicked) runState.HintSkip_SeekingTreasure = true;
      });
    }
  }

  private listenToTreasures(): void {
    const { btnList } = this.base;
    btnList.on('tap', () => {
      // Stays disabled until an answer comes, be it accepted or refused, so that repeated taps do
      // not send repeated requests.
      btnList.disabled = true;
      send('SEEKING_TREASURES_REWARDS_LIST');
    });
    const enable = () => {
      btnList.disabled = false;
    };
    const cell = (parent: Node, item: Item) => new CommonItemsElement(parent).setInfo(item);
    const show = ({ articlelist: items }: Reply<'SEEKING_TREASURES_REWARDS_LIST'>) => {
      enable();
      new CommonItemsPanel({ title: t('探宝奖励一览'), text: t('探宝活动可寻得的所有宝物'), items, cell, space: 10 }).openAlert();
    };
    onAccepted(this, 'SEEKING_TREASURES_REWARDS_LIST', show, { onRefused: enable });
  }

  private listenToStages(): void {
    const { dialog } = this;
    this.base.stages.on('.select', (index: number) => {
      // A claimed stage opens no dialog; waiting and ready ones do, so the possible rewards can be
      // seen beforehand.
      if (this.info?.explore[index]?.type === RewardState.claimed) {
        addMsg(t('已领取'));
        return;
      }
      // Must be set before open, because makeDialog takes the stage from this field.
      this.stage = index;
      dialog.open();
      send('SEEKING_TREASURES_PROGRESS_REWARDS_LIST', { id: index });
    });
    onAccepted(this, 'SEEKING_TREASURES_PROGRESS_REWARDS_LIST', ({ rewards, num }) => {
      dialog.shown?.setItems(rewards.map((one) => one.rewards));
      dialog.shown?.setClaims(num);
    });
    // The button was disabled when the claim was sent, and after a refusal no light runs that
    // would enable it again.
    const onRefused = () => {
      if (dialog.shown) dialog.shown.rewardsBtn.disabled = false;
    };
    this.onDraw('SEEKING_TREASURES_PROGRESS_REWARDS_GET', (reply) => this.drawStage(reply), { onRefused });
  }

  private makeDialog(): SeekingProgressPanel {
    const panel = new SeekingProgressPanel(this.stage);
    panel.rewardsBtn.on('tap', () => {
      if (this.mustWait()) return;
      if (panel.claims === 0) {
        addMsg(t('请先去探宝'));
        return;
      }
      panel.rewardsBtn.disabled = true;
      this.sendDraw('SEEKING_TREASURES_PROGRESS_REWARDS_GET', { id: panel.stage });
    });
    // Nothing is locked while the light runs, so the dialog may be closed before it has stopped.
    panel.once('.remove', () => {
      // Fetches the state again, since claims made in the dialog change the stages, then shows a
      // prize the light had not yet reached.
      this.ask();
      this.showStagePrize();
    });
    return panel;
  }

  /**
   * Stores the prize before anything else, so that it can be shown from whichever comes first: the
   * end of the light or the removal of the dialog.
   */
  private drawStage({ index, rewards, num }: Reply<'SEEKING_TREASURES_PROGRESS_REWARDS_GET'>): void {
    const panel = this.dialog.shown;
    this.stagePrize = rewards;
    if (!panel) {
      this.showStagePrize();
      return;
    }
    panel.ring.once('.complete', () => {
      panel.rewardsBtn.disabled = false;
      panel.setClaims(num);
      this.showStagePrize();
    });
    panel.startTurn(index);
  }

  private showStagePrize(): void {
    if (this.stagePrize) this.showPrize(this.stagePrize);
    // Clearing the field keeps the second of the two callers from showing the same prize again.
    this.stagePrize = undefined;
  }

  private listenToExtras(): void {
    const ask = () => send('SEEKING_COUNTREWATDS_INFO');
    const press = ({ id, status }: Extra) => {
      if (status === RewardState.waiting) addMsg(t('请先去探宝'));
      else send('SEEKING_COUNTREWATDS_GET', { id });
    };
    const row = (parent: Node) => new ActivityRow(parent, { arrangement: 'stacked', view: extraView, press });
    const window = this.sideWindow(() => new GoalsPanel({ title: '额外奖励', closeType: CloseType.both, note: 'below', row }));
    this.base.btnExtra.on('tap', () => {
      window.open();
      ask();
    });
    onAccepted(this, 'SEEKING_COUNTREWATDS_INFO', ({ rewards, num }) => {
      const panel = window.shown;
      if (!panel) return;
      // The reply holds one draw count for the whole list; each row gets a copy for its progress.
      panel.rows.items = rewards.map((extra) => ({ ...extra, draws: num }));
      panel.setNote(richText('我的探索次数x', rewards.length ? num : 0));
      const first = rewards.findIndex(({ status }) => status === RewardState.ready);
      // A ready reward in row 0 needs no scrolling, and -1 means that none is ready.
      if (first > 0) panel.rows.scrollTo(first, 200);
    });
    this.onClaim('SEEKING_COUNTREWATDS_GET', { ask, showsFirst: true });
  }

  private listenToRanking(): void {
    const options = { title: t('总榜'), closeType: CloseType.button, row: rankRows({ badges: [] }) };
    const window = new OneWindow(() => new DrawRankingPanel('探索XX次', options));
    // One reply serves both views: the podium on the panel and, if open, the full list.
    onReply(this, 'SEEKING_TREASURES_RANK', (reply) => {
      this.base.showRankInfo(rankingOf(reply));
      window.shown?.showRanking(rankingOf(reply));
    });
    this.base.btnRank.on('tap', () => {
      window.open();
      send('SEEKING_TREASURES_RANK');
    });
    onAccepted(this, 'SEEKING_TREASURES_RANK_REWARDS', ({ rewardlist }) =>
      openPrizes(rewardlist, { closeType: CloseType.shade, note: t('排行榜奖励在活动结束后，以邮件的形式发放') }),
    );
    this.base.btnPrizes.on('tap', () => send('SEEKING_TREASURES_RANK_REWARDS'));
  }
}
