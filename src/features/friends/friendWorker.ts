/*
 * Connects the friends page to the server and the shared models. Taps and page events become
 * commands, and most accepted replies just ask for the friend list again. The reply to that
 * request redraws the page from `friendList`, so the page shows what the model holds and not what
 * a tap hoped for. Opening the chat works the same way: a tap asks for the messages, and the
 * accepted reply brings up the panel.
 */
import {
  type AcceptedOptions,
  addMsg,
  BaseSceneGraphWorker,
  fromFriendList,
  MusicPlayer,
  onAccepted,
  showArticleTip,
  showRules,
} from '../../common';
import { factories } from '../../framework';
import { friendList, onNewDay, onReply, type PlayerVo, redDots, send, userInfo } from '../../model';
import { type CommandName, everybody, HeartAction, type Reply } from '../../protocol';
import { t } from '../../tables';
import { FriendFettersAlert } from './bondPanel';
import type { FriendPanel } from './friendPanel';

const help = [
  '1.最多可添加100个好友',
  '2.好友之间可互相赠送或领取【友情点】，每天最多可领取40点',
  '3.【友情点】可以开启好友宝箱',
  '4.亲密等级初始为1级，亲密度到达一定值可提升亲密等级。删除好友后，双方的亲密度将清零',
  '5.好友之间一起玩协同模式可获得亲密度，亲密等级越高，协同获得的好友奖励越多',
];

export class FriendGraphWorker extends BaseSceneGraphWorker<FriendPanel> {
  /**
   * True from `openChat` to `closeChat`; message lists that arrive in between must not open the
   * chat again.
   */
  private isChatOpen = false;

  constructor(page: FriendPanel) {
    super('FriendGraphWorker', page);
    this.onAcceptedOnPage('FRIEND_LIST', () => this.showInfo());
    // A pushed message redraws straight from the model, without another request.
    this.onAcceptedOnPage('FRIEND_CHAT_PUSH', () => this.showInfo());
    // Giving, collecting and doing both at once share this command, hence the one message for them
    // all.
    this.onAcceptedOnPage('FRIEND_KEY_GET', () => {
      this.refresh();
      addMsg(t('赠送或领取成功'));
      MusicPlayer.playSound('sendheart');
    });
    this.onAcceptedOnPage('FRIEND_CHEST_OPEN', () => this.refresh());
    // The box has already flipped by the time the server answers. After a refusal the refresh
    // therefore matters as much as after a success: it puts the box back to the state in the
    // model.
    this.onAcceptedOnPage(
      'FRIEND_BLACK_INVITATION',
      () => {
        addMsg(t(friendList.fightstate === 1 ? '已开启屏蔽好友游戏邀请' : '已关闭屏蔽好友游戏邀请'));
        this.refresh();
      },
      { onRefused: () => this.refresh() },
    );
    this.onAcceptedOnPage('FRIEND_CHAT_LIST', () => !this.isChatOpen && this.openChat());
    this.onAcceptedOnPage('FRIEND_AGREE', () => this.refresh(), { refusal: 'ignored' });
    // Plain `onReply` has no page condition, so the check for the selected page is made here.
    onReply(this, 'FRIEND_REFRESH_LIST', () => this.selected && this.refresh());
    // The list also brings the figures for today's gifts, which are out of date once a new day
    // begins.
    onNewDay(this, () => this.selected && this.refresh());
    this.onAcceptedOnPage('UD_PATEON_LINE_MSG', () => {
      this.refresh();
      addMsg(t('已成功更新状态'));
      page.hideStatusMenu();
    });
    onReply(this, 'NEW_TIP', () => this.selected && this.showTip());
    this.on('.close.friend.chat.panel', () => this.closeChat());

    page.on('.player.select.player', ({ serveruid }: PlayerVo) => {
      factories.get('MemberInfoFactory').startFactory(serveruid, fromFriendList);
    });
    page.on('.friend.check.chat', ({ serveruid }: PlayerVo) => {
      // Prepares the chat before the request goes out, as the accepted reply opens the panel
      // directly.
      friendList.initChat(serveruid);
      send('FRIEND_CHAT_LIST', { lid: serveruid });
    });
    page.on('.friend.send.heart', ({ serveruid }: PlayerVo) =>
      send('FRIEND_KEY_GET', { type: HeartAction.give, lid: serveruid }),
    );
    page.on('.friend.get.heart', ({ serveruid }: PlayerVo) =>
      send('FRIEND_KEY_GET', { type: HeartAction.collect, lid: serveruid }),
    );
    page.on('.friend.click.heart', (friend: PlayerVo) => new FriendFettersAlert(friendList, friend).openAlert());
    page.on('.state.selected.click', (id: number) => send('UD_PATEON_LINE_MSG', { id }));
    page.statusbg.on('tap', () => page.showStatusMenu(friendList));
    // The command carries no wanted state, so each change of the box has to send exactly one.
    page.selected.on('change', () => send('FRIEND_BLACK_INVITATION'));
    page.btnManager.on('tap', () => factories.get('FriendManagerFactory').startFactory());
    page.btnOnekey.on('tap', () => this.onekeyHeart());
    page.chest.on('tap', () => this.openChest());
    page.btnhelp.on('tap', () => showRules('好友', help));
  }

  /** Like `onAccepted`, but replies that arrive while another page of the hall is shown are skipped. */
  private onAcceptedOnPage<C extends CommandName>(command: C, done: (reply: Reply<C>) => void, options?: AcceptedOptions): void {
    // `when` comes after the spread, so passed options cannot replace the page condition.
    onAccepted(this, command, done, { ...options, when: () => this.selected });
  }

  protected override onSelectPage(): void {
    super.onSelectPage();
    factories.get('HallFactory').dispatchAction('.hide.hall.title', true);
    // Returning to the page starts at the list, not in an old chat. This call also requests the
    // friend list, so no separate refresh is needed.
    this.closeChat();
    this.base.setBaseInfo(userInfo);
  }

  protected override onUnSelectPage(): void {
    super.onUnSelectPage();
    factories.get('HallFactory').dispatchAction('.hide.hall.title', false);
    // An open menu has a listener on the stage, which would otherwise stay active on other pages.
    this.base.hideStatusMenu();
    this.dispatchAction('.unselect.friend');
  }

  private refresh(): void {
    send('FRIEND_LIST');
  }

  private showInfo(): void {
    this.base.setInfo(friendList);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('FRIENDS_APPLY_TIP'), redDots.has('FRIENDS_LOVE_TIP'));
  }

  private onekeyHeart(): void {
    if (!friendList.list.length) addMsg(t('你需要先添加好友，才能领取和赠送哦'));
    else if (friendList.isFlag()) addMsg(t('暂时没有可赠送和可领取的好友桃心'));
    else send('FRIEND_KEY_GET', { type: everybody });
  }

  private openChest(): void {
    const { enough, maxnum, treasure } = friendList.treasure;
    // A chest with a maximum of 0 is never opened, even if `enough` is set; the tap then shows its
    // contents instead.
    if (maxnum && enough) send('FRIEND_CHEST_OPEN');
    else showArticleTip(treasure);
  }

  private openChat(): void {
    this.isChatOpen = true;
    this.base.showChat();
    this.dispatchAction('.show.friend.chat.panel');
  }

  private closeChat(): void {
    this.isChatOpen = false;
    this.base.closeChat();
    this.refresh();
  }
}
