import type { ScenePage } from '../../common';
import { AffairsCGraphWorker, AffairsGraphWorker, ThingsGraphWorker } from './affairs/affairsGraphWorker';
import { AffairsContainer } from './affairs/affairsPanel';
import { UnionChatGraphWorker } from './chat/chatGraphWorker';
import { UnionDetailGraphWorker } from './detail/detailGraphWorker';
import { UnionHelpGraphWorker } from './help/helpGraphWorker';
import { UnionRecommendGraphWorker } from './join/recommendGraphWorker';
import { UnionRankGraphWorker } from './rankGraphWorker';
import { UnionStationGraphWorker } from './stationGraphWorker';
import { UnionTaskGraphWorker } from './task/taskGraphWorker';
import { UnionGraphWorker } from './unionGraphWorker';
import { UnionPanel } from './unionPanel';

export default function unionPage(type: number): ScenePage {
  const panel = new UnionPanel(type);
  const { join, station } = panel;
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
    new AffairsGraphWorker(affairs.applies),
    new UnionRankGraphWorker(),
  ];
  return { panel, workers: [new UnionGraphWorker(panel), ...parts] };
}
