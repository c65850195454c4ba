/*
 * Lets the player pick one of their line-ups and hands its index to a callback. The constructor
 * builds the tabs and one row of icons once; every tab change only refills the name and those same
 * icons. Nothing is sent from here, so what sharing means is up to the caller's `share`.
 */
import { CloseType, DiceIcon, norTabs, StageClosePanel } from '../../../common';
import { button, label, Node, picture, row } from '../../../engine';
import type { DiceGroup } from '../../../model';
import { lineUpSize } from '../../../protocol';
import { t } from '../../../tables';

const slots = [0, 1, 2];

/** Chooses the line-up to show to a friend. */
export class LineupSharingPanel extends StageClosePanel {
  private readonly tabs = norTabs(this.body, { width: 656, height: 320, tabY: 60, buttonWidth: 150 });
  private readonly card = picture(this.body, {
    src: 'library/grid_bg_1.png',
    slice: '10,10,10,10',
    width: 600,
    height: 210,
    centerX: 0,
    y: 126,
  });
  private readonly nameTxt = label(this.card, { look: 'value', centerX: 0, y: 20 });
  private readonly dice = row(this.card, { space: 14, centerX: 0, y: 80 });

  constructor(
    private readonly groups: DiceGroup[],
    share: (index: number) => void,
  ) {
    super({ height: 450, closeType: CloseType.shade, title: t('阵容分享') });
    // Tabs go in slot order, because the selected tab index doubles as the index into `groups`.
    for (const slot of slots) this.tabs.addTab(`${slot + 1}`, new Node());
    for (const slot of slots) if (!groups[slot]?.isUnlocked) this.tabs.disableTab(slot);
    // The icons must exist before the first `onSelectTab`, which fills only children already in
    // the row.
    for (let slot = 0; slot < lineUpSize; slot++) new DiceIcon(this.dice);
    button(this.body, {
      look: 'yellow',
      text: t('分享'),
      centerX: 0,
      bottom: 30,
      onTap: () => {
        share(this.tabs.selectIndex);
        this.closePanel();
      },
    });
    this.tabs.on('.select', this.onSelectTab, this);
    this.onSelectTab();
  }

  private onSelectTab(): void {
    // A missing group is tolerated: the name turns empty and each icon receives undefined.
    const group = this.groups[this.tabs.selectIndex];
    this.nameTxt.text = group?.groupname ?? '';
    this.dice.children.forEach((icon, i) => {
      (icon as DiceIcon).setInfo(group?.diceGroup[i]);
    });
  }
}
