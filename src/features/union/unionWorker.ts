/*
 * Shows the union page's side that fits `userInfo.unionid`: above 0 the station, otherwise the
 * unions to join. Selecting the page, a changed membership and a reconnection lead to `showUnion`,
 * the last two only while the page is selected. The hall's title is hidden for as long as the page
 * is selected.
 */
import { addMsg, BaseSceneGraphWorker, StatisManager } from '../../common';
import { factories } from '../../framework';
import { onReconnection, onReply, userInfo } from '../../model';
import type { UnionPanel } from './unionPanel';

export class UnionGraphWorker extends BaseSceneGraphWorker<UnionPanel> {
  constructor(page: UnionPanel) {
    super('UnionGraphWorker', page);
    onReply(this, 'USER_INFO_SYN', () => this.selected && userInfo.unionchange === 1 && this.showUnion());
    // The side that is shown updates itself; here only the wrong side is replaced.
    onReconnection(this, () => this.selected && page.showsStation !== userInfo.unionid > 0 && this.showUnion());
    onReply(this, 'CREATE_LEGION_INFO', ({ status, info }) => {
      if (!this.selected) return;
      if (status === 0) StatisManager.reportMilestone('enterUnion');
      else addMsg(info);
    });
  }

  protected override onSelectPage(): void {
    super.onSelectPage();
    this.hideTitle(true);
    this.showUnion();
  }

  protected override onUnSelectPage(): void {
    super.onUnSelectPage();
    this.hideTitle(false);
    this.dispatchAction('.unselect.union');
  }

  private showUnion(): void {
    // Cleared before showing, so that the next USER_INFO_SYN does not switch again for a change
    // already on screen.
    userInfo.unionchange = 0;
    this.base.selectType(userInfo.unionid > 0);
  }

  private hideTitle(isHidden: boolean): void {
    factories.get('HallFactory').dispatchAction('.hide.hall.title', isHidden);
  }
}
