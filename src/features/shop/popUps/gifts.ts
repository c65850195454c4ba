import {
  Alert,
  addMsg,
  GiftElement,
  getArticle,
  gotoRecharge,
  HotEnum,
  MusicPlayer,
  NorTabNavigator,
  PanelModule,
  progressBar,
  StageClosePanel,
  setComponentRed,
  showAlert,
  TabGraphWorker,
} from '../../../common';
import { button, label, Node, picture, row } from '../../../engine';
import { factories, GraphWorker } from '../../../framework';
import { onReply, redDots, send } from '../../../model';
import type { Reply } from '../../../protocol';
import { AppConfig, DataBase, parseRewards, t } from '../../../tables';

type Info = Pick<Reply<'FIRST_CHARGE_INFO'>, 'articlelist' | 'rewardstatus'> &
  Partial<Pick<Reply<'RECHARGE_INFO'>, 'rechargemoney' | 'neednomey' | 'allrecharge' | 'propslist'>>;

const claimable = 1;
const claimed = 2;
const size = { width: 656, height: 790 };

interface GiftKind {
  label: string;
  picture: string;
  info: 'FIRST_CHARGE_INFO' | 'RECHARGE_INFO';
  claim: 'FIRST_CHARGE_REWARD' | 'RECHARGE_REWARD';
  /** How far the player is. */
  text: (info: Info) => string;
  /** In its place when the player asks for the gift too early. */
  refusal?: string;
}

const kinds: GiftKind[] = [
  {
    label: '任意金额',
    picture: 'charge_02.png',
    info: 'FIRST_CHARGE_INFO',
    claim: 'FIRST_CHARGE_REWARD',
    text: () => t('充值任意金额即可领取'),
    refusal: '充值任意金额即可领取传说骰子',
  },
  {
    label: '100元赠礼',
    picture: 'charge_01.png',
    info: 'RECHARGE_INFO',
    claim: 'RECHARGE_REWARD',
    text: ({ rechargemoney = 0, neednomey = 0 }) =>
      t(neednomey ? '当前累计充值x元' : '当前已充值XX元', [rechargemoney, neednomey]),
  },
];

/** A gift for real money spent, and how to come by it. */
class GiftTab extends Node {
  private readonly gifts;
  private readonly text;
  private readonly progress;
  readonly rewardsBtn;
  readonly btn;
  readonly hot;

  constructor({ picture: src }: GiftKind) {
    super(null, size);
    picture(this, { src: AppConfig.BG_URL + src, ...size });
    this.gifts = row(this, { centerX: 0, y: 300, space: 24 });
    const line = { look: 'paper', width: 540, centerX: 0, align: 'center', wrap: true } as const;
    this.text = label(this, { ...line, size: 24, y: 538 });
    this.progress = progressBar(this, { skin: 'scene/prograss_recharge.png', slice: '0,18,0,18', width: 440, height: 36 });
    this.progress.set({ centerX: 0, y: 606 });
    const buttons = row(this, { centerX: 0, y: 662, space: 24 });
    this.rewardsBtn = button(buttons, { look: 'green', width: 220, text: t('领取') });
    this.btn = button(buttons, { look: 'yellow', width: 220, text: t('前往充值') });
    this.hot = button(this, { skin: 'giftbag/hot_events_icon.png', right: 30, y: 30, visible: false });
  }

  setInfo(info: Info, text: string): void {
    const { articlelist, rewardstatus, rechargemoney = 0, allrecharge = 0, propslist = [] } = info;
    const [state] = rewardstatus;
    const gift = DataBase.getElementById('article', articlelist[0]?.id ?? 0);
    this.gifts.clear();
    for (const item of gift?.isgift ? parseRewards(gift.ids) : articlelist) {
      const cell = new GiftElement(this.gifts, { scale: 1.35 });
      cell.setInfo({ id: item.id, num: item.num });
      cell.showTip = true;
    }
    this.text.text = text;
    this.progress.visible = allrecharge > 0;
    this.progress.value = Math.min(1, rechargemoney / (allrecharge || 1));
    this.progress.text = `${t('累充进度')}${rechargemoney}/${allrecharge}`;
    this.btn.visible = state === 0;
    this.rewardsBtn.grey = state === claimed;
    this.rewardsBtn.text = t(state === claimed ? '已领取' : '领取');
    this.hot.visible = AppConfig.APP_SHEN_HE === 0 && HotEnum.HOT_EVENTS && propslist.length > 0;
  }
}

