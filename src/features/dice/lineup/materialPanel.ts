/*
 * Shows a set of articles as a grid of icons with names inside a closable panel. The constructor
 * does all the work: it lays a paper ground, puts a scrolling four-column grid on it and adds one
 * cell for each material. An empty list gets a note on the ground instead.
 */
import { CloseType, EmptyNote, PackageGrid, paper, StageClosePanel } from '../../../common';
import { button, grid, label, Node, scroll } from '../../../engine';
import { type ArticleEntity, t } from '../../../tables';

class DiceAwakeMaterialGrid extends Node {
  constructor(parent: Node, material: ArticleEntity) {
    super(parent, { width: 140, height: 150 });
    new PackageGrid(this, { width: 112, height: 112, centerX: 0 }).setInfo(material);
    label(this, { look: 'paperSmall', text: material.article?.name, y: 118, width: 140, align: 'center', overflow: 'shrink' });
  }
}

/** The player's awakening materials. `goSmelting` adds a button that leads to where more are made. */
export class DiceAwakeMaterialPanel extends StageClosePanel {
  constructor(materials: ArticleEntity[], goSmelting?: () => void) {
    super({ height: 760, title: t('觉醒水晶'), closeType: CloseType.both });
    // With a button below, the paper takes the larger inset of 200 instead of 110.
    const ground = paper(this, { y: 70, insetX: 30, insetY: goSmelting ? 200 : 110 });
    const area = scroll(ground, { y: 10, width: ground.width, height: ground.height - 20 });
    const cells = grid(area.content, { columns: 4, spaceX: 10, spaceY: 12, x: 18, y: 10 });
    for (const material of materials) new DiceAwakeMaterialGrid(cells, material);
    if (!materials.length) new EmptyNote(ground, t('暂无觉醒道具'));
    if (!goSmelting) return;
    // The callback runs before the panel closes, so it still finds the panel open.
    const onTap = () => {
      goSmelting();
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('去熔炼'), centerX: 0, bottom: 42, onTap });
  }
}
