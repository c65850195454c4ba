import { label, Node, type NodeOptions, picture, type Row } from '../../engine';
import type { DiceEntity } from '../../model';
import { CardCount } from './cardCount';
import { DiceIcon } from './diceIcons';

/** A card that shows its quality by colour and by the pips on its edge. */
export class QualityCard extends Node {
  private readonly ground = picture(this, { slice: '22,22,26,22', width: this.width, height: this.height });
  private readonly pips = picture(this, { centerX: 0, bottom: 2 });

  protected showQuality(quality = 1, isGrey = false): void {
    this.ground.src = `diceres/card_${quality}.png`;
    this.ground.grey = isGrey && 'dark';
    this.pips.src = `diceres/quality_${quality}.png`;
  }
}

export const cardSize = { width: 156, height: 152 };

/** A die with its name; grey and without a level while the player does not own it. Emits '.click' with the die. */
export class DiceCard extends QualityCard implements Row<DiceEntity> {
  readonly icon: DiceIcon;
  private readonly nameTxt = label(this, {
    look: 'small',
    x: 8,
    y: 112,
    width: this.width - 16,
    align: 'center',
    overflow: 'shrink',
  });

  constructor(
    parent?: Node | null,
    { glows = false, ...options }: NodeOptions & { /** Legendary dice glow. */ glows?: boolean } = {},
  ) {
    super(parent, { ...cardSize, ...options });
    this.icon = new DiceIcon(this, { width: 94, height: 94, centerX: 0, y: 17, touchable: false, isPlain: !glows });
    this.icon.bg.visible = false;
    this.icon.levelBg.set({ x: -this.icon.x - 5, y: -22, scale: 1 });
    this.on('tap', () => this.emit('.click', this.vo));
  }

  get vo(): DiceEntity | undefined {
    return this.icon.vo;
  }

  show(die?: DiceEntity): void {
    const isMissing = !die?.active;
    this.showQuality(die?.dice?.quality, isMissing);
    this.icon.setInfo(die);
    this.icon.levelBg.visible = !isMissing;
    this.icon.dice.grey = isMissing;
    this.nameTxt.text = die?.dice?.name ?? '';
  }
}

export const formationDiceSize = { width: 156, height: 178 };

/** A die of the line-up with the count of its cards. */
export class FormationDice extends DiceCard {
  private readonly count = new CardCount(this, { x: 16, y: 138, width: this.width - 28 });

  constructor(parent?: Node | null, width = 124) {
    super(parent, { ...formationDiceSize, width, glows: true });
  }

  override show(die?: DiceEntity): void {
    super.show(die);
    this.count.visible = !!die;
    if (die) this.count.setInfo(die);
  }
}

/** The dark ground on which a collection lies. */
export const tray = (parent: Node, y: number, height: number): Node =>
  picture(parent, { src: 'diceres/tray.png', slice: '24,24,28,24', x: 15, y, width: 690, height, under: true });
