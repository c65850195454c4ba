import { type Button, box, button, column, grid, label, Node, type Picture, picture, stage, type Touch } from '../../engine';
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
import { openers } from '../openers';
import { MusicPlayer } from '../platform/musicPlayer';
import { CloseType, paper, StageClosePanel } from '../windows/windows';

const viewOnly = 1;

/** The rows of a chest item, if it is one that this player can see into. */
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

/** A bubble that goes away with the next tap anywhere. */
function showUntilTap(bubble: Node): void {
  bubble.visible = true;
  const hide = () => {
    stage.off('tap', hide);
    if (!bubble.destroyed) bubble.visible = false;
  };
  stage.on('tap', hide);
}

/** A chest stands on the window's upper edge, in its own light. */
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
  }

  private addOdds(lines: string[]): void {
    const help = button(this.body, { skin: 'library/btn_help.png', x: 30, y: 30 });
    const bubble = picture(this.body, { ...bubbleGround, x: 94, y: 24, visible: false });
    picture(bubble, { src: 'scene/arraw_left.png', x: -12, y: 18 });
    const texts = column(bubble, { x: 14, y: 12, space: 6 });
    for (const text of [t('开箱概率：'), ...lines]) label(texts, { look: 'paperSmall', text });
    bubble.resize(Math.max(140, texts.width + 28), texts.height + 24);
    help.on('tap', (touch: Touch) => {
      touch.stop();
      this.body.add(bubble);
      showUntilTap(bubble);
    });
  }
}

const line = { width: 288, height: 84 };

/** Something in a chest: its picture, how much of it, and what it is. */
class ContentLine extends Node {
  constructor(
    parent: Node,
    src: string | undefined,
    name: string | undefined,
    amount: { text: string | number; color?: string; stroke?: string },
  ) {
    super(parent, line);
    picture(this, { ...line, src: 'library/input_bg.png', slice: '20,20,20,20' });
    picture(this, { src, x: 12, y: 9, width: 62, height: 62, fit: 'grow' });
    label(this, { look: 'heading', x: 86, y: 8, height: 40, valign: 'middle', ...amount });
    label(this, { look: 'paper', size: 20, x: 86, y: 46, width: 190, text: name, overflow: 'shrink' });
  }
}

/** So many dice of a quality. A tap on its button emits '.click' with the place of the button on the stage. */
class TreasureDiceElement extends ContentLine {
  constructor(parent: Node, { quality, num, displaytype, display }: TreasureDiceVo) {
    super(parent, `library/dice_icon_${quality}.png`, t('x个xx骰子', [t(`dice_qulity_name_${quality}`)]), {
      text: `${displaytype === 1 ? 'x0-' : 'x'}${num}`,
      color: ColorEnum.getColorByDiceQuality(quality),
      stroke: ColorEnum.getStrokeByDiceQuality(quality),
    });
    if (display !== 1) return;
    const help = button(this, { skin: 'library/btn_help.png', scale: 0.7, right: 10, y: 8 });
    help.on('tap', (touch: Touch) => {
      touch.stop();
      this.emit('.click', help.toStage(help.width / 2, 0));
    });
  }
}

/** How many dice stand side by side, by their number. */
const perRow = (count: number) => (count < 5 || count > 10 ? 6 : Math.ceil(count / 2));

/** What a chest holds. */
export class TreasurePanel extends ChestWindow {
  readonly levelTxt: Node;

  constructor(itemId: number, options: ChestOptions = {}) {
    const chest = chestOf(itemId)!;
    const { foot = 0 } = options;
    super(520 + foot, chest, options);
    const { treasure } = chest;
    const ground = paper(this, { y: 110, across: 30, down: 240 + foot });
    const content = grid(ground, { columns: 2, spaceX: 12, spaceY: 12, centerX: 0, y: 18 });
    for (const { article, num } of treasure.rewardList) new ContentLine(content, article?.iconUrl, article?.name, { text: num });
    for (const band of treasure.diceList) {
      new TreasureDiceElement(content, band).on('.click', ({ x, y }: { x: number; y: number }) => this.showDice(band, x, y));
    }
    this.height = content.height + 278 + foot;
    const note = t('等级越高获得奖励越多');
    this.levelTxt = label(this.body, { look: 'caption', text: note, centerX: 0, bottom: 16, visible: treasure.level !== 0 });
    if (treasure.level !== 0) this.btnConfirm.bottom = 48;
    this.on('enter', () => MusicPlayer.playSound('chestclick'));
  }

  private showDice(band: TreasureDiceVo, stageX: number, stageY: number): void {
    const tip = this.body.fromStage(stageX, stageY);
    const bubble = picture(this.body, bubbleGround);
    const icons = grid(bubble, { centerX: 0, y: 44, columns: perRow(band.diceList.length), spaceX: 5, spaceY: 5 });
    for (const { article } of band.diceList) picture(icons, { src: article?.iconUrl, width: 100, height: 100, fit: 'inside' });
    const heading = label(bubble, { look: 'paperSmall', centerX: 0, y: 12, text: t('随机获得以下一种骰子') });
    bubble.resize(Math.max(icons.width, heading.textWidth) + 24, icons.height + 60);
    const edge = this.body.fromStage(0, 0).x;
    const furthest = edge + stage.width - bubble.width;
    bubble.position.set(Math.min(Math.max(tip.x - bubble.width / 2, edge), furthest), tip.y - bubble.height - 16);
    picture(bubble, { src: 'scene/arraw_down.png', x: tip.x - bubble.x - 10, y: bubble.height - 2 });
    showUntilTap(bubble);
  }
}

/** Every die that a chest can give. */
export class TreasureListPanel extends ChestWindow {
  constructor(itemId: number, { hasCounts = true, ...options }: ChestOptions & { hasCounts?: boolean } = {}) {
    const chest = chestOf(itemId)!;
    super(708, chest, options);
    paper(this, { y: 100, across: 27, down: 262 });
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
    if (dice) openers.dice(dice, viewOnly);
  });
}
