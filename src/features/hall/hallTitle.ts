/*
 * Draws the player's head, level and name beside two currency counters and a menu button. The
 * parts are built once as fields; setInfo then copies account data into them and setTip only
 * switches the red marks, so neither call depends on the other. The constructor also enters both
 * counter icons in currencyCounters, which is shared with code outside this class.
 */
import { CurrencyNumGrid, currencyCounters, experienceText, openRecharge, progressBar, setComponentRed } from '../../common';
import { box, button, label, Node, picture } from '../../engine';
import { app } from '../../framework';
import type { UserInfo } from '../../model';

/** Who the player is and what they own, along the upper edge. */
export class HallTitle extends Node {
  readonly bg = picture(this, { src: 'hall/top_bg.png', width: 698, height: 101, centerX: 0, y: 15, touchable: false });
  readonly roleHead = box(this, { x: 22, y: 19, width: 86, height: 86, touchable: true, name: 'roleHead' });
  private readonly headIcon = picture(this.roleHead, { width: 86, height: 86, fit: 'grow' });
  readonly level = box(this, { x: 110, y: 60, width: 190, height: 42, touchable: true });
  readonly progressBar = progressBar(this.level, { x: 18, y: 7, width: 162, height: 27 });
  private readonly levelbg = picture(this.level, { src: 'hall/levelbg.png', x: -4, y: -4, width: 46, height: 46 });
  private readonly levelTxt = label(this.levelbg, {
    look: 'amount',
    size: 19,
    width: 46,
    height: 44,
    align: 'center',
    valign: 'middle',
  });
  private readonly namePlate = picture(this, {
    src: 'hall/itemnum_bg.png',
    slice: '0,20,0,20',
    x: 114,
    y: 26,
    width: 182,
    height: 32,
  });
  private readonly nameTxt = label(this.namePlate, {
    look: 'caption',
    x: 12,
    width: 160,
    height: 32,
    valign: 'middle',
    overflow: 'shrink',
  });
  /**
   * The counters fill the space up to the menu button: gold covers 312 to 476, diamonds 486 to
   * 632, and the button starts at 638. A wider counter needs the others moved.
   */
  readonly goldGrid = this.counter('gold', 312, 164);
  readonly diamondGrid = this.counter('diamond', 486, 146);
  readonly btnMenu = button(this, { name: 'btnMenu', skin: 'scene/btn_menu.png', x: 638, y: 30 });

  constructor() {
    super(null, { width: app.StageWidth, height: 120 });
    this.progressBar.textSize = 18;
    // One entry exists per currency, so constructing another HallTitle would replace these icons
    // with its own.
    currencyCounters.gold = this.goldGrid.icon;
    currencyCounters.diamond = this.diamondGrid.icon;
  }

  private counter(currency: 'gold' | 'diamond', x: number, width: number): CurrencyNumGrid {
    const grid = new CurrencyNumGrid(this, { name: `${currency}Grid`, x, y: 48, width, touchable: true });
    grid.iconName = `library/icon_${currency}.png`;
    return grid;
  }

  setInfo({ photoVo, level, playername, gold, diamond, nowexp, nextexp }: UserInfo): void {
    this.headIcon.src = photoVo?.iconUrl ?? '';
    this.levelTxt.text = level;
    this.nameTxt.text = playername;
    this.goldGrid.value = gold.toLocaleString('en');
    this.diamondGrid.value = diamond.toLocaleString('en');
    // Evaluated on each call, so a change in openRecharge shows only after the next setInfo.
    this.diamondGrid.showadd = openRecharge();
    // The bar takes a fraction, while the text gets the raw numbers: 30 of 120 points fills it to
    // 0.25.
    this.progressBar.value = nowexp / nextexp;
    this.progressBar.text = experienceText(level, nowexp, nextexp);
  }

  setTip(isHeadNew: boolean, isMenuNew: boolean): void {
    setComponentRed(this.roleHead, isHeadNew, 0.9, { x: 6, y: 6 });
    setComponentRed(this.btnMenu, isMenuNew, 0.9, { x: 8, y: 4 });
  }
}
