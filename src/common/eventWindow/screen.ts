/*
 * Builds a panel over the whole stage: a backdrop behind a page of design height, which carries
 * the ribbon and the back button. Subclasses place their content on the page and write the
 * ribbon's text through `heading`.
 */
import { button, label, Node, picture } from '../../engine';
import { app } from '../../framework';
import { AppConfig } from '../../tables';
import { CloseType, StageClosePanel } from '..';

/** A full-screen activity. It lies in the interface layer, below all windows, and opens and closes without animation. */
export class EventScreen extends StageClosePanel {
  /** As high as the design, in the middle of the screen. */
  protected readonly page;
  private readonly headingTxt;

  constructor(backdrop: string) {
    super({ width: app.StageWidth, height: app.StageHeight, closeType: CloseType.none });
    const size = { width: this.width, height: app.FormatHeight };
    this.touchable = true;
    this.frame.visible = false;
    picture(this.body, { src: AppConfig.BG_URL + backdrop, width: this.width, height: Math.max(1600, this.height), centerY: 0 });
    this.page = new Node(this.body, { ...size, centerY: 0 });
    const ribbon = picture(this.page, { src: 'library/title_festive.png', x: 120, y: 26, width: 480, height: 88 });
    const room = { x: 64, width: 352, height: 68, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    this.headingTxt = label(ribbon, { ...room, look: 'yellow', size: 38 });
    button(this.page, { name: 'closebtn', skin: 'active/btn_back.png', x: 22, y: 32, onTap: () => this.closePanel() });
    // This button is not placed on the page, so half the height left over is added: on a stage 100
    // higher than the design, y is 50 + 38 = 88.
    this.btnHelp.set({ x: this.width - 80, y: (this.height - size.height) / 2 + 38, visible: true });
  }

  protected set heading(text: string) {
    this.headingTxt.text = text;
  }

  /**
   * Without a parent nothing is emitted, so a repeated call is harmless. Listeners run after the
   * panel has left the stage.
   */
  override removeForParent(): void {
    if (!this.parent) return;
    this.removeFromParent();
    this.emit('.remove');
    this.emit('.panel.close');
  }
}
