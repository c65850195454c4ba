import { LoadingBar } from '../../common';
import { Node, picture } from '../../engine';
import { app } from '../../framework';
import { AppConfig } from '../../tables';

/** The progress bar and the age badge, over the title picture. */
export class LoadingFrame extends Node {
  readonly bar = new LoadingBar(this);

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: 'loading/btnage.png', x: 23, y: 109 + app.fitdown });
    this.bar.visible = !AppConfig.IOS_SHEN_HE;
  }
}
