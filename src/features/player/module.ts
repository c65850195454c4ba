import { Module } from '../../framework';
import { sock } from '../../model';
import { FriendInfoPanel, MemberInfoPanel } from './panels';
import { FriendInfoGraphWorker, MemberInfoGraphWorker } from './workers';

/** Shows a player to others: one of two cards, as soon as the server has told who it is. */
export default class MemberInfoModule extends Module {
  private readonly panels = [new MemberInfoPanel(), new FriendInfoPanel()] as const;
  private readonly worker = new MemberInfoGraphWorker(this.panels[0]);
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.worker, new FriendInfoGraphWorker(this.panels[1])];

  /** `index` is 1 for a friend out of the list of friends. */
  override start(uid: number, index = 0): void {
    for (const panel of this.panels) panel.on('.clear', this.close, this);
    this.worker.startup(uid, index);
  }

  override startAgain(_uid: number, index = 0): void {
    this.worker.remember(index);
  }

  override dispose(): void {
    for (const panel of this.panels) {
      panel.off('.clear', this.close, this);
      panel.removeForParent();
    }
  }

  private close(): void {
    this.factory.disposeFactory();
  }
}
