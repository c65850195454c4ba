/*
 * Requests the battle records on each start; the worker, built with the panel beforehand, already
 * listens when the reply comes in.
 */
import { PanelModule } from '../../common';
import { send } from '../../model';
import { CombatRecordPanel } from './recordPanel';
import { CombatRecordGraphWorker } from './worker';

export default class CombatRecordModule extends PanelModule {
  readonly panel = new CombatRecordPanel();
  override readonly graphWorkers = [new CombatRecordGraphWorker(this.panel)];

  override start(): void {
    super.start();
    send('FIGHT_RECORD');
  }
}
