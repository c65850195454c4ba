/*
 * Sells the weekly pass in a window with one button, whose text and state come from the user info.
 * A tap starts the payment; the push that follows a recharge requests the mode's info again, and a
 * user info reply repaints the button.
 */
import { CloseType, PanelModule, RechargeManager, RechargeType, StageClosePanel } from '../../common';
import { type Asset, button } from '../../engine';
import { GraphWorker } from '../../framework';
import { onReply, send, userInfo } from '../../model';
import { AppConfig, t } from '../../tables';

const banner = () => `${AppConfig.BG_URL}loop_banner.png`;

/** Sells the privilege of the week. */
class LoopMagicPanel extends StageClosePanel {
  readonly btnConfirm = button(this.body, { look: 'yellow', centerX: 0, bottom: 40 });

  constructor() {
    super({ picture: banner(), closeType: CloseType.shade });
  }

  setInfo(): void {
    const { loopsectionvip, showloopvipmoney } = userInfo;
    this.btnConfirm.disabled = loopsectionvip === 1;
    this.btnConfirm.text = loopsectionvip === 1 ? t('已购买') : t('x元', [showloopvipmoney]);
  }
}

class LoopMagicGraphWorker extends GraphWorker<LoopMagicPanel> {
  constructor(panel: LoopMagicPanel) {
    super('LoopMagicGraphWorer', panel);
    onReply(this, 'USER_INFO_SYN', () => panel.setInfo());
    onReply(this, 'RECHARGE_PUSH', () => send('LOOP_INFO'));
    panel.btnConfirm.on('tap', () => {
      const { loopsectionvip, loopvipmoney } = userInfo;
      // Checks the state again at the tap, and pays loopvipmoney, whereas the button shows
      // showloopvipmoney.
      if (loopsectionvip === 0) RechargeManager.startRecharge(loopvipmoney, RechargeType.circlePass);
    });
  }
}

export default class LoopMagicModule extends PanelModule {
  static assets = (): Asset[] => [{ url: banner(), kind: 'picture' }];

  readonly panel = new LoopMagicPanel();
  /**
   * Needs the panel, so it must stay declared below it.
   */
  override readonly graphWorkers = [new LoopMagicGraphWorker(this.panel)];

  override start(): void {
    super.start();
    // Repaints at every start, as the user info may have changed since the last one.
    this.panel.setInfo();
  }
}
