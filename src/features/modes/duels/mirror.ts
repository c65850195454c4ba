/*
 * Builds the module of a duel with dealt dice: its fight worker reveals the line-up before it adds
 * the boss, while its socket worker is the plain PVP one.
 */
import { battleModule } from '../../battle/battleModule';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { PVPFightPanel } from '../../battle/view';
import { DealtGraphWorker } from '../dealtGraphWorker';

class MirrorFightPanel extends PVPFightPanel {}

/** Both players get the same dice. */
export default battleModule({
  fight: () => new DealtGraphWorker('MirrorFightGraphWorker', new MirrorFightPanel()),
  socket: () => new PVPSocketGraphWorker('MirrorSocketGraphWorker'),
  end: '.mirror.fight.end',
});
