import { type Alert, reload, showAlert } from '../../common';
import { t } from '../../tables';
import { showTitle } from './titleScene';

let asking: Alert | undefined;

interface Way {
  retry?: () => void;
  name?: string;
}

/**
 * Where the start or the connection cannot go on, the player gets one alert with a way out. What fails after that has the same
 * cause and adds nothing; other alerts do not keep it back.
 */
export function askRetry(text: string, { retry = reload, name = t('重新连接') }: Way = {}): void {
  if (asking) return;
  showTitle();
  const alert = showAlert(text, {
    names: [name],
    single: false,
    confirm() {
      asking = undefined;
      retry();
    },
  });
  asking = alert;
  alert?.on('.remove', () => {
    if (asking === alert) asking = undefined;
  });
}

/** It went on after all. */
export const withdrawRetry = (): void => asking?.closePanel();
