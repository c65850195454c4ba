/*
 * Loads the pictures and prepares the game's code side by side while the bar shows the progress. A
 * failure to load the pictures leads to an offer to retry; the callback given to the bar reports
 * the end of loading and disposes of the loading screen's factory.
 */
import { askRetry } from '../../common';
import { type Asset, assets } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { AppConfig, t } from '../../tables';
import type { StarGameLoadingFrame } from './loadingFrame';
import { sounds } from './sounds';

export class StarGameLoadingGraphWorker extends GraphWorker<StarGameLoadingFrame> {
  constructor(frame: StarGameLoadingFrame) {
    super('StarGameLoadingGraphWorker', frame);
  }

  startup(): void {
    // Done once here and not in load, so a retry does not hand over the callback again.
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
    // The sounds are not waited for.
    assets.load(sounds.map((name) => ({ url: AppConfig.getMusicName(name), kind: 'sound' })));
    const [arrived] = await Promise.all([
      // The last step is the game's code.
      assets.load(pictures, (part) => {
        // Complete pictures bring the bar to 0.9; the last tenth waits until the factory is
        // prepared as well.
        bar.loadedPart = part * 0.9;
      }),
      factories.get('StarGameFactory').prepare(),
    ]);
    if (arrived) bar.loadedPart = 1;
    else askRetry(t('资源加载失败，请检查网络后重试'), { name: t('重试'), retry: () => this.load() });
  }

  private finish(): void {
    factories.get('StartFactory').dispatchAction('.loading.over');
    factories.get('StarGameLoadingFactory').disposeFactory();
  }
}
