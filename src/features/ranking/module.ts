import { addMsg, PanelModule } from '../../common';
import { factories, GraphWorker } from '../../framework';
import { onReply, send } from '../../model';
import { t } from '../../tables';
import { BattleRankPanel } from './rankPanel';

class BattleRankGraphWorker extends GraphWorker<BattleRankPanel> {
  constructor(panel: BattleRankPanel) {
    super('BattleGraphWorker', panel);
    const { crown, trophy, coor } = panel;
    crown.on('.select', () => send('CROWN_RANK'));
    trophy.on('.select', () => send('TROPHY_RANK'));
    coor.on('.select', () => send('COORDINATION_RANK'));
    for (const page of [crown, trophy, coor]) page.on('.click', this.showPlayer, this);
    onReply(this, 'CROWN_RANK', ({ crownrankinfo, ranking, score }) => crown.setInfo(crownrankinfo, ranking, score));
    onReply(this, 'TROPHY_RANK', ({ trophyrankinfo, ranking, score }) => trophy.setInfo(trophyrankinfo, ranking, score));
    onReply(this, 'COORDINATION_RANK', ({ coordinationrankinfo, ranking, score }) =>
      coor.setInfo(coordinationrankinfo, ranking, ranking > 0 ? t('回合x', [score]) : undefined),
    );
  }

  private showPlayer(uid: number): void {
    if (uid > 0) factories.get('MemberInfoFactory').startFactory(uid);
    else addMsg(t('未找到该用户信息！'));
  }
}

export default class BattleRankModule extends PanelModule {
  readonly panel = new BattleRankPanel();
  override readonly graphWorkers = [new BattleRankGraphWorker(this.panel)];

  /** The tabs are those of crowns, trophies and pairs. */
  override start(tab = 0): void {
    super.start();
    this.panel.norTab.open(tab);
  }
}
