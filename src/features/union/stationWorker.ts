import { HallCollection, TabGraphWorker } from '../../common';
import { redDots, send } from '../../model';
import { type CommandName, UnionChatType } from '../../protocol';
import { unionStation } from './model/unions';
import type { UnionStationPanel } from './stationPanel';

const nowhere = -1;
/** Replies that change what the head of the page shows of the union. */
const changes: CommandName[] = [
  'UNION_INFO',
  'UNION_CHANGE_ANNOUNCE',
  'UPDATE_UNION_APPLY',
  'UNION_CHANGE_NAME',
  'UPDATE_UNION_POSITION',
];

/** Replies that change how many members there are, and how many of them are online. */
const memberChanges: CommandName[] = ['AGREE_JOIN', 'UNION_QUIT'];

export class UnionStationGraphWorker extends TabGraphWorker<UnionStationPanel> {
  /** The tab that '.go.to.union' asked for; it opens when the station is next selected. */
  private selectpage = nowhere;

  constructor(station: UnionStationPanel) {
    super('UnionStationGraphWorker', station, '.unselect.union');
    for (const change of changes) this.onReplyWhileShown(change, () => station.setInfo(unionStation));
    for (const change of memberChanges) this.onReplyWhileShown(change, ({ status }) => status === 0 && send('UNION_INFO'));
    // Only the chat tells when a player has joined or left on their own.
    this.onReplyWhileShown('UNION_CHAT_PUSH', ({ chatinfo }) => chatinfo?.type === UnionChatType.system && send('UNION_INFO'));
    this.onReplyWhileShown('NEW_TIP', () => this.showTip());
    this.on('.go.to.union', (tab: number) => {
      this.selectpage = tab;
    });
    station.icon.on('tap', () => unionStation.union && this.dispatchAction('.union.show.detail', unionStation.union.unionid));
    station.btnApply.on('tap', () => this.dispatchAction('.union.show.affairs'));
    station.btnRank.on('tap', () => this.dispatchAction('.union.show.rank'));
  }

  protected override onSelect(): void {
    const { tabNavigator } = this.base;
    tabNavigator.open(this.selectpage === nowhere ? tabNavigator.selectIndex : this.selectpage);
    this.selectpage = nowhere;
  }

  /** The open tab asks for its own data. */
  protected override ask(): void {
    send('UNION_INFO');
    this.showTip();
  }

  private showTip(): void {
    const tabs = [HallCollection.UNION_CHAT_MESSAGE, redDots.has('Union_Help_Tip'), redDots.has('Union_Task_Tip')];
    this.base.setTip(tabs, redDots.has('Affairs_Tip'));
  }
}
