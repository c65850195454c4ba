import { CloseType, paper, runDots, StageClosePanel } from '../../common';
import { type Label, label, picture } from '../../engine';
import { FightTypeEnum } from '../../protocol';
import { t } from '../../tables';

/** Waits for a friend to join. In a room it also shows the code that the friend has to enter. */
export class RoomWaitPanel extends StageClosePanel {
  private readonly codeTxt: Label | undefined;

  constructor(fighttype: number, hasCode = false) {
    const isCoop = fighttype !== FightTypeEnum.PVP_FIGHT;
    super({ title: t(isCoop ? '协同模式' : '对战模式'), height: hasCode ? 540 : 360, closeType: CloseType.button });
    const ground = paper(this, { y: 70, insetX: 56, insetY: 110 });
    picture(ground, { src: `scene/about_${isCoop ? 'allies' : 'friends'}.png`, centerX: 0, y: 14 });
    if (hasCode) {
      label(ground, { look: 'paper', size: 25, text: t('房间号'), centerX: 0, y: 164 });
      const plate = picture(ground, {
        src: 'library/substrate.png',
        slice: '24,24,24,24',
        width: 400,
        height: 110,
        centerX: 0,
        y: 204,
      });
      this.codeTxt = label(plate, { look: 'emphasis', size: 72, centerX: 0, centerY: 0 });
    }
    // The words stand still while the dots come and go.
    const words = label(ground, { look: 'paperTitle', text: t('等待好友加入'), centerX: 0, bottom: 36 });
    runDots(label(words, { look: 'paperTitle', x: words.textWidth }));
  }

  set code(code: number) {
    if (this.codeTxt) this.codeTxt.text = code;
  }
}
