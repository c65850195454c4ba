/*
 * Connects the hall of fame with the server: one worker sets the red dots of the tabs, the other
 * loads the champions and answers taps on their cards. A gift request remembers the champions of
 * the tapped card, and the accepted reply shows the reward with their names and asks for the list
 * again. The history panel opens before its data has arrived, and the reply fills it only while it
 * is still held in `history`.
 */
import { addMsg, CloseType, type Item, onAccepted, richText, showIconAlert } from '../../../common';
import { app, GraphWorker } from '../../../framework';
import { onReconnection, onReply, redDots, send, userInfo } from '../../../model';
import type { Message } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import { type Fame, HallFameHistoryPanel } from './cards';

import type { HallFameContainer, HallFamePanel } from './panel';

const giftCommands = ['HALLFAME_WARSHIP', 'HALLFAME_GETREWARD'] as const;

export class HallFameGraphWorker extends GraphWorker<HallFamePanel> {
  constructor(panel: HallFamePanel) {
    super('HallFameGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.startup());
  }

  startup(): void {
    const isOpen = userInfo.level >= userInfo.halloffameunlocklv;
    // The order is that of the tabs: champions, then honours. The first dot also needs the player
    // to have reached the unlock level.
    this.base.setTips([isOpen && redDots.has('HALLFAME_TIP_ID'), redDots.has('Honor_Tip')]);
  }
}

export class HallFameContainerGraphWorker extends GraphWorker<HallFameContainer> {
  private champions: Message<'HalloffameUser'>[] = [];
  private history: HallFameHistoryPanel | undefined;

  constructor(tab: HallFameContainer) {
    super('HallFameContainerGraphWorker', tab);
    onAccepted(this, 'HALLFAME_INFO', ({ halloffamelist }) => tab.setInfo(halloffamelist));
    onAccepted(this, 'HALLFAME_PREVIOUS_INFO', ({ halloffamelist }) => this.history?.setInfo(halloffamelist));
    for (const command of giftCommands) onAccepted(this, command, ({ reward }) => this.showGift(reward));
    onReconnection(this, () => send('HALLFAME_INFO'));
    tab.on('.hallfame.mobai.click', (fame: Fame) => {
      if (fame.isworship) addMsg(t('已膜拜'));
      else this.askForGift('HALLFAME_WARSHIP', fame);
    });
    // No card offers this gift at present.
    tab.on('.hallfame.gift.click', (fame: Fame) => this.askForGift('HALLFAME_GETREWARD', fame));
    tab.on('.hallfame.history.click', (fame: Fame) => this.showHistory(fame));
  }

  private askForGift(command: (typeof giftCommands)[number], { type, num, user }: Fame): void {
    // Kept until the reply, whose handler takes nothing but the reward from it.
    this.champions = user;
    send(command, { type, id: num });
  }

  private showGift(reward: Item[]): void {
    const names = this.champions.map(({ name }) => `【${name}】`).join(' ');
    const text = richText('恭喜获得荣耀同享礼物', names, ColorEnum.COLOR_YELLOW_STROKE);
    showIconAlert(text, reward, { title: t('荣耀同享礼物'), closeType: CloseType.button, single: false });
    this.champions = [];
    // Loads the list anew, so that the worship count and the button are drawn from current
    // records.
    send('HALLFAME_INFO');
  }

  private showHistory({ type, num }: Fame): void {
    if (!num) {
      addMsg(t('暂无历届信息'));
      return;
    }
    const panel = new HallFameHistoryPanel(type);
    panel.on('.remove', () => {
      // Compared because a newer panel may already be held here; removing an older one must not
      // drop it.
      if (this.history === panel) this.history = undefined;
    });
    this.history = panel;
    app.popUpManager.addPopUp(panel, { destroy: true });
    send('HALLFAME_PREVIOUS_INFO', { type });
  }
}
