import { ease, label, type Node, row, tween } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { ColorEnum, t } from '../../../tables';
import { pointIn } from '../geometry';
import type { Field } from './field';

const edge = 10;
const lineHeight = 26;

/** How tables write a value: plain, in tenths of a percent, or in milliseconds. */
export const valueshow = (mode: number, value: number): string => [`${value}`, `${value / 10}%`, `${value / 1000}s`][mode] ?? '';

const signed = (decreases: number, mode: number, value: number) => (decreases ? '-' : '+') + valueshow(mode, value);

/** The attributes that one more power-up level improves, and by how much. */
export function gainsOf({ dice, attack }: DiceEntity): [name: string, value: string][] {
  if (!dice) return [];
  const gains: [string, string | false][] = [
    [t('攻击力'), !!attack && !!dice.attackup && signed(0, 0, dice.attackup)],
    [dice.special1, !!dice.effectup1 && signed(dice.uptype1, dice.displaymode1, dice.effectup1)],
    [dice.special2, !!dice.effectup2 && signed(dice.uptype2, dice.displaymode2, dice.effectup2)],
  ];
  return gains.filter((gain): gain is [string, string] => !!gain[0] && !!gain[1]);
}

/** The gains of a power-up rise from its box, one after the other. */
export function showGains({ overlay }: Field, box: Node, dice: DiceEntity): void {
  const { x, y } = pointIn(overlay, box, box.width / 2, 0);
  gainsOf(dice).forEach(([name, value], i, { length }) => {
    const line = row(overlay, { x, y: y - 30, space: 5, visible: false });
    label(line, { text: name, size: 19, strokeWidth: 3, bold: true });
    label(line, { text: value, size: 19, strokeWidth: 3, bold: true, color: ColorEnum.COLOR_GREEN_TEXT });
    line.pivot.set(line.width / 2, line.height / 2);
    line.x = Math.max(x, line.width / 2 + edge);
    tween(line)
      .wait(500 * i)
      .call(() => {
        line.visible = true;
      })
      .to({ y: y - 100 - lineHeight * (length - 1 - i) }, 1000, ease.quartOut)
      .call(() => line.destroy());
  });
}
