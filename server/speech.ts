import { texts } from '../content/texts';
import { toTraditional } from '../content/texts/traditional';
import { type CommandName, encodeReply, type Fields, type ReplyName } from '../src/protocol';
import type { Peer } from './connection';

/** Type numbers of the language packs. */
const [simplified, traditional] = [1, 2];

const lookUp = (text: string) => (/\p{Script=Han}/u.test(text) && Object.hasOwn(texts, text) ? texts[text] : undefined);

/** One text with "{0}" stands for all that differ in their number. */
const translate = (text: string, language: number): string => {
  const [number = ''] = text.match(/\d+/) ?? [];
  const key = lookUp(text) === undefined && number ? text.replace(number, '{0}') : text;
  const known = lookUp(key);
  if (known === undefined) return text;
  const [cn, en, tw] = typeof known === 'string' ? [key, known] : known;
  return (language === traditional ? (tw ?? toTraditional(cn)) : en).replace('{0}', number);
};

/**
 * Puts what the server says into the language of whom it says it to, wherever it stands in a reply.
 * Unknown texts, as people write them, are left alone; a name may stand before a text, closed by its colour's "#end".
 */
export function inLanguage<T>(value: T, language = simplified): T {
  if (language === simplified) return value;
  if (typeof value === 'string')
    return value
      .split('#end')
      .map((part) => translate(part, language))
      .join('#end') as T;
  if (Array.isArray(value)) return value.map((each) => inLanguage(each, language)) as T;
  if (typeof value !== 'object' || value === null || Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([key, each]) => [key, inLanguage(each, language)])) as T;
}

export function say<C extends CommandName>(peer: Peer, command: C, fields: Fields<ReplyName<C>>) {
  peer.send(encodeReply(command, inLanguage(fields, peer.language)));
}
