/*
 * Registers the plan window with its background picture, its panel and the worker that drives it,
 * opening 'withReply'.
 */
import { activityModule } from '../../../common/eventWindow';
import { ActivityGrowUpPanel } from './panel';
import { ActivityGrowUpGraphWorker } from './worker';

export default activityModule({
  pictures: ['activity_grow.png'],
  panel: () => new ActivityGrowUpPanel(),
  worker: (panel) => new ActivityGrowUpGraphWorker(panel),
  opens: 'withReply',
});
