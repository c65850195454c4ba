import { battleModule } from '../../battle/battleModule';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { PVPFightPanel } from '../../battle/view';
import { DealtGraphWorker } from '../lineUpReveal';

/** Both players get the same dice. */
export default battleModule({
  fight: () => new DealtGraphWorker('MirrorFightGraphWorker', new PVPFightPanel()),
  socket: () => new PVPSocketGraphWorker('MirrorSocketGraphWorker'),
  end: '.mirror.fight.end',
});
