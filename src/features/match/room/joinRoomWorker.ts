import { addMsg, DotEnum } from '../../../common';
import { app, GraphWorker } from '../../../framework';
import { send } from '../../../model';
import { FightTypeEnum, MatchRequest, RoomRequest } from '../../../protocol';
import { t } from '../../../tables';
import { hasCoopTries } from '../chooseLineUp';
import { enterBattle } from '../enterBattle';
import { askMatchServer, hasBattle, type MatchReply } from '../matchServer';
import { RoomWaitPanel } from '../waitPanel';
import type { CodePad } from './codePad';
import { tellUnionChat } from './unionChat';

const codeLength = 6;

/** Finds a room by its code and joins it. */
export class JoinRoomGraphWorker extends GraphWorker<CodePad> {
  private isFromUnion = false;
  /** The code of the invitation that the player has followed, or 0. */
  private invitation = 0;
  private code = '';
  private fighttype = 0;
  private panel: RoomWaitPanel | undefined;

  /** `choose` settles the line-up for a room of that kind of battle. */
  constructor(
    pad: CodePad,
    private readonly choose: (fighttype: number, join: (groupid: number) => void) => void,
  ) {
    super('JoinRoomGraphWorker', pad);
    pad.on('.confirm', (code: string) => this.check(code));
    this.on('.httpcheckRoomGame', (reply: MatchReply) => this.checked(reply));
    this.on('.httpjoinRoomGame', (reply: MatchReply) => this.joined(reply));
    for (const tag of ['checkRoomGame', 'joinRoomGame'] as const) this.on(`.miss${tag}`, () => addMsg(t('房间没有回应，请重试')));
  }

  /** Begins with an empty code, or with that of an invitation. */
  startup(code = 0, isFromUnion = false): void {
    this.base.code = code ? `${code}` : '';
    this.invitation = code;
    this.isFromUnion = isFromUnion;
  }

  /** Whether to ignore further replies: those to a second tap on the button may still arrive. */
  private get hasJoined(): boolean {
    return this.panel !== undefined;
  }

  private check(code: string): void {
    if (code.length < codeLength) {
      addMsg(t('请输入6位房间码'));
      return;
    }
    this.code = code;
    askMatchServer('checkRoomGame', { roomid: code, roomtype: RoomRequest.check });
  }

  private checked({ status, info, data }: MatchReply): void {
    // A player who has closed the keypad or left its tab no longer wants to join.
    if (this.hasJoined || !this.base.onStage) return;
    if (status !== 0) {
      // The room of the invitation is gone.
      if (this.isFromUnion && Number(this.code) === this.invitation) tellUnionChat('.union.chat.cancel.room', this.invitation);
      addMsg(info);
      return;
    }
    const fighttype = data?.type === FightTypeEnum.PVE_FIGHT ? FightTypeEnum.PVE_FIGHT : FightTypeEnum.PVP_FIGHT;
    if (fighttype === FightTypeEnum.PVP_FIGHT || hasCoopTries())
      this.choose(fighttype, (groupid) => this.join(fighttype, groupid));
  }

  private join(type: number, groupid: number): void {
    this.fighttype = type;
    askMatchServer('joinRoomGame', {
      type,
      state: MatchRequest.search,
      groupid,
      roomid: this.code,
      roomtype: RoomRequest.enter,
      privilege: 0,
    });
  }

  private joined({ status, info, data }: MatchReply): void {
    if (this.hasJoined) return;
    if (status !== 0) addMsg(info);
    else if (hasBattle(data)) {
      enterBattle(this.fighttype, data);
      this.panel = new RoomWaitPanel(this.fighttype);
      app.popUpManager.addPopUp(this.panel, { destroy: true });
      if (this.isFromUnion) {
        tellUnionChat('.union.chat.cancel.room', Number(this.code));
        send('UNION_ROOM_STATIC', { type: this.fighttype });
      }
      DotEnum.addDot(DotEnum.JOIN_ROOM);
    }
  }

  override onRemove(): void {
    this.panel?.closePanel();
    this.panel = undefined;
  }
}
