import { HallCollection, type ScenePage } from '../../../common';
import { type Asset, assets, longestRequest, timers, within } from '../../../engine';
import { AppConfig } from '../../../tables';

type PageLoader = () => Promise<{ default: (type: number) => ScenePage }>;

/** After which something that did not arrive is asked for again. */
export const retryTime = 3000;

async function fetchPictures(atlas: Asset): Promise<void> {
  while (!(await assets.load([atlas]))) {
    assets.release([atlas]);
    await new Promise<void>((again) => timers.once(retryTime, atlas, again));
  }
}

/**
 * A page's code and its atlas come side by side. What is long in coming is shown when it is there. The atlas stays for the whole
 * run, since many windows use it.
 */
const withAtlas = (code: PageLoader, name: string): PageLoader => {
  let pictures: Promise<void> | undefined;
  return async () => {
    pictures ??= fetchPictures({ url: `${AppConfig.RES_URL}${name}.atlas`, kind: 'atlas' });
    const [page] = await Promise.all([code(), within(longestRequest, pictures)]);
    return page;
  };
};

/** Who draws the pages of the hall that are fetched later, by the page's type. */
export const pages: Record<number, PageLoader | undefined> = {
  [HallCollection.Function_Hall_Shop]: withAtlas(() => import('../../shop/page'), 'shop'),
  [HallCollection.Function_Hall_Dice]: withAtlas(() => import('../../dice/page'), 'comboskill'),
  [HallCollection.Function_Hall_Union]: withAtlas(() => import('../../union/page'), 'union'),
  [HallCollection.Function_Hall_Active]: withAtlas(() => import('../../lobby/page'), 'active'),
  [HallCollection.Function_Hall_Friend]: withAtlas(() => import('../../friends/page'), 'friend'),
};
