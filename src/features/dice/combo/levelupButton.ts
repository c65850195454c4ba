/*
 * A button that takes its colour, text and animated arrow from the state of one combo skill. It
 * sends nothing itself; its owner listens for the tap.
 */
import { UpgradeMark } from '../../../common';
import { Button, type Node, type NodeOptions } from '../../../engine';
import type { ComboSkillVo } from '../../../model';
import { t } from '../../../tables';

/** Raises a combo skill; it shines when the player can pay for it. */
export class LevelupButton extends Button {
  private readonly upgradeMark;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { ...options, look: 'blue-small', width: 150, height: 46 });
    this.upgradeMark = new UpgradeMark(this, {
      arrow: 'levelup_arrow',
      pause: 1500,
      time: 800,
      x: 5,
      y: 2,
      width: 140,
      height: 38,
    });
  }

  setValue({ ismax, enough }: ComboSkillVo): void {
    // The highest level wins over the means to pay: with both `ismax` and `enough` true, the
    // button is disabled, blue and without its arrow.
    const isReady = !ismax && enough;
    this.disabled = ismax;
    this.look = isReady ? 'green-small' : 'blue-small';
    this.text = ismax ? t('品质MAX') : t('提升品质');
    this.upgradeMark.isOn = isReady;
  }
}
