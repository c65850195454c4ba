/*
 * Builds the detail windows of the codex: one for dice, two for monsters and one for the rest, on
 * a shared base that holds the reward area. Each constructor lays out its contents from top to
 * bottom, measuring texts as it goes, and then cuts the window to the height they need, up to a
 * limit. The die's window is the exception in its timing: it stays blank until setInfo brings the
 * praise figures.
 */
import { CloseType, DetailLabel, getHelpContent, ItemGrid, paper, StageClosePanel } from '../../../common';
import { button, column, label, markup, Node, type Picture, picture, row, scroll } from '../../../engine';
import type { STreasureBook } from '../../../model';
import { type Message, Quality, RewardState } from '../../../protocol';
import {
  AppConfig,
  ColorEnum,
  type DiceDetailVo,
  type KnowledgeVo,
  type MonsterSkillVo,
  type MonsterVo,
  parseReward,
  t,
} from '../../../tables';
import { LikeButton } from '../likeButton';
import { DicePortrait } from '../portrait';
import { DiceDetailGroupElement } from '../recommend/lineUpElement';
import { viewDie } from '../viewDie';

/**
 * The text stands to the right of the picture, from 176 to 606.
 */
const textLeft = 176;
const textWidth = 430;

/** Short Chinese names are spaced out. */
const spaced = (name: string) => (name.length <= 4 && /^\p{Script=Han}+$/u.test(name) ? [...name].join(' ') : name);

function caption(parent: Node, text: string, y: number): Picture {
  const sign = picture(parent, { src: 'diceres/recommend_label.png', slice: '12,16,16,16', y, x: 8, width: 200, height: 46 });
  label(sign, { look: 'value', text, width: 180, height: 40, x: 10, align: 'center', valign: 'middle', overflow: 'shrink' });
  return sign;
}

/** The tags of a die or monster, in one row. */
function tags(parent: Node, icons: readonly string[], words: readonly string[], y: number): void {
  // Icons and words belong together by index. An empty word is skipped without shifting the rest:
  // for words A, empty, C the tags use icons 0 and 2.
  const plates = row(parent, { x: textLeft, y, space: 10 });
  words.forEach((word, i) => {
    if (word) new DetailLabel(plates, { src: icons[i] }).setInfo(word);
  });
}

/** Where a die is found: one label for each source, in as many lines as they need. */
function dropLabels(parent: Node, drops: readonly string[], width: number): Node {
  const area = new Node(parent, { width });
  // When letter is 1 the plates widen with their text; otherwise all are 130 wide and long text
  // shrinks.
  const grows = AppConfig.LANG_PACK_VO?.letter === 1;
  let [x, y] = [0, 0];
  for (const drop of drops) {
    const plate = picture(area, { src: 'diceres/dropbg.png', slice: '12,16,14,16', height: 44 });
    const text = label(plate, { look: 'paper', size: 20, text: drop, height: 40, align: 'center', valign: 'middle' });
    // The text is measured before it gets a width and may shrink. When plates grow, a text of 150
    // makes one of 170, and a text of 90 still gets 130.
    plate.width = grows ? Math.max(130, text.textWidth + 20) : 130;
    text.set({ width: plate.width });
    text.overflow = 'shrink';
    // In a width of 590, plates of 130 start at 0, 142, 284 and 426. A fifth would reach 698, so
    // it begins the next line at y 57.
    if (x + plate.width > width) [x, y] = [0, y + 57];
    plate.position.set(x, y);
    x += plate.width + 12;
  }
  // The last line's top plus one plate: two lines give 57 + 44 = 101.
  area.height = y + 44;
  return area;
}

/**
 * Any state not listed here is shown as locked.
 */
const claimTexts: Record<number, string> = { [RewardState.ready]: '领取', [RewardState.claimed]: '已领取' };

/** The frame of every entry's window. Entries have no rewards at present, so the area for one is hidden. */
export abstract class TreasureDetailBasePanel extends StageClosePanel {
  private readonly rewardArea = row(this.body, { centerX: 0, bottom: 24, space: 16, align: 'middle', visible: false });
  private readonly rewardIcon;
  readonly btnClaim;

