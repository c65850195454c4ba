/*
 * Holds the settings window of the player's union and the small window that asks for a new name.
 * Neither sends anything: the rules leave through modify and the name through rename. A name
 * passes from UnionChangeNamePanel to checkName, which tests the price before it calls rename. The
 * settings window stays open meanwhile, and its label changes only when showName is called.
 */
import { addMsg, CloseType, costButton, StageClosePanel, textField } from '../../../common';
import { button, label } from '../../../engine';
import { userInfo } from '../../../model';
import { t } from '../../../tables';
import { LegionForm, type LegionRules } from '../join/legionForm';
import { longestName } from '../join/recommendPanel';
import type { TotemsInfo } from '../model/unions';

/** Asks for the union's new name. */
class UnionChangeNamePanel extends StageClosePanel {
  constructor({ freeupdatename, updatediamond }: TotemsInfo, confirm: (name: string) => void) {
    super({ height: 440, title: t('更改军团名'), closeType: CloseType.button });
    label(this.body, { look: 'value', text: t('请输入新名称!'), centerX: 0, y: 85 });
    const place = { width: 440, height: 76, centerX: 0, y: 150 };
    const name = textField(this.body, place, { size: 30, align: 'center', weightedLimit: longestName });
    const answer = () => {
      // An empty name leaves the window open, so the player can go on typing.
      if (!name.text) {
        addMsg(t('请输入新名称!'));
        return;
      }
      // The window closes after confirm whatever comes of it, even if the caller turns the name
      // down for lack of diamonds.
      confirm(name.text);
      this.closePanel();
    };
    // Shared by both buttons below, so the free and the paid way run the same answer.
    const btn = { look: 'yellow', centerX: 0, bottom: 50, onTap: answer } as const;
    if (freeupdatename === 1) {
      label(this.body, { look: 'good', text: t('首次更改军团名免费'), centerX: 0, y: 250 });
      button(this.body, { ...btn, text: t('确定') });
    } else costButton(this.body, { ...btn, text: t('确定'), width: 250, currency: 'diamond', price: updatediamond });
  }
}

interface Handlers {
  modify: (rules: LegionRules) => void;
  rename: (name: string) => void;
}

/** The settings of the player's union. */
export class ModifyLegionPanel extends LegionForm {
  private readonly nameTxt;

  constructor(info: TotemsInfo, { modify, rename }: Handlers) {
    super({ title: t('设置'), lines: 4 });
    // Covers a missing unioninfo as well as single missing fields, so the form always starts from
    // defined values.
    const { iconid = 0, joinstatus = 0, needtrophy = 0, name = '' } = info.unioninfo ?? {};
    const nameLine = this.addLine('军团名称');
    this.nameTxt = label(nameLine, { look: 'paper', text: name, width: 206, height: nameLine.height, valign: 'middle' });
    this.nameTxt.overflow = 'shrink';
    // A free change skips the price. Otherwise the balance is read when the name is confirmed, not
    // when the window opened; with a price of 100, exactly 100 diamonds are enough and 99 bring
    // the message.
    const checkName = (wanted: string) => {
      if (info.freeupdatename === 1 || userInfo.diamond >= info.updatediamond) rename(wanted);
      else addMsg(t('钻石不足'));
    };
    const askName = () => new UnionChangeNamePanel(info, checkName).openAlert();
    button(nameLine, { look: 'blue-small', text: t('更改团名'), x: 214, centerY: 0, width: 146, onTap: askName });

    this.addRules(info, { iconid, joinstatus, needtrophy });
    // Reads the rules at the tap and closes at once, without waiting for the server's reply.
    const confirm = () => {
      modify(this.rules);
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('修改'), centerX: 0, bottom: 42, onTap: confirm });
  }

  /**
   * Changes the label alone; the controller calls it after the server has accepted the name.
   */
  showName(name: string): void {
    this.nameTxt.text = name;
  }
}
