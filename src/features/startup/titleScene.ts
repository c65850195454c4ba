import { hostPage } from '../../common';
import { Node, picture } from '../../engine';
import { app } from '../../framework';
import { platform } from '../../framework/data';
import { AppConfig } from '../../tables';

/** The picture behind everything that comes before the hall. */
class TitleScene extends Node {
  readonly bg = picture(this, { src: AppConfig.getLoadingBg(), centerX: 0, centerY: 0 });
  readonly logo = picture(this, { src: AppConfig.getLogo(), width: 580, height: 222, centerX: 0, top: 50 + app.fitdown });

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight });
    app.topLayer.add(this, true);
  }
}

let scene: TitleScene | undefined;
let isOver = false;

/** Shows the title picture in place of the page's or the phone's splash. */
export function showTitle(): void {
  if (isOver || scene) return;
  scene = new TitleScene();
  hostPage.loadingON?.();
  platform.bridge()?.hideSplash?.();
}

export function leaveTitle(): void {
  scene?.destroy();
  scene = undefined;
  isOver = true;
}
