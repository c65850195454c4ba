import { CellGrid, LineTitle, tray } from '../../../common';
import { button, label, markup, Node, type Point, picture, row, scroll } from '../../../engine';
import type { IndividuationList } from '../../../model';
import { ColorEnum, type ExpressionVo, Locale, t } from '../../../tables';
import { makeDraggable } from '../makeDraggable';
import { FaceElement, UnFaceElement, UseFaceShowElement } from './faceCells';

const slots = [0, 1, 2, 3, 4];
const listTop = 210;
const gridOptions = { cell: { width: 122, height: 95 }, columns: 4, x: 56, y: 110, spaceX: 40, spaceY: 70 };

export const ownedText = (owned: number, total: number) =>
  Locale.getHtmlString('已获得x', [ColorEnum.COLOR_GREEN_TEXT, owned, total]) ?? '';

/**
 * The emotes: five in use, all others below. Emits '.face.select', '.face.change', '.buy.face', and '.use.face' with the emote
 * that is to be replaced.
 */
export class FaceTree extends Node {
  private readonly frame = picture(this, {
    src: 'library/panelbg_b.png',
    slice: '20,20,25,20',
    x: 15,
    y: 12,
    width: 690,
    height: 180,
  });
  private readonly hbox = row(this.frame, { space: 12, centerX: 0, y: 62 });
  private readonly area = scroll(this, { y: listTop, width: this.width, height: this.height - listTop });
  private readonly countTxt = markup(this.area.content, { look: 'amount', y: 10, width: this.width, align: 'center' });
  private readonly faces = new CellGrid<ExpressionVo, FaceElement>(this.area.content, {
    ...gridOptions,
    make: (parent) => this.passOn(new FaceElement(parent), '.face.select', '.face.change'),
  });
  private readonly missing = new Node(this.area.content);
  private readonly unfaces = new CellGrid<ExpressionVo, UnFaceElement>(this.missing, {
    ...gridOptions,
    make: (parent) => this.passOn(new UnFaceElement(parent), '.buy.face'),
  });
  private readonly exchange = new Node(this, { y: listTop, width: this.width, height: 500, visible: false });
  private readonly changeIcon = new UseFaceShowElement(this.exchange, { x: (this.width - 122) / 2, y: 150 });
  readonly btnCancel = button(this.exchange, { look: 'blue', text: t('取消'), centerX: 0, y: 310 });
  private readonly slots: UseFaceShowElement[];

  constructor(width: number, height: number) {
    super(null, { width, height });
    this.slots = slots.map(() => this.passOn(new UseFaceShowElement(this.hbox), '.use.face'));
    tray(this, listTop - 8, height);
    new LineTitle(this.missing, { title: t('未获得'), width });
    label(this.exchange, { look: 'heading', text: t('选择要替换掉的表情'), y: 40, width, align: 'center' });
    makeDraggable(this.changeIcon, {
      onHold: (isHeld) => this.emit('.stop.move.scene', isHeld),
      onDrop: ({ x, y }: Point) => {
        const slot = this.slots.find((one) => one.hits(x, y));
        if (slot) this.emit('.use.face', slot.vo);
      },
    });
  }

  setInfo({ useFace, faceList, unFaceList, totalFace }: IndividuationList): void {
    this.slots.forEach((slot, i) => {
      slot.setInfo(useFace[i]);
    });
    this.countTxt.text = ownedText(faceList.length, totalFace);
    this.faces.show(faceList);
    this.unfaces.show(unFaceList);
    this.missing.visible = unFaceList.length > 0;
    this.missing.y = this.faces.y + this.faces.height + 50;
    this.missing.height = 110 + this.unfaces.height + 40;
  }

  /** Enters replace mode with an emote; without one, leaves it. */
  changeMode(face?: ExpressionVo): void {
    this.area.visible = !face;
    this.exchange.visible = !!face;
    this.changeIcon.setInfo(face);
  }

  selectFace(face?: ExpressionVo): void {
    for (const cell of this.faces.cells) cell.select = !!face && cell.vo === face;
  }

  private passOn<Cell extends Node>(cell: Cell, ...events: string[]): Cell {
    for (const event of events) cell.on(event, (face?: ExpressionVo) => this.emit(event, face));
    return cell;
  }
}
