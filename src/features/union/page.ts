/*
 * Builds the union page: one UnionPanel, and the workers that connect its parts with the server
 * and with each other. The join and station parts belong to the panel, so their workers share the
 * nodes that are on display. The workers for details and ranks receive no node from here.
 */
import type { ScenePage } from '../../common';
import { AffairsContainer } from './affairs/affairsPanel';
import { AffairsCGraphWorker, AffairsGraphWorker, ThingsGraphWorker } from './affairs/affairsWorker';
import { UnionChatGraphWorker } from './chat/chatWorker';
import { UnionDetailGraphWorker } from './detail/detailWorker';
import { UnionHelpGraphWorker } from './help/helpWorker';
import { UnionRecommendGraphWorker } from './join/recommendWorker';
import { UnionRankGraphWorker } from './rankWorker';
import { UnionStationGraphWorker } from './stationWorker';
import { UnionTaskGraphWorker } from './task/taskWorker';
import { UnionPanel } from './unionPanel';
import { UnionGraphWorker } from './unionWorker';

export default function unionPage(type: number): ScenePage {
  const panel = new UnionPanel(type);
  const { join, station } = panel;
  // Three workers share this one container: one takes the whole, the other two its things and
  // applications.
  const affairs = new AffairsContainer();
  const parts = [
    new UnionRecommendGraphWorker(join),
    new UnionStationGraphWorker(station),
    new UnionChatGraphWorker(station.chat),
    new UnionHelpGraphWorker(station.help),
    new UnionTaskGraphWorker(station.task),
    new UnionDetailGraphWorker(),
    new AffairsCGraphWorker(affairs),
    new ThingsGraphWorker(affairs.things),
    new AffairsGraphWorker(affairs.applications),
    new UnionRankGraphWorker(),
  ];
  return { panel, workers: [new UnionGraphWorker(panel), ...parts] };
}
