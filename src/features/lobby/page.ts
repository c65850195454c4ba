/*
 * Builds a scene page from a new panel for the given type, its worker, and a worker that takes no
 * panel.
 */
import type { ScenePage } from '../../common';
import { ActivePanel } from './lobbyPanel';
import { ActiveGraphWorker } from './lobbyWorker';
import { WorldBossRankingGraphWorker } from './worldBoss/rankingWorker';

export default function activePage(type: number): ScenePage {
  const panel = new ActivePanel(type);
  return { panel, workers: [new ActiveGraphWorker(panel), new WorldBossRankingGraphWorker()] };
}
