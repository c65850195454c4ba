/*
 * Builds the scene page of one activity: its panel, the worker that drives this panel, and the
 * ranking worker beside it.
 */
import type { ScenePage } from '../../common';
import { ActiveGraphWorker } from './activeGraphWorker';
import { ActivePanel } from './activePanel';
import { WorldBossRankingGraphWorker } from './worldBoss/rankingGraphWorker';

export default function activePage(type: number): ScenePage {
  const panel = new ActivePanel(type);
  return { panel, workers: [new ActiveGraphWorker(panel), new WorldBossRankingGraphWorker()] };
}
