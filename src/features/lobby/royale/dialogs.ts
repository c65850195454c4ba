/*
 * Provides three royale dialogs: a countdown that urges the player to match, the result, and the
 * battles to watch. None of them sends a command: a choice goes to the callback given to the
 * constructor, and the dialog then closes itself. Only the countdown keeps state, the time that is
 * left, which `setTime` sets and a timer reduces.
 */
import { CloseType, durationInWords, paper, StageClosePanel, TitleBasePanel } from '../../../common';
import { button, label, markup, picture, timers } from '../../../engine';
import type { Message } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';
import { WatchList } from './watchList';

type Watching = Message<'Watching'>;

/**
 * Both the interval of the timer and the amount taken off at each count, so the two must stay
 * equal.
 */
const second = 1000;

/** Hurries a player to the next match before the time for it is up. */
export class RoyaleCountAlert extends StageClosePanel {
  private readonly ground = paper(this, { y: 90, insetX: 40, insetY: 130 });
  private readonly time = label(this.ground, { look: 'paperTitle', size: 34, x: 270, y: 132, height: 64, valign: 'middle' });

  private remaining = 0;

  constructor(match: () => void) {
    super({ height: 480, closeType: CloseType.button, title: t('万人吃鸡模式') });
    const line = { width: this.ground.width, align: 'center', overflow: 'shrink' } as const;
    label(this.ground, { look: 'paperTitle', text: t('请尽快进行匹配！'), y: 34, ...line });
    label(this.ground, { look: 'paper', text: t('倒计时结束后，你将被淘汰！'), y: 82, ...line });
    picture(this.ground, { src: 'library/funnel.png', x: 192, y: 132 });
    const onTap = () => {
      match();
      this.closePanel();
    };
    button(this.ground, { look: 'yellow', text: t('立即匹配'), width: 250, centerX: 0, bottom: 36, onTap });
  }

  /** Starts the countdown. Open the alert first: it closes when the time is up, which may be at once. */
  setTime(remaining: number): void {
    this.remaining = remaining;
    timers.loop(second, this, this.count);
    // Counts once without waiting for the timer, so a second is taken off at the start: 5000 shows
    // 4 seconds first, and the alert closes four intervals later.
    this.count();
  }

  private count(): void {
    this.remaining -= second;
    // The last count can go below zero: 500 becomes -500, is shown as 0, and the alert closes in
    // the same call.
    this.time.text = durationInWords(Math.max(0, Math.floor(this.remaining / second)));
    if (this.remaining > 0) return;
    // Needs the same owner and method as `timers.loop`, by which the timer is found.
    timers.clear(this, this.count);
    this.closePanel();
  }
}

/** The end of a player's royale. */
export class RoyaleResultPanel extends StageClosePanel {
  constructor(hasWon: boolean) {
    super({ picture: `active/${hasWon ? 'win' : 'lose'}_flag.png`, closeType: CloseType.none });
    button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: -80, onTap: () => this.closePanel() });
  }
}

/** All battles that can be watched. */
export class RoyaleWatchFightPanel extends TitleBasePanel {
  constructor(battles: Watching[], watch: (battle: Watching) => void) {
    super({ height: 973, title: t('观战') });
    const place = { centerX: 0, y: 50, width: 632, height: 850 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', slice: '20,20,20,20', ...place });
    if (!battles.length) label(ground, { look: 'heading', text: t('暂无记录'), centerX: 0, centerY: 0 });
    // Wraps the callback so that choosing a battle also closes the dialog.
    const choose = (battle: Watching) => {
      watch(battle);
      this.closePanel();
    };
    new WatchList(ground, { x: 10, y: 11, width: 612, height: 828, watch: choose }).setInfo(battles);
    const text = Locale.getHtmlString('当前有X场对局', [ColorEnum.COLOR_YELLOW_TEXT, battles.length]) ?? '';
    markup(this.body, { look: 'value', text, y: 908, width: this.width, height: 44, align: 'center', valign: 'middle' });
  }
}