  constructor(title: string, height: number, rewardCaption = t('学习奖励')) {
    super({ height, title, closeType: CloseType.both });
    label(this.rewardArea, { look: 'value', text: rewardCaption });
    this.rewardIcon = new ItemGrid(this.rewardArea, { width: 56, height: 56 });
    this.btnClaim = button(this.rewardArea, { look: 'green-small' });
  }

  /**
   * Fills the area but does not make it visible. The button can be pressed only in the ready
   * state.
   */
  showReward({ rewardtype, knowledgeVo: { reward } }: STreasureBook): void {
    // Above the contents, which the subclasses add later.
    this.body.add(this.rewardArea);
    if (reward) this.rewardIcon.setInfo(parseReward(reward));
    this.btnClaim.text = t(claimTexts[rewardtype] ?? '未解锁');
    this.btnClaim.disabled = rewardtype !== RewardState.ready;
  }
}

/** The guide of a die: what it does, where it is found, and line-ups for it. Empty until `setInfo`. */
export class TreasureDiceDetailPanel extends TreasureDetailBasePanel {
  readonly like = new LikeButton(this.body, { x: 24, y: 14 });

  /**
   * 784 is the most this area may take; the constructor lowers it for short guides. It stays
   * hidden until setInfo.
   */
  private readonly area = scroll(this.body, { x: 20, y: 60, width: this.width - 40, height: 784, visible: false });
  private readonly heading: string;

  /** The contents are laid out at once, so that the window keeps its height when they appear. */
  constructor(readonly detail: DiceDetailVo) {
    const { dice, describeList, dropList, groupList } = detail;
    // A detail without a die still gets a window, with normal quality, an empty name and no
    // portrait.
    const { quality = Quality.normal, name = '' } = dice ?? {};
    // The title starts empty because the heading is kept back until setInfo.
    super('', 884, t('解锁奖励'));
    this.heading = `${t(`dice_qulity_name_${quality}`)} · ${name}`;
    const { area } = this;
    const { content } = area;
    const portrait = new DicePortrait(content, { x: 12, y: 22 });
    if (dice) portrait.show(dice);
    const title = label(content, {
      look: 'amount',
      text: name,
      y: 168,
      width: 160,
      height: 30,
      align: 'center',
      overflow: 'shrink',
    });
    title.restyle({ color: ColorEnum.getColorByDiceQuality(quality), stroke: ColorEnum.getStrokeByDiceQuality(quality) });
    tags(content, detail.iconList, detail.iconDesList, 14);
    const story = column(content, { x: textLeft, y: 62, space: 5 });
    for (const text of describeList) label(story, { look: 'caption', text, width: textWidth, wrap: true });

    // Starts below whichever is taller, the portrait with its name or the story. A story 100 high
    // ends at 182, so 214 holds; one 200 high gives 282.
    let y = Math.max(214, story.y + story.height + 20);
    // Without any source the caption is left out too, and the line-ups move up into its place.
    if (dropList.length) {
      caption(content, t('骰子产出'), y);
      const drops = dropLabels(content, dropList, 590);
      drops.position.set(12, y + 60);
      y = drops.y + drops.height + 25;
    }
    caption(content, t('推荐骰组'), y);
    const groups = column(content, { y: y + 60, space: 10 });
    for (const group of groupList) new DiceDetailGroupElement(groups, group).on('.click', viewDie);
    // Groups that end at 700 give an area of 710 and a window of 810. Longer ones scroll within
    // 784, which brings the window back to the 884 it was built with.
    area.height = Math.min(area.height, groups.y + groups.height + 10);
    this.height = area.height + 100;
  }

  /**
   * The heading and the contents appear together with the praise figures, so the player does not
   * see a guide that is half there.
   */
  setInfo(praise: Message<'PraiseInfo'>): void {
    this.like.setInfo(praise);
    this.title = this.heading;
    this.area.visible = true;
  }
}

