/*
 * Draws the New Year's window from one `LuckRecord`, which the panel passes on to three tabs: a
 * stick, a gift and a shop. The stick tab reuses the states and the swing of
 * `GoodLuckSignContainer` and lays its own card over them. The shop tab rebuilds its two pages for
 * each record and hears from its stack when to redraw the refresh price. Packs emit their purchase
 * on the panel, so a listener needs only that one object. `sign.state` has to be set before
 * `setInfo`, because both the panel and the tab draw according to it.
 */
import {
  CloseType,
  CurrencyButton,
  durationToTheMinute,
  norTabs,
  RotationStack,
  richText,
  setComponentRed,
} from '../../../../common';
import { PicturePanel } from '../../../../common/eventWindow';
import { button, column, label, markup, Node, picture } from '../../../../engine';
import { AdvertisementCollection } from '../../../../model';
import { RewardState } from '../../../../protocol';
import { AppConfig, t } from '../../../../tables';
import { LuckShopElement, type Pack } from './shopTab';
import { GoodLuckSignContainer, SignState, type SignView } from './signTab';

/** What all tabs show. */
export interface LuckRecord {
  /** The grade of the stick, 1 or 2, and its title. */
  sing: number;
  singmiddle: number;
  /**
   * Decides together with `singtype` whether the next stick costs something: 1 and 0 mean it does.
   */
  singnum: number;
  singtype: number;
  /**
   * Serves two prices, that of another stick and that of refreshing the shop.
   */
  expendDiamond: number;
  /** The `RewardState` of the New Year's gift. */
  rewardtype: number;
  shop: Pack[];
  shop2: Pack[];
  /** `mystery` until the second page is revealed. */
  shoptype: number;
  /**
   * Milliseconds; 60000 becomes 60 seconds before it is formatted.
   */
  endtime: number;
}

const mystery = 0;
const refreshAdvert = AdvertisementCollection.LUCK_SHOP_ADD;
const size = { width: 680, height: 700 };

/** Shows the reading as soon as the stick falls, and brings no present. */
class LuckSignContainer extends GoodLuckSignContainer {
  /**
   * Read when the swing is first played, long after construction, so this value replaces the
   * slower 65 of the base class.
   */
  protected override readonly swingInterval = 50;
  /**
   * Removes both the gift picture on the price button and the red dots that the base class would
   * set.
   */
  protected override readonly hasPresent = false;
  private readonly card = new Node(this, { x: 100, y: 60, width: 480, height: 390 });

  override setInfo(luck: SignView): void {
    super.setInfo(luck);
    // The card is required here although `SignView` makes it optional: without it the
    // destructuring throws. The panel below fills it in for each record.
    const { sing, singmiddle } = luck.singcard!;
    // The base class has just shown its own reading for the result state; the card takes its
    // place.
    this.reading.visible = false;
    this.card.clear();
    this.card.visible = this.state === SignState.show || this.state === SignState.result;
    // The grade goes into the file name unchanged while `singmiddle` counts from zero: 1 and 0
    // load des_1.png and title_1.png.
    picture(this.card, { src: `${AppConfig.BG_URL}des_${sing}.png` });
    picture(this.card, { src: `lucksign/title_${singmiddle + 1}.png`, x: 90, y: 160 });
    this.stick.src = `${AppConfig.BG_URL}sign_${sing}.png`;
    // The stick stands beside the card's title.
    this.add(this.stick).set({ x: 104, y: 96 });
    // Narrows the rule of the base class, which also keeps the cylinder while the stick is shown;
    // here the card is in that spot.
    this.cylinder.visible = this.state === SignState.init;
  }
}

class NewYearContainer extends Node {
  private readonly gift = picture(this, { src: `${AppConfig.BG_URL}gift_bg.png`, centerX: 0, y: 300 });
  private readonly parcel = picture(this.gift, { src: 'lucksign/present.png', centerX: 0, bottom: 34 });
  private readonly stamp = picture(this.parcel, { src: 'lucksign/have_get.png', centerX: 0, bottom: 30 });
  private readonly btn = button(this, { look: 'yellow', width: 300, centerX: 0, y: 560 });

  setInfo({ rewardtype }: LuckRecord): void {
    this.btn.text = t(rewardtype === RewardState.ready ? '可领取' : '已领取');
    // Button and stamp share one condition, so a claimed gift is grey and stamped at the same
    // time.
    this.btn.grey = this.stamp.visible = rewardtype === RewardState.claimed;
  }
}

