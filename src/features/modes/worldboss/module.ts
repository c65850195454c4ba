import { battleModule } from '../../battle/battleModule';
import { PersonFightPanel } from '../single/fightPanel';
import { PersonSocketGraphWorker } from '../single/socketGraphWorker';
import { WorldBossFightGraphWorker } from './fightGraphWorker';

/** An attempt cannot be broken off. */
export class WorldBossFightPanel extends PersonFightPanel {
  protected override readonly canGiveUp = false;
  protected override readonly showsRivalSkills = true;
}

class WorldBossSocketGraphWorker extends PersonSocketGraphWorker {
  protected override readonly resultAtlas = 'worldbossresult';
}

/** One player against a boss that everybody attacks. */
export default battleModule({
  fight: () => new WorldBossFightGraphWorker('WorldBossFightGraphWorker', new WorldBossFightPanel()),
  socket: () => new WorldBossSocketGraphWorker('WorldBossSocketGraphWorker'),
  end: '.worldboss.fight.end',
});
