/*
 * Draws one union as a row for a list: emblem, name with level, activity and member count. The
 * parts are created once, and show fills them again for whichever union the row is given.
 */
import { label, type Node, type Row } from '../../../engine';
import { t } from '../../../tables';
import { emblem, NameLine, StripedRow } from '../cells';
import { emblemIcon, type UnionVo } from '../model/unions';

/** A union that one could join. */
export class LegionElement extends StripedRow implements Row<UnionVo> {
  private readonly icon = emblem(this, { x: 18, y: 8 });
  private readonly title = new NameLine(this, { x: 132, y: 14, longest: 400 });
  private readonly activeTxt = label(this, { look: 'good', x: 132, y: 62 });
  private readonly memberTxt = label(this, { look: 'amount', x: 400, y: 62 });

  constructor(parent: Node) {
    super(parent, 700, 107);
  }

  show(union: UnionVo, index: number): void {
    this.showStripe(index);
    this.icon.src = emblemIcon(union.iconid);
    this.title.setInfo(union.name, union.level);
    this.activeTxt.text = t('活跃度x', [union.active]);
    // Both numbers go in as one argument, such as 12/30.
    this.memberTxt.text = t('成员x', [`${union.membernum}/${union.maxmembernum}`]);
  }
}
