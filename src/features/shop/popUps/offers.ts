import {
  changeSecondToHourString,
  GiftElement,
  gotoRecharge,
  PanelModule,
  RechargeManager,
  RechargeType,
  StageClosePanel,
  showArticleTip,
} from '../../../common';
import { button, clock, label, markup, picture, row, timers } from '../../../engine';
import { app, factories, GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import { ClientObject, countDown, keep, onReply, onTick, sock, type Timed } from '../../../model';
import { AppConfig, ColorEnum, DataBase, type ShopVo, t } from '../../../tables';
import type { Pack } from '../model';
import { contentsOf, discountText, oldPrice } from '../packs';
import { ShopEnum } from '../shopTypes';

/** A pack that somebody is offered for a while. */
class PackPanel extends StageClosePanel {
  private readonly heading = label(this.body, { look: 'paperTitle', y: 288, centerX: 0 });
  private readonly gifts = row(this.body, { centerX: 0, y: 338, space: 16 });
  private readonly description = label(this.body, { look: 'paper', y: 506, centerX: 0, width: 520, align: 'center', wrap: true });
  private readonly prices = row(this.body, { centerX: 0, bottom: 78, space: 20, align: 'middle' });
  private readonly clock = markup(this.body, { look: 'amount', centerX: 0, bottom: 46 });
  private readonly discount;

  constructor(src: string) {
    super({ picture: AppConfig.BG_URL + src });
    const size = { width: 110, height: 110 };
    const tag = picture(this.body, { ...size, src: 'shop/sales_bg_1.png', right: -14, top: -14 });
    this.discount = label(tag, { ...size, look: 'value', align: 'center', valign: 'middle' });
  }

  setInfo(pack: ShopVo, heading: string, description: string): void {
    this.heading.text = heading;
    this.description.text = description;
    this.gifts.clear();
    for (const item of contentsOf(pack)) {
      const cell = new GiftElement(this.gifts);
      cell.setInfo(item);
      cell.on('tap', () => showArticleTip(item));
    }
    this.prices.clear();
    oldPrice(this.prices, pack);
    const onTap = () => this.emit('.buy');
    button(this.prices, { look: 'yellow', width: 190, text: t('x元', [pack.displaynum]), onTap });
    this.discount.text = discountText(pack);
  }

  setTime(seconds: number): void {
    const time = changeSecondToHourString(Math.max(0, seconds));
    this.clock.text = `${t('礼包剩余时间x')}<span color='${ColorEnum.COLOR_GREEN_TEXT}'>${time}</span>`;
  }
}

/** A pack that the server offers out of turn. */
class PushedPack extends ClientObject implements Timed {
  pack: Pack | undefined;

  refreshTime(seconds: number): boolean {
    return !!this.pack && countDown(this.pack, ['time'], seconds);
  }
}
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
}

class PushedPackGraphWorker extends GraphWorker<PackPanel> {
  constructor(
    panel: PackPanel,
    private readonly kind: PushedKind,
  ) {
    super(kind.name, panel);
    onTick(this, kind.command, () => this.showTime());
    panel.on('.buy', () => {
      const { row } = this;
      if (row) RechargeManager.startRecharge(row.num, kind.type, row.id);
      panel.closePanel();
    });
  }

  startup(): void {
    const { row } = this;
    if (row) this.base.setInfo(row, row.name, row.content);
    this.showTime();
  }

  private get row() {
    return DataBase.getElementById('shop', this.kind.model.pack?.id ?? 0);
  }

  private showTime(): void {
    this.base.setTime(Math.floor((this.kind.model.pack?.time ?? 0) / 1000));
  }
}

const pushedPackModule = (kind: PushedKind) =>
  class extends PanelModule {
    static assets = () => [{ url: AppConfig.BG_URL + kind.picture, kind: 'picture' as const }];
    override readonly dataWorkers = [sock, queue];
    readonly panel = new PackPanel(kind.picture);
    private readonly worker = new PushedPackGraphWorker(this.panel, kind);
    override readonly graphWorkers = [this.worker];

    override start(): void {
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
});

/** After a new level. */
export const GradeGrowthModule = pushedPackModule({
  name: 'GradeGrowthGraphWorker',
  command: 'SHOP_PUSH_UPGRADEPACK',
  model: upgradePack,
  picture: 'gradeGrowth_bg.png',
  type: RechargeType.growthPack,
});

class FormatGiftGraphWorker extends GraphWorker<PackPanel> {
  private shopVo: ShopVo | undefined;
  private endTime = 0;

  constructor(
    panel: PackPanel,
    private readonly close: () => void,
  ) {
    super('FormatGiftGraphWorker', panel);
    panel.on('.buy', () => {
      if (this.shopVo) RechargeManager.startRecharge(this.shopVo.num, RechargeType.pack, this.shopVo.id);
    });
    onReply(this, 'RECHARGE_PUSH', close);
  }

  startup(id: number, time: number): void {
    this.shopVo = DataBase.getElementById('shop', id);
    if (!this.shopVo) {
      this.close();
      return;
    }
    this.endTime = clock.now() + (time < 0 ? this.shopVo.time : time);
    const { format, name, content } = this.shopVo;
    this.base.setInfo(this.shopVo, format?.name ?? name, format?.describe ?? content);
    timers.loop(1000, this, this.showTime);
    this.showTime();
  }

  override onRemove(): void {
    timers.clear(this);
  }

  private showTime(): void {
    const left = this.endTime - clock.now();
    if (left > 0) this.base.setTime(Math.ceil(left / 1000));
    else this.close();
  }
}

/** What a recommended line-up is made of. Stands above the result of a battle. */
export class FormatGiftModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}format_gift_bg.png`, kind: 'picture' as const }];
  readonly panel = new PackPanel('format_gift_bg.png');
  private readonly worker = new FormatGiftGraphWorker(this.panel, () => this.close());
  override readonly graphWorkers = [this.worker];

  /** Without a time the offer lasts as long as its kind does. */
  override start(id: unknown, time: unknown = -1): void {
    app.toppopUpManager.addPopUp(this.panel);
    this.panel.on('.remove', this.close, this);
    this.worker.startup(Number(id), Number(time));
  }
}

const adverts = [
  { picture: 'special_banner.png', section: ShopEnum.SALES_GIFT },
  { picture: 'time_banner.png', section: ShopEnum.HOT_BUY },
];

/** One of the notices after the log-in: tells what the shop has. */
export class CommodityModule extends PanelModule {
  static assets = () => adverts.map(({ picture: src }) => ({ url: AppConfig.BG_URL + src, kind: 'picture' as const }));
  panel!: StageClosePanel;
  protected override readonly isReleased = true;

  override start(type: unknown = 0): void {
    const { picture: src, section } = adverts[Number(type) ? 1 : 0];
    this.panel = new StageClosePanel({ picture: AppConfig.BG_URL + src });
    const visit = () => {
      this.panel.closePanel();
      gotoRecharge(section);
    };
    button(this.panel.body, { look: 'yellow', width: 240, text: t('前往购买'), centerX: 0, bottom: 70, onTap: visit });
    super.start();
  }

  protected override close(): void {
    super.close();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
