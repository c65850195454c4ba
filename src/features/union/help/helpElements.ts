/*
 * Turns the entries of the help list into nodes. createHelpElement picks a class by the entry's
 * type; the base class draws the board and title, and the subclass adds its content below. Taps
 * are emitted on the shared target together with the entry, so a single listener there serves the
 * whole list.
 */
import { progressBar } from '../../../common';
import { button, label, Node } from '../../../engine';
import { HelpType } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import { board, recess } from '../cells';
import type { UnionHelpVo } from '../model/help';
import { diePicture, idsOf, plainIcon, swapSides } from './cells';

const width = 690;

/** An entry of the list of help. Events go to `target`. */
export class UnionHelpElement extends Node {
  constructor(
    parent: Node,
    protected readonly vo: UnionHelpVo,
    protected readonly target: Node,
    { height = 0, title = '' } = {},
  ) {
    super(parent, { width, height });
    // The height is 0 unless a subclass gives one, so the plain base class stays an empty node
    // without board or title.
    if (!height) return;
    board(this, { width, height });
    const color = vo.isself ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    label(this, { look: 'value', text: t(title, [vo.playername]), color, x: 30, y: 16, width: width - 60, overflow: 'shrink' });
  }
}

/** Somebody asks for copies of a die. */
class UnionBegElement extends UnionHelpElement {
  constructor(parent: Node, vo: UnionHelpVo, target: Node) {
    super(parent, vo, target, { height: 198, title: '玩家需要助力' });
    const { diceid, num, maxnum, diceNum } = vo;
    const ground = recess(this, { x: 24, y: 58, width: 120, height: 112 });
    diePicture(ground, plainIcon(diceid), { size: 120, y: -10 });
    label(this, { look: 'caption', text: t('TA已经收到的骰子：'), x: 164, y: 70, width: 290, overflow: 'shrink' });
    const received = progressBar(this, { x: 164, y: 108, width: 290, height: 36 });
    // The bar takes a fraction and the text the plain numbers: 3 of 10 gives 0.3 and "3/10".
    received.value = num / maxnum;
    received.text = `${num}/${maxnum}`;
    // One reason is enough: the player's own request, no copies to give, a full request, or no
    // help left for this one. The handler is attached either way, and helpOther in
    // UnionHelpGraphWorker tests the same conditions again to name the reason.
    const grey = vo.isself || diceNum === 0 || vo.isfull || vo.remainingnum <= 0;
    const help = () => target.emit('.union.help.other', vo);
    button(this, { look: 'yellow', text: t('捐赠'), x: 476, y: 62, width: 188, grey, onTap: help });
    label(this, { look: 'caption', text: t('拥有数量', [diceNum]), x: 476, y: 140, width: 188, align: 'center' });
  }
}

/** Somebody offers copies of some dice for those of another. */
class UnionChangeElement extends UnionHelpElement {
  constructor(parent: Node, vo: UnionHelpVo, target: Node) {
    super(parent, vo, target, { height: 326, title: '出来交换骰子' });
    const { changenum: count, isself } = vo;
    // The dice keep their sides and only the titles change places: senddice is what the offering
    // player gets and what the accepting player gives.
    const titles: [string, string] = isself ? ['您将获得：', '您将拿出：'] : ['您将拿出：', '您将获得：'];
    // 690 - 48 = 642, centered, leaves 24 free on both sides. isChoice is left out, so an "or"
    // stands between the dice.
    swapSides(this, { titles, one: vo.senddice.diceid, others: idsOf(vo.getdice), count }, { y: 58, width: width - 48 });
    // The same event serves taking back and accepting; the listener tells them apart by isself.
    const answer = () => target.emit('.union.change.dice', vo);
    const look = isself ? 'red-small' : 'green-small';
    button(this, { look, text: t(isself ? '撤回' : '交换'), width: 190, height: 50, centerX: 0, bottom: 20, onTap: answer });
  }
}

/**
 * The type includes undefined because the server's type may have no entry here, which makes the
 * fallback below necessary.
 */
const elements: Record<number, typeof UnionBegElement | typeof UnionChangeElement | undefined> = {
  [HelpType.request]: UnionBegElement,
  [HelpType.swap]: UnionChangeElement,
};

/**
 * An unknown type gets the base class without options, hence an empty entry instead of an error.
 */
export const createHelpElement = (parent: Node, vo: UnionHelpVo, target: Node): UnionHelpElement =>
  new (elements[vo.type] ?? UnionHelpElement)(parent, vo, target);
