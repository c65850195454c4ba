/*
 * Runs a treasure hunt in which draws cost torches and missing torches can be made up with
 * diamonds. The main window shows prices, stages and the best players; taps go to the worker,
 * which sends commands and redraws from the answers. A stage opens a dialog with a small ring,
 * where `stage` and `spins` are shared between the dialog and the listeners. Renewing the info
 * also asks for the ranking, so both parts of the window stay in step after a draw or a claim.
 */
import {
  Alert,
  addComponentImage,
  addMsg,
  CloseType,
  CommonItemsPanel,
  costButton,
  hear,
  type Item,
  LeaderBoard,
  PackageGrid,
  paper,
  podium,
  rankRows,
  rich,
  StageClosePanel,
  setComponentRed,
  showAlert,
  showGiftReward,
  showSkipAlert,
} from '../../common';
import { activityModule, openPrizes, RewardLadder, type Step } from '../../common/activity';
import { Button, button, label, markup, Node, picture } from '../../engine';
import { factories } from '../../framework';
import { onReply, send, userInfo } from '../../model';
import type { Reply } from '../../protocol';
import { RewardState } from '../../protocol';
import { ColorEnum, ConstCollection, t } from '../../tables';
import {
  around,
  DrawGraphWorker,
  DrawRankingPanel,
  endsIn,
  MidComboLotteryPanel,
  type Ranking,
  Ring,
  type RingCell,
  TicketBoothPanel,
  ticketsFor,
} from './kit';

type Hunt = Reply<'SEEKING_TREASURES_INFO'>;

/** Opens the dialog of a stage. */
class ProgressRewardsElement extends Button {
  constructor(parent: Node, index: number) {
    super(parent, { look: 'green-small', text: t('X阶段进度奖', [index + 1]), textSize: 20, width: 150, height: 52 });
  }

  setInfo({ state }: Step): void {
    // The dot stands for a reward that is ready; a stage that is claimed or not yet reached shows
    // none.
    setComponentRed(this, state === RewardState.ready, 0.8);
  }
}

class SeekingTreasuresPanel extends TicketBoothPanel {
  readonly btnShop = button(this.body, { skin: 'union/btn_plus.png', x: 204, y: 232, width: 40, height: 40 });
  readonly btnExtra = button(this.body, { look: 'blue-small', text: t('额外奖励'), x: 100, y: 534, width: 190 });
  readonly btnList = button(this.body, { look: 'blue-small', text: t('奖励一览'), right: 100, y: 534, width: 190 });
  readonly btnOnce = costButton(this.body, { look: 'yellow', width: 250, x: 70, y: 596 });
  readonly btnTen = costButton(this.body, { look: 'blue', width: 250, right: 70, y: 596 });
  readonly stages = new RewardLadder(this.body, {
    x: 40,
    y: 716,
    width: 600,
    layout: 'shares',
    shape: { side: 0, interval: 175 },
    marker: 'always',
    format: (count) => t('X次', [count]),
    cell: (parent, index) => new ProgressRewardsElement(parent, index),
  });
  private readonly best = new LeaderBoard(this.body, { y: 910, width: 580, compact: true, emptyText: '' });
  private readonly ownTxt = label(this.body, { look: 'good', size: 22, x: 56, y: 1052, width: 240, overflow: 'shrink' });
  private readonly countTxt = markup(this.body, { look: 'amount', x: 56, y: 1088 });
  readonly btnRank = button(this.body, { look: 'blue-small', text: t('总榜'), x: 306, y: 1066, width: 140 });
  readonly btnPrizes = button(this.body, { look: 'blue-small', text: t('排行奖励一览'), x: 458, y: 1066, width: 176 });

  constructor() {
    super({
      background: 'secret_setting.png',
      closeType: CloseType.both,
      help: { title: '秘境探宝说明', rules: ['秘境探宝说明内容'] },
    });
  }

  setInfo(info: Hunt): void {
    const { torchnum, ticketarticle, remainingtime } = info;
    // The reply brings the number of torches apart from the ticket article, so the two are joined
    // into one item for the counter and the buttons.
    const torch = { id: ticketarticle?.id, num: torchnum };
    this.tickets.setInfo(torch);
    // The position in this array is the `type` of the draw: 0 draws once and 1 draws ten times. It
    // also picks the price in `info.ticket` and is what `explore` sends, so the order of the
    // buttons must not change.
    for (const [type, btn] of [this.btnOnce, this.btnTen].entries()) {
      this.setPrice(btn, t('探宝x次', [type ? 10 : 1]), info.ticket[type], torch);
      // Marks a button when the torches in hand cover its whole price: with 10 needed, 10 torches
      // light the dot and 9 don't.
      setComponentRed(btn, torchnum >= ticketsFor(info.ticket[type]), 0.9);
    }
    const stages = info.explore.map(({ phasenum, type }) => ({ needed: phasenum, state: type }));
    this.stages.setInfo(stages, info.explorenum);
    this.timeTxt.text = endsIn('活动结束倒计时', remainingtime);
  }

