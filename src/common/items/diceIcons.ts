import { type Label, label, type Movie, movie, Node, type NodeOptions, type Picture, picture, type Touch } from '../../engine';
import type { DiceEntity } from '../../model';
import { Quality } from '../../protocol';
import { AppConfig, ColorEnum } from '../../tables';
import { InfoMode, openers } from '../openers';

/** The tick over something chosen or claimed. Hidden at first. */
export function selectionCover(parent: Node, width = parent.width, height = parent.height): Picture {
  const cover = picture(parent, {
    src: 'union/mask_sp.png',
    slice: '15,15,15,15',
    width,
    height,
    visible: false,
    touchable: false,
  });
  picture(cover, { src: 'scene/icon_get.png', centerX: 0, centerY: 0 });
  return cover;
}

/** A die as a card, or an empty slot. A tap emits '.click' with the die and, with `showTip`, explains it. */
export class DiceIcon extends Node {
  showTip = false;
  vo: DiceEntity | undefined;
  readonly bg: Picture;
  /** Reaches a little out of the card. */
  readonly dice: Picture;
  readonly typeImg: Picture;
  readonly levelBg: Picture;
  private readonly levelTxt: Label;
  private diceAni: Movie | undefined;
  private readonly isPlain: boolean;

  constructor(
    parent?: Node | null,
    { isPlain = false, ...options }: NodeOptions & { /** Without the glow of legendary dice. */ isPlain?: boolean } = {},
  ) {
    super(parent, { width: 100, height: 100, ...options });
    const { width, height } = this;
    this.isPlain = isPlain;
    this.bg = picture(this, { src: 'diceres/dice_bg.png', slice: '15,15,15,15', width, height });
    this.dice = picture(this, { x: -width / 8, y: -0.2 * height, width: 1.25 * width, height: 1.25 * height, fit: 'grow' });
    // Marks shrink with small dice, as far as they stay readable.
    const marks = Math.min(1, Math.max(0.7, width / 100));
    this.typeImg = picture(this, { right: 0, bottom: -2, scale: 0.8 * marks, visible: false });
    this.levelBg = picture(this, { src: 'diceres/levelbg.png', x: -12, y: -12, scale: 1.1 * marks, visible: false });
    this.levelTxt = label(this.levelBg, { size: 20, color: ColorEnum.COLOR_WORD_TEXT, bold: true, centerX: 0, centerY: 0 });
    this.on('tap', () => {
      this.emit('.click', this.vo);
      if (this.showTip) this.explain();
    });
  }

  setInfo(vo?: DiceEntity): void {
    this.vo = vo;
    const row = vo?.dice;
    this.dice.src = row ? (vo.awakennum > 0 ? row.awakenIcon : (row.article?.iconUrl ?? '')) : '';
    this.levelBg.visible = !!vo;
    this.levelTxt.text = vo?.level ?? '';
    this.typeImg.visible = !!row?.attacktype;
    if (row?.attacktype) this.typeImg.src = `diceres/dice_type_${row.attacktype}.png`;
    this.glow(!this.isPlain && row?.quality === Quality.legendary);
  }

  protected explain(): void {
    if (this.vo) openers.dice(this.vo, InfoMode.viewOnly);
  }

  private glow(isOn: boolean): void {
    if (isOn === !!this.diceAni) return;
    this.diceAni?.destroy();
    this.diceAni = isOn
      ? movie(this, {
          atlas: `${AppConfig.RES_URL}effect/dice_effect.atlas`,
          interval: 200,
          phase: Math.random(),
          anchorX: 0.5,
          anchorY: 0.5,
          x: this.width / 2,
          y: this.height / 2,
          scaleX: this.dice.width / 190,
          scaleY: this.dice.height / 190,
          touchable: false,
        })
      : undefined;
    // Between the die and its marks.
    if (this.diceAni) this.addChildAt(this.diceAni, this.getChildIndex(this.typeImg));
  }
}

/** A die in colour with its level, or grey and without one while the player does not own it. */
export class SmallDice extends DiceIcon {
  override setInfo(die?: DiceEntity): void {
    super.setInfo(die);
    this.levelBg.visible = !!die?.active;
    this.dice.grey = !die?.active;
  }

  show(die: DiceEntity): void {
    this.setInfo(die);
  }
}

/** A die with a button that explains it; a tap elsewhere chooses it. */
export class DiceEyeIcon extends DiceIcon {
  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, options);
    const eye = picture(this, { src: 'library/check.png' });
    const place = () => eye.position.set(-0.4 * eye.width, -0.4 * eye.height);
    eye.on('ready', place);
    place();
    eye.on('tap', (touch: Touch) => {
      touch.stop();
      this.explain();
    });
    this.levelBg.set({ right: -12 });
  }
}

export class DiceChoiceIcon extends DiceIcon {
  private readonly cover = selectionCover(this);

  set select(value: boolean) {
    this.cover.visible = value;
  }
}

export class DiceEyeChoiceIcon extends DiceEyeIcon {
  private readonly cover = selectionCover(this);

  set select(value: boolean) {
    this.cover.visible = value;
  }
}
