import { battleModule } from '../../battle/battleModule';
import { PVEFightGraphWorker } from './fightGraphWorker';
import { PVEFightPanel } from './fightPanel';
import { PVESocketGraphWorker } from './socketGraphWorker';

/** Two players hold out together against round after round of monsters. */
export default battleModule({
  fight: () => new PVEFightGraphWorker('PVEFightGraphWorker', new PVEFightPanel()),
  socket: () => new PVESocketGraphWorker('PVESocketGraphWorker'),
  end: '.pve.fight.end',
});
