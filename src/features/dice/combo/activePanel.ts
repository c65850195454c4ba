import { CloseType, paper, StageClosePanel, showDiceInfo } from '../../../common';
import { column, markup, Node, picture, row, scroll } from '../../../engine';
import { type ComboSkillActiveVo, type DiceEntity, diceList } from '../../../model';
import { ColorEnum, Locale, type SyncytiumdiceVo, type SyncytiumskillVo, t } from '../../../tables';
import { InfoMode } from '../info/choices';
import { SmallDice } from '../smallDice';
import { comboValue } from '../values';
import { SkillCard } from './skillCard';

const cardWidth = 601;
const rowHeight = 105;

export const diceOf = (group: SyncytiumdiceVo) => group.diceids.flatMap((id) => diceList.getDiceAlways(id) ?? []);

export const explain = (die?: DiceEntity) => die && showDiceInfo(die, InfoMode.viewOnly);

/** The dice that stand together, and what they get for it. */
class ActiveComboSkillDiceGroupElement extends Node {
  constructor(parent: Node, index: number, group: SyncytiumdiceVo, skill: SyncytiumskillVo) {
    super(parent, { width: cardWidth, height: rowHeight });
    if (index % 2 === 0)
      picture(this, {
        src: 'comboskill/combo_skill_bg.png',
        slice: '40,40,40,40',
        x: 8,
        width: cardWidth - 16,
        height: rowHeight,
      });
    const dice = row(this, { x: 26, y: 22, space: 15 });
    for (const die of diceOf(group)) {
      const icon = new SmallDice(dice, { width: 65, height: 65, isPlain: true });
      icon.setInfo(die);
      icon.on('.click', explain);
    }
    const text = Locale.getHtmlString('组合技的数值', [group.describe, ColorEnum.COLOR_GREEN_TEXT, comboValue(skill, group)]);
    markup(this, { look: 'caption', text: text ?? '', x: 425, width: 160, height: rowHeight, valign: 'middle', wrap: true });
  }
}

class ActiveComboSkillElement extends SkillCard {
  constructor(parent: Node, { syncytiumskill: skill, dicegroupList, level }: ComboSkillActiveVo) {
    super(parent, cardWidth);
    if (!skill) return;
    this.showSkill(skill, level);
    const groups = column(this.content);
    dicegroupList.forEach((group, i) => void new ActiveComboSkillDiceGroupElement(groups, i, group, skill));
    this.unfold(dicegroupList.length * rowHeight);
  }
}

/** The combo skills of a line-up, with the dice that wake them. */
export class ActiveComboSkillPanel extends StageClosePanel {
  constructor(skills: ComboSkillActiveVo[]) {
    super({ height: 758, title: t('组合技效果'), closeType: CloseType.both });
    const ground = paper(this, { y: 70, across: 30, down: 110 });
    const area = scroll(ground, { y: 10, width: ground.width, height: ground.height - 20 });
    const cards = column(area.content, { x: (ground.width - cardWidth) / 2, y: 20, space: 30 });
    for (const skill of skills) new ActiveComboSkillElement(cards, skill);
    area.height = Math.min(area.height, cards.y + cards.height + 20);
    this.height = area.height + 130;
  }
}
