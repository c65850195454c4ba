/*
 * Shows the form for founding a union: a name line of its own plus the rules that LegionForm adds.
 * On confirm it closes and passes the entries on with the price in diamonds; checking the name and
 * the player's diamonds is up to the callback.
 */
import { addMsg, costButton, textField } from '../../../common';
import { label } from '../../../engine';
import { JoinMode, type RequestFields } from '../../../protocol';
import { t } from '../../../tables';
import type { TotemsInfo } from '../model/unions';
import { LegionForm } from './legionForm';
import { longestName } from './recommendPanel';

const neededLevel = 5;
const usualTrophies = 1000;

/** Founds a union. */
export class CreateLegion extends LegionForm {
  constructor(info: TotemsInfo, create: (union: RequestFields<'CREATE_LEGION_INFO'>, price: number) => void) {
    // One line for the name and three from addRules.
    super({ title: t('创建军团'), lines: 4, foot: 190 });
    const place = { width: 354, height: 54, centerY: 0 };
    const name = textField(this.addLine('军团名称'), place, { size: 24, weightedLimit: longestName });

    this.addRules(info, {
      iconid: info.listtotems[0]?.totemsid ?? 0,
      joinstatus: JoinMode.byApproval,
      needtrophy: usualTrophies,
    });

    const confirm = () => {
      if (info.isFlag()) {
        addMsg(t('创建公会需要达到荣耀黄金段位'));
        return;
      }
      this.closePanel();
      create({ ...this.rules, name: name.text }, info.needdiamond);
    };
    // Level 4 is too low, level 5 is enough. The same flag disables the button and picks the hint
    // below it, so a missing level is named before the rank.
    const isLevelTooLow = info.playerlevel < neededLevel;
    costButton(this.body, {
      look: 'yellow',
      currency: 'diamond',
      price: info.needdiamond,
      text: t('创建'),
      width: 260,
      centerX: 0,
      bottom: 84,
      disabled: isLevelTooLow,
      onTap: confirm,
    });
    const text = isLevelTooLow ? t('你的等级需要达到x级才可创建军团', [neededLevel]) : t('创建公会需要达到荣耀黄金段位');
    label(this.body, { look: 'caption', text, width: 560, centerX: 0, bottom: 42, align: 'center', overflow: 'shrink' });
  }
}
