import { type Bar, type Button, bar, type Label, label, Node, type NodeOptions, type Tabs, tabs } from '../../engine';
import { ColorEnum } from '../../tables';

export interface TabOptions extends NodeOptions {
  /** Where the tab bar lies. */
  tabY?: number;
  buttonWidth?: number;
  buttonHeight?: number;
  size?: number;
  /** The room between the tabs; by default it depends on their number. */
  space?: number;
}

/**
 * Tabs over a container that shows the page of the chosen tab. Emits '.select' with the page, and '.cancel' with index and label
 * of a disabled tab; the pages hear '.select' and '.unselect'.
 */
export class NorTabNavigator extends Node {
  /** Drawn below the tabs, so that whatever hangs from a tab covers the page. */
  readonly container = new Node(this);
  readonly tab: Tabs;
  private readonly pages: { label: string; page: Node; isDisabled?: boolean }[] = [];
  private last = -1;
  private readonly space: number;

  constructor(parent?: Node | null, options: TabOptions = {}) {
    super(parent, options);
    const { tabY = 0, buttonWidth: width = 183, buttonHeight: height = 47, size: textSize = 25, space = 0 } = options;
    this.space = space;
    this.tab = tabs(this, { centerX: 0, y: tabY, index: -1, button: { width, height, textSize } });
    this.tab.on('change', this.changed, this);
    this.onDestroy(() => {
      for (const { page } of this.pages) page.destroy();
    });
  }

  protected override resized(): void {
    this.container?.resize(this.width, this.height);
  }

  addTab(label: string, page: Node): void {
    this.addTabAt(this.pages.length, label, page);
  }

  addTabAt(index: number, label: string, page: Node): void {
    if (!label || this.indexOf(label) >= 0) return;
    this.pages.splice(index, 0, { label, page });
    this.rebuild();
  }

  changeTab(index: number, label: string): void {
    const entry = this.pages[index];
    if (!label || !entry || this.indexOf(label) >= 0) return;
    entry.label = label;
    this.getBtn(index)!.text = label;
  }

  removeTab(label: string): boolean {
    const index = this.indexOf(label);
    if (index < 0) return false;
    this.pages.splice(index, 1)[0].page.remove();
    this.rebuild();
    return true;
  }

  disableTab(index: number, isDisabled = true): void {
    this.pages[index].isDisabled = isDisabled;
    this.getBtn(index)!.grey = isDisabled;
  }

  get selectIndex(): number {
    return this.tab.index;
  }
  set selectIndex(index: number) {
    this.tab.index = index;
  }

  /** Selects a tab when the window opens: its page hears '.select' even if it is the chosen one already. */
  open(index: number): void {
    if (index === this.selectIndex) this.getTabContainerByIndex(index)?.emit('.select');
    else this.selectIndex = index;
  }

  selectLabel(label: string): boolean {
    const index = this.indexOf(label);
    if (index >= 0) this.selectIndex = index;
    return index >= 0;
  }

  selectContainer(page: Node): boolean {
    const entry = this.pages.find((one) => one.page === page);
    return !!entry && this.selectLabel(entry.label);
  }

  getTabContainerByIndex(index: number): Node | undefined {
    return this.pages[index]?.page;
  }

  getBtn(index: number): Button | undefined {
    return this.tab.buttons[index] as Button | undefined;
  }

  get btnNum(): number {
    return this.pages.length;
  }

  private indexOf(label: string): number {
    return this.pages.findIndex((one) => one.label === label);
  }

  /** The chosen page stays chosen, wherever its tab has moved; if it is gone, the first page is shown. */
  private rebuild(): void {
    const { pages, tab } = this;
    const shown = pages.findIndex(({ page }) => page.parent === this.container);
    tab.space = this.space || (pages.length > 2 ? 35 : 120);
    tab.names = pages.map(({ label }) => label);
    pages.forEach(({ isDisabled }, i) => {
      if (isDisabled) this.disableTab(i);
    });
    if (!pages.length) return;
    const index = Math.max(shown, 0);
    this.last = -1;
    if (tab.index === index) {
      if (shown < 0) this.changed(index);
      else this.last = index;
    } else tab.index = index;
  }

  private changed(index: number): void {
    if (index === this.last) return;
    const entry = this.pages[index];
    if (entry.isDisabled && this.last >= 0) {
      this.tab.index = this.last;
      this.emit('.cancel', index, entry.label);
      return;
    }
    this.last = index;
    this.container.removeChildren();
    this.container.add(entry.page);
    for (const { page } of this.pages) page.emit(page === entry.page ? '.select' : '.unselect');
    this.emit('.select', entry.page);
  }
}

export const norTabs = (parent?: Node | null, options?: TabOptions): NorTabNavigator => new NorTabNavigator(parent, options);

const usualBar = 'scene/prograss_normal.png';
const fullBar = 'scene/prograss_normal_g.png';
/** The picture of a bar's filling lies beside that of its track. */
const fillOf = (skin: string) => skin.replace('.png', '$bar.png');

/** A bar with a text on it; the usual one turns green when it is full. */
export class NProgressBar extends Node {
  readonly barTxt: Label;
  private readonly bar: Bar;
  private readonly skin: string;

  constructor(
    parent?: Node | null,
    { skin = usualBar, slice, ...options }: NodeOptions & { skin?: string; slice?: string } = {},
  ) {
    super(parent, options);
    const { width, height } = options;
    this.skin = skin;
    this.bar = bar(this, { skin, fill: fillOf(skin), slice: skin === usualBar ? '0,20,0,20' : slice, width, height });
    this.barTxt = label(this, { look: 'caption', stroke: ColorEnum.COLOR_YELLOW_STROKE, align: 'center', valign: 'middle' });
    this.bar.on('resize', this.follow, this);
    this.follow();
  }

  protected override resized(): void {
    this.bar?.resize(this.width, this.height);
  }

  private follow(): void {
    const { width, height } = this.bar;
    this.resize(width, height);
    this.barTxt.resize(width, height);
    this.barTxt.size = Math.floor(0.7 * height) || 18;
  }

  get value(): number {
    return this.bar.value;
  }
  set value(value: number) {
    this.bar.value = value;
    if (this.skin !== usualBar) return;
    const isFull = this.bar.value === 1;
    this.bar.skin = fillOf(isFull ? fullBar : usualBar);
    this.barTxt.stroke = isFull ? ColorEnum.COLOR_GREEN_STROKE : ColorEnum.COLOR_YELLOW_STROKE;
  }

  set text(value: string | number) {
    this.barTxt.text = value;
  }
  set textSize(size: number) {
    this.barTxt.size = size;
  }
}

export const progressBar = (parent?: Node | null, options?: NodeOptions & { skin?: string; slice?: string }): NProgressBar =>
  new NProgressBar(parent, options);
