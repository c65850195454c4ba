import { app, type BasePanel, type DataWorker, Module } from '../../framework';
import { sock } from '../../model';

/** A module that is one window: it opens the window when it starts and ends with it, however that was closed. */
export abstract class PanelModule extends Module {
  abstract readonly panel: BasePanel;
  override readonly dataWorkers: readonly DataWorker[] = [sock];

  /** Lets go of panel and pictures after each run; the next start makes them anew. */
  protected readonly isReleased: boolean = false;

  override start(..._args: unknown[]): void {
    this.addPanel();
    this.panel.on('.clear', this.close, this);
    this.panel.on('.remove', this.close, this);
  }

  override dispose(): void {
    const { panel } = this;
    panel.off('.clear', this.close, this);
    panel.off('.remove', this.close, this);
    if (this.isReleased) {
      panel.once('.panel.close', () => panel.destroy());
      this.factory.clearFactory();
    }
    panel.removeForParent();
  }

  protected addPanel(): void {
    app.popUpManager.addPopUp(this.panel);
  }

  protected close(): void {
    this.factory.disposeFactory();
  }
}
