import { battleModule } from '../../battle/battleModule';
import { CircleFightGraphWorker } from './fightGraphWorker';
import { CircleFightPanel } from './fightPanel';
import { CircleSocketGraphWorker } from './socketGraphWorker';

/** Two players, each inside a ring on which monsters go round until they are defeated. */
export default battleModule({
  fight: () => new CircleFightGraphWorker('CircleFightGraphWorker', new CircleFightPanel()),
  socket: () => new CircleSocketGraphWorker('CircleSocketGraphWorker'),
  end: '.circle.fight.end',
});
