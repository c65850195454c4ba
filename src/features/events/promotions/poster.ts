import { StageClosePanel } from '../../../common';
import { ActivityGraphWorker, activityModule } from '../../../common/eventWindow';
import { userInfo } from '../../../model';
import { DataBase } from '../../../tables';

const posterUrl = () => DataBase.getElementById('shop', userInfo.upactivityshopid)?.bg ?? '';

/** Opens the poster once the activity list has arrived and the picture has loaded. */
class FragmentGraphWorker extends ActivityGraphWorker<StageClosePanel, 'ACTIVITY_MAIN'> {
  constructor(panel: StageClosePanel) {
    super('FragmentGraphWorker', panel, 'ACTIVITY_MAIN');
    this.onInfo(() => {});
  }

  protected override openWindow(): void {
    this.openAfterLoading([posterUrl()]);
  }
}

/** Announces the pack that is on offer now; one of the notices after the log-in. */
export default activityModule({
  panel: () => new StageClosePanel({ picture: posterUrl() }),
  worker: (panel) => new FragmentGraphWorker(panel),
  opens: 'withReply',
  releasesOnClose: true,
  isNotice: true,
});
