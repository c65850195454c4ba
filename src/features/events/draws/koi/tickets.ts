/*
 * Lists the player's raffle tickets for one day and marks them as won or lost once the draw is
 * over. `setInfo` stores whether the draw has happened, then sorts and assigns the tickets; the
 * rows read that flag through a function when they draw themselves. A text takes the place of an
 * empty list.
 */
import { label, list, Node, picture, type Row } from '../../../../engine';
import { by } from '../../../../model';
import { t } from '../../../../tables';

export interface KoiTicket {
  number: string;
  /** After the draw: 0 no prize. */
  state: number;
  time: number;
  /** What was paid for the ticket, if the raffle shows that. */
  money?: number;
}

const rowWidth = 590;

/** A ticket with its number and, after the draw, its result. */
class MyLuckyCharmElement extends Node implements Row<KoiTicket> {
  constructor(
    parent: Node,
    private readonly atlas: string,
    private readonly isDrawn: () => boolean,
  ) {
    super(parent, { width: rowWidth, height: 92 });
  }

  show({ number, state, money }: KoiTicket): void {
    this.clear();
    // State 0 counts as a loss only after the draw; before it the ticket keeps its full colour and
    // gets no result picture.
    const isLost = this.isDrawn() && !state;
    picture(this, { src: `${this.atlas}/jiangjuan_bg.png`, grey: isLost, alpha: isLost ? 0.6 : 1 });
    const stub = { look: 'emphasis', x: 8, width: 132, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    if (money !== undefined) label(this, { ...stub, size: 28, text: t('x元', [money]), y: 8, height: 40 });
    // Without an amount the caption moves up from 48 to 28, to the middle of the stub. An amount
    // of 0 is still shown, since the test is for undefined.
    label(this, { ...stub, text: t('锦鲤劵'), y: money === undefined ? 28 : 48, height: 32 });
    const digit = { look: 'emphasis', size: 40, width: 50, height: 88, align: 'center', valign: 'middle' } as const;
    for (const [index, text] of [...number].entries()) label(this, { ...digit, text, x: 180 + index * 54 });
    if (this.isDrawn()) picture(this, { src: `${this.atlas}/${state ? '' : 'no_'}prize.png`, x: 474, y: 8 });
  }
}

/** The player's tickets of a day: before the draw the newest come first, after it the winning ones. */
export class TicketList extends Node {
  private readonly rows;
  private readonly emptyTxt;
  private isDrawn = false;

  constructor(parent: Node, atlas: string, options: { y: number; height: number }) {
    super(parent, { x: 45, width: rowWidth, ...options });
    const row = (content: Node) => new MyLuckyCharmElement(content, atlas, () => this.isDrawn);
    this.rows = list<KoiTicket>(this, { width: rowWidth, height: this.height, space: 10, row });
    const middle = { width: rowWidth, height: this.height, align: 'center', valign: 'middle', wrap: true } as const;
    this.emptyTxt = label(this, { ...middle, look: 'value', text: t('进行任何付费操作均可获得奖卷') });
  }

  setInfo(tickets: readonly KoiTicket[], isDrawn: boolean): void {
    // Must be set before the rows get their items, because they read it while drawing.
    this.isDrawn = isDrawn;
    // Sorts a copy, as the caller's array is read-only. The negated key turns the order round:
    // states 0, 2, 1 become 0, -2, -1 and are listed as 2, 1, 0, which puts tickets without a
    // prize last.
    this.rows.items = [...tickets].sort(by((one) => -(isDrawn ? one.state : one.time)));
    this.emptyTxt.visible = !tickets.length;
  }
}
