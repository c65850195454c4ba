/*
 * Lays out three ranking boards as tabs of one titled panel, all at the same position and height.
 * No data is requested here: the boards are public so that their setInfo can be called from
 * outside.
 */
import { norTabs, RankBoard, type Ranked, RankRow, TitleBasePanel } from '../../common';
import type { Node } from '../../engine';
import { t } from '../../tables';
import { CoordinationElement, type Pair } from './pairRow';

const page = { y: 104, height: 920 };

/** The boards of crowns, trophies and pairs. Emits '.click' with the id of a player whose picture is tapped. */
export class BattleRankPanel extends TitleBasePanel {
  readonly norTab = norTabs(this.body, { width: 656, height: 1040, tabY: 40 });
  /**
   * A call without an id emits 0, which BattleRankGraphWorker answers with a notice instead of
   * opening a player.
   */
  private readonly showPlayer = (uid = 0) => this.emit('.click', uid);
  /**
   * Declared before the boards because their initialisers read it; below them it would still be
   * undefined.
   */
  private readonly playerRow = (parent: Node) =>
    new RankRow(parent, {
      badges: ['league', 'cards'],
      hasLineUp: true,
      onAvatar: ({ serveruid }) => this.showPlayer(serveruid),
    });
  readonly crown = new RankBoard<Ranked>(null, { ...page, row: this.playerRow });
  readonly trophy = new RankBoard<Ranked>(null, { ...page, row: this.playerRow });
  readonly coor = new RankBoard<Pair>(null, { ...page, row: (parent) => new CoordinationElement(parent, this.showPlayer) });

  constructor() {
    super({ height: 1040, title: t('fun_name_102') });
    this.crown.emptyTxt.visible = true;
    this.norTab.addTab(t('皇冠排行'), this.crown);
    this.norTab.addTab(t('奖杯排行'), this.trophy);
    this.norTab.addTab(t('fun_name_103'), this.coor);
  }
}
