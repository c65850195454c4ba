import { battleModule } from '../../battle/battleModule';
import { PVPFightGraphWorker } from '../../battle/fightGraphWorker';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { PVPFightPanel } from '../../battle/view';

class ArenaFightPanel extends PVPFightPanel {}

/** A ranked battle with dice that the player picked one by one for this arena. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('ArenaFightGraphWorker', new ArenaFightPanel()),
  socket: () => new PVPSocketGraphWorker('ArenaSocketGraphWorker'),
  end: '.arena.fight.end',
});
