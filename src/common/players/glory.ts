/*
 * Draws the titles that a player has won, as single rows, as a short panel and as a window with
 * the full list. Both the panel and the window use the same row element and expect the honours
 * with the oldest first, which they turn round for display. Nothing is fetched here: the caller
 * passes the data to setInfo, and may do so again to replace what is shown.
 */
import { type Label, label, list, type Markup, markup, Node, type NodeOptions, type Picture, picture } from '../../engine';
import { FameTitle, type Message } from '../../protocol';
import { ColorEnum, Locale, t } from '../../tables';
import { richText } from '../format';
import { paper, TitleBasePanel } from '../windows/windows';

type Glory = Message<'Halloffamepersonal'>;

/**
 * These are keys for t(), translated only when a row is shown.
 */
const titles: Record<number, string> = {
  [FameTitle.trophies]: '联赛第一',
  [FameTitle.crowns]: '皇冠第一',
  [FameTitle.coopRounds]: '协同第一',
  [FameTitle.royale]: '吃鸡战场第一',
  [FameTitle.bossDamage]: '世界boss伤害第一',
  [FameTitle.bossLastBlow]: '世界boss最后一击',
  [FameTitle.circles]: '魔力圈圈第一',
  [FameTitle.survival]: '血战第一',
};
const yellow = ColorEnum.COLOR_YELLOW_TEXT;

/** One title that a player has won, and when. */
export class InfoGloryElement extends Node {
  private readonly text: Markup;

  constructor(parent: Node, { ground = 'library/info_griry_bg.png', ...options }: NodeOptions & { ground?: string } = {}) {
    super(parent, { width: 405, height: 40, ...options });
    // The size is read back from the node because `options` may override the default of 405 by 40,
    // as the full list does with 600 by 60.
    const { width, height } = this;
    picture(this, { src: ground, slice: '15,15,15,15', width, height });
    this.text = markup(this, { look: 'caption', strokeWidth: 4, width, height, align: 'center', valign: 'middle' });
  }

  /**
   * Without a glory the row stays in place, half transparent and with a placeholder text.
   */
  show(glory: Glory | undefined): void {
    this.text.alpha = glory ? 1 : 0.5;
    this.text.text = glory ? (Locale.getHtmlString('第x届', [glory.word, yellow, t(titles[glory.type] ?? '')]) ?? '') : t('暂无');
  }
}

/** The latest honours of a player. The panel's owner opens the full list when `glory` is tapped. */
export class InfoGloryPanel extends Node {
  /**
   * The rows start at 6, 53 and 100 and are 40 high, so the last ends at 140, above the totals at
   * 156.
   */
  private readonly rows = [0, 1, 2].map((i) => new InfoGloryElement(this, { x: 14, y: 6 + 47 * i }));
  readonly glory: Picture = picture(this, { src: 'library/glory_icon.png', right: 40, y: 16, touchable: true });
  private readonly countTxt = markup(this, { look: 'caption', x: 25, y: 156 });
  private readonly worshipTxt = markup(this, { look: 'caption', y: 156, width: 579, align: 'right' });

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { width: 604, height: 200, ...options });
  }

  setInfo(honours: Glory[], count: number, worship: number): void {
    this.rows.forEach((row, i) => {
      // Counts from the end of the array: with two honours the rows show the second, then the
      // first, and the third row gets undefined and shows its placeholder.
      row.show(honours.at(-1 - i));
    });
    this.countTxt.text = richText('累计获得x个荣耀', count, yellow);
    this.worshipTxt.text = richText('已有x人膜拜', worship, yellow);
  }
}

/** All honours of a player, the latest first. */
export class GloryPanel extends TitleBasePanel {
  /**
   * Has to be declared before the label and the list, which take it as their parent while the
   * fields are initialised in order.
   */
  private readonly ground = paper(this, { y: 50, insetX: 26, insetY: 115 });
  private readonly emptyTxt: Label = label(this.ground, { look: 'paperTitle', text: t('暂无信息'), centerX: 0, centerY: 0 });
  private readonly rows = list<Glory>(this.ground, {
    x: 15,
    y: 15,
    width: 600,
    height: 815,
    space: 11,
    row: (parent) => new InfoGloryElement(parent, { width: 600, height: 60, ground: 'library/grid_bg_1.png' }),
  });
  private readonly total = markup(this.body, { look: 'caption', strokeWidth: 4, width: 656, y: 910, align: 'center' });

  constructor() {
    super({ height: 960, title: t('获得荣耀') });
  }

  setInfo(honours: Glory[]): void {
    this.emptyTxt.visible = !honours.length;
    // Reverses a copy, because reverse() works in place and would turn round the caller's array,
    // so that a second call would show the oldest first.
    this.rows.items = [...honours].reverse();
    this.total.text = honours.length ? richText('总共x个荣耀', honours.length, yellow) : '';
  }
}
