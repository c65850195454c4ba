import type { StageClosePanel } from '../../../common';
import { factories, GraphWorker } from '../../../framework';

/** The controller of a page that can be one of the log-in notices: when the player closes it, the next notice follows. */
export abstract class NoticeGraphWorker<Panel extends StageClosePanel> extends GraphWorker<Panel> {
  constructor(name: string, panel: Panel) {
    super(name, panel);
    panel.on('.clear', this.close, this);
  }

  protected close(): void {
    this.factory?.disposeFactory();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
