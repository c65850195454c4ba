/*
 * Draws a line-up as a card, and joins such a card with a button to form a row in a list of
 * line-ups. The frame and the dice icons are built once; `setInfo` refills the name and icons and
 * rebuilds the combo skills, so a card can change its line-up at will. A row remembers the line-up
 * it shows, and its button hands that one to `choose`.
 */
import { ActiveComboSkillLabel, DiceIcon } from '../../common';
import { button, label, Node, type NodeOptions, picture, type Row, row } from '../../engine';
import type { DiceGroup } from '../../model';
import { t } from '../../tables';

const diceCount = 5;

/** A line-up: its name, its dice and the combo skills that they activate. */
export class LineUpCard extends Node {
  private readonly nameTxt;
  private readonly dice;
  private readonly skills;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { width: 580, height: 260, ...options });
    // Read back after `options` were applied: a row asks for a height of 340 to make room for its
    // button, and the background must follow.
    const { width, height } = this;
    picture(this, { src: 'library/grid_bg_1.png', slice: '20,20,20,20', width, height });
    picture(this, { src: 'library/jiemian8.png', slice: '15,15,15,15', x: 4, y: 4, width: width - 8, height: 56 });
    const plate = picture(this, { src: 'diceres/dice_name_bg.png', x: 14, y: 11 });
    this.nameTxt = label(plate, { look: 'caption', width: 170, height: 36, centerX: 0, align: 'center', valign: 'middle' });
    this.nameTxt.overflow = 'shrink';
    const line = row(this, { space: 18, y: 84, centerX: 0 });
    this.dice = Array.from({ length: diceCount }, () => new DiceIcon(line, { width: 86, height: 86 }));
    for (const icon of this.dice) icon.showTip = true;
    picture(this, { src: 'comboskill/combo_line.png', centerX: 0, y: 190 });
    this.skills = row(this, { space: 10, x: 24, y: 202, height: 46, align: 'middle' });
  }

  setInfo({ groupname, diceGroup, comboskillList }: DiceGroup): void {
    this.nameTxt.text = groupname;
    // Goes by the five icons, not by the dice, so a sixth die would not be drawn.
    this.dice.forEach((icon, i) => {
      icon.setInfo(diceGroup[i]);
    });
    // The number of skills varies; without this, those of the former line-up would stay.
    this.skills.clear();
    label(this.skills, { look: 'caption', text: t('组合技：') });
    if (!comboskillList.groupList.length) label(this.skills, { look: 'caption', color: '#a9c4f2', text: t('暂未激活组合技') });
    else for (const skill of comboskillList.skillList) new ActiveComboSkillLabel(this.skills, skill);
  }
}

/** A line-up to take instead. */
export class DiceGroupElement extends Node implements Row<DiceGroup> {
  private readonly card = new LineUpCard(this, { height: 340 });
  private group: DiceGroup | undefined;

  constructor(parent: Node, choose: (group: DiceGroup) => void) {
    super(parent, { width: 580, height: 340 });
    // Looks up the line-up at the time of the tap, and does nothing before the first `show`.
    const onTap = () => this.group && choose(this.group);
    button(this, { look: 'yellow', text: t('替换上阵'), width: 250, centerX: 0, bottom: 14, onTap });
  }

  show(group: DiceGroup): void {
    this.group = group;
    this.card.setInfo(group);
  }
}
