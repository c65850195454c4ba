/*
 * Takes a code typed by the player, sends it as ACTIVATION_CODE and, once that is accepted, shows
 * the articles of the reply and closes the panel. The worker ties the panel's button to the
 * request and the reply to the panel, while the module builds both and empties the input at every
 * start.
 */
import { Alert, addMsg, CloseType, onAccepted, PanelModule, showGiftReward, textField } from '../../common';
import { button } from '../../engine';
import { GraphWorker } from '../../framework';
import { send } from '../../model';
import { t } from '../../tables';

class GiftBagCodePanel extends Alert {
  readonly nameInput = textField(
    this.body,
    { centerX: 0, y: 220, width: 492, height: 58 },
    { ground: 'dark', size: 25, limit: 20, align: 'center' },
  );
  readonly btn = button(this.body, { look: 'yellow', text: t('兑换按钮'), centerX: 0, bottom: 84 });

  constructor() {
    super(t('请输入礼包码'), { title: t('礼包兑换码'), flag: Alert.BUTTON_NONE, closeType: CloseType.button });
    this.fitHeight(50);
  }
}

class GiftBagCodeGraphWorker extends GraphWorker<GiftBagCodePanel> {
  constructor(panel: GiftBagCodePanel) {
    super('GiftBagCodeGraphWorker', panel);
    panel.btn.on('tap', () => {
      const str = panel.nameInput.text;
      // An empty input sends nothing and only repeats the request for a code.
      if (str) send('ACTIVATION_CODE', { str }, true);
      else addMsg(t('请输入礼包码'));
    });
    onAccepted(this, 'ACTIVATION_CODE', ({ articlelist }) => {
      showGiftReward(articlelist, t('礼包码奖励'));
      panel.closePanel();
    });
  }
}

export default class GiftBagCodeModule extends PanelModule {
  readonly panel = new GiftBagCodePanel();
  override readonly graphWorkers = [new GiftBagCodeGraphWorker(this.panel)];

  override start(): void {
    super.start();
    // The input is built once with the module, so another start would otherwise still show the
    // earlier code.
    this.panel.nameInput.text = '';
  }
}
