/*
 * Extends the ordinary handling of a kick: if the push has a status, the royale's page cancels its
 * match too.
 */
import type { Reply } from '../../../../protocol';
import { PVPSocketGraphWorker } from '../../socketWorker';
import { tellRoyale } from './fightWorker';

export class RoyaleSocketGraphWorker extends PVPSocketGraphWorker {
  protected override kicked(push: Reply<'MESSAGE_PUSH'>): void {
    super.kicked(push);
    if (push.status) tellRoyale('.cancel.royale.match');
  }
}
