/*
 * Runs a draw in two phases on one full screen. showChoice puts up a fresh panel on which one item
 * is picked and confirmed, and its index travels up through '.choose'; showBoard removes that
 * panel and reveals the board, which is hidden until then. Cards keeps its nodes between updates,
 * so a card whose state leaves faceDown can turn over by itself.
 */
import { button, ease, grid, label, Node, picture, tween } from '../../engine';
import { app } from '../../framework';
import { AppConfig, t } from '../../tables';
import { addMsg, CloseType, type Item, LotteryElement, MusicPlayer, StageClosePanel } from '..';

/** The state of a card that has not been turned. */
export const faceDown = -1;
/**
 * The time in which a card narrows to nothing; widening again takes twice that, so a whole turn
 * lasts 480.
 */
const half = 160;
const gap = 14;

/** A card on its back until it is turned. */
class CardElement extends Node {
  private readonly turning = new Node(this);
  private readonly face;
  private readonly back;
  private isDown: boolean | undefined;

  constructor(parent: Node, { back, ...size }: { back: string; width: number; height: number }) {
    super(parent, { ...size, touchable: true });
    this.turning.resize(size.width, size.height);
    this.turning.origin.set(size.width / 2, size.height / 2);
    this.face = new LotteryElement(this.turning, { ...size, touchable: false });
    this.back = picture(this.turning, { src: back, ...size });
  }

  setInfo(item: Item): void {
    const wasDown = this.isDown;
    this.isDown = item.state === faceDown;
    if (!this.isDown) this.face.setInfo(item);
    this.face.showProgress(false);
    // Only the change from down to turned is animated. On the first call `wasDown` is still
    // undefined, so a card that was turned earlier shows its face at once, without the sound.
    if (wasDown && !this.isDown) {
      MusicPlayer.playSound('change_format');
      // The sides are exchanged at scaleX 0, when the card is too thin for the swap to be seen.
      // The origin in its middle makes it narrow towards the centre.
      tween(this.turning)
        .to({ scaleX: 0, scaleY: 1.15 }, half, ease.quadIn)
        .call(() => this.show())
        .to({ scaleX: 1, scaleY: 1 }, 2 * half, ease.backOut);
    } else this.show();
  }

  private show(): void {
    this.back.visible = this.isDown === true;
    this.face.visible = !this.isDown;
  }
}

interface CardsOptions {
  y: number;
  /** What all cards together fill. */
  width: number;
  height: number;
  back: string;
}

/** Cards in rows of three, or of four where there are more than nine. Emits '.click' with the index of one. */
export class Cards extends Node {
  private readonly back: string;
  private shown: CardElement[] = [];

  constructor(parent: Node, { back, ...place }: CardsOptions) {
    super(parent, { ...place, centerX: 0 });
    this.back = back;
  }

  setInfo(items: readonly Item[]): void {
    // New cards are dealt only when their number changes. Otherwise the nodes must stay, because
    // each one has to remember that it was down in order to turn.
    if (items.length !== this.shown.length) this.deal(items.length);
    for (const [index, card] of this.shown.entries()) card.setInfo(items[index]);
  }

  private deal(count: number): void {
    const columns = count > 9 ? 4 : 3;
    // Room for at least three rows is reckoned, so that few cards do not grow tall: 5 cards fill 2
    // rows but keep the height for 3.
    const rows = Math.max(3, Math.ceil(count / columns));
    // Between n cards lie n - 1 gaps, hence the extra gap before dividing: a width of 610 in 3
    // columns gives 624 / 3 - 14 = 194, and 3 * 194 + 2 * 14 is 610 again.
    const size = { width: (this.width + gap) / columns - gap, height: (this.height + gap) / rows - gap };
    this.clear();
    const cells = grid(this, { columns, spaceX: gap, spaceY: gap });
    this.shown = Array.from({ length: count }, (_, index) => {
      const card = new CardElement(cells, { ...size, back: this.back });
      card.on('tap', () => this.emit('.click', index));
      return card;
    });
  }
}

/** What the player may go for: one of the items is chosen and confirmed. Emits '.choose' with its index. */
class Choice extends Node {
  private chosen = -1;
  private readonly frames: Node[] = [];

  constructor(parent: Node, items: readonly Item[], missing: string) {
    super(parent, { width: parent.width, height: parent.height });
    const cells = grid(this, { columns: 3, spaceX: 18, spaceY: 26 });
    items.forEach((item, index) => {
      // Items in state 1 are not offered, yet `index` still counts them and so fits the full list.
      // `frames` has holes in their places, which forEach skips.
      if (item.state === 1) return;
      const cell = new Node(cells, { width: 190, height: 262, touchable: true });
      const frame = picture(cell, {
        src: 'library/selected_bg.png',
        slice: '20,20,20,20',
        x: -9,
        y: -9,
        width: 208,
        height: 280,
      });
      frame.visible = false;
      this.frames[index] = frame;
      const card = new LotteryElement(cell, { width: 190, height: 262, touchable: false });
      card.setInfo(item);
      card.showProgress(false);
      cell.on('tap', () => this.choose(index));
    });
    cells.set({ x: (this.width - cells.width) / 2, y: (this.height - cells.height) / 2 });
    const confirm = () => {
      if (this.chosen < 0) addMsg(t(missing));
      else this.emit('.choose', this.chosen);
      // Every confirm drops the choice, so the next tap needs a new one before '.choose' is
      // emitted again.
      this.choose(-1);
    };
    button(this, { look: 'yellow', text: t('确定'), centerX: 0, y: 1130, onTap: confirm });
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
  /** As high as the design, in the middle of the screen. */
  protected readonly page;
  protected readonly board;
  private readonly plate;
  private choice: Choice | undefined;

  constructor(backdrop: string) {
    super({ width: app.StageWidth, height: app.StageHeight, closeType: CloseType.none });
    const size = { width: this.width, height: app.FormatHeight };
    this.frame.visible = false;
    picture(this.body, { src: AppConfig.BG_URL + backdrop, width: this.width, height: Math.max(1600, this.height), centerY: 0 });
    this.page = new Node(this.body, { ...size, centerY: 0 });
    this.board = new Node(this.page, { ...size, visible: false });
    const ribbon = picture(this.page, { src: 'library/title_festive.png', x: 120, y: 26, width: 480, height: 88 });
    const room = { x: 64, width: 352, height: 68, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    this.plate = label(ribbon, { ...room, look: 'yellow', size: 38 });
    button(this.page, { skin: 'active/btn_back.png', x: 22, y: 32, onTap: () => this.closePanel() });
    // Half the difference in height is where the page begins: with 1600 for the screen and 1280
    // for the page, y is 160 + 38 = 198.
    this.btnHelp.set({ x: this.width - 80, y: (this.height - size.height) / 2 + 38, visible: true });
  }

  /** `missing` names what to say when nothing was chosen. Emits '.choose' with the index of an item. */
  showChoice(title: string, items: readonly Item[], missing: string): void {
    this.choice?.destroy();
    this.board.visible = false;
    this.plate.text = title;
    this.choice = new Choice(this.page, items, missing);
    this.choice.on('.choose', (index: number) => this.emit('.choose', index));
  }

  protected showBoard(title: string): void {
    this.choice?.destroy();
    // Forgotten as well as destroyed, so that a later showChoice does not destroy it a second
    // time.
    this.choice = undefined;
    this.board.visible = true;
    this.plate.text = title;
  }
}
