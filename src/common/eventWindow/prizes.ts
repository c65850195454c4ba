import { label, list, markup, Node, picture, type Row, row } from '../../engine';
import { t } from '../../tables';
import { CloseType, entityOf, type Item, ItemViewElement, paper, StageClosePanel } from '..';

export interface Prize {
  /** A place, the first and the last place of a band ("4,10"), or "-1" for taking part. */
  rank: string;
  articlelist: Item[];
}

export const prizeRowWidth = 606;
const rowHeight = 88;
const rankWidth = 270;
const itemsCentre = 440;
const mostRows = 8;
const participation = '-1';
const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** "4,10" reads "4-10". */
export const placeRange = ({ rank }: Prize): string => rank.split(',').slice(0, 2).join('-');
export const placesOf = (prize: Prize): string =>
  prize.rank === participation ? t('参与奖励') : t('第x名', [placeRange(prize)]);

interface PrizeRowOptions {
  /** The wording of the rank column; by default `placesOf`. */
  rankText?: (prize: Prize, index: number) => string;
  /** A picture in the rank column, for ranks whose text is empty. */
  rankIcon?: (prize: Prize) => string;
  /** Shows each item as its count and a bare icon, not as a cell with a tip. */
  asAmounts?: boolean;
  /** Which items a tap explains; by default all. */
  explains?: (item: Item) => boolean;
  /** Whether the row lies on a light ground. */
  isOnPaper?: boolean;
}

/** One line of a prize table: a rank and what it earns. */
export class PrizeRow extends Node implements Row<Prize> {
  private readonly stripe = picture(this, { slice: '14,14,14,14', y: 4, width: prizeRowWidth, height: rowHeight - 8 });
  private readonly icon = picture(this, { x: rankWidth / 2 - 40, y: 4, width: 80, height: 80, fit: 'inside' });
  private readonly rankTxt;
  private readonly items = row(this, { space: 6, align: 'middle' });

  constructor(
    parent: Node,
    private readonly options: PrizeRowOptions = {},
  ) {
    super(parent, { width: prizeRowWidth, height: rowHeight });
    if (options.isOnPaper) this.stripe.alpha = 0.35;
    const place = { width: rankWidth, height: rowHeight, size: 28 };
    this.rankTxt = label(this, { ...centred, look: options.isOnPaper ? 'paperTitle' : 'value', ...place });
  }

  show(prize: Prize, index: number): void {
    const { items } = this;
    const { rankText = placesOf, rankIcon, asAmounts } = this.options;
    this.stripe.src = index % 2 ? '' : 'active/reward_icon.png';
    this.icon.src = rankIcon?.(prize) ?? '';
    this.rankTxt.text = rankText(prize, index);
    items.clear();
    for (const item of prize.articlelist) {
      if (asAmounts) this.addAmount(item);
      else this.addCell(item);
    }
    const scale = Math.min(1, (2 * (prizeRowWidth - 10 - itemsCentre)) / (items.width || 1));
    items.scale.set(scale);
    items.position.set(itemsCentre - (items.width * scale) / 2, (rowHeight - items.height * scale) / 2);
  }

  private addCell(item: Item): void {
    const cell = new ItemViewElement(this.items, { width: 70, height: 70 });
    cell.setInfo(item);
    cell.showTip = this.options.explains?.(item) ?? true;
  }

  private addAmount(item: Item): void {
    label(this.items, { look: 'value', size: 27, text: item.num ?? 0 });
    picture(this.items, { src: entityOf(item).article?.iconUrl ?? '', width: 46, height: 50, fit: 'inside' });
  }
}

export interface PrizeTableOptions extends PrizeRowOptions {
  closeType?: CloseType;
  title?: string;
  /** Markup under the rows. */
  note?: string;
}

/** What the places of a ranking earn. */
export class CommonRankingRewardAlert extends StageClosePanel {
  constructor(prizes: Prize[], { closeType = CloseType.both, title = t('奖励说明'), note, ...options }: PrizeTableOptions = {}) {
    const height = Math.min(Math.max(prizes.length, 3), mostRows) * rowHeight;
    const foot = note ? 130 : 30;
    super({ height: 180 + height + foot, closeType, title });
    const x = (this.width - prizeRowWidth) / 2;
    paper(this, { y: 90, insetX: 22, insetY: 90 + foot });
    const heading = { ...centred, look: 'paperTitle', size: 31, y: 106, width: rankWidth, height: 54 } as const;
    label(this.body, { ...heading, text: t('名次'), x });
    label(this.body, { ...heading, text: t('奖励'), x: x + itemsCentre - rankWidth / 2 });
    const makeRow = (parent: Node) => new PrizeRow(parent, { isOnPaper: true, ...options });
    list(this.body, { x, y: 166, width: prizeRowWidth, height, items: prizes, row: makeRow });
    if (!note) return;
    markup(this.body, {
      ...centred,
      look: 'amount',
      text: note,
      x,
      bottom: 26,
      width: prizeRowWidth,
      height: 96,
      wrap: true,
      leading: 8,
    });
  }
}

export const openPrizes = (prizes: Prize[], options?: PrizeTableOptions): void =>
  new CommonRankingRewardAlert(prizes, options).openAlone();
