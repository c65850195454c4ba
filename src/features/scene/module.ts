import { BaseSceneGraphWorker, BaseScenePanel, HallCollection, type ScenePage } from '../../common';
import { drawing, timers } from '../../engine';
import { app, GraphWorker, Module } from '../../framework';
import { http, queue, sdk } from '../../framework/data';
import { sock } from '../../model';
import { fightPage } from '../fightpage/page';
import { PosterPushGraphWorker } from '../seasons/poster';
import { pages } from './pages';
import { SceneFrame } from './sceneFrame';

/** After which a page that did not arrive is asked for again. */
const retryTime = 3000;
/** What leads to a place within a page, by the page's type. */
type Jump = '.go.to.shop' | '.go.to.union';
const jumps: Record<number, Jump> = {
  [HallCollection.Function_Hall_Shop]: '.go.to.shop',
  [HallCollection.Function_Hall_Union]: '.go.to.union',
};

/** The line is idle while the player looks at the hall. Without a screen there is no cache to fill. */
function prefetchBattle(): void {
  // Whatever does not arrive now is fetched by the battle itself.
  if (drawing())
    import('../battle/prefetch').then(
      ({ prefetch }) => prefetch(),
      () => {},
    );
}

class SceneGraphWorker extends GraphWorker<SceneFrame> {
  constructor(scene: SceneFrame) {
    super('SceneGraphWorker', scene);
    this.on('.scene.function.select', ([type, slide]: [number, boolean?]) => scene.selectIndex(type, slide));
    this.on('.hand.move.scene', (direction: number) => scene.handMove(direction));
  }
}

/** Stands in for a page that is on its way, and keeps what the page would have heard. */
class WaitingGraphWorker extends BaseSceneGraphWorker<BaseScenePanel> {
  private place: number | undefined;
  private haveNoticesEnded = false;

  constructor(
    sky: BaseScenePanel,
    private readonly jump?: Jump,
  ) {
    super('SceneWaiting', sky);
    if (!jump) return;
    this.on(jump, (place: number) => {
      this.place = place;
    });
    // The shop asks for its goods then.
    if (jump === '.go.to.shop')
      this.on('.login.notify.end', () => {
        this.haveNoticesEnded = true;
      });
  }

  handOver(factory: Module['factory']): void {
    if (this.haveNoticesEnded) factory.dispatchAction('.login.notify.end');
    if (this.jump && this.place !== undefined && this.selected) factory.dispatchAction(this.jump, this.place);
  }
}

/** The pages of the hall. The first one seen is there at once; the others are fetched when it stands. */
export default class SceneModule extends Module {
  private readonly scene = new SceneFrame();
  override readonly dataWorkers = [sock, http, queue, sdk];
  override readonly graphWorkers: GraphWorker[] = [new SceneGraphWorker(this.scene), new PosterPushGraphWorker()];
  private isComplete = false;

  override start(): void {
    if (!this.scene.panelDic.size) {
      HallCollection.init();
      for (const type of HallCollection.Main_Fun_Arr) this.add(this.firstLook(type));
    }
    app.mapLayer.add(this.scene);
    this.factory.dispatchAction('.scene.start');
    if (!this.isComplete) this.fetchPages().then(prefetchBattle);
  }

  override dispose(): void {
    this.scene.remove();
  }

  private firstLook(type: number): ScenePage {
    if (type === HallCollection.Function_Hall_Fight) return fightPage(type);
    const sky = new BaseScenePanel(type);
    return { panel: sky, workers: [new WaitingGraphWorker(sky, jumps[type])] };
  }

  /** What a lost connection keeps back is asked for again. */
  private async fetchPages(types = HallCollection.Main_Fun_Arr.filter((type) => pages[type])): Promise<void> {
    this.isComplete = true;
    const failed: number[] = [];
    for (const type of types) {
      const waiting = this.scene.panelDic.get(type);
      const page = await pages[type]!().catch(console.error);
      if (!page) {
        failed.push(type);
        continue;
      }
      const index = this.graphWorkers.findIndex((worker) => worker.base === waiting);
      const [standIn] = this.graphWorkers.splice(index, 1) as WaitingGraphWorker[];
      standIn.remove();
      this.add(page.default(type));
      standIn.handOver(this.factory);
    }
    if (failed.length > 0) timers.once(retryTime, this, this.fetchPages, failed);
  }

  /** Controllers live as long as the module's code, so those of late pages join the others. */
  private add({ panel, workers }: ScenePage): void {
    this.graphWorkers.push(...workers);
    if (this.factory.isStart) for (const worker of workers) worker.register(this.factory);
    this.scene.setPanel(panel);
  }
}
