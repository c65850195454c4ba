/*
 * Shows two tabbed pages of gifts for recharging and lets the player claim them. A start with a
 * tab index opens that tab at once, and a negative index first asks the server which one to open.
 * Each page has a worker that requests its state, keeps the latest reply and fills the page from
 * it. Taps on the claim button are judged by that kept reply. After an accepted claim the worker
 * requests the state again, so the buttons follow the server's answer and are not switched
 * locally.
 */
import {
  Alert,
  addMsg,
  getArticle,
  gotoRecharge,
  HotEnum,
  MusicPlayer,
  NorTabNavigator,
  PanelModule,
  progressBar,
  richText,
  StageClosePanel,
  setComponentRed,
  showAlert,
  showArticleTip,
  TabGraphWorker,
} from '../../../common';
import { button, label, markup, Node, picture, row } from '../../../engine';
import { factories, GraphWorker } from '../../../framework';
import { latest, onReply, redDots, send } from '../../../model';
import { type Reply, RewardState, TopUpGift } from '../../../protocol';
import { AppConfig, ColorEnum, DataBase, parseRewards, t } from '../../../tables';

/**
 * The fields that both info replies share, so one page class and one worker class can serve either
 * gift.
 */
type Info = Pick<Reply<'FIRST_CHARGE_INFO'>, 'articlelist' | 'rewardstatus'>;

const size = { width: 656, height: 790 };
const pictures = { first: 'charge_02.png', sum: 'charge_01.png' };

/** A gift for real money spent. What it holds is part of the picture; `area` lies over the die there. */
class GiftPage extends Node {
  readonly area;
  readonly btnHelp;
  readonly rewardsBtn;
  readonly btn;

  constructor(background: string, btnY: number) {
    super(null, size);
    picture(this, { src: AppConfig.BG_URL + background, ...size });
    this.area = new Node(this, { name: 'area', width: 170, height: 190, centerX: 0, y: 296 });
    this.btnHelp = button(this, { name: 'btnHelp', skin: 'library/btn_help.png', scale: 0.8, x: 400, y: 290 });
    this.rewardsBtn = button(this, { look: 'green', width: 234, text: t('领取'), centerX: 0, y: 550 });
    this.btn = button(this, { look: 'yellow', width: 234, text: t('前往充值'), centerX: 0, y: btnY, visible: false });
  }

  /**
   * Reads the first status alone. While the gift waits, the claim button is not greyed, because a
   * tap on it then explains what is missing. Once claimed, it turns grey and its text changes.
   */
  setInfo({ rewardstatus: [state] }: Info): void {
    this.btn.visible = state === RewardState.waiting;
    this.rewardsBtn.grey = state === RewardState.claimed;
    this.rewardsBtn.text = t(state === RewardState.claimed ? '已领取' : '领取');
  }
}

class FirstChargeContainer extends GiftPage {
  constructor() {
    // 790 + 12 puts the recharge button at 802, just below the picture, which is 790 high.
    super(pictures.first, size.height + 12);
  }
}

class RechargeContainer extends GiftPage {
  /**
   * Field initialisers run after the base constructor, so btn already exists here. With btn at 790
   * + 76 = 866, this button lands at 774.
   */
  readonly hot = button(this, { skin: 'giftbag/hot_events_icon.png', right: 63, y: this.btn.y - 92, visible: false });
  private readonly progress;
  private readonly txt = markup(this, { look: 'caption', centerX: 0, y: 682, width: 520, align: 'center', wrap: true });

  constructor() {
    super(pictures.sum, size.height + 76);
    const line = row(this, { centerX: 0, y: 644, space: 10, align: 'middle' });
    label(line, { look: 'amount', text: t('累充进度') });
    this.progress = progressBar(line, { skin: 'scene/prograss_recharge.png', slice: '0,18,0,18', width: 372, height: 32 });
  }

