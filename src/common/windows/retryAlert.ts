import { unlockStage } from '../../framework';
import { t } from '../../tables';
import { restart } from '../platform/restart';
import { Alert } from './alerts';

export interface RetryOptions {
  /** What the button does; the client restarts unless told otherwise. */
  retry?: () => void;
  /** What the button says. */
  name?: string;
  /** Only a battle cannot go on: the alert gives way to one about the whole client, and ends with the battle. */
  isOfBattle?: boolean;
}

let shown: { alert: Alert; isOfBattle: boolean } | undefined;

/**
 * Where the start or a connection cannot go on, the player gets one alert with a way out. What fails after that has the same
 * cause and adds nothing; other alerts do not keep it back.
 */
export function askRetry(text: string, options: RetryOptions = {}): void {
  const { retry = () => restart(() => askRetry(text, options)), name = t('重新连接'), isOfBattle = false } = options;
  if (shown?.alert.onStage) {
    if (isOfBattle || !shown.isOfBattle) return;
    shown.alert.manager?.removePopUp(shown.alert, false);
  }
  // Whoever holds the stage waits for a reply that will not come, and would keep the button from being pressed.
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
export function withdrawRetry(): void {
  if (shown?.alert.onStage) shown.alert.closePanel();
  shown = undefined;
}

export function withdrawBattleRetry(): void {
  if (shown?.isOfBattle) withdrawRetry();
}
