import type { DiceEntity } from '../model';
import type { ArticleEntity, ArticleVo } from '../tables';

export interface DiceInfoOptions {
  confirm?: (value?: number) => void;
  cancel?: () => void;
  /** Adds the notes on what goes well with the die, where there are some. */
  detail?: boolean;
  /** What the button says where a die is only looked at. */
  action?: string;
}

/** An item in any of its forms: a reward, its row, or its number. */
export type ItemLike = ArticleEntity | ArticleVo | { id?: number; num?: number; state?: number } | number;

/** Windows that cells and frames open. They stand above them in the code, so they are put in here when the client starts. */
export const openers = {
  help: (_content: string, _title?: string): void => {},
  article: (_item: ItemLike): void => {},
  dice: (_dice: DiceEntity, _mode?: number, _options?: DiceInfoOptions): void => {},
};
