import type { ScenePage } from '../../common';
import { AffairsGraphWorker } from './affairs/affairsGraphWorker';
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
  const parts = [
    new UnionRecommendGraphWorker(join),
    new UnionStationGraphWorker(station),
    new UnionChatGraphWorker(station.chat),
    new UnionHelpGraphWorker(station.help),
    new UnionTaskGraphWorker(station.task),
    new UnionDetailGraphWorker(),
    new AffairsGraphWorker(),
    new UnionRankGraphWorker(),
  ];
  return { panel, workers: [new UnionGraphWorker(panel), ...parts] };
}
