/*
 * Lays out the window with its two tabs, one for champions and one for honours. Both pages get the
 * space left below the title and the tab bar, and are added to the navigator in the order that
 * `setTips` relies on. The page of champions hands its records to a list whose cards emit their
 * taps on that page, so listeners belong there and not on single cards.
 */
import { norTabs, setComponentRed } from '../../../common';
import { button, label, list, Node, picture } from '../../../engine';
import { app, BasePanel } from '../../../framework';
import { AppConfig, ColorEnum, t } from '../../../tables';
import { type Fame, HallFameElement } from './cards';
import { HonorTabContainer } from './honors';

export class HallFameContainer extends Node {
  private readonly rows;
  private readonly nothing = label(this, { look: 'heading', text: t('暂无记录'), centerX: 0, centerY: 0 });

  constructor(size: { width: number; height: number }) {
    super(null, size);
    // The 616 is two cards of 296 and a gap of 24; the rest of the width is split evenly between
    // the sides.
    this.rows = list<Fame>(this, {
      x: (size.width - 616) / 2,
      y: 20,
      width: 616,
      height: size.height - 40,
      columns: 2,
      spaceX: 24,
      space: 20,
      row: (parent) => new HallFameElement(parent, this),
    });
  }

  setInfo(all: Fame[]): void {
    this.rows.items = all;
    this.nothing.visible = !all.length;
  }
}

/** Champions and badges, in a window that fills the stage. */
export class HallFamePanel extends BasePanel {
  private readonly navigator;
  readonly hallFameContainer;
  readonly honorContainer;

  constructor() {
    super({ width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: `${AppConfig.BG_URL}nbg.jpg`, centerX: 0, centerY: 0 });
    const top = app.fitdown + 24;
    const plate = picture(this, { src: 'library/title_bg.png', centerX: 0, y: top });
    const middle = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(plate, {
      look: 'title',
      stroke: ColorEnum.COLOR_YELLOW_STROKE,
      text: t('荣誉'),
      x: 70,
      width: 280,
      height: 60,
      ...middle,
    });
    button(this, { skin: 'diceres/btnback.png', x: 24, y: top + 6, onTap: () => this.removeForParent() });
    const bar = { y: top + 92, width: this.width, buttonWidth: 296, buttonHeight: 64, size: 24, space: 20 };
    this.navigator = norTabs(this, bar);
    this.navigator.container.y = 76;
    // The 168 is the bar's offset of 92 plus the 76 of its container, so the pages end at the
    // lower edge of the stage. A stage height of 1136 with `top` at 24 leaves 944.
    const size = { width: this.width, height: this.height - top - 168 };
    this.hallFameContainer = new HallFameContainer(size);
    this.honorContainer = new HonorTabContainer(size);
    this.navigator.addTab(t('名人堂'), this.hallFameContainer);
    this.navigator.addTab(t('荣誉墙'), this.honorContainer);
  }

  setTips(tips: boolean[]): void {
    tips.forEach((isRed, index) => {
      // Flags are matched to tabs by position alone, and a flag without a tab button is passed
      // over.
      const tab = this.navigator.getBtn(index);
      if (tab) setComponentRed(tab, isRed);
    });
  }
}
