import {
  type Button,
  box,
  button,
  column,
  grid,
  label,
  Node,
  type Picture,
  type Point,
  picture,
  row,
  stage,
  type Touch,
} from '../../engine';
import { diceList, userInfo } from '../../model';
import {
  AppConfig,
  type ArticleEntity,
  type ArticleVo,
  ColorEnum,
  DataBase,
  type TreasureDiceVo,
  type TreasureVo,
  t,
} from '../../tables';
import { InfoMode, openers } from '../openers';
import { MusicPlayer } from '../platform/musicPlayer';
import { CloseType, paper, StageClosePanel } from '../windows/windows';

/** The table rows of a chest item; undefined if there is none for the player's level. */
export function chestOf(itemId: number): { article: ArticleVo; treasure: TreasureVo } | undefined {
  const article = DataBase.getElementById('article', itemId);
  const treasure = article && DataBase.getTreasureByArticleId(article.secondid, userInfo.level);
  return article && treasure && { article, treasure };
}

export interface ChestOptions {
  confirm?: () => void;
  /** On the button, in place of "确定". */
  label?: string;
  /** Room between the contents and the button, for windows that say more. */
  foot?: number;
}

/** Puts a chest, in its own light, on the window's upper edge. */
export function chestOnTop({ body }: StageClosePanel, src: string): Picture {
  const light = `${AppConfig.BG_URL}reveal_light.png`;
  picture(body, { src: light, under: true, centerX: 0, y: -240, width: 380, height: 380, touchable: false });
  return picture(body, { src, centerX: 0, y: -146, width: 176, height: 176, fit: 'grow', touchable: false });
}

const bubbleGround = { src: 'scene/cup_num_bg.png', slice: '15,15,15,15' };

/** What both windows about a chest have: its name, its picture above the frame, its odds and a button. */
abstract class ChestWindow extends StageClosePanel {
  readonly chest: Picture;
  readonly btnConfirm: Button;
  private readonly bubbles = new Set<Node>();

  constructor(height: number, { article, treasure }: { article: ArticleVo; treasure: TreasureVo }, options: ChestOptions) {
    super({ height, closeType: CloseType.both, title: article.name });
    this.titleSp.top = 22;
    this.chest = chestOnTop(this, treasure.iconUrl);
    const { confirm, label: text = t('确定') } = options;
    const onTap = () => {
      confirm?.();
      this.closePanel();
    };
    this.btnConfirm = button(this.body, { look: 'yellow', text, centerX: 0, bottom: 40, onTap });
    if (treasure.publicityList.length) this.addOdds(treasure.publicityList);
    this.on('leave', this.hideBubbles, this);
  }

  /** Shows a bubble above everything else in the window, until the next tap anywhere. */
  protected showBubble(bubble: Node): void {
    this.hideBubbles();
    this.bubbles.add(this.body.add(bubble));
    bubble.visible = true;
    stage.on('tap', this.hideBubbles, this);
  }

  private hideBubbles(): void {
    stage.off('tap', this.hideBubbles, this);
    for (const bubble of this.bubbles) bubble.visible = false;
  }

  private addOdds(lines: string[]): void {
    const help = button(this.body, { name: 'btnRate', skin: 'library/btn_help.png', x: 540, y: 28 });
    const bubble = picture(this.body, { ...bubbleGround, visible: false });
    const texts = column(bubble, { x: 14, y: 12, space: 6 });
    for (const text of [t('开箱概率：'), ...lines]) label(texts, { look: 'paperSmall', text });
    bubble.resize(Math.max(140, texts.width + 28), texts.height + 24);
    // Beside the button, the bubble would leave the screen.
    bubble.position.set(this.width - bubble.width - 16, help.y + 72);
    picture(bubble, { src: 'scene/arraw_down.png', x: help.x - bubble.x + 16, y: 2, scaleY: -1 });
    help.on('tap', (touch: Touch) => {
      touch.stop();
      this.showBubble(bubble);
    });
  }
}

/** The `displaytype` of a band that brings anything from none to `num` dice. */
const upToCount = 1;
const lineHeight = 84;
const gap = 10;
const itemWidth = 150;
const lineGround = { src: 'library/input_bg.png', slice: '20,20,20,20', height: lineHeight };

/** An item that the chest holds for certain. */
class TreasureItemReward extends Node {
  constructor(parent: Node, { article, num }: ArticleEntity) {
    super(parent, { width: itemWidth, height: lineHeight });
    picture(this, { ...lineGround, width: itemWidth });
    picture(this, { src: article?.iconUrl, x: 8, y: 12, width: 56, height: 56, fit: 'grow' });
    label(this, { look: 'value', text: num, x: 66, width: 78, height: lineHeight - 4, valign: 'middle', overflow: 'shrink' });
  }
}

/** How many dice of a quality the chest brings. A tap on its button emits '.click' with the button's place on the stage. */
class TreasureDiceElement extends Node {
  constructor(parent: Node, { quality, num, displaytype, display }: TreasureDiceVo, width: number) {
    super(parent, { width, height: lineHeight });
    picture(this, { ...lineGround, width });
    picture(this, { src: `library/dice_icon_${quality}.png`, x: 8, y: 9, width: 62, height: 62, fit: 'grow' });
    label(this, {
      look: 'heading',
      text: `${displaytype === upToCount ? 'x0-' : 'x'}${num}`,
      color: ColorEnum.getColorByDiceQuality(quality),
      stroke: ColorEnum.getStrokeByDiceQuality(quality),
      x: 76,
      y: 8,
      width: width - 124,
      height: 40,
      valign: 'middle',
      overflow: 'shrink',
    });
    const name = t('x个xx骰子', [t(`dice_qulity_name_${quality}`)]);
    label(this, { look: 'paper', size: 20, x: 76, y: 46, width: width - 84, text: name, overflow: 'shrink' });
    if (display !== 1) return;
    const help = button(this, { name: 'btnDice', skin: 'library/btn_help.png', width: 40, height: 40, right: 8, y: 6 });
    help.on('tap', (touch: Touch) => {
      touch.stop();
      this.emit('.click', help.toStage(help.width / 2, 0));
    });
  }
}

