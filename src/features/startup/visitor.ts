import { storage } from '../../engine';
import { t } from '../../tables';

const random = (count: number) =>
  Array.from(crypto.getRandomValues(new Uint8Array(count)), (byte) => (byte % 36).toString(36)).join('');

/** The account that this browser opens for a visitor, with a key that nobody has to know. */
export function visitor(): { name: string; key: string } {
  const [name, key] = storage.get('visitor')?.split(' ') ?? [];
  if (name && key) return { name, key };
  const made = { name: t('玩家') + random(6), key: random(32) };
  storage.set('visitor', `${made.name} ${made.key}`);
  return made;
}
