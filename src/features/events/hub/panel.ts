/*
 * A list of activity banners, each with a countdown and a red dot. `setInfo` replaces the items,
 * while `setTime` and `showTips` repaint the existing rows in place. A row remembers the activity
 * from its latest `show` and reads times and tips from it, so `show` has to come before the other
 * two.
 */
import { CloseType, coarseTimeLeft, StageClosePanel, setComponentRed } from '../../../common';
import { label, list, Node, picture, type Row } from '../../../engine';
import type { ActivityVo } from '../../../model';
import { ColorEnum, t } from '../../../tables';
import { getTips } from '../registry';

const width = 600;
const height = 130;
const textMargin = 14;

/** An activity's banner with the time that is left. */
class AllActivityElement extends Node implements Row<ActivityVo> {
  private readonly banner = picture(this, { width, height });
  /**
   * In a row 130 high the plate spans 87 to 115, which leaves 15 below it.
   */
  private readonly plate = picture(this, { src: 'scene/cup_count_bg.png', slice: '0,12,0,12', y: height - 43, height: 28 });
  private readonly timeTxt = label(this, { look: 'small', y: height - 43, height: 28, valign: 'middle' });
  /**
   * Unset until `show` runs; `showTip` and `setTime` both read it.
   */
  private vo!: ActivityVo;

  constructor(parent: Node) {
    super(parent, { width, height });
  }

  show(vo: ActivityVo): void {
    this.vo = vo;
    this.banner.src = vo.activity?.bannerUrl ?? '';
    this.showTip();
    this.setTime();
  }

  showTip(): void {
    setComponentRed(this, getTips(this.vo.id), 1, { x: 22, y: 22 });
  }

  setTime(): void {
    const { isopen, time, begintime, activity } = this.vo;
    const left = (key: string, ms: number) => t(key, [coarseTimeLeft(ms)]);
    // An open activity counts down to its end. One that is not open counts down to its start if
    // `display` is 1, and otherwise has no text, which also hides the plate.
    const text = isopen === 1 ? left('离活动结束', time) : activity?.display === 1 ? left('离活动开启', begintime) : '';
    this.timeTxt.text = text;
    this.timeTxt.color = isopen === 1 ? ColorEnum.COLOR_WHITE : ColorEnum.COLOR_GREEN_TEXT;
    this.plate.visible = text !== '';
    // Measured after the text is set. A text 120 wide gives a plate of 148 at x = 600 - 148 - 14 =
    // 438, with the text at 452.
    this.plate.width = this.timeTxt.textWidth + 2 * textMargin;
    this.plate.x = width - this.plate.width - 14;
    this.timeTxt.x = this.plate.x + textMargin;
  }
}

/** The list of activities. Emits '.activity.selected' with the activity that the player taps. */
export class AllActivityPanel extends StageClosePanel {
  private readonly rows;

  constructor() {
    super({ height: 1060, closeType: CloseType.both, title: t('活动') });
    const place = { centerX: 0, y: 70, width, height: 964 };
    this.rows = list<ActivityVo>(this.body, { ...place, space: 10, row: (parent) => new AllActivityElement(parent) });
    this.rows.on('pick', (vo: ActivityVo) => this.emit('.activity.selected', vo));
  }

  setInfo(activities: ActivityVo[]): void {
    this.rows.items = activities;
  }

  setTime(): void {
    this.each((row) => row.setTime());
  }

  showTips(): void {
    this.each((row) => row.showTip());
  }

  private each(change: (row: AllActivityElement) => void): void {
    for (const index of this.rows.items.keys()) {
      const row = this.rows.rowOf(index);
      // An item may have no row at the moment; it gets its current time and tip when `show` is
      // called for it.
      if (row) change(row as AllActivityElement);
    }
  }
}
