/*
 * Joins the activity list to its worker, and has it open with the reply, as a notice.
 */
import { activityModule } from '../../../common/activity';
import { AllActivityPanel } from './panel';
import { AllActivityGraphWorker } from './worker';

export default activityModule({
  panel: () => new AllActivityPanel(),
  worker: (panel) => new AllActivityGraphWorker(panel),
  opens: 'withReply',
  isNotice: true,
});
