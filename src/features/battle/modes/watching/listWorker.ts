/*
 * Connects the list panel with the server's reply and the user's choice. A reply with battles
 * fills the panel; an error, an empty list, a chosen battle or a cleared panel disposes of the
 * factory.
 */
import { addMsg, enterWatching } from '../../../../common';
import { app, GraphWorker } from '../../../../framework';
import { onReply } from '../../../../model';
import type { Message } from '../../../../protocol';
import type { WatchFightPanel } from './listPanel';

export class WatchFightGraphWorker extends GraphWorker<WatchFightPanel> {
  constructor(base: WatchFightPanel) {
    super('WatchFightGraphWorker', base);
    onReply(this, 'ROYALE_WATCHING_INFO', ({ status, info, wat }) => {
      // An empty list ends without a notice; only an error shows its text.
      if (status || !wat.length) {
        this.factory?.disposeFactory();
        if (status) addMsg(info);
        return;
      }
      // A further reply refills the panel that is already open instead of adding it twice.
      if (!base.parent) app.popUpManager.addPopUp(base);
      base.setInfo(wat);
    });
    base.on('.select', (vo: Message<'Watching'>) => {
      enterWatching(vo);
      this.factory?.disposeFactory();
    });
    base.on('.clear', () => this.factory?.disposeFactory());
  }
}
