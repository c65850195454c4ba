/*
 * Draws the chosen line-up: tabs, name, buttons, a fixed row of dice slots and the active
 * combination skills. The slots are made once in the constructor and setGroup refills them in
 * place, while the skill labels are cleared and made anew each time. Swap mode just animates the
 * slots; the owner decides what a tap means.
 */
import { ActiveComboSkillLabel, FormationDice } from '../../../common';
import { button, label, Node, type NodeOptions, picture, row, tween } from '../../../engine';
import type { DiceEntity, DiceGroup } from '../../../model';
import { lineUpSize } from '../../../protocol';
import { t } from '../../../tables';
import { DiceGroupTabNavigator } from './groupTabs';

/** The chosen line-up. Emits '.formation.dice.select' with a die and '.combo.skill.show'. */
export class FormationPanel extends Node {
  readonly tab = new DiceGroupTabNavigator(this, { x: 20, y: 16 });
  readonly nameBg = picture(this, {
    src: 'diceres/dice_name_bg.png',
    slice: '10,15,12,15',
    x: 284,
    y: 22,
    width: 170,
    height: 42,
  });
  readonly nameTxt = label(this.nameBg, {
    look: 'caption',
    width: 150,
    height: 36,
    x: 10,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
  });
  readonly btnShare = button(this, { skin: 'diceres/btnshare.png', x: 464, y: 18 });
  readonly btnRecommend = button(this, { look: 'yellow-small', text: t('冠军阵容'), x: 522, y: 20, width: 150 });
  /** Opens the awakening materials; not offered at present. */
  readonly btnBag = button(this, { skin: 'diceres/btnbag.png', right: 20, y: 254, visible: false });
  readonly hbox = row(this, { space: 8, centerX: 0, y: 80 });
  private readonly skillBox = row(this, { space: 10, x: 26, align: 'middle' });

  constructor(parent: Node, options?: NodeOptions) {
    super(parent, { width: 690, height: 316, ...options });
    // The fields above are already children by now, so the background has to be put under them.
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width: 690, height: 316, under: true });
    for (let slot = 0; slot < lineUpSize; slot++)
      new FormationDice(this.hbox).on('.click', (die?: DiceEntity) => this.emit('.formation.dice.select', die));
  }

  get slots(): FormationDice[] {
    // The cast holds only while nothing but dice slots is added to hbox.
    return this.hbox.children as FormationDice[];
  }

  /** The slots wobble in swap mode. */
  set isSwapping(value: boolean) {
    this.slots.forEach((slot, i) => {
      const tilt = i % 2 ? 2 : -2;
      tween.cancel(slot);
      slot.origin.set(slot.width / 2, slot.height / 2);
      // A cancelled tween can leave a slot tilted, so it is set upright before a new one starts or
      // when the mode ends.
      slot.angle = 0;
      // Slot 0 swings from 0 to -2, then to 2 and back to 0; slot 1 does the reverse, so
      // neighbours lean opposite ways.
      if (value) tween(slot).to({ angle: tilt }, 140).to({ angle: -tilt }, 280).to({ angle: 0 }, 140).repeat();
    });
  }

  setGroup({ diceGroup, groupname, comboskillList }: DiceGroup): void {
    this.slots.forEach((slot, i) => {
      slot.show(diceGroup[i]);
    });
    this.nameTxt.text = groupname;
    this.skillBox.clear();
    label(this.skillBox, { look: 'caption', text: t('组合技：') });
    if (!comboskillList.groupList.length) label(this.skillBox, { look: 'caption', color: '#a9c4f2', text: t('暂未激活组合技') });
    for (const skill of comboskillList.skillList) {
      new ActiveComboSkillLabel(this.skillBox, skill).on('.combo.skill.show', () => this.emit('.combo.skill.show'));
    }
    // Measured after the labels are in, to keep the middle at 281: a height of 40 gives 261.
    this.skillBox.y = 281 - this.skillBox.height / 2;
  }
}
