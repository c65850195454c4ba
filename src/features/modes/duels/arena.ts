import { battleModule } from '../../battle/battleModule';
import { PVPFightGraphWorker } from '../../battle/fightGraphWorker';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { PVPFightPanel } from '../../battle/view';

/** A ranked battle with dice that the player picked one by one for this arena. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('ArenaFightGraphWorker', new PVPFightPanel()),
  socket: () => new PVPSocketGraphWorker('ArenaSocketGraphWorker'),
  end: '.arena.fight.end',
});
