import { Alert, type AlertOptions, addMsg, hostPage } from '../../../common';
import { app, GraphWorker } from '../../../framework';
import { t } from '../../../tables';
import type { RecordFrame } from './recordFrame';

interface RecordReply {
  /** 0 when it went well. */
  status: number;
  msg?: string;
  /** The path of the video. */
  path?: string;
}

/** An alert above everything, like the record button. Only one shows at a time. */
class RecordAlert extends Alert {
  override openAlert(): void {
    app.recordpopUpManager.addPopUp(this, { destroy: true });
  }

  static show(text: string, options?: AlertOptions): void {
    if (app.recordpopUpManager.getAllPanels().some((panel) => panel instanceof RecordAlert)) return;
    const alert = new RecordAlert(text, options);
    alert.title = '';
    alert.openAlert();
  }
}

/** Has the host record the screen, and offers to share what it recorded. */
export class RecordGraphWorker extends GraphWorker<RecordFrame> {
  constructor(frame: RecordFrame) {
    super('RecordGraphWorker', frame);
    frame.btnRecord.on('tap', () => {
      // The button changes with the host's answer.
      if (frame.recordState === 'idle') hostPage.recordStart?.();
      else hostPage.recordStop?.();
    });
    this.on('.sdkrecordstart', ({ status, msg = '' }: RecordReply) => {
      if (status === 0) frame.recordState = 'recording';
      else addMsg(msg);
    });
    this.on('.sdkrecordstop', (reply: RecordReply) => {
      frame.recordState = 'idle';
      this.offer(reply);
    });
  }

  private offer({ status, msg = '', path = '' }: RecordReply): void {
    const share = { flag: Alert.CONFIRM_CANCEL, names: [t('分享'), t('取消')], confirm: () => hostPage.shareRecord?.(path) };
    RecordAlert.show(msg, status === 0 ? share : undefined);
  }
}
