/*
 * Shows a panel that no button dismisses by its own setup, with animated waiting words above an
 * hourglass. startMatch sets the hourglass going, for 10 by default, and its end is passed on as
 * the panel's own '.complete' before the panel closes.
 */
import { CloseType, Hourglass, runDots, StageClosePanel } from '../../common';
import { label, picture } from '../../engine';
import { app } from '../../framework';
import { t } from '../../tables';

/** Asks for patience until the opponent has loaded the battle too. */
export class WaitOtherPanel extends StageClosePanel {
  private readonly hourglass: Hourglass;

  constructor() {
    super({ height: 450, closeType: CloseType.none, title: t('提示') });
    const ground = picture(this.body, { src: 'library/centerbg2.png', slice: '10,10,10,10', width: 633, height: 310 });
    ground.set({ y: 100, centerX: 0 });
    const waiting = label(ground, {
      look: 'title',
      width: 593,
      height: 80,
      y: 60,
      centerX: 0,
      align: 'center',
      overflow: 'shrink',
    });
    runDots(waiting, t('等待对方加入'));
    this.hourglass = new Hourglass(ground, { y: 170, centerX: 0 });
    // Listeners hear '.complete' before closePanel runs, so their handlers start while the panel
    // has not yet been closed.
    this.hourglass.on('.complete', () => {
      this.emit('.complete');
      this.closePanel();
    });
  }

  override openAlert(clear = false): void {
    app.toppopUpManager.addPopUp(this, { clear, destroy: true, modalAlpha: 0.5 });
  }

  startMatch(count = 10): void {
    this.hourglass.start(count);
  }
}