  /**
   * Filled from the ranking answer, not from the info reply, so this part can change on its own
   * after `setInfo`.
   */
  showRankInfo({ rankinfo, ranking, score }: Ranking): void {
    const value = (draws: number) => rich('探索XX次', draws, ColorEnum.COLOR_YELLOW_TEXT);
    // Just the places of the podium fit here; the full list is in the window behind the ranking
    // button.
    this.best.setInfo(rankinfo.slice(0, podium).map((one) => ({ ...one, place: one.ranking, value: value(one.score) })));
    // A rank of 0 means that the player is not on the list, and a text takes the place of the
    // number.
    this.ownTxt.text = t('我的排名X', [ranking > 0 ? ranking : t('未上榜')]);
    this.countTxt.text = value(score);
  }
}

/** One of the four things that a stage may give. */
class SeekingProgressElement extends Node implements RingCell {
  /**
   * The frame stands out 7 on each side of the cell: 136 + 2 * 7 = 150.
   */
  private readonly frame = picture(this, {
    src: 'library/selected_bg.png',
    slice: '20,20,20,20',
    x: -7,
    y: -7,
    width: 150,
    height: 150,
  });
  readonly item = new PackageGrid(this, { width: 136, height: 136 });

  constructor(parent: Node) {
    super(parent, { width: 136, height: 136 });
    this.item.showTip = true;
    // Hides the frame at the start. The setter needs `frame`, which exists here because fields are
    // set up right after `super`.
    this.select = false;
  }

  set select(isLit: boolean) {
    this.frame.visible = isLit;
  }
}

/** Draws the reward of a stage. */
class SeekingProgressPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 84, across: 30, down: 110 });
  /**
   * Two cells of 136 with a step of 164 span 300, and starting at 163 centres them in the 626 that
   * the labels use: 163 + 300 + 163.
   */
  readonly ring = new Ring(this.ground, {
    x: 163,
    y: 90,
    places: around(2, 2),
    stepX: 164,
    stepY: 154,
    rest: 300,
    make: (parent) => new SeekingProgressElement(parent),
  });
  private readonly leftTxt = markup(this.ground, { look: 'paper', y: 398, width: 626, align: 'center' });
  readonly rewardsBtn = button(this.ground, { look: 'yellow', text: t('领取'), centerX: 0, y: 440 });

  /**
   * `stage` counts from 0, as the server's `id` does; the title adds 1 for the player.
   */
  constructor(readonly stage: number) {
    super({ height: 650, closeType: CloseType.both, title: t('X阶段进度奖', [stage + 1]) });
    const text = t('每次领取都可在下列展示中随机获得一个道具');
    label(this.ground, { look: 'paper', text, y: 30, width: 626, align: 'center', overflow: 'shrink' });
  }

  setItems(items: readonly (Item | undefined)[]): void {
    // Goes by the cells, not by the items, so a cell without an item is given an empty object
    // instead of keeping an earlier one.
    for (const [index, cell] of this.ring.cells.entries()) cell.item.setInfo(items[index] ?? {});
  }

  setLeft(count: number): void {
    this.leftTxt.text = rich('当前可领取x次', count, ColorEnum.COLOR_ORANGE_TEXT);
    // Grey is just a look here: the button still takes taps, and the handler in `makeDialog`
    // answers them with a hint when nothing is left.
    this.rewardsBtn.grey = count === 0;
  }
}

class SeekingTreasuresGraphWorker extends DrawGraphWorker<SeekingTreasuresPanel, 'SEEKING_TREASURES_INFO'> {
  /**
   * The stage that the next dialog is built for. It has to be set before `dialog.open()`, because
   * `makeDialog` reads it.
   */
  private stage = 0;
  /**
   * How many rewards of the open stage can still be drawn, as last told by the list or by a claim.
   */
  private spins = 0;
  private readonly dialog = this.sideWindow(() => this.makeDialog());

