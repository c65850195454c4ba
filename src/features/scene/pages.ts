import type { ScenePage } from '../../common';

type PageLoader = () => Promise<{ default: (type: number) => ScenePage }>;

/** Who draws the pages of the hall that are fetched later, by the page's type. */
export const pages: Record<number, PageLoader | undefined> = {
  0: () => import('../shop/page'),
  1: () => import('../dice/page'),
  3: () => import('../union/page'),
  4: () => import('../active/page'),
  5: () => import('../friends/page'),
};
