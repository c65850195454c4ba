import { eveningSky } from '../../common';
import { type Asset, assets, timers } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { AppConfig, TABLE_NAMES, t } from '../../tables';
import { FontEnum } from './fonts';
import { interruptStart } from './interruptStart';
import type { LoadingFrame } from './loadingFrame';

/** After this long without progress, the load counts as failed. */
const longestPause = 30_000;

/** The atlases of the hall's first page. Those of the other pages load after the hall has opened, for slow lines. */
const atlases = ['library', 'hall', 'scene', 'diceres'];
const effects = ['tutor_round', 'dice_effect', 'dice_awake_effect', ...Array.from({ length: 5 }, (_, i) => `hallBtn_${i}`)];

export const bannedWords = () => `${AppConfig.BASE_ROOT}badword.dic`;

const tables = () => TABLE_NAMES.map((name): Asset => ({ url: `${AppConfig.ROOT}${name}.xml`, kind: 'xml' }));

/** Without the music, which comes with the hall. */
function graphics(): Asset[] {
  const { RES_URL, DICE_URL, BG_URL } = AppConfig;
  return [
    ...atlases.map((name): Asset => ({ url: `${RES_URL}${name}.atlas`, kind: 'atlas' })),
    ...effects.map((name): Asset => ({ url: `${RES_URL}effect/${name}.atlas`, kind: 'atlas' })),
    { url: `${DICE_URL}loading.sk`, kind: 'skeleton' },
    { url: `${DICE_URL}jianzhu.sk`, kind: 'skeleton' },
    { url: `${BG_URL}nbg.jpg`, kind: 'picture' },
    { url: eveningSky(), kind: 'picture' },
    { url: bannedWords(), kind: 'text' },
  ];
}

export class LoadingGraphWorker extends GraphWorker<LoadingFrame> {
  constructor(frame: LoadingFrame) {
    super('LoadingGraphWorker', frame);
  }

  startup(): void {
    this.base.bar.fill(() => this.finish());
    this.load();
  }

  private async load(): Promise<void> {
    const { bar } = this.base;
    const follow = (part: number) => {
      // The bar is full only when all is known to have arrived.
      bar.loadedPart = part * 0.99;
      timers.once(longestPause, this, this.failed);
    };
    follow(0);
    // Without the tutorial's code a newcomer could open windows that then cover what it points at.
    const hall = (['SceneFactory', 'HallFactory', 'TutorFactory'] as const).map((name) => factories.get(name));
    const [arrived] = await Promise.all([
      assets.load([...tables(), ...graphics(), ...FontEnum.files()], follow),
      ...hall.map((module) => module.prepare()),
    ]);
    timers.clear(this);
    if (arrived && hall.every(({ isReady }) => isReady)) bar.loadedPart = 1;
    else this.failed();
  }

  private finish(): void {
    factories.get('StartFactory').dispatchAction('.loading.over');
    if (AppConfig.isApp) factories.get('LoadingFactory').disposeFactory();
  }

  private failed(): void {
    interruptStart(t('资源加载失败，请检查网络后重试'), { name: t('重试') });
  }
}
