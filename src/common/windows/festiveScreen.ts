import { label, Node, picture } from '../../engine';
import { app } from '../../framework';
import { AppConfig } from '../../tables';

export const eveningSky = (): string => `${AppConfig.BG_URL}evening.jpg`;

/** A full screen for something that was won or reached: an evening sky, and `content`, as high as the design, in the middle. */
export class FestiveScreen extends Node {
  protected readonly content: Node;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: eveningSky(), width: this.width, height: Math.max(1600, this.height), centerY: 0 });
    this.content = new Node(this, { width: this.width, height: app.FormatHeight, centerY: 0 });
  }

  protected addTitle(text: string, parent = this.content): void {
    const ribbon = picture(parent, { src: 'library/title_festive.png', centerX: 0, y: 50 });
    const room = { x: 80, width: 440, height: 88, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(ribbon, { ...room, text, look: 'yellow', size: 54, strokeWidth: 6 });
  }
}
