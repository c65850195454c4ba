/*
 * Opens the player's own profile window: one panel is shared by three workers, and `start` hands
 * the chosen tab to the worker of the whole panel once the base class has started.
 */
import { PanelModule } from '../../common';
import { UserPanel } from './userPanel';
import { LevelTCGraphWorker, PersonalInfoGraphWorker, UserGraphWorker } from './userWorkers';

export default class UserModule extends PanelModule {
  readonly panel = new UserPanel();
  private readonly worker = new UserGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new PersonalInfoGraphWorker(this.panel.info),
    new LevelTCGraphWorker(this.panel.level),
  ];
  protected override readonly releasesOnClose = true;

  /** Tab 0 is the profile, tab 1 the rewards of the levels. */
  override start(tab = 0): void {
    super.start();
    this.worker.startup(tab);
  }
}
