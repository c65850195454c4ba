/*
 * Runs the offers that pop up outside the shop: packs pushed by the server, a line-up offered for
 * a limited time, and adverts. Pushed packs live in models that replies fill independently of any
 * window, so a window reads its pack from there when it starts and again on a later push. The
 * line-up offer instead gets an id and a duration from its caller and runs its own timer.
 * Purchases go through RechargeManager with the shop row that the window shows.
 */
import { gotoRecharge, PanelModule, RechargeManager, RechargeType, secondsLeft, showArticleTip } from '../../../common';
import { clock, timers } from '../../../engine';
import { app, factories, GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import { bindReplies, ClientObject, countDown, onReply, onTick, sock, type Timed } from '../../../model';
import { AppConfig, DataBase, type ShopVo } from '../../../tables';
import type { Pack } from '../model';
import { ShopEnum } from '../shopTypes';
import { CommodityPanel, DiceGrowGiftPanel, FormatGiftPanel, GradeGrowthPanel, type PushedPackPanel } from './offerPanels';

/** The pack of the latest push of its kind. */
class PushedPack extends ClientObject implements Timed {
  pack: Pack | undefined;

  /**
   * Without a pack there is nothing to count down, and the result is false.
   */
  refreshTime(seconds: number): boolean {
    return !!this.pack && countDown(this.pack, ['time'], seconds);
  }
}
/**
 * Each kind has its own model, so a push of one kind does not replace the pack of the other.
 */
const dicePack = bindReplies(new PushedPack(), {
  SHOP_PUSH_DICE_PACK: (model, push) => {
    model.pack = push.dicepack;
  },
});
const upgradePack = bindReplies(new PushedPack(), {
  SHOP_PUSH_UPGRADEPACK: (model, push) => {
    model.pack = push.upgradepack;
  },
});

/**
 * What sets one kind of pushed pack apart from another. The Panel class also has to carry its
 * background as a static, since the assets are listed without an instance.
 */
interface PushedKind {
  name: string;
  command: 'SHOP_PUSH_DICE_PACK' | 'SHOP_PUSH_UPGRADEPACK';
  model: PushedPack;
  type: RechargeType;
  Panel: (new () => PushedPackPanel) & { background: string };
}

class PushedPackGraphWorker extends GraphWorker<PushedPackPanel> {
  /** What the window shows and sells. A later push replaces the model's pack, so the window is filled again then. */
  private shopVo: ShopVo | undefined;

  constructor(
    panel: PushedPackPanel,
    private readonly kind: PushedKind,
  ) {
    super(kind.name, panel);
    onTick(this, kind.command, () => this.showTime());
    onReply(this, kind.command, () => this.startup());
    panel.on('.click', showArticleTip);
    panel.btnBuy.on('tap', () => {
      if (this.shopVo) RechargeManager.startRecharge(this.shopVo.num, kind.type, this.shopVo.id);
      // The window closes at once and does not wait for the outcome of the recharge, unlike the
      // line-up offer below.
      panel.closePanel();
    });
  }

  /** A pack without a row in the shop table has no price, so it is not offered. */
  startup(): void {
    const { pack } = this.kind.model;
    this.shopVo = pack && DataBase.getElementById('shop', pack.id);
    if (!pack || !this.shopVo) {
      this.base.closePanel();
      return;
    }
    this.base.setInfo(pack, this.shopVo);
  }

  private showTime(): void {
    this.base.setTime(secondsLeft(this.kind.model.pack?.time ?? 0));
  }
}

/**
 * Makes a module class for each kind. In it, the panel has to be declared before the worker and
 * the worker before graphWorkers, because fields are initialised in that order.
 */
const pushedPackModule = (kind: PushedKind) =>
  class extends PanelModule {
    static assets = () => [{ url: AppConfig.BG_URL + kind.Panel.background, kind: 'picture' as const }];
    override readonly dataWorkers = [sock, queue];
    readonly panel = new kind.Panel();
    private readonly worker = new PushedPackGraphWorker(this.panel, kind);
    override readonly graphWorkers = [this.worker];

    override start(): void {
      super.start();
      // startup may close the panel again, so it runs after the base start.
      this.worker.startup();
    }
  };

/** After a new die. */
export const DiceGrowGiftModule = pushedPackModule({
  name: 'DiceGrowGiftGraphWorker',
  command: 'SHOP_PUSH_DICE_PACK',
  model: dicePack,
  type: RechargeType.pack,
  Panel: DiceGrowGiftPanel,
});

/** After a new level. */
export const GradeGrowthModule = pushedPackModule({
  name: 'GradeGrowthGraphWorker',
  command: 'SHOP_PUSH_UPGRADEPACK',
  model: upgradePack,
  type: RechargeType.growthPack,
  Panel: GradeGrowthPanel,
});

class FormatGiftGraphWorker extends GraphWorker<FormatGiftPanel> {
  private shopVo: ShopVo | undefined;
  /**
   * In milliseconds, on the scale of clock.now().
   */
  private endTime = 0;

  constructor(
    panel: FormatGiftPanel,
    private readonly close: () => void,
  ) {
    super('FormatGiftGraphWorker', panel);
    panel.btnBuy.on('tap', () => {
      if (this.shopVo) RechargeManager.startRecharge(this.shopVo.num, RechargeType.pack, this.shopVo.id);
    });
    // A tap on the button leaves the offer open; this message about the recharge closes it.
    onReply(this, 'RECHARGE_PUSH', close);
  }

  startup(id: number, time: number): void {
    this.shopVo = DataBase.getElementById('shop', id);
    if (!this.shopVo) {
      this.close();
      return;
    }
    // A negative time means that the row sets the duration. With now at 1,000,000 and a time of
    // 60,000, the offer ends at 1,060,000.
    this.endTime = clock.now() + (time < 0 ? this.shopVo.time : time);
    this.base.setInfo(this.shopVo);
    timers.loop(1000, this, this.showTime);
    // Shows the time at once, as the loop first fires a second later. An offer that has already
    // run out closes here.
    this.showTime();
  }

  override onRemove(): void {
    // Without this the loop would go on calling showTime after the window is gone.
    timers.clear(this);
  }

  private showTime(): void {
    const left = this.endTime - clock.now();
    // Rounds up, so 1,200 ms left reads as 2 seconds and the display never reaches 0: at that
    // point the offer closes.
    if (left > 0) this.base.setTime(Math.ceil(left / 1000));
    else this.close();
  }
}

/** The dice of a recommended line-up. Stands above the result of a battle. */
export class FormatGiftModule extends PanelModule {
  static assets = () => [{ url: AppConfig.BG_URL + FormatGiftPanel.background, kind: 'picture' as const }];
  readonly panel = new FormatGiftPanel();
  private readonly worker = new FormatGiftGraphWorker(this.panel, () => this.close());
  override readonly graphWorkers = [this.worker];
  protected override readonly releasesOnClose = true;

  /** Without a time the offer lasts as long as its row says. */
  override start(id: unknown, time: unknown = -1): void {
    app.toppopUpManager.addPopUp(this.panel);
    // Attached before startup, which may already close the offer. However the panel is removed,
    // the module then closes with it.
    this.panel.on('.remove', this.close, this);
    this.worker.startup(Number(id), Number(time));
  }
}

/**
 * The order matters: startup picks an advert by its position.
 */
const adverts = [
  { picture: 'special_banner.png', section: ShopEnum.SALES_GIFT },
  { picture: 'time_banner.png', section: ShopEnum.HOT_BUY },
];

class CommodityGraphWorker extends GraphWorker {
  constructor() {
    // There is no panel to hand over yet, because its picture depends on the type given at the
    // start.
    super('CommodityGraphWorker', undefined);
  }

  /** Opens the advert of a type; any but 0 is the second. */
  startup(type: number): CommodityPanel {
    const { picture: src, section } = adverts[type ? 1 : 0];
    const panel = new CommodityPanel(src, () => gotoRecharge(section));
    app.toppopUpManager.addPopUp(panel);
    return panel;
  }
}

/** One of the notices after the log-in; the next one waits for its end. */
export class CommodityModule extends PanelModule {
  static assets = () => adverts.map(({ picture: src }) => ({ url: AppConfig.BG_URL + src, kind: 'picture' as const }));
  /**
   * Unset until start has run.
   */
  panel!: CommodityPanel;
  private readonly worker = new CommodityGraphWorker();
  override readonly graphWorkers = [this.worker];
  protected override readonly releasesOnClose = true;

  override start(type: unknown = 0): void {
    this.panel = this.worker.startup(Number(type));
    this.panel.on('.remove', this.close, this);
  }

  protected override close(): void {
    super.close();
    // Sent on closing, whether the player visited the shop or just dismissed the advert.
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
