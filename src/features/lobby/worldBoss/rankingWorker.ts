import { onAccepted } from '../../../common';
import { app, GraphWorker } from '../../../framework';
import type { Reply } from '../../../protocol';
import { WorldBossRankingPanel } from '../rankings/modeRankings';

/** Lives with the hall, so a ranking that arrives after the boss's screen was left is still shown. */
export class WorldBossRankingGraphWorker extends GraphWorker<WorldBossRankingPanel> {
  constructor() {
    super('WorldBossRankingGraphWorker', new WorldBossRankingPanel());
    const show = (reply: Reply<'WORLD_BOSS_RANKING_INFO'>) => {
      app.popUpManager.addPopUp(this.base);
      this.base.showRanking(reply);
    };
    onAccepted(this, 'WORLD_BOSS_RANKING_INFO', show, { refusal: 'ignored' });
  }
}
