/*
 * Builds the module of the world boss battle from its own panel and fight worker; its socket
 * worker is derived from the single-player one.
 */
import { battleModule } from '../../battle/battleModule';
import { WorldBossFightGraphWorker } from './fightGraphWorker';
import { WorldBossFightPanel } from './fightPanel';
import { WorldBossSocketGraphWorker } from './socketGraphWorker';

/** One player against a boss that everybody attacks. */
export default battleModule({
  fight: () => new WorldBossFightGraphWorker('WorldBossFightGraphWorker', new WorldBossFightPanel()),
  socket: () => new WorldBossSocketGraphWorker('WorldBossSocketGraphWorker'),
  end: '.worldboss.fight.end',
});
