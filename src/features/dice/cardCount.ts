/*
 * Draws a bar, an arrow and a text from the state that cardCount works out for a die, and adds a
 * moving effect when the state is 'full'. setInfo may be called again at will: it overwrites the
 * plain parts and leaves starting and stopping the effect to invite.
 */
import { cardCount } from '../../common';
import { bar, label, type Movie, movie, Node, type NodeOptions, picture, tween } from '../../engine';
import type { DiceEntity } from '../../model';
import { AppConfig } from '../../tables';

const sweepPause = 2500;
const sweepTime = 1000;

/** The cards held of a die against those that its next level takes. */
export class CardCount extends Node {
  private readonly bar;
  private readonly arrow;
  private readonly numTxt;
  private readonly light;
  private canLevel: Movie | undefined;

  constructor(
    parent: Node | null | undefined,
    options: NodeOptions,
    /** Text sizes for up to 7 signs, up to 9 and more. */
    private readonly sizes: readonly [number, number, number] = [18, 16, 14],
  ) {
    super(parent, { height: 24, ...options });
    const { width, height } = this;
    this.bar = bar(this, { skin: 'diceres/dicenum_pro_bg.png', fill: stateBar('empty'), slice: '0,10,0,10', width, height });
    const window = new Node(this, { width, height });
    // Clipping hides the light while it waits at x -40, outside the window.
    window.clip = true;
    this.light = picture(window, { src: 'diceres/level_light.png', height, x: -40, visible: false });
    this.arrow = picture(this, { x: -11, centerY: 0 });
    this.numTxt = label(this, { look: 'small', x: 14, width: width - 18, height, align: 'center', valign: 'middle' });
  }

  setInfo(die: DiceEntity): void {
    const { state, value, text, crowding } = cardCount(die);
    const isReady = state === 'full';
    this.numTxt.text = text;
    // By default crowding 0, 1 and 2 give sizes 18, 16 and 14; the state 'max' has a fixed 20.
    this.numTxt.size = state === 'max' ? 20 : this.sizes[crowding];
    this.bar.skin = stateBar(state);
    this.bar.value = value;
    this.arrow.src = `diceres/dicenum_${state}_arrow.png`;
    this.arrow.visible = !isReady;
    this.invite(isReady);
  }

  /** Draws the eye to a die that can be upgraded. */
  private invite(isReady: boolean): void {
    // canLevel doubles as the record that the effect is running. Without this check each setInfo
    // of a ready die would build the movie anew and restart the sweep.
    if (isReady === !!this.canLevel) return;
    this.canLevel?.destroy();
    this.canLevel = undefined;
    this.light.visible = isReady;
    // The sweep repeats without end, so it has to be cancelled once the die is no longer ready.
    tween.cancel(this.light);
    if (!isReady) return;
    const atlas = `${AppConfig.RES_URL}effect/canlevel.atlas`;
    this.canLevel = movie(this, { atlas, interval: 100, x: 4, y: this.height / 2, anchorX: 0.5, anchorY: 0.5, touchable: false });
    this.light.x = -40;
    // The last step takes no time, so the light jumps back unseen and does not sweep backwards.
    tween(this.light).wait(sweepPause).to({ x: this.width }, sweepTime).to({ x: -40 }, 0).repeat();
  }
}

const stateBar = (state: string) => `diceres/dicenum_${state}_bar.png`;
