import { unlockStage } from '../../framework';
import { t } from '../../tables';
import { restart } from '../platform/restart';
import { Alert } from './alerts';

export interface RetryOptions {
  /** What the button does; the client restarts unless told otherwise. */
  retry?: () => void;
  /** What the button says. */
  name?: string;
  /**
   * Set if only the battle is affected. The alert closes when the battle ends, and an alert about the whole client replaces it.
   */
  isOfBattle?: boolean;
}

let shown: { alert: Alert; isOfBattle: boolean } | undefined;

/**
 * When the start or a connection fails, the player gets one alert with a way out. Later failures have the same cause and open no
 * second one; alerts of other kinds do not prevent it.
 */
export function askRetry(text: string, options: RetryOptions = {}): void {
  const { retry = () => restart(() => askRetry(text, options)), name = t('重新连接'), isOfBattle = false } = options;
  if (shown?.alert.onStage) {
    if (isOfBattle || !shown.isOfBattle) return;
    shown.alert.manager?.removePopUp(shown.alert, false);
  }
  // The stage may still be locked for a reply that will never come, which would block the button too.
  unlockStage();
  const confirm = () => {
    shown = undefined;
    retry();
  };
  shown = { alert: new Alert(text, { names: [name], confirm, isUrgent: true }), isOfBattle };
  shown.alert.openAlert();
}

export const askReconnect = (options?: RetryOptions): void => askRetry(t('与服务器断开连接'), options);

/** Closes the alert, because the connection came about after all. */
export function closeRetryAlert(): void {
  if (shown?.alert.onStage) shown.alert.closePanel();
  shown = undefined;
}

export function closeBattleRetryAlert(): void {
  if (shown?.isOfBattle) closeRetryAlert();
}
