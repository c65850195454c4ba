/*
 * Sets up the battle in which both sides play the same dice; its fight worker first reveals the
 * dealt dice and only then brings the boss.
 */
import { battleModule } from '../../battleModule';
import { PVPSocketGraphWorker } from '../../socketWorker';
import { PVPFightPanel } from '../../view';
import { DealtGraphWorker } from '../dealtWorker';

class MirrorFightPanel extends PVPFightPanel {}

/** Both players get the same dice. */
export default battleModule({
  fight: () => new DealtGraphWorker('MirrorFightGraphWorker', new MirrorFightPanel()),
  socket: () => new PVPSocketGraphWorker('MirrorSocketGraphWorker'),
  end: '.mirror.fight.end',
});
