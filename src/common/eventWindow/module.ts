import { app, factories, type GraphWorker, type ModuleClass } from '../../framework';
import { queue } from '../../framework/data';
import { sock } from '../../model';
import { AppConfig } from '../../tables';
import { PanelModule, type StageClosePanel } from '..';
import { EventScreen } from './screen';
import type { ActivityWindow } from './worker';

/** What an activity's module asks of its controller. */
interface ActivityController extends GraphWorker {
  begin(window: ActivityWindow, ...args: unknown[]): void;
}

export interface ActivityOptions<Panel extends StageClosePanel> {
  /** File names of large pictures to load besides the atlas. */
  pictures?: string[];
  panel: () => Panel;
  worker: (panel: Panel) => ActivityController;
  /** Controllers of windows that open from this one. */
  sideWorkers?: () => GraphWorker[];
  /** 'atTap' unless stated. */
  opens?: ActivityWindow['opens'];
  /** Lets go of window and pictures after each run. */
  releasesOnClose?: boolean;
  /** May be one of the notices after the log-in: once the player has closed it, the next one has its turn. */
  isNotice?: boolean;
}

/** The module of an activity: one window, and a controller that asks the server for what it shows. */
export const activityModule = <Panel extends StageClosePanel>(options: ActivityOptions<Panel>): ModuleClass => {
  const { pictures = [], opens = 'atTap', releasesOnClose = false, isNotice = false } = options;
  return class extends PanelModule {
    static assets = () => pictures.map((file) => ({ url: AppConfig.BG_URL + file, kind: 'picture' as const }));
    override readonly panel = options.panel();
    readonly worker = options.worker(this.panel);
    override readonly dataWorkers = [sock, queue];
    override readonly graphWorkers = [this.worker, ...(options.sideWorkers?.() ?? [])];
    protected override readonly releasesOnClose = releasesOnClose;

    override start(...args: unknown[]): void {
      this.worker.begin({ open: () => super.start(), close: () => this.close(), opens }, ...args);
    }

    /** Asks again if the answer that would have opened the window was lost. */
    override startAgain(...args: unknown[]): void {
      if (!this.panel.parent) this.start(...args);
    }

    protected override addPanel(): void {
      if (this.panel instanceof EventScreen) app.uiLayer.add(this.panel);
      else super.addPanel();
    }

    protected override close(): void {
      super.close();
      if (isNotice) factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
    }
  };
};
