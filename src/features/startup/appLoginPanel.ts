/*
 * Lays out the log-in screen and leaves the reactions to whoever holds the panel, through its
 * public buttons. The parts sit on a board of 720 by 1280 that is centred on the stage, so their
 * positions to each other hold whatever the stage's size.
 */
import { button, label, Node } from '../../engine';
import { app } from '../../framework';
import { AppConfig } from '../../tables';

/** The app's log-in screen: the Enter button and the legal notices, over the title picture. */
export class AppLoginPanel extends Node {
  private readonly content = new Node(this, { width: 720, height: 1280, centerX: 0, centerY: 0 });
  readonly btnAge = button(this.content, { skin: 'loading/btnage.png', x: 23, y: 109 });
  readonly btnPolicy = button(this.content, { skin: 'loading/btnPolicy.png', x: 31, y: 260 });
  readonly btnPrivacy = button(this.content, { skin: 'loading/btnPrivacy.png', x: 31, y: 352 });
  readonly version = label(this.content, { text: 'v1.0.0', look: 'value', right: 20, top: 15 });
  readonly btnEnter = button(this.content, { name: 'btnEnter', skin: 'loading/btnEnter.png', centerX: 0, y: 832 });

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    // One setting hides both documents' buttons; the age button stays in sight.
    this.btnPolicy.visible = this.btnPrivacy.visible = !AppConfig.IOS_SHEN_HE;
  }
}
