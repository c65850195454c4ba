/*
 * Shows a window with a cancel button and a priced buy button; the caller supplies the price and
 * the action.
 */
import { CloseType, costButton, StageClosePanel } from '../../../common';
import { button } from '../../../engine';
import { AppConfig, t } from '../../../tables';

/** Sells the ticket for a run. */
export class ArenaBuyAlert extends StageClosePanel {
  constructor(money: number, call: () => void) {
    super({ picture: `${AppConfig.BG_URL}arena_but_bg.png`, closeType: CloseType.shade });
    button(this.body, { look: 'blue', text: t('取消'), left: 87, y: 575, onTap: () => this.closePanel() });
    // The action runs first and the window closes right after it, without waiting for a result.
    const buy = () => {
      call();
      this.closePanel();
    };
    costButton(this.body, {
      look: 'yellow',
      text: t('购买门票'),
      currency: 'diamond',
      price: money,
      right: 87,
      y: 575,
      onTap: buy,
    });
  }
}
