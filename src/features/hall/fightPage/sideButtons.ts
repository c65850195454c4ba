import { setComponentRed } from '../../../common';
import { Button, label, movie, Node, picture } from '../../../engine';
import { app } from '../../../framework';
import { SideFunction } from '../../../model';
import { AppConfig, ColorEnum, DataBase, t } from '../../../tables';

const size = 68;
/** The room for a button and its name. */
const cell = { width: 100, height: 100 };
/** Buttons in a column; further ones begin another column. */
const perColumn = 5;

/** A round picture with its name below. */
class BtnElement extends Button {
  private readonly gift = picture(this, { x: 9, y: 9, width: size - 18, height: size - 18, fit: 'grow' });
  private readonly title = label(this, {
    look: 'small',
    size: 19,
    strokeWidth: 4,
    centerX: 0,
    y: size - 2,
    width: cell.width - 6,
    height: 26,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
    touchable: true,
  });

  constructor(private readonly id: number) {
    super(null, { width: size, height: size });
    this.showGift();
    if (id !== SideFunction.rechargeGifts) return;
    const atlas = `${AppConfig.RES_URL}effect/icon_effect.atlas`;
    movie(this, { atlas, interval: 150, x: size / 2, y: size / 2, anchorX: 0.5, anchorY: 0.5, touchable: false });
  }

  /** The next gift behind the button, if there is one, takes the place of its own picture and name. */
  showGift(gift?: { id: number; hint: string }): void {
    this.skin = `hall/icon_${gift ? 'gift' : this.id}.png`;
    this.gift.src = (gift && DataBase.getElementById('article', gift.id)?.iconUrl) ?? '';
    this.title.text = gift?.hint ?? t(`fun_name_${this.id}`);
    this.title.color = gift ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
  }

  set hint(text: string) {
    this.title.text = text;
  }

  set newTip(isNew: boolean) {
    setComponentRed(this, isNew, 0.8, { x: 9, y: 9 });
  }
}

/** The buttons at both sides of the castle. A tap emits '.click' with the function's id. */
export class HallMenuPanel extends Node {
  private readonly btnDic = new Map<number, BtnElement>();

  /** Shows these buttons, alternately on the left and on the right. */
  setValue(ids: number[]): void {
    for (const button of this.btnDic.values()) button.remove();
    ids.forEach((id, i) => {
      const place = i >> 1;
      const inset = 2 + (Math.floor(place / perColumn) + 0.5) * cell.width;
      const x = (i % 2 ? app.StageWidth - inset : inset) - size / 2;
      this.add(this.getBtn(id)).set({ x, y: (place % perColumn) * cell.height });
    });
  }

  getBtn(id: number): BtnElement {
    const known = this.btnDic.get(id);
    if (known) return known;
    const button = new BtnElement(id);
    button.on('tap', () => this.emit('.click', id));
    this.btnDic.set(id, button);
    return button;
  }
}
