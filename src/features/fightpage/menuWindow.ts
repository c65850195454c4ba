import { FCollection, paper, setComponentRed, TitleBasePanel, TreasurePanel } from '../../common';
import { button, grid, label, Node, picture } from '../../engine';
import { app } from '../../framework';
import { userInfo } from '../../model';
import { t } from '../../tables';

/** Opens one of the hall's functions; grey while the player's level is too low. */
class MenuFunButton extends Node {
  constructor(
    parent: Node,
    readonly funId: number,
    onTap: () => void,
  ) {
    super(parent, { width: 134, height: 112 });
    const face = button(this, {
      skin: 'library/menu_fun_btn.png',
      slice: '15,15,15,15',
      width: 134,
      height: 112,
      grey: !FCollection.isFunOpen(funId),
      onTap,
    });
    picture(face, { src: `scene/fun_icon_${funId}.png`, width: 134, height: 54, y: 10, fit: 'inside' });
    const line = { look: 'amount', align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(face, { ...line, text: t(`fun_name_${funId}`), x: 6, y: 64, width: 122, height: 36 });
    this.showTip();
  }

  showTip(): void {
    setComponentRed(this, FCollection.hasTip(this.funId));
  }
}

/** What else there is in the hall. A tap on an entry emits '.select.menu.funciton' with its id. */
export class NewMenuFun extends TitleBasePanel {
  private readonly ground = paper(this, { y: 50, across: 24, down: 96 });
  private readonly rows = grid(this.ground, { columns: 4, spaceX: 14, spaceY: 18, centerX: 0, y: 24 });

  constructor() {
    super({ title: t('菜单') });
  }

  open(): void {
    this.refresh();
    app.toppopUpManager.addPopUp(this);
  }

  refresh(): void {
    this.rows.clear();
    for (const id of FCollection.getMenuList()) new MenuFunButton(this.rows, id, () => this.emit('.select.menu.funciton', id));
    this.height = this.rows.height + 144;
  }

  showTips(): void {
    for (const entry of this.rows.children as MenuFunButton[]) entry.showTip();
  }

  /** Done for good, as an answered survey is. */
  removeFun(id: number): void {
    FCollection.MENU_FUNCTION_ARRAY = FCollection.MENU_FUNCTION_ARRAY.filter((entry) => entry !== id);
    this.refresh();
  }
}

/** What the chest of battles together holds. */
export class OpenCoordinationPanel extends TreasurePanel {
  constructor(open: () => void) {
    super(userInfo.coordinationaid, { confirm: open, label: t('开启') });
  }
}
