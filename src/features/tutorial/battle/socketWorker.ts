import { factories } from '../../../framework';
import { ConstCollection } from '../../../tables';
import { PVPSocketGraphWorker } from '../../battle/socketWorker';

/** Only loads: there is nobody to connect to, and nobody to wait for. */
export class TutorSocketNewGraphWorker extends PVPSocketGraphWorker {
  override startup(): void {
    ConstCollection.fight_state = true;
    this.startLoad();
  }

  override loadCompleteHandler(): void {
    factories.dispatchAllFactory('.close.match.game');
    this.dispatchAction('.continue.game');
  }
}
