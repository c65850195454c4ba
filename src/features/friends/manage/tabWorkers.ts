/*
 * Links the three player lists of the friend manager to the server. Each worker names one list
 * command, sent by `ask` and again after accepted changes; the reply's handler then draws the
 * shared model object into the tab. Row events carry a single player, while the footer buttons act
 * on many at once.
 */
import { type AcceptedOptions, addMsg, TabGraphWorker } from '../../../common';
import type { Node } from '../../../engine';
import { blackList, friendApplies, friendRecommends, onLit, onTick, type PlayerVo, send } from '../../../model';
import { type CommandName, everybody } from '../../../protocol';
import { t } from '../../../tables';
import type { ApplyTabContainer, BlackTabContainer, RecommendTabContainer } from './tabs';

/**
 * Sent in place of a single `lid` when a command is meant for everybody.
 */
const forAll = { type: everybody };
const evenIfRefused = { refusal: 'drawn' } as const;

/** Asks for its list whenever its tab is chosen, and after every change. */
abstract class PlayersGraphWorker<Tab extends Node> extends TabGraphWorker<Tab> {
  /**
   * Set by a field of the subclass, so it is not there yet while the base constructor runs. Read
   * it only in methods and callbacks.
   */
  protected abstract readonly listCommand: CommandName;

  protected override ask(): void {
    send(this.listCommand);
  }

  /**
   * Leave `text` out for a change that needs no message; the list is asked for in either case.
   */
  protected askAfter(command: CommandName, text = '', options?: AcceptedOptions): void {
    const done = () => {
      send(this.listCommand);
      if (text) addMsg(t(text));
    };
    this.onAcceptedWhileShown(command, done, options);
  }
}

export class RecommendTCGraphWorker extends PlayersGraphWorker<RecommendTabContainer> {
  protected readonly listCommand = 'FRIEND_RECOMMEND_LIST';

  constructor(tab: RecommendTabContainer) {
    super('RecommendTCGraphWorker', tab);
    // Recommendations and search results live in the same model object, so one function draws both
    // and `setInfo` picks the list.
    const show = () => tab.setInfo(friendRecommends);
    this.onAcceptedWhileShown('FRIEND_RECOMMEND_LIST', show, evenIfRefused);
    this.onAcceptedWhileShown('FRIEND_SEARCH_LIST', show);
    // The hall tells why a request failed.
    this.onAcceptedWhileShown('FRIEND_APPLY', show, { refusal: 'ignored' });
    // The tick redraws only the countdown, and only while the tab is shown; the rows are left
    // alone.
    onTick(this, 'FRIEND_RECOMMEND_LIST', () => this.isShown && tab.setTime(friendRecommends.cdtime));
    this.askAfter('FRIEND_RECOMMEND');
    tab.on('.add.friends', (player: PlayerVo) => this.apply([player]));
    tab.btnApply.on('tap', () => {
      // Read at the tap, so this applies to whatever is listed then, search results included.
      if (tab.shown.length) this.apply(tab.shown);
      else addMsg(t('暂无申请对象'));
    });
    tab.btnChange.on('tap', () => send('FRIEND_RECOMMEND', forAll));
    tab.btnSearch.on('tap', () => this.search());
    tab.field.on('submit', () => this.search());
  }

  private apply(players: PlayerVo[]): void {
    send('FRIEND_APPLY', { longlist: players.map(({ serveruid }) => serveruid) });
  }

  private search(): void {
    const { text } = this.base.field;
    // The field takes at most nine digits, so the number stays exact; '0123' is sent as 123.
    if (text) send('FRIEND_SEARCH_LIST', { lid: Number(text) });
    else addMsg(t('搜索内容不能为空'));
  }
}

export class ApplyTCGraphWorker extends PlayersGraphWorker<ApplyTabContainer> {
  protected readonly listCommand = 'FRIEND_APPLY_LIST';

  constructor(tab: ApplyTabContainer) {
    super('ApplyTCGraphWorker', tab);
    this.onAcceptedWhileShown('FRIEND_APPLY_LIST', () => tab.setInfo(friendApplies), evenIfRefused);
    // New applications refresh the list at once if the tab is open. Otherwise nothing is sent
    // here, since choosing the tab asks anyway.
    onLit(this, 'FRIENDS_APPLY_TIP', () => this.isShown && send(this.listCommand));
    this.askAfter('FRIEND_RECOMMEND');
    // An applicant who could not be accepted may have withdrawn, so the list is asked for either way.
    this.askAfter('FRIEND_AGREE', '已同意该玩家的好友请求', { onRefused: () => send(this.listCommand) });
    this.askAfter('FRIEND_REFUSE', '已拒绝该玩家的好友请求');
    this.onAcceptedWhileShown(
      'FRIEND_APPLY_SHIELD',
      () => {
        // The wording follows the state held in `friendApplies` when the reply is handled, not the
        // check box.
        addMsg(t(friendApplies.shieldingstate === 1 ? '已开启屏蔽好友申请' : '已关闭屏蔽好友申请'));
        this.ask();
      },
      { onRefused: () => this.ask() },
    );
    tab.on('.agree.to.add', ({ serveruid }: PlayerVo) => send('FRIEND_AGREE', { lid: serveruid }));
    tab.on('.refuse.to.add', ({ serveruid }: PlayerVo) => send('FRIEND_REFUSE', { lid: serveruid }));
    tab.btnAgree.on('tap', () => send('FRIEND_AGREE', forAll));
    tab.btnRefuse.on('tap', () => send('FRIEND_REFUSE', forAll));
    // Sends no wanted state. After acceptance or refusal the list is asked for again, and drawing
    // it sets the box from the model, so a refused change does not stay on screen.
    tab.shield.on('change', () => send('FRIEND_APPLY_SHIELD'));
  }
}

export class BlackTCGraphWorker extends PlayersGraphWorker<BlackTabContainer> {
  protected readonly listCommand = 'FRIEND_BLACK_LIST';

  constructor(tab: BlackTabContainer) {
    super('BlackTCGraphWorker', tab);
    this.onAcceptedWhileShown('FRIEND_BLACK_LIST', () => tab.setInfo(blackList), evenIfRefused);
    // The row disappears through the new list, not by removing it here.
    this.askAfter('FRIEND_BLACK_DELETE', '已将该玩家移出黑名单');
    tab.on('.block.friends', ({ serveruid }: PlayerVo) => send('FRIEND_BLACK_DELETE', { lid: serveruid }));
  }
}
