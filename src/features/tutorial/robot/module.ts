import { battleModule } from '../../battle/battleModule';
import { PVPSocketGraphWorker } from '../../battle/socketWorker';
import { TutorFightPanel } from './fightPanel';
import { TutorFightGraphWorker } from './fightWorker';

/** A guided player against the server's robot. */
export default battleModule({
  fight: () => new TutorFightGraphWorker('TutorFightGraphWorker', new TutorFightPanel()),
  socket: () => new PVPSocketGraphWorker('TutorSocketGraphWorker'),
  end: '.pvp.fight.end',
});
