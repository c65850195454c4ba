/*
 * Opens a window that lists, row by row, which items each place of a ranking earns. The rows are
 * drawn by a callback handed to the alert, which is opened here and returned to the caller.
 */
import { label, Node, picture } from '../../engine';
import { t } from '../../tables';
import { CommonRankingRewardAlert, type Item } from '..';
import { Rewards } from './rows';

export interface Prizes {
  /** A place, or the first and the last one of several: "4,10". */
  rank: string;
  articlelist: Item[];
}

const rowWidth = 606;
const centred = { align: 'center', valign: 'middle' } as const;
const takingPart = '-1';
/**
 * "4,10" becomes "4-10", while a single place has no comma and stays as it is.
 */
export const placesOf = ({ rank }: Prizes) => (rank === takingPart ? t('参与奖励') : t('第x名', [rank.replace(',', '-')]));

/** What the places of a ranking earn, or whatever `name` calls them. */
export function openPrizes(prizes: Prizes[], name = placesOf, hint?: string): CommonRankingRewardAlert {
  const addRows = (parent: Node) => {
    for (const [index, prize] of prizes.entries()) {
      const line = new Node(parent, { width: rowWidth, height: 88 });
      if (index % 2 === 0)
        picture(line, { src: 'active/blank_bg.png', slice: '3,7,3,7', width: rowWidth, height: 88, alpha: 0.4 });
      label(line, { look: 'paperTitle', text: name(prize), width: 240, height: 88, ...centred, overflow: 'shrink' });
      const items = new Rewards(line, { y: 8, size: 72, space: 8 });
      items.setItems(prize.articlelist);
      // Centres the rewards on x 430, which needs their width and therefore has to follow
      // setItems.
      items.x = 430 - items.width / 2;
    }
  };
  const alert = new CommonRankingRewardAlert(addRows, hint);
  alert.openAlert();
  return alert;
}
