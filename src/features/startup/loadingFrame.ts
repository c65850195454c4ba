import { label, mask, Node, picture } from '../../engine';
import { app } from '../../framework';
import { AppConfig } from '../../tables';

const barHeight = 36;

/** The picture of the game's start with a bar that fills along its lower edge. */
export class LoadingFrame extends Node {
  readonly age = picture(this, { src: 'loading/btnage.png', x: 23, y: 109 + app.fitdown });
  private readonly bar = new Node(this, { left: 0, right: 0, height: barHeight, bottom: app.isFit ? 0 : 50 });
  private readonly barBg = picture(this.bar, { src: 'loading/loadingbarbg.png', slice: '0,10,0,10', height: barHeight });
  private readonly filling = picture(this.bar, { src: 'loading/loadingbar.png', slice: '0,10,0,10', height: barHeight });
  private readonly percent = label(this.bar, { look: 'value', align: 'center', valign: 'middle', height: barHeight });
  private part = -1;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    for (const node of [this.barBg, this.filling, this.percent]) node.width = this.width;
    this.bar.visible = !AppConfig.IOS_SHEN_HE;
    this.progress = 0;
  }

  get progress(): number {
    return this.part;
  }
  set progress(value: number) {
    const part = Math.min(1, Math.max(0, value || 0));
    if (part === this.part) return;
    this.part = part;
    mask(this.filling, { rect: { x: 0, y: 0, width: this.width * part, height: barHeight } });
    this.percent.text = `${Math.round(part * 100)}%`;
  }
}