/** A monster's picture and story, and below them, under a caption, the lines that `fill` adds. */
abstract class TreasureMonsterBaseDetailPanel extends TreasureDetailBasePanel {
  /**
   * fill runs inside this constructor, before a subclass has its own this, so it may use only its
   * argument and the constructor's parameters.
   */
  constructor(monster: MonsterVo, tallest: number, heading: string, fill: (lines: Node) => void) {
    // The window begins at its tallest, and the room for the lines is worked out from that. The
    // spaced name is used in the title only; the label under the picture has it unspaced.
    super(spaced(monster.name), tallest);
    const ground = paper(this, { y: 60, insetX: 30, insetY: 100 });
    picture(ground, { src: monster.iconUrl, x: -14, y: 0, width: 196, height: 196, fit: 'grow' });
    label(ground, { look: 'paper', text: monster.name, y: 168, width: 168, height: 30, align: 'center', overflow: 'shrink' });
    tags(ground, monster.iconList, monster.iconDesList, 16);
    const place = { x: textLeft, y: 62, width: textWidth, wrap: true, leading: 4 };
    const story = label(ground, { ...place, look: 'paper', text: monster.background });
    // The story pushes the caption down once it reaches past the picture and the name, which need
    // 206.
    const y = Math.max(206, story.y + story.textHeight + 10);
    caption(ground, heading, y);
    const area = scroll(ground, { x: 8, y: y + 58, width: 610 });
    const lines = column(area.content, { space: 10 });
    fill(lines);
    // As high as it needs to be, up to its limit.
    area.height = Math.min(lines.height, ground.height - area.y - 16);
    // Set last, since the limit above was taken from the taller window. An area at 330 that is 300
    // high gives 760.
    this.height = area.y + area.height + 130;
  }
}

export class TreasureBossDetailPanel extends TreasureMonsterBaseDetailPanel {
  constructor(boss: MonsterVo) {
    // Adds one card for each skill, in the order of skillList.
    super(boss, 790, t('boss技能'), (lines) => {
      for (const skill of boss.skillList) skillCard(lines, skill);
    });
  }
}

export class TreasureMonsterDetailPanel extends TreasureMonsterBaseDetailPanel {
  constructor(monster: MonsterVo) {
    // The second background text goes here, as the first already stands beside the picture.
    super(monster, 632, t('介绍'), (lines) => {
      label(lines, { look: 'paper', text: monster.background2, width: 600, wrap: true, leading: 6 });
    });
  }
}

function skillCard(parent: Node, { name, describe }: MonsterSkillVo): void {
  const card = picture(parent, { src: 'diceres/des_bg.png', slice: '35,35,35,35', width: 610 });
  label(card, { look: 'value', text: name, y: 14, width: 610, align: 'center' });
  const text = label(card, { look: 'caption', text: describe, x: 25, y: 54, width: 560, wrap: true, leading: 6 });
  // The card can be sized only after its text has wrapped: a text 60 high gives 54 + 60 + 26 =
  // 140.
  card.height = text.y + text.textHeight + 26;
}

/** A mode or one of the basics. */
export class TreasureCommonDetailPanel extends TreasureDetailBasePanel {
  constructor({ name, picUrl, describe }: KnowledgeVo) {
    super(name || t('详细信息'), 882);
    const ground = paper(this, { y: 60, insetX: 30, insetY: 100 });
    picture(ground, { src: picUrl, x: 12, y: 14, width: ground.width - 24, height: 216, fit: 'grow' });
    caption(ground, t('介绍'), 246);
    // 326 is the area's own top at 306 and 20 left free below it.
    const area = scroll(ground, { x: 20, y: 306, width: 590, height: ground.height - 326 });
    const text = markup(area.content, { look: 'paper', text: getHelpContent(describe, 22), width: 586, wrap: true, leading: 8 });
    // A short text shrinks the area, and with it the window: 200 high gives 306 + 200 + 130 = 636.
    // A longer one scrolls.
    area.height = Math.min(text.textHeight, area.height);
    this.height = area.y + area.height + 130;
  }
}
