import { type Item, ItemGrid, progressBar } from '../../../common';
import { button, label, Node, picture, scroll, stage } from '../../../engine';
import { app } from '../../../framework';
import { DataBase, t } from '../../../tables';
import { RoadRow, rowHeight, type Step, usualColumns } from './row';

const bannerHeight = 202;
const stripHeight = 100;
const footHeight = 108;
export const headingHeight = 116;
const previewHeight = 78;
const noGap = { index: Number.POSITIVE_INFINITY, height: 0 };

/** A reward that is announced while its step lies ahead. */
export interface Prize {
  index: number;
  item: Item;
  text: string;
}

/**
 * A page above the hall: a road of rewards under a banner and the player's progress. Emits '.click' and '.click.lock' with
 * the track and the index of a step, and '.remove'.
 */
export abstract class RoadPage extends Node {
  protected readonly banner;
  /** The player's progress, with room at both sides of the bar. */
  protected readonly strip;
  readonly pro;
  protected readonly area;
  protected readonly road;
  private readonly preview;
  private readonly previewIcon;
  private readonly previewTxt;
  private rows: RoadRow[] = [];
  private tops: number[] = [];
  private prizes: Prize[] = [];
  private nextPrize: Prize | undefined;

  constructor(
    private readonly atlas: string,
    { about, icon }: { about: string; icon: string },
  ) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    const { width, height } = this;
    const top = app.fitdown;
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', x: -14, y: -14, width: width + 28, height: height + 28 });
    const end = top + bannerHeight + stripHeight;
    this.area = scroll(this, { y: end, width, height: height - end - footHeight });
    this.area.content.width = width;
    this.road = new Node(this.area.content, { width });
    this.banner = picture(this, { y: top, width, height: bannerHeight });
    const plate = { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: stripHeight };
    this.strip = picture(this, { ...plate, y: top + bannerHeight });
    this.pro = progressBar(this.strip, { x: 262, y: 34, width: 220, height: 36 });
    picture(this.strip, { src: icon, x: this.pro.x - 46, y: 22, width: 56, height: 56, fit: 'grow' });
    this.pro.on('tap', () => this.explain(about));
    const foot = picture(this, { ...plate, bottom: 0, height: footHeight });
    button(foot, { look: 'blue', text: t('关闭'), centerX: 0, centerY: 0, onTap: () => this.emit('.remove') });

    const slice = '15,15,15,15';
    const bar = { width: 665, height: previewHeight, centerX: 0, bottom: footHeight };
    this.preview = picture(this, { src: 'library/month_card_bg.png', slice, ...bar, visible: false });
    this.previewIcon = new ItemGrid(this.preview, { width: 94, height: previewHeight - 8, y: 3, touchable: false });
    this.previewTxt = label(this.preview, { look: 'value', height: previewHeight - 6, valign: 'middle' });
    this.preview.on('tap', () => this.nextPrize && this.showStep(this.nextPrize.index));
    this.area.on('scroll', this.updateView, this);
  }

  /** A picture over a column of rewards. */
  protected addHeading(src: string, column: 'free' | 'paid'): void {
    picture(this.area.content, { src: `${this.atlas}/${src}`, x: usualColumns[column] - 118, y: 10 });
  }

  /** `rest` is the room to leave below the road; `gap` is a gap in the road before one of its steps. */
  protected setRoad(steps: readonly Step[], prizes: Prize[], { rest = previewHeight, gap = noGap } = {}): void {
    this.prizes = prizes;
    for (const row of this.rows.splice(steps.length)) row.destroy();
    for (let index = this.rows.length; index < steps.length; index++) {
      const row = new RoadRow(this.road, this.atlas);
      for (const event of ['.click', '.click.lock']) row.on(event, (track: number) => this.emit(event, track, index));
      this.rows.push(row);
    }
    this.tops = steps.map((_, index) => headingHeight + index * rowHeight + (index >= gap.index ? gap.height : 0));
    steps.forEach((step, index) => {
      this.rows[index].y = this.tops[index];
      this.rows[index].show(step, { isFirst: index === 0, isNextReached: steps[index + 1]?.isReached });
    });
    this.area.content.height = this.end + rest;
    this.updateView();
  }

  protected topOf(index: number): number {
    return this.tops[index] ?? this.end;
  }

  /** Where the road ends. */
  protected get end(): number {
    return (this.tops.at(-1) ?? headingHeight) + rowHeight;
  }

  /** Brings a step into sight, with the one before it. */
  showStep(index: number): void {
    this.area.offset = index > 0 ? this.topOf(index - 1) : 0;
  }

  /** Which of the prizes the bar announces at the present scroll position; with none it hides. */
  protected abstract prizeAhead(prizes: readonly Prize[]): Prize | undefined;

  /** Draws only what is in sight, and announces the next prize beyond. */
  private updateView(): void {
    const { offset, height } = this.area;
    this.tops.forEach((top, index) => {
      this.rows[index].visible = top + rowHeight > offset - 50 && top < offset + height + 50;
    });
    const nextPrize = this.prizeAhead(this.prizes);
    this.preview.visible = !!nextPrize;
    if (!nextPrize || nextPrize === this.nextPrize) return;
    this.nextPrize = nextPrize;
    this.previewIcon.setInfo(nextPrize.item);
    this.previewTxt.text = nextPrize.text;
    const room = this.preview.width;
    this.previewIcon.x = Math.max(10, (room - 104 - this.previewTxt.textWidth) / 2);
    this.previewTxt.x = this.previewIcon.x + 104;
  }

  private explain(src: string): void {
    const bubble = picture(this, { src, centerX: 0, y: this.strip.y - 84 });
    stage.once('down', () => bubble.destroy(), bubble);
  }
}

/** "Level 10: Golden Chest". */
export const prizeText = (key: string, name: string | number, item: Item): string =>
  t(key, [name, DataBase.getElementById('article', item.id ?? 0)?.name ?? '']);
