import type { BasePanel } from '../framework';
import type { DiceEntity } from '../model';
import type { ArticleEntity, ArticleVo } from '../tables';

/** How the window of a die is opened. */
export enum InfoMode {
  owned,
  viewOnly,
  battle,
}

/** Tells the window of another player that the friend list opened it, so that it offers the actions for friends. */
export const fromFriendList = 1;

export interface DiceInfoOptions {
  confirm?: (value?: number) => void;
  cancel?: () => void;
  /** Adds the button for the die's guide, if there is one. */
  offersGuide?: boolean;
  /** The button's text in every mode but `owned`. */
  action?: string;
  /** Gets the window once it is open, for a caller that closes it later. */
  onOpened?: (window: BasePanel) => void;
}

/** An item in any of its forms: a reward, its row, or its number. */
export type ItemLike = ArticleEntity | ArticleVo | { id?: number; num?: number; state?: number } | number;

/** Windows that cells and frames open but cannot import, because those windows are built of cells and frames themselves. */
interface Openers {
  help(content: string, title?: string): void;
  article(item: ItemLike): void;
  dice(dice: DiceEntity, mode?: number, options?: DiceInfoOptions): void;
}

export let openers: Openers;

export function setOpeners(given: Openers): void {
  openers = given;
}
