/*
 * Registers the line-up window by naming its background picture and making the panel first, since
 * the worker needs it.
 */
import { activityModule } from '../../../common/eventWindow';
import { NoviceCombinationPanel } from './panel';
import { NoviceCombinationGraphWorker } from './worker';

export default activityModule({
  pictures: ['shouji_bg.png'],
  panel: () => new NoviceCombinationPanel(),
  worker: (panel) => new NoviceCombinationGraphWorker(panel),
});
