import { ItemViewElement, PanelModule, RechargeManager, RechargeType, StageClosePanel } from '../../common';
import { button, label, picture, row } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { latest, onReply, send, userInfo } from '../../model';
import type { CommandName } from '../../protocol';
import { AppConfig, t } from '../../tables';

interface Offer {
  isOwned: boolean;
  amount: number;
  /** As it is written on the button. */
  price: string;
}

/** A privilege that real money buys: one picture and the price. */
class SalePanel extends StageClosePanel {
  readonly btn = button(this.body, { look: 'yellow', width: 240, centerX: 0, bottom: 84 });

  constructor(src: string) {
    super({ picture: AppConfig.BG_URL + src });
  }

  setInfo({ isOwned, price }: Offer): void {
    this.btn.disabled = isOwned;
    this.btn.text = isOwned ? t('已购买') : t('x元', [price]);
  }
}

class LeagueBuyPanel extends SalePanel {
  constructor(src: string) {
    super(src);
    label(this.body, { look: 'paper', text: t('仅限一次购买，终身受益'), centerX: 0, bottom: 50 });
  }
}

class BoxTokenPanel extends SalePanel {
  private readonly banner = picture(this.body, { centerX: 0, y: 290, width: 530, height: 142 });
  private readonly items = row(this.body, { centerX: 0, y: 476, space: 14 });
  private readonly txt = label(this.body, { look: 'paper', centerX: 0, bottom: 50 });

  override setInfo(offer: Offer): void {
    super.setInfo(offer);
    const token = latest('CROWN_TOKEN_INFO');
    if (!token) return;
    this.banner.src = AppConfig.BG_URL + token.banner;
    this.txt.text = token.desc;
    this.items.clear();
    const size = { width: 116, height: 116 };
    picture(this.items, { ...size, src: `library/box_token_${token.desc1 === '1' ? 0 : 1}.png`, fit: 'grow' });
    for (const item of token.articlelist) {
      const cell = new ItemViewElement(this.items, size);
      cell.setInfo(item);
      cell.showTip = true;
    }
  }
}

interface Sale {
  name: string;
  picture: string;
  panel: new (picture: string) => SalePanel;
  type: RechargeType;
  /** What tells of the offer. */
  info: CommandName;
  /** The offer is asked for when the window opens; others are known by then. */
  asks?: boolean;
  /** Asks again once something was bought. */
  follows?: boolean;
  /** May be one of the notices after the log-in. */
  isNotice?: boolean;
  offer: () => Offer;
}

class SaleGraphWorker extends GraphWorker<SalePanel> {
  constructor(panel: SalePanel, sale: Sale) {
    super(sale.name, panel);
    onReply(this, sale.info, () => panel.setInfo(sale.offer()));
    if (sale.follows) onReply(this, 'RECHARGE_PUSH', () => send(sale.info));
    panel.btn.on('tap', () => {
      const { isOwned, amount } = sale.offer();
      if (!isOwned) RechargeManager.startRecharge(amount, sale.type);
    });
  }
}

const saleModule = (sale: Sale) =>
  class extends PanelModule {
    static assets = () => [{ url: AppConfig.BG_URL + sale.picture, kind: 'picture' as const }];
    readonly panel = new sale.panel(sale.picture);
    override readonly graphWorkers = [new SaleGraphWorker(this.panel, sale)];

    override start(): void {
      super.start();
      this.panel.setInfo(sale.offer());
      if (sale.asks) send(sale.info);
    }

    protected override close(): void {
      super.close();
      if (sale.isNotice) factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
    }
  };

/** The second row of the crown road. */
export const BoxTokenModule = saleModule({
  name: 'BoxTokenGraphWorker',
  picture: 'crown_banner.png',
  panel: BoxTokenPanel,
  type: RechargeType.crownToken,
  info: 'CROWN_TOKEN_INFO',
  asks: true,
  follows: true,
  offer: () => {
    const { crownvip = 0, money = 0, showmoney = '' } = latest('CROWN_TOKEN_INFO') ?? {};
    return { isOwned: crownvip !== 0, amount: money, price: showmoney };
  },
});

/** The second row of the trophy road. */
export const LeagueBuyModule = saleModule({
  name: 'LeagueBuyGraphWorker',
  picture: 'league_bg.png',
  panel: LeagueBuyPanel,
  type: RechargeType.season,
  info: 'USER_INFO_SYN',
  isNotice: true,
  offer: () => ({ isOwned: userInfo.rankvip === 1, amount: userInfo.rankvipmoney, price: userInfo.showrankvipmoney }),
});

/** The second row of the birthday pass. */
export const AdmittancePrivilegeModule = saleModule({
  name: 'AdmittancePrivilegeGraphWorker',
  picture: 'admittanceprivilege.png',
  panel: SalePanel,
  type: RechargeType.birthdayPass,
  info: 'ADMITTANCE_INFO',
  follows: true,
  offer: () => {
    const { crownisvip = 0, money = 0, showmoney = '' } = latest('ADMITTANCE_INFO') ?? {};
    return { isOwned: crownisvip === 1, amount: money, price: showmoney };
  },
});
