import { askRetry, hostPage, LoadingBar } from '../../common';
import { type Asset, assets, Node, picture } from '../../engine';
import { app, factories, GraphWorker, Module } from '../../framework';
import { AppConfig, t } from '../../tables';
import { sounds } from './sounds';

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
  constructor(frame: StarGameLoadingFrame) {
    super('StarGameLoadingGraphWorker', frame);
  }

  startup(): void {
    this.base.bar.fill(() => this.finish());
    this.load();
  }

  private async load(): Promise<void> {
    const { bar } = this.base;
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
        bar.loaded = part * 0.9;
      }),
      factories.get('StarGameFactory').prepare(),
    ]);
    if (arrived) bar.loaded = 1;
    else askRetry(t('资源加载失败，请检查网络后重试'), { name: t('重试'), retry: () => this.load() });
  }

  private finish(): void {
    factories.get('StartFactory').dispatchAction('.loading.over');
    factories.get('StarGameLoadingFactory').disposeFactory();
  }
}

/** Covers the screen while the tile game is fetched. */
export default class StarGameLoadingModule extends Module {
  static assets = (): Asset[] => [background(), AppConfig.getLogo()].filter(Boolean).map((url) => ({ url, kind: 'picture' }));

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
