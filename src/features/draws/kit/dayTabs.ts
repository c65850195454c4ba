import { type Button, label, Node, type NodeOptions, type Tabs, tabs } from '../../../engine';
import { t } from '../../../tables';

/** The day on which a draw takes place. */
export interface DrawDay {
  open: number;
  opentime: number;
}

/** One tab for each day of a draw; the words under one of them say that its draw is next. Emits 'change'. */
export class DayTabs extends Node {
  private readonly tabs: Tabs;
  private readonly soon = label(this, { look: 'emphasis', size: 18, text: t('即将开奖'), align: 'center', visible: false });
  private names = '';
  /** Until the first answer of an opening has come: that one leads to the day of the next draw. */
  private isFresh = true;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { height: 76, ...options });
    this.tabs = tabs(this, { centerX: 0, index: -1, button: { width: 104, height: 47, textSize: 24 } });
    this.tabs.on('change', () => this.emit('change', this.index));
  }

  get index(): number {
    return this.tabs.index;
  }

  /** The next answer chooses the day anew. */
  begin(): void {
    this.isFresh = true;
  }

  /** Days after the open one cannot be looked at. */
  lockAfter(openday: number): void {
    for (const [index, tab] of this.tabs.buttons.entries()) (tab as Button).disabled = openday >= 0 && index > openday;
  }

  setDays(days: readonly DrawDay[], openday: number): void {
    const names = days.map(({ opentime }) => t('x日', [new Date(opentime).getDate()]));
    if (names.join() !== this.names) {
      this.names = names.join();
      this.tabs.space = names.length > 2 ? 15 : 120;
      this.tabs.names = names;
    }
    const next = this.tabs.buttons[openday];
    this.soon.visible = !!next && days[openday].open === 0;
    if (next) this.soon.set({ x: this.tabs.x + next.x, y: 52, width: next.width });
    if (!this.isFresh) return;
    this.isFresh = false;
    this.tabs.index = openday < 0 ? days.length - 1 : openday;
  }
}
