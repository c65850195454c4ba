import { battleModule } from '../../battleModule';
import { CircleFightPanel } from './fightPanel';
import { CircleFightGraphWorker } from './fightWorker';
import { CircleSocketGraphWorker } from './socketWorker';

/** Two players, each inside a ring on which monsters go round until they are defeated. */
export default battleModule({
  fight: () => new CircleFightGraphWorker('CircleFightGraphWorker', new CircleFightPanel()),
  socket: () => new CircleSocketGraphWorker('CircleSocketGraphWorker'),
  end: '.circle.fight.end',
});
