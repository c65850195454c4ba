import { addMsg, type Ranked } from '../../common';
import { factories, GraphWorker } from '../../framework';
import { onReply, send } from '../../model';
import type { Message } from '../../protocol';
import { DataBase, t } from '../../tables';
import type { BattleRankPanel } from './rankPanel';

const ranked = (entry: Message<'RankInfo'>): Ranked => ({
  place: entry.ranking,
  playername: entry.playname,
  photo: entry.photo,
  serveruid: entry.serveruid,
  rank: entry.rank,
  isfriend: entry.friend,
  monthlycard: entry.monthcard,
  monthlycardbig: entry.monthcardbig,
  figures: [{ text: entry.score, icon: DataBase.getElementById('article', entry.articleid)?.iconUrl }],
  dicelist: entry.dicelist,
  diceawaken: entry.diceawakenlist,
});

export class BattleRankGraphWorker extends GraphWorker<BattleRankPanel> {
  constructor(panel: BattleRankPanel) {
    super('BattleGraphWorker', panel);
    const { crown, trophy, coor } = panel;
    crown.on('.select', () => send('CROWN_RANK'));
    trophy.on('.select', () => send('TROPHY_RANK'));
    coor.on('.select', () => send('COORDINATION_RANK'));
    panel.on('.click', this.showPlayer, this);
    onReply(this, 'CROWN_RANK', ({ crownrankinfo, ranking, score }) =>
      crown.setInfo(crownrankinfo.map(ranked), { place: ranking, figures: [{ text: score, icon: 'library/icon_crown.png' }] }),
    );
    onReply(this, 'TROPHY_RANK', ({ trophyrankinfo, ranking, score }) =>
      trophy.setInfo(trophyrankinfo.map(ranked), { place: ranking, figures: [{ text: score, icon: 'library/icon_cup.png' }] }),
    );
    onReply(this, 'COORDINATION_RANK', ({ coordinationrankinfo, ranking, score }) =>
      coor.setInfo(coordinationrankinfo, { place: ranking, figures: ranking > 0 ? [{ text: t('回合x', [score]) }] : [] }),
    );
  }

  private showPlayer(uid: number): void {
    if (uid > 0) factories.get('MemberInfoFactory').startFactory(uid);
    else addMsg(t('未找到该用户信息！'));
  }
}
