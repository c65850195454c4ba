/*
 * Draws a fixed placeholder page once, in the constructor: a castle animation with a framed sign
 * 130 lower in the layout. The page's type number picks the icon on the sign.
 */
import { BaseScenePanel } from '../../common';
import { label, picture, skeleton } from '../../engine';
import { AppConfig, t } from '../../tables';

/** A page that is not open yet. */
export class SoonPanel extends BaseScenePanel {
  constructor(type: number) {
    super(type);
    const castle = { x: this.width / 2, y: this.changeScenePos(600), clip: 2 };
    skeleton(this.container, { ...castle, file: `${AppConfig.DICE_URL}jianzhu.sk` });
    const sign = picture(this.container, {
      src: 'library/panelbg_b.png',
      slice: '20,20,25,20',
      width: 480,
      height: 150,
      centerX: 0,
      y: this.changeScenePos(730),
    });
    picture(sign, { src: `hall/tool_icon_${type}.png`, x: 30, y: 30, width: 95, height: 83 });
    // The text starts at 140 because the icon before it ends at 30 + 95 = 125.
    label(sign, {
      text: t('即将开启，敬请期待！'),
      look: 'title',
      size: 34,
      x: 140,
      width: 315,
      height: 142,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });
  }
}
