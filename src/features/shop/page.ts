/*
 * Builds the shop panel for a type and gives it one worker, plus one per tab whose name comes from
 * shopTabs at the same index, so both lists must keep one order.
 */
import type { ScenePage } from '../../common';
import { shopTabs } from './sections';
import { ShopPanel } from './shopPanel';
import { SalesTCGraphWorker, ShopGraphWorker } from './shopWorker';

export default function shopPage(type: number): ScenePage {
  const panel = new ShopPanel(type);
  const tabs = panel.tabs.map((tab, i) => new SalesTCGraphWorker(shopTabs[i].name, tab));
  return { panel, workers: [new ShopGraphWorker(panel), ...tabs] };
}
