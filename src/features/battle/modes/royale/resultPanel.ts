/*
 * Adds a box to the ordinary result for a winner who still has a match to find, with two bonuses
 * and a countdown. showOutcome builds the box and its clock grid; startClock then sets the end
 * time and refreshes the grid once a second.
 */
import { ClockGrid, changeSecondToMinuteString } from '../../../../common';
import { clock, label, markup, Node, timers } from '../../../../engine';
import type { Reply } from '../../../../protocol';
import { ColorEnum, Locale, t } from '../../../../tables';
import { PVPFightResultPanel } from '../../result/resultPanel';

/** Shows the winner how much time is left to start the next match. */
export class RoyaleFightResultPanel extends PVPFightResultPanel {
  private clockGrid: ClockGrid | undefined;
  private endTime = 0;

  protected override showOutcome(result: Reply<'CROSS_PVP_RESULT'>): void {
    super.showOutcome(result);
    // The champion gets no countdown, because no match is left.
    if (result.life <= 0 || result.cdtime <= 0) return;
    const winBox = new Node(this.outcome, { width: this.width, height: 220, touchable: false });
    const line = { size: 24, strokeWidth: 4, width: this.width, align: 'center', overflow: 'shrink' } as const;
    label(winBox, { ...line, text: t('你已成功晋级，请尽快进行下次匹配') });
    const bonus = (key: string, centerX: number) => {
      const text = Locale.getHtmlString(key, [ColorEnum.COLOR_GREEN_TEXT, 1]) ?? '';
      markup(winBox, { text, size: 24, strokeWidth: 4, centerX, y: 54 });
    };
    bonus('胜场增加x', -130);
    bonus('暴击伤害增加x', 110);
    this.clockGrid = new ClockGrid(winBox, { y: 108 });
    label(winBox, { ...line, text: t('倒计时结束后，仍未进行匹配，你将被淘汰'), color: ColorEnum.COLOR_RED_TEXT, y: 180 });
  }

  /**
   * The end time is in milliseconds on the client's clock. The direct call shows the time left
   * without waiting for the loop.
   */
  startClock(endTime: number): void {
    this.endTime = endTime;
    timers.loop(1000, this, this.showTime);
    this.showTime();
  }

  private showTime(): void {
    const left = this.endTime - clock.now();
    // Stops the loop at the first tick past the end. The display never falls below zero, and
    // 90,500 ms left are cut down to 90 s, shown as 01:30.
    if (left < 0) timers.clear(this, this.showTime);
    this.clockGrid?.setInfo(changeSecondToMinuteString(Math.floor(Math.max(0, left) / 1000)));
  }
}
