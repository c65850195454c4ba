/*
 * Builds the module of a tournament battle. The tournament has fight and socket workers of its
 * own, and nothing is created before `battleModule` calls these functions.
 */
import { battleModule } from '../../battle/battleModule';
import { PVPFightPanel } from '../../battle/view';
import { RoyaleFightGraphWorker } from './fightGraphWorker';
import { RoyaleSocketGraphWorker } from './socketGraphWorker';

class RoyaleFightPanel extends PVPFightPanel {}

/** A battle of the tournament: whoever loses it is out. */
export default battleModule({
  fight: () => new RoyaleFightGraphWorker('RoyaleFightGraphWorker', new RoyaleFightPanel()),
  socket: () => new RoyaleSocketGraphWorker('RoyaleSocketGraphWorker'),
  end: '.royale.fight.end',
});
