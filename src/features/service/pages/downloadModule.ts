import { StageClosePanel } from '../../../common';
import type { Asset } from '../../../engine';
import { AppConfig } from '../../../tables';
import { NoticeModule } from './noticeModule';

const guide = () => `${AppConfig.BG_URL}guide_down_bg.png`;

class DownLoadImgPanel extends StageClosePanel {
  constructor() {
    super({ picture: guide() });
  }
}

/** Tells what those get who play on their phone. */
export default class DownLoadModule extends NoticeModule {
  static assets = (): Asset[] => [{ url: guide(), kind: 'picture' }];

  readonly panel = new DownLoadImgPanel();
  protected override readonly isReleased = true;
}
