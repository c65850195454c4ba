/*
 * Draws a combo skill as a title bar that can unfold a body below it. SkillCard owns the frame and
 * the texts, and its height follows from what unfold is told, not from measuring `content`.
 * ComboSkillCard fills `content` with one row of fixed height for each dice group and then unfolds
 * by the number of rows. It is built once from its arguments, so other groups need a new card.
 */
import { column, label, markup, Node, picture, row } from '../../engine';
import type { DiceEntity } from '../../model';
import { ColorEnum, Locale, type SyncytiumdiceVo, type SyncytiumskillVo } from '../../tables';
import { type DiceInfoOptions, InfoMode, openers } from '../openers';
import { comboValue } from '../tableValues';
import { SmallDice } from './diceIcons';

const titleHeight = 96;
const margin = 12;

/** The card of a combo skill: its name, level and effect, and below them `content` for its dice groups. */
export class SkillCard extends Node {
  /**
   * Begins 30 above the lower edge of the title. The head is added later and so covers the
   * overlap, which leaves no gap between the two.
   */
  private readonly bodyBg = picture(this, { slice: '25,25,25,25', y: titleHeight - 30 });
  readonly content = new Node(this, { y: titleHeight + margin });
  readonly head = new Node(this, { height: titleHeight });
  private readonly titleBg = picture(this.head, { slice: '25,25,30,25' });
  private readonly heading = row(this.head, { x: 22, y: 10, space: 12, align: 'middle' });
  private readonly nameTxt = label(this.heading, { look: 'value', size: 28, color: ColorEnum.COLOR_YELLOW_TEXT });
  private readonly levelTxt;
  private readonly describeTxt = markup(this.head, { look: 'caption', x: 22, y: 48, height: 38, valign: 'middle' });

  constructor(parent: Node | null, width: number, room = 20) {
    super(parent, { width, height: titleHeight });
    this.head.width = width;
    this.titleBg.resize(width, titleHeight);
    const plate = picture(this.heading, { src: 'comboskill/levelbg.png', slice: '0,20,0,20', width: 80 });
    this.levelTxt = label(plate, { look: 'amount', width: 80, height: 32, align: 'center', valign: 'middle' });
    // `room` is what stays free at the right: a card 601 wide leaves 601 - 22 - 20 = 559 for the
    // text, which shrinks if it is longer.
    this.describeTxt.width = width - 22 - room;
    this.describeTxt.overflow = 'shrink';
  }

  showSkill(skill: SyncytiumskillVo, level: number): void {
    this.titleBg.src = `comboskill/combo_title_${skill.quality}.png`;
    this.bodyBg.src = `comboskill/combo_bg_${skill.quality}.png`;
    this.nameTxt.text = skill.name;
    this.levelTxt.text = `Lv.${level}`;
    this.describeTxt.text = skill.describe;
  }

  /** Opens the card for content of this height, or closes it at 0. */
  protected unfold(contentHeight: number): void {
    // The margin counts above and below the content. A content height of 210 gives 96 + 210 + 24 =
    // 330, and the body, which starts at 66, becomes 264 high. At 0 only the 96 of the title
    // remain.
    const height = contentHeight ? titleHeight + contentHeight + 2 * margin : titleHeight;
    this.content.visible = this.bodyBg.visible = contentHeight > 0;
    this.bodyBg.resize(this.width, height - this.bodyBg.y);
    this.height = height;
  }
}

const cardWidth = 601;
const rowHeight = 105;

/** Dice that form a combo, and the table row that says what they get for it. */
export interface ComboGroup {
  group: SyncytiumdiceVo;
  dice: readonly DiceEntity[];
}

/** An active combo skill with the dice groups that activate it; a tap on a die explains the die. */
export class ComboSkillCard extends SkillCard {
  constructor(parent: Node, skill: SyncytiumskillVo, level: number, groups: readonly ComboGroup[], options?: DiceInfoOptions) {
    super(parent, cardWidth);
    this.showSkill(skill, level);
    const rows = column(this.content);
    for (const [index, { group, dice }] of groups.entries()) {
      const line = new Node(rows, { width: cardWidth, height: rowHeight });
      const ground = { slice: '40,40,40,40', x: 8, width: cardWidth - 16, height: rowHeight };
      // Even indexes get a ground, so the rows alternate, beginning with a shaded one.
      if (index % 2 === 0) picture(line, { src: 'comboskill/combo_skill_bg.png', ...ground });
      // Five dice end at 26 + 5 * 65 + 4 * 15 = 411, just before the text at 425; a sixth would
      // run into it.
      const icons = row(line, { x: 26, y: 22, space: 15 });
      for (const die of dice) {
        const icon = new SmallDice(icons, { width: 65, height: 65, isPlain: true });
        icon.setInfo(die);
        icon.on('.click', () => openers.dice(die, InfoMode.viewOnly, options));
      }
      const text = Locale.getHtmlString('组合技的数值', [group.describe, ColorEnum.COLOR_GREEN_TEXT, comboValue(skill, group)]);
      markup(line, { look: 'caption', text: text ?? '', x: 425, width: 160, height: rowHeight, valign: 'middle', wrap: true });
    }
    // Has to match the height of the lines above: two groups give 210.
    this.unfold(groups.length * rowHeight);
  }
}