  override setInfo(info: Reply<'RECHARGE_INFO'>): void {
    super.setInfo(info);
    const { rechargemoney, neednomey, allrecharge, propslist } = info;
    const { COLOR_YELLOW_TEXT: yellow } = ColorEnum;
    this.hot.visible = AppConfig.APP_SHEN_HE === 0 && HotEnum.HOT_EVENTS && propslist.length > 0;
    // Once the total is reached, the text needs just the sum paid; before that it also names the
    // amount still needed.
    this.txt.text =
      rechargemoney >= allrecharge
        ? richText('当前已充值XX元', rechargemoney, yellow)
        : richText('100元礼包', [yellow, rechargemoney, neednomey], yellow);
    // The bar stops at 1 although the text keeps the real sum: 30 of 100 gives 0.3, while 150 of
    // 100 gives a full bar labelled 150/100. The fallback to 1 avoids a division by zero when the
    // target is 0.
    this.progress.value = Math.min(1, rechargemoney / (allrecharge || 1));
    this.progress.text = `${rechargemoney}/${allrecharge}`;
  }
}

class GiftBagPanel extends StageClosePanel {
  readonly nor = new NorTabNavigator(this.body, { width: size.width, buttonWidth: 230, buttonHeight: 56, space: 40 });
  readonly any = new FirstChargeContainer();
  readonly over = new RechargeContainer();

  constructor() {
    super({ width: size.width, height: size.height + 74 });
    this.frame.visible = false;
    // The panel is 74 higher than a page, so a page that starts 74 down still fits: 74 + 790 =
    // 864.
    this.nor.container.y = 74;
    this.nor.addTab(t('任意金额'), this.any);
    this.nor.addTab(t('100元赠礼'), this.over);
  }

  /**
   * The flags follow the order of the addTab calls, and there must not be more of them than tabs,
   * since getBtn is assumed to find a button.
   */
  setTip(tips: boolean[]): void {
    tips.forEach((isRed, i) => {
      setComponentRed(this.nor.getBtn(i)!, isRed);
    });
  }
}

class GiftBagGraphWorker extends GraphWorker<GiftBagPanel> {
  constructor(
    panel: GiftBagPanel,
    private readonly open: (index: number) => void,
  ) {
    super('GiftBagGraphWoker', panel);
    // The value of the enum serves directly as the tab index. A type other than the sum gift falls
    // back to the first gift.
    onReply(this, 'RECHARGE_TYPE', ({ type }) => this.open(type === TopUpGift.sum ? type : TopUpGift.first));
    onReply(this, 'NEW_TIP', () => this.showTips());
  }

  /**
   * With a negative index nothing opens here; the reply to RECHARGE_TYPE does it later.
   */
  startup(index: number): void {
    if (index < 0) send('RECHARGE_TYPE');
    else this.open(index);
    this.showTips();
  }

  private showTips(): void {
    this.base.setTip([redDots.has('Any_Amount_Tip'), redDots.has('GIFT_Bag_Tip')]);
  }
}

/** Claims the gift of one tab, or says why it cannot be claimed. */
abstract class GiftPageGraphWorker extends TabGraphWorker<GiftPage> {
  /**
   * Stays undefined until the first reply; until then a tap on the claim button does nothing.
   */
  private gift: Info | undefined;

