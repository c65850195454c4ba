import { CloseType, StageClosePanel } from '../../common';
import { type Label, label, picture, row, timers } from '../../engine';
import { app } from '../../framework';
import { t } from '../../tables';

const dotTime = 500;
const mostDots = 3;

/** Asks for patience until the opponent has loaded the battle too. */
export class WaitOtherPanel extends StageClosePanel {
  private readonly waiting: Label;
  private readonly seconds: Label;
  private dots = 0;
  private count = 0;

  constructor() {
    super({ height: 450, closeType: CloseType.none, title: t('提示') });
    const ground = picture(this.body, { src: 'library/centerbg2.png', slice: '10,10,10,10', width: 633, height: 310 });
    ground.set({ y: 100, centerX: 0 });
    this.waiting = label(ground, {
      look: 'title',
      width: 593,
      height: 80,
      y: 60,
      centerX: 0,
      align: 'center',
      overflow: 'shrink',
    });
    const clock = row(ground, { y: 170, centerX: 0, space: 30, align: 'middle' });
    picture(clock, { src: 'library/funnel.png' });
    this.seconds = label(clock, { look: 'good', size: 51 });
  }

  override openAlert(clear = false): void {
    app.toppopUpManager.addPopUp(this, { clear, destroy: true, modalAlpha: 0.5 });
  }

  startMatch(count = 10): void {
    this.count = count;
    this.dots = 0;
    timers.loop(dotTime, this, this.showDots);
    timers.loop(1000, this, this.tick);
    this.showDots();
    this.tick();
  }

  private showDots(): void {
    this.dots = (this.dots + 1) % (mostDots + 1);
    this.waiting.text = t('等待对方加入') + t('。').repeat(this.dots);
  }

  private tick(): void {
    if (this.count <= 0) {
      timers.clear(this);
      this.emit('.complete');
      this.closePanel();
      return;
    }
    this.seconds.text = `${this.count--}`;
  }
}
