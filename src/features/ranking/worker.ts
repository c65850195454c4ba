/*
 * Connects the rank panel to the server and to the player info. Selecting a tab sends that board's
 * command; the reply is applied only while the board is shown, and goes to its setInfo together
 * with the player's own place and score. Tapped pictures arrive as '.click' and lead to a player
 * or a notice.
 */
import { addMsg, type Ranked, TabGraphWorker } from '../../common';
import type { Node } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { send } from '../../model';
import type { CommandName, Message, Reply } from '../../protocol';
import { DataBase, t } from '../../tables';
import type { BattleRankPanel } from './rankPanel';

/**
 * Renames the fields of a reply entry to those of a board row. The position comes from ranking;
 * rank is a separate value. An article id without a table entry leaves the icon undefined.
 */
const rankedOf = (entry: Message<'RankInfo'>): Ranked => ({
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
    panel.on('.click', this.showPlayer, this);
  }

  private showPlayer(uid: number): void {
    if (uid > 0) factories.get('MemberInfoFactory').startFactory(uid);
    else addMsg(t('未找到该用户信息！'));
  }
}

/** Requests its board whenever the tab is selected. */
class BoardGraphWorker<C extends CommandName> extends TabGraphWorker {
  constructor(
    name: string,
    board: Node,
    private readonly command: C,
    show: (reply: Reply<C>) => void,
  ) {
    // The command field is assigned only once super has returned, so ask must not run during the
    // base constructor.
    super(name, board);
    this.onReplyWhileShown(command, show);
  }

  protected override ask(): void {
    send(this.command);
  }
}

/**
 * Pairs go to their board unmapped. An own ranking of 4 with score 12 gives one round text,
 * ranking 0 gives none.
 */
export const boardWorkers = ({ crown, trophy, coor }: BattleRankPanel): GraphWorker[] => [
  new BoardGraphWorker('CrownTabGraphWorker', crown, 'CROWN_RANK', ({ crownrankinfo, ranking, score }) =>
    crown.setInfo(crownrankinfo.map(rankedOf), { place: ranking, figures: [{ text: score, icon: 'library/icon_crown.png' }] }),
  ),
  new BoardGraphWorker('TrophyTabGraphWorker', trophy, 'TROPHY_RANK', ({ trophyrankinfo, ranking, score }) =>
    trophy.setInfo(trophyrankinfo.map(rankedOf), { place: ranking, figures: [{ text: score, icon: 'library/icon_cup.png' }] }),
  ),
  new BoardGraphWorker('CoordinationGraphWorker', coor, 'COORDINATION_RANK', ({ coordinationrankinfo, ranking, score }) =>
    coor.setInfo(coordinationrankinfo, { place: ranking, figures: ranking > 0 ? [{ text: t('回合x', [score]) }] : [] }),
  ),
];
