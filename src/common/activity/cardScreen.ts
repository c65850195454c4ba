import { button, ease, grid, label, Node, picture, tween } from '../../engine';
import { app } from '../../framework';
import { AppConfig, t } from '../../tables';
import { addMsg, CloseType, type Item, LotteryElement, StageClosePanel, showHelpAlert } from '..';

const faceDown = -1;
const designHeight = 1280;
const half = 110;

/** A card on its back until it is turned. */
class CardElement extends Node {
  private readonly turning = new Node(this);
  private readonly face;
  private readonly back;
  private isDown: boolean | undefined;

  constructor(parent: Node, { back, ...size }: { back: string; width: number; height: number }) {
    super(parent, { ...size, touchable: true });
    this.turning.resize(size.width, size.height);
    this.turning.origin.set(size.width / 2, 0);
    this.face = new LotteryElement(this.turning, { ...size, touchable: false });
    this.back = picture(this.turning, { src: back, ...size });
  }

  setInfo(item: Item): void {
    const wasDown = this.isDown;
    this.isDown = item.state === faceDown;
    if (!this.isDown) this.face.setInfo(item);
    this.face.showProgress(false);
    if (wasDown && !this.isDown) {
      tween(this.turning)
        .to({ scaleX: 0 }, half, ease.quadIn)
        .call(() => this.show())
        .to({ scaleX: 1 }, half, ease.quadOut);
    } else this.show();
  }

  private show(): void {
    this.back.visible = this.isDown === true;
    this.face.visible = !this.isDown;
  }
}

interface CardsOptions {
  y: number;
  columns: number;
  width: number;
  height: number;
  back: string;
}

/** Cards side by side. Emits '.click' with the index of one. */
export class Cards extends Node {
  private readonly cells;
  private shown: CardElement[] = [];

  constructor(
    parent: Node,
    private readonly options: CardsOptions,
  ) {
    super(parent, { y: options.y, width: parent.width });
    this.cells = grid(this, { columns: options.columns, spaceX: 14, spaceY: 14 });
  }

  setInfo(items: readonly Item[]): void {
    if (items.length !== this.shown.length) {
      const { width, height, back } = this.options;
      this.cells.clear();
      this.shown = items.map((_, index) => {
        const card = new CardElement(this.cells, { width, height, back });
        card.on('tap', () => this.emit('.click', index));
        return card;
      });
      this.cells.x = (this.width - this.cells.width) / 2;
      this.height = this.cells.height;
    }
    for (const [index, card] of this.shown.entries()) card.setInfo(items[index]);
  }
}

/** What the player may go for: one of the items is chosen and confirmed. Emits '.choose' with its index. */
class Choice extends Node {
  private chosen = -1;
  private readonly frames: Node[] = [];

  constructor(parent: Node, items: readonly Item[], missing: string) {
    super(parent, { width: parent.width, height: parent.height });
    const cells = grid(this, { columns: 3, spaceX: 22, spaceY: 26 });
    items.forEach((item, index) => {
      if (item.state === 1) return;
      const cell = new Node(cells, { width: 201, height: 262, touchable: true });
      const frame = picture(cell, {
        src: 'library/selected_bg.png',
        slice: '20,20,20,20',
        x: -9,
        y: -9,
        width: 219,
        height: 280,
      });
      frame.visible = false;
      this.frames[index] = frame;
      const card = new LotteryElement(cell, { width: 201, height: 262, touchable: false });
      card.setInfo(item);
      card.showProgress(false);
      cell.on('tap', () => this.choose(index));
    });
    cells.set({ x: (this.width - cells.width) / 2, y: Math.max(200, (this.height - cells.height) / 2 - 60) });
    const confirm = () => {
      if (this.chosen < 0) addMsg(t(missing));
      else this.emit('.choose', this.chosen);
    };
    button(this, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 60, onTap: confirm });
  }

  private choose(index: number): void {
    this.chosen = index;
    this.frames.forEach((frame, one) => {
      frame.visible = one === index;
    });
  }
}

/** A screen of its own: first something to go for is chosen, then cards are turned until it is found. */
export class CardScreen extends StageClosePanel {
  private readonly plate;
  protected readonly board;
  private choice: Choice | undefined;

  constructor(help?: { title: string; lines: readonly string[] }) {
    super({ width: app.StageWidth, height: app.StageHeight, closeType: CloseType.none });
    const size = { width: this.width, height: this.height };
    this.frame.visible = this.titleSp.visible = false;
    picture(this.body, { src: `${AppConfig.BG_URL}nbg.jpg`, ...size });
    const y = (this.height - designHeight) / 2;
    this.board = new Node(this.body, { y, width: this.width, height: designHeight, visible: false });
    const ribbon = picture(this.body, { src: 'shop/red_title.png', centerX: 0, y: 43 + y / 2 });
    const text = { look: 'heading', size: 36, stroke: '#b7425d', strokeWidth: 6, align: 'center' } as const;
    this.plate = label(ribbon, { ...text, x: 160, width: 400, height: 46, valign: 'middle', top: 8, overflow: 'shrink' });
    button(this.body, { skin: 'active/btn_back.png', x: 22, y: 40 + y / 2, onTap: () => this.closePanel() });
    this.btnHelp.set({ x: this.width - 76, y: 44 + y / 2, visible: true });
    if (help) this.btnHelp.on('tap', () => showHelpAlert(help.lines.map((line) => t(line)).join('<br/>'), t(help.title)));
  }

  /** `missing` names what to say when nothing was chosen. Emits '.choose' with the index of an item. */
  showChoice(title: string, items: readonly Item[], missing: string): void {
    this.choice?.destroy();
    this.board.visible = false;
    this.plate.text = title;
    this.choice = new Choice(this.body, items, missing);
    this.choice.on('.choose', (index: number) => this.emit('.choose', index));
  }

  protected showBoard(title: string): void {
    this.choice?.destroy();
    this.choice = undefined;
    this.board.visible = true;
    this.plate.text = title;
  }
}
