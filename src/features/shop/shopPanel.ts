import { BaseScenePanel, NorTabNavigator, setComponentRed } from '../../common';
import { Button, column, Node, scroll, timers } from '../../engine';
import { t } from '../../tables';
import type { ShopInfo } from './model';
import { sections, shopTabs } from './sections';
import type { ShopGrid, Target } from './shopGrid';
import { type ShopEnum, shopName } from './shopTypes';

const none = -1;
/** Room at the end of a tab: the selected button of the hall's tabs rises above the others. */
const footRoom = 50;
/** A tab with at least this many sections gets buttons that jump to them. */
const sectionsForJumps = 40;

/** Jumps to a section of its tab. */
export class ShopButton extends Button {
  constructor(parent: Node, type: ShopEnum, target: Target) {
    super(parent, { look: 'blue-small', width: 100, text: shopName(type), onTap: () => target.emit('.go.to.shop', type) });
  }
}

/** One tab: those of its sections that the shop has something for. The sections raise their events on it. */
export class SalesTabContainer extends Node {
  private readonly panel = scroll(this, { width: this.width, height: this.height });
  private readonly stack = column(this.panel.content, { y: 24, space: 36 });
  private readonly jumps = column(this, { right: 0, y: 24, space: 6 });
  private readonly shown = new Map<ShopEnum, ShopGrid>();
  /** The section to scroll to; it may appear only with the next reply. */
  private scrollType = none;

  constructor(
    width: number,
    height: number,
    readonly types: readonly ShopEnum[],
  ) {
    super(null, { width, height });
  }

  setInfo(shop: ShopInfo, canRecharge: boolean): void {
    let place = 0;
    for (const type of this.types) {
      const { isOffered, sellsForMoney, make } = sections[type];
      let section = this.shown.get(type);
      if ((sellsForMoney && !canRecharge) || !(isOffered?.(shop) ?? true)) {
        section?.destroy();
        this.shown.delete(type);
        continue;
      }
      if (!section) {
        section = make(this);
        this.shown.set(type, section);
        this.stack.addChildAt(section, place);
      }
      section.setInfo(shop);
      place++;
    }
    this.setTime(shop);
    this.showJumps();
    this.panel.content.height = this.stack.y + this.stack.height + footRoom;
    if (this.scrollType !== none) this.scrollToSection(this.scrollType);
  }

  setAccount(shop: ShopInfo): void {
    for (const section of this.shown.values()) section.setAccount(shop);
  }

  onSelect(): void {
    for (const section of this.shown.values()) section.onSelect();
  }

  /** Holds the tab still while a banner in it follows the finger. */
  lockPanel(isLocked: boolean): void {
    this.panel.locked = isLocked;
  }

  setTime(shop: ShopInfo): void {
    for (const section of this.shown.values()) section.showTime(shop);
  }

  showTip(): void {
    for (const section of this.shown.values()) section.showTip();
  }

  /** Brings a section to the top, and again if what lies above it changes soon after. */
  scrollToSection(type: number): void {
    this.scrollType = type;
    const section = this.shown.get(type);
    if (!section) return;
    this.panel.offset = section.y;
    timers.once(1000, this, this.forget);
  }

  private showJumps(): void {
    this.jumps.clear();
    if (this.shown.size < sectionsForJumps) return;
    for (const type of this.types) if (this.shown.has(type)) new ShopButton(this.jumps, type, this);
  }

  private forget(): void {
    this.scrollType = none;
  }
}

/** The page of the shop. */
export class ShopPanel extends BaseScenePanel {
  readonly tabNavigator = new NorTabNavigator(this.container, {
    y: this.changeScenePos(140),
    width: this.width,
    buttonWidth: 160,
    space: 10,
  });
  readonly tabs: SalesTabContainer[];

  constructor(type: number) {
    super(type);
    const top = this.changeScenePos(200);
    this.tabNavigator.container.y = top - this.tabNavigator.y;
    this.tabs = shopTabs.map(({ label, types }) => {
      const tab = new SalesTabContainer(this.width, this.height - top - this.bH, types);
      this.tabNavigator.addTab(t(label), tab);
      return tab;
    });
  }

  setTips(tips: boolean[]): void {
    tips.forEach((isRed, i) => {
      const tab = this.tabNavigator.getBtn(i);
      if (tab) setComponentRed(tab, isRed, 0.8);
    });
  }
}
