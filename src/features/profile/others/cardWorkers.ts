/*
 * Drives the two cards that show another player. A request with the player's uid goes out first;
 * its reply is kept as `member` and is either shown on the full card or dispatched as
 * '.open.personal.info', on which the worker of the short card takes over. Taps on the cards
 * become requests to the server, after a question where they remove, block or change someone. The
 * replies then update the member or close the card.
 */
import { Alert, addMsg, fromFriendList, GloryPanel, showAlert } from '../../../common';
import { app, factories, GraphWorker } from '../../../framework';
import { onReconnection, onReply, send, userInfo } from '../../../model';
import { FightTypeEnum, Office, OfficeChange, UnionExit } from '../../../protocol';
import { t } from '../../../tables';
import { type FriendInfoPanel, FriendMenu, type MemberInfoPanel, RedAlert } from './panels';
import type { Member, OfficeAction } from './sections';

declare module '../../../framework/actionCollection' {
  interface ActionCollection {
    '.open.personal.info': [member: Member, from: number];
  }
}

/** What both cards do in the same way: ask for friendship, and expel, promote or demote a union member. */
abstract class CardGraphWorker<Panel extends MemberInfoPanel | FriendInfoPanel> extends GraphWorker<Panel> {
  /**
   * Undefined until the player's data is there. The tap handlers test it at the moment of the tap,
   * so an early tap sends nothing.
   */
  protected member: Member | undefined;

  constructor(name: string, panel: Panel) {
    super(name, panel);
    panel.on('.clear', () => this.close());
    panel.profile.btnAdd.on('tap', () => this.member && send('FRIEND_APPLY', { longlist: [this.member.uid] }));
    panel.union.on('.click', (action: OfficeAction) => this.member && this.confirmOfficeAction(action, this.member));
  }

  protected open(): void {
    // A refresh comes through here as well as the first showing; a panel that already has a
    // manager is not added a second time.
    if (!this.base.manager) app.popUpManager.addPopUp(this.base as FriendInfoPanel);
  }

  protected close(): void {
    this.factory?.disposeFactory();
  }

  override onRemove(): void {
    this.base.removeForParent();
  }

  /**
   * The uid and name are taken out when the question opens, so the confirmed request concerns the
   * player named in it even if `member` has been replaced meanwhile.
   */
  private confirmOfficeAction(action: OfficeAction, { uid: lid, name, unionposition }: Member): void {
    const ask = (key: string, confirm: () => void) => showAlert(t(key, [name]), { flag: Alert.CONFIRM_CANCEL, confirm });
    if (action === '踢出') ask('你确定要将x踢出军团吗？', () => send('UNION_QUIT', { lid, type: UnionExit.expelled }));
    else if (action === '降职') ask('你将要降职x', () => send('UPDATE_UNION_POSITION', { lid, type: OfficeChange.demote }));
    else {
      // The step up from deputy makes the member leader, so it gets a question of its own; the
      // request is the same in both cases.
      const key = unionposition === Office.deputy ? '你将要把x晋升为团长' : '你将要晋升x';
      ask(key, () => send('UPDATE_UNION_POSITION', { lid, type: OfficeChange.promote }));
    }
  }
}

/** Asks who the player is and chooses the card that shows it. */
export class MemberInfoGraphWorker extends CardGraphWorker<MemberInfoPanel> {
  private openedFrom = 0;

