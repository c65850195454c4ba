import { MusicPlayer } from '../../common';
import { type DataWorker, type FightEndAction, factories, Module } from '../../framework';
import { queue } from '../../framework/data';
import { fsock, runState } from '../../model';
import { fightAlerts } from './fightAlerts';
import type { PVPFightGraphWorker } from './fightWorker';
import type { PVPSocketGraphWorker } from './socketWorker';

interface Battle {
  fight: () => PVPFightGraphWorker;
  socket: () => PVPSocketGraphWorker;
  /** Tells all modules that the battle is over. */
  end: FightEndAction;
  data?: DataWorker[];
}

/** The module of a battle. Each run has a panel and workers of its own, so that nothing is left over from the last one. */
export const battleModule = ({ fight, socket, end, data = [] }: Battle) =>
  class extends Module {
    private readonly fight = fight();
    private readonly socket = socket();
    override readonly dataWorkers = [...data, fsock, queue];
    /** The order matters: the battle controller handles an action before the socket worker. */
    override readonly graphWorkers = [this.fight, this.socket];

    override start(): void {
      this.socket.startup();
    }

    override dispose(): void {
      // First, so that views which leave the field during the teardown are destroyed and not pooled.
      runState.fight_state = false;
      fightAlerts.close();
      this.fight.close();
      this.socket.close();
      this.factory.clearFactory(true);
      MusicPlayer.playHallMusic();
      factories.dispatchAllFactory(end);
    }
  };
