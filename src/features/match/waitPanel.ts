import { CloseType, paper, StageClosePanel } from '../../common';
import { label, picture, timers } from '../../engine';
import { FightTypeEnum, t } from '../../tables';

const mostDots = 3;

/** Shown while a friend is on the way; with a code it is the room that the friend has yet to find. */
export class RoomWaitPanel extends StageClosePanel {
  private readonly waiting;
  private dots = 0;

  constructor(fighttype: number, code?: number) {
    const title = fighttype === FightTypeEnum.PVP_FIGHT ? t('对战模式') : t('协同模式');
    super({ title, height: code ? 480 : 360, closeType: CloseType.button });
    paper(this, { y: 70, across: 56, down: 120 });
    if (code) {
      label(this.body, { look: 'paperTitle', text: t('房间号'), centerX: 0, y: 105 });
      const box = picture(this.body, {
        src: 'library/grid_bg_1.png',
        slice: '20,20,20,20',
        width: 400,
        height: 110,
        centerX: 0,
        y: 155,
      });
      label(box, { look: 'title', size: 66, text: code, centerX: 0, centerY: 0 });
    }
    this.waiting = label(this.body, {
      look: 'paperTitle',
      size: 34,
      width: 540,
      height: 60,
      centerX: 0,
      bottom: code ? 100 : 130,
    });
    this.waiting.restyle({ align: 'center', overflow: 'shrink' });
    timers.loop(500, this, this.showDots);
    this.showDots();
  }

  private showDots(): void {
    this.dots = (this.dots + 1) % (mostDots + 1);
    this.waiting.text = t('等待好友加入') + t('。').repeat(this.dots);
  }
}