  constructor(panel: SeekingTreasuresPanel) {
    super('SeekingTreasuresGraphWorker', panel, 'SEEKING_TREASURES_INFO');
    const showTips = this.trackRedDots([panel.btnExtra, 'TREASUR_REWARD_TIP_ID']);
    this.onInfo((reply) => {
      showTips();
      panel.setInfo(reply);
      panel.news.setLines(reply.contents);
    });
    this.askAfterPurchase();
    // The prizes are shown at once, and the info is asked for again because the draw has changed
    // the torches and the stages.
    hear(this, 'SEEKING_TREASURES_LOTTERY', ({ articlelist }) => {
      new MidComboLotteryPanel().setInfo(articlelist);
      this.ask();
    });
    hear(this, 'SEEKING_TREASURES_REWARDS_LIST', ({ articlelist: items }) => {
      new CommonItemsPanel({ title: t('探宝奖励一览'), text: t('探宝活动可寻得的所有宝物'), items }).openAlert();
    });
    this.listenToStages();
    this.listenToRanking();
    this.goals('SEEKING_COUNTREWATDS_INFO', {
      title: '额外奖励',
      claim: 'SEEKING_COUNTREWATDS_GET',
      refusal: '请先去探宝',
      isLadder: true,
      // The inner `rewards` are the prizes of one goal and hide the outer list within the
      // callback. `num` is the player's own count and thus the same in every goal, while `hasnum`
      // is the count a goal needs. With no goals the note shows 0.
      read: ({ rewards, num }) => ({
        goals: rewards.map(({ id, hasnum, status, rewards }) => {
          return { id, text: rich('探索次数X', hasnum), rewards, status, reached: num, needed: hasnum };
        }),
        note: rich('我的探索次数x', rewards.length ? num : 0),
      }),
    });
    panel.btnOnce.on('tap', () => this.explore(0));
    panel.btnTen.on('tap', () => this.explore(1));
    panel.btnShop.on('tap', this.openShop);
    panel.btnList.on('tap', () => send('SEEKING_TREASURES_REWARDS_LIST'));
    panel.btnExtra.on('tap', () => send('SEEKING_COUNTREWATDS_INFO'));
  }

  /**
   * Draws, claims and the closing of a stage dialog go through `ask`, so the ranking is refreshed
   * along with the info.
   */
  override ask(): void {
    super.ask();
    send('SEEKING_TREASURES_RANK');
  }

  /**
   * An arrow function in a field keeps `this` when it is passed on as a handler, as the shop
   * button and the alerts do. Being a field, it is set before the constructor body uses it.
   */
  private readonly openShop = (): void => factories.get('TreasuresShopFactory').startFactory();

  private explore(type: 0 | 1): void {
    const { info } = this;
    if (!info) return;
    const draw = () => send('SEEKING_TREASURES_LOTTERY', { type });
    // Works from the last info reply. With a price of 10, 7 torches in hand and a `torchprice` of
    // 20, 3 are missing and cost 60 diamonds. At 0 or below, the draw goes out without a question.
    const missing = ticketsFor(info.ticket[type]) - info.torchnum;
    if (missing <= 0) {
      draw();
      return;
    }
    const price = missing * info.torchprice;
    // The diamonds are compared when the player agrees, not when the question appears, so a change
    // in between counts.
    const pay = () => (userInfo.diamond >= price ? draw() : this.offerDiamonds());
    // The flag lives outside the worker, so the choice outlasts this window. Once it is set,
    // missing torches are paid with diamonds without asking.
    if (ConstCollection.HintSkip_SeekingTreasure) {
      pay();
      return;
    }
    const closed = (isTicked: boolean) => {
      // Just a ticked box changes the flag; closing without the tick leaves it as it is.
      if (isTicked) ConstCollection.HintSkip_SeekingTreasure = true;
    };
    const text = rich('火炬不足', t('x钻石', [price]), ColorEnum.COLOR_ORANGE_TEXT);
    const skip = { label: t('默认使用钻石抵扣，本次不再提示'), closed };
    this.markShop(showSkipAlert(text, skip, this.choice('钻石抵扣', pay)));
  }

  private offerDiamonds(): void {
    this.markShop(showAlert(t('您的钻石不足，无法抵扣'), { ...this.choice('钻石获取', this.goShop), single: false }));
  }

  /** Diamonds on the right, torches on the left. */
  private choice(name: string, cancel: () => void) {
    const names = [t(name), t('火炬商店')];
    // The roles are turned round: `cancel` carries the action named by the caller, such as paying,
    // and `confirm` leads to the torch shop. Swapping the callbacks without the names would make a
    // button do what the other one says.
    return { flag: Alert.CANCEL_CONFIRM, names, cancel, confirm: this.openShop, closeType: CloseType.both };
  }

  private markShop(alert?: Alert): void {
    // The badge belongs to the shop button, which is `confirm` in `choice`. Without an alert there
    // is nothing to mark.
    if (alert?.buttons.confirm) addComponentImage(alert.buttons.confirm, 'seekingtreasures/discount.png').set({ x: -14, y: -18 });
  }

