import { DotEnum, MusicPlayer, PanelModule } from '../../../common';
import { http } from '../../../framework/data';
import { sock } from '../../../model';
import { chooseLineUp } from '../chooseLineUp';
import { hasCoopTries, JoinRoomGraphWorker } from './joinRoomGraphWorker';
import { RoomPanel } from './panels';
import { RoomWaitGraphWorker } from './roomWaitGraphWorker';

/** Rooms of the union's chat: opened on the tab to join (0) or to create (1), maybe with the code of an invitation. */
export default class RoomModule extends PanelModule {
  readonly panel = new RoomPanel();
  private readonly join = new JoinRoomGraphWorker(this.panel.pad, chooseLineUp);
  private readonly wait = new RoomWaitGraphWorker();
  override readonly dataWorkers = [http, sock];
  override readonly graphWorkers = [this.join, this.wait];

  constructor(...args: ConstructorParameters<typeof PanelModule>) {
    super(...args);
    this.panel.create.on('.create', (fighttype: number) => this.create(fighttype));
  }

  override start(index = 0, type = 0, roomid = 0): void {
    super.start();
    const isFromUnion = Number(type) === 1;
    // Choosing the tab clears the code, so an invitation's is typed after it.
    this.panel.tabs.selectIndex = Number(index);
    this.join.startup(Number(roomid), isFromUnion);
    this.wait.isForUnion = isFromUnion;
  }

  private create(fighttype: number): void {
    MusicPlayer.playSound('click');
    if (fighttype === 1 && !hasCoopTries()) return;
    chooseLineUp(fighttype, (groupid) => {
      this.factory.dispatchAction('.create.room', [fighttype, groupid]);
      DotEnum.addDot(fighttype === 0 ? DotEnum.CREATE_PVP_ROOM : DotEnum.CREATE_PVE_ROOM);
    });
  }
}
