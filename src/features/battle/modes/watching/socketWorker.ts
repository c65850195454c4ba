/*
 * Brings a spectator into a running battle. Instead of the normal start it asks to enter the room
 * kept in runState, and when loading is complete it closes the match and lets the battle continue
 * at once.
 */
import { onReply, runState, send } from '../../../../model';
import { AppConfig } from '../../../../tables';
import { closeMatch } from '../../connection';
import { PVPSocketGraphWorker } from '../../socketWorker';

export class WatchRoyaleSocketGraphWorker extends PVPSocketGraphWorker {
  constructor(id: string) {
    super(id);
    // Only a failure is handled here; a status of 0 does nothing in this handler.
    onReply(this, 'CROSS_WATCH_FIGHT_ENTER', ({ status, info }) => {
      if (status) this.entryFailed(info);
    });
  }

  override fightStart(): void {
    send('CROSS_WATCH_FIGHT_ENTER', {
      roomid: runState.fight_table_show_id,
      serveruid: AppConfig.SERVERUID,
      sid: AppConfig.SERVERID,
      wssid: runState.fight_wss_id,
    });
  }

  /** The battle does not wait for spectators. */
  override loadCompleteHandler(): void {
    closeMatch();
    this.dispatchAction('.continue.game');
  }
}
