import { DiceIcon, SmallDice } from '../../../common';
import { label, Node, type NodeOptions, picture, type Row } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { ColorEnum, t } from '../../../tables';
import { CardCount } from '../cardCount';

/** A die of the line-up with its cards. Emits '.click' with it. */
export class FormationDice extends Node {
  readonly icon: DiceIcon;
  private readonly count: CardCount;

  constructor(parent?: Node | null, { width = 110, height = 156, ...options }: NodeOptions = {}) {
    super(parent, { ...options, width, height });
    this.icon = new DiceIcon(this, { width, height: width });
    this.count = new CardCount(this, { x: 2, y: height - 30, width: width - 4, height: 26 });
    this.icon.on('.click', (die?: DiceEntity) => this.emit('.click', die));
  }

  get vo(): DiceEntity | undefined {
    return this.icon.vo;
  }

  setInfo(die?: DiceEntity): void {
    this.icon.setInfo(die);
    this.count.visible = !!die;
    if (die) this.count.setInfo(die);
  }
}

/** An owned die: a badge tells that it is new or can be awakened. */
export class DiceElement extends FormationDice implements Row<DiceEntity> {
  private readonly badge = picture(this, { right: -14, top: -14, touchable: false });

  constructor(parent?: Node | null) {
    super(parent, { width: 114, height: 160 });
    this.on('.click', () => this.showBadge(false));
  }

  show(die: DiceEntity): void {
    this.setInfo(die);
    this.showBadge(die.havenew === 1);
  }

  private showBadge(isNew: boolean): void {
    this.badge.src = isNew ? 'diceres/new_small.png' : this.vo?.canAwake ? 'diceres/awake.png' : '';
  }
}

/** A die still to be found. */
export class UnActiveDice extends Node implements Row<DiceEntity> {
  private readonly icon = new SmallDice(this, { width: 114, height: 114, isPlain: true });
  private readonly qualityTxt = label(this, { look: 'caption', width: 114, y: 117, align: 'center' });

  constructor(parent?: Node | null) {
    super(parent, { width: 114, height: 144 });
    this.icon.on('.click', (die?: DiceEntity) => this.emit('.click', die));
  }

  show(die: DiceEntity): void {
    const quality = die.dice?.quality ?? 1;
    this.icon.setInfo(die);
    this.qualityTxt.text = t(`dice_qulity_name_${quality}`);
    this.qualityTxt.color = ColorEnum.getColorByDiceQuality(quality);
  }
}
