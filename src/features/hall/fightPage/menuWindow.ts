import { paper, setComponentRed, TitleBasePanel, TreasurePanel } from '../../../common';
import { button, grid, label, Node, picture } from '../../../engine';
import { app } from '../../../framework';
import { userInfo } from '../../../model';
import { t } from '../../../tables';
import { FCollection } from '../functions';

/** Opens one of the hall's functions; grey while the player's level is too low. */
class MenuFunButton extends Node {
  constructor(
    parent: Node,
    readonly funId: number,
    onTap: () => void,
  ) {
    super(parent, { width: 142, height: 124 });
    const face = button(this, {
      skin: 'library/menu_fun_btn.png',
      slice: '15,15,15,15',
      width: 142,
      height: 124,
      grey: !FCollection.isFunOpen(funId),
      onTap,
    });
    picture(face, { src: `scene/fun_icon_${funId}.png`, centerX: 0, y: 10 });
    const line = { look: 'amount', align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(face, { ...line, text: t(`fun_name_${funId}`), x: 7, y: 78, width: 128, height: 34 });
    this.showTip();
  }

  showTip(): void {
    setComponentRed(this, FCollection.hasTip(this.funId), 1, { x: 8, y: 6 });
  }
}

/** The hall's menu. A tap on an entry emits '.select.menu.funciton' with its id. */
export class NewMenuFun extends TitleBasePanel {
  private readonly ground = paper(this, { y: 30, insetX: 24, insetY: 52 });
  private readonly rows = grid(this.ground, { columns: 4, spaceX: 10, spaceY: 16, centerX: 0, y: 24 });

  constructor() {
    super({ title: t('菜单') });
  }

  open(): void {
    this.refresh();
    app.toppopUpManager.addPopUp(this);
  }

  override removeForParent(): void {
    app.toppopUpManager.removePopUp(this, false);
  }

  refresh(): void {
    this.rows.clear();
    for (const id of FCollection.getMenuList()) new MenuFunButton(this.rows, id, () => this.emit('.select.menu.funciton', id));
    this.height = this.rows.height + 100;
  }

  showTips(): void {
    for (const entry of this.rows.children as MenuFunButton[]) entry.showTip();
  }

  /** Takes an entry out until the next start, such as an answered survey. */
  removeFun(id: number): void {
    FCollection.MENU_FUNCTION_ARRAY = FCollection.MENU_FUNCTION_ARRAY.filter((entry) => entry !== id);
    this.refresh();
  }
}

/** The contents of the co-op chest, with the button that opens it. */
export class OpenCoordinationPanel extends TreasurePanel {
  constructor(open: () => void) {
    super(userInfo.coordinationaid, { confirm: open, label: t('开启') });
  }
}
