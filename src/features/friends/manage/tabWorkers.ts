import { addMsg } from '../../../common';
import type { Node } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { blackList, friendApplies, friendRecommends, onReply, onTick, type PlayerVo, send } from '../../../model';
import type { CommandName } from '../../../protocol';
import { t } from '../../../tables';
import type { ApplyTabContainer, BlackTabContainer, RecommendTabContainer } from './tabs';

const everybody = { type: -1 };

/** The controller of a tab: hears replies only while the tab is the chosen one, and asks for its list whenever it becomes that. */
abstract class TabGraphWorker<Tab extends Node> extends GraphWorker<Tab> {
  protected isSelected = false;

  constructor(
    name: string,
    tab: Tab,
    protected readonly list: CommandName,
  ) {
    super(name, tab);
    tab.on('.select', () => {
      this.isSelected = true;
      this.refresh();
    });
    tab.on('.unselect', () => {
      this.isSelected = false;
    });
  }

  protected refresh(): void {
    send(this.list);
  }

  /** After a success the list is asked for again; a failure is told. */
  protected answer(command: 'FRIEND_RECOMMEND' | 'FRIEND_AGREE' | 'FRIEND_REFUSE' | 'FRIEND_BLACK_DELETE', success = ''): void {
    onReply(this, command, ({ status, info }) => {
      if (!this.isSelected) return;
      if (status === 0 || command === 'FRIEND_AGREE') this.refresh();
      const text = status === 0 ? success : info;
      if (text) addMsg(text);
    });
  }
}

export class RecommendTCGraphWorker extends TabGraphWorker<RecommendTabContainer> {
  constructor(tab: RecommendTabContainer) {
    super('RecommendTCGraphWorker', tab, 'FRIEND_RECOMMEND_LIST');
    const show = () => this.isSelected && tab.setInfo(friendRecommends);
    onReply(this, 'FRIEND_RECOMMEND_LIST', show);
    onReply(this, 'FRIEND_SEARCH_LIST', ({ status, info }) => (status === 0 ? show() : this.isSelected && addMsg(info)));
    onReply(this, 'FRIEND_APPLY', ({ status }) => status === 0 && show());
    onTick(this, 'FRIEND_RECOMMEND_LIST', () => this.isSelected && tab.setTime(friendRecommends.cdtime));
    this.answer('FRIEND_RECOMMEND');
    tab.on('.add.friends', (player: PlayerVo) => this.apply([player]));
    tab.btnApply.on('tap', () => {
      if (tab.shown.length) this.apply(tab.shown);
      else addMsg(t('暂无申请对象'));
    });
    tab.btnChange.on('tap', () => send('FRIEND_RECOMMEND', everybody));
    tab.btnSearch.on('tap', () => this.search());
    tab.field.on('submit', () => this.search());
  }

  private apply(players: PlayerVo[]): void {
    send('FRIEND_APPLY', { longlist: players.map(({ serveruid }) => serveruid) });
  }

  private search(): void {
    const { text } = this.base.field;
    if (text) send('FRIEND_SEARCH_LIST', { lid: Number(text) });
    else addMsg(t('搜索内容不能为空'));
  }
}

export class ApplyTCGraphWorker extends TabGraphWorker<ApplyTabContainer> {
  constructor(tab: ApplyTabContainer) {
    super('ApplyTCGraphWorker', tab, 'FRIEND_APPLY_LIST');
    onReply(this, 'FRIEND_APPLY_LIST', () => this.isSelected && tab.setInfo(friendApplies));
    this.answer('FRIEND_RECOMMEND');
    this.answer('FRIEND_AGREE', t('已同意该玩家的好友请求'));
    this.answer('FRIEND_REFUSE', t('已拒绝该玩家的好友请求'));
    onReply(this, 'FRIEND_APPLY_SHIELD', () => {
      if (!this.isSelected) return;
      // The list still tells how it was before.
      addMsg(t(friendApplies.shieldingstate === 1 ? '已关闭屏蔽好友申请' : '已开启屏蔽好友申请'));
      this.refresh();
    });
    tab.on('.agree.to.add', ({ serveruid }: PlayerVo) => send('FRIEND_AGREE', { lid: serveruid }));
    tab.on('.refuse.to.add', ({ serveruid }: PlayerVo) => send('FRIEND_REFUSE', { lid: serveruid }));
    tab.btnAgree.on('tap', () => send('FRIEND_AGREE', everybody));
    tab.btnRefuse.on('tap', () => send('FRIEND_REFUSE', everybody));
    tab.shield.on('change', () => send('FRIEND_APPLY_SHIELD'));
  }
}

export class BlackTCGraphWorker extends TabGraphWorker<BlackTabContainer> {
  constructor(tab: BlackTabContainer) {
    super('BlackTCGraphWorker', tab, 'FRIEND_BLACK_LIST');
    onReply(this, 'FRIEND_BLACK_LIST', () => this.isSelected && tab.setInfo(blackList));
    this.answer('FRIEND_BLACK_DELETE', t('已将该玩家移出黑名单'));
    tab.on('.block.friends', ({ serveruid }: PlayerVo) => send('FRIEND_BLACK_DELETE', { lid: serveruid }));
  }
}
