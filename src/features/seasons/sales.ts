/*
 * Builds the windows that sell a privilege for real money. Each window is described by a Sale
 * record, from which saleModule makes a module class with its panel and its worker. The offer is a
 * function that reads the model anew each time: on start, on each accepted reply and at the tap
 * that buys. So the panel and the purchase follow the latest data, and neither keeps a copy of the
 * price.
 */
import { ItemViewElement, onAccepted, PanelModule, RechargeType, type Refusal, StageClosePanel } from '../../common';
import { button, label, picture, row } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { latest, onReply, send, userInfo } from '../../model';
import type { CommandName } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { buy, type Offer, showOffer, tokenOffer } from './offer';

/** A privilege that real money buys: one picture and the price. */
class SalePanel extends StageClosePanel {
  readonly btn = button(this.body, { look: 'yellow', width: 240, centerX: 0, bottom: 84 });

  constructor(src: string) {
    super({ picture: AppConfig.BG_URL + src });
  }

  setInfo(offer: Offer | undefined): void {
    showOffer(this.btn, offer);
  }
}

class LeagueBuyPanel extends SalePanel {
  constructor(src: string) {
    super(src);
    label(this.body, { look: 'paper', text: t('仅限一次购买，终身受益'), centerX: 0, bottom: 50 });
  }
}

class AdmittancePrivilegePanel extends SalePanel {
  /**
   * The look is chosen before the button is filled in, and goes back to yellow for an offer that
   * isn't owned or isn't known yet.
   */
  override setInfo(offer: Offer | undefined): void {
    this.btn.look = offer?.isOwned ? 'green' : 'yellow';
    super.setInfo(offer);
  }
}

class BoxTokenPanel extends SalePanel {
  private readonly banner = picture(this.body, { centerX: 0, y: 290, width: 530, height: 142 });
  private readonly items = row(this.body, { centerX: 0, y: 446, space: 10 });
  private readonly icon = picture(this.body, { centerX: 0, y: 552, width: 64, height: 64, fit: 'grow' });
  private readonly txt = label(this.body, { look: 'paper', centerX: 0, bottom: 50 });

  /**
   * Runs once when the window opens, possibly before any token information has arrived. The button
   * is brought up to date in either case; the pictures and the items wait for the token.
   */
  override setInfo(offer: Offer | undefined): void {
    super.setInfo(offer);
    const token = latest('CROWN_TOKEN_INFO');
    if (!token) return;
    // A blank banner is passed on as it is, since the prefix alone would be the address of a
    // folder and not of a picture.
    this.banner.src = token.banner && AppConfig.BG_URL + token.banner;
    this.icon.src = `library/box_token_${token.desc1 === '1' ? 0 : 1}.png`;
    this.txt.text = token.desc;
    // Each reply draws the items anew; without clearing, a second reply would show them twice.
    this.items.clear();
    for (const item of token.articlelist) {
      const cell = new ItemViewElement(this.items, { width: 96, height: 96 });
      cell.setArticleInfo(item);
      cell.showTip = true;
    }
  }
}

interface Sale {
  name: string;
  picture: string;
  panel: new (picture: string) => SalePanel;
  type: RechargeType;
  /** The reply that brings the offer. */
  info: CommandName;
  /** What a refused `info` does; 'drawn' unless stated. */
  refusal?: Refusal;
  /** The offer is asked for when the window opens; others are known by then. */
  asksAtStart?: boolean;
  /** Asks again once something was bought. */
  asksAfterPurchase?: boolean;
  /** May be one of the notices after the log-in. */
  isNotice?: boolean;
  releasesOnClose?: boolean;
  /**
   * Undefined while the information that the offer is made from hasn't arrived.
   */
  offer: () => Offer | undefined;
}

class SaleGraphWorker extends GraphWorker<SalePanel> {
  constructor(panel: SalePanel, sale: Sale) {
    super(sale.name, panel);
    onAccepted(this, sale.info, () => panel.setInfo(sale.offer()), { refusal: sale.refusal ?? 'drawn' });
    // The push after a payment doesn't bring the offer itself, so it is asked for again, and the
    // reply redraws the panel as owned.
    if (sale.asksAfterPurchase) onReply(this, 'RECHARGE_PUSH', () => send(sale.info, undefined, true));
    // Reads the offer at the moment of the tap, so a price that changed while the window was open
    // is the one that is charged.
    panel.btn.on('tap', () => buy(sale.offer(), sale.type));
  }
}

const saleModule = (sale: Sale) =>
  class extends PanelModule {
    /**
     * Static, so the picture can be listed without creating the module and its panel.
     */
    static assets = () => [{ url: AppConfig.BG_URL + sale.picture, kind: 'picture' as const }];
    readonly panel = new sale.panel(sale.picture);
    /**
     * Must stay below the panel: fields are initialised in order, and the worker needs the
     * finished panel.
     */
    override readonly graphWorkers = [new SaleGraphWorker(this.panel, sale)];
    protected override readonly releasesOnClose = sale.releasesOnClose ?? false;

    override start(): void {
      super.start();
      // Shows what is already known at once. A reply to the request below draws the panel a second
      // time.
      this.panel.setInfo(sale.offer());
      if (sale.asksAtStart) send(sale.info);
    }

    protected override close(): void {
      super.close();
      // The notices after the log-in come one after another; closing this one lets the next step
      // begin.
      if (sale.isNotice) factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
    }
  };

/** Sells the paid rewards of the crown road. */
export const BoxTokenModule = saleModule({
  name: 'BoxTokenGraphWorker',
  picture: 'crown_banner.png',
  panel: BoxTokenPanel,
  type: RechargeType.crownToken,
  info: 'CROWN_TOKEN_INFO',
  asksAtStart: true,
  asksAfterPurchase: true,
  offer: () => {
    const token = latest('CROWN_TOKEN_INFO');
    return token && tokenOffer(token);
  },
});

/** Sells the paid rewards of the trophy road. */
export const LeagueBuyModule = saleModule({
  name: 'LeagueBuyGraphWorker',
  picture: 'league_bg.png',
  panel: LeagueBuyPanel,
  type: RechargeType.season,
  info: 'USER_INFO_SYN',
  isNotice: true,
  // Made from the user's own data, so this offer is never undefined and needs no request when the
  // window opens.
  offer: () => ({ isOwned: userInfo.rankvip === 1, amount: userInfo.rankvipmoney, price: userInfo.showrankvipmoney }),
});

/** Sells the paid rewards of the birthday pass. */
export const AdmittancePrivilegeModule = saleModule({
  name: 'AdmittancePrivilegeGraphWorker',
  picture: 'admittanceprivilege.png',
  panel: AdmittancePrivilegePanel,
  type: RechargeType.birthdayPass,
  info: 'ADMITTANCE_INFO',
  refusal: 'told',
  releasesOnClose: true,
  asksAfterPurchase: true,
  // Passes on the missing reply as undefined. Any crownisvip other than 0 counts as owned.
  offer: () => {
    const pass = latest('ADMITTANCE_INFO');
    return pass && { isOwned: pass.crownisvip !== 0, amount: pass.money, price: pass.showmoney };
  },
});
