import { currencyIcon, FaceCell } from '../../../common';
import { button, label, type Node, type NodeOptions, picture, type Row, row, type Touch } from '../../../engine';
import { individuation } from '../../../model';
import { FaceSource, MoneyType } from '../../../protocol';
import { type ExpressionVo, t } from '../../../tables';

/** An emote that rests; a tap plays it once. */
class RestingFace extends FaceCell {
  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, options);
    this.face.on('end', this.rest, this);
    this.on('tap', () => this.vo && this.face.play(false));
  }
}

/** An equipped emote. Emits '.use.face' with it. */
export class UseFaceShowElement extends RestingFace {
  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, options);
    this.on('tap', () => this.emit('.use.face', this.vo));
  }
}

/** An owned emote; when selected it plays and shows its button. Emits '.face.select' and '.face.change'. */
export class FaceElement extends FaceCell implements Row<ExpressionVo> {
  private readonly frame = picture(this, {
    src: 'library/selected_bg.png',
    under: true,
    slice: '25,25,25,25',
    x: -6,
    y: -6,
    width: 134,
    height: 107,
  });
  private readonly badge = picture(this, { src: 'diceres/new.png', right: -14, top: -12, scale: 0.8, touchable: false });
  private readonly btnUse = button(this, { look: 'yellow-small', text: t('使用'), width: 110, centerX: 0, y: 72 });
  private isSelected = false;

  constructor(parent?: Node | null) {
    super(parent);
    this.select = false;
    this.on('tap', (touch: Touch) => {
      touch.stop();
      this.emit('.face.select', this.vo);
    });
    this.btnUse.on('tap', (touch: Touch) => {
      touch.stop();
      this.emit('.face.change', this.vo);
    });
  }

  show(vo: ExpressionVo): void {
    this.setInfo(vo);
    this.select = false;
    this.badge.visible = individuation.facenew.includes(vo.id);
  }

  set select(value: boolean) {
    this.frame.visible = this.btnUse.visible = value;
    if (value) {
      this.badge.visible = false;
      this.face.play();
      // The next row of cells must not cover the button.
      this.parent?.addChild(this);
    } else if (this.isSelected) this.rest();
    this.isSelected = value;
  }
}

/** An emote that the player does not have yet, with its price or the way to get it. Emits '.buy.face'. */
export class UnFaceElement extends RestingFace implements Row<ExpressionVo> {
  private readonly strip = picture(this, {
    src: 'library/info_griry_bg.png',
    slice: '12,15,12,15',
    x: 6,
    y: 70,
    width: 110,
    height: 32,
  });
  private readonly price = row(this.strip, { space: 4, centerX: 0, y: 2, height: 26, align: 'middle' });
  private readonly icon = picture(this.price, { width: 26, height: 26, fit: 'inside' });
  private readonly words = label(this.price, { look: 'small' });

  constructor(parent?: Node | null) {
    super(parent);
    this.face.grey = true;
    this.bg.grey = true;
    this.on('tap', () => this.emit('.buy.face', this.vo));
  }

  show(vo: ExpressionVo): void {
    this.setInfo(vo);
    const isSold = vo.isdefault === FaceSource.sold && vo.num > 0;
    const text = isSold ? `${vo.num}` : !vo.num || vo.isdefault === FaceSource.league ? vo.word : '';
    this.icon.visible = isSold;
    this.icon.src = currencyIcon(vo.type === MoneyType.gold ? 'gold' : 'diamond');
    this.words.text = text;
    this.words.scale.set(Math.min(1, 100 / Math.max(1, this.words.textWidth)));
    this.price.arrange();
  }
}
