import { http } from '../../framework/data';
import { battleModule } from './battleModule';
import { PVPFightGraphWorker } from './fightGraphWorker';
import { PVPSocketGraphWorker } from './socketGraphWorker';
import { PVPFightPanel } from './view';

/** The battle of two players. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('PVPFightGraphWorker', new PVPFightPanel()),
  socket: () => new PVPSocketGraphWorker(),
  end: '.pvp.fight.end',
  data: [http],
});
