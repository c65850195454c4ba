import { ItemViewElement, rankIcon } from '../../common';
import { type Look, label, Node, picture, type Row, row } from '../../engine';
import type { Message } from '../../protocol';
import { t } from '../../tables';

export type Prize = Message<'RewardInfo'>;

const width = 610;
const rowHeight = 90;
const line = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** What a league, or a place, earns. */
export class PrizeRow extends Node implements Row<Prize> {
  static readonly width = width;
  private readonly stripe = picture(this, { src: 'active/reward_icon.png', slice: '14,14,14,14', y: 5, width, height: 80 });
  private readonly badge = picture(this, { x: 105, y: 5, width: 80, height: 80, fit: 'inside' });
  private readonly text;
  private readonly items = row(this, { y: 10, space: 10 });

  constructor(
    parent: Node,
    private readonly ofLeagues = false,
    look: Look = 'value',
  ) {
    super(parent, { width, height: rowHeight });
    this.text = label(this, { ...line, look, size: 29, width: 290, height: rowHeight });
  }

  show({ rank, articlelist }: Prize, index: number): void {
    this.stripe.visible = index % 2 === 0;
    this.badge.src = this.ofLeagues ? rankIcon(Number(rank)) : '';
    if (this.ofLeagues) this.text.text = Number(rank) ? '' : t('其他段位');
    else this.text.text = rank.split(',').slice(0, 2).join('-');
    this.items.clear();
    for (const item of articlelist) {
      const cell = new ItemViewElement(this.items, { width: 70, height: 70 });
      cell.setInfo(item);
      cell.showTip = true;
    }
    this.items.x = 440 - this.items.width / 2;
  }
}
