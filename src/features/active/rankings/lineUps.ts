import { CloseType, DiceIcon, highlight, StageClosePanel } from '../../../common';
import { label, list, markup, Node, picture, type Row } from '../../../engine';
import type { Message, Reply } from '../../../protocol';
import { t } from '../../../tables';
import { lent } from '../run';

type LineUp = Message<'FullfireLineup'>;

const width = 606;
const slots = [0, 1, 2, 3, 4];

class FullDiceGroupElement extends Node implements Row<LineUp> {
  private readonly icons: DiceIcon[];
  private readonly winsTxt = markup(this, { look: 'amount', x: 450, width: 150, height: 124, align: 'center', valign: 'middle' });

  constructor(parent: Node) {
    super(parent, { width, height: 124 });
    picture(this, { under: true, src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height: 124 });
    this.icons = slots.map((slot) => new DiceIcon(this, { x: 22 + slot * 86, y: 34, width: 70, height: 70 }));
    for (const icon of this.icons) icon.showTip = true;
  }

  show({ dicelist, winnum }: LineUp): void {
    this.icons.forEach((icon, slot) => {
      const die = dicelist[slot];
      icon.setInfo(die && lent(die.diceid, die.level, die.awakennum));
    });
    this.winsTxt.text = highlight('获胜X场', winnum);
  }
}

/** The line-ups with which a player has won. */
export class WinningLineUps extends StageClosePanel {
  private readonly ground = picture(this.body, {
    src: 'library/centerbg2.png',
    slice: '20,20,20,20',
    centerX: 0,
    y: 84,
    width: 632,
    height: 660,
  });
  private readonly winsTxt = markup(this.ground, {
    look: 'value',
    right: 26,
    y: 14,
    width: 220,
    height: 60,
    align: 'right',
    valign: 'middle',
  });
  private readonly rows = list<LineUp>(this.ground, {
    x: 13,
    y: 84,
    width,
    height: 560,
    space: 10,
    row: (parent) => new FullDiceGroupElement(parent),
  });

  private readonly nothing = label(this.ground, {
    look: 'heading',
    text: t('暂无记录'),
    centerX: 0,
    centerY: 30,
    visible: false,
  });

  constructor(playername: string) {
    super({ height: 780, closeType: CloseType.both, title: t('获胜阵容') });
    label(this.ground, {
      look: 'value',
      text: playername,
      x: 26,
      y: 14,
      width: 320,
      height: 60,
      valign: 'middle',
      overflow: 'shrink',
    });
  }

  setInfo({ lineuplist, winnum }: Reply<'ACTIVE_FULLFIRE_DICEGROUP'>): void {
    this.rows.items = lineuplist;
    this.nothing.visible = !lineuplist.length;
    this.winsTxt.text = highlight('胜场X', winnum);
  }
}
