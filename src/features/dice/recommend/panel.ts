/*
 * Shows line-up cards under two tabs that share one scrolling list. The panel does not filter: its
 * worker listens to `tab`, picks the entries and calls `setInfo`.
 */
import { CloseType, norTabs, StageClosePanel } from '../../../common';
import { column, Node, scroll } from '../../../engine';
import type { RecommendVo } from '../../../model';
import { t } from '../../../tables';
import { cardWidth, SynergiaGroupElement, tabNames } from './lineUpElement';

export class RecommendDicePanel extends StageClosePanel {
  readonly tab = norTabs(this.body, { y: 50, width: this.width });
  readonly area = scroll(this.body, { centerX: 0, y: 116, width: cardWidth, height: this.height - 140 });
  private readonly list = column(this.area.content, { space: 10 });
  private cards: SynergiaGroupElement[] = [];

  constructor() {
    super({ height: 1040, title: t('冠军阵容'), closeType: CloseType.both });
    // The tabs get empty nodes as pages, because the shared list lies outside them and is refilled
    // on a change.
    for (const name of tabNames) this.tab.addTab(t(name), new Node());
  }

  setInfo(entries: RecommendVo[]): void {
    this.list.clear();
    this.cards = entries.map((entry) => new SynergiaGroupElement(this.list, entry, this));
  }

  showLike(): void {
    // Asks every card, since each one knows by its own entry whether there is a like to celebrate.
    for (const card of this.cards) card.showLike();
  }
}
