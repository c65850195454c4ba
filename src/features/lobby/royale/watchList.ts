/*
 * Shows battles as rows with both players, the number of watchers and a button that hands the
 * row's battle to the callback given by the owner. The list itself keeps no selection and sends
 * nothing. New data comes in through setInfo, which replaces the rows and switches the striped
 * ground on or off.
 */
import { ListBgGrid, rankIcon } from '../../../common';
import {
  type Button,
  button,
  type Label,
  label,
  list,
  Node,
  type NodeOptions,
  type Picture,
  picture,
  type Row,
} from '../../../engine';
import type { Message } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';

type Watching = Message<'Watching'>;

const rowHeight = 92;

/** A running battle of two players, with a button to watch it. */
class RoyaleFightSituationElement extends Node implements Row<Watching> {
  private readonly icons: Picture[];
  private readonly names: Label[];
  private readonly fightBtn: Button;
  private readonly numText: Label;
  /**
   * Set by show and read at the moment of the tap, so a row that is given another battle watches
   * the new one.
   */
  private battle!: Watching;

  constructor(parent: Node, width: number, watch: (battle: Watching) => void) {
    super(parent, { width, height: rowHeight });
    this.icons = [16, width - 76].map((x) => picture(this, { x, y: 16, width: 60, height: 60, fit: 'inside' }));
    // What is left for a name between its icon and the button. At a width of 600 this is 140: the
    // left name covers 84 to 224 and the right one 376 to 516, which leaves 152 in the middle.
    const room = width / 2 - 160;
    const name = { look: 'amount', width: room, height: rowHeight, valign: 'middle', overflow: 'shrink' } as const;
    this.names = [label(this, { ...name, x: 84 }), label(this, { ...name, x: width - 84 - room, align: 'right' })];
    this.fightBtn = button(this, { look: 'green-small', text: t('观战'), centerX: 0, y: 10, onTap: () => watch(this.battle) });
    this.numText = label(this, { look: 'small', y: 60, width, align: 'center' });
  }

  show(battle: Watching): void {
    const { rank, servicename, rivalrank, rivalname, num, countnum } = battle;
    // The count may go past the limit. With 12 watchers and room for 10 the button is disabled,
    // and the text says 10 of 10 in red.
    const isFull = num >= countnum;
    this.battle = battle;
    [rank, rivalrank].forEach((tier, i) => {
      this.icons[i].src = rankIcon(tier);
    });
    [servicename, rivalname].forEach((text, i) => {
      this.names[i].text = text;
    });
    this.fightBtn.disabled = isFull;
    this.numText.text = t('X人正在观战', [Math.min(num, countnum), countnum]);
    this.numText.color = isFull ? ColorEnum.COLOR_RED_TEXT : ColorEnum.COLOR_WHITE;
  }
}

/** Battles to choose from, on red and blue stripes that show only while there are any. */
export class WatchList extends Node {
  /**
   * Initialisers run before the constructor body, so the stripes are created ahead of the rows.
   * They share rowHeight with the rows, which keeps each stripe level with its battle.
   */
  private readonly stripes = new ListBgGrid(this, {
    src: 'active/redblue_big.png',
    slice: '15,15,15,15',
    rowHeight,
    width: this.width,
    height: this.height,
    visible: false,
  });
  private readonly rows;

  constructor(parent: Node, { watch, ...place }: NodeOptions & { watch: (battle: Watching) => void }) {
    super(parent, place);
    const { width, height } = this;
    this.rows = list<Watching>(this, { width, height, row: (inside) => new RoyaleFightSituationElement(inside, width, watch) });
  }

  setInfo(battles: Watching[]): void {
    this.rows.items = battles;
    this.stripes.visible = battles.length > 0;
  }
}
