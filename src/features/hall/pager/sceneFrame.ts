import { type BaseScenePanel, HallCollection, HotEnum } from '../../../common';
import { ease, Node, tween } from '../../../engine';
import { app } from '../../../framework';

const slideTime = 300;

/** Holds the pages of the hall. Only the selected one is on the stage, with a neighbour while a swipe or a slide moves them. */
export class SceneFrame extends Node {
  readonly contSp = new Node(this, { y: app.fitdown, width: app.StageWidth, height: app.StageHeight - app.fitdown });
  readonly panelDic = new Map<number, BaseScenePanel>();
  private type = -1;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight });
  }

  /** Adds a page. One that is loaded late replaces its placeholder. */
  setPanel(page: BaseScenePanel): void {
    const before = this.panelDic.get(page.type);
    this.panelDic.set(page.type, page);
    if (before?.parent) {
      page.x = before.x;
      this.contSp.addChildAt(page, this.contSp.getChildIndex(before));
    }
    before?.destroy();
    if (page.type !== this.type) return;
    page.emit('.scene.function.select');
    // The placeholder may have been sliding in.
    this.settle(undefined, page);
  }

  selectIndex(type: number, slide = true): void {
    const next = this.panelDic.get(type);
    if (!next) return;
    HotEnum.HOT_EVENTS = type === HallCollection.Function_Hall_Shop;
    const pages = this.contSp.children as BaseScenePanel[];
    if (type === this.type) {
      const neighbour = pages.find((page) => page !== next);
      if (neighbour) this.scrollToPanel(neighbour, next);
      return;
    }
    const before = this.panelDic.get(this.type);
    before?.emit('.scene.function.unselect');
    this.type = type;
    HallCollection.shownType = type;
    next.emit('.scene.function.select');
    if (slide && before) this.scrollToPanel(before, next);
    else this.settle(before, next);
  }

  /** During a swipe, puts the next page beside the one under the finger. */
  handMove(direction: number): void {
    const page = this.panelDic.get(this.type);
    const neighbour = page && this.panelDic.get(HallCollection.getNextType(page.index, direction));
    if (!neighbour) return;
    for (const other of [...this.contSp.children]) if (other !== page && other !== neighbour) other.removeFromParent();
    if (neighbour.parent !== this.contSp) this.contSp.add(neighbour);
    neighbour.x = page.x + (direction === 0 ? -neighbour.width : page.width);
  }

  /** The new page comes in from the side of its button. */
  private scrollToPanel(from: BaseScenePanel, to: BaseScenePanel): void {
    for (const page of this.contSp.children) tween.cancel(page);
    for (const other of [...this.contSp.children]) if (other !== from && other !== to) other.removeFromParent();
    const way = from.index < to.index ? from.width : -from.width;
    this.contSp.add(to);
    to.x = from.x + way;
    tween(from).to({ x: -way }, slideTime, ease.linear);
    tween(to)
      .to({ x: 0 }, slideTime, ease.linear)
      .call(() => this.settle(from, to));
  }

  private settle(from: BaseScenePanel | undefined, to: BaseScenePanel): void {
    this.contSp.removeChildren();
    to.x = 0;
    this.contSp.add(to);
    from?.emit('.scene.move.over');
    to.emit('.scene.move.over');
  }
}
