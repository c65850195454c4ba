import { addMsg, type Item, LotteryElement, MusicPlayer } from '../../../../common';
import { EventScreen } from '../../../../common/eventWindow';
import { button, ease, grid, Node, picture, scroll, tween } from '../../../../engine';
import { faceDown } from '../../../../protocol';
import { t } from '../../../../tables';

/** Milliseconds until a turning card stands on its edge. */
const halfTurnTime = 160;
const gap = 14;

/** A card on its back until it is turned. */
class CardElement extends Node {
  private readonly turning = new Node(this);
  private readonly face;
  private readonly back;
  private isFaceDown: boolean | undefined;

  constructor(parent: Node, { back, ...size }: { back: string; width: number; height: number }) {
    super(parent, { ...size, touchable: true });
    this.turning.resize(size.width, size.height);
    this.turning.origin.set(size.width / 2, size.height / 2);
    this.face = new LotteryElement(this.turning, { ...size, touchable: false });
    this.back = picture(this.turning, { src: back, ...size });
  }

  setInfo(item: Item): void {
    const wasFaceDown = this.isFaceDown;
    this.isFaceDown = item.state === faceDown;
    if (!this.isFaceDown) this.face.setInfo(item);
    this.face.showProgress(false);
    if (wasFaceDown && !this.isFaceDown) {
      MusicPlayer.playSound('change_format');
      tween(this.turning)
        .to({ scaleX: 0, scaleY: 1.15 }, halfTurnTime, ease.quadIn)
        .call(() => this.show())
        .to({ scaleX: 1, scaleY: 1 }, 2 * halfTurnTime, ease.backOut);
    } else this.show();
  }

  private show(): void {
    this.back.visible = this.isFaceDown === true;
    this.face.visible = !this.isFaceDown;
  }
}

interface CardsOptions {
  y: number;
  /** The area that all cards together fill. */
  width: number;
  height: number;
  back: string;
  /** By default three, or four where there are more than nine cards. */
  columns?: number;
}

/** The cards of a board. Emits '.click' with the index of one. */
export class Cards extends Node {
  private readonly back: string;
  private readonly columns: number | undefined;
  private shown: CardElement[] = [];

  constructor(parent: Node, { back, columns, ...place }: CardsOptions) {
    super(parent, { ...place, centerX: 0 });
    this.back = back;
    this.columns = columns;
  }

  setInfo(items: readonly Item[]): void {
    if (items.length !== this.shown.length) this.deal(items.length);
    for (const [index, card] of this.shown.entries()) card.setInfo(items[index]);
  }

  private deal(count: number): void {
    const columns = this.columns ?? (count > 9 ? 4 : 3);
    const rows = Math.max(3, Math.ceil(count / columns));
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

interface ChoiceOptions {
  /** Text key of the message when nothing was chosen. */
  noChoiceText: string;
  /** By default every item is offered. */
  isOffered?: (item: Item) => boolean;
}

const choiceSize = { width: 190, height: 262 };
const frameWidth = 9;

/** The possible targets: one of the items is chosen and confirmed. Emits '.choose' with its index. */
class Choice extends Node {
  chosen: number | undefined;
  private readonly frames: Node[] = [];

  constructor(parent: Node, items: readonly Item[], { noChoiceText, isOffered }: ChoiceOptions) {
    super(parent, { width: parent.width, height: parent.height });
    const area = scroll(this, { y: 196, width: this.width, height: 910 });
    const cells = grid(area.content, { columns: 3, spaceX: 18, spaceY: 26 });
    items.forEach((item, index) => {
      if (!isOffered || isOffered(item)) this.addCell(cells, item, index);
    });
    cells.set({ x: (this.width - cells.width) / 2, y: Math.max(frameWidth, (area.height - cells.height) / 2) });
    const confirm = () => {
      if (this.chosen === undefined) addMsg(t(noChoiceText));
      else this.emit('.choose', this.chosen);
      this.chosen = undefined;
    };
    button(this, { look: 'yellow', text: t('确定'), centerX: 0, y: 1130, onTap: confirm });
  }

  private addCell(parent: Node, item: Item, index: number): void {
    const cell = new Node(parent, { name: 'choice', ...choiceSize, touchable: true });
    const around = { x: -frameWidth, y: -frameWidth, width: cell.width + 2 * frameWidth, height: cell.height + 2 * frameWidth };
    const frame = picture(cell, { src: 'library/selected_bg.png', slice: '20,20,20,20', ...around, visible: false });
    this.frames.push(frame);
    const card = new LotteryElement(cell, { ...choiceSize, touchable: false });
    card.setInfo(item);
    card.showProgress(false);
    cell.on('tap', () => {
      this.chosen = index;
      for (const one of this.frames) one.visible = one === frame;
    });
  }
}

/** A full screen: first a target is chosen, then cards are turned until it is found. */
export class CardScreen extends EventScreen {
  protected readonly board = new Node(this.page, { width: this.page.width, height: this.page.height, visible: false });
  private choice: Choice | undefined;
  private offerKey = '';

  /** Emits '.choose' with the index of an item. The same offer, which every new connection brings again, keeps the choice. */
  showChoice(title: string, items: readonly Item[], options: ChoiceOptions): void {
    const offerKey = JSON.stringify([title, items.map(({ id, num, state }) => [id, num, state])]);
    if (this.choice?.chosen !== undefined && offerKey === this.offerKey) return;
    this.offerKey = offerKey;
    this.hideAll();
    this.heading = title;
    this.choice = new Choice(this.page, items, options);
    this.choice.on('.choose', (index: number) => this.emit('.choose', index));
  }

  hideAll(): void {
    this.choice?.destroy();
    this.choice = undefined;
    this.board.visible = false;
  }

  protected showBoard(title: string): void {
    this.hideAll();
    this.board.visible = true;
    this.heading = title;
  }
}
