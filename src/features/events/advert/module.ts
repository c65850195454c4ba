/*
 * Joins the advert chest's panel and worker into a module whose window opens with the server's
 * reply.
 */
import { activityModule } from '../../../common/eventWindow';
import { AdvertiseChestPanel } from './panel';
import { AdvertiseChestGraphWorker } from './worker';

export default activityModule({
  pictures: ['advertisebg.png'],
  panel: () => new AdvertiseChestPanel(),
  worker: (panel) => new AdvertiseChestGraphWorker(panel),
  opens: 'withReply',
});
