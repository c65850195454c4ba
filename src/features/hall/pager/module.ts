import { BaseScenePanel, HallCollection, MusicPlayer, type ScenePage } from '../../../common';
import { drawing, sound, timers, withTimeout } from '../../../engine';
import { app, type GraphWorker, Module } from '../../../framework';
import { http, queue, sdk } from '../../../framework/data';
import { runState, sock, userInfo } from '../../../model';
import { AppConfig } from '../../../tables';
import { PosterPushGraphWorker } from '../../seasons/poster';
import { fightPage } from '../fightPage/page';
import { pageLoaders, retryTime } from './pages';
import { SceneFrame } from './sceneFrame';
import { SceneGraphWorker, WaitingGraphWorker } from './worker';

/** Milliseconds after which a page that is still loading no longer keeps the others waiting. */
const longestPageLoading = 5000;
/** Milliseconds that the files of the first lesson may load before the pages, which must be there when the lesson ends. */
const headStart = 10_000;
/** Prefetches battle files while the network is idle. A client without a screen, as in tests, has no cache to fill. */
async function prefetchBattle(what: 'prefetch' | 'prefetchLesson'): Promise<void> {
  if (!drawing()) return;
  // Whatever does not arrive now is fetched by the battle itself.
  await import('../../battle/prefetch').then((battle) => battle[what]()).catch(() => {});
}

/** The pages of the hall. The battle page is there from the start; the others are loaded once it is shown. */
export default class SceneModule extends Module {
  private readonly scene = new SceneFrame();
  override readonly dataWorkers = [sock, http, queue, sdk];
  override readonly graphWorkers: GraphWorker[] = [new SceneGraphWorker(this.scene), new PosterPushGraphWorker()];
  private isFetchStarted = false;

  override start(): void {
    if (!this.scene.panelDic.size) {
      HallCollection.init();
      for (const type of HallCollection.Main_Fun_Arr) this.add(this.initialPage(type));
    }
    app.mapLayer.add(this.scene);
    this.factory.dispatchAction('.scene.start');
    if (!this.isFetchStarted) this.fetchRest();
  }

  override dispose(): void {
    this.scene.remove();
  }

  private initialPage(type: number): ScenePage {
    if (type === HallCollection.Function_Hall_Fight) return fightPage(type);
    const placeholder = new BaseScenePanel(type);
    return { panel: placeholder, workers: [new WaitingGraphWorker(placeholder)] };
  }

  /** What is needed next comes first: the tutorial sends a newcomer into battle within seconds, all others look around. */
  private async fetchRest(): Promise<void> {
    this.isFetchStarted = true;
    // These sounds come first, so that the first tap is heard at once.
    for (const name of ['click', 'btnclick', 'closepanel']) sound.load(AppConfig.getMusicName(name));
    if (userInfo.newRole) await withTimeout(headStart, prefetchBattle('prefetchLesson'));
    if (!runState.fight_state) MusicPlayer.playMusic('bg');
    for (const type of HallCollection.Main_Fun_Arr)
      if (pageLoaders[type]) await withTimeout(longestPageLoading, this.fetchPage(type));
    await prefetchBattle('prefetch');
  }

  /** Tries again until the page arrives. */
  private async fetchPage(type: number): Promise<void> {
    const placeholder = this.scene.panelDic.get(type);
    const page = await pageLoaders[type]!().catch(console.error);
    if (!page) {
      timers.once(retryTime, placeholder, () => this.fetchPage(type));
      return;
    }
    const index = this.graphWorkers.findIndex((worker) => worker.base === placeholder);
    const [waitingWorker] = this.graphWorkers.splice(index, 1) as WaitingGraphWorker[];
    waitingWorker.remove();
    this.add(page.default(type));
    waitingWorker.handOver(this.factory);
  }

  /** Adds a page. Its controllers join the others, which live as long as the module's code. */
  private add({ panel, workers }: ScenePage): void {
    this.graphWorkers.push(...workers);
    if (this.factory.isStart) for (const worker of workers) worker.register(this.factory);
    this.scene.setPanel(panel);
  }
}
