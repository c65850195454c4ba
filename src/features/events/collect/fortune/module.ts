/*
 * Ties the stick window to its worker, which is handed the panel it serves; callbacks build both,
 * so importing creates neither.
 */
import { activityModule } from '../../../../common/eventWindow';
import { GoodLuckSignPanel } from './panel';
import { GoodLuckSignGraphWorker } from './worker';

export default activityModule({
  pictures: ['goodluck_bg.png', 'shopGift.png', 'shine.png', 'unsign_shine.png', 'gift_bg.png', 'des_1.png', 'des_2.png'],
  panel: () => new GoodLuckSignPanel(),
  worker: (panel) => new GoodLuckSignGraphWorker(panel),
  releasesOnClose: true,
});
