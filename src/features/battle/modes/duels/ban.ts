import { battleModule } from '../../battleModule';
import { PVPFightGraphWorker } from '../../fightWorker';
import { PVPSocketGraphWorker } from '../../socketWorker';
import { PVPFightPanel } from '../../view';

class BanFightPanel extends PVPFightPanel {}

/** The battle after both players have banned dice; its connection is open already. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('BanFightGraphWorker', new BanFightPanel()),
  socket: () => new PVPSocketGraphWorker('BanSocketGraphWorker'),
  end: '.ban.fight.end',
});
