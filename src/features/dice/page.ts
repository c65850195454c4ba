/*
 * Builds the dice page: one panel, a worker for the whole of it and a worker for each of three
 * sub-panels. The panel comes first because the workers take its parts.
 */
import type { ScenePage } from '../../common';
import { ComboSkillGraphWorker } from './combo/comboWorker';
import { DicePanel } from './dicePanel';
import { DiceGraphWorker } from './diceWorker';
import { FightDiceGraphWorker } from './lineup/fightDiceWorker';
import { IndividuationGraphWorker } from './style/individuationWorker';

export default function dicePage(type: number): ScenePage {
  const panel = new DicePanel(type);
  const tabs = [
    new FightDiceGraphWorker(panel.dice),
    new ComboSkillGraphWorker(panel.comboskill),
    new IndividuationGraphWorker(panel.individuation),
  ];
  return { panel, workers: [new DiceGraphWorker(panel), ...tabs] };
}
