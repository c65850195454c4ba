/*
 * Ties the riddle event together by naming its two background pictures and giving each new panel
 * to a worker that drives it.
 */
import { activityModule } from '../../../../common/eventWindow';
import { LanternPanel } from './panel';
import { LanternGraphWorker } from './worker';

export default activityModule({
  pictures: ['lantern_bg.png', 'lanternanswer_bg.png'],
  panel: () => new LanternPanel(),
  worker: (panel) => new LanternGraphWorker(panel),
  releasesOnClose: true,
});
