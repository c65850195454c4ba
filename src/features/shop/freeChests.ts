/*
 * Draws one cell per free chest and keeps its price line current. setInfo clears the shelf and
 * builds the cells anew, while showTime only replaces the price lines and red marks of existing
 * cells. The two are tied by position: cell i belongs to entry i of freeList. A new cell has no
 * price line until showTime runs, so showTime has to follow setInfo.
 */
import { changeSecondToHourString, currencyIcon, secondsLeft, setComponentRed } from '../../common';
import { label, type Node, picture } from '../../engine';
import { ColorEnum, DataBase, t } from '../../tables';
import { greyOut, type Price, ShelfCell } from './goodsCell';
import type { FreeChest, ShopInfo } from './model';
import { Notice } from './notice';
import { ShopGrid, shelves, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

/** The price line of a free chest: its cooldown, or the adverts that it still needs. */
function priceOf({ finished, cd, isEarned, isInstant, looknum, needlooknum }: FreeChest): Price {
  // The order of these checks decides: a used-up chest ignores its pause, and a running pause
  // hides the earned state.
  if (finished) return { text: t('明日可领') };
  if (cd > 0) return { text: changeSecondToHourString(secondsLeft(cd)) };
  if (isEarned) return { text: t('打开'), color: ColorEnum.COLOR_GREEN_TEXT };
  // With looknum 1 and needlooknum 3 the line reads 1/3. An instant chest ends up here too once
  // its pause is over, as its isEarned stays false.
  return { icon: currencyIcon('video'), text: isInstant ? t('免费') : `${looknum}/${needlooknum}` };
}

class FreeChestElement extends ShelfCell {
  private tag: Node | undefined;

  constructor(parent: Node, { articleid, rewardnum, rewardmax, finished }: FreeChest) {
    super(parent);
    const article = DataBase.getElementById('article', articleid);
    picture(this, { src: article?.iconUrl, width: 136, height: 120, centerX: 0, y: 40, fit: 'grow' });
    this.addName(article?.name);
    label(this, { look: 'caption', text: t('剩余次数：', [rewardmax - rewardnum]), centerX: 0, y: 162 });
    if (finished) greyOut(this);
  }

  showState(chest: FreeChest): void {
    // Without this, each update would lay another price line over the last one.
    this.tag?.destroy();
    this.tag = this.addPrice(priceOf(chest)).tag;
    // Also marks a chest that still needs adverts, as long as no pause is running.
    setComponentRed(this, !chest.finished && chest.cd <= 0);
  }
}

/** Chests for watched adverts, a few a day and with a pause between them. */
export class FreeChestShop extends ShopGrid {
  private readonly shelf = shelves(this.content);
  private cells: FreeChestElement[] = [];

  constructor(target: Target) {
    super(ShopEnum.FREE_CHEST, target);
    new Notice(this.content, t('赠送的宝箱会立即打开'));
  }

  override setInfo(shop: ShopInfo): void {
    this.shelf.clear();
    this.cells = shop.freeList.map((chest, i) => {
      const cell = new FreeChestElement(this.shelf, chest);
      // Looks the chest up again: its pause may have ended since the cell was drawn.
      cell.on('tap', () => this.raise('.free.chest.watch', shop.freeList[i]));
      return cell;
    });
  }

  override showTime({ freeList }: ShopInfo): void {
    freeList.forEach((chest, i) => {
      this.cells[i]?.showState(chest);
    });
  }
}
