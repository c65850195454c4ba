import { addMsg, costButton, limitText } from '../../../common';
import { button, input, label, picture } from '../../../engine';
import type { RequestFields } from '../../../protocol';
import { t } from '../../../tables';
import { along, choice, emblem, Stepper } from '../cells';
import { FormPanel } from '../formPanel';
import { emblemIcon, type TotemsInfo, type TotemsVo } from '../model/unions';
import { longestName } from './recommendPanel';
import { ReplaceTotems } from './replaceTotems';

const neededLevel = 5;
const usualTrophies = 1000;

/** Founds a union. */
export class CreateLegion extends FormPanel {
  constructor(info: TotemsInfo, found: (union: RequestFields<'CREATE_LEGION_INFO'>, price: number) => void) {
    super({ title: t('创建军团'), lines: 4, foot: 190 });
    const ground = picture(this.addLine('军团名称'), { src: 'library/input_bg.png', slice: '15,15,15,15', centerY: 0 });
    ground.resize(340, 54);
    const name = input(ground, { x: 14, width: 312, height: 50, look: 'paper', size: 24 });
    name.on('change', () => {
      name.text = limitText(name.text, longestName);
    });

    let iconid = info.listtotems[0]?.totemsid ?? 0;
    const emblemLine = this.addLine('军团图腾');
    const icon = emblem(emblemLine, { x: 4, y: 4, size: 76, iconid });
    const choose = ({ totemsid }: TotemsVo) => {
      iconid = totemsid;
      icon.src = emblemIcon(totemsid);
    };
    const change = () => new ReplaceTotems(info, choose).openAlert();
    button(emblemLine, { look: 'blue-small', text: t('更换'), x: 110, centerY: 0, width: 140, onTap: change });
    const joining = choice(this.addLine('成员加入'), [t('需要批准'), t('任何人')], { centerY: 0 });
    const trophies = new Stepper(this.addLine('所需奖杯'), { centerY: 0, value: usualTrophies, step: along(info.trophy) });

    const confirm = () => {
      if (info.isFlag()) {
        addMsg(t('创建公会需要达到荣耀黄金段位'));
        return;
      }
      this.closePanel();
      found({ iconid, name: name.text, joinstatus: joining.index, needtrophy: trophies.value }, info.needdiamond);
    };
    const isTooYoung = info.playerlevel < neededLevel;
    costButton(this.body, {
      look: 'yellow',
      currency: 'diamond',
      price: info.needdiamond,
      text: t('创建'),
      width: 260,
      centerX: 0,
      bottom: 84,
      disabled: isTooYoung,
      onTap: confirm,
    });
    const text = isTooYoung ? t('你的等级需要达到x级才可创建军团', [neededLevel]) : t('创建公会需要达到荣耀黄金段位');
    label(this.body, { look: 'caption', text, width: 560, centerX: 0, bottom: 42, align: 'center', overflow: 'shrink' });
  }
}
