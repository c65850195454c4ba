/*
 * Lets a player create or join a room when the kind of battle and the line-up group are already
 * settled. start stores both values, and the panel's two buttons use them: creating dispatches
 * them to the worker that waits in the room, while joining opens a keypad. The keypad is a pop-up
 * of its own, so it is closed on dispose and destroyed along with the main panel.
 */
import { addMsg, MusicPlayer, PanelModule } from '../../../common';
import { app } from '../../../framework';
import { http } from '../../../framework/data';
import { sock } from '../../../model';
import { t } from '../../../tables';
import { JoinRoomGraphWorker } from './joinRoomWorker';
import { JoinRoomPanel, NewRoomPanel } from './panels';
import { RoomWaitGraphWorker } from './roomWaitWorker';

/** Rooms for a battle whose kind and line-up are chosen already. */
export default class NewRoomModule extends PanelModule {
  readonly panel = new NewRoomPanel();
  private readonly joinPanel = new JoinRoomPanel();
  /**
   * Runs only once a room has been found, so it reads the values that start has stored. Without
   * the call to join, a room of another kind is not entered.
   */
  private readonly join = new JoinRoomGraphWorker(this.joinPanel.pad, (fighttype, join) => {
    if (fighttype === this.fighttype) join(this.groupid);
    else addMsg(t('房间类型错误'));
  });
  override readonly dataWorkers = [http, sock];
  override readonly graphWorkers = [this.join, new RoomWaitGraphWorker()];
  private fighttype = 0;
  private groupid = 0;

  constructor(...args: ConstructorParameters<typeof PanelModule>) {
    super(...args);
    this.panel.onDestroy(() => this.joinPanel.destroy());
    this.panel.on('.join', () => {
      MusicPlayer.playSound('click');
      // The same keypad is shown again on every '.join', so the earlier code has to go first.
      this.join.startup();
      app.popUpManager.addPopUp(this.joinPanel);
    });
    this.panel.on('.create', () => {
      MusicPlayer.playSound('click');
      this.factory.dispatchAction('.create.room', [this.fighttype, this.groupid]);
    });
  }

  override start(fighttype = 0, groupid = 0): void {
    // The strict comparison with a room's kind needs a real number, so text such as '2' is
    // converted.
    this.fighttype = Number(fighttype);
    this.groupid = Number(groupid);
    super.start();
  }

  override dispose(): void {
    super.dispose();
    this.joinPanel.closePanel();
  }
}
