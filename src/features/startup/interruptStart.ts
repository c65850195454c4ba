import { askRetry, type RetryOptions } from '../../common';
import { showTitle } from './titleScene';

/** Reports that the start cannot go on. The title replaces the page's splash, which would cover the alert. */
export function interruptStart(text: string, options?: RetryOptions): void {
  showTitle();
  askRetry(text, options);
}
