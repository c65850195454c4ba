import { DotEnum, MusicPlayer, PanelModule } from '../../../common';
import { http } from '../../../framework/data';
import { sock } from '../../../model';
import { FightTypeEnum } from '../../../protocol';
import { chooseLineUp, hasCoopTries } from '../chooseLineUp';
import type { PVPMatchAlert } from '../lineUpAlert';
import { JoinRoomGraphWorker } from './joinRoomWorker';
import { RoomPanel } from './panels';
import { RoomWaitGraphWorker } from './roomWaitWorker';

const fromUnionChat = 1;

/** Rooms of the union's chat. Opens on the tab to join (0) or to create (1) a room, optionally with the code of an invitation. */
export default class RoomModule extends PanelModule {
  readonly panel = new RoomPanel();
  private readonly join = new JoinRoomGraphWorker(this.panel.pad, (fighttype, join) => this.choose(fighttype, join));
  private readonly wait = new RoomWaitGraphWorker();
  override readonly dataWorkers = [http, sock];
  override readonly graphWorkers = [this.join, this.wait];
  private lineUpWindow: PVPMatchAlert | undefined;

  constructor(...args: ConstructorParameters<typeof PanelModule>) {
    super(...args);
    this.panel.create.on('.create', (fighttype: number) => this.create(fighttype));
  }

  override start(index = 0, type = 0, roomid = 0): void {
    super.start();
    const isFromUnion = Number(type) === fromUnionChat;
    // Choosing the tab clears the code, so an invitation's is typed after it.
    this.panel.tabs.selectIndex = Number(index);
    this.join.startup(Number(roomid), isFromUnion);
    this.wait.isForUnion = isFromUnion;
  }

  override dispose(): void {
    super.dispose();
    this.lineUpWindow?.closePanel();
    this.lineUpWindow = undefined;
  }

  /** Closes the earlier window first, as a second tap can check a room twice. */
  private choose(fighttype: number, chosen: (groupid: number) => void): void {
    this.lineUpWindow?.closePanel();
    this.lineUpWindow = chooseLineUp('room', fighttype, chosen);
  }

  private create(fighttype: number): void {
    MusicPlayer.playSound('click');
    const isCoop = fighttype === FightTypeEnum.PVE_FIGHT;
    if (isCoop && !hasCoopTries()) return;
    this.choose(fighttype, (groupid) => {
      this.factory.dispatchAction('.create.room', [fighttype, groupid]);
      DotEnum.addDot(isCoop ? DotEnum.CREATE_PVE_ROOM : DotEnum.CREATE_PVP_ROOM);
    });
  }
}
