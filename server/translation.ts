import type { DescMessage } from '@bufbuild/protobuf';
import { texts } from '../content/texts';
import { toTraditional } from '../content/texts/traditional';
import { type Command, type CommandName, commands, encodeReply, type Fields, Language, type ReplyName } from '../src/protocol';
import { messageType } from '../src/protocol/messages';
import type { Peer } from './connection';

const { simplified, traditional, english } = Language;

const lookUp = (text: string) => (/\p{Script=Han}/u.test(text) && Object.hasOwn(texts, text) ? texts[text] : undefined);

/** One text with "{0}" stands for all that differ in their number. */
const translate = (text: string, language: number): string => {
  const [number = ''] = text.match(/\d+/) ?? [];
  const key = lookUp(text) === undefined && number ? text.replace(number, '{0}') : text;
  const known = lookUp(key);
  if (known === undefined) return text;
  const [cn, en, tw] = typeof known === 'string' ? [key, known] : known;
  const wording = language === simplified ? cn : language === traditional ? (tw ?? toTraditional(cn)) : en;
  return wording.replace('{0}', number);
};

/** A name may stand before a text, closed by its colour's "#end". */
const translateLine = (line: string, language: number) =>
  line
    .split('#end')
    .map((part) => translate(part, language))
    .join('#end');

/** Marks a player's text that would otherwise be translated as one of ours. It is stored with the text, but never sent. */
const verbatim = '\ue000';

/**
 * Prepares a player's text for places where the server's own texts stand too, such as a chat: puts it on one line, and marks
 * it if it would be translated.
 */
export function playerText(written: string): string {
  const text = oneLine(written);
  return [traditional, english].some((language) => translateLine(text, language) !== text) ? verbatim + text : text;
}

export const oneLine = (text: string) => text.replace(/[\p{Cc}\p{Zl}\p{Zp}\ue000]+/gu, ' ').trim();

/** Fields that hold the name of a player or a union in every message. */
const nameFields = /^((to|lastwin)?play(er)?name|name[12]|(user|union|rival|service|role)name)$/;
/** The messages in which `name` or `value` is such a name, and not that of a task or an offer. */
const namedByPlayers = new Set([
  'FriendPlayerInfoMain.name',
  'Halloffamepersonal.name',
  'HalloffameUser.name',
  'PlayerInfoMain.name',
  'Synchronizstring.value',
  'TreasureRanking.name',
  'UnionInfo.name',
  'UnionPlayerInfoMain.name',
  'UpdateDesc.name',
  'UpdateUsername.name',
]);

/** Translates the server's own texts, wherever they stand in a reply of that type, into the reader's language. */
export function inLanguage<T>(value: T, language: number = simplified, type?: DescMessage): T {
  if (typeof value === 'string') {
    if (value.startsWith(verbatim)) return value.slice(verbatim.length) as T;
    return translateLine(value, language) as T;
  }
  if (Array.isArray(value)) return value.map((each) => inLanguage(each, language, type)) as T;
  if (typeof value !== 'object' || value === null || Object.getPrototypeOf(value) !== Object.prototype) return value;
  const translated = { ...value } as Record<string, unknown>;
  for (const [key, each] of Object.entries(translated)) {
    const isText = typeof each === 'string';
    if (isText ? nameFields.test(key) || namedByPlayers.has(`${type?.name}.${key}`) : typeof each !== 'object') continue;
    translated[key] = inLanguage(each, language, type?.field[key]?.message);
  }
  return translated as T;
}

export function sendTranslated<C extends CommandName>(peer: Peer, command: C, fields: Fields<ReplyName<C>>) {
  const { reply = 'CommonArticleList' }: Command = commands[command];
  peer.send(encodeReply(command, inLanguage(fields, peer.language, messageType(reply))));
}
