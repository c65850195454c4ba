/*
 * Opens a window with the line-ups a player has won with, each row showing five dice slots and a
 * number of wins. The window takes its height from the number of line-ups and hands them to a
 * list, whose rows come from a factory and are filled through show.
 */
import { CloseType, DiceIcon, highlight, StageClosePanel } from '../../../common';
import { label, list, markup, Node, picture, type Row } from '../../../engine';
import type { Message, Reply } from '../../../protocol';
import { t } from '../../../tables';
import { lent } from '../run';

type LineUp = Message<'FullfireLineup'>;

const width = 606;
const rowHeight = 124;
const mostRows = 4.5;
const slots = [0, 1, 2, 3, 4];

class FullDiceGroupElement extends Node implements Row<LineUp> {
  private readonly icons: DiceIcon[];
  private readonly winsTxt = markup(this, {
    look: 'amount',
    x: 450,
    width: 150,
    height: rowHeight,
    align: 'center',
    valign: 'middle',
  });

  constructor(parent: Node) {
    super(parent, { width, height: rowHeight });
    picture(this, { under: true, src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height: rowHeight });
    // The icons start at 22, 108, 194, 280 and 366; the last ends at 436, just before the wins at
    // 450.
    this.icons = slots.map((slot) => new DiceIcon(this, { x: 22 + slot * 86, y: 34, width: 70, height: 70 }));
    for (const icon of this.icons) icon.showTip = true;
  }

  show({ dicelist, winnum }: LineUp): void {
    this.icons.forEach((icon, slot) => {
      const die = dicelist[slot];
      // A line-up with fewer than five dice passes undefined for the spare slots, so each icon is
      // told of its state whenever the row is filled.
      icon.setInfo(die && lent(die.diceid, die.level, die.awakennum));
    });
    this.winsTxt.text = highlight('获胜X场', winnum);
  }
}

/** The line-ups with which a player has won. */
export class WinningLineUps extends StageClosePanel {
  constructor(playername: string, { lineuplist, winnum }: Reply<'ACTIVE_FULLFIRE_DICEGROUP'>) {
    // Room for at least two and at most four and a half rows of 134 each, gap included: no
    // line-ups give 268, three give 402 and ten give 603.
    const height = Math.min(mostRows, Math.max(2, lineuplist.length)) * (rowHeight + 10);
    super({ height: height + 190, closeType: CloseType.both, title: t('获胜阵容') });
    const place = { centerX: 0, y: 70, width: 632, height: height + 88 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', slice: '20,20,20,20', ...place });
    const line = { look: 'value', y: 14, height: 60, valign: 'middle', overflow: 'shrink' } as const;
    label(ground, { ...line, text: playername, x: 26, width: 320 });
    markup(ground, { ...line, text: highlight('胜场X', winnum), right: 26, width: 220, align: 'right' });
    const row = (parent: Node) => new FullDiceGroupElement(parent);
    list<LineUp>(ground, { x: 13, y: 80, width, height, space: 10, items: lineuplist, row });
    if (!lineuplist.length) label(ground, { look: 'heading', text: t('暂无记录'), centerX: 0, centerY: 30 });
  }
}
