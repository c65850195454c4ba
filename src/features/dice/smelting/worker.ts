import { Alert, addMsg, GiftItemsListPanel, onAccepted, showAlert } from '../../../common';
import { GraphWorker } from '../../../framework';
import { onReconnection, onReply, send } from '../../../model';
import { t } from '../../../tables';
import { type AwakeningDiceVo, awakeningBox } from './model';
import type { SmeltingPanel } from './panel';

export class SmeltingGraphWorker extends GraphWorker<SmeltingPanel> {
  constructor(panel: SmeltingPanel) {
    super('SmeltingGraphWorker', panel);
    onAccepted(this, 'AWAKENINGBOX_INFO', () => panel.updateDice(awakeningBox));
    onReply(this, 'AWAKENINGBOX_BACK', ({ status, info, articlelist: items }) => {
      const ask = () => send('AWAKENINGBOX_INFO', undefined, true);
      if (status) addMsg(info);
      else if (!items.length) ask();
      else
        panel.playEffect(() => {
          new GiftItemsListPanel({ title: t('恭喜获得'), text: '', items }).openAlert();
          ask();
        });
    });
    onReconnection(this, () => send('AWAKENINGBOX_INFO'));
    panel.on('.smelting.changenum', (step: 1 | -1, die: AwakeningDiceVo) => {
      if (awakeningBox.change(die, step)) panel.updateDice(awakeningBox);
    });
    panel.btnSmelt.on('tap', () => this.smelt());
  }

  override onRemove(): void {
    awakeningBox.articleArr = [];
  }

  private smelt(): void {
    if (awakeningBox.isEmpty) {
      addMsg(t('请选择骰子'));
      return;
    }
    const dice = awakeningBox.getAwakeningDices();
    const confirm = () => send('AWAKENINGBOX_BACK', { dice }, true);
    showAlert(t('熔炼提示'), { flag: Alert.CONFIRM_CANCEL, confirm });
  }
}