  private listenToStages(): void {
    this.base.stages.on('.select', (index: number) => {
      // A claimed stage has nothing left to draw, so it gets a message and no dialog.
      if (this.info?.explore[index]?.type === RewardState.claimed) {
        addMsg(t('已领取'));
        return;
      }
      // The order counts: the dialog is built from `stage`, and it must be open when the list
      // arrives, because the listener below fills just a dialog that is shown.
      this.stage = index;
      this.dialog.open();
      send('SEEKING_TREASURES_PROGRESS_REWARDS_LIST', { id: index });
    });
    hear(this, 'SEEKING_TREASURES_PROGRESS_REWARDS_LIST', ({ rewards, num }) => {
      this.spins = num;
      this.dialog.shown?.setItems(rewards.map((one) => one.rewards));
      this.dialog.shown?.setLeft(num);
    });
    // The button is disabled when a claim is sent. A refusal brings no spin that would enable it
    // again, so that has to happen here.
    const refused = () => {
      if (this.dialog.shown) this.dialog.shown.rewardsBtn.disabled = false;
    };
    hear(this, 'SEEKING_TREASURES_PROGRESS_REWARDS_GET', (reply) => this.drawStage(reply), { onRefused: refused });
  }

  private makeDialog(): SeekingProgressPanel {
    const panel = new SeekingProgressPanel(this.stage);
    panel.rewardsBtn.on('tap', () => {
      if (this.spins === 0) {
        addMsg(t('请先去探宝'));
        return;
      }
      // Stays disabled until the light has stopped or the claim is refused, so one claim runs at a
      // time.
      panel.rewardsBtn.disabled = true;
      // Takes the stage from the panel, not from the worker, so the claim belongs to the dialog
      // that was tapped.
      send('SEEKING_TREASURES_PROGRESS_REWARDS_GET', { id: panel.stage });
    });
    // Claims change the state of the stage, which the main window learns from this renewal when
    // the dialog goes.
    panel.once('.remove', () => this.ask());
    return panel;
  }

  private drawStage({ index, rewards, num }: Reply<'SEEKING_TREASURES_PROGRESS_REWARDS_GET'>): void {
    // The count is stored at once, though its label waits for the light, so the tap handler works
    // with the new number.
    this.spins = num;
    const panel = this.dialog.shown;
    // The player may have closed the dialog before the answer came. The reward is then shown
    // without a spin.
    if (!panel) {
      showGiftReward(rewards);
      return;
    }
    // The new count and the reward appear after the light has stopped, so they don't give away the
    // result.
    this.spin(panel.ring, index, () => {
      panel.rewardsBtn.disabled = false;
      panel.setLeft(num);
      showGiftReward(rewards);
    });
  }

  private listenToRanking(): void {
    // Brings the reply into the shape that the ranking views share: `secretplacerank` becomes
    // `ranking` and `num` becomes `score`, both for the rows and for the player himself.
    const read = ({ list, rank, num }: Reply<'SEEKING_TREASURES_RANK'>): Ranking => ({
      rankinfo: list.map(({ secretplacerank, num: score, ...one }) => ({ ...one, ranking: secretplacerank, score })),
      ranking: rank,
      score: num,
    });
    const window = this.sideWindow(
      () => new DrawRankingPanel('探索XX次', { title: t('总榜'), closeType: CloseType.button, row: rankRows({ badges: [] }) }),
    );
    // Starts empty so that the full list can be opened before the first answer.
    let last: Ranking = { rankinfo: [], ranking: 0, score: 0 };
    onReply(this, 'SEEKING_TREASURES_RANK', (reply) => {
      last = read(reply);
      this.base.showRankInfo(last);
      // The same answer serves the main window and the full list, and the latter is updated just
      // while it is open.
      window.shown?.showRanking(last);
    });
    this.base.btnRank.on('tap', () => {
      // Opens at once with the last known ranking and then asks for a fresh one, which arrives
      // through the listener above. The shared `ranks` flow waits for the answer instead.
      window.open().showRanking(last);
      send('SEEKING_TREASURES_RANK');
    });
    hear(this, 'SEEKING_TREASURES_RANK_REWARDS', ({ rewardlist }) =>
      openPrizes(rewardlist, { closeType: CloseType.shade, note: t('排行榜奖励在活动结束后，以邮件的形式发放') }),
    );
    this.base.btnPrizes.on('tap', () => send('SEEKING_TREASURES_RANK_REWARDS'));
  }
}

export default activityModule({
  pictures: ['secret_setting.png'],
  panel: () => new SeekingTreasuresPanel(),
  worker: (panel) => new SeekingTreasuresGraphWorker(panel),
  isReleased: true,
});
