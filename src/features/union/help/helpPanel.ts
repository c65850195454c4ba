/*
 * Shows the help list as a scrolling column above a bar with three buttons. setInfo rebuilds the
 * entries and then calls showTime, which can also be called alone to update just the waiting time.
 * The panel passes itself as the target of the entries, so their events come out of the panel,
 * next to the taps on its public buttons.
 */
import { changeSecondToHourString, setComponentRed } from '../../../common';
import { column, label, Node, picture, scroll } from '../../../engine';
import { t } from '../../../tables';
import { board, iconButton } from '../cells';
import type { UnionHelpList } from '../model/help';
import { createHelpElement } from './helpElements';

/**
 * Taken off the scroll area's height, so the list ends where the bar begins: a panel 900 high
 * leaves 818 for the list.
 */
const barHeight = 82;

/** The members' wishes and offers. */
export class UnionHelpPanel extends Node {
  private readonly area;
  private readonly rows;
  readonly recordHelp;
  readonly btnHelp;
  readonly btnChange;
  private readonly waiting;
  private readonly priceTxt;
  private readonly timeTxt;

  constructor(width: number, height: number) {
    super(null, { width, height });
    this.area = scroll(this, { width, height: height - barHeight });
    this.rows = column(this.area.content, { x: 15, space: 6 });
    const bar = board(this, { bottom: 0, width, height: barHeight });
    const place = { look: 'green-small', y: 13, width: 216, height: 54 } as const;
    this.recordHelp = iconButton(bar, { ...place, x: 18, icon: 'union/icon_record.png', text: t('互助记录') });
    this.btnHelp = iconButton(bar, { ...place, x: 252, icon: 'union/icon_help.png', text: t('助力骰子') });
    this.btnChange = iconButton(bar, { ...place, x: 486, icon: 'union/icon_change.png', text: t('交换骰子') });

    // Lies over the button, which still takes the taps.
    const cover = { src: 'library/info_griry_bg.png', slice: '14,14,14,14', touchable: false, visible: false };
    // Must follow btnHelp if that moves: both start at 252 and are 216 wide, and the cover reaches
    // 3 above the button and 1 below it.
    this.waiting = picture(bar, { ...cover, x: 252, y: 10, width: 216, height: 58 });
    picture(this.waiting, { src: 'library/icon_diamond.png', x: 14, y: 11, width: 36, height: 36, fit: 'inside' });
    const middle = { height: 56, valign: 'middle' } as const;
    this.priceTxt = label(this.waiting, { look: 'amount', x: 54, ...middle });
    this.timeTxt = label(this.waiting, { look: 'caption', right: 14, ...middle });
  }

  setInfo(helps: UnionHelpList): void {
    // Remembered before the rows are cleared and set again once they are rebuilt, since an empty
    // column has nothing to scroll over. Otherwise a redraw could throw the player back to the
    // top.
    const { offset } = this.area;
    this.rows.clear();
    for (const help of helps.list) createHelpElement(this.rows, help, this);
    this.area.offset = offset;
    this.showTime(helps);
  }

  /** Shows how long the player has to wait before asking again, and what it costs to skip the wait. */
  showTime({ remainingtime, articlenum }: UnionHelpList): void {
    const isWaiting = remainingtime > 0;
    this.waiting.visible = isWaiting;
    // The button's own price would lie beneath the cover's, so it is hidden during the wait and
    // comes back afterwards.
    this.btnHelp.currencyIcon.visible = this.btnHelp.priceTxt.visible = !isWaiting;
    this.priceTxt.text = articlenum;
    // Milliseconds become whole seconds, and a time already past counts as zero: 61500 gives 61
    // and -200 gives 0.
    this.timeTxt.text = changeSecondToHourString(Math.floor(Math.max(0, remainingtime) / 1000));
  }

  showTip(isNew: boolean): void {
    // setInfo does not touch the mark, so a redraw of the list leaves it as it is.
    setComponentRed(this.recordHelp, isNew, 0.8);
  }
}
