import { eveningSky } from '../../common';
import { type Asset, assets, timers } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { AppConfig, TABLE_NAMES, t } from '../../tables';
import type { LoadingFrame } from './loadingFrame';
import { askRetry } from './retry';

/** Frames that the bar takes to fill however fast the load is. */
const shortestLoad = 60;
/** A load without any progress for so long stands still. */
const longestPause = 30_000;

/** Those of the hall's first page; the other pages bring their own when the hall stands. */
const atlases = ['library', 'hall', 'scene', 'diceres'];
const effects = ['tutor_round', 'dice_effect', 'dice_awake_effect', ...Array.from({ length: 5 }, (_, i) => `hallBtn_${i}`)];

export const bannedWords = () => `${AppConfig.BASE_ROOT}badword.dic`;

const tables = () => TABLE_NAMES.map((name): Asset => ({ url: `${AppConfig.ROOT}${name}.xml`, kind: 'xml' }));

/** Pictures also come by themselves when they are first shown: one that is missing stops nothing. The music comes with the hall. */
function looks(): Asset[] {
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
  private frames = 0;
  private progress = 0;
  private isLoaded = false;

  constructor(frame: LoadingFrame) {
    super('LoadingGraphWorker', frame);
  }

  startup(): void {
    Object.assign(this, { frames: 0, progress: 0, isLoaded: false });
    timers.frame(this, this.step);
    this.load();
  }

  private async load(): Promise<void> {
    timers.once(longestPause, this, this.failed);
    const needed = tables();
    const wanted = looks();
    const parts = [0, 0];
    const follow = (index: number) => (part: number) => {
      parts[index] = part;
      this.progress = (parts[0] * needed.length + parts[1] * wanted.length) / (needed.length + wanted.length);
      timers.once(longestPause, this, this.failed);
    };
    const hall = [factories.get('SceneFactory'), factories.get('HallFactory')];
    const [arrived] = await Promise.all([
      assets.load(needed, follow(0)),
      assets.load(wanted, follow(1)),
      ...hall.map((module) => module.prepare()),
    ]);
    timers.clear(this, this.failed);
    this.progress = 1;
    this.isLoaded = arrived;
    if (!arrived) this.failed();
  }

  private step(): void {
    this.frames++;
    this.base.bar.progress = Math.min(this.progress, this.frames / shortestLoad);
    if (!this.isLoaded || this.base.bar.progress < 1) return;
    timers.clear(this);
    factories.get('StartFactory').dispatchAction('.loading.over');
    if (AppConfig.isApp) factories.get('LoadingFactory').disposeFactory();
  }

  private failed(): void {
    askRetry(t('资源加载失败，请检查网络后重试'), { name: t('重试') });
  }
}
