/*
 * Shows one cardProgress result as bar, text and arrow, all set anew by each setInfo, so that one
 * instance can be handed die after die.
 */
import { bar, label, Node, type NodeOptions, picture } from '../../engine';
import type { DiceEntity } from '../../model';
import { cardProgress } from './lotteryElement';
import { UpgradeMark } from './upgradeMark';

/** How many cards of a die the player holds, out of those that its next level takes. */
export class CardCount extends Node {
  private readonly bar;
  private readonly arrow;
  private readonly numTxt;
  private readonly upgradeMark;

  constructor(
    parent: Node | null | undefined,
    options: NodeOptions,
    /** Text sizes for up to 7 characters, up to 9, and more. */
    private readonly sizes: readonly [number, number, number] = [18, 16, 14],
  ) {
    super(parent, { height: 24, ...options });
    // The parts are sized from these once, so the width has to come with the options; only the
    // height has a default.
    const { width, height } = this;
    this.bar = bar(this, { skin: 'diceres/dicenum_pro_bg.png', fill: stateBar('empty'), slice: '0,10,0,10', width, height });
    this.upgradeMark = new UpgradeMark(this, { arrow: 'canlevel', pause: 2500, time: 1000, x: 4, width: width - 8, height });
    this.arrow = picture(this, { x: -11, centerY: 0 });
    this.numTxt = label(this, { look: 'small', x: 14, width: width - 18, height, align: 'center', valign: 'middle' });
  }

  setInfo(die: DiceEntity): void {
    const { state, value, text, sizeStep } = cardProgress(die);
    const isReady = state === 'full';
    this.numTxt.text = text;
    // At the highest level the size is a fixed 20. Otherwise sizeStep picks from `sizes`: with the
    // defaults, step 0 gives 18 and step 2 gives 14.
    this.numTxt.size = state === 'max' ? 20 : this.sizes[sizeStep];
    this.bar.skin = stateBar(state);
    this.bar.value = value;
    this.arrow.src = `diceres/dicenum_${state}_arrow.png`;
    // The still arrow gives way to the upgrade mark when the cards suffice, so exactly one of the
    // two is on.
    this.arrow.visible = !isReady;
    this.upgradeMark.isOn = isReady;
  }
}

const stateBar = (state: string) => `diceres/dicenum_${state}_bar.png`;
