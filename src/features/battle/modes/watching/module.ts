/*
 * Describes the watched battle for battleModule: how to create the fight worker with its panel,
 * how to create the socket worker, and the name of its end event.
 */
import { battleModule } from '../../battleModule';
import { WatchRoyaleFightPanel } from './fightPanel';
import { WatchRoyaleFightGraphWorker } from './fightWorker';
import { WatchRoyaleSocketGraphWorker } from './socketWorker';

/** Watches a battle of other players. */
export default battleModule({
  fight: () => new WatchRoyaleFightGraphWorker('WatchRoyaleFightGraphWorker', new WatchRoyaleFightPanel()),
  socket: () => new WatchRoyaleSocketGraphWorker('WatchRoyaleSocketGraphWorker'),
  end: '.watch.fight.end',
});
