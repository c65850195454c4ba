/*
 * Draws the co-op battlefield: two boards along one road, with mentor and privilege badges, a key
 * counter and a one-line ticker for the latest chat message. The create methods build the nodes,
 * and `setBaseInfo`, `setInfo` and `showTalk` then fill them from the fight data. `setBaseInfo`
 * decides whose mentor badge is visible, and `playMentor` relies on that choice, so it has to run
 * later. The full chat lives in the app's top layer, outside this panel, and is therefore closed
 * and destroyed separately.
 */
import { type Label, label, type Node, type Picture, picture, tween } from '../../../../engine';
import { app } from '../../../../framework';
import { Currency, Owner } from '../../../../protocol';
import { ColorEnum, ConstCollection, DataBase, t } from '../../../../tables';
import type { PVPFightData } from '../../model/fightData';
import { PVPFightPanel } from '../../view';
import { fieldPlaces } from '../../view/hudPanel';
import type { SideNumber } from '../../viewInterfaces';
import { PVEChatPanel } from './chatPanel';
import { mentorBadge, playMentor } from './mentor';
import { playRound } from './roundAni';

/**
 * Both the height of the ticker and the distance that a new message slides, so a sliding text
 * starts just below the visible strip.
 */
const tickerHeight = 44;

/** Both boards lie along one road, into which the paths of both sides lead. */
export class PVEFightPanel extends PVPFightPanel {
  readonly chatPanel = new PVEChatPanel();
  /**
   * These nodes and the private ones below are assigned in `createButtons` and `createBossCount`,
   * so they are undefined until those have run.
   */
  selfPrivilege!: Node;
  oppoPrivilege!: Node;
  imgReport!: Node;
  ticker!: Node;
  private selfTeacher!: Picture;
  private oppoTeacher!: Picture;
  private inputTxt!: Label;
  private keyTxt!: Label;
  private keyaddTxt!: Label;
  protected override readonly canGiveUp = false;
  protected override readonly selfLinePos = ConstCollection.selfpveLinePos;
  protected override readonly oppoLinePos = ConstCollection.oppopveLinePos;
  protected override readonly boards = [
    { x: 154, y: 675 },
    { x: 154, y: 163 },
  ] as const;
  protected override readonly bombY = [800, 300] as const;
  protected override readonly stormY = [500, 0] as const;
  protected override readonly places = {
    ...fieldPlaces,
    bg: { y: -160 },
    oppoScience: { x: 326, y: 70, space: 10 },
    selfName: { x: 510, y: 1112 },
    oppoName: { x: 142, y: 82 },
    btnChatOppo: { x: 606, y: 76 },
    bossIcon: { x: 510, y: 1 },
    countTxt: { x: 584, y: 0 },
  };

  /** The partner's board is mirrored from top to bottom only. */
  protected override cellAt(type: SideNumber, index: number): [number, number] {
    // Always asks for the cell of the own side, so that both boards share the same columns, and
    // then flips the row for the partner. With rows 0 to 2, row 0 becomes 2, row 1 stays and row 2
    // becomes 0; a board with another number of rows would need another constant than 2.
    const [column, row] = super.cellAt(Owner.self, index);
    return [column, type === Owner.self ? row : 2 - row];
  }

  protected override groundsOf({ self }: PVPFightData) {
    return [self.skin?.pvebg];
  }

  /**
   * Empty on purpose: with `setHp` and `showCount` empty as well, nothing here draws or updates
   * lives.
   */
  protected override createHearts(): void {}

  protected override createButtons(): void {
    super.createButtons();
    const { container } = this;
    // Mentor pictures start hidden and without a source, since the level of the mentor is known
    // only when `setBaseInfo` gets the fight data.
    const teacher = (x: number, y: number) => picture(container, { x, y, visible: false });
    const privilege = (x: number, y: number) => picture(container, { src: 'library/collaborative_privilege.png', x, y });
    [this.selfTeacher, this.oppoTeacher] = [teacher(540, 1072), teacher(150, 42)];
    [this.selfPrivilege, this.oppoPrivilege] = [privilege(670, 1102), privilege(266, 38)];
    this.imgReport = picture(container, { src: 'fight/img_report.png', x: 662, y: 76 });
    this.ticker = picture(container, { src: 'fight/chat_out_bg.png', x: 128, y: 975, width: 465, height: tickerHeight });
    // Clipping hides the message while it waits below the strip before sliding in.
    this.ticker.clip = true;
    const line = { look: 'value', valign: 'middle', overflow: 'clip', x: 15, width: 435, height: tickerHeight } as const;
    this.inputTxt = label(this.ticker, { ...line, text: t('请输入聊天内容') });
  }

