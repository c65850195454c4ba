/*
 * Sells closed boxes, singly or all together, and shows what was in them. The panel draws one
 * BLIND_BOX_INFO reply and emits the index of a tapped box; the worker turns a tap into a priced
 * question, then a draw request, then a reveal. `chosen` carries the index from the tap to the
 * bursting box, since the handler of the draw takes just the rewards and the type from its reply.
 * When the reveal is over the worker asks for the info again, so opened boxes appear through the
 * server's list and are not marked locally.
 */
import {
  AdvertisementManager,
  Alert,
  CloseType,
  CurrencyButton,
  changeTimeToDateFormat,
  checkNewDice,
  claimOrExplain,
  costButton,
  currencyEnough,
  type Item,
  ItemGrid,
  LimitLotteryPanel,
  MusicPlayer,
  onAccepted,
  showAlert,
  showArticleTip,
} from '../../../common';
import { activityModule, openPrizes, PicturePanel } from '../../../common/eventWindow';
import { button, ease, grid, label, Node, picture, scroll, tween } from '../../../engine';
import { app } from '../../../framework';
import { AdvertisementCollection, send } from '../../../model';
import type { Reply } from '../../../protocol';
import { BoxPayment, DrawKind } from '../../../protocol';
import { t } from '../../../tables';
import {
  DrawGoalsPanel,
  DrawGraphWorker,
  DrawRankingPanel,
  DrawScreen,
  type Goal,
  goalsOf,
  MidComboLotteryPanel,
  payDiamonds,
} from './kit';

type Boxes = Reply<'BLIND_BOX_INFO'>;

const help = [
  '1.点击盲盒即可开启该盲盒，也可点击【全部开启】一次性开启所有还未开启的盲盒',
  '2.点击【换一批】可花费钻石重置所有盲盒',
  '3.每个盲盒都有几率开出传说骰子、史诗骰子、传说兑换币、金币、宝箱钥匙等游戏道具',
  '4.每组盲盒必有传说骰子，且有几率开出黑洞、炎龙、福牛等热门骰子',
  '概率介绍：',
  '传说骰子   10%',
  '传说兑换币 10%',
  '宝箱钥匙   10%',
  '史诗骰子   10%',
  '金币       10%',
];
const advertSlot = AdvertisementCollection.BLIND_BOX_ADD;
const cell = { width: 200, height: 164 };
/**
 * The flags `isfrist`, `islook` and `isfreereset` arrive as numbers and are compared with this.
 */
const yes = 1;
const wrappings = 5;

/**
 * The five pictures repeat along the shelf: index 7 gives box_2. The shelf and the bursting box
 * both use this function, so a box keeps its look when it is opened.
 */
const wrappingOf = (index: number) => `blindbox/box_${index % wrappings}.png`;
/**
 * A closed box is an item whose id is 0 or absent.
 */
const isOpen = ({ id = 0 }: Item) => id > 0;
/**
 * `discount` counts in tenths: a price of 50 with discount 8 becomes 50 * 8 / 10 = 40. Without the
 * `isfrist` flag the full 50 applies.
 */
const priceOf = ({ oncediamond, discount, isfrist }: Boxes) => (isfrist === yes ? (oncediamond * discount) / 10 : oncediamond);
/**
 * Needs both the flag of the reply and an open advert slot. The button's face and `reset` share
 * this test, so what is offered is also what happens.
 */
const showsAdvert = ({ islook }: Boxes) => islook === yes && AdvertisementCollection.getAdOpen(advertSlot);

/** A box that is closed and has a price, or open and shows what was in it. */
class BlindBoxElement extends Node {
  /**
   * Draws the box once and has no way to update it; a new reply gets new elements. `index` has to
   * be a valid place in `boxindex`.
   */
  constructor(parent: Node, index: number, boxes: Boxes) {
    super(parent, { ...cell, touchable: true });
    const box = boxes.boxindex[index];
    const { width } = this;
    picture(this, { src: 'blindbox/shelf.png', y: 108 });
    if (isOpen(box)) {
      picture(this, { src: 'blindbox/light.png', centerX: 0, y: -6 });
      new ItemGrid(this, { centerX: 0, y: 14, width: 96, height: 96, touchable: false }).setInfo(box);
      label(this, { look: 'value', text: `x${box.num ?? 1}`, y: 128, width, align: 'center' });
      return;
    }
    const present = picture(this, { src: wrappingOf(index), x: 41, width: 118, height: 118 });
    // The pivot lies at half the width (59 of 118) and near the foot, so the box rocks on its
    // base. The two waits below add up to the same time for each box: of nine, box 2 waits 600 ms
    // before and 2100 ms after its wobble, box 0 waits 0 and 2700. Equal rounds keep the wave from
    // drifting apart as it repeats.
    present.origin.set(59, 110);
    // The boxes wobble one after the other.
    tween(present)
      .wait(index * 300)
      .to({ angle: -7 }, 90)
      .to({ angle: 0 }, 500, ease.elasticOut)
      .wait((boxes.boxindex.length - index) * 300)
      .repeat();
    const price = new CurrencyButton(this, {
      skin: 'scene/cup_count_bg.png',
      slice: '0,12,0,12',
      width: 106,
      height: 40,
      currency: 'diamond',
      touchable: false,
    });
    price.set({ centerX: 0, y: 122 });
    price.price = priceOf(boxes);
    // Same condition as the reduced price in `priceOf`, so the badge and the reduction appear
    // together.
    if (boxes.isfrist === yes) picture(this, { src: 'blindbox/zhekou.png', right: 8, y: 14 });
  }
}

