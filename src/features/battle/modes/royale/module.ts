/*
 * Puts a battle of the royale together from the unchanged two-player panel and the royale's own
 * workers for the fight and the socket.
 */
import { battleModule } from '../../battleModule';
import { PVPFightPanel } from '../../view';
import { RoyaleFightGraphWorker } from './fightWorker';
import { RoyaleSocketGraphWorker } from './socketWorker';

class RoyaleFightPanel extends PVPFightPanel {}

/** A battle of the royale. The loser is out. */
export default battleModule({
  fight: () => new RoyaleFightGraphWorker('RoyaleFightGraphWorker', new RoyaleFightPanel()),
  socket: () => new RoyaleSocketGraphWorker('RoyaleSocketGraphWorker'),
  end: '.royale.fight.end',
});
