/*
 * Sorts one reusable grid per timed mode into an open group and a coming group, following the
 * lists in activityInfo. setInfo regroups and refills the grids, while setTime only updates the
 * times of those listed. An entered screen goes into a node outside the scrolled container, so the
 * list can be hidden while that screen stays visible.
 */
import { BaseScenePanel, LineTitle } from '../../common';
import { column, Node, scroll } from '../../engine';
import { t } from '../../tables';
import { activityInfo } from './activityInfo';
import { addTitle, titleTop } from './blocks';
import { type ActiveGrid, createActiveGrid } from './cards';
import { type ActiveType, activeOrder } from './modes';

/** Lists the timed modes, and holds the screen of the mode that is entered. */
export class ActivePanel extends BaseScenePanel {
  private readonly listTop = this.changeScenePos(titleTop) + 74;
  private readonly area = scroll(this.container, {
    y: this.listTop,
    width: this.width,
    height: this.height - this.listTop - this.bH - 10,
  });
  private readonly lists = column(this.area.content, { x: 31, space: 30 });
  private readonly openBox = column(this.lists, { space: 4 });
  private readonly comingBox = column(this.lists, { space: 4, visible: false });
  private readonly comingTitle = new LineTitle(this.comingBox, { title: t('即将到来'), width: 658 });
  /** The screen of the mode that is entered lies over the list. */
  private readonly panelContainer = new Node(this, { width: this.width, height: this.height });
  private readonly panelDic = new Map(activeOrder.map((type) => [type, createActiveGrid(this, type)]));

  constructor(type: number) {
    super(type);
    addTitle(this, t('竞技模式'));
    // A mode in neither list has a detached grid, which a walk over the panel's children would not
    // reach, so the map is walked instead.
    this.onDestroy(() => {
      for (const card of this.panelDic.values()) card.destroy();
    });
  }

  getActive(type: ActiveType): ActiveGrid {
    return this.panelDic.get(type)!;
  }

  private get shown(): ActiveGrid[] {
    return [...activityInfo.openList, ...activityInfo.unopenList].map((type) => this.getActive(type));
  }

  setInfo(): void {
    // Only the grids are detached, so the heading stays first in its box; a mode that has left
    // both lists is not added back.
    for (const card of this.panelDic.values()) card.removeFromParent();
    for (const card of this.shown) card.setInfo();
    for (const type of activityInfo.openList) this.openBox.add(this.getActive(type));
    for (const type of activityInfo.unopenList) this.comingBox.add(this.getActive(type));
    this.comingBox.visible = this.comingTitle.visible = activityInfo.unopenList.length > 0;
  }

  setTime(): void {
    for (const card of this.shown) card.showTime();
  }

  enterPanel(panel?: Node): void {
    this.panelContainer.removeChildren();
    if (panel) this.panelContainer.add(panel);
    this.container.visible = !panel;
  }

  removeActivePanel(panel: Node): void {
    panel.destroy();
    // Read after the destroy: the list returns only when no other screen is left over it.
    this.container.visible = !this.panelContainer.children.length;
  }
}