  constructor(panel: MemberInfoPanel) {
    super('MemberInfoGraphWorker', panel);
    panel.glories.glory.on('tap', () => {
      const honours = new GloryPanel();
      honours.setInfo(this.member?.hallofame ?? []);
      honours.openAlert();
    });
    onReply(this, 'UNION_PLAYER_INFO', (member) => {
      if (member.status === 0) {
        this.member = member;
        this.show(member);
        return;
      }
      addMsg(member.info);
      this.close();
    });
    onReply(this, 'UPDATE_UNION_POSITION', ({ status, touid, position, wgserveruid, wgposition }) => {
      const { member } = this;
      // With uid 7 on the card, a reply with `touid` 8 changes nothing.
      if (status !== 0 || touid !== member?.uid) return;
      member.unionposition = position;
      // A leader who hands over the union gets another office.
      if (wgserveruid > 0) userInfo.unionposition = wgposition;
      // Comes after both offices are stored, because the union section compares them to decide
      // whether the officer buttons are shown.
      this.show(member);
    });
    onReply(this, 'UNION_QUIT', ({ status }) => status === 0 && this.close());
    // Asks again for the player on display; the reply replaces `member` and draws the card anew.
    onReconnection(this, () => this.member && send('UNION_PLAYER_INFO', { lid: this.member.uid }));
  }

  startup(uid: number, openedFrom: number): void {
    // Otherwise a new connection would bring back the player shown before.
    this.member = undefined;
    this.remember(openedFrom);
    send('UNION_PLAYER_INFO', { lid: uid });
  }

  /**
   * Changes the origin alone, which `show` reads at the next reply. Nothing is requested and the
   * card on display stays as it is.
   */
  remember(openedFrom: number): void {
    this.openedFrom = openedFrom;
  }

  private show(member: Member): void {
    // The friend list and players from another server lead to the short card, and this one is not
    // opened. For a player from another server who was not opened from the friend list the origin
    // passed on is 0, which keeps the menu for friends hidden.
    const isFromFriends = this.openedFrom === fromFriendList;
    if (isFromFriends || member.iscrossservice === 1) {
      this.dispatchAction('.open.personal.info', [member, isFromFriends ? fromFriendList : 0]);
      return;
    }
    this.open();
    this.base.show(member);
  }
}

export class FriendInfoGraphWorker extends CardGraphWorker<FriendInfoPanel> {
  constructor(panel: FriendInfoPanel) {
    super('FriendInfoGraphWorker', panel);
    // The payload of the action is the argument list of `startup`, so the two must keep the same
    // order.
    this.on('.open.personal.info', (shown: [Member, number]) => this.startup(...shown));
    panel.on('.friend.player.menu.click', (type: number) => this.member && this.choose(type, this.member));
    this.closeAfter('FRIEND_DELETE', '删除好友成功');
    this.closeAfter('FRIEND_BLACK', '已将该玩家移至黑名单');
  }

  startup(member: Member, openedFrom: number): void {
    this.member = member;
    this.base.show(member, openedFrom);
    this.open();
  }

  /**
   * On success the friend list is fetched anew before the card closes. On failure the text of the
   * server is shown and the card stays open.
   */
  private closeAfter(command: 'FRIEND_DELETE' | 'FRIEND_BLACK', text: string): void {
    onReply(this, command, ({ status, info }) => {
      addMsg(status === 0 ? t(text) : info);
      if (status !== 0) return;
      send('FRIEND_LIST');
      this.close();
    });
  }

  /**
   * An invitation closes the card at once, while removing and blocking wait for the reply handled
   * by `closeAfter`. Type 1 gives PVE_FIGHT and type 0 PVP_FIGHT; the last branch takes whatever
   * the first two leave, which from the menu is 3, `block`.
   */
  private choose(type: number, { uid: lid, name }: Member): void {
    if (type === FriendMenu.battle || type === FriendMenu.coop) {
      const fighttype = type === FriendMenu.coop ? FightTypeEnum.PVE_FIGHT : FightTypeEnum.PVP_FIGHT;
      factories.get('InviteFightFactory').startFactory(fighttype, lid);
      this.close();
    } else if (type === FriendMenu.remove) {
      const confirm = () => send('FRIEND_DELETE', { lid });
      showAlert(t('删除好友提示', [name]), { flag: Alert.CONFIRM_CANCEL, confirm });
    } else {
      new RedAlert(t('拉黑好友提示', [name]), [t('点错了'), t('拉黑')], () => send('FRIEND_BLACK', { lid })).openAlert();
    }
  }
}