class GiftBagPanel extends StageClosePanel {
  readonly nor = new NorTabNavigator(this.body, { width: size.width, buttonWidth: 230, buttonHeight: 56, space: 40 });
  readonly tabs = kinds.map((kind) => new GiftTab(kind));

  constructor() {
    super({ width: size.width, height: size.height + 74 });
    this.frame.visible = false;
    this.nor.container.y = 74;
    kinds.forEach(({ label: name }, i) => {
      this.nor.addTab(t(name), this.tabs[i]);
    });
  }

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
    onReply(this, 'RECHARGE_TYPE', ({ type }) => this.open(type === 1 ? 1 : 0));
    onReply(this, 'NEW_TIP', () => this.showTips());
  }

  startup(index: number): void {
    if (index < 0) send('RECHARGE_TYPE');
    else this.open(index);
    this.showTips();
  }

  private showTips(): void {
    this.base.setTip([redDots.has('Any_Amount_Tip'), redDots.has('GIFT_Bag_Tip')]);
  }
}

class GiftTabGraphWorker extends TabGraphWorker<GiftTab> {
  private latest: Info | undefined;

  constructor(
    name: string,
    tab: GiftTab,
    private readonly kind: GiftKind,
    goToShop: () => void,
  ) {
    super(name, tab);
    const { info, claim, text, refusal } = kind;
    this.hear(info, (reply) => {
      this.latest = reply;
      tab.setInfo(reply, text(reply));
    });
    this.hear('RECHARGE_PUSH', () => send(info));
    this.hear(claim, ({ articlelist }) => {
      send(info);
      send('SHOP_INFO');
      getArticle(articlelist);
    });
    tab.btn.on('tap', goToShop);
    tab.hot.on('tap', () => factories.get('HotEventsFactory').startFactory(this.latest?.propslist));
    tab.rewardsBtn.on('tap', () => {
      const state = this.latest?.rewardstatus[0];
      if (state === claimable) send(claim);
      else if (state === claimed) addMsg(t('已领取'));
      else if (this.latest) {
        const names = [t('前往充值'), t('取消')];
        showAlert(refusal ? t(refusal) : text(this.latest), { flag: Alert.CONFIRM_CANCEL, names, confirm: goToShop });
      }
    });
  }

  protected onSelect(): void {
    send(this.kind.info);
  }
}

/** The gifts for a first purchase and for a sum; started without the index of a tab, the server chooses. */
export class GiftBagModule extends PanelModule {
  static assets = () => kinds.map(({ picture: src }) => ({ url: AppConfig.BG_URL + src, kind: 'picture' as const }));
  readonly panel = new GiftBagPanel();
  private readonly worker = new GiftBagGraphWorker(this.panel, (index) => {
    super.start();
    this.panel.nor.open(index);
  });
  override readonly graphWorkers = [
    this.worker,
    ...['FirstChargeGraphWoker', 'ReChargeGraphWorker'].map(
      (name, i) => new GiftTabGraphWorker(name, this.panel.tabs[i], kinds[i], () => this.goToShop()),
    ),
  ];

  override start(index: unknown = -1): void {
    this.worker.startup(Number(index));
    MusicPlayer.playSound('firstrecharge');
  }

  protected override close(): void {
    super.close();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }

  private goToShop(): void {
    this.factory.disposeFactory();
    gotoRecharge();
  }
}
