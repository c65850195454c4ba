import { askRetry, type RetryOptions } from '../../common';
import { showTitle } from './titleScene';

/** The start cannot go on. The page's splash has to give way, or it would cover the alert. */
export function interruptStart(text: string, options?: RetryOptions): void {
  showTitle();
  askRetry(text, options);
}
