/*
 * Draws a calendar window from two inputs. The layout, given once to the constructor, fixes the
 * frame, the cells and where the days begin; the view, given to setInfo for each info reply,
 * brings the texts, pictures and days. Each setInfo discards the old rows and builds new ones, so
 * a cell must not be kept across calls. The panel decides nothing about a press: it passes the
 * cell's event on with the day and its index, and CalendarGraphWorker acts on it.
 */
import { type CloseType, type Item, ItemGrid, StageClosePanel } from '../../../common';
import { paragraphs } from '../../../common/eventWindow';
import { column, markup, picture, row } from '../../../engine';
import { AppConfig, t } from '../../../tables';
import { type CellLayout, type Day, DayCell } from './dayCell';

/** Everything that a calendar shows. */
export interface CalendarView {
  days: Day[];
  /** Markup below the days. */
  note?: string;
  title?: string;
  banner?: string;
  /** The item on the banner. */
  prize?: Item;
}

export interface CalendarLayout {
  picture: string;
  closeType: CloseType;
  /** Where the days begin. */
  top: number;
  cell: CellLayout;
  bannerTop?: number;
  space?: number;
  help?: { title: string; lines: string[] };
}

const columns = 4;

/** Days in rows of four. Emits '.sign.grown' and '.show.sign.animation' with a day and its index, and '.prize' for the banner. */
export class CalendarPanel extends StageClosePanel {
  private readonly titlePicture = picture(this.body, { y: 118, centerX: 0 });
  private readonly banner = picture(this.body, { centerX: 0 });
  private readonly prize = new ItemGrid(this.banner, { right: 28, centerY: -4, width: 76, height: 76 });
  private readonly rows;
  private readonly noteTxt;

  constructor(private readonly layout: CalendarLayout) {
    super({ picture: AppConfig.BG_URL + layout.picture, closeType: layout.closeType });
    this.frame.slice = '240,40,40,40';
    const { top, space = 10, bannerTop = 0 } = layout;
    this.banner.y = bannerTop;
    this.rows = column(this.body, { y: top, space, align: layout.cell.isPlain ? 'center' : 'left' });
    this.noteTxt = markup(this.body, { look: 'amount', align: 'center', bottom: 26, height: 30, centerX: 0, width: 640 });
    this.noteTxt.overflow = 'shrink';
    // This is emitted even while no prize is set; the worker then finds an undefined prize and
    // does nothing.
    this.banner.on('tap', () => this.emit('.prize'));
    if (layout.help) this.setHelpInfo(t(layout.help.title), paragraphs(...layout.help.lines));
    this.on('resize', this.center, this);
  }

  setInfo({ days, note = '', title = '', banner = '', prize }: CalendarView): void {
    this.noteTxt.text = note;
    this.titlePicture.src = title;
    this.banner.src = banner;
    this.prize.visible = !!prize;
    if (prize) this.prize.setInfo(prize);
    this.rows.clear();
    // With eight days, first is 0 and then 4, so the second cell of the second row emits index 4 +
    // 1 = 5, its place in the whole list.
    for (let first = 0; first < days.length; first += columns) {
      const line = row(this.rows, { space: this.layout.space ?? 10 });
      days.slice(first, first + columns).forEach((day, i) => {
        const cell = new DayCell(line, this.layout.cell, day);
        for (const event of ['.sign.grown', '.show.sign.animation']) cell.on(event, () => this.emit(event, day, first + i));
      });
    }
    // The window is as high as its days need.
    this.height = this.layout.top + this.rows.height + (note ? 76 : 36);
    // The new rows may be wider or narrower than the old ones, so their left edge has to be worked
    // out again.
    this.center();
    if (this.manager?.getTopPanel() === this) this.manager.centerPanel();
  }

  private center(): void {
    this.rows.x = (this.width - this.rows.width) / 2;
  }
}
