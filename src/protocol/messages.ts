import { create as createMessage, type DescMessage, type MessageInitShape, type MessageShape } from '@bufbuild/protobuf';
import type * as generated from './generated';
import { files } from './generated';

type Generated = typeof generated;

export type MessageName = { [K in keyof Generated]: K extends `${infer Name}Schema` ? Name : never }[keyof Generated];

/** A message as readers see it: absent numbers read as 0, texts as '', lists as []. */
export type Message<Name extends MessageName> = MessageShape<Generated[`${Name}Schema`]>;

/** What a sender fills in: any fields, nested messages as plain objects. */
export type Fields<Name extends MessageName> = MessageInitShape<Generated[`${Name}Schema`]>;

const types = new Map(files.flatMap(({ messages }) => messages.map((type) => [type.name, type])));

export const messageType = (name: MessageName): DescMessage => types.get(name)!;

/** Builds a message, whole or nested, as if it had been received. */
export const create = <Name extends MessageName>(name: Name, fields?: Fields<Name>) =>
  createMessage(messageType(name), fields as MessageInitShape<DescMessage>) as unknown as Message<Name>;

/** Every field of a type at its empty value, as a plain record. */
export function emptyFields(name: MessageName): Record<string, unknown> {
  const message = create(name) as Message<MessageName> & Record<string, unknown>;
  return Object.fromEntries(messageType(name).fields.map(({ localName }) => [localName, message[localName]]));
}

/** Whether the sender set the field. A list without entries cannot be told from an absent one. */
export function hasField(message: object, field: string): boolean {
  const value = Object.hasOwn(message, field) ? (message as Record<string, unknown>)[field] : undefined;
  return Array.isArray(value) ? value.length > 0 : value !== undefined;
}
