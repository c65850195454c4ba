/*
 * Reacts to the dice page being entered and left, and turns the player's red dots into marks on
 * its tabs. Tips arriving while the page is not selected are ignored, because entering refreshes
 * them anyway.
 */
import { BaseSceneGraphWorker } from '../../common';
import { onReply, redDots } from '../../model';
import type { DicePanel } from './dicePanel';

export class DiceGraphWorker extends BaseSceneGraphWorker<DicePanel> {
  constructor(page: DicePanel) {
    super('DiceGraphWorker', page);
    onReply(this, 'NEW_TIP', () => this.selected && this.showTips());
  }

  /** The page always opens at the line-ups. */
  protected override onSelectPage(): void {
    super.onSelectPage();
    const { tabNavigator, dice } = this.base;
    // With the first tab already chosen the index would not change, so the event is emitted by
    // hand.
    if (tabNavigator.selectIndex === 0) dice.emit('.select');
    else tabNavigator.selectIndex = 0;
    this.showTips();
  }

  protected override onUnSelectPage(): void {
    super.onUnSelectPage();
    this.dispatchAction('.unselect.dice');
  }

  private showTips(): void {
    const [hasNewSkin, hasNewFace] = [redDots.has('NEW_SKIN_TIP'), redDots.has('NEW_FACE_TIP')];
    const tabs = [redDots.has('Exchange_Mall_Tip'), redDots.has('COMBO_SKILL_TIP'), hasNewSkin || hasNewFace];
    this.base.setTip(tabs, [hasNewSkin, hasNewFace]);
  }
}
