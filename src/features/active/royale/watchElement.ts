/*
 * Draws one running battle as a list row, with both players, the number of watchers and a button
 * to watch. watchRow binds the width and the callback and returns the factory a list asks for. The
 * constructor lays out the parts once; show stores the battle and fills them, and the button hands
 * over whichever battle is stored when it is tapped.
 */
import { rankIcon } from '../../../common';
import { type Button, button, type Label, label, Node, type Picture, picture, type Row } from '../../../engine';
import type { Message } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';

type Watching = Message<'Watching'>;

/** Two players who fight now, and a seat to watch them. */
class RoyaleFightSituationElement extends Node implements Row<Watching> {
  private readonly icons: Picture[];
  private readonly names: Label[];
  private readonly fightBtn: Button;
  private readonly numText: Label;
  /**
   * Unset until show has run; the `!` relies on that happening before the first tap.
   */
  private battle!: Watching;

  constructor(parent: Node, width: number, watch: (battle: Watching) => void) {
    super(parent, { width, height: 92 });
    picture(this, { src: 'active/redblue_big.png', width, height: 92 });
    this.icons = [16, width - 76].map((x) => picture(this, { x, y: 16, width: 60, height: 60, fit: 'inside' }));
    // For a width of 692 each name gets 186: the left one spans 84 to 270, the right one 422 to
    // 608, and the button stands between them.
    const room = width / 2 - 160;
    const name = { look: 'amount', width: room, height: 92, valign: 'middle', overflow: 'shrink' } as const;
    this.names = [label(this, { ...name, x: 84 }), label(this, { ...name, x: width - 84 - room, align: 'right' })];
    this.fightBtn = button(this, { look: 'green-small', text: t('观战'), centerX: 0, y: 10, onTap: () => watch(this.battle) });
    this.numText = label(this, { look: 'small', y: 60, width, align: 'center' });
  }

  show(battle: Watching): void {
    const { rank, servicename, rivalrank, rivalname, num, countnum } = battle;
    const isFull = num >= countnum;
    this.battle = battle;
    [rank, rivalrank].forEach((tier, i) => {
      this.icons[i].src = rankIcon(tier);
    });
    [servicename, rivalname].forEach((text, i) => {
      this.names[i].text = text;
    });
    this.fightBtn.disabled = isFull;
    // The number is held at the limit, so 12 watchers with a limit of 10 read as 10 of 10.
    this.numText.text = t('X人正在观战', [Math.min(num, countnum), countnum]);
    this.numText.color = isFull ? ColorEnum.COLOR_RED_TEXT : ColorEnum.COLOR_WHITE;
  }
}

export const watchRow = (width: number, watch: (battle: Watching) => void) => (parent: Node) =>
  new RoyaleFightSituationElement(parent, width, watch);
