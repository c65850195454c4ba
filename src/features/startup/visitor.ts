import { randomWord } from '../../common';
import { storage } from '../../engine';
import { t } from '../../tables';

/** The account that this browser opens for a visitor, with a key that nobody has to know. */
export interface Visitor {
  name: string;
  key: string;
}

export function visitor(): Visitor {
  const [name, key] = storage.get('visitor')?.split(' ') ?? [];
  return key ? { name, key } : { name: t('玩家') + randomWord(6, 10), key: randomWord(32, 36) };
}

/** Only once the server has accepted it: a name may be taken. */
export const keepVisitor = ({ name, key }: Visitor): void => storage.set('visitor', `${name} ${key}`);
