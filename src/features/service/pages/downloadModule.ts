/*
 * Shows the download guide as a single picture. Its worker adds just a name to NoticeGraphWorker,
 * which disposes of the factory on the panel's '.clear' and lets the next log-in notice follow.
 */
import { PanelModule, StageClosePanel } from '../../../common';
import type { Asset } from '../../../engine';
import { AppConfig } from '../../../tables';
import { NoticeGraphWorker } from './noticeWorker';

/**
 * Evaluated at each call, so a BG_URL set after loading still counts.
 */
const guidePicture = () => `${AppConfig.BG_URL}guide_down_bg.png`;

class DownLoadImgPanel extends StageClosePanel {
  constructor() {
    super({ picture: guidePicture() });
  }
}

class DownLoadGraphWorker extends NoticeGraphWorker<DownLoadImgPanel> {
  constructor(panel: DownLoadImgPanel) {
    super('DownLoadGraphWorker', panel);
  }
}

/** The guide to the gift for downloading the app. */
export default class DownLoadModule extends PanelModule {
  static assets = (): Asset[] => [{ url: guidePicture(), kind: 'picture' }];

  readonly panel = new DownLoadImgPanel();
  override readonly graphWorkers = [new DownLoadGraphWorker(this.panel)];
  protected override readonly releasesOnClose = true;
}
