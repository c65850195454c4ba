/*
 * Joins the panel, the fight worker and the socket worker of a solo battle into one module that
 * ends with its own action.
 */
import { battleModule } from '../../battleModule';
import { PersonFightPanel } from './fightPanel';
import { PersonFightGraphWorker } from './fightWorker';
import { PersonSocketGraphWorker } from './socketWorker';

/** One player against ever stronger rounds. */
export default battleModule({
  fight: () => new PersonFightGraphWorker('PersonFightGraphWorker', new PersonFightPanel()),
  socket: () => new PersonSocketGraphWorker('PersonSocketGraphWorker'),
  end: '.person.fight.end',
});
