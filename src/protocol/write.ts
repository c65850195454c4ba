import { type DescField, type DescMessage, ScalarType } from '@bufbuild/protobuf';
import { BinaryWriter, WireType } from '@bufbuild/protobuf/wire';

type Write = (writer: BinaryWriter, value: unknown) => void;
type Fields = Record<string, unknown>;

const writers = new WeakMap<DescMessage, [name: string, write: Write][]>();

const scalars: Partial<Record<ScalarType, [WireType, Write]>> = {
  [ScalarType.INT32]: [WireType.Varint, (writer, value) => writer.int32(value as number)],
  [ScalarType.DOUBLE]: [WireType.Bit64, (writer, value) => writer.double(value as number)],
  [ScalarType.STRING]: [WireType.LengthDelimited, (writer, value) => writer.string(value as string)],
};

/**
 * Encodes plain fields without building a message first. This takes a fraction of the time, which matters to a battle server
 * that does it thousands of times a second.
 */
export function write(type: DescMessage, fields: Fields, writer = new BinaryWriter()): BinaryWriter {
  let known = writers.get(type);
  if (!known) {
    known = type.fields.map((field) => [field.localName, writerOf(field)]);
    writers.set(type, known);
  }
  for (const [name, writeField] of known) {
    // A message made by `create` inherits the empty values of its unset fields.
    const value = Object.hasOwn(fields, name) ? fields[name] : undefined;
    if (value !== undefined && value !== null) writeField(writer, value);
  }
  return writer;
}

function writerOf(field: DescField): Write {
  const { number, message } = field;
  if (message) {
    const one: Write = (writer, value) => {
      write(message, value as Fields, writer.tag(number, WireType.LengthDelimited).fork()).join();
    };
    return field.fieldKind === 'list' ? each(one) : one;
  }
  const [wireType, writeValue] = scalars[field.scalar!]!;
  const one: Write = (writer, value) => writeValue(writer.tag(number, wireType), value);
  if (field.fieldKind !== 'list') return one;
  if (!field.packed) return each(one);
  return (writer, values) => {
    if (!(values as unknown[]).length) return;
    writer.tag(number, WireType.LengthDelimited).fork();
    for (const value of values as unknown[]) writeValue(writer, value);
    writer.join();
  };
}

const each =
  (one: Write): Write =>
  (writer, values) => {
    for (const value of values as unknown[]) one(writer, value);
  };
