/*
 * Offers packs for a limited time and advertises sections of the shop, with a single panel class
 * for all the packs. The panel takes a shop row plus the words that differ by kind, draws them and
 * emits an event when the price is tapped. Workers hold the rest: they find the row, start the
 * recharge and keep the countdown going. Pushed packs take their time from a model that the
 * server's pushes fill, while the line-up offer computes its own end time and closes itself when
 * that is reached.
 */
import {
  changeSecondToHourString,
  discountText,
  GiftElement,
  gotoRecharge,
  PanelModule,
  RechargeManager,
  RechargeType,
  StageClosePanel,
  showArticleTip,
} from '../../../common';
import { button, clock, label, markup, Node, row, timers } from '../../../engine';
import { app, factories, GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import { ClientObject, countDown, keep, onReply, onTick, sock, type Timed } from '../../../model';
import { AppConfig, DataBase, type ShopVo, t } from '../../../tables';
import type { Pack } from '../model';
import { contentsOf, priceTag, starTag } from '../priceTag';
import { seconds } from '../shopGrid';
import { ShopEnum } from '../shopTypes';

/**
 * The texts that differ between kinds of packs; each worker or kind builds them from the shop row.
 */
interface PackWords {
  heading: string;
  description: string;
  /** How good a bargain it is. */
  bargain: string;
}

/** A pack that somebody is offered for a while. Emits '.buy'. */
class PackPanel extends StageClosePanel {
  /**
   * Holds everything that setInfo draws. The countdown stays outside it and so survives the
   * clearing.
   */
  private readonly offer = new Node(this.body);
  private readonly clock = markup(this.body, { look: 'paper', centerX: 0, bottom: 48 });

  constructor(
    src: string,
    private readonly timeKey: string,
  ) {
    super({ picture: AppConfig.BG_URL + src });
  }

  setInfo(pack: ShopVo, { heading, description, bargain }: PackWords): void {
    const { offer, width, height } = this;
    offer.clear();
    // The children are placed by centerX and bottom, so this node has to be as large as the panel
    // for them to land in the right spot.
    offer.resize(width, height);
    label(offer, { look: 'paperTitle', text: heading, y: 286, centerX: 0 });
    const gifts = row(offer, { centerX: 0, y: 334, space: 16 });
    const contents = contentsOf(pack);
    for (const { id, num } of contents) {
      const cell = new GiftElement(gifts);
      cell.setInfo({ id, num });
      cell.showTip = true;
    }
    // The first chest decides what stands below the goods: a button that explains it, or else the
    // description, at the same height of 502.
    const chest = contents.find(({ article }) => article?.isdicechest);
    const below = { centerX: 0, y: 502 };
    if (chest)
      button(offer, { look: 'blue-small', text: t('查看宝箱详情'), width: 230, ...below, onTap: () => showArticleTip(chest) });
    else label(offer, { look: 'paper', text: description, width: 520, align: 'center', wrap: true, ...below });
    // The event carries no pack, as the listening worker knows which one it offers.
    const onTap = () => this.emit('.buy');
    priceTag(offer, pack, { size: { width: 200, height: 72 }, look: 'paper', centerX: 0, bottom: 86, onTap });
    starTag(offer, bargain, 116);
  }

  setTime(left: number): void {
    // The time is wrapped in a coloured span, which is why the field is a markup and not a plain
    // label.
    this.clock.text = `${t(this.timeKey)}<span color='#c64154'>${changeSecondToHourString(left)}</span>`;
  }
}

/** A pack that the server offers out of turn. */
class PushedPack extends ClientObject implements Timed {
  pack: Pack | undefined;

  /**
   * False when no pack has been pushed; countDown is then not called.
   */
  refreshTime(seconds: number): boolean {
    return !!this.pack && countDown(this.pack, ['time'], seconds);
  }
}
/**
 * Filled by replies whether or not a window exists, so a pack pushed earlier is there when its
 * window starts.
 */
const dicePack = keep(new PushedPack(), {
  SHOP_PUSH_DICE_PACK: (model, push) => {
    model.pack = push.dicepack;
  },
});
const upgradePack = keep(new PushedPack(), {
  SHOP_PUSH_UPGRADEPACK: (model, push) => {
    model.pack = push.upgradepack;
  },
});

interface PushedKind {
  name: string;
  command: 'SHOP_PUSH_DICE_PACK' | 'SHOP_PUSH_UPGRADEPACK';
  model: PushedPack;
  picture: string;
  type: RechargeType;
  /**
   * Turns the row into the panel's texts, since the kinds draw on different columns and work out
   * the bargain differently.
   */
  words: (pack: ShopVo) => PackWords;
}

class PushedPackGraphWorker extends GraphWorker<PackPanel> {
  constructor(
    panel: PackPanel,
    private readonly kind: PushedKind,
  ) {
    super(kind.name, panel);
    onTick(this, kind.command, () => this.showTime());
    panel.on('.buy', () => {
      // This row is the getter of this class and hides the imported layout function of the same
      // name.
      const { row } = this;
      if (row) RechargeManager.startRecharge(row.num, kind.type, row.id);
      panel.closePanel();
    });
  }

  startup(): void {
    const { row } = this;
    if (row) this.base.setInfo(row, this.kind.words(row));
    // Fills in the countdown at once, without waiting for the next tick.
    this.showTime();
  }

  private get row() {
    return DataBase.getElementById('shop', this.kind.model.pack?.id ?? 0);
  }

  private showTime(): void {
    // With no pack the time counts as 0.
    this.base.setTime(seconds(this.kind.model.pack?.time ?? 0));
  }
}

const pushedPackModule = (kind: PushedKind) =>
  class extends PanelModule {
    static assets = () => [{ url: AppConfig.BG_URL + kind.picture, kind: 'picture' as const }];
    override readonly dataWorkers = [sock, queue];
    readonly panel = new PackPanel(kind.picture, '礼包消失倒计时');
    private readonly worker = new PushedPackGraphWorker(this.panel, kind);
    override readonly graphWorkers = [this.worker];

    override start(): void {
      // The panel gets its content before the base start runs.
      this.worker.startup();
      super.start();
    }
  };

/** After a new die. */
export const DiceGrowGiftModule = pushedPackModule({
  name: 'DiceGrowGiftGraphWorker',
  command: 'SHOP_PUSH_DICE_PACK',
  model: dicePack,
  picture: 'dicegrowgift_bg.png',
  type: RechargeType.pack,
  words: (pack) => ({ heading: t('购买后立即获得'), description: pack.content, bargain: discountText(pack) }),
});

/** After a new level. */
export const GradeGrowthModule = pushedPackModule({
  name: 'GradeGrowthGraphWorker',
  command: 'SHOP_PUSH_UPGRADEPACK',
  model: upgradePack,
  picture: 'gradeGrowth_bg.png',
  type: RechargeType.growthPack,
  // Here the bargain is the worth relative to the price paid, not a discount: a price of 98
  // against a displaynum of 30 gives 3.27 and so 327%.
  words: ({ name, content, price, displaynum }) => ({
    heading: name,
    description: content,
    bargain: `${Math.round((Number(price) / Number(displaynum)) * 100)}%`,
  }),
});

class FormatGiftGraphWorker extends GraphWorker<PackPanel> {
  private shopVo: ShopVo | undefined;
  private endTime = 0;

  /**
   * The module passes its own close in, because the worker has to end the offer when it is bought,
   * runs out or has no row.
   */
  constructor(
    panel: PackPanel,
    private readonly close: () => void,
  ) {
    super('FormatGiftGraphWorker', panel);
    panel.on('.buy', () => {
      if (this.shopVo) RechargeManager.startRecharge(this.shopVo.num, RechargeType.pack, this.shopVo.id);
    });
    // The purchase is finished when this message comes, so the offer stays open until then.
    onReply(this, 'RECHARGE_PUSH', close);
  }

  startup(id: number, time: number): void {
    this.shopVo = DataBase.getElementById('shop', id);
    if (!this.shopVo) {
      this.close();
      return;
    }
    // A time of 0 or more is a duration in milliseconds; a negative one selects the duration in
    // the row.
    this.endTime = clock.now() + (time < 0 ? this.shopVo.time : time);
    const { format, name, content } = this.shopVo;
    // The format's own name and description come first; a row without them uses its general texts.
    const words = { heading: format?.name ?? name, description: format?.describe ?? content };
    this.base.setInfo(this.shopVo, { ...words, bargain: discountText(this.shopVo) });
    // The loop is tied to this worker, which lets onRemove clear it by passing the worker alone.
    timers.loop(1000, this, this.showTime);
    this.showTime();
  }

  override onRemove(): void {
    timers.clear(this);
  }

  private showTime(): void {
    const left = this.endTime - clock.now();
    // With 1,500 ms left the panel shows 2 seconds; at 0 or below the offer closes and no zero is
    // shown.
    if (left > 0) this.base.setTime(Math.ceil(left / 1000));
    else this.close();
  }
}

/** What a recommended line-up is made of. Stands above the result of a battle. */
export class FormatGiftModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}format_gift_bg.png`, kind: 'picture' as const }];
  readonly panel = new PackPanel('format_gift_bg.png', '礼包剩余时间x');
  /**
   * The arrow looks up close when it is called, so it keeps the module as its this.
   */
  private readonly worker = new FormatGiftGraphWorker(this.panel, () => this.close());
  override readonly graphWorkers = [this.worker];

  /** Without a time the offer lasts as long as its kind does. */
  override start(id: unknown, time: unknown = -1): void {
    app.toppopUpManager.addPopUp(this.panel);
    // Has to precede startup, which closes the offer straight away if the id has no row.
    this.panel.on('.remove', this.close, this);
    this.worker.startup(Number(id), Number(time));
  }
}

/**
 * Type 0 selects the first entry and any other number the second, so the order must stay.
 */
const adverts = [
  { picture: 'special_banner.png', section: ShopEnum.SALES_GIFT },
  { picture: 'time_banner.png', section: ShopEnum.HOT_BUY },
];

/** One of the notices after the log-in: tells what the shop has. */
export class CommodityModule extends PanelModule {
  static assets = () => adverts.map(({ picture: src }) => ({ url: AppConfig.BG_URL + src, kind: 'picture' as const }));
  /**
   * Made anew by each start, because the background depends on the type.
   */
  panel!: StageClosePanel;
  protected override readonly isReleased = true;

  override start(type: unknown = 0): void {
    const { picture: src, section } = adverts[Number(type) ? 1 : 0];
    this.panel = new StageClosePanel({ picture: AppConfig.BG_URL + src });
    const visit = () => {
      // The advert goes away before the shop opens.
      this.panel.closePanel();
      gotoRecharge(section);
    };
    button(this.panel.body, { look: 'yellow', width: 240, text: t('前往购买'), centerX: 0, bottom: 70, onTap: visit });
    app.toppopUpManager.addPopUp(this.panel);
    this.panel.on('.remove', this.close, this);
  }

  protected override close(): void {
    super.close();
    // Lets the sequence of log-in notices move on once this one has closed.
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
