/*
 * Builds the small parts of the battle display: hearts, the power-up tiles of both line-ups, and
 * speech bubbles. The parts keep no rules of the battle; they draw the values handed to their
 * setters, and a tile must be given its data again before it shows a change. Taps on the player's
 * own tiles leave as events on the field, which carry the tile's current data.
 */
import { type Label, label, Node, Picture, picture, row, timers } from '../../../engine';
import { DiceEntity } from '../../../model';
import { AppConfig, DataBase } from '../../../tables';
import type { FightScienceVo } from '../model/fightScience';
import type { Field } from './field';
import { showGains } from './gains';

/** One life. */
export class FightHeart extends Picture {
  constructor(
    parent: Node,
    private readonly index: number,
  ) {
    super(parent, { src: 'fight/heart_full.png' });
  }

  /**
   * Hearts count from 0, so with 2 lives those with index 0 and 1 are full and index 2 is empty.
   */
  set heart(lives: number) {
    this.src = lives > this.index ? 'fight/heart_full.png' : 'fight/heart_empty.png';
  }
}

/** A kind of the player's own line-up: its power-up level and what the next one costs. */
export class DiceScienceElement extends Node {
  private vo: FightScienceVo | undefined;
  private readonly icon: Picture = picture(this, { x: -11, y: -11, width: 110, height: 110, fit: 'grow' });
  private readonly levelTxt: Label = label(this, { size: 18, strokeWidth: 3, width: 88, y: 28, align: 'center' });
  private readonly spbg: Picture;
  private readonly spCostTxt: Label;
  private readonly maskSp: Node;

  constructor(
    parent: Node,
    private readonly field: Field,
  ) {
    super(parent, { width: 88, height: 88 });
    this.spbg = picture(this, { src: 'fight/science_level_bg.png', slice: '0,11,0,11', width: 88, bottom: 0 });
    const price = row(this.spbg, { centerX: 0, centerY: 0, space: 3, align: 'middle' });
    picture(price, { src: 'fight/icon_sp.png', width: 22, height: 22 });
    this.spCostTxt = label(price, { size: 18 });
    this.maskSp = picture(this, { src: 'fight/dice_mask.png', slice: '12,12,12,12', width: 88, height: 88 });
    const check = picture(this, { src: 'fight/check.png', x: -13, y: -15, name: 'btnCheck' });
    check.on('tap', (touch) => {
      // Keeps the tap from going on to the handler of the whole tile, which would send an event of
      // its own.
      touch.stop();
      this.pressed(true);
    });
    this.on('tap', () => this.pressed(false));
  }

  setInfo(vo: FightScienceVo | undefined, sp: number): void {
    this.vo = vo;
    this.visible = !!vo;
    if (!vo) return;
    this.icon.src = (vo.awakennum > 0 ? vo.dice?.awakenscienceIcon : vo.dice?.scienceIcon) ?? '';
    this.levelTxt.text = vo.isMax ? 'Max' : `LV.${vo.technologylevel}`;
    this.spbg.visible = !vo.isMax;
    this.spCostTxt.text = vo.price;
    // A price equal to the SP is still affordable: 40 against 40 leaves the tile clear, 41 darkens
    // it. The mask is only a look, as a tap on a dark tile still sends its event.
    this.maskSp.visible = vo.isMax || vo.price > sp;
  }

  /** Shows what the power-up has brought. */
  lvlup(): void {
    const { vo } = this;
    if (!vo?.levelup) return;
    // Clearing the flag on the shared data makes one power-up show its gains once, however often
    // this is called.
    vo.levelup = false;
    showGains(this.field, this, new DiceEntity({ diceid: vo.id, level: vo.level }));
  }

  /** While the tutorial points at the bar, a tap anywhere on it means what the tutorial asks for. */
  private pressed(isCheck: boolean): void {
    const guideTarget =
      AppConfig.TUTOR_STEP === -1 ? '' : (DataBase.getElementById('tutor', AppConfig.TUTOR_STEP)?.element ?? '');
    // If the target contains both selfScienceBox and btnCheck, even a tap beside the check mark
    // opens the details; with selfScienceBox alone, even the check mark buys. For other targets,
    // or at step -1, the place of the tap decides.
    const showsInfo = guideTarget.includes('selfScienceBox') ? guideTarget.includes('btnCheck') : isCheck;
    if (this.vo) this.field.emit(showsInfo ? '.check.fight.dice' : '.buy.dice.science', this.vo);
  }
}

/** A kind of the opponent's line-up, with its power-up level below. */
export class DiceScienceOppoElement extends Node {
  private readonly icon: Picture = picture(this, { x: -10, y: -7, width: 60, height: 60, fit: 'grow' });
  private readonly levelTxt: Label;

  constructor(parent: Node) {
    super(parent, { width: 40, height: 40, touchable: false });
    const tag = picture(this, { src: 'fight/oppo_level_bg.png', x: 3, y: 41 });
    this.levelTxt = label(tag, { size: 15, width: 34, height: 19, align: 'center', valign: 'middle' });
  }

  setInfo(vo: FightScienceVo | undefined): void {
    this.visible = !!vo;
    if (!vo) return;
    this.icon.src = vo.dice?.thumbIcon ?? '';
    this.levelTxt.text = vo.isMax ? 'Max' : vo.technologylevel;
  }
}

export enum Direction {
  up,
  down,
}

const bubbleTime = 2000;

/** A bubble with a few words that points up or down at what it belongs to. */
export class RankDisplayView extends Node {
  constructor(
    parent: Node,
    readonly dir: Direction,
    text: string,
  ) {
    super(parent);
    const bubble = picture(this, { src: 'scene/cup_num_bg.png', slice: '12,12,12,12' });
    const words = label(bubble, { text, look: 'paper', centerX: 0, centerY: 0 });
    // Leaves 30 pixels free at the left and right of the words and 12 above and below.
    bubble.resize(words.textWidth + 60, words.textHeight + 24);
    const arrow = picture(this, { src: 'scene/arraw_down.png' });
    // Runs at once and again when the arrow is ready, because the layout depends on the size of
    // its picture.
    const place = () => {
      const { width, height } = arrow;
      this.resize(bubble.width, bubble.height + height);
      // Turning about the middle keeps the arrow in the same box when it is flipped by 180
      // degrees.
      arrow.pivot.set(width / 2, height / 2);
      arrow.angle = dir === Direction.up ? 180 : 0;
      // The arrow overlaps the bubble slightly so that no gap shows. With a bubble 40 high and an
      // arrow 20 high, a downward arrow is centred at 48 and starts at 38.
      arrow.position.set(this.width / 2, dir === Direction.up ? height / 2 : bubble.height + height / 2 - 2);
      bubble.y = dir === Direction.up ? height - 1 : 0;
    };
    arrow.on('ready', place);
    place();
    timers.once(bubbleTime, this, this.destroy);
  }
}
