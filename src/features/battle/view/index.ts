// placeholder of BATTLEA until BATTLEB's panel is here: overwrite
import { Node } from '../../../engine';
import type { FightPanel } from '../seam';
export const PVPFightPanel = Node as unknown as new () => FightPanel;
