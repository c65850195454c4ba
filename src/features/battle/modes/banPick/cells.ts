/*
 * Provides the dice cells of the ban panel. BanDiceGrid is a place that can be emptied and
 * refilled through setInfo, while the two choice elements are built for one die and offer a
 * `select` setter, so the panel can mark either kind in the same way.
 */
import { DiceIcon, selectionCover } from '../../../../common';
import { Node, type Picture, picture } from '../../../../engine';
import type { BanDiceVo } from './banDiceInfo';

type Mark = 'ban' | 'change';

const marks = {
  ban: { src: 'bandice/banicon.png', right: -5, bottom: -5 },
  change: { src: 'bandice/change_img.png', centerX: 0, top: -24 },
};

/** A place for a die that was banned or picked. */
export class BanDiceGrid extends Node {
  vo: BanDiceVo | undefined;
  private readonly icon: Picture;
  /**
   * Undefined when the place was made without a mark.
   */
  private readonly mark: Picture | undefined;

  constructor(parent: Node, size: number, vo?: BanDiceVo, mark?: Mark) {
    super(parent, { width: size, height: size });
    picture(this, { src: 'bandice/icon_bg.png', slice: '15,15,15,15', width: size, height: size });
    // The icon is a quarter larger than its place and centred on it: for a size of 100 it is 125
    // wide and starts at -12.5.
    const place = { x: -size / 8, y: -size / 8, width: size * 1.25, height: size * 1.25 };
    this.icon = picture(this, { ...place, fit: 'grow', touchable: false });
    this.mark = mark && picture(this, { ...marks[mark], touchable: false });
    this.setInfo(vo);
  }

  setInfo(vo?: BanDiceVo): void {
    this.vo = vo;
    this.icon.src = vo?.dice?.article?.iconUrl ?? '';
    // An empty place hides its mark, which returns with the next die.
    if (this.mark) this.mark.visible = !!vo;
  }
}

/** A die to choose from. Banned dice stay visible. */
class ChoiceIcon extends DiceIcon {
  declare vo: BanDiceVo | undefined;

  constructor(parent: Node, vo: BanDiceVo, isPlain = false) {
    super(parent, { width: 110, height: 110, isPlain: isPlain || vo.isban });
    this.setInfo(vo);
    this.dice.grey = this.levelBg.grey = this.typeImg.grey = vo.isban;
    if (vo.isban) picture(this, { src: 'bandice/banicon.png', left: -5, bottom: -5, touchable: false });
  }
}

/** A die that can be banned. */
export class BanDiceElement extends ChoiceIcon {
  private readonly frame: Picture;

  constructor(parent: Node, vo: BanDiceVo) {
    super(parent, vo, true);
    this.levelBg.visible = this.typeImg.visible = false;
    const size = 143;
    // The frame reaches 16.5 beyond the icon on every side: (110 - 143) / 2 = -16.5.
    const place = { x: (110 - size) / 2, y: (110 - size) / 2, width: size, height: size };
    this.frame = picture(this, {
      src: 'active/dice_select.png',
      slice: '30,30,30,30',
      ...place,
      visible: false,
      touchable: false,
    });
  }

  set select(value: boolean) {
    this.frame.visible = value;
  }
}

/** A die that can be picked for the battle. */
export class SelectDiceElement extends ChoiceIcon {
  /**
   * Field initialisers run after the parent constructor, so the icon is already built when
   * selectionCover receives it.
   */
  private readonly cover = selectionCover(this);

  set select(value: boolean) {
    this.cover.visible = value;
  }
}
