import { battleModule } from '../../battleModule';
import { PVEFightPanel } from './fightPanel';
import { PVEFightGraphWorker } from './fightWorker';
import { PVESocketGraphWorker } from './socketWorker';

/** Two players hold out together against round after round of monsters. */
export default battleModule({
  fight: () => new PVEFightGraphWorker('PVEFightGraphWorker', new PVEFightPanel()),
  socket: () => new PVESocketGraphWorker('PVESocketGraphWorker'),
  end: '.pve.fight.end',
});
