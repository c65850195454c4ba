/*
 * Compares the die before and after its next awakening and lists the cost. Two conditions guard
 * the confirmation: missing materials disable the button, while a level that is too low leaves it
 * usable but answers with a message. Once both hold, the passed callback runs and the panel
 * closes.
 */
import { addMsg, CloseType, paper, StageClosePanel, showArticleTip } from '../../../common';
import { button, label, markup, Node, picture, row } from '../../../engine';
import { type DiceEntity, isEnough } from '../../../model';
import { type DiceawakenVo, type DiceVo, t } from '../../../tables';
import { awakeningText } from '../attributes';
import { CostElement } from '../costElement';
import { DicePortrait } from '../portrait';

/** Shows what the next awakening takes. */
export class DiceAwakePanel extends StageClosePanel {
  constructor(die: DiceEntity, awaken: () => void) {
    super({ height: 750, title: t('骰子觉醒'), closeType: CloseType.both });
    // Both casts rest on the caller: the die must have a table row and must not be at its highest
    // awakening.
    const dice = die.dice as DiceVo;
    const next = die.nextAwakeConsume as DiceawakenVo;
    const { awakennum, level } = die;

    const change = row(this.body, { centerX: 0, y: 85, space: 50, align: 'middle' });
    // Called for the present and the next number of awakenings; from 1 on the portrait takes its
    // awakened form.
    const show = (awakenings: number) => {
      const side = new Node(change, { width: 180, height: 200 });
      new DicePortrait(side, { x: 20, y: 10, width: 140 }).show(dice, awakenings > 0);
      label(side, { look: 'emphasis', text: awakeningText(awakenings), y: 168, width: 180, align: 'center' });
    };
    show(awakennum);
    picture(change, { src: 'diceres/arrow.png' });
    show(next.level);

    // Reaching the required level exactly is enough. If 9 is required, level 8 is shown in red and
    // refused, level 9 in green and accepted.
    const isGrown = level >= next.dicelevel;
    const color = isGrown ? '#1a7c58' : '#c64154';
    const needs = `${t('提升骰子觉醒等级需要消耗：')}<span color='${color}'>${t('骰子等级需求', [level, next.dicelevel])}</span>`;
    const ground = paper(this, { y: 320, insetX: 56, insetY: 510 });
    markup(ground, { look: 'paper', text: needs, y: 16, width: ground.width, align: 'center' });
    const costs = row(ground, { centerX: 0, y: 60, space: 55 });
    for (const cost of next.consumeArr) {
      const cell = new CostElement(costs);
      cell.show(cost);
      cell.on('tap', () => showArticleTip(cost));
    }
    const confirm = () => {
      if (!isGrown) {
        addMsg(t('等级不足，无法觉醒'));
        return;
      }
      awaken();
      this.closePanel();
    };
    button(this.body, { look: 'blue', text: t('取消'), centerX: -130, bottom: 70, onTap: () => this.closePanel() });
    const main = button(this.body, {
      look: 'yellow',
      text: awakennum ? t('升级') : t('觉醒'),
      centerX: 130,
      bottom: 70,
      onTap: confirm,
    });
    // Decided once, when the panel is built; materials gained while it is open do not enable the
    // button.
    main.disabled = !next.consumeArr.every(isEnough);
  }
}
