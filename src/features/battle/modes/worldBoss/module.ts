/*
 * Describes the world boss battle for battleModule: how to create the fight worker with its panel,
 * how to create the socket worker, and the name of its end event.
 */
import { battleModule } from '../../battleModule';
import { WorldBossFightPanel } from './fightPanel';
import { WorldBossFightGraphWorker } from './fightWorker';
import { WorldBossSocketGraphWorker } from './socketWorker';

/** One player against a boss that all players attack. */
export default battleModule({
  fight: () => new WorldBossFightGraphWorker('WorldBossFightGraphWorker', new WorldBossFightPanel()),
  socket: () => new WorldBossSocketGraphWorker('WorldBossSocketGraphWorker'),
  end: '.worldboss.fight.end',
});
