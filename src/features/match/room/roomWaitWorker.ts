/*
 * Opens a room on the server, shows its code while a friend is awaited, and enters the battle once
 * the search finds one. '.create.room' starts the search, whose waiting replies bring the code; a
 * found battle or a cancellation ends the wait. The isOpen flag spans that time, so that the
 * several ways to cancel tell the server only once. With isForUnion set, the union's chat also
 * learns of new and withdrawn codes.
 */
import { addMsg, showAlert } from '../../../common';
import { app, GraphWorker } from '../../../framework';
import { onReply, send } from '../../../model';
import { MatchRequest, RoomRequest } from '../../../protocol';
import { t } from '../../../tables';
import { enterBattle } from '../enterBattle';
import { askMatchServer, type MatchData, Search } from '../matchServer';
import { RoomWaitPanel } from '../waitPanel';
import { tellUnionChat } from './unionChat';

/** Opens a room and waits in it for a friend. */
export class RoomWaitGraphWorker extends GraphWorker<null> {
  /** Whether the union's chat announces the room. */
  isForUnion = false;
  private fighttype = 0;
  /** The code, 0 until the server has given one. */
  private roomid = 0;
  /**
   * True from createRoom until a battle is found or the room is cancelled. The code can't stand in
   * for it, being still 0 while the first reply is awaited.
   */
  private isOpen = false;
  private panel: RoomWaitPanel | undefined;
  private readonly search = new Search(this, {
    found: (data) => this.startFight(data),
    refused: (info) => {
      addMsg(info);
      this.cancelRoom();
    },
    // A reply without data or code becomes 0 in showRoom and is ignored there.
    waiting: (data) => this.showRoom(data?.roomid),
    whileAway: true,
  });

  constructor() {
    super('RoomWaitGraphWorker', null);
    this.on('.create.room', (room: [number, number, number?]) => this.createRoom(...room));
    this.on('.close.match.game', () => this.factory?.disposeFactory());
    onReply(this, 'UNION_CHAT_DELETE_ROOM', ({ roomid }) => {
      if (!this.isOpen || roomid !== this.roomid) return;
      showAlert(t('该玩家拒绝了你的邀请'));
      this.cancelRoom();
    });
  }

  private createRoom(type: number, groupid: number, privilege = 0): void {
    this.fighttype = type;
    // A code left over from an earlier room would make showRoom withdraw that room again, or
    // ignore the new one if the codes were equal.
    this.roomid = 0;
    this.isOpen = true;
    this.search.start('waitRoomMatch', { type, state: MatchRequest.search, groupid, roomtype: RoomRequest.enter, privilege });
  }

  private showRoom(roomid = 0): void {
    // Keeps repeated replies from announcing a room twice. For the codes 0, 123456, 123456 and
    // 654321, the second opens the panel, the third is skipped, and the fourth withdraws 123456
    // and shows 654321 in the same panel.
    if (!roomid || roomid === this.roomid) return;
    // After a restart or a long absence the server has opened another room.
    if (this.isForUnion && this.roomid) tellUnionChat('.union.chat.cancel.room', this.roomid);
    this.roomid = roomid;
    this.panel ??= this.openPanel();
    this.panel.code = roomid;
    if (this.isForUnion) tellUnionChat('.union.chat.create.room', [this.fighttype, roomid]);
  }

  private openPanel(): RoomWaitPanel {
    const panel = new RoomWaitPanel(this.fighttype, true);
    panel.btnClose.on('tap', () => this.cancelRoom());
    app.popUpManager.addPopUp(panel, { destroy: true });
    return panel;
  }

  private startFight(data: MatchData): void {
    // From here on, closing the panel only hides it.
    this.isOpen = false;
    enterBattle(this.fighttype, data);
    if (this.isForUnion) send('UNION_ROOM_STATIC', { type: this.fighttype });
  }

  private cancelRoom(): void {
    if (!this.isOpen) return;
    // Cleared before anything else, so a further call, such as the one from onRemove, returns at
    // once.
    this.isOpen = false;
    this.search.stop();
    askMatchServer('cancelRoomMatch', { type: this.fighttype, state: MatchRequest.cancel, roomtype: RoomRequest.enter });
    this.panel?.closePanel();
    this.panel = undefined;
    send('CANCEL_ROOM');
    // While the code is 0 nothing has been announced, so there is nothing to withdraw.
    if (this.isForUnion && this.roomid) tellUnionChat('.union.chat.cancel.room', this.roomid);
    send('CANCEL_MATCH', { id: 1 });
  }

  /** A player who leaves gives up the room. */
  override onRemove(): void {
    this.cancelRoom();
    // After startFight cancelRoom returns early and leaves the panel open, so it is closed here.
    this.panel?.closePanel();
    this.panel = undefined;
  }
}
