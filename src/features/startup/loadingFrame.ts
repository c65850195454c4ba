import { LoadingBar } from '../../common';
import { Node, picture } from '../../engine';
import { app } from '../../framework';
import { AppConfig } from '../../tables';

/** What lies on the title picture while the game loads. */
export class LoadingFrame extends Node {
  readonly bar = new LoadingBar(this);

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: 'loading/btnage.png', x: 23, y: 109 + app.fitdown });
    this.bar.visible = !AppConfig.IOS_SHEN_HE;
  }
}
