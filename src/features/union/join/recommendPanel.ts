/*
 * Offers unions to a player who has none: a head with the button to found one, the list of found
 * unions, and a search bar at the bottom. The panel sends no messages itself. It emits '.click',
 * '.union.search' and '.union.senior' for its owner to act on, and setInfo fills the list from a
 * search answer.
 */
import { EmptyNote, textField } from '../../../common';
import { box, button, label, list, Node, picture } from '../../../engine';
import type { Reply } from '../../../protocol';
import { t } from '../../../tables';
import { board } from '../cells';
import type { UnionVo } from '../model/unions';
import { LegionElement } from './legionElement';

/**
 * Limits both the search text here and the name in the form that founds a union, so a name that
 * can be given can also be typed into the search.
 */
export const longestName = 12;
const barHeight = 86;
/**
 * The head ends at 236 + 124 = 360; the list starts 10 below.
 */
const listTop = 370;

/** For players without a union: unions to join, a search, and the way to a union of their own. */
export class UnionRecommendPanel extends Node {
  readonly btnCreate;
  private readonly unions;
  private readonly nothing;
  private readonly inputTxt;

  constructor(width: number, height: number) {
    super(null, { width, height });
    picture(this, { src: 'union/banner.png', centerX: 0, y: 6 });
    const head = picture(this, {
      src: 'library/substrate.png',
      slice: '20,20,20,20',
      x: 10,
      y: 236,
      width: width - 20,
      height: 124,
    });
    label(head, { look: 'heading', text: t('推荐军团'), x: 22, y: 10, width: 400, overflow: 'shrink' });
    label(head, {
      look: 'caption',
      text: t('加入军团'),
      x: 22,
      y: 52,
      width: 470,
      height: 62,
      valign: 'middle',
      wrap: true,
    }).overflow = 'shrink';
    this.btnCreate = button(head, { look: 'yellow', text: t('创建'), right: 16, y: 26, width: 180 });
    // At a panel height of 1000 the list gets 1000 - 370 - 86 - 8 = 536 and ends at 906, 8 above
    // the bar.
    this.unions = list<UnionVo>(this, {
      x: 10,
      y: listTop,
      width: width - 20,
      height: height - listTop - barHeight - 8,
      space: 6,
      row: (parent) => new LegionElement(parent),
    });
    this.unions.on('pick', (union: UnionVo) => this.emit('.click', union));

    const why = `${t('目前没有合适你的军团')}\n${t('奖杯数越高推荐的军团就越多')}`;
    this.nothing = new EmptyNote(this, why, { centerY: 100, visible: false });

    const bar = box(this, { y: height - barHeight, width, height: barHeight });
    board(bar, { width, height: barHeight });
    const writing = { ground: 'bar', size: 20, prompt: t('输入军团名称或军团编号'), weightedLimit: longestName } as const;
    this.inputTxt = textField(bar, { x: 18, y: 14, width: 366, height: 54 }, writing);
    // Shared by submitting the field and tapping the button; the text goes out as typed, even when
    // empty.
    const search = () => this.emit('.union.search', this.inputTxt.text);
    this.inputTxt.on('submit', search);
    button(bar, { look: 'green-small', text: t('搜索'), x: 398, y: 14, width: 146, height: 54, onTap: search });
    const openAdvanced = () => this.emit('.union.senior');
    button(bar, { look: 'blue-small', text: t('高级'), x: 556, y: 14, width: 146, height: 54, onTap: openAdvanced });
  }

  setInfo({ unioninfo }: Reply<'SEARCH_UNION'>): void {
    this.unions.items = unioninfo;
    // Brings a new result back to its top after the player has scrolled the old one.
    this.unions.offset = 0;
    this.nothing.visible = unioninfo.length === 0;
  }
}
