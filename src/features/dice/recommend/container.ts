/*
 * Lays out recommended line-ups in two tabs, each a scrolling list of boxes that fold.
 * `RecommendDiceContainer.setInfo` hands each tab its entries, the tab splits them by group, and
 * each group's box builds the cards. The container passes itself down as `target`, so card events
 * surface on it and not on the boxes between.
 */
import { norTabs, setComponentRed } from '../../../common';
import { column, Node, picture, scroll } from '../../../engine';
import { RecommendList, type RecommendVo } from '../../../model';
import { t } from '../../../tables';
import { cardWidth, RecommendGroupElement, SynergiaGroupElement, tabNames } from './lineUpElement';

type Card = typeof RecommendGroupElement;

/** The line-ups of one group under a title that opens and closes them. */
class VlistBoxElement extends Node {
  private readonly title = picture(this, { width: cardWidth, height: 64 });
  /**
   * Starts 10 below the title, which is 64 high.
   */
  private readonly cards = column(this, { y: 74, space: 10 });

  constructor(parent: Node, src: string, isOpen: boolean) {
    super(parent, { width: cardWidth });
    this.title.src = src;
    this.title.on('tap', () => this.setOpen(!this.cards.visible));
    this.cards.visible = isOpen;
  }

  setInfo(entries: RecommendVo[], Card: Card, target: Node): void {
    // Cards are built anew on each call, so nothing may keep a reference to an old one.
    this.cards.clear();
    for (const entry of entries) new Card(this.cards, entry, target);
    // Keeps the open state but works out the height again, since the new cards may take more or
    // less room.
    this.setOpen(this.cards.visible);
  }

  private setOpen(isOpen: boolean): void {
    const { cards, title } = this;
    cards.visible = isOpen;
    // A closed box is 64 high, the title alone; an open one with 300 of cards is 74 + 300 = 374.
    this.height = isOpen ? cards.y + cards.height : title.height;
  }
}

/** One box for each group. At first only the first is open; later contents leave each box open or closed as it is. */
class VlistBoxTabContainer extends Node {
  private readonly list = column(scroll(this, { width: this.width, height: this.height }).content, {
    x: (this.width - cardWidth) / 2,
    space: 12,
  });
  private readonly boxes = new Map<number, VlistBoxElement>();

  constructor(
    size: { width: number; height: number },
    private readonly functiontype: number,
    private readonly Card: Card,
  ) {
    super(null, size);
  }

  setInfo(entries: RecommendVo[], target: Node): void {
    const { boxes } = this;
    // The set keeps the order of first appearance, so new boxes are added in the order in which
    // their groups occur in the entries.
    for (const group of new Set(entries.map(({ recommenddice }) => recommenddice.type))) {
      // A box is made once for each group and then reused. `!boxes.size` is read before the box is
      // stored, so it is true for the very first box alone.
      const box =
        boxes.get(group) ?? new VlistBoxElement(this.list, `diceres/dtitle_${this.functiontype}_${group}.png`, !boxes.size);
      boxes.set(group, box);
      box.setInfo(
        entries.filter(({ recommenddice }) => recommenddice.type === group),
        this.Card,
        target,
      );
    }
  }
}

/** The recommended line-ups as a page, by groups. No screen shows it at present. Emits what its cards emit. */
export class RecommendDiceContainer extends Node {
  readonly tab = norTabs(this, { width: this.width });
  /**
   * The position in this array is also the index into `functiontypes` and `tabNames` and the
   * argument of `getListByType`, so all of them must keep the same order.
   */
  private readonly pages = [RecommendGroupElement, SynergiaGroupElement].map(
    (Card, tab) =>
      new VlistBoxTabContainer({ width: this.width, height: this.height - 70 }, RecommendList.functiontypes[tab], Card),
  );

  constructor(width: number, height: number) {
    super(null, { width, height });
    this.tab.container.y = 70;
    this.pages.forEach((page, i) => {
      this.tab.addTab(t(tabNames[i]), page);
    });
  }

  setInfo(lineUps: RecommendList): void {
    this.pages.forEach((page, i) => {
      const entries = lineUps.getListByType(i);
      page.setInfo(entries, this);
      // One entry with a reward to collect is enough to mark the whole tab.
      const isClaimable = entries.some((entry) => entry.checkCanReward());
      setComponentRed(this.tab.getBtn(i)!, isClaimable, 0.8);
    });
  }
}
