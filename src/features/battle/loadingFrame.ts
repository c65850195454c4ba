import { label, mask, Node, picture, row } from '../../engine';
import { app } from '../../framework';
import { AppConfig, DataBase } from '../../tables';

const barHeight = 36;

/** Shows a kind of dice and what goes well with it while a battle loads. */
export class LoadingFightFrame extends Node {
  readonly bg = picture(this, { src: `${AppConfig.BG_URL}fightloading1.jpg`, centerX: 0, centerY: 0 });
  private readonly container = new Node(this, { width: app.StageWidth, height: app.FormatHeight, centerY: 0 });
  readonly diceIcon = picture(this.container, { centerX: 0, y: 132 });
  readonly nameImg = picture(this.container, { centerX: 0, y: 333 });
  readonly txtsp = new Node(this.container, { width: 640, centerX: 0, y: 572 });
  readonly comboIcon = picture(this.container, { width: 168, height: 59, fit: 'inside', centerX: 0, y: 940 });
  readonly diceBox = row(this.container, { space: 20, centerX: 0, y: 1019 });
  private readonly bar = new Node(this, { left: 0, right: 0, height: barHeight, bottom: 0 });
  readonly loadBarbg = picture(this.bar, { src: 'loading/loadingbarbg.png', slice: '0,10,0,10', height: barHeight });
  readonly loadBar = picture(this.bar, { src: 'loading/loadingbar.png', slice: '0,10,0,10', height: barHeight });
  private part = -1;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    this.loadBarbg.width = this.loadBar.width = this.width;
    this.progress = 0;
  }

  /** Another kind each time. */
  setTips(): void {
    const rows = DataBase.getTableByName('diceshow');
    const show = rows[Math.floor(Math.random() * rows.length)];
    if (!show) return;
    this.diceIcon.src = show.dice?.article?.iconUrl ?? '';
    this.nameImg.src = show.nameIcon;
    this.comboIcon.src = show.comboIcon;
    this.txtsp.clear();
    for (const [i, text] of show.desList.entries())
      label(this.txtsp, {
        look: 'emphasis',
        size: 25,
        text,
        y: 50 * i,
        width: this.txtsp.width,
        align: 'center',
        overflow: 'shrink',
      });
    this.diceBox.clear();
    for (const dice of show.diceList)
      picture(this.diceBox, { src: dice.article?.iconUrl, width: 126, height: 126, fit: 'inside' });
  }

  get progress(): number {
    return this.part;
  }
  set progress(value: number) {
    const part = Math.min(1, Math.max(0, value || 0));
    if (part === this.part) return;
    this.part = part;
    mask(this.loadBar, { rect: { x: 0, y: 0, width: this.width * part, height: barHeight } });
  }
}
