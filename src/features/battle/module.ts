/*
 * Describes the two-player battle for battleModule. Unlike the other modes here, it creates its
 * socket worker without an id and names http as data.
 */
import { http } from '../../framework/data';
import { battleModule } from './battleModule';
import { PVPFightGraphWorker } from './fightWorker';
import { PVPSocketGraphWorker } from './socketWorker';
import { PVPFightPanel } from './view';

/** The battle of two players. */
export default battleModule({
  fight: () => new PVPFightGraphWorker('PVPFightGraphWorker', new PVPFightPanel()),
  socket: () => new PVPSocketGraphWorker(),
  end: '.pvp.fight.end',
  data: [http],
});
