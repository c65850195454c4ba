import { MusicPlayer } from '../../common';
import { factories, Module } from '../../framework';
import { http, queue } from '../../framework/data';
import { fsock } from '../../model';
import { ConstCollection } from '../../tables';
import { fightAlerts } from './fightAlerts';
import { PVPFightGraphWorker } from './fightGraphWorker';
import { PVPSocketGraphWorker } from './socketGraphWorker';
import { PVPFightPanel } from './view';

/** One battle of two players. Each has a panel and workers of its own, so that nothing is left over from the last one. */
export default class PVPModule extends Module {
  private readonly fight = new PVPFightGraphWorker('PVPFightGraphWorker', new PVPFightPanel());
  private readonly socket = new PVPSocketGraphWorker();
  override readonly dataWorkers = [http, fsock, queue];
  /** The controller hears everything first. */
  override readonly graphWorkers = [this.fight, this.socket];

  override start(): void {
    this.socket.startup();
  }

  override dispose(): void {
    // Views that come back late must not wait for a next use.
    ConstCollection.fight_state = false;
    fightAlerts.close();
    this.fight.close();
    this.socket.close();
    this.factory.clearFactory(true);
    MusicPlayer.stopMusic();
    factories.dispatchAllFactory('.pvp.fight.end');
  }
}