/** Emits '.blind.box.click' with the index of a box. */
class BlindBoxPanel extends PicturePanel {
  /**
   * Three columns of 200 fill the width of 600 exactly; wider cells or any spacing would no longer
   * fit.
   */
  private readonly boxes = grid(scroll(this.body, { x: 40, y: 238, width: 600, height: 660 }).content, {
    columns: 3,
    spaceX: 0,
    spaceY: 0,
  });
  readonly btnReset = costButton(this.body, { look: 'blue', text: t('换一批盲盒'), x: 60, y: 918, width: 260 });
  /**
   * Lies on the same spot as `btnReset`. `setInfo` shows one of the two and hides the other.
   */
  readonly btnFreeReset = button(this.body, { look: 'blue', text: t('换一批盲盒'), x: 60, y: 918, width: 260, visible: false });
  readonly btnAll = costButton(this.body, {
    look: 'yellow',
    text: t('全部开启'),
    right: 60,
    y: 918,
    width: 260,
    currency: 'diamond',
  });
  readonly btnChange = button(this.body, { look: 'yellow-small', text: t('奖励'), x: 115, y: 1010, width: 150 });
  readonly btnRank = button(this.body, { look: 'green-small', text: t('排名'), right: 115, y: 1010, width: 150 });
  private readonly timertxt = label(this.body, { look: 'caption', y: 1072, width: 680, align: 'center' });

  constructor() {
    super({ background: 'blind_box_bg.png', closeType: CloseType.both, help: { title: '新年盲盒说明', rules: help } });
  }

  setInfo(info: Boxes): void {
    const { boxindex, alldiamond, isfreereset, resetdiamond, starttime, endtime } = info;
    // Removes the elements of the last reply together with their tap listeners before new ones are
    // made.
    this.boxes.clear();
    for (const index of boxindex.keys()) {
      new BlindBoxElement(this.boxes, index, info).on('tap', () => this.emit('.blind.box.click', index));
    }
    const isFreeReset = isfreereset === yes;
    this.btnAll.price = alldiamond;
    // While a free replacement is on offer, the boxes cannot be opened all together.
    this.btnAll.disabled = isFreeReset;
    this.btnFreeReset.visible = isFreeReset;
    this.btnReset.visible = !isFreeReset;
    // With an advert the button shows the video sign and a word in place of the number.
    this.btnReset.currency = showsAdvert(info) ? 'video' : 'diamond';
    this.btnReset.price = showsAdvert(info) ? t('免费') : resetdiamond;
    const dates = [starttime, endtime].map((time) => changeTimeToDateFormat(time, 'YYYY/MM/dd')).join('-');
    this.timertxt.text = t('活动时间x', [dates]);
  }
}

const [swingAngle, swingCount] = [15, 4];
/** Milliseconds for a quarter of a swing, at three degrees a frame. */
const quarterTime = (swingAngle / 3) * (1000 / 60);

/** A box shakes and swells until it bursts. */
class BlindBoxLottery extends DrawScreen {
  /**
   * `done` is called once, after the last swing.
   */
  constructor(index: number, done: () => void) {
    super();
    const box = picture(this.content, { src: wrappingOf(index), x: 250, y: 530, width: 220, height: 220 });
    box.origin.set(110, 110);
    const shaking = tween(box);
    // The steps are appended to one tween and so run in sequence. A quarter swing takes 15 / 3 = 5
    // frames, about 83 ms, a whole one about 333 ms. The scale grows by 0.15 each time, from 1.15
    // in the first swing to 1.6 in the fourth.
    for (let i = 1; i <= swingCount; i++) {
      shaking
        .to({ angle: -swingAngle }, quarterTime)
        .to({ angle: swingAngle, scale: 1 + i * 0.15 }, 2 * quarterTime)
        .to({ angle: 0 }, quarterTime);
    }
    shaking.call(() => {
      // The screen goes before `done` runs, because `done` puts the panel with the prizes in its
      // place.
      this.destroy();
      done();
    });
    MusicPlayer.playSound('adturnstart');
    app.topEffectLayer.add(this);
  }
}

class BlindBoxGraphWorker extends DrawGraphWorker<BlindBoxPanel, 'BLIND_BOX_INFO'> {
  /** The box that was tapped last. */
  private chosen = 0;

