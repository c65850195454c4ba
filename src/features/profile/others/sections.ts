/*
 * Builds the blocks from which the cards of another player are put together. Each block creates
 * its nodes once, and `show` writes a member's data into them, so it can be called repeatedly. The
 * union block also decides whether the action buttons appear, from the user's own union and office
 * in the shared `userInfo`. It merely emits the chosen action and leaves the question and the
 * request to its listeners.
 */
import { avatarIcon, cardBadge, DiceIcon, LineTitle, levelBadge, rankIcon, trophyPlate } from '../../../common';
import { box, button, type Layout, label, Node, picture, row } from '../../../engine';
import { DiceEntity, userInfo } from '../../../model';
import { lineUpSize, Office, type Reply } from '../../../protocol';
import { ColorEnum, DataBase, t } from '../../../tables';

/** Another player's public record. */
export type Member = Reply<'UNION_PLAYER_INFO'>;

export const width = 604;

/** What an officer may do with a member. */
const officeActions = [
  { text: '踢出', look: 'red-small' },
  { text: '降职', look: 'red-small' },
  { text: '晋升', look: 'green-small' },
] as const;
/**
 * Derived from the table above, so a text there is both the key of the translated label and the
 * name of the action. Changing one also changes what the listeners of '.click' have to compare
 * with.
 */
export type OfficeAction = (typeof officeActions)[number]['text'];

const middle = { align: 'center', valign: 'middle' } as const;

/**
 * Returns the parent and not the title, so a call can stand as the parent argument of a section.
 * The argument is evaluated first, which puts the title into the layout before the section.
 */
export function withTitle(parent: Layout, title: string): Layout {
  new LineTitle(parent, { width, title: t(title) });
  return parent;
}

const ground = (parent: Node, height: number) =>
  picture(parent, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height });

/** The player's avatar, name, ID, level, league and trophies. */
export class ProfileRow extends Node {
  private readonly photo = picture(ground(this, 128), { x: 16, y: 14, width: 98, height: 98, fit: 'grow' });
  private readonly line = row(this, { x: 130, y: 12, height: 50, space: 10, align: 'middle' });
  private readonly nameTxt = label(this.line, { look: 'heading', size: 28 });
  private readonly badge = picture(this.line, { width: 56, height: 40, fit: 'inside' });
  readonly btnAdd = button(this.line, { skin: 'friend/add_friend_samll.png', name: 'btnAdd' });
  private readonly facts = row(this, { x: 132, y: 66, height: 48, space: 8, align: 'middle' });
  private readonly idTxt = label(this.facts, { look: 'caption' });
  private readonly levelTxt = levelBadge(this.facts, { size: 44 });
  private readonly rankImg = picture(this.facts, { width: 52, height: 48, fit: 'inside' });
  private readonly trophyTxt = trophyPlate(this, { right: 18, y: 74 });

  constructor(parent: Node) {
    super(parent, { width, height: 128 });
  }

  show(member: Member, canAdd: boolean): void {
    this.photo.src = avatarIcon(member.photo);
    this.nameTxt.text = member.name;
    this.badge.src = cardBadge(member.monthlycard, member.monthlycardbig);
    this.badge.visible = this.badge.src !== '';
    this.btnAdd.visible = canAdd;
    this.idTxt.text = t('ID', [member.fuid]);
    this.levelTxt.text = member.level;
    this.rankImg.src = rankIcon(member.rank);
    this.trophyTxt.text = member.score;
  }
}

/** The player's union and, for officers of the same one, what they may do. Emits '.click' with the action. */
export class UnionSection extends Node {
  private readonly bg = ground(this, 104);
  /**
   * Holds the nodes that need a union, the actions included, so hiding it is enough for a player
   * without one. `nothingTxt` lies beside it on the background and stays free to show.
   */
  private readonly card = box(this.bg, { width, height: 104 });
  private readonly emblem = picture(this.card, { x: 16, y: 11, width: 80, height: 80, fit: 'inside' });
  private readonly line = row(this.card, { x: 112, y: 8, height: 46, space: 8, align: 'middle' });
  private readonly nameTxt = label(this.line, { look: 'value' });
  private readonly levelTxt = levelBadge(this.line, { size: 42 });
  private readonly officeTxt = label(this.card, { look: 'value' });
  private readonly actions = row(this.card, { x: 112, y: 54, space: 14 });
  private readonly nothingTxt = label(this.bg, {
    look: 'amount',
    alpha: 0.7,
    text: t('暂未加入联盟'),
    width,
    height: 100,
    ...middle,
  });

  constructor(parent: Node) {
    super(parent, { width, height: 104 });
    for (const { text, look } of officeActions) {
      // The event carries the key and not the translated label, so listeners do not depend on the
      // language.
      button(this.actions, { look, text: t(text), width: 130, height: 42, onTap: () => this.emit('.click', text) });
    }
  }

  show({ type, unioninfo, unionposition }: Member): void {
    // Type 0 counts as no union even if the reply carries a `unioninfo`, and a missing `unioninfo`
    // is treated the same way. The texts of an earlier union then stay in the card, but it is
    // hidden.
    const union = type === 0 ? undefined : unioninfo;
    this.card.visible = !!union;
    this.nothingTxt.visible = !union;
    if (!union) return;
    const own = userInfo.unionposition;
    // Without the test for > 0, a user with union id 0 would match a union whose id is 0.
    const isOwnUnion = userInfo.unionid > 0 && union.unionid === userInfo.unionid;
    this.emblem.src = DataBase.getElementById('legionphoto', union.iconid)?.iconUrl ?? '';
    this.nameTxt.text = union.name;
    this.levelTxt.text = union.level;
    this.officeTxt.text = t(`officce_posit_${unionposition}`);
    this.officeTxt.color = ColorEnum.getColorByOfficePosit(unionposition);
    // Relies on offices being numbered upwards. A leader may act on a deputy; a deputy may not act
    // on another deputy, because the office must be strictly higher; an elite fails at the first
    // comparison with `Office.deputy`.
    this.actions.visible = isOwnUnion && own >= Office.deputy && own > unionposition;
    this.officeTxt.set(this.actions.visible ? { x: this.line.x + this.line.width + 14, y: 14 } : { x: 114, y: 58 });
  }
}

/** The dice that the player takes into battle. */
export class LineUpSection extends Node {
  private readonly dice;

  constructor(parent: Node) {
    super(parent, { width, height: 124 });
    const line = row(ground(this, 124), { centerX: 0, y: 22, space: 20 });
    this.dice = Array.from({ length: lineUpSize }, () => new DiceIcon(line, { width: 92, height: 92 }));
  }

  show({ dicelist }: Member): void {
    // Goes over the slots and not over the dice: a slot without a die gets undefined, and dice
    // beyond `lineUpSize` are ignored.
    this.dice.forEach((icon, i) => {
      const die = dicelist[i];
      icon.setInfo(die && new DiceEntity({ diceid: die.diceid, level: die.level, awakennum: die.awakennum }));
    });
  }
}
