/*
 * Shows the line-ups with which a player has won, each with its number of wins. The dialog opens
 * empty, and `setInfo` fills in the name, the total and the list once the reply is there. The list
 * creates its rows through `FullDiceGroupElement`, whose `show` receives one line-up.
 */
import { CloseType, DiceIcon, richText, StageClosePanel } from '../../../common';
import { label, list, markup, Node, picture, type Row } from '../../../engine';
import type { Message, Reply } from '../../../protocol';
import { t } from '../../../tables';
import { lend } from '../run';

type LineUp = Message<'FullfireLineup'>;

const width = 606;
const rowHeight = 124;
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
    // The icons start at 22, 108, 194, 280 and 366. The last one ends at 436, just before the wins
    // at 450.
    this.icons = slots.map((slot) => new DiceIcon(this, { x: 22 + slot * 86, y: 34, width: 70, height: 70 }));
    for (const icon of this.icons) icon.showTip = true;
  }

  show({ dicelist, winnum }: LineUp): void {
    this.icons.forEach((icon, slot) => {
      const die = dicelist[slot];
      // Each of the five icons is set, with or without a die: a line-up of three passes undefined
      // for slots 3 and 4.
      icon.setInfo(die && lend(die));
    });
    this.winsTxt.text = richText('获胜X场', winnum);
  }
}

/**
 * The other heights follow from this one: 632 for the ground and 734 for the panel. The list ends
 * at 620, which leaves 12 below it.
 */
const listHeight = 540;
const headLine = { look: 'value', y: 14, height: 60, valign: 'middle', overflow: 'shrink' } as const;

/** The line-ups with which a player has won. */
export class FullDiceGroupPanel extends StageClosePanel {
  private readonly ground = picture(this.body, {
    src: 'library/centerbg2.png',
    slice: '20,20,20,20',
    centerX: 0,
    y: 70,
    width: 632,
    height: listHeight + 92,
  });
  private readonly pname = label(this.ground, { ...headLine, x: 26, width: 320 });
  private readonly scoreHtml = markup(this.ground, { ...headLine, right: 26, width: 220, align: 'right' });
  private readonly list = list<LineUp>(this.ground, {
    x: 13,
    y: 80,
    width,
    height: listHeight,
    space: 10,
    row: (parent) => new FullDiceGroupElement(parent),
  });

  constructor() {
    super({ height: listHeight + 194, closeType: CloseType.both, title: t('获胜阵容') });
  }

  /**
   * The name is passed separately by the worker, which remembered it when it asked for the
   * line-ups.
   */
  setInfo({ lineuplist, winnum }: Reply<'ACTIVE_FULLFIRE_DICEGROUP'>, playername: string): void {
    this.pname.text = playername;
    this.scoreHtml.text = richText('总胜场x', winnum);
    this.list.items = lineuplist;
  }
}
