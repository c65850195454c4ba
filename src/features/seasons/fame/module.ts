/*
 * Assembles the hall of fame: it creates the panel and gives the panel and each of its two pages a
 * worker. `start` sets the red dots and requests the champions, whose reply reaches the page
 * through its worker. The honours are not requested here, since their own worker asks for them.
 */
import { PanelModule } from '../../../common';
import { app } from '../../../framework';
import { send } from '../../../model';
import { HallFameContainerGraphWorker, HallFameGraphWorker } from './fameWorker';
import { HonorTCGraphWorker } from './honorWorker';
import { HallFamePanel } from './panel';

/** The champions of each season, and the player's own honours. */
export default class HallFameModule extends PanelModule {
  readonly panel = new HallFamePanel();
  private readonly worker = new HallFameGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new HallFameContainerGraphWorker(this.panel.hallFameContainer),
    new HonorTCGraphWorker(this.panel.honorContainer),
  ];
  protected override readonly releasesOnClose = true;

  override start(): void {
    super.start();
    this.worker.startup();
    send('HALLFAME_INFO');
  }

  protected override addPanel(): void {
    app.popUpManager.addPopUp(this.panel, { playStart: false, playClose: false });
  }
}
