import { type Button, button, grid, type Label, type Layout, label, list, Node, type NodeOptions, type Row } from '../../engine';
import { factories } from '../../framework';
import { DataBase, parseRewards, t } from '../../tables';
import { CloseType, paper, StageClosePanel } from '../windows/windows';
import { entityOf, type Item, PackageGrid } from './itemCells';

const columns = 4;
const paperTop = 110;
/** Between the items and the lower edge of the paper. */
const margin = 25;
/** Below the items, for a button. */
const buttonRoom = 165;

/** An item with its name below. */
export class GiftElement extends Node implements Row<Item> {
  readonly item = new PackageGrid(this, { width: 118, height: 118 });
  private readonly nameTxt = label(this, {
    look: 'paper',
    y: 122,
    width: 118,
    height: 44,
    leading: -4,
    align: 'center',
    overflow: 'shrink',
  });

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { width: 118, height: 160, ...options });
  }

  setInfo(item: Item): void {
    this.item.setInfo(item, { countsChests: false });
    this.nameTxt.text = entityOf(item).article?.name ?? '';
  }

  show(item: Item): void {
    this.setInfo(item);
  }

  set showTip(value: boolean) {
    this.item.showTip = value;
  }
}

type MakeCell = (parent: Node, item: Item) => unknown;

const giftCell =
  (showTip: boolean): MakeCell =>
  (parent, item) => {
    const cell = new GiftElement(parent);
    cell.setInfo(item);
    cell.showTip = showTip;
  };

interface ItemsOptions {
  title: string;
  text?: string;
  items: Item[];
  cell?: MakeCell;
  /** Between the cells of a row. */
  space?: number;
}

/** Items in rows of four below a line of text; a tap explains them. */
export class GiftItemsPanel extends StageClosePanel {
  protected readonly text: Label;
  protected readonly cells: Layout;

  constructor({ title, text = '', items, cell = giftCell(true), space = 20 }: ItemsOptions, room = 65) {
    super({ title, closeType: CloseType.button });
    paper(this, { y: paperTop, insetX: 30, insetY: paperTop + room - margin });
    const line = { y: paperTop + 15, width: this.width - 80, centerX: 0 };
    this.text = label(this.body, { ...line, look: 'paper', size: 26, align: 'center', text, wrap: true });
    const top = text ? this.text.y + Math.max(40, this.text.textHeight) + 20 : paperTop + 35;
    this.cells = grid(this.body, { y: top, columns, spaceX: space, spaceY: 10 });
    for (const item of items) cell(this.cells, item);
    this.cells.x = (this.width - this.cells.width) / 2;
    this.height = top + this.cells.height + room;
  }
}

/** The same panel, for features that bring their own cells. */
export const CommonItemsPanel = GiftItemsPanel;

/** The same with an OK button. */
export class ConfirmItemsPanel extends GiftItemsPanel {
  readonly btnConfirm: Button;

  constructor(options: ItemsOptions, confirm?: () => void) {
    super({ cell: giftCell(false), ...options }, buttonRoom);
    const onTap = () => {
      confirm?.();
      this.closePanel();
    };
    this.btnConfirm = button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 45, onTap });
  }

  set contentText(text: string) {
    this.text.text = text;
  }
}

/** What a gift pack holds. */
export class GiftPanel extends ConfirmItemsPanel {
  constructor(itemId: number, confirm?: () => void) {
    const article = DataBase.getElementById('article', itemId);
    const items = article?.ids ? parseRewards(article.ids) : [];
    super({ title: article?.name ?? '', text: t('开启后可获得以下奖励：'), items }, confirm);
  }
}

/** To be called after something new was shown: the hall may have an offer of dice that goes with it. */
export const checkNewDice = (): void => factories.get('HallFactory').dispatchAction('.check.get.new.dice');

/** What the player has just received. New dice may lead on to an offer once it is closed. */
export class GiftBagElement extends ConfirmItemsPanel {
  constructor(items: Item[], title = t('获得奖励'), confirm?: () => void) {
    super({ title, text: t('恭喜获得以下奖励：'), items }, () => {
      confirm?.();
      checkNewDice();
    });
  }
}

const rowHeight = 170;
const longestList = 12;

/** Any number of items: more than three rows scroll. */
export class GiftItemsListPanel extends StageClosePanel {
  constructor({ title, text, items }: ItemsOptions, confirm?: () => void) {
    super({ title, closeType: CloseType.button });
    paper(this, { y: paperTop, insetX: 30, insetY: paperTop + buttonRoom - margin });
    if (text) {
      label(this.body, { look: 'paper', size: 26, text, y: paperTop + 15, height: 40, centerX: 0, valign: 'middle' });
    }
    const across = Math.min(items.length, columns);
    const y = paperTop + (text ? 75 : 35);
    const height = items.length > longestList ? 590 : Math.ceil(items.length / columns) * rowHeight;
    const width = Math.max(0, across * 118 + (across - 1) * 20);
    const row = (parent: Node) => new GiftElement(parent);
    list(this.body, { centerX: 0, y, width, height, row, items, columns, space: 10, spaceX: 20 });
    this.height = y + height + buttonRoom;
    const onTap = () => {
      confirm?.();
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 45, onTap });
  }
}
