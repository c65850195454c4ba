/*
 * Turns commands into socket frames and back. Both encoders look up the command's row and pass its
 * id and message type to `buildFrame`; both decoders find the type through the id in the first two
 * bytes and hand it to `read`. The payload does not name its own type, so sender and receiver must
 * agree on the command table.
 */
import { fromBinary } from '@bufbuild/protobuf';
import { type Command, type CommandName, commandById, commands } from './commands';
import { type Fields, type Message, type MessageName, messageType } from './messages';
import { write } from './write';

// One socket message is one frame: the command id as 16-bit little-endian integer, then the message's bytes.

type Row<C extends CommandName> = (typeof commands)[C];

export type RequestName<C extends CommandName> = Row<C> extends { request: infer Name extends MessageName } ? Name : never;
export type ReplyName<C extends CommandName> =
  Row<C> extends { reply: infer Name extends MessageName } ? Name : 'CommonArticleList';

export type Reply<C extends CommandName> = Message<ReplyName<C>>;
export type RequestFields<C extends CommandName> = [RequestName<C>] extends [never] ? undefined : Fields<RequestName<C>>;

export interface DecodedFrame {
  id: number;
  /** Absent when the payload cannot be read. */
  message?: Message<MessageName>;
}

/**
 * Bytes 0x8f and 0x13 give 0x138f, which is 5007. An empty frame gives 0, because the bitwise
 * operators turn undefined into 0.
 */
export const frameId = (frame: Uint8Array): number => frame[0] | (frame[1] << 8);

export function encode<C extends CommandName>(command: C, fields?: RequestFields<C>): Uint8Array {
  const { id, request }: Command = commands[command];
  return buildFrame(id, request, fields);
}

/** Sets `status` to 0 unless told otherwise, because clients drop frames without payload. */
export function encodeReply<C extends CommandName>(command: C, fields?: Fields<ReplyName<C>>): Uint8Array;
export function encodeReply(command: CommandName, fields?: object): Uint8Array {
  const { id, reply = 'CommonArticleList' }: Command = commands[command];
  // The spread comes last, so a status from the caller wins over the 0.
  return buildFrame(id, reply, messageType(reply).field.status ? { status: 0, ...fields } : fields);
}

export const decode = (bytes: Uint8Array): DecodedFrame => read(bytes, commandById(frameId(bytes))?.reply);

export const decodeRequest = (bytes: Uint8Array): DecodedFrame =>
  read(bytes, commandById(frameId(bytes))?.request ?? 'CommonSend');

function buildFrame(id: number, type: MessageName | undefined, fields?: object): Uint8Array {
  const payload = type && fields ? write(messageType(type), fields as Record<string, unknown>).finish() : [];
  const bytes = new Uint8Array(2 + payload.length);
  bytes[0] = id;
  bytes[1] = id >> 8;
  bytes.set(payload, 2);
  return bytes;
}

/**
 * An unknown id and a command without a reply type both arrive here as undefined and take the
 * default.
 */
function read(bytes: Uint8Array, type: MessageName = 'CommonArticleList'): DecodedFrame {
  const id = frameId(bytes);
  try {
    const message = fromBinary(messageType(type), bytes.subarray(2), { readUnknownFields: false });
    return { id, message: message as Message<MessageName> };
  } catch {
    // The id was read before the parse, so the caller still learns which command the frame was
    // for.
    return { id };
  }
}
