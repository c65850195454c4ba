/*
 * Makes a tappable name plate that is fitted to its text once, when it is built.
 */
import { type Label, label, Node, type NodeOptions, type Picture, picture } from '../../engine';
import type { SyncytiumskillVo } from '../../tables';

const margin = 20;

/** The name of a combo skill that a line-up activates. A tap emits '.combo.skill.show' with the skill. */
export class ActiveComboSkillLabel<Skill extends { syncytiumskill?: SyncytiumskillVo }> extends Node {
  private readonly ground: Picture = picture(this, { slice: '0,20,0,20' });
  private readonly nameTxt: Label = label(this, { look: 'caption', centerX: 0, centerY: -2 });

  constructor(
    parent: Node | null | undefined,
    readonly skill: Skill,
    options?: NodeOptions,
  ) {
    super(parent, options);
    // Without a table row the plate still appears, with no name and the ground of quality 1.
    const { name = '', quality = 1 } = skill.syncytiumskill ?? {};
    this.nameTxt.text = name;
    this.ground.src = `comboskill/combo_name_bg_${quality}.png`;
    // Needs the text to be set already. A name 75.4 wide would give 96 and is raised to 110; one
    // of 120.2 gives 121 + 20 = 141.
    this.resize(Math.max(110, Math.ceil(this.nameTxt.textWidth) + margin), 46);
    this.ground.resize(this.width, this.height);
    this.on('tap', () => this.emit('.combo.skill.show', skill));
  }
}
