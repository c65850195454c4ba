import { type Button, button, clock, label, Node, type NodeOptions, type Tabs, tabs, timers } from '../../../../engine';
import { DrawDayState } from '../../../../protocol';
import { t } from '../../../../tables';

/** The day on which a draw takes place. */
export interface DrawDay {
  /** A `DrawDayState`. */
  open: number;
  opentime: number;
}

const widestTab = 104;
const tabLook = { skin: 'library/tab_blue.png', slice: '16,25,16,25', height: 47, textLook: 'tab', textSize: 24 } as const;

/**
 * One tab for each day of a draw; a note below a tab marks the next draw. Emits 'change', and 'due' every second while the result
 * of a past draw is missing.
 */
export class DayTabs extends Node {
  private readonly tabs: Tabs;
  private readonly soon = label(this, { look: 'emphasis', size: 18, text: t('即将开奖'), y: 52, visible: false });
  private readonly space: number | undefined;
  private tabWidth = widestTab;
  private namesKey = '';
  private days: readonly DrawDay[] = [];
  /** Whether the next reply is the first since the opening: that one selects the day of the next draw. */
  private isFirstReply = true;

  /** `space` is the gap between the tabs. By default it is wide for one or two tabs. */
  constructor(parent: Node, { space, ...options }: NodeOptions & { width: number; space?: number }) {
    super(parent, { height: 76, ...options });
    this.space = space;
    this.tabs = tabs(this, { centerX: 0, index: -1, make: (text) => button(null, { ...tabLook, text, width: this.tabWidth }) });
    this.tabs.on('change', () => this.emit('change', this.index));
    timers.loop(1000, this, this.checkTime);
  }

  get index(): number {
    return this.tabs.index;
  }

  /** Lets the next reply select the day. */
  reset(): void {
    this.isFirstReply = true;
  }

  /** Days after the open one cannot be looked at. */
  lockAfter(openday: number): void {
    for (const [index, tab] of this.tabs.buttons.entries()) (tab as Button).disabled = openday >= 0 && index > openday;
  }

  setDays(days: readonly DrawDay[], openday: number, marksNextDraw = true): void {
    const shown = this.days[this.index]?.opentime;
    this.days = days;
    this.setNames(days.map(({ opentime }) => t('x日', [new Date(opentime).getDate()])));
    const next = this.tabs.buttons[openday];
    this.soon.visible = marksNextDraw && !!next;
    if (next) this.soon.x = this.tabs.x + next.x + (next.width - this.soon.width) / 2;
    if (this.isFirstReply) {
      this.isFirstReply = false;
      this.tabs.index = openday < 0 ? days.length - 1 : openday;
    } else if (days[this.index]?.opentime !== shown) {
      // A draw has shifted the list of days: the tab of the same day stays selected.
      const index = days.findIndex(({ opentime }) => opentime === shown);
      if (index >= 0) this.tabs.index = index;
    }
  }

  private checkTime(): void {
    if (this.days.some(({ open, opentime }) => open !== DrawDayState.drawn && opentime <= clock.date())) this.emit('due');
  }

  /** Many days share the width. */
  private setNames(names: string[]): void {
    if (names.join() === this.namesKey) return;
    this.namesKey = names.join();
    const space = this.space ?? (names.length > 2 ? 15 : 120);
    this.tabWidth = Math.min(widestTab, Math.floor((this.width + space) / names.length - space));
    this.tabs.space = space;
    this.tabs.names = names;
  }
}
