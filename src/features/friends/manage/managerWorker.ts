/*
 * Fills the frame of the friend manager, opens the wanted tab and keeps the red dot of the
 * applications in step with `redDots`.
 */
import { GraphWorker } from '../../../framework';
import { onReply, redDots, userInfo } from '../../../model';
import type { FriendManagerPanel } from './managerPanel';

export class FriendManagerGraphWorker extends GraphWorker<FriendManagerPanel> {
  constructor(panel: FriendManagerPanel) {
    super('FriendManagerGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.showTip());
  }

  startup(tab: number): void {
    this.base.setInfo(userInfo.fuid);
    this.base.norTab.open(tab);
    // Draws the dot at once, without waiting for the next 'NEW_TIP'.
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('FRIENDS_APPLY_TIP'));
  }
}
