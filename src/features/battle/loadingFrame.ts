/*
 * Lays out the screen shown during a battle's loading: background, dice pictures, two cards and a
 * progress bar. The layout is built once, with the object; pictures and texts that depend on the
 * dice stay empty until setTips fills them from one random table row. The bar is public, so that
 * its progress can be driven from outside.
 */
import { LoadingBar } from '../../common';
import { column, label, Node, picture, row, shape } from '../../engine';
import { app } from '../../framework';
import { AppConfig, DataBase } from '../../tables';

const cardWidth = 660;

export const loadingPicture = () => `${AppConfig.BG_URL}fightloading1.jpg`;

const card = (parent: Node, y: number, height: number) =>
  picture(parent, { src: 'diceres/des_bg.png', slice: '35,35,35,35', centerX: 0, y, width: cardWidth, height });

/** Shows a kind of dice and what goes well with it while a battle loads. */
export class LoadingFightFrame extends Node {
  readonly bg = picture(this, { src: loadingPicture(), centerX: 0, centerY: 0 });
  /**
   * Field initialisers run in order once super returns, so the container has to come before the
   * pictures and cards placed in it.
   */
  private readonly container = new Node(this, { width: app.StageWidth, height: app.FormatHeight, centerY: 0 });
  readonly diceIcon = picture(this.container, { centerX: 0, y: 170, width: 210, height: 210, fit: 'grow' });
  readonly nameImg = picture(this.container, { centerX: 0, y: 385, width: 390, height: 87, fit: 'grow' });
  private readonly tips = card(this.container, 555, 170);
  readonly txtsp = column(this.tips, { centerX: 0, centerY: -3, space: 8 });
  private readonly lineUp = card(this.container, 880, 220);
  readonly comboIcon = picture(this.lineUp, { centerX: 0, y: 8 });
  readonly diceBox = row(this.lineUp, { centerX: 0, y: 70 });
  readonly bar = new LoadingBar(this);

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    // Fills the screen with the picture's blue until the picture has loaded.
    shape(this, { under: true, draw: (pen) => pen.rect(0, 0, app.StageWidth, app.StageHeight, '#2f6fc4') });
  }

  /** Picks a random kind. */
  setTips(): void {
    const rows = DataBase.getTableByName('diceshow');
    // Math.random stays below 1, so 5 rows give indexes 0 to 4. An empty table gives undefined,
    // and the frame stays as it was.
    const show = rows[Math.floor(Math.random() * rows.length)];
    if (!show) return;
    this.diceIcon.src = show.dice?.article?.iconUrl ?? '';
    this.nameImg.src = show.nameIcon;
    this.comboIcon.src = show.comboIcon;
    this.txtsp.clear();
    // Three lines of 40 with two gaps of 8 take 136 of the card's height of 170.
    const line = { look: 'emphasis', size: 28, width: cardWidth - 50, height: 40, align: 'center', overflow: 'shrink' } as const;
    for (const text of show.desList) label(this.txtsp, { ...line, text });
    this.diceBox.clear();
    for (const dice of show.diceList)
      picture(this.diceBox, { src: dice.article?.iconUrl, width: 124, height: 124, fit: 'inside' });
  }
}
