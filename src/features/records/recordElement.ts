/*
 * Draws one battle record as a row: a strip with mode, result and trophy change on top, and below
 * it both players with the crowns between them. The table of kinds decides by fight type which of
 * these parts appear. A row is filled again with other records, so show has to set afresh whatever
 * depends on the record. Taps leave as events for the owner of the row.
 */
import { AddFriendGrid, cardBadge, getNameColor, ItemNumGrid, LineUpRow, rankIcon } from '../../common';
import { button, type Label, label, Node, type Picture, picture } from '../../engine';
import { userInfo } from '../../model';
import { FightTypeEnum, type Message, RoomType } from '../../protocol';
import { ColorEnum, t } from '../../tables';

export type BattleRecord = Message<'FightInfo'>;

const width = 605;
const height = 214;
const stripHeight = 56;
const centred = { align: 'center', valign: 'middle' } as const;

/**
 * Options left out count as false, so a new fight type shows neither crowns nor a trophy change
 * unless it asks for them.
 */
interface RecordKind {
  icon: string;
  hasCrowns?: boolean;
  hasTrophies?: boolean;
}

/** What the strip of a record shows, by fight type. Other types have no strip. */
const kinds: Record<number, RecordKind> = {
  [FightTypeEnum.PVP_FIGHT]: { icon: 'library/battlebg.png', hasCrowns: true, hasTrophies: true },
  [FightTypeEnum.PVE_FIGHT]: { icon: 'library/handshake.png' },
  [FightTypeEnum.MIRROR_FIGHT]: { icon: 'combat/mirror.png', hasCrowns: true },
  [FightTypeEnum.ARENA_FIGHT]: { icon: 'combat/arena.png', hasCrowns: true },
  [FightTypeEnum.ROYALE_FIGHT]: { icon: 'combat/chicken.png', hasCrowns: true },
  [FightTypeEnum.CIRCLE_FIGHT]: { icon: 'combat/quanquan.png' },
  [FightTypeEnum.BAN_FIGHT]: { icon: 'combat/ban_select.png', hasCrowns: true },
  [FightTypeEnum.FUN_FIGHT]: { icon: 'combat/yule.png' },
  [FightTypeEnum.OPENFIRE_FIGHT]: { icon: 'combat/firepower.png', hasCrowns: true },
};

/**
 * The half of a record that belongs to one player, free of the 1 and 2 in the field names, so that
 * one class can draw both sides.
 */
interface RecordedPlayer {
  name: string;
  rank: number;
  trophies: number;
  badge: string;
  dice: number[];
  awakened: number[];
}

/** One side of a record, on the left or on the right. */
class RecordSide extends Node {
  readonly nameTxt: Label;
  readonly trophies: ItemNumGrid;
  private readonly rankImg: Picture;
  private readonly badge: Picture;
  private readonly lineUp: LineUpRow;

  constructor(
    parent: Node,
    private readonly isRight: boolean,
  ) {
    super(parent);
    // Mirrors a position for the right side: the rank image, 60 wide at 10, lands at 605 - 10 - 60
    // = 535.
    const at = (x: number, size: number) => (isRight ? width - x - size : x);
    this.rankImg = picture(this, { x: at(10, 60), y: 8, width: 60, height: 66, fit: 'inside' });
    // Aligned towards the rank image, so a short name stays beside it on either side.
    const line = { align: isRight ? 'right' : 'left', overflow: 'shrink' } as const;
    this.nameTxt = label(this, { ...line, look: 'caption', x: at(76, 150), y: 10, width: 150 });
    this.badge = picture(this, { y: 7, width: 44, height: 32, fit: 'inside' });
    // The right side sits 20 further out than its mirror image: 605 - 98 - 90 + 20 = 437.
    this.trophies = new ItemNumGrid(this, { x: at(98, 90) + (isRight ? 20 : 0), y: 44, width: 90 });
    this.trophies.iconName = 'library/icon_cup.png';
    this.lineUp = new LineUpRow(this, { x: at(11, 270), y: 94, size: 50, space: 5 });
  }

  show(player: RecordedPlayer): void {
    const { nameTxt, badge, isRight } = this;
    this.rankImg.src = rankIcon(player.rank);
    nameTxt.text = player.name;
    badge.src = player.badge;
    // The badge follows the drawn text, so the name must be set first. For a text 100 wide, the
    // left badge goes to 76 + 100 + 4 = 180. The right name ends at 529, which puts the badge at
    // 529 - 100 - 48 = 381: its width of 44 and a gap of 4 before the text.
    badge.x = isRight ? nameTxt.x + nameTxt.width - nameTxt.textWidth - 48 : nameTxt.x + nameTxt.textWidth + 4;
    this.trophies.value = player.trophies;
    this.lineUp.setInfo(player.dice, player.awakened);
  }
}

