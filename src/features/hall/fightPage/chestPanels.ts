/*
 * Builds the windows that show what a chest holds and how it can be opened. An abstract base
 * supplies the blocks, a clock, a buy button and a band of text, and each subclass's constructor
 * picks the ones it needs. The windows send no requests: a tap runs a callback that the creator
 * handed in, then closes the window. Clock and price read the chest object that was passed in, so
 * they move only while that same object is counted down elsewhere.
 */
import { changeSecondToHourString, costButton, currencyButton, TreasurePanel } from '../../../common';
import { type Button, button, label, type Node, picture, timers } from '../../../engine';
import { type ChestInfo, userInfo } from '../../../model';
import { ChestState } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';

/** What opening a chest at once costs at this moment. */
export const priceOf = (chest: ChestInfo): number => Math.ceil(chest.time / (chest.treasure?.money || 1));

const bandHeight = 116;
/** The note on levels has the last line of the window to itself. */
const noteHeight = 22;

/** What a chest holds, with the ways to open it sooner. */
abstract class TimeChestPanel extends TreasurePanel {
  /**
   * The foot is the room that a subclass needs below the contents: 140 for a band makes 162 with
   * the note, 0 leaves just the note's 22.
   */
  constructor(
    protected readonly chestInfo: ChestInfo,
    private readonly confirm: () => void,
    foot: number,
  ) {
    super(chestInfo.articleid, { confirm, label: t('开始解锁'), foot: foot + noteHeight });
    // The centring is cleared first, so that only the right edge set next decides the horizontal
    // position.
    this.btnConfirm.centerX = undefined;
    this.btnConfirm.set({ right: 40, bottom: 34 + noteHeight });
  }

  /**
   * Puts the buy button exactly where the confirm button was and hides the latter. Both run the
   * same callback, so a subclass that calls this must have been given one that pays.
   */
  protected addBuy(): void {
    const buy = costButton(this.body, {
      look: 'yellow',
      text: t('立即开启'),
      currency: 'diamond',
      price: priceOf(this.chestInfo),
      width: 197,
      right: 40,
      bottom: 34 + noteHeight,
      onTap: this.thenClose(this.confirm),
    });
    this.btnConfirm.visible = false;
    // At 3600 seconds to a diamond, 3601 seconds cost 2 and one second later the price is 1.
    this.onSecond(() => {
      buy.price = priceOf(this.chestInfo);
    });
  }

  protected addClock(): void {
    label(this.body, { text: t('解锁倒计时：'), look: 'value', x: 40, bottom: 78 + noteHeight });
    picture(this.body, { src: 'library/clock.png', x: 40, bottom: 30 + noteHeight, width: 40, height: 40, fit: 'inside' });
    const time = label(this.body, { look: 'value', color: ColorEnum.COLOR_GREEN_TEXT, x: 88, bottom: 34 + noteHeight });
    this.onSecond(() => {
      time.text = changeSecondToHourString(this.chestInfo.time);
    });
  }

  /** Calls `show` at once and, while the chest is unlocking, every second. */
  private onSecond(show: () => void): void {
    show();
    // The state is read once, while the window is being built; a later change neither starts nor
    // ends the loop here.
    if (this.chestInfo.state === ChestState.unlocking) timers.loop(1000, this, show);
  }

  protected addBand(text: string): Node {
    const band = picture(this.body, {
      src: 'library/month_card_bg.png',
      slice: '15,15,15,15',
      width: 608,
      height: bandHeight,
      centerX: 0,
      bottom: 146 + noteHeight,
    });
    // The text ends at 22 + 306 = 328, just before the widest button, which begins at 608 - 22 -
    // 252 = 334.
    const line = { look: 'amount', size: 21, x: 22, width: 306, height: bandHeight, valign: 'middle', wrap: true } as const;
    label(band, { ...line, text, overflow: 'shrink' });
    return band;
  }

  /**
   * The action runs first and the window closes whatever came of it, even if the action decided to
   * do nothing.
   */
  protected thenClose(run: () => void): () => void {
    return () => {
      run();
      this.closePanel();
    };
  }
}

/** For a chest that may begin to unlock, or can only be bought open. */
export class TimeTreasurePanel extends TimeChestPanel {
  constructor(chest: ChestInfo, mustBuy: boolean, confirm: () => void) {
    super(chest, confirm, 0);
    this.btnConfirm.look = 'blue';
    this.addClock();
    // Without this the confirm button stays and starts the unlocking.
    if (mustBuy) this.addBuy();
  }
}

/** For the chest that is unlocking: an advert takes an hour off. */
export class TimeTreasureCountPanel extends TimeChestPanel {
  readonly btnAd: Button;

  constructor(chest: ChestInfo, open: () => void, watch: () => void) {
    super(chest, open, 140);
    const band = this.addBand(t('观看广告可以减少1小时解锁时间'));
    // Whether the button is grey is settled at building time; the callback has to check for itself
    // whether the advert still counts.
    this.btnAd = currencyButton(band, {
      look: 'blue',
      currency: 'video',
      price: t('加速开启'),
      right: 30,
      centerY: 0,
      grey: chest.advertising === 1,
      onTap: this.thenClose(watch),
    });
    this.addClock();
    this.addBuy();
  }
}

/** For a chest that has to wait for another one. */
export class TimeTreasureQueuePanel extends TimeChestPanel {
  readonly btnQueue: Button;

  constructor(chest: ChestInfo, open: () => void, queue: () => void) {
    super(chest, open, 140);
    // The queue callback tests the card in the same way, so the caption matches what a tap does.
    const hasCard = userInfo.monthcard !== 0;
    const isQueued = chest.state === ChestState.queued;
    const band = this.addBand(
      t(
        hasCard
          ? '当前正在解锁的宝箱解锁后，排队的宝箱将自动开始解锁！'
          : '获取月卡，选定下一个排队解锁的宝箱，它将自动开始解锁！',
      ),
    );
    const place = { look: 'blue', right: 22, centerY: 0, width: 252, onTap: this.thenClose(queue) } as const;
    if (hasCard) {
      this.btnQueue = button(band, { ...place, text: t(isQueued ? '排队中' : '排队解锁'), disabled: isQueued });
    } else {
      // The caption goes in as the price and no currency is given, so the icon is set separately.
      const month = currencyButton(band, { ...place, price: t('激活月卡') });
      month.setIcon('scene/crown_card.png');
      this.btnQueue = month;
    }
    const line = {
      look: 'value',
      color: ColorEnum.COLOR_GREEN_TEXT,
      x: 40,
      width: 340,
      height: 70,
      bottom: 34 + noteHeight,
      valign: 'middle',
    } as const;
    // The notice stands where the other windows have their clock.
    label(this.body, { ...line, text: t('另一个宝箱正在解锁中！'), wrap: true, overflow: 'shrink' });
    this.addBuy();
  }
}
