import { battleModule } from '../../battle/battleModule';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { TutorFightGraphWorker } from './fightGraphWorker';
import { TutorFightPanel } from './fightPanel';

/** A guided player against the server's robot. */
export default battleModule({
  fight: () => new TutorFightGraphWorker('TutorFightGraphWorker', new TutorFightPanel()),
  socket: () => new PVPSocketGraphWorker('TutorSocketGraphWorker'),
  end: '.pvp.fight.end',
});
