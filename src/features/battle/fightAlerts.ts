import { type Alert, type AlertOptions, showAlert } from '../../common';

const open = new Map<string, Alert>();

/** Questions and notices of the running battle: they go when it does. */
export const fightAlerts = {
  /** Shows whatever other windows there are, but the same notice only once. */
  show(text: string, options: AlertOptions & { single?: boolean } = {}): void {
    if (open.has(text)) return;
    const alert = showAlert(text, { single: false, ...options });
    if (!alert) return;
    open.set(text, alert);
    alert.on('.remove', () => open.delete(text));
  },

  close(): void {
    for (const alert of [...open.values()]) alert.closePanel();
    open.clear();
  },
};
