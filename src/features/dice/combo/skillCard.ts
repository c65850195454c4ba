/*
 * The frame shared by combo skill cards: a title with name, level and description, above a body
 * that can be opened. Subclasses put their rows into `content`, call `showSkill` for the title and
 * pass the height of the rows to `unfold`.
 */
import { label, markup, Node, picture } from '../../../engine';
import type { SyncytiumskillVo } from '../../../tables';

const titleHeight = 96;
const margin = 12;

/** The card of a combo skill: who it is, and below what its dice groups have. */
export class SkillCard extends Node {
  /**
   * Starts at 96 - 30 = 66, behind the lower edge of the title, so that no gap shows between them.
   * It is created before `head` and therefore lies beneath it.
   */
  private readonly bodyBg = picture(this, { slice: '25,25,25,25', y: titleHeight - 30 });
  readonly content = new Node(this, { y: titleHeight + margin });
  readonly head = new Node(this, { height: titleHeight });
  private readonly titleBg = picture(this.head, { slice: '25,25,30,25' });
  private readonly nameIcon = picture(this.head, { x: 8, y: -14, width: 192, height: 67, fit: 'inside' });
  private readonly levelTxt;
  private readonly describeTxt = markup(this.head, { look: 'caption', x: 22, y: 48, height: 38, valign: 'middle' });

  /**
   * `room` is what the description leaves free on the right for a subclass's buttons: a width of
   * 671 with 245 of room gives it 671 - 22 - 245 = 404.
   */
  constructor(parent: Node | null, width: number, room = 20) {
    super(parent, { width, height: titleHeight });
    this.head.width = width;
    this.titleBg.resize(width, titleHeight);
    const plate = picture(this.head, { src: 'comboskill/levelbg.png', slice: '0,20,0,20', width: 80, x: 206, y: 10 });
    this.levelTxt = label(plate, { look: 'amount', width: 80, height: 32, align: 'center', valign: 'middle' });
    this.describeTxt.width = width - 22 - room;
    this.describeTxt.overflow = 'shrink';
  }

  showSkill(skill: SyncytiumskillVo, level: number): void {
    this.titleBg.src = `comboskill/combo_title_${skill.quality}.png`;
    this.bodyBg.src = `comboskill/combo_bg_${skill.quality}.png`;
    this.nameIcon.src = skill.nameIcon;
    this.levelTxt.text = `Lv.${level}`;
    this.describeTxt.text = skill.describe;
  }

  /** Opens the card to so much content, or closes it. */
  protected unfold(content: number): void {
    // Content 280 high gives 96 + 280 + 24 = 400, of which the background covers 400 - 66 = 334.
    // Zero leaves the bare title of 96.
    const height = content ? titleHeight + content + 2 * margin : titleHeight;
    this.content.visible = this.bodyBg.visible = content > 0;
    this.bodyBg.resize(this.width, height - this.bodyBg.y);
    this.height = height;
  }
}
