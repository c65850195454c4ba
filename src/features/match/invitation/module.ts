import { when } from '../../../engine';
import { Module } from '../../../framework';
import { runState, sock } from '../../../model';
import { isInTutorial } from '../../../tables';
import { InviteFightGraphWorker } from './inviteFightWorker';

/**
 * Started with the kind of battle and a friend's id, it invites that friend. Started without, it shows the latest invitation,
 * after the end of a running battle and of the reconnection that follows it.
 */
export default class InviteFightModule extends Module {
  private readonly invitations = new InviteFightGraphWorker();
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.invitations];

  override start(fighttype?: number, uid?: number): void {
    if (isInTutorial()) this.factory.disposeFactory();
    else if (fighttype === undefined)
      when(() => !runState.isFighting && !sock.reconnecting, this.invitations, this.invitations.receive);
    else if (runState.isFighting) this.factory.disposeFactory();
    else this.invitations.invite(Number(fighttype), Number(uid));
  }

  override startAgain(fighttype?: number): void {
    if (fighttype === undefined) this.invitations.receiveAnother();
  }
}
