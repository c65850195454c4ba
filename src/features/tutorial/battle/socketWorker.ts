import { factories } from '../../../framework';
import { runState } from '../../../model';
import { PVPSocketGraphWorker } from '../../battle/socketWorker';

/** Only loads the battle: there is no server to connect to, and no opponent to wait for. */
export class TutorSocketNewGraphWorker extends PVPSocketGraphWorker {
  override startup(): void {
    runState.fight_state = true;
    this.startLoad();
  }

  override loadCompleteHandler(): void {
    factories.dispatchAllFactory('.close.match.game');
    this.dispatchAction('.continue.game');
  }
}
