/*
 * The common frame of the full-screen results, from loading to closing. A subclass fills in its
 * content and calls `open`, runs its animation from `onShown` and ends with `showGains`, which
 * brings the button that leads to `close`. One instance serves one showing, because `close`
 * destroys it.
 */
import { MusicPlayer } from '../../../common';
import { type Asset, assets, type Button, button, column, type Layout, label, Node, picture } from '../../../engine';
import { app, factories } from '../../../framework';
import type { DiceVo } from '../../../tables';
import { AppConfig, t } from '../../../tables';
import type { Attribute } from '../attributes';

const iconTop = 262;
export const iconSize = 190;

/** One attribute as it was, with what it has gained. */
class ResultRow extends Node {
  constructor(parent: Node, { icon, label: name, value, gain = '' }: Attribute) {
    super(parent, { width: 600, height: 76 });
    picture(this, { src: 'diceres/attr_bg.png', slice: '14,14,14,14', width: 600, height: 76 });
    picture(this, { src: 'diceres/attr_icon_bg.png', x: 10, y: 4 });
    picture(this, { src: icon, x: 18, y: 11, width: 48, height: 48, fit: 'grow' });
    const line = { height: 72, valign: 'middle' } as const;
    label(this, { ...line, look: 'value', text: name, x: 94, width: 220, overflow: 'shrink' });
    const worth = label(this, { ...line, look: 'heading', text: value, x: 330 });
    // Placed after the measured value, so the two never overlap: a value 90 wide puts the gain at
    // 330 + 90 + 18 = 438.
    label(this, { ...line, look: 'good', size: 29, text: gain, x: worth.x + worth.textWidth + 18 });
  }
}

/** The base of the full-screen results. The animation cannot be skipped, so that a double tap does not close the screen. */
export abstract class ResultScreen extends Node {
  /** Has the height of the design, and is centred on taller screens. */
  protected readonly area = new Node(this, { width: app.StageWidth, height: app.FormatHeight, y: app.posMove });
  /** Where the die stands. */
  protected readonly stand = new Node(this.area, { width: iconSize, height: iconSize, centerX: 0, y: iconTop });
  /**
   * Unset until `showGains` has run, as is `btnConfirm`, despite the `!`.
   */
  vbox!: Layout;
  btnConfirm!: Button;
  /**
   * Loaded by `open` and released by `close`. Subclasses set it as a field, which happens after
   * this class's constructor, so the constructor must not read it.
   */
  protected abstract readonly files: Asset[];

  constructor(private readonly callback?: () => void) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: `${AppConfig.BG_URL}nbg.jpg`, centerX: 0, centerY: 0, under: true });
  }

  protected open({ name }: DiceVo, onShown: () => void): void {
    label(this.area, { look: 'title', size: 60, strokeWidth: 7, text: name, y: 80, width: this.width, align: 'center' });
    const load = () => assets.load(this.files);
    factories.get('FacLoadingFactory').startFactory(load, () => {
      // The screen joins the stage only when its files are loaded, and `onShown` comes last so
      // that animations start in view.
      app.topEffectLayer.add(this);
      app.topsideLayer.visible = true;
      MusicPlayer.playSound('dice_level_up');
      onShown();
    });
  }

  protected showGains(gains: Attribute[], y: number, space: number, gap: number): void {
    this.vbox = column(this.area, { centerX: 0, y, space });
    for (const gain of gains) new ResultRow(this.vbox, gain);
    // Each row takes 76 plus the space, and the space after the last one is replaced by `gap`. Six
    // gains at y 560 with space 14 and gap 40 give 560 + 540 - 14 + 40 = 1126.
    const top = y + gains.length * (76 + space) - space + gap;
    // The button is created only here, which is what keeps the screen open until the animation is
    // over.
    this.btnConfirm = button(this.area, { look: 'yellow', text: t('确定'), centerX: 0, y: top, onTap: () => this.close() });
  }

  protected close(): void {
    app.topsideLayer.visible = false;
    assets.release(this.files);
    MusicPlayer.playSound('btnclick');
    this.destroy();
    // Called last, when the screen is already gone, so the callback may open another one.
    this.callback?.();
  }
}
