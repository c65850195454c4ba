import { battleModule } from '../../battle/battleModule';
import { MultiplyFightGraphWorker } from './fightGraphWorker';
import { MultiplyFightPanel } from './fightPanel';
import { MultiplySocketGraphWorker } from './socketGraphWorker';

/** Up to four players, each with a path of his own: the last one standing wins. */
export default battleModule({
  fight: () => new MultiplyFightGraphWorker('MutiplyFightGraphWorker', new MultiplyFightPanel()),
  socket: () => new MultiplySocketGraphWorker('MutiplySocketGraphWorker'),
  end: '.mutiply.fight.end',
});
