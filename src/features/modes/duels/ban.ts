import { battleModule } from '../../battle/battleModule';
import { PVPFightGraphWorker } from '../../battle/fightGraphWorker';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { PVPFightPanel } from '../../battle/view';

/** The battle after both players have banned dice; its connection is open already. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('BanFightGraphWorker', new PVPFightPanel()),
  socket: () => new PVPSocketGraphWorker('BanSocketGraphWorker'),
  end: '.ban.fight.end',
});