  constructor(panel: BlindBoxPanel) {
    super('blindBoxGraphWorker', panel, 'BLIND_BOX_INFO');
    const showTips = this.trackRedDots([panel.btnChange, 'BLIND_BOX_TASK_TIP']);
    this.onInfo((reply) => {
      panel.setInfo(reply);
      showTips();
    });
    this.onDraw('BLIND_BOX_GET', ({ rewards, type }) => this.reveal(rewards, type));
    // The reply to a reset serves just as a go-ahead; the new boxes come with the info requested
    // here.
    onAccepted(this, 'BLIND_BOX_RESET', () => send('BLIND_BOX_INFO', undefined, true));
    this.listenToRanking();
    this.listenToGoals();
    panel.on('.blind.box.click', (index: number) => this.touch(index));
    panel.btnAll.on(
      'tap',
      () => this.info && this.open('是否花费x钻石开启所有盲盒', this.info.alldiamond, { type: DrawKind.multi, id: -1 }),
    );
    // Both buttons share one handler. `reset` decides by the latest info, not by which button was
    // tapped.
    for (const btn of [panel.btnReset, panel.btnFreeReset]) btn.on('tap', () => this.reset());
    panel.btnChange.on('tap', () => send('BLIND_BOX_TASK_INFO'));
    panel.btnRank.on('tap', () => send('BLIND_BOX_RANK_INFO'));
  }

  private listenToRanking(): void {
    this.onRanking('BLIND_BOX_RANK_INFO', () => {
      const panel = new DrawRankingPanel('抽奖次数');
      panel.btnHelp.visible = true;
      panel.btnHelp.on('tap', () => send('BLIND_BOX_RANK_REWARD_INFO'));
      return panel;
    });
    onAccepted(this, 'BLIND_BOX_RANK_REWARD_INFO', ({ rewardlist }) => openPrizes(rewardlist, { closeType: CloseType.button }));
  }

  private listenToGoals(): void {
    const press = ({ id, status, rewards: [first] }: Goal) =>
      claimOrExplain(status, first, () => send('BLIND_BOX_TASK_GET', { id }));
    const window = this.sideWindow(() => new DrawGoalsPanel(press));
    // The window opens when the list arrives, not at the tap on the button. The reload after a
    // claim comes through here as well and refreshes it.
    onAccepted(this, 'BLIND_BOX_TASK_INFO', (reply) => window.open().setInfo(goalsOf(reply), reply.number), {
      refusal: 'ignored',
    });
    this.onClaim('BLIND_BOX_TASK_GET', { ask: () => send('BLIND_BOX_TASK_INFO') });
  }

  /**
   * Does nothing before the first info reply or for an index outside the list. An open box
   * explains its content, a closed one asks for payment.
   */
  private touch(index: number): void {
    const { info } = this;
    const box = info?.boxindex[index];
    if (!info || !box) return;
    this.chosen = index;
    if (isOpen(box)) showArticleTip(box);
    else this.open('是否花费x钻石开启该盲盒', priceOf(info), { type: DrawKind.single, id: index });
  }

  /**
   * The common way to pay for one box or for all of them. `boxes` becomes the body of the draw
   * request: the index of a box with the single type, or id -1 with the multiple type.
   */
  private open(question: string, price: number, boxes: { type: number; id: number }): void {
    if (!this.mustWait()) payDiamonds(question, price, this.goShop, () => this.sendDraw('BLIND_BOX_GET', boxes));
  }

  /**
   * A single box first bursts and then lists its prizes; several go straight to the list. Either
   * way `done` runs last, because the reload it starts would otherwise redraw the shelf during the
   * reveal.
   */
  private reveal(items: Item[], type: number): void {
    const done = () => {
      checkNewDice();
      this.ask();
      this.endShow();
    };
    if (type === DrawKind.single) new BlindBoxLottery(this.chosen, () => new MidComboLotteryPanel(done).setInfo(items));
    else new LimitLotteryPanel(done).setData(items, 'box/bx_manghebaoxiang.atlas');
  }

  /**
   * Tries the ways in a fixed order: free, then advert, then diamonds. A free replacement
   * therefore wins even when an advert is available too.
   */
  private reset(): void {
    const { info } = this;
    if (!info) return;
    const { isfreereset, resetdiamond } = info;
    if (isfreereset === yes) send('BLIND_BOX_RESET');
    else if (showsAdvert(info))
      AdvertisementManager.confirmAd(advertSlot, () => send('BLIND_BOX_RESET', { type: BoxPayment.advert }));
    else {
      const confirm = () => {
        // The balance is checked at the moment of confirming. The price is the one captured at the
        // tap, so it equals the price named in the question.
        if (!currencyEnough('diamond', resetdiamond, this.goShop)) return;
        send('BLIND_BOX_RESET', { type: BoxPayment.diamonds, id: 1 }, true);
      };
      showAlert(t('重置卡牌更换所有盲盒', [resetdiamond]), { flag: Alert.CONFIRM_CANCEL, confirm });
    }
  }
}

export default activityModule({
  pictures: ['blind_box_bg.png'],
  panel: () => new BlindBoxPanel(),
  worker: (panel) => new BlindBoxGraphWorker(panel),
});
