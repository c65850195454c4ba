import { type Asset, label, picture } from '../../engine';
import { DataBase, t } from '../../tables';
import { CelebrationPanel, heart, lightAtlas } from './celebration';

/** The player has reached a level, which may open parts of the game. */
export class UserLevelUpPanel extends CelebrationPanel {
  private level = 0;
  protected readonly files: Asset[] = [{ url: lightAtlas(), kind: 'atlas' }];

  setInfo(level: number): void {
    this.level = level;
    this.open('levelup');
  }

  protected show(): void {
    const { content, level } = this;
    this.addLight();
    this.addTitle(t('等级提升'));
    const badge = picture(content, { src: 'hall/levelbg_b.png', x: heart.x - 115, y: heart.y - 115, width: 230, height: 230 });
    label(badge, {
      text: level,
      look: 'title',
      size: 60,
      strokeWidth: 6,
      width: 230,
      height: 220,
      align: 'center',
      valign: 'middle',
    });
    this.addConfirm({ bottom: 152 });
    const row = DataBase.getElementById('level', level);
    const news = row?.open ? row.describe.split('#').filter(Boolean) : [];
    news.forEach((text, i) => {
      const plate = picture(content, { src: 'library/substrate.png', centerX: 0 });
      const place = () => plate.set({ y: 635 + i * (plate.height + 25) });
      plate.on('ready', place);
      place();
      const line = { text, look: 'heading', align: 'center', valign: 'middle', overflow: 'shrink' } as const;
      label(plate, { ...line, size: 35, width: plate.width, height: plate.height });
    });
  }
}
