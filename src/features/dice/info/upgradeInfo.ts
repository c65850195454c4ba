/*
 * Builds a panel that lists a die's gains at the next level, with a hint that cards are short and
 * a button that leads to the shop. The constructor does all the work in one pass: it gathers the
 * gains, stacks a row for each and places the rest below them. Nothing is refreshed later, so a
 * changed die needs a new panel.
 */
import { formatValue, gotoRecharge, ShopEnum, StageClosePanel } from '../../../common';
import { button, column, label, Node, picture } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { t } from '../../../tables';
import { growthOf } from '../attributes';

const rowHeight = 76;
const rowGap = 10;

/** What the next level would bring, for a die that lacks the cards. */
export class DiceUpgradeInfo extends StageClosePanel {
  constructor(die: DiceEntity, leave: () => void) {
    super({ title: t('下一级属性提升情况') });
    const critical = {
      icon: 'library/attr_icon_5.png',
      label: t('暴击伤害'),
      gain: `+${formatValue(1, die.diceConsume?.critratedamage ?? 0)}`,
    };
    const gains = [...growthOf(die), critical];
    const rows = column(this.body, { centerX: 0, y: 70, space: rowGap });
    for (const { icon, label: name, gain = '' } of gains) {
      const row = new Node(rows, { width: 560, height: rowHeight });
      picture(row, { src: 'diceres/attr_bg.png', slice: '14,14,14,14', width: 560, height: rowHeight });
      picture(row, { src: icon, x: 20, y: 12, width: 48, height: 48, fit: 'grow' });
      const line = { height: rowHeight - 6, valign: 'middle', overflow: 'shrink' } as const;
      label(row, { ...line, look: 'value', text: name, x: 90, width: 320 });
      label(row, { ...line, look: 'good', size: 27, text: gain, x: 420, width: 120, align: 'right' });
    }
    // With four gains the rows end at 70 + 4 * 86 = 414, so the hint stands at 426, the button at
    // 482, and the panel is 604 high.
    const end = 70 + gains.length * (rowHeight + rowGap);
    const hint = {
      y: end + 12,
      width: 560,
      height: 40,
      centerX: 0,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    } as const;
    label(this.body, { ...hint, look: 'danger', text: t('当前升级所需骰子数量不足，无法升级') });
    const find = () => {
      // The opener's callback runs first, then this panel closes, and the shop opens last.
      leave();
      this.closePanel();
      gotoRecharge(ShopEnum.ROYAL_CHEST);
    };
    button(this.body, { look: 'yellow', text: t('前往获取'), centerX: 0, y: end + 68, onTap: find });
    this.height = end + 190;
  }
}
