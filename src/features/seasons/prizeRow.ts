/*
 * Draws the rows of a reward table, with a rank or league on the left and its items on the right.
 * `ofLeagues` decides how `rank` is read: as the id of a league, or as places. A row can be given
 * another prize, since `show` sets the stripe, badge and text again and clears the items.
 * `showPrizes` builds new rows for an alert.
 */
import { CommonRankingRewardAlert, ItemViewElement, rankIcon } from '../../common';
import { type Look, label, Node, picture, type Row, row } from '../../engine';
import type { Message } from '../../protocol';
import { DataBase, t } from '../../tables';

export type Prize = Message<'RewardInfo'>;

const width = 610;
const rowHeight = 90;
const line = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** What a league, or a place, earns. */
export class PrizeRow extends Node implements Row<Prize> {
  static readonly width = width;
  private readonly stripe = picture(this, { src: 'active/reward_icon.png', slice: '14,14,14,14', y: 5, width, height: 80 });
  private readonly badge = picture(this, { x: 14, y: 5, width: 80, height: 80, fit: 'inside' });
  private readonly text;
  private readonly items = row(this, { y: 10, space: 10 });

  constructor(
    parent: Node,
    private readonly ofLeagues = false,
    look: Look = 'value',
  ) {
    super(parent, { width, height: rowHeight });
    const place = ofLeagues ? ({ x: 104, width: 240, size: 22, align: 'left' } as const) : { width: 290, size: 29 };
    this.text = label(this, { ...line, look, height: rowHeight, ...place });
  }

  show({ rank, articlelist }: Prize, index: number): void {
    this.stripe.visible = index % 2 === 0;
    this.badge.src = this.ofLeagues ? rankIcon(Number(rank)) : '';
    if (this.ofLeagues) this.text.text = DataBase.getElementById('rank', Number(rank))?.name ?? t('其他段位');
    else this.text.text = rank.split(',').slice(0, 2).join('-');
    this.items.clear();
    for (const item of articlelist) {
      const cell = new ItemViewElement(this.items, { width: 70, height: 70 });
      cell.setInfo(item);
      cell.showTip = true;
    }
    // Done after the cells are added, since the width depends on them. Two cells of 70 with a gap
    // of 10 take 150, so they start at 375 and are centred on 450.
    this.items.x = 450 - this.items.width / 2;
  }
}

/** What the places of an event's ranking earn. */
export function showPrizes(prizes: Prize[], hint?: string): void {
  const addRows = (rows: Node) => {
    for (const [index, prize] of prizes.entries()) new PrizeRow(rows, false, 'paperTitle').show(prize, index);
  };
  new CommonRankingRewardAlert(addRows, hint).openAlert();
}
