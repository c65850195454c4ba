/*
 * Draws the newspaper in one of two states, the list of headlines or one long page with a button
 * back. A pick in the list is only emitted as '.select'; the listener answers with showPage, and
 * setInfo leads back to the list.
 */
import { StageClosePanel } from '../../../common';
import { button, list, Node, picture, scroll } from '../../../engine';
import { AppConfig, type DiceTabloidVo } from '../../../tables';

const top = 140;
const bottom = 55;

class ReportBanner extends Node {
  private readonly img = picture(this, { width: 556, height: 136, fit: 'inside' });

  constructor(parent: Node) {
    super(parent, { width: 556, height: 136 });
  }

  show(page: DiceTabloidVo): void {
    this.img.src = page.bannerUrl;
  }
}

/** The kingdom's newspaper: its headlines, each of which leads to a long page. A chosen one emits '.select'. */
export class ReportNewsPanel extends StageClosePanel {
  private readonly panelList = list<DiceTabloidVo>(this.body, {
    centerX: 0,
    y: top + 16,
    width: 556,
    space: 30,
    row: (parent) => new ReportBanner(parent),
  });
  private readonly vignette = picture(this.body, {
    src: `${AppConfig.BG_URL}notice_head.png`,
    centerX: 0,
    bottom: 70,
    touchable: false,
  });
  private readonly page = scroll(this.body, { y: top, visible: false });
  readonly btnBack = button(this.body, { skin: 'report/btnback.png', right: 30, y: top, visible: false });
  readonly btnConfirm = button(this.body, { skin: 'report/fh.png', right: 13, top: 20 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}report_bg.png` });
    this.panelList.on('pick', (page: DiceTabloidVo) => this.emit('.select', page));
    this.on('resize', this.spread, this);
    // The listener hears only later changes of size, so the first layout is done by hand.
    this.spread();
  }

  setInfo(pages: DiceTabloidVo[]): void {
    this.panelList.items = pages;
    this.setPageOpen(false);
  }

  /** Joins a page from its pictures. Their places come from the table, so that the page stands before they arrive. */
  showPage({ imgArr, sizeArr }: DiceTabloidVo): void {
    const { content } = this.page;
    content.clear();
    let y = 0;
    content.width = this.width;
    // sizeArr must hold a height for each picture, since a gap would turn y into NaN. Heights of
    // 1000, 1000 and 491 put the pictures at 0, 1000 and 2000 and make the content 2491 high.
    for (const [i, src] of imgArr.entries()) {
      picture(content, { src, centerX: 0, y });
      y += sizeArr[i];
    }
    content.height = y;
    // The scroll is reused for every page and would otherwise keep the position of the last one.
    this.page.offset = 0;
    this.setPageOpen(true);
  }

  private setPageOpen(isPage: boolean): void {
    this.panelList.visible = this.vignette.visible = !isPage;
    this.page.visible = isPage;
    this.btnBack.visible = isPage;
  }

  private spread(): void {
    // A height of 1100 leaves 905 for the page and 695 for the list; a very small window gives 0
    // instead of a negative height.
    const height = Math.max(0, this.height - top - bottom);
    this.panelList.height = Math.max(0, height - 210);
    this.page.resize(this.width, height);
  }
}