  constructor(
    name: string,
    tab: GiftPage,
    private readonly info: 'FIRST_CHARGE_INFO' | 'RECHARGE_INFO',
    claim: 'FIRST_CHARGE_REWARD' | 'RECHARGE_REWARD',
    goToShop: () => void,
  ) {
    super(name, tab);
    this.onReplyWhileShown(info, (reply) => {
      this.gift = reply;
      tab.setInfo(reply);
    });
    // A recharge can change the state of the gift, so the page asks for it again.
    this.onReplyWhileShown('RECHARGE_PUSH', () => send(info));
    this.onAcceptedWhileShown(claim, ({ articlelist }) => {
      send(info);
      send('SHOP_INFO');
      getArticle(articlelist);
    });
    tab.btn.on('tap', goToShop);
    for (const preview of [tab.area, tab.btnHelp]) preview.on('tap', () => this.showDie());
    // A claim is sent just in the ready state. A waiting gift gets a dialog whose confirm button
    // leads to the shop.
    tab.rewardsBtn.on('tap', () => {
      const state = this.gift?.rewardstatus[0];
      if (state === RewardState.ready) send(claim);
      else if (state === RewardState.claimed) addMsg(t('已领取'));
      else if (state === RewardState.waiting) {
        const names = [t('前往充值'), t('取消')];
        showAlert(this.whatIsMissing(), { flag: Alert.CONFIRM_CANCEL, names, confirm: goToShop });
      }
    });
  }

  protected abstract whatIsMissing(): string;

  protected override ask(): void {
    send(this.info);
  }

  /**
   * The gift's first article is a pack: its ids are parsed into rewards, and the first one that is
   * a die gets the tip. If the pack or a die in it is not found, the tap does nothing.
   */
  private showDie(): void {
    const pack = DataBase.getElementById('article', this.gift?.articlelist[0]?.id ?? 0);
    const die = pack?.ids && parseRewards(pack.ids).find(({ article }) => article?.isdice);
    if (die) showArticleTip(die);
  }
}

class FirstChargeGraphWorker extends GiftPageGraphWorker {
  constructor(tab: FirstChargeContainer, goToShop: () => void) {
    super('FirstChargeGraphWoker', tab, 'FIRST_CHARGE_INFO', 'FIRST_CHARGE_REWARD', goToShop);
  }

  protected whatIsMissing(): string {
    return t('充值任意金额即可领取传说骰子');
  }
}

class RechargeGraphWorker extends GiftPageGraphWorker {
  constructor(tab: RechargeContainer, goToShop: () => void) {
    super('ReChargeGraphWorker', tab, 'RECHARGE_INFO', 'RECHARGE_REWARD', goToShop);
    // The list is read at the moment of the tap, so it comes from the latest reply.
    tab.hot.on('tap', () => factories.get('HotEventsFactory').startFactory(latest('RECHARGE_INFO')?.propslist));
  }

  protected whatIsMissing(): string {
    const { rechargemoney = 0, neednomey = 0 } = latest('RECHARGE_INFO') ?? {};
    return t('当前累计充值x元', [rechargemoney, neednomey]);
  }
}

/** The gifts for a first purchase and for a sum. Without the index of a tab, it opens the one that the server chooses. */
export class GiftBagModule extends PanelModule {
  /**
   * These addresses must match those that GiftPage builds for its backgrounds, hence the shared
   * table of pictures.
   */
  static assets = () => Object.values(pictures).map((src) => ({ url: AppConfig.BG_URL + src, kind: 'picture' as const }));
  readonly panel = new GiftBagPanel();
  protected override readonly releasesOnClose = true;
  /**
   * Here super.start is the base method. Calling this class's own start would run the worker's
   * startup again and end up back here.
   */
  private readonly worker = new GiftBagGraphWorker(this.panel, (index) => {
    super.start();
    this.panel.nor.open(index);
  });
  override readonly graphWorkers = [
    this.worker,
    new FirstChargeGraphWorker(this.panel.any, () => this.goToShop()),
    new RechargeGraphWorker(this.panel.over, () => this.goToShop()),
  ];

  /**
   * The base start is left to the callback above, so the window waits until the tab is known.
   */
  override start(index: unknown = -1): void {
    this.worker.startup(Number(index));
    MusicPlayer.playSound('firstrecharge');
  }

  /**
   * The event tells the log-in notices that this step is over, so that the next one can follow.
   */
  protected override close(): void {
    super.close();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }

  private goToShop(): void {
    this.factory.disposeFactory();
    gotoRecharge();
  }
}
