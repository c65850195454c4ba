/*
 * Checks the frame format, the defaults of absent fields and the choice of message type by sending
 * frames through the encoders and straight back through the decoders. The project's own `write` is
 * also held against the protobuf library, which has to read its bytes and produce the same ones.
 * The tests share no state, so their order does not matter.
 */
import { create as createMessage, type DescField, fromBinary, ScalarType, toBinary } from '@bufbuild/protobuf';
import { expect, expectTypeOf, test } from 'vitest';
import { commandById, commands, create, decode, decodeRequest, encode, encodeReply, frameId, hasField, type Reply } from '.';
import { files } from './generated';
import { write } from './write';

test('every command has a 16-bit id of its own', () => {
  const entries = Object.entries(commands);
  expect(entries.filter(([, { id }]) => id < 1 || id > 0xffff)).toEqual([]);
  // The server knows the two claims of this ladder as one command.
  const alias = 'RECHARGE_DIAMOND_TWO_GET';
  expect(entries.flatMap(([name, { id }]) => (commandById(id)!.name === name ? [] : [name]))).toEqual([alias]);
});

test('a frame is the little-endian command id and the fields that are set', () => {
  expect([...encode('DICE_LIST')]).toEqual([0x8f, 0x13]);
  expect(encode('MESSAGE_READ', {})).toHaveLength(2);

  // 2 ** 40 does not fit in 32 bits, so it would come back changed if the list were written as
  // 32-bit integers. The explicit `type: 0` must be sent too, unlike the unset `id`.
  const { id, message } = decodeRequest(encode('FRIEND_APPLY', { longlist: [2 ** 40, 7], type: 0 }));
  expect(id).toBe(11013);
  expect(message).toMatchObject({ longlist: [2 ** 40, 7], id: 0, str: '' });
  expect(hasField(message!, 'type')).toBe(true);
  expect(hasField(message!, 'id')).toBe(false);
});

test('fields that a reply leaves out read as their defaults', () => {
  const { message } = decode(encodeReply('MAIL_HOME', { maillist: [{ lid: 5_000_000_000, isread: 0 }] }));
  const mails = message as Reply<'MAIL_HOME'>;
  expect(mails.status).toBe(0);
  expect(mails.info).toBe('');
  expect(mails.maillist[0]).toMatchObject({ lid: 5_000_000_000, title: '', articlelist: [] });
  expect(hasField(mails.maillist[0], 'isread')).toBe(true);
  expect(hasField(mails.maillist[0], 'title')).toBe(false);
  expectTypeOf(mails.maillist[0].lid).toBeNumber();

  const empty = decode(encodeReply('MAIL_HOME')).message as Reply<'MAIL_HOME'>;
  // Two decoded replies must not share one empty list, or a change to the first would show in the
  // second.
  expect(empty.maillist).not.toBe((decode(encodeReply('MAIL_HOME')).message as Reply<'MAIL_HOME'>).maillist);
  expect(encodeReply('MAIL_HOME').length).toBeGreaterThan(2);
});

test.each([
  [713, 'VictoryRankReward'],
  [1100, 'PromptMessage'],
  [7017, 'HungerRanking'],
  [7025, 'BloodyReward'],
  [8041, 'CommonArticleList'],
  [12000, 'CommonArticleList'],
])('id %i decodes as %s', (id, type) => {
  // The frame has no payload, so the id alone picks the type: 713 becomes the bytes 201 and 2, as
  // 2 * 256 + 201 = 713.
  expect(decode(new Uint8Array([id & 255, id >> 8])).message?.$typeName).toBe(`test.${type}`);
});

test('every kind of field arrives as it was sent', () => {
  const types = files.flatMap(({ messages }) => messages).filter((type) => type.fields.length);
  for (const type of types) {
    const fields = Object.fromEntries(type.fields.map((field) => [field.localName, sample(field)]));
    const message = createMessage(type, fields);
    expect(fromBinary(type, write(type, fields).finish())).toEqual(message);
    // The same writer must also accept a finished message, whose unset fields are inherited and
    // not its own.
    expect(write(type, message as never).finish()).toEqual(toBinary(type, message));
  }
});

function sample(field: DescField): unknown {
  // The values are chosen to expose wrong encodings: the character takes three bytes in UTF-8, -3
  // needs the sign, and 2 ** 40 + 0.5 survives only in a double.
  const one = field.message
    ? {}
    : field.scalar === ScalarType.STRING
      ? '骰'
      : field.scalar === ScalarType.INT32
        ? -3
        : 2 ** 40 + 0.5;
  return field.fieldKind === 'list' ? [one, one] : one;
}

test('a broken payload yields no message and does not throw', () => {
  const frame = encodeReply('USER_LOGIN', { playername: 'Ada' });
  // The cut leaves the payload ending inside a field, so parsing throws and `read` returns the id
  // without a message.
  expect(decode(frame.subarray(0, frame.length - 3))).toEqual({ id: 1001 });
  expect(frameId(frame)).toBe(1001);
});

test('a command id with two names is read as the first', () => {
  expect(commandById(7159)?.name).toBe('RECHARGE_DIAMOND_ONE_GET');
  expect(create('UserDice', { id: 3 }).level).toBe(0);
});
