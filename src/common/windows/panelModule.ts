import { timers } from '../../engine';
import { app, type BasePanel, type DataWorker, type Factory, Module } from '../../framework';
import { sock } from '../../model';

/** How many closed windows are kept for their next start: the pictures of all would fill a phone's memory. */
const mostKept = 8;
/** The kept windows by their modules, the one closed longest ago first. */
const kept = new Map<Factory, BasePanel>();

/** Drops window and controllers; the next start creates new ones. */
function release(factory: Factory, panel: BasePanel): void {
  factory.clearFactory();
  // A window that closes with an animation is still seen, and one that has just closed is still emitting its events.
  if (panel.onStage) panel.once('.panel.close', panel.destroy, panel);
  else timers.atFrameEnd(panel, panel.destroy);
}

function keep(factory: Factory, panel: BasePanel): void {
  kept.set(factory, panel);
  if (kept.size <= mostKept) return;
  const [[oldest, itsPanel]] = kept;
  kept.delete(oldest);
  // A window that is open again comes back here when it closes.
  if (!oldest.isWanted) release(oldest, itsPanel);
}

/** A module that is one window: it opens the window when it starts and ends with it, however that was closed. */
export abstract class PanelModule extends Module {
  abstract readonly panel: BasePanel;
  override readonly dataWorkers: readonly DataWorker[] = [sock];

  /** Lets go of panel and pictures after each run; the next start creates new ones. */
  protected readonly releasesOnClose: boolean = false;

  override start(..._args: unknown[]): void {
    this.addPanel();
    this.panel.on('.clear', this.close, this);
    this.panel.on('.remove', this.close, this);
  }

  override dispose(): void {
    const { factory, panel } = this;
    panel.off('.clear', this.close, this);
    panel.off('.remove', this.close, this);
    kept.delete(factory);
    panel.removeForParent();
    if (this.releasesOnClose) release(factory, panel);
    else keep(factory, panel);
  }

  protected addPanel(): void {
    app.popUpManager.addPopUp(this.panel);
  }

  protected close(): void {
    this.factory.disposeFactory();
  }
}
