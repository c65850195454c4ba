/*
 * Draws one member's row in the union window. show fills the whole row from the member, places the
 * office right after the name, and leaves the online state to showPresence. Besides the member it
 * reads two shared models: userInfo, to mark the player's own row, and unionDetail, to decide who
 * may see the time offline.
 */
import { avatarIcon, durationToTheMinute, trophyPlate } from '../../../common';
import { label, type Node, picture, type Row } from '../../../engine';
import { userInfo } from '../../../model';
import { ColorEnum, t } from '../../../tables';
import { StripedRow } from '../cells';
import { isOfficer, type UnionPlayerVo, UnionState, unionDetail, unionStateOf } from '../model/unions';

export class UnionPlayerElement extends StripedRow implements Row<UnionPlayerVo> {
  private readonly photo = picture(this, { x: 12, y: 8, width: 88, height: 88, fit: 'grow' });
  private readonly nameTxt = label(this, { look: 'amount', x: 116, y: 14 });
  private readonly officeTxt = label(this, { look: 'caption', y: 15 });
  private readonly donationTxt = label(this, { look: 'caption', x: 116, y: 58 });
  private readonly trophyTxt = trophyPlate(this, { right: 16, y: 56 });
  private readonly stateTxt = label(this, { look: 'caption', right: 18, y: 15 });

  constructor(parent: Node) {
    // 618 is also the width of the list in UnionDetailPanel; change the two together, as labels
    // set from the right depend on it.
    super(parent, 618, 107);
  }

  show(member: UnionPlayerVo, index: number): void {
    const { uid, unionposition } = member;
    this.showStripe(index);
    this.photo.src = avatarIcon(member.photo);
    this.nameTxt.text = member.playername;
    // Sets a color in both cases, so that a row shown again for another member does not stay
    // green.
    this.nameTxt.color = uid === userInfo.serveruid ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    // The name must be set before this, because its measured width decides the place: a name 120
    // wide puts the office at 116 + 120 + 10 = 246.
    this.officeTxt.x = this.nameTxt.x + this.nameTxt.textWidth + 10;
    this.officeTxt.text = t(`officce_posit_${unionposition}`);
    this.officeTxt.color = ColorEnum.getColorByOfficePosit(unionposition);
    this.donationTxt.text = t('贡献度x', [member.donation]);
    this.trophyTxt.text = member.trophy;
    this.showPresence(member);
  }

  /** Only the union's own officers see how long a member has been offline. */
  private showPresence({ state, lastlogintime }: UnionPlayerVo): void {
    const { union } = unionDetail;
    // 0 means online; any other state counts as offline.
    const isOnline = state === 0;
    // isOfficer takes no union, so the state of the union on view is tested too; otherwise an
    // officer would see these times in other unions.
    const mayKnow = isOfficer() && !!union && unionStateOf(union) === UnionState.own;
    // Divides by 1000 and drops the fraction, so 90500 becomes 90. Being a function, it runs only
    // for an offline member whose time may be shown.
    const away = () => t('离线时间', [durationToTheMinute(Math.floor(lastlogintime / 1000))]);
    this.stateTxt.color = isOnline ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    this.stateTxt.text = isOnline ? t('在线') : mayKnow ? away() : '';
  }
}
