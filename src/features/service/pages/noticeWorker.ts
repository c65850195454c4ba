import type { StageClosePanel } from '../../../common';
import { factories, GraphWorker } from '../../../framework';

/** Leads a page that the chain of log-in notices may wait for: when the player closes it, the chain goes on. */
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
