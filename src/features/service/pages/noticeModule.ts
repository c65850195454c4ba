import { PanelModule } from '../../../common';
import { factories } from '../../../framework';

/** A page that may be one of the notices after the log-in: once the player has closed it, the next one has its turn. */
export abstract class NoticeModule extends PanelModule {
  protected override close(): void {
    super.close();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
