/*
 * Builds one button per name and keeps exactly the one at the chosen index marked as selected. A
 * tap goes through the `index` setter, which marks the buttons and then emits 'change', so
 * listeners already see the new state. Setting `names` rebuilds the buttons but keeps the index
 * and emits nothing.
 */
import type { Node, NodeOptions } from '../node';
import { type ButtonOptions, button } from './button';
import { Layout } from './layout';

type Tab = Node & { selected?: boolean };

export interface TabsOptions extends NodeOptions {
  names?: string[];
  /** Makes the button of a name; it may have a property `selected`. */
  make?: (name: string, index: number) => Tab;
  /** Overrides options of the usual tab. */
  button?: ButtonOptions;
  space?: number;
  vertical?: boolean;
  index?: number;
}

/** A row of buttons one of which is chosen; emits 'change' with its index. */
export class Tabs extends Layout {
  buttons: Tab[] = [];
  private chosen: number;
  private readonly make: (name: string, index: number) => Tab;

  constructor(parent?: Node | null, options: TabsOptions = {}) {
    const { names = [], space = 0, vertical, index = 0 } = options;
    super(parent, options, { columns: vertical ? 1 : Number.POSITIVE_INFINITY, spaceX: space, spaceY: space });
    this.chosen = index;
    this.make = options.make ?? ((text) => button(null, { ...defaultTab, text, ...options.button }));
    // Must come last: the setter calls `make` for each name and then reads `chosen` to mark the
    // tabs.
    this.names = names;
  }

  set names(names: string[]) {
    this.clear();
    this.buttons = names.map((name, i) => {
      const tab = this.add(this.make(name, i));
      tab.on('tap', () => {
        this.index = i;
      });
      return tab;
    });
    // An index beyond the new names leaves no tab selected.
    this.mark();
  }

  get index(): number {
    return this.chosen;
  }
  set index(value: number) {
    // Tapping the chosen tab again emits nothing.
    if (value === this.chosen) return;
    this.chosen = value;
    this.mark();
    this.emit('change', value);
  }

  private mark(): void {
    this.buttons.forEach((tab, i) => {
      tab.selected = i === this.chosen;
    });
  }
}

/**
 * `text` and the caller's `button` options are spread over these, so either can replace a value
 * here.
 */
const defaultTab: ButtonOptions = {
  skin: 'library/tab_blue.png',
  slice: '16,25,16,25',
  width: 183,
  height: 47,
  textLook: 'tab',
};

export const tabs = (parent?: Node | null, options?: TabsOptions): Tabs => new Tabs(parent, options);
