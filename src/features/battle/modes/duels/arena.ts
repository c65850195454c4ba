import { battleModule } from '../../battleModule';
import { PVPFightGraphWorker } from '../../fightWorker';
import { PVPSocketGraphWorker } from '../../socketWorker';
import { PVPFightPanel } from '../../view';

class ArenaFightPanel extends PVPFightPanel {}

/** A ranked battle with dice that the player picked one by one for this arena. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('ArenaFightGraphWorker', new ArenaFightPanel()),
  socket: () => new PVPSocketGraphWorker('ArenaSocketGraphWorker'),
  end: '.arena.fight.end',
});
