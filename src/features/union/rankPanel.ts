/*
 * Shows the ranking of the unions in a window of its own. setInfo hands the unions to the list,
 * which has a UnionRankElement for its rows, and puts a note in place of an empty ranking. The
 * player's own union stands out by its green name.
 */
import { CloseType, EmptyNote, StageClosePanel } from '../../common';
import { label, list, type Node, picture, type Row } from '../../engine';
import { userInfo } from '../../model';
import type { Message } from '../../protocol';
import { ColorEnum, t } from '../../tables';
import { emblem, NameLine, StripedRow } from './cells';
import { emblemIcon } from './model/unions';

type UnionRankVo = Message<'UnionRankInfo'>;

class UnionRankElement extends StripedRow implements Row<UnionRankVo> {
  private readonly medal = picture(this, { x: 14, y: 20, width: 70, height: 70, fit: 'grow' });
  private readonly placeTxt = label(this, {
    look: 'value',
    x: 14,
    y: 18,
    width: 70,
    height: 60,
    align: 'center',
    valign: 'middle',
  });
  private readonly icon = emblem(this, { x: 96, y: 10, size: 88 });
  private readonly title = new NameLine(this, { x: 198, y: 14, longest: 320 });
  private readonly memberTxt = label(this, { look: 'amount', size: 20, x: 198, y: 64 });
  private readonly activeTxt = label(this, { look: 'good', size: 20, x: 402, y: 64 });

  constructor(parent: Node) {
    super(parent, 622, 109);
  }

  /**
   * Sets all that depends on the union, so a second call leaves nothing of the union shown before.
   */
  show(union: UnionRankVo, index: number): void {
    this.showStripe(index);
    // Places 1 to 3 have their own medals, and the rest share the fourth: place 2 gives medal_2,
    // place 9 gives medal_4.
    this.medal.src = `library/medal_${Math.min(union.ranking, 4)}.png`;
    this.placeTxt.text = union.ranking;
    this.icon.src = emblemIcon(union.iconid);
    this.title.setInfo(union.unionname, union.level);
    this.title.name.color = union.unionid === userInfo.unionid ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    this.memberTxt.text = t('成员x', [`${union.hasnum}/${union.maxnum}`]);
    this.activeTxt.text = t('活跃度x', [union.activity]);
  }
}

/** The glory list of the unions. */
export class UnionRankPanel extends StageClosePanel {
  private readonly unions = list<UnionRankVo>(this.body, {
    x: 17,
    y: 70,
    width: 622,
    height: 850,
    space: 5,
    row: (parent) => new UnionRankElement(parent),
  });
  private readonly nothing = new EmptyNote(this.body, t('暂无排行'));

  constructor() {
    super({ height: 950, title: t('荣耀榜'), closeType: CloseType.both });
  }

  setInfo(unions: UnionRankVo[]): void {
    this.unions.items = unions;
    // The note and the rows exclude each other, so this has to follow each new list.
    this.nothing.visible = unions.length === 0;
  }
}
