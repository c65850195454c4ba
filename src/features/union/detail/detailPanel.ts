/*
 * Builds the window that shows one union, with its facts, its announcement and its members.
 * setInfo fills it from a single reply and picks the buttons that suit the player's relation to
 * that union. setAnnounceType switches the announcement between reading and editing. The panel
 * sends nothing itself: its controller listens to the public buttons, reads the typed text through
 * announcement, and receives a picked member as '.union.player.info'.
 */
import { CloseType, limitText, StageClosePanel, showRules, trophyPlate } from '../../../common';
import { button, input, label, list, type Node, picture, row } from '../../../engine';
import { JoinMode } from '../../../protocol';
import { t } from '../../../tables';
import { emblem, iconButton, LevelBar, recess } from '../cells';
import { emblemIcon, isOfficer, type UnionDetailInfo, type UnionPlayerVo, UnionState, unionStateOf } from '../model/unions';
import { UnionPlayerElement } from './playerElement';

/**
 * Serves as the limit of the input field and of the limitText call on each change, so the two
 * cannot drift apart.
 */
const longestNotice = 120;
const width = 618;
const left = 19;

const help = [
  '1.军团只能有1个团长、2个副团长、10个精英',
  '2.团长离线超7天，系统将会自动使用禅让功能。候选人接任团长职位，原团长降为普通团员。',
  '3.团长候选人将会在军团内指定，候选人将按多个条件来选取（在线时间、职位、贡献度、入会时间等）。',
];
/**
 * The order must match the array of values in setInfo, which fills these lines by index.
 */
const facts = ['军团编号', '活跃度', '成员加入', '所需奖杯'];

/** A union and its members. */
export class UnionDetailPanel extends StageClosePanel {
  private readonly icon = emblem(this.body, { x: 30, y: 62 });
  private readonly nameTxt = label(this.body, { look: 'value', x: 138, y: 60, width: 330, height: 36, valign: 'middle' });
  private readonly level = new LevelBar(this.body, { x: 134, y: 97, width: 350, height: 60 });
  private readonly trophyTxt = trophyPlate(this.body, { x: 516, y: 66 });
  private readonly announceTxt;
  readonly btnEdit;
  readonly btnAnnounce;
  private readonly factTxts;
  private readonly countTxt;
  private readonly list = list<UnionPlayerVo>(this.body, {
    x: left,
    y: 446,
    width,
    height: 452,
    space: 5,
    row: (parent) => new UnionPlayerElement(parent),
  });
  private readonly buttons = row(this.body, { space: 24, centerX: 0, bottom: 28 });
  readonly btnJoin = button(this.buttons, { look: 'green', text: t('申请加入'), width: 260 });
  readonly btnSetting = iconButton(this.buttons, { look: 'blue', icon: 'scene/fun_icon_106.png', text: t('设置'), width: 220 });
  readonly btnQuit = iconButton(this.buttons, { look: 'red', icon: 'union/icon_quit.png', text: t('退出'), width: 220 });

  constructor() {
    // Fields with an initializer are set as soon as super returns, in the order they are written.
    // They rely on this.body existing by then, and the row named buttons must stay above the three
    // buttons placed in it.
    super({ height: 1010, title: t('军团信息'), closeType: CloseType.both });
    this.nameTxt.overflow = 'shrink';
    const helpbtn = { skin: 'library/btn_help.png', x: 584, y: 108, name: 'helpbtn' };
    button(this.body, { ...helpbtn, onTap: () => showRules('军团说明', help) });

    const ground = recess(this.body, { x: left, y: 164, width, height: 92 });
    // The field starts at 14 and is 618 - 84 = 534 wide, so it ends at 548 and leaves 70 at the
    // right for the edit and send buttons.
    this.announceTxt = input(ground, {
      look: 'caption',
      x: 14,
      y: 8,
      width: width - 84,
      height: 76,
      lines: 3,
      limit: longestNotice,
    });
    this.announceTxt.on('change', () => {
      this.announceTxt.text = limitText(this.announceTxt.text, longestNotice);
    });
    // Shares its place with btnAnnounce below; setAnnounceType shows one and hides the other.
    this.btnEdit = button(ground, { skin: 'union/btn_edit.png', right: 8, bottom: 6 });
    this.btnAnnounce = button(ground, { skin: 'union/btn_send.png', right: 8, bottom: 6 });

    // The lines start at 262, 296, 330 and 364, with a band behind the first and third. The last
    // ends at 398, just above the members' title at 404, so a fifth fact would need the lower
    // parts moved.
    this.factTxts = facts.map((fact, i) => this.addFact(fact, 262 + i * 34, i % 2 === 0));
    label(this.body, { look: 'value', text: t('成员'), x: left + 14, y: 404 });
    this.countTxt = label(this.body, { look: 'value', size: 30, right: left + 14, y: 400 });
    this.list.on('pick', (member: UnionPlayerVo) => this.emit('.union.player.info', member));
  }

  /**
   * Draws the caption at the left and returns just the value label at the right, the one part that
   * setInfo changes later.
   */
  private addFact(fact: string, y: number, isBand: boolean) {
    const line: Node = picture(this.body, { src: isBand ? 'library/jiemian8.png' : '', slice: '10,10,10,10', x: left, y });
    line.resize(width, 34);
    const middle = { height: 32, valign: 'middle' } as const;
    label(line, { look: 'caption', text: t(fact), x: 14, ...middle });
    return label(line, { look: 'caption', right: 14, ...middle });
  }

  /** Also ends the editing of the announcement and drops what was typed. */
  setInfo({ union, playerlist }: UnionDetailInfo): void {
    // Without a union the window keeps what it showed before.
    if (!union) return;
    this.icon.src = emblemIcon(union.iconid);
    this.nameTxt.text = union.name;
    this.level.setInfo(union);
    this.trophyTxt.text = union.trophy;
    const joining = t(union.joinstatus === JoinMode.byApproval ? '需要批准' : '任何人');
    // One value for each entry of facts, in the same order; a value too many would find no label
    // and throw.
    [union.unionnum, union.active, joining, union.needtrophy].forEach((value, i) => {
      this.factTxts[i].text = value;
    });
    this.countTxt.text = `${union.membernum}/${union.maxmembernum}`;
    this.list.items = playerlist;

    const state = unionStateOf(union);
    const isOwn = state === UnionState.own;
    this.btnJoin.visible = state === UnionState.open;
    this.btnQuit.visible = isOwn;
    this.btnSetting.visible = isOwn && isOfficer();
    // Must come before the next line, because leaving the edit mode shows btnEdit to everybody;
    // the next line then hides it again from those who may not edit.
    this.setAnnounceType(false);
    this.btnEdit.visible = isOwn && isOfficer();
    this.announceTxt.text = union.describe;
  }

  /**
   * What the field holds now, including edits that have not been sent.
   */
  get announcement(): string {
    return this.announceTxt.text;
  }

  /**
   * Looks at neither office nor membership: with false it shows btnEdit, and setInfo has to narrow
   * that afterwards.
   */
  setAnnounceType(isEdited: boolean): void {
    this.btnEdit.visible = !isEdited;
    this.btnAnnounce.visible = this.announceTxt.touchable = isEdited;
    if (isEdited) this.announceTxt.focus();
    else this.announceTxt.blur();
  }
}
