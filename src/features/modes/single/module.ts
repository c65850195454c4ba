/*
 * Builds the module of the battle for one player, with its own panel, fight worker and socket
 * worker, each created when its function is called.
 */
import { battleModule } from '../../battle/battleModule';
import { PersonFightGraphWorker } from './fightGraphWorker';
import { PersonFightPanel } from './fightPanel';
import { PersonSocketGraphWorker } from './socketGraphWorker';

/** One player against ever stronger rounds. */
export default battleModule({
  fight: () => new PersonFightGraphWorker('PersonFightGraphWorker', new PersonFightPanel()),
  socket: () => new PersonSocketGraphWorker('PersonSocketGraphWorker'),
  end: '.person.fight.end',
});
