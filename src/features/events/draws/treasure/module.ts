/*
 * Joins the treasure panel and the worker that drives it into one activity, building both on
 * demand.
 */
import { activityModule } from '../../../../common/eventWindow';
import { SeekingTreasuresPanel } from './panel';
import { SeekingTreasuresGraphWorker } from './worker';

export default activityModule({
  pictures: ['secret_setting.png'],
  panel: () => new SeekingTreasuresPanel(),
  worker: (panel) => new SeekingTreasuresGraphWorker(panel),
  releasesOnClose: true,
});
