import { hostPage, LoadingBar, showAlert } from '../../common';
import { type Asset, assets, Node, picture, timers } from '../../engine';
import { app, factories, GraphWorker, Module } from '../../framework';
import { AppConfig, t } from '../../tables';
import { sounds } from './sounds';

/** Frames that the bar takes to fill however fast the load is. */
const shortestLoad = 60;

const background = () => `${AppConfig.BG_URL}stargameloadingbg.jpg`;

class StarGameLoadingFrame extends Node {
  readonly bar = new LoadingBar(this);

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: AppConfig.getLogo(), centerX: 0, y: 50 + app.fitdown, under: true });
    picture(this, { src: background(), centerX: 0, centerY: 0, under: true });
  }
}

class StarGameLoadingGraphWorker extends GraphWorker<StarGameLoadingFrame> {
  private frames = 0;
  private loaded = 0;

  constructor(frame: StarGameLoadingFrame) {
    super('StarGameLoadingGraphWorker', frame);
  }

  startup(): void {
    this.frames = 0;
    timers.frame(this, this.step);
    this.load();
  }

  override onRemove(): void {
    timers.clear(this);
  }

  private async load(): Promise<void> {
    this.loaded = 0;
    const { RES_URL, BG_URL } = AppConfig;
    const pictures: Asset[] = [
      { url: `${RES_URL}library.atlas`, kind: 'atlas' },
      { url: `${RES_URL}stargame.atlas`, kind: 'atlas' },
      { url: `${BG_URL}stargame_missionbg.jpg`, kind: 'picture' },
    ];
    // A game without its sounds is still a game.
    assets.load(sounds.map((name) => ({ url: AppConfig.getMusicName(name), kind: 'sound' })));
    const [arrived] = await Promise.all([
      // The last step is the game's code.
      assets.load(pictures, (part) => {
        this.loaded = part * 0.9;
      }),
      factories.get('StarGameFactory').prepare(),
    ]);
    if (arrived) this.loaded = 1;
    else showAlert(t('资源加载失败，请检查网络后重试'), { names: [t('重试')], confirm: () => this.load() });
  }

  private step(): void {
    this.frames++;
    this.base.bar.progress = Math.min(this.loaded, this.frames / shortestLoad);
    if (this.base.bar.progress < 1) return;
    factories.get('StartFactory').dispatchAction('.loading.over');
    factories.get('StarGameLoadingFactory').disposeFactory();
  }
}

/** Covers the screen while the tile game is fetched. */
export default class StarGameLoadingModule extends Module {
  static assets = (): Asset[] => [background(), AppConfig.getLogo()].map((url) => ({ url, kind: 'picture' }));

  private readonly frame = new StarGameLoadingFrame();
  private readonly worker = new StarGameLoadingGraphWorker(this.frame);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    app.topLayer.add(this.frame);
    hostPage.loadingON?.();
    this.worker.startup();
  }

  override dispose(): void {
    this.frame.remove();
  }
}
