import { randomString } from '../../common';
import { storage } from '../../engine';
import { t } from '../../tables';

/** The account that this browser opens for a visitor. Its key is random, and the visitor never needs it. */
export interface Visitor {
  name: string;
  key: string;
}

export function getVisitor(): Visitor {
  const [name, key] = storage.get('visitor')?.split(' ') ?? [];
  return key ? { name, key } : { name: t('玩家') + randomString(6, 10), key: randomString(32, 36) };
}

/** To be called only after the server has accepted the account, since its name may be taken. */
export const keepVisitor = ({ name, key }: Visitor): void => storage.set('visitor', `${name} ${key}`);
