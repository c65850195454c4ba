import { addMsg, closeAllButHall, type StageClosePanel } from '../../../common';
import { timers } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { isAwaited, latest, onReconnection, onReply, send, userInfo } from '../../../model';
import { FightTypeEnum, InvitationAnswer, InvitationPush, type Reply } from '../../../protocol';
import { t } from '../../../tables';
import { chooseLineUp } from '../chooseLineUp';
import { enterBattle } from '../enterBattle';
import { RoomWaitPanel } from '../waitPanel';
import { CountdownPanel, InviteFightPanel, ReceiveFightPanel } from './panels';

/** Invites a friend to a battle, or answers a friend's invitation. */
export class InviteFightGraphWorker extends GraphWorker<null> {
  /** The line-up chosen on this side. */
  private groupid = 0;
  /** The invitation that the player sees. */
  private invitation: Reply<'FRIEND_INVITE_PUSH'> | undefined;
  /** Whether the next invitation replaces what is open. */
  private isReplaceable = false;
  /** Whether the player has invited a friend who has not answered yet. */
  private isWaiting = false;
  private readonly panels = new Set<StageClosePanel>();

  constructor() {
    super('InviteFightGraphWorker', null);
    onReply(this, 'FRIEND_INVITE_MATCH', ({ status, info }) => (status ? this.fail(info) : this.waitForFriend()));
    // Meanwhile the battle may have begun, or a friend's invitation may have come.
    onReply(this, 'FRIEND_INVITE_CANCEL', () => this.isWaiting && this.close());
    onReply(this, 'FRIEND_INVITE_REFUSE_PUSH', () => this.fail(t('玩家拒绝了你的邀请')));
    onReply(this, 'FRIEND_INVITE_PUSH', ({ type, uid }) => {
      // Another friend's withdrawal leaves this invitation open. A push without a `uid` is about the one shown.
      const isShown = this.invitation && (!uid || uid === this.invitation.uid);
      if (type === InvitationPush.withdrawn && isShown) this.fail(t('玩家取消了你的邀请'));
    });
    onReply(this, 'FRIEND_INVITE_REPLY', ({ status, info }) => status !== 0 && this.fail(info));
    onReply(this, 'FRIEND_INVITE_FIGHT_START', (battle) => this.startFight(battle));
    onReconnection(this, () => {
      // An invitation that was sent during the reconnection is still on its way.
      if (isAwaited('FRIEND_INVITE_MATCH')) return;
      // The server withdrew the player's invitation when the connection was lost. The reply to this closes the window.
      if (this.isWaiting) send('FRIEND_INVITE_CANCEL');
      // If a friend still waits for an answer, because this player's was lost, the server sends the invitation again.
      if (this.isWaiting || this.invitation) this.isReplaceable = true;
    });
    this.on('.close.match.game', () => this.close());
  }

  invite(fighttype: number, lid1: number): void {
    const ask = (groupid: number) => {
      this.isReplaceable = false;
      this.isWaiting = true;
      send('FRIEND_INVITE_MATCH', { type: fighttype, lid1, groupid, double: 0 });
    };
    this.isReplaceable = true;
    this.choose(fighttype, ask).on('.clear', () => this.close());
  }

  /** An invitation comes while another one is handled. */
  receiveAnother(): void {
    if (this.isReplaceable) this.receive();
  }

  /** Shows the latest invitation, and closes everything else but the hall. */
  receive(): void {
    const invitation = latest('FRIEND_INVITE_PUSH');
    if (!invitation || invitation.type === InvitationPush.withdrawn) {
      this.close();
      return;
    }
    closeAllButHall();
    this.isReplaceable = this.isWaiting = false;
    this.invitation = invitation;
    const panel = new ReceiveFightPanel(invitation);
    panel.on('.refuse', () => {
      this.answer('refuse');
      this.close();
    });
    panel.on('.accept', () => {
      this.choose(invitation.fighttype, (groupid) => {
        panel.settle();
        this.answer('accept', groupid);
      });
    });
    this.show(panel);
  }

  private answer(answer: keyof typeof InvitationAnswer, groupid?: number): void {
    const { uid: lid1, id: lid2 } = this.invitation!;
    const lineUp = groupid === undefined ? {} : { groupid, double: 0 };
    send('FRIEND_INVITE_REPLY', { type: InvitationAnswer[answer], lid1, lid2, ...lineUp });
  }

  private choose(fighttype: number, chosen: (groupid: number) => void) {
    const alert = chooseLineUp('invitation', fighttype, (groupid) => {
      if (fighttype === FightTypeEnum.PVE_FIGHT && userInfo.coordinationtime < 1) {
        addMsg(t('协同次数不足！'));
        return false;
      }
      this.groupid = groupid;
      chosen(groupid);
      return true;
    });
    this.panels.add(alert);
    return alert;
  }

  private waitForFriend(): void {
    const panel = new InviteFightPanel();
    panel.on('.cancel', () => send('FRIEND_INVITE_CANCEL'));
    this.show(panel);
  }

  private startFight({ type, ...battle }: Reply<'FRIEND_INVITE_FIGHT_START'>): void {
    this.isWaiting = false;
    for (const panel of this.panels) if (panel instanceof CountdownPanel) panel.settle();
    enterBattle(type, { ...battle, roomid: 0, robot: 0, groupid: this.groupid });
    this.show(new RoomWaitPanel(type));
  }

  private show(panel: StageClosePanel): void {
    this.panels.add(panel);
    panel.openAlert();
  }

  private fail(info: string): void {
    addMsg(info);
    this.close();
  }

  private close(): void {
    this.factory?.disposeFactory();
  }

  override onRemove(): void {
    timers.clear(this);
    for (const panel of this.panels) panel.closePanel();
    this.panels.clear();
    this.isReplaceable = this.isWaiting = false;
    this.invitation = undefined;
  }
}
