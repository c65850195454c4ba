/*
 * Builds a page with four tabs, each a scrolling column of titled groups of cells. setInfo fills
 * only the container of the selected tab, so it has to be called again whenever another tab is
 * chosen. Blocks are kept and refilled on later calls. A picked cell travels from its grid through
 * the choose callback up to the page, which emits it as '.click'.
 */
import { CellGrid, LineTitle, norTabs, tray } from '../../../common';
import { button, column, label, Node, picture, type Row, scroll } from '../../../engine';
import { app } from '../../../framework';
import { diceList, type STreasureBook, TreasureBookVo } from '../../../model';
import { AppConfig, ColorEnum, t } from '../../../tables';
import { MonsterIconElement, NameDiceIcon, NameIconElement } from './cells';

const { Type_Dice, Type_Monster, Type_Model, Type_Other } = TreasureBookVo;
/**
 * The position of a name here is passed on as the type of its tab, so the order has to match the
 * Type values of TreasureBookVo.
 */
const tabs = ['骰子', '怪物', '模式', '其他'];
const width = 654;
const titleHeight = 54;

/**
 * Each class brings a static size besides its show method, and the grid is laid out from that
 * size.
 */
const cells: Record<number, typeof NameDiceIcon | typeof MonsterIconElement | typeof NameIconElement> = {
  [Type_Dice]: NameDiceIcon,
  [Type_Monster]: MonsterIconElement,
  [Type_Model]: NameIconElement,
  [Type_Other]: NameIconElement,
};

/** A group of entries below its title. */
class TitleVListBoxElement extends Node {
  private readonly title = new LineTitle(this, { width });
  private readonly grid;

  constructor(parent: Node, type: number, choose: (entry: STreasureBook) => void) {
    super(parent, { width });
    const Cell = cells[type];
    // Columns follow from the cell's width: for a NameIconElement of 156, 654 / 156 gives 4, and 4
    // cells with 3 gaps of 10 fill the 654 exactly.
    this.grid = new CellGrid<STreasureBook, Row<STreasureBook>>(this, {
      cell: Cell.size,
      columns: Math.floor(width / Cell.size.width),
      spaceX: 10,
      spaceY: 12,
      make: (grid) => new Cell(grid, Cell.size),
    });
    this.grid.on('pick', choose);
  }

  setInfo(title: string, entries: STreasureBook[]): void {
    this.title.title = title;
    this.title.visible = !!title;
    // A group without a title moves its grid up into the place of the title.
    this.grid.y = title ? titleHeight : 0;
    this.grid.show(entries);
    // Set after show, when the grid has its new rows; the column stacks the next group by this
    // height.
    this.height = this.grid.y + this.grid.height;
  }
}

/** One type of entries, group by group. */
class CommonContainer extends Node {
  /**
   * Field initialisers run after super has received the size, so width and height can be read
   * here.
   */
  private readonly area = scroll(this, { width: this.width, height: this.height });
  private readonly list = column(this.area.content, { x: (this.width - width) / 2, y: 14, space: 20 });

  constructor(
    private readonly type: number,
    size: { width: number; height: number },
    private readonly choose: (entry: STreasureBook) => void,
  ) {
    super(null, size);
    tray(this, -8, this.height + 40);
  }

  setInfo(book: TreasureBookVo): void {
    const { type } = this;
    const groups = book.getSubTypes(type);
    groups.forEach((group, i) => {
      const entries = book.getSubTypeList(type, group);
      const name = book.getTypeName(type, group);
      // An entry counts as owned when diceList finds a die by its id. Only the title of the dice
      // tab uses the number.
      const owned = entries.filter(({ knowledgeVo }) => diceList.getDiceById(knowledgeVo.diceid)).length;
      // The block at the same position is used again. A new one becomes a child of the list, which
      // is how the blocks getter finds it next time.
      const block = this.blocks[i] ?? new TitleVListBoxElement(this.list, type, this.choose);
      block.setInfo(type === Type_Dice ? t('拥有XX', [name, owned, entries.length]) : name, entries);
    });
    // Covers the gap of 14 above the list and leaves 30 below it: a list 600 high gives 644.
    this.area.content.height = this.list.y + this.list.height + 30;
  }

  private get blocks(): TitleVListBoxElement[] {
    return this.list.children as TitleVListBoxElement[];
  }
}

/** The codex: everything there is to know, on a page above the hall. Emits '.click' with an entry and '.remove'. */
export class TreasureBookPanel extends Node {
  readonly tabNavigator;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: `${AppConfig.BG_URL}nbg.jpg`, centerX: 0, centerY: 0 });
    const top = app.fitdown + 24;
    const banner = picture(this, { src: 'shop/red_title.png', centerX: 0, y: top, width: 540, slice: '0,80,0,80' });
    const name = label(banner, { look: 'heading', text: t('宝典'), stroke: ColorEnum.COLOR_RED_STROKE, centerX: 0, y: 12 });
    name.restyle({ align: 'center' });
    button(this, { skin: 'diceres/btnback.png', x: 16, y: top, onTap: () => this.emit('.remove') });
    this.tabNavigator = norTabs(this, {
      y: top + 92,
      width: this.width,
      buttonWidth: 146,
      buttonHeight: 56,
      size: 22,
      space: 20,
    });
    this.tabNavigator.container.y = 76;
    // What is left below the tabs. The 92 and 76 repeat the offsets given to the tabs and their
    // container, so they have to change together.
    const size = { width: this.width, height: this.height - top - 92 - 76 };
    tabs.forEach((tab, type) => {
      const container = new CommonContainer(type, size, (entry) => this.emit('.click', entry));
      this.tabNavigator.addTab(t(tab), container);
    });
  }

  setInfo(book: TreasureBookVo): void {
    const { tabNavigator } = this;
    (tabNavigator.getTabContainerByIndex(tabNavigator.selectIndex) as CommonContainer).setInfo(book);
  }
}
