/*
 * Celebrates a new level with a badge, a title, a confirm button and a list of what the level
 * opens. setInfo stores the level and opens the panel; show then builds the content from that
 * level's row in the table.
 */
import { type Asset, ease, label, picture, tween } from '../../engine';
import { ColorEnum, DataBase, t } from '../../tables';
import { badgeCenter, CelebrationPanel, lightAtlas } from './celebration';

const middle = { align: 'center', valign: 'middle' } as const;

/** The player has reached a level, which may open parts of the game. */
export class UserLevelUpPanel extends CelebrationPanel {
  private level = 0;
  protected readonly files: Asset[] = [{ url: lightAtlas(), kind: 'atlas' }];

  /**
   * The level is stored before opening, since show takes it from the field and not as an argument.
   */
  setInfo(level: number): void {
    this.level = level;
    this.open('levelup');
  }

  protected show(): void {
    const { content, level } = this;
    const row = DataBase.getElementById('level', level);
    // Names are separated by '#', and blank parts are dropped: 'A##B' gives two entries. A missing
    // row or an unset open gives none.
    const unlocked = row?.open ? row.describe.split('#').filter(Boolean) : [];
    // With nothing below it, the badge stands in the middle.
    const y = badgeCenter.y + (unlocked.length ? 0 : 170);
    this.addLight().y = y;
    this.addTitle(t('等级提升'));
    const size = 340;
    const badge = picture(content, {
      src: 'hall/levelbg_b.png',
      x: badgeCenter.x - size / 2,
      y: y - size / 2,
      width: size,
      height: size,
    });
    label(badge, { ...middle, text: level, look: 'title', size: 84, strokeWidth: 7, width: size, height: size - 16 });
    // Puts the origin at the badge's centre, so that it grows from there and not from its corner.
    badge.origin.set(size / 2, size / 2);
    tween(badge).from({ scale: 0.3 }, 450, ease.backOut);
    this.addConfirm();
    if (unlocked.length)
      label(content, {
        ...middle,
        text: t('新功能开启'),
        look: 'heading',
        color: ColorEnum.COLOR_YELLOW_TEXT,
        y: 660,
        width: 720,
      });
    // Plates stand 84 apart: the third is at 720 + 2 * 84 = 888.
    unlocked.forEach((text, i) => {
      const plate = picture(content, { src: 'library/substrate.png', centerX: 0, y: 720 + i * 84 });
      label(plate, { ...middle, text, look: 'heading', size: 35, x: 20, width: 520, height: 70, overflow: 'shrink' });
    });
  }
}
