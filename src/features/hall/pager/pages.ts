import { HallCollection, type ScenePage } from '../../../common';
import { type Asset, assets, within } from '../../../engine';
import { AppConfig } from '../../../tables';

type PageLoader = () => Promise<{ default: (type: number) => ScenePage }>;

/** After which a page stands without the pictures that are still on their way. */
const longestWait = 10_000;

/** A page's code and its atlases come side by side. The atlases stay for the whole run, since many windows use them. */
const withAtlases =
  (code: PageLoader, ...names: string[]): PageLoader =>
  async () => {
    const atlases = names.map((name): Asset => ({ url: `${AppConfig.RES_URL}${name}.atlas`, kind: 'atlas' }));
    const [page, arrived] = await Promise.all([code(), within(longestWait, assets.load(atlases))]);
    if (arrived === false) throw new Error(`The pictures of "${names[0]}" did not arrive`);
    return page;
  };

/** Who draws the pages of the hall that are fetched later, by the page's type. */
export const pages: Record<number, PageLoader | undefined> = {
  [HallCollection.Function_Hall_Shop]: withAtlases(() => import('../../shop/page'), 'shop'),
  [HallCollection.Function_Hall_Dice]: withAtlases(() => import('../../dice/page'), 'comboskill'),
  [HallCollection.Function_Hall_Union]: withAtlases(() => import('../../union/page'), 'union'),
  [HallCollection.Function_Hall_Active]: withAtlases(() => import('../../lobby/page'), 'active'),
  [HallCollection.Function_Hall_Friend]: withAtlases(() => import('../../friends/page'), 'friend'),
};
