import { BaseScenePanel, HallCollection } from '../../common';
import { button, Node, picture } from '../../engine';
import { AppConfig } from '../../tables';
import { addTitle, blockWidth, titleTop } from './blocks';
import type { ActiveType } from './modes';

/** The pictures that may head a screen, the larger one first. */
const scenes = [
  { name: 'poster', height: 400 },
  { name: 'head', height: 180 },
];
const leastGap = 6;

/** The screen of a mode; it covers the list of all modes. */
export class ModePanel extends BaseScenePanel {
  /** The y of the title and of the buttons beside it. */
  private readonly titleY = this.changeScenePos(titleTop);
  readonly btnBack = button(this.container, { skin: 'active/btn_back.png', x: 16, y: this.titleY + 2 });
  /** Where the content begins. */
  protected readonly contentTop = this.titleY + 78;
  /** The height of the content, down to the hall's tabs; the selected tab reaches 20 pixels higher. */
  protected readonly contentHeight = this.height - this.bH - 20 - this.contentTop;
  /** The content; the dice picker takes its place while it is open. */
  protected readonly main = new Node(this.container, { width: this.width, height: this.height });
  private readonly scene = picture(this.main, { centerX: 0, touchable: false });
  private buttonCount = 0;

  constructor(
    title: string,
    private readonly mode: ActiveType,
  ) {
    super(HallCollection.Function_Hall_Active);
    addTitle(this, title);
  }

  /** Spreads blocks evenly from the title to the tabs. The room that they leave goes to a picture of the mode. */
  protected stack(blocks: Node[], hasScene = true): void {
    const spare = this.contentHeight - blocks.reduce((sum, { height }) => sum + height + leastGap, 0);
    const fitting = scenes.find(({ height }) => hasScene && height <= spare);
    this.scene.visible = !!fitting;
    if (fitting) {
      this.scene.src = `${AppConfig.ACTIVE_BANNER_URL}${fitting.name}_${this.mode}.png`;
      this.scene.resize(blockWidth, fitting.height);
    }
    const all = fitting ? [this.scene, ...blocks] : blocks;
    const gap = (this.contentHeight - all.reduce((sum, { height }) => sum + height, 0)) / (all.length + 0.5);
    let y = this.contentTop + gap / 2;
    for (const block of all) {
      block.y = Math.round(y);
      y += block.height + gap;
    }
  }

  /** A round button at the right of the title, from the edge inwards. */
  protected addButton(src: string, name: string) {
    return button(this.container, {
      skin: src,
      name,
      width: 64,
      height: 64,
      right: 16 + 70 * this.buttonCount++,
      y: this.titleY + 2,
    });
  }
}
