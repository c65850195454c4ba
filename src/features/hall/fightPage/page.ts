/*
 * Builds the panel first, because both workers need it: one gets the whole panel, the other its
 * side buttons.
 */
import type { ScenePage } from '../../../common';
import { FightPanel } from './fightPanel';
import { FightGraphWorker } from './fightWorker';
import { HiddenActivityGraphWorker } from './sideButtonsWorker';

export function fightPage(type: number): ScenePage {
  const panel = new FightPanel(type);
  return { panel, workers: [new FightGraphWorker(panel), new HiddenActivityGraphWorker(panel.hallM)] };
}
