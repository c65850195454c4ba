import { battleModule } from '../../battleModule';
import { MultiplyFightPanel } from './fightPanel';
import { MultiplyFightGraphWorker } from './fightWorker';
import { MultiplySocketGraphWorker } from './socketWorker';

/** Up to four players, each with their own path: the last one standing wins. */
export default battleModule({
  fight: () => new MultiplyFightGraphWorker('MutiplyFightGraphWorker', new MultiplyFightPanel()),
  socket: () => new MultiplySocketGraphWorker('MutiplySocketGraphWorker'),
  end: '.mutiply.fight.end',
});
