import type { ScenePage } from '../../common';
import { ActiveGraphWorker } from './activeGraphWorker';
import { ActivePanel } from './activePanel';

export default function activePage(type: number): ScenePage {
  const panel = new ActivePanel(type);
  return { panel, workers: [new ActiveGraphWorker(panel)] };
}
