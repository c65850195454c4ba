/*
 * Joins the activity list's panel and worker into one module that is marked as a notice.
 */
import { activityModule } from '../../../common/eventWindow';
import { AllActivityPanel } from './panel';
import { AllActivityGraphWorker } from './worker';

export default activityModule({
  panel: () => new AllActivityPanel(),
  worker: (panel) => new AllActivityGraphWorker(panel),
  opens: 'withReply',
  isNotice: true,
});
