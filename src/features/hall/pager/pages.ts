import { HallCollection, type ScenePage } from '../../../common';
import { type Asset, assets, requestTimeout, timers, withTimeout } from '../../../engine';
import { AppConfig } from '../../../tables';

type PageLoader = () => Promise<{ default: (type: number) => ScenePage }>;

/** Milliseconds before a failed download is tried again. */
export const retryTime = 3000;

async function fetchPictures(atlas: Asset): Promise<void> {
  while (!(await assets.load([atlas]))) {
    assets.release([atlas]);
    await new Promise<void>((again) => timers.once(retryTime, atlas, again));
  }
}

/**
 * Loads a page's code and its atlas in parallel. If the atlas takes too long, the page is shown first and its pictures follow.
 * The atlas is never released, since many windows use it.
 */
const withAtlas = (code: PageLoader, name: string): PageLoader => {
  let pictures: Promise<void> | undefined;
  return async () => {
    pictures ??= fetchPictures({ url: `${AppConfig.RES_URL}${name}.atlas`, kind: 'atlas' });
    const [page] = await Promise.all([code(), withTimeout(requestTimeout, pictures)]);
    return page;
  };
};

/** The loaders of those pages of the hall that are fetched later, by the page's type. */
export const pageLoaders: Record<number, PageLoader | undefined> = {
  [HallCollection.Function_Hall_Shop]: withAtlas(() => import('../../shop/page'), 'shop'),
  [HallCollection.Function_Hall_Dice]: withAtlas(() => import('../../dice/page'), 'comboskill'),
  [HallCollection.Function_Hall_Union]: withAtlas(() => import('../../union/page'), 'union'),
  [HallCollection.Function_Hall_Active]: withAtlas(() => import('../../lobby/page'), 'active'),
  [HallCollection.Function_Hall_Friend]: withAtlas(() => import('../../friends/page'), 'friend'),
};