/** How many columns this number of dice gets. */
const perRow = (count: number) => (count < 5 || count > 10 ? 6 : Math.ceil(count / 2));

/** The bubble with the dice that a band may bring. */
class TreasureShowBoard extends Node {
  /** Fills the bubble and places it above `tip`, a point of its parent, but within the stage. */
  setInfo({ diceList: dice }: TreasureDiceVo, tip: Point): void {
    this.clear();
    const ground = picture(this, bubbleGround);
    // A long list would reach beyond the top of the screen.
    const [side, columns] = dice.length > 24 ? [72, 8] : [100, perRow(dice.length)];
    const icons = grid(ground, { centerX: 0, y: 44, columns, spaceX: 5, spaceY: 5 });
    for (const { article } of dice) picture(icons, { src: article?.iconUrl, width: side, height: side, fit: 'inside' });
    const heading = label(ground, { look: 'paperSmall', centerX: 0, y: 12, text: t('随机获得以下一种骰子') });
    const [width, height] = [Math.max(icons.width, heading.textWidth) + 24, icons.height + 60];
    ground.resize(width, height);
    this.resize(width, height);
    const edge = (this.parent as Node).fromStage(0, 0).x;
    this.position.set(Math.min(Math.max(tip.x - width / 2, edge), edge + stage.width - width), tip.y - height - 16);
    picture(this, { src: 'scene/arraw_down.png', x: tip.x - this.x - 10, y: height - 2 });
  }
}

/** What a chest holds: its certain items at the left, and its bands of dice in rows of two. */
export class TreasurePanel extends ChestWindow {
  readonly levelTxt: Node;
  private readonly board = new TreasureShowBoard(this.body, { visible: false });

  constructor(itemId: number, options: ChestOptions = {}) {
    const chest = chestOf(itemId)!;
    const { foot = 0 } = options;
    super(520 + foot, chest, options);
    const { rewardList, diceList: bands, level } = chest.treasure;
    const ground = paper(this, { y: 110, insetX: 30, insetY: 240 + foot });
    const content = row(ground, { space: gap, align: 'middle', centerX: 0, y: 18 });
    if (rewardList.length) {
      const items = column(content, { space: gap });
      for (const item of rewardList) new TreasureItemReward(items, item);
    }
    const lines = grid(content, { columns: 2, spaceX: gap, spaceY: gap });
    for (const band of bands) {
      new TreasureDiceElement(lines, band, rewardList.length ? 214 : 288).on('.click', ({ x, y }: Point) => {
        this.board.setInfo(band, this.body.fromStage(x, y));
        this.showBubble(this.board);
      });
    }
    this.height = content.height + 278 + foot;
    // A row for all levels leaves `level` out, which is parsed as NaN.
    const growsWithLevel = level > 0;
    this.levelTxt = label(this.body, {
      look: 'caption',
      text: t('等级越高获得奖励越多'),
      centerX: 0,
      bottom: 16,
      visible: growsWithLevel,
    });
    if (growsWithLevel) this.btnConfirm.bottom = 48;
    this.on('enter', () => MusicPlayer.playSound('chestclick'));
  }
}

/** Every die that a chest can give. */
export class TreasureListPanel extends ChestWindow {
  constructor(itemId: number, { hasCounts = true, ...options }: ChestOptions & { hasCounts?: boolean } = {}) {
    const chest = chestOf(itemId)!;
    super(708, chest, options);
    paper(this, { y: 100, insetX: 27, insetY: 262 });
    const bands = chest.treasure.diceList;
    const total = bands.reduce((sum, { diceList: items }) => sum + items.length, 0);
    const isSmall = total === 5 || total === 6;
    const rows = column(this.body, { y: 130, space: 30, align: 'left' });
    for (const { diceList: items, num } of bands) {
      const cells = grid(rows, { columns: isSmall ? 3 : 4, spaceX: isSmall ? 50 : 30, spaceY: 30 });
      for (const item of items) showDie(cells, item, hasCounts ? num : undefined);
    }
    rows.x = (this.width - rows.width) / 2;
    this.height = rows.height + 330;
    label(this.body, { look: 'amount', text: t('购买后从以上传说骰子里随机出1个'), centerX: 0, bottom: 120 });
  }
}

function showDie(parent: Node, { article }: ArticleEntity, count?: number): void {
  const cell = box(parent, { width: 120, height: 138 });
  picture(cell, { src: article?.iconUrl, width: 120, height: 120, fit: 'inside' });
  if (count !== undefined) label(cell, { look: 'value', size: 27, text: `×${count}`, y: 80, width: 120, align: 'right' });
  label(cell, { look: 'paper', text: article?.name, y: 118, width: 120, align: 'center', overflow: 'shrink' });
  cell.on('tap', () => {
    const dice = article?.isdice && diceList.getDiceAlways(article.secondid);
    if (dice) openers.dice(dice, InfoMode.viewOnly);
  });
}
