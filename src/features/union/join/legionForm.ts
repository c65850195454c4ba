/*
 * Holds the part of a union form that deals with its emblem and entry rules. A subclass calls
 * addRules to add the three lines, and later reads the current choices back through rules.
 */
import { button, type Picture, type Tabs } from '../../../engine';
import { t } from '../../../tables';
import { emblem, radioButtons, Stepper, stepThrough } from '../cells';
import { FormPanel } from '../formPanel';
import { emblemIcon, type TotemsInfo, type TotemsVo } from '../model/unions';
import { ReplaceTotems } from './replaceTotems';

export interface LegionRules {
  iconid: number;
  /** A `JoinMode`. */
  joinstatus: number;
  needtrophy: number;
}

/** What a union's founder decides and its officers change: the emblem, and who may join. */
export class LegionForm extends FormPanel {
  /**
   * Kept beside the picture, which is only given an image and not the id; showEmblem sets both
   * together.
   */
  private iconid = 0;
  private icon: Picture | undefined;
  private joining: Tabs | undefined;
  private trophies: Stepper | undefined;

  protected addRules(info: TotemsInfo, { iconid, joinstatus, needtrophy }: LegionRules): void {
    const line = this.addLine('军团图腾');
    this.icon = emblem(line, { x: 4, y: 4, size: 76 });
    // Needs icon to be set already, or the id would be stored without its picture being shown.
    this.showEmblem(iconid);
    const change = () => new ReplaceTotems(info, ({ totemsid }: TotemsVo) => this.showEmblem(totemsid)).openAlert();
    button(line, { look: 'blue-small', text: t('更换'), x: 214, centerY: 0, width: 146, onTap: change });
    // The radio index is used as the JoinMode itself, so the options must stay in the order of its
    // values.
    this.joining = radioButtons(this.addLine('成员加入'), [t('需要批准'), t('任何人')], { centerY: 0, index: joinstatus });
    this.trophies = new Stepper(this.addLine('所需奖杯'), { centerY: 0, value: needtrophy, step: stepThrough(info.trophy) });
  }

  protected get rules(): LegionRules {
    const { iconid, joining, trophies } = this;
    return { iconid, joinstatus: joining?.index ?? 0, needtrophy: trophies?.value ?? 0 };
  }

  private showEmblem(iconid: number): void {
    this.iconid = iconid;
    if (this.icon) this.icon.src = emblemIcon(iconid);
  }
}