/** One battle: how it ended, and who fought with what. Emits '.combat.record.report' with the record. */
export class CombatRecordElement extends Node {
  /**
   * Begins at 50 and is 164 high, so it overlaps the strip by 6 and ends exactly at the row's
   * height of 214.
   */
  private readonly panel: Picture = picture(this, {
    src: 'combat/crown_buttom.png',
    slice: '20,20,20,20',
    y: stripHeight - 6,
    width,
    height: height - stripHeight + 6,
  });
  private readonly strip: Picture = picture(this, {
    slice: '20,20,20,20',
    width,
    height: stripHeight,
  });
  private readonly modeImg = picture(this.strip, { x: 14, y: 5, width: 46, height: 46, fit: 'grow' });
  private readonly resultTxt = label(this.strip, { look: 'value', size: 30, width, height: stripHeight - 2, ...centred });
  private readonly changeTxt = label(this.strip, {
    look: 'value',
    x: 64,
    width: 76,
    height: stripHeight - 2,
    align: 'right',
    valign: 'middle',
  });
  private readonly cup = picture(this.strip, {
    src: 'library/icon_cup.png',
    x: 144,
    y: 10,
    width: 36,
    height: 36,
    fit: 'inside',
  });
  private readonly addFriend: AddFriendGrid = new AddFriendGrid(this, { x: 490, y: 3 });
  private readonly first = new RecordSide(this.panel, false);
  private readonly second = new RecordSide(this.panel, true);
  private readonly crowns = picture(this.panel, {
    src: 'combat/crown_score_bg.png',
    slice: '10,10,10,10',
    x: (width - 122) / 2,
    y: 46,
    width: 122,
    height: 30,
  });
  private readonly crownsTxt = label(this.crowns, { look: 'value', size: 23, width: 122, height: 30, ...centred });
  /**
   * Kept for the report button, which is built once but must send the record shown at the time of
   * the tap.
   */
  private vo: BattleRecord | undefined;

  constructor(parent: Node) {
    super(parent, { width, height });
    picture(this.crowns, { src: 'combat/crown_self.png', x: -12, y: -8 });
    picture(this.crowns, { src: 'combat/crown_oppo.png', x: 90, y: -8 });
    // Repeated on the row, because its owner listens there and does not know the grid inside.
    this.addFriend.on('.add.friend', (uid: number) => this.emit('.add.friend', uid));
    button(this.strip, { skin: 'combat/box.png', x: 552, y: 7, onTap: () => this.emit('.combat.record.report', this.vo) });
  }

  show(vo: BattleRecord): void {
    this.vo = vo;
    const kind = kinds[vo.type];
    // A type without an entry hides the strip, and with it the result, the trophy change and the
    // report button, which are its children. The texts of the previous record stay in them unseen.
    this.strip.visible = !!kind;
    if (kind) this.showResult(vo, kind);
    // Both conditions are needed: a fight type that counts crowns still hides them when the room
    // was not a matched one.
    this.crowns.visible = !!kind?.hasCrowns && vo.roomtype === RoomType.matched;
    this.crownsTxt.text = `${vo.crownnum1}-${vo.crownnum2}`;

    const { first, second } = this;
    first.show({
      name: vo.name1,
      rank: vo.rank1,
      trophies: vo.hasrank1,
      badge: cardBadge(vo.monthcard1, vo.monthcardbig1),
      dice: vo.dicelist1,
      awakened: vo.diceawaken1,
    });
    second.show({
      name: vo.name2,
      rank: vo.rank2,
      trophies: vo.hasrank2,
      badge: cardBadge(vo.monthcard2, vo.monthcardbig2),
      dice: vo.dicelist2,
      awakened: vo.diceawaken2,
    });
    // An id of 0 means nobody stood on this side. Hiding the whole side also covers its trophies,
    // whatever is decided for them below.
    second.visible = vo.playerserveruid2 > 0;
    second.nameTxt.color = getNameColor(vo.playerserveruid2, vo.isfriend === 1);
    // Only the other player's trophies are shown, as a measure of strength; the player's own have changed since.
    const hidesTrophies = vo.type === FightTypeEnum.OPENFIRE_FIGHT;
    // With the user as player 7 against 8, only the trophies of 8 appear, whichever side 8 is on.
    first.trophies.visible = !hidesTrophies && vo.playerserveruid1 !== userInfo.serveruid;
    second.trophies.visible = !hidesTrophies && vo.playerserveruid2 !== userInfo.serveruid;
    // Only the second player can be befriended from here: a record in which the user stands second
    // offers nothing, even if the first player is a stranger.
    this.addFriend.visible = second.visible && vo.isfriend === 0 && vo.playerserveruid2 !== userInfo.serveruid;
    this.addFriend.setInfo(vo.playerserveruid2);
  }

  /**
   * A cooperative battle has no winner to name, so it shows the round in white on a strip of its
   * own. The other types choose strip, word and colour by fightwin.
   */
  private showResult({ type, fightwin, ranknum, round }: BattleRecord, { icon, hasTrophies = false }: RecordKind): void {
    const isCoop = type === FightTypeEnum.PVE_FIGHT;
    this.strip.src = `combat/strip_${isCoop ? 'together' : fightwin ? 'won' : 'lost'}.png`;
    this.modeImg.src = icon;
    this.resultTxt.text = isCoop ? t('回合x', [round]) : t(fightwin ? '胜利' : '失败');
    const color = fightwin ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT;
    this.resultTxt.color = isCoop ? ColorEnum.COLOR_WHITE : color;
    this.changeTxt.color = color;
    this.changeTxt.visible = this.cup.visible = hasTrophies;
    // Only a gain needs its sign added: 20 becomes '+20', while -15 and 0 are shown as they are.
    this.changeTxt.text = ranknum > 0 ? `+${ranknum}` : ranknum;
  }
}
