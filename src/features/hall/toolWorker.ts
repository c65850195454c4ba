import { addMsg, HallCollection, ShopEnum } from '../../common';
import { factories, GraphWorker } from '../../framework';
import { diceList, onReply, onTick, send } from '../../model';
import { BubbleType, type CommandName } from '../../protocol';
import { AppConfig, DataBase, isInTutorial, TutorBranch, t } from '../../tables';
import { bubbles } from './bubbles';
import type { HallTool } from './hallTool';

/** The section of the shop where a bubble's offer is. */
const offerSections: Record<number, number> = {
  [BubbleType.firstGrowthPack]: ShopEnum.GROW_SHOP,
  [BubbleType.growthPack]: ShopEnum.GROW_SHOP,
  [BubbleType.lineUpPack]: ShopEnum.LINEUP_GIFT_SHOP,
  [BubbleType.boost]: ShopEnum.DICE_HELP_GIFT_SHOP,
  [BubbleType.legendBoost]: ShopEnum.DICE_HELP_GIFT_SHOP,
};
const diceChanges: CommandName[] = ['DICE_CHANGE', 'DICE_LEVEL_UP', 'USER_INFO_SYN', 'DICE_AWAKE_METERIAL_UPDATE'];

/** Decides which page is selected. Buttons, swipes and everything else that leads to a page go through here. */
export class HallToolGraphWorker extends GraphWorker<HallTool> {
  private selected = -1;

  constructor(tool: HallTool) {
    super('HallToolGraphWorker', tool);
    this.on('.hall.start', () => this.startup());
    this.on('.scene.function.select', ([type, slide]: [number, boolean?]) => this.directSelect(type, slide));
    this.on('.scene.function.scroll.select', (position: number) => this.scrollMove(position));
    this.on('.go.to.shop', (section: number) => this.visit(HallCollection.Function_Hall_Shop, '.go.to.shop', section));
    this.on('.go.to.union', (station: number) => this.visit(HallCollection.Function_Hall_Union, '.go.to.union', station));
    onReply(this, 'NEW_TIP', () => this.showTips());
    for (const command of diceChanges) onReply(this, command, () => this.checkOpen());
    onReply(this, 'BUBBLE_LIST', () => this.showBubble());
    onReply(this, 'BUBBLE_REMOVE', ({ status }) => {
      // A bare refusal does not reach the model, but the player has followed the bubble, so it must go.
      if (status) bubbles.clear();
      this.showBubble();
    });
    onTick(this, 'BUBBLE_LIST', () => this.showBubble());
    for (const button of tool.buttons) button.on('.scene.function.select', (position: number) => this.onTap(position));
  }

  private startup(): void {
    this.directSelect(HallCollection.Function_Hall_Fight);
    this.showTips();
    this.checkOpen();
    this.showBubble();
  }

  private directSelect(type: number, slide = false): void {
    const position = HallCollection.Main_Fun_Arr.indexOf(type);
    if (position < 0 || position === this.selected) return;
    this.showPage(position, slide);
    this.mark(position, slide);
  }

  /** The end of a swipe. The scene is told even if the page stays the same, so that it slides back. */
  private scrollMove(position: number): void {
    this.showPage(position, true);
    if (position !== this.selected) this.mark(position, true);
  }

  /** Selects the shop or union page, and a section of it. */
  private visit(type: number, action: '.go.to.shop' | '.go.to.union', section: number): void {
    if (!HallCollection.Main_Fun_Arr.includes(type)) return;
    factories.get('SceneFactory').dispatchAction(action, section);
    this.directSelect(type, true);
  }

  private showPage(position: number, slide: boolean): void {
    factories.get('SceneFactory').dispatchAction('.scene.function.select', [HallCollection.Main_Fun_Arr[position], slide]);
  }

  private mark(position: number, slide: boolean): void {
    this.selected = position;
    this.base.selectIndex(position, slide);
  }

  private onTap(position: number): void {
    const type = HallCollection.Main_Fun_Arr[position];
    if (!isAllowedByGuide()) return;
    if (!HallCollection.isOpen(type)) {
      addMsg(t('等级达到x级开启', [HallCollection.getOpenLv(type)]));
      return;
    }
    const offer = type === HallCollection.Function_Hall_Shop ? bubbles.current : undefined;
    if (!offer) {
      this.directSelect(type, true);
      return;
    }
    const section = offerSections[offer.type];
    if (section) this.visit(type, '.go.to.shop', section);
    send('BUBBLE_REMOVE');
  }

  private showTips(): void {
    this.base.refreshTip();
    this.showDiceNum();
  }

  private showDiceNum(): void {
    this.base.setDiceUpNum(diceList.getDiceLevelup());
  }

  private checkOpen(): void {
    this.showDiceNum();
    this.base.checkOpen();
  }

  private showBubble(): void {
    this.base.setBubble(bubbles.current?.type);
  }
}

/** During the tutorial, only the button that it points at works. */
function isAllowedByGuide(): boolean {
  if (!isInTutorial(TutorBranch.firstPlay)) return true;
  const step = DataBase.getElementById('tutor', AppConfig.TUTOR_STEP);
  return step?.worker === 'HallToolGraphWorker' && step.element.includes('hbox');
}