/** A page of packs; without any, the picture of the mystery page. */
class LuckShopView extends Node {
  constructor(target: Node, packs: Pack[] | undefined) {
    super(null, { width: 636, height: 520 });
    // An empty list still counts as a page of packs and stays blank; only `undefined` brings the
    // mystery picture.
    if (packs) {
      const shopsList = column(this, { x: 10, y: 14, space: 14 });
      for (const pack of packs) new LuckShopElement(shopsList, pack, target);
      return;
    }
    picture(this, { src: 'lucksign/role.png', x: 40, y: 200 });
    const bubble = picture(this, { src: 'lucksign/talk_bg.png', x: 280, y: 140 });
    const text = { width: 290, x: 20, height: 100, align: 'center', valign: 'middle', wrap: true } as const;
    label(bubble, { ...text, look: 'paper', text: t('幸运商店刷新提示') });
  }
}

class LuckShopContainer extends Node {
  private readonly stack;
  private readonly price = new Node(this, { width: 300, height: 88, centerX: 0, y: 590 });
  private record: LuckRecord | undefined;

  constructor(private readonly target: Node) {
    super(null, size);
    const dots: [string, string] = ['lucksign/point2.png', 'lucksign/point1.png'];
    this.stack = new RotationStack(this, { x: 22, width: 636, height: 520, dots });
    // The price belongs to the page in view, so it is redrawn when the stack reports that a page
    // has settled.
    this.stack.on('.complete', this.updateCostBtn, this);
  }

  setInfo(record: LuckRecord): void {
    // Taken before the pages are replaced, so a new record leaves the player on the same page. A
    // negative index counts as the first page.
    const page = Math.max(0, this.stack.index);
    // Stored before the stack is touched, because `updateCostBtn` reads it when the stack emits
    // '.complete'.
    this.record = record;
    const hidden = record.shoptype === mystery;
    this.stack.addContainers([
      new LuckShopView(this.target, record.shop),
      new LuckShopView(this.target, hidden ? undefined : record.shop2),
    ]);
    this.stack.select(page, false);
  }

  /** Only the mystery page can be refreshed. */
  private updateCostBtn(): void {
    this.price.clear();
    // A missing record also ends here, so the lines below can rely on it.
    if (this.stack.index !== 1 || this.record?.shoptype !== mystery) return;
    const isVideo = AdvertisementCollection.getAdOpen(refreshAdvert);
    // An advert replaces the price; otherwise 20 diamonds read 20刷新.
    const price = isVideo ? t('刷新') : t('钻石刷新', [this.record.expendDiamond]);
    new CurrencyButton(this.price, { look: 'yellow', width: 300, currency: isVideo ? 'video' : 'diamond', price });
  }
}

/** Sticks, a gift and a shop for the New Year. No module opens it, and it has no controller: it draws the record it is given. */
export class LuckSignPanel extends PicturePanel {
  private readonly timeTxt = markup(this.body, { look: 'amount', width: 680, y: 292, align: 'center' });
  private readonly tabs = norTabs(this.body, { width: 680, height: 700, tabY: 236 });
  /**
   * Public, since its `state` and its swing are driven from outside the panel.
   */
  readonly sign = new LuckSignContainer();
  private readonly gift = new NewYearContainer(null, size);
  private readonly shop = new LuckShopContainer(this);

  constructor() {
    super({
      background: 'luckSign_bg.png',
      closeType: CloseType.shade,
      help: { title: '元旦幸运签说明', rules: ['元旦幸运签说明内容'] },
    });
    // The order of the names is the order of the tabs, which `setTips` relies on.
    const pages = { 幸运签: this.sign, 新年礼: this.gift, 幸运商店: this.shop };
    for (const [name, page] of Object.entries(pages)) {
      page.y = 320;
      this.tabs.addTab(t(name), page);
    }
  }

  setInfo(record: LuckRecord): void {
    const { sing, singmiddle, expendDiamond, endtime } = record;
    this.showSignVisible(this.sign.state !== SignState.show);
    // The record is flat, so the grade and the price are wrapped into the nested shape that the
    // stick tab expects.
    this.sign.setInfo({ ...record, singcard: { sing, singmiddle }, luckshop: { expendDiamond } });
    this.gift.setInfo(record);
    this.shop.setInfo(record);
    this.timeTxt.text = richText('重置倒计时x', durationToTheMinute(Math.floor(endtime / 1000)));
  }

  showSignVisible(isVisible: boolean): void {
    this.timeTxt.visible = this.tabs.tab.visible = this.btnHelp.visible = isVisible;
  }

  setTips(tips: boolean[]): void {
    // Entries follow the tab order, so the third one marks the shop. There may be no more entries
    // than tabs.
    for (const [index, isOn] of tips.entries()) setComponentRed(this.tabs.getBtn(index)!, isOn, 0.8);
  }
}
