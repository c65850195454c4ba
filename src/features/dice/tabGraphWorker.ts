import { TabGraphWorker as Base } from '../../common';
import type { Node } from '../../engine';

/** Leads one tab of the dice page. */
export abstract class TabGraphWorker<Tab extends Node> extends Base<Tab> {
  constructor(name: string, tab: Tab) {
    super(name, tab, '.unselect.dice');
  }
}