  /** The boss, the round and the keys that the pair has earned. */
  protected override createBossCount(): void {
    super.createBossCount();
    const plate = picture(this.container, {
      src: 'fight/name_bg.png',
      slice: '15,15,15,15',
      x: 370,
      y: 15,
      width: 120,
      height: 36,
    });
    const src = DataBase.getElementById('article', Currency.key)?.iconUrl;
    const keyIcon = picture(plate, { src, x: -30, y: -12, width: 60, height: 60, fit: 'inside' });
    this.keyTxt = label(plate, {
      look: 'amount',
      x: 50,
      width: 58,
      height: 34,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });
    // Hangs on the key icon rather than the plate, so its position counts from the icon's corner.
    this.keyaddTxt = label(keyIcon, {
      look: 'caption',
      size: 18,
      strokeWidth: 4,
      color: ColorEnum.COLOR_GREEN_TEXT,
      x: 40,
      y: 34,
    });
  }

  override createChat(fight: PVPFightData): void {
    super.createChat(fight);
    // In the top layer the chat is no child of this panel, so destroying the panel does not take
    // it along; see `destroy`.
    app.topLayer.add(this.chatPanel);
  }

  override setBaseInfo(fight: PVPFightData): void {
    super.setBaseInfo(fight);
    const { self, oppo, tutor } = fight;
    // The badge belongs to the partner with the higher rank: ranks 5 and 3 show it on the own
    // side, 3 and 5 on the other. The two conditions exclude each other, so at most one badge is
    // visible.
    this.selfTeacher.visible = tutor > 0 && self.rank > oppo.rank;
    this.oppoTeacher.visible = tutor > 0 && self.rank <= oppo.rank;
    this.selfTeacher.src = this.oppoTeacher.src = mentorBadge(tutor);
    this.selfPrivilege.visible = self.privilege === 1;
    this.oppoPrivilege.visible = oppo.privilege === 1;
    // -1 hides the icon, while 0 and above show it; the worker reads a value above 0 as already
    // reported.
    this.imgReport.visible = self.reported > -1;
  }

  override setInfo(fight: PVPFightData): void {
    super.setInfo(fight);
    this.showRound(fight);
    this.keyTxt.text = fight.rewardtotal;
    // The total stands on the plate, and the latest gain beside it with a plus sign, for example
    // 12 and +2.
    this.keyaddTxt.text = `+${fight.rewardnum}`;
  }

  /** The pair's lives are not shown. */
  override setHp(): void {}
  override showCount(): void {}

  /** Shows all messages in the chat, and the last one also on the field, where it may slide in. */
  showTalk(fight: PVPFightData, slides: boolean): void {
    this.chatPanel.setInfo(fight);
    // An empty chat has no last line, and the ticker then keeps the text it has.
    const last = fight.chatList.at(-1);
    if (last) this.addShowChat(last, fight, slides);
  }

  private addShowChat({ sendtype, content }: PVPFightData['chatList'][number], { oppo }: PVPFightData, slides: boolean): void {
    const { inputTxt } = this;
    inputTxt.text = sendtype === Owner.self ? t('自己聊天内容', [content]) : t('对方聊天内容', [oppo.playername, content]);
    // A message may arrive during the 500 ms slide of the one before. The old tween must stop
    // first, or it would go on moving the label after its position is set here.
    tween.cancel(inputTxt);
    inputTxt.y = slides ? tickerHeight : 0;
    if (slides) tween(inputTxt).to({ y: 0 }, 500);
  }

  /** Also closes the chat, which would cover the result. */
  override endGame(): void {
    super.endGame();
    this.closeChat();
  }

  startChat(): void {
    this.chatPanel.visible = true;
  }

  closeChat(): void {
    this.chatPanel.visible = false;
  }

  playRound(round: number, done: () => void): void {
    playRound(this.overlay, round, done);
  }

  /** Presents the mentor, if one partner mentors the other. */
  playMentor({ tutor }: PVPFightData, done: () => void): void {
    // Takes whichever badge `setBaseInfo` left visible. Without a mentor, `done` runs at once, so
    // the caller can continue in the same way in both cases.
    const badge = [this.selfTeacher, this.oppoTeacher].find(({ visible }) => visible);
    if (tutor && badge) playMentor(this.overlay, badge, done);
    else done();
  }

  override destroy(): void {
    // A second call must stop here, before the base class and the chat are destroyed again.
    if (this.destroyed) return;
    super.destroy();
    this.chatPanel.destroy();
  }
}
