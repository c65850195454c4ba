import { app, type GraphWorker, Module } from '../../../framework';
import { queue } from '../../../framework/data';
import { sock } from '../../../model';
import type { RoadPage } from './page';

/** A module that is one road. Every visit begins with a new page. */
export abstract class RoadModule extends Module {
  protected abstract readonly page: RoadPage;
  abstract override readonly graphWorkers: readonly GraphWorker[];
  override readonly dataWorkers = [sock, queue];

  override start(..._args: unknown[]): void {
    this.page.on('.remove', () => this.factory.disposeFactory());
    app.uiLayer.add(this.page);
  }

  override dispose(): void {
    this.page.destroy();
    this.factory.clearFactory();
  }
}
