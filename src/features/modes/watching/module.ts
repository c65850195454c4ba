/*
 * Builds the module for looking on, whose panel, fight worker and socket worker are all variants
 * of its own, created when the functions are called.
 */
import { battleModule } from '../../battle/battleModule';
import { WatchRoyaleFightGraphWorker } from './fightGraphWorker';
import { WatchRoyaleFightPanel } from './fightPanel';
import { WatchRoyaleSocketGraphWorker } from './socketGraphWorker';

/** Looks on at somebody else's battle. */
export default battleModule({
  fight: () => new WatchRoyaleFightGraphWorker('WatchRoyaleFightGraphWorker', new WatchRoyaleFightPanel()),
  socket: () => new WatchRoyaleSocketGraphWorker('WatchRoyaleSocketGraphWorker'),
  end: '.watch.fight.end',
});
