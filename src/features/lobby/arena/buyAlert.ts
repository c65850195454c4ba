/*
 * Offers the arena ticket in a dialog over a poster. offerTicket loads the poster first and then
 * opens the alert, which runs the caller's `buy` when the player pays.
 */
import { CloseType, costButton, StageClosePanel } from '../../../common';
import { assets, button } from '../../../engine';
import { factories } from '../../../framework';
import { AppConfig, t } from '../../../tables';

/**
 * A function, so that BG_URL is read at each use and not when the module loads.
 */
const poster = () => `${AppConfig.BG_URL}arena_but_bg.png`;

class ArenaBuyAlert extends StageClosePanel {
  constructor(money: number, buy: () => void) {
    super({ picture: poster(), closeType: CloseType.shade });
    button(this.body, { look: 'blue', text: t('取消'), left: 87, y: 575, onTap: () => this.closePanel() });
    const onTap = () => {
      buy();
      this.closePanel();
    };
    costButton(this.body, { look: 'yellow', text: t('购买门票'), currency: 'diamond', price: money, right: 87, y: 575, onTap });
    this.isOffer = true;
  }
}

/** Sells the ticket for a run. */
export function offerTicket(money: number, buy: () => void): void {
  // One list serves both the load and the release, so the two stay matched.
  const pictures = [{ url: poster(), kind: 'picture' as const }];
  const open = () => {
    const alert = new ArenaBuyAlert(money, buy);
    alert.onDestroy(() => assets.release(pictures));
    alert.openAlert();
  };
  factories.get('FacLoadingFactory').startFactory(() => assets.load(pictures), open);
}
