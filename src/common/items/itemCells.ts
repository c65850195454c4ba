import { type Label, label, Node, type NodeOptions, type Picture, picture } from '../../engine';
import { ArticleEntity, type ArticleVo, ColorEnum } from '../../tables';
import { openers } from '../openers';

/** An item as servers and tables give it: its id and how many of it. */
export interface Item {
  id?: number;
  num?: number;
  state?: number;
}

export const entityOf = (item: Item): ArticleEntity =>
  item instanceof ArticleEntity ? item : new ArticleEntity().setArticleInfo(item);

/** A cell that shows an item. A tap emits '.select' with `vo` and, with `showTip`, explains the item. */
abstract class ItemCell extends Node {
  showTip = false;
  vo: Item | ArticleVo | undefined;

  constructor(parent: Node | null | undefined, { width = 130, height = 130, ...options }: NodeOptions) {
    super(parent, { ...options, width, height });
    this.on('tap', () => {
      this.emit('.select', this.vo);
      if (this.showTip && this.vo) openers.article(this.vo);
    });
  }
}

/** An item's picture and nothing else. */
export class ItemGrid extends ItemCell {
  private readonly icon = picture(this, { fit: 'inside' });

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, options);
    this.icon.resize(this.width, this.height);
  }

  protected override resized(): void {
    this.icon?.resize(this.width, this.height);
  }

  setInfo(item: Item): void {
    this.vo = item;
    this.icon.src = entityOf(item).article?.iconUrl ?? '';
  }
}

const plainGround = 'library/item_bg.png';

/** An item on its ground, with its count. */
export class PackageGrid extends ItemCell {
  readonly bg: Picture;
  readonly icon: Picture;
  readonly numTxt: Label;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, options);
    const { width, height } = this;
    const size = Math.min(Math.max(Math.floor(height / 4), 18), 25);
    this.bg = picture(this, { src: plainGround, slice: '13,13,13,13', width, height });
    this.icon = picture(this, { fit: 'inside', width });
    this.numTxt = label(this, { look: 'value', size, align: 'center', width, y: height - size - 7 });
  }

  /** Chests, packs and skins show their count when they come from a message, but not from a reward list. */
  setInfo(item: Item, { countsChests = !(item instanceof ArticleEntity) } = {}): void {
    const { article, num } = entityOf(item);
    this.vo = item;
    if (!article) {
      this.icon.src = this.numTxt.text = '';
      return;
    }
    if (!countsChests && (article.isdicechest || article.isgift || article.isskin)) {
      this.showWithoutCount(article, 0.03);
      return;
    }
    this.showPicture(article, 0.75, 0.03);
    this.numTxt.color = article.isgold
      ? ColorEnum.COLOR_YELLOW_TEXT
      : article.isdiamond
        ? ColorEnum.COLOR_GREEN_TEXT
        : ColorEnum.COLOR_WHITE;
    this.numTxt.text = article.isdice ? `x${num}` : num;
  }

  setArticle(article: ArticleVo): void {
    this.vo = article;
    this.showWithoutCount(article, 0.05);
  }

  setNumTxt(count: number): void {
    this.numTxt.text = `x${count}`;
  }

  setSelect(isSelected: boolean, ground = 'library/reward_bg.png'): void {
    this.setBg(isSelected ? ground : plainGround);
  }

  setBg(skin: string): void {
    this.bg.src = skin;
  }

  set showNum(value: boolean) {
    this.numTxt.visible = value;
  }

  private showWithoutCount(article: ArticleVo, top: number): void {
    this.showPicture(article, 0.9, top);
    this.numTxt.text = '';
  }

  private showPicture(article: ArticleVo, part: number, top: number): void {
    this.icon.src = article.iconUrl;
    this.icon.resize(this.width, Math.floor(this.height * part));
    this.icon.y = Math.ceil(this.height * top);
  }
}

/** A reward in a list, as the server sends it. Chests, packs and skins are shown without a count. */
export class ItemViewElement extends PackageGrid {
  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, { width: 84, height: 84, ...options });
  }

  setArticleInfo(item: Item): void {
    this.setInfo(item, { countsChests: false });
  }
}

/** A small plate with a count, and the picture of what is counted at its left end. */
export class ItemNumGrid extends Node {
  protected readonly plate: Picture;
  protected readonly count: Label;

  constructor(
    parent?: Node | null,
    { width = 130, bg = 'scene/cup_count_bg.png', ...options }: NodeOptions & { bg?: string } = {},
  ) {
    super(parent, options);
    this.plate = picture(this, { src: bg, slice: '0,12,0,12', width });
    this.count = label(this, { look: 'caption', size: 19, strokeWidth: 4, align: 'right', valign: 'middle', width: width - 10 });
    const measure = () => {
      this.resize(width, this.plate.height);
      this.count.height = this.plate.height;
    };
    this.plate.on('ready', measure);
    measure();
  }

  set iconName(src: string) {
    const icon =
      this.findChild<Picture>('icon') ?? picture(this, { name: 'icon', x: -25, y: -10, width: 50, height: 50, fit: 'inside' });
    icon.src = src;
  }
  set value(value: string | number) {
    this.count.text = value;
  }
  set fontSize(size: number) {
    this.count.size = size;
  }
}

/** The same for an item; a tap on its picture explains it. */
export class ItemViewNumGrid extends ItemNumGrid {
  private readonly item = new ItemGrid(this, { x: -25, y: -10, width: 50, height: 50 });

  setInfo(item: Item): void {
    this.item.setInfo(item);
    this.item.showTip = true;
    this.value = item.num ?? 0;
  }
}

/** A currency counter with a plus that leads to the shop. */
export class CurrencyNumGrid extends Node {
  readonly icon: Picture;
  private readonly plus: Picture;
  private readonly amount: Label;

  constructor(parent?: Node | null, { width = 155, ...options }: NodeOptions = {}) {
    super(parent, { ...options, width, height: 32 });
    picture(this, { src: 'hall/itemnum_bg.png', slice: '0,20,0,20', width, height: 32 });
    this.icon = picture(this, { x: -10, y: -10, width: 50, height: 50, fit: 'inside' });
    this.plus = picture(this, { src: 'hall/btnadd.png', right: 0, centerY: 0 });
    this.amount = label(this, { look: 'amount', x: 30, height: 32, align: 'center', valign: 'middle', overflow: 'shrink' });
    const measure = () => {
      this.amount.width = width - 30 - this.plus.width;
    };
    this.plus.on('ready', measure);
    measure();
  }

  set iconName(src: string) {
    this.icon.src = src;
  }
  set value(value: string | number) {
    this.amount.text = value;
  }
  set fontSize(size: number) {
    this.amount.size = size;
  }
  set showadd(value: boolean) {
    this.plus.visible = value;
  }
}
