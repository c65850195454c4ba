/*
 * Combines the panel and worker made for the tutorial with the ordinary socket worker, so this
 * battle connects just as a normal one does.
 */
import { battleModule } from '../../battle/battleModule';
import { PVPSocketGraphWorker } from '../../battle/socketWorker';
import { TutorFightPanel } from './fightPanel';
import { TutorFightGraphWorker } from './fightWorker';

/** The tutorial's battle against a bot of the server. */
export default battleModule({
  fight: () => new TutorFightGraphWorker('TutorFightGraphWorker', new TutorFightPanel()),
  socket: () => new PVPSocketGraphWorker('TutorSocketGraphWorker'),
  end: '.pvp.fight.end',
});
