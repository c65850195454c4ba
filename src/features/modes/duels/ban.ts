import { battleModule } from '../../battle/battleModule';
import { PVPFightGraphWorker } from '../../battle/fightGraphWorker';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { PVPFightPanel } from '../../battle/view';

class BanFightPanel extends PVPFightPanel {}

/** The battle after both players have banned dice; its connection is open already. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('BanFightGraphWorker', new BanFightPanel()),
  socket: () => new PVPSocketGraphWorker('BanSocketGraphWorker'),
  end: '.ban.fight.end',
});
