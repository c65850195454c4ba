import type { ScenePage } from '../../common';

type PageLoader = () => Promise<{ default: (type: number) => ScenePage }>;

/**
 * Who draws each page of the hall, by the page's type: 0 shop, 1 dice, 3 union, 4 events, 5 friends. A feature adds its page,
 * `0: () => import('../shop/page')`; until then the page says that it opens soon.
 */
export const pages: Record<number, PageLoader | undefined> = {
  0: () => import('../shop/page'),
  1: () => import('../dice/page'),
  3: () => import('../union/page'),
  4: () => import('../active/page'),
  5: () => import('../friends/page'),
};
