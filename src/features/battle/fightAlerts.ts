import { type AlertOptions, closeBattleRetryAlert, type StageClosePanel, showAlert } from '../../common';
import type { BasePanel } from '../../framework';

const windows = new Set<BasePanel>();
/** Alerts that still wait for their answer, by text. */
const openAlerts = new Map<string, StageClosePanel>();

function track(window: BasePanel): void {
  windows.add(window);
  window.isUrgent = true;
  window.on('.remove', () => windows.delete(window));
}

/** Questions, notices and windows of the running battle, which close when it ends. */
export const fightAlerts = {
  /** Adds a window that was opened elsewhere. */
  track,

  /** Shows an alert even while others are open, but the same text only once until it is answered. */
  show(text: string, options: AlertOptions & { single?: boolean } = {}): StageClosePanel | undefined {
    const open = openAlerts.get(text);
    if (open?.manager) return open;
    const answer = (handler?: () => void) => () => {
      openAlerts.delete(text);
      handler?.();
    };
    const alert = showAlert(text, {
      single: false,
      ...options,
      confirm: answer(options.confirm),
      cancel: answer(options.cancel),
    });
    if (!alert) return undefined;
    openAlerts.set(text, alert);
    track(alert);
    return alert;
  },

  open(window: StageClosePanel): void {
    track(window);
    window.openAlone();
  },

  close(): void {
    for (const window of [...windows]) window.removeForParent();
    windows.clear();
    openAlerts.clear();
    closeBattleRetryAlert();
  },
};
