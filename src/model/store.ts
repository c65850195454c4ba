import { clock } from '../engine';
import { queue } from '../framework/data';
import { type CommandName, commands, emptyFields, hasField, type Message, type MessageName, type Reply } from '../protocol';

/** The base of client models, which replies keep up to date. Models live for the whole run, so references to them stay valid. */
export class ClientObject {
  /** The status of the last reply: 0 is success, otherwise `info` is a message for the player. */
  status = 0;
  info = '';
}

/** A model with remaining times. `refreshTime` takes the seconds off them; false when none runs any more. */
export interface Timed {
  refreshTime(seconds: number): boolean;
}

type ReplyHandler<Model, Command extends CommandName> = (model: Model, reply: Reply<Command>) => void;

/**
 * How each command's reply changes the model. 'copy' takes over the fields of the same name that the reply carries; 'whole' also
 * empties those that it leaves out.
 */
export type ReplyHandlers<Model> = { [Command in CommandName]?: 'copy' | 'whole' | ReplyHandler<Model, Command> };

type NumberField<Model> = { [Name in keyof Model]: Model[Name] extends number ? Name : never }[keyof Model] & string;

interface ReplyBinding {
  model: ClientObject;
  handler: 'copy' | 'whole' | ReplyHandler<ClientObject, CommandName>;
  countdown: Timed | undefined;
  /** The id under which the model's countdown is announced. */
  type: number;
}

interface StoredReply {
  message: Message<MessageName>;
  second: number;
}

const bindings = new Map<number, ReplyBinding>();
/** The last accepted reply of every command, in the order of arrival. */
const latestReplies = new Map<number, StoredReply>();

const wallSecond = () => Math.floor(clock.date() / 1000);

/**
 * Lets replies of one or more commands keep a model up to date. A refusal without data changes only its status and info. Replies
 * that arrived before this call are applied now. `times` are the fields that count down, in milliseconds; a model that counts in
 * its own way is `Timed` instead. The ticks are announced under the first command.
 */
export function bindReplies<Model extends ClientObject>(
  model: Model,
  handlers: ReplyHandlers<Model>,
  times?: readonly NumberField<Model>[],
): Model {
  const countdown = times ? countdownOf(model, times) : isTimed(model) ? model : undefined;
  const entries = Object.entries(handlers) as [CommandName, ReplyBinding['handler']][];
  const ids = entries.map(([command]) => commands[command].id as number);
  entries.forEach(([command, handler], index) => {
    if (bindings.has(ids[index])) console.error(`${command} keeps another model up to date`);
    bindings.set(ids[index], { model, handler, countdown, type: ids[0] });
  });
  for (const [id, { message, second }] of latestReplies) {
    if (!ids.includes(id)) continue;
    apply(bindings.get(id)!, message);
    countdown?.refreshTime(Math.max(0, wallSecond() - second));
  }
  return model;
}

/** Stores a decoded reply and updates its model, before any controller hears the reply. */
export function receive(id: number, message: Message<MessageName>): void {
  if (!isRefusal(message)) {
    latestReplies.delete(id);
    latestReplies.set(id, { message, second: wallSecond() });
  }
  const binding = bindings.get(id);
  if (binding) apply(binding, message);
}

/** The last accepted reply of a command, as it came. */
export const latest = <Command extends CommandName>(command: Command): Reply<Command> | undefined =>
  latestReplies.get(commands[command].id)?.message as Reply<Command> | undefined;

/** Starts the countdown of a model whose times were set by other means than a reply. */
export function startCountdown(type: number, model: Timed): void {
  if (!queue.checkElement(type) && model.refreshTime(0))
    queue.addElement({ type, execution: (seconds) => model.refreshTime(seconds) });
}

function apply({ model, handler, countdown, type }: ReplyBinding, message: Message<MessageName>): void {
  // Some pushes have no status; the model then keeps its own.
  if ('status' in message) model.status = message.status as number;
  if ('info' in message) model.info = message.info as string;
  if (isBareRefusal(message)) return;
  if (typeof handler === 'string') copyFields(model, message, handler === 'whole');
  else handler(model, message as never);
  if (countdown) startCountdown(type, countdown);
}

export const isRefusal = (message: object): boolean => 'status' in message && !!message.status;

const envelope = ['$typeName', 'status', 'info'];
const bringsData = (message: object) => Object.keys(message).some((name) => !envelope.includes(name) && hasField(message, name));

/** A refusal that carries only `status` and `info`. */
export const isBareRefusal = (message: object): boolean => isRefusal(message) && !bringsData(message);

/** For a reply that counts only if it was accepted: data that a refusal carries is ignored. */
export const ifAccepted =
  <Model extends ClientObject, Answer extends object>(handler: (model: Model, reply: Answer) => void) =>
  (model: Model, reply: Answer): void => {
    if (!isRefusal(reply)) handler(model, reply);
  };

const isTimed = (model: object): model is Timed => 'refreshTime' in model;
const countdownOf = (model: object, times: readonly string[]): Timed => ({
  refreshTime: (seconds) => countDown(model as Record<string, number>, times, seconds),
});

/** Takes over every field that both have and the message carries. An empty list looks like an absent one and is taken too. */
export function copyFields<Target extends object>(target: Target, message: object, whole = false): Target {
  const from = message as Record<string, unknown>;
  const to = target as Record<string, unknown>;
  for (const name of Object.keys(to)) {
    if (name in from && (whole || hasField(from, name) || Array.isArray(from[name]))) to[name] = from[name];
  }
  return target;
}

type Data<Name extends MessageName> = Omit<Message<Name>, '$typeName' | '$unknown'>;

/** The base of a model that holds all fields of a message, each at its empty value at first. */
export function messageModel<Name extends MessageName>(name: Name) {
  return class extends ClientObject {
    constructor() {
      super();
      Object.assign(this, emptyFields(name));
    }
  } as unknown as new () => ClientObject & Data<Name>;
}

/** Takes the seconds off every remaining time (milliseconds) that still runs; false when none does. */
export function countDown<Name extends string>(times: Record<Name, number>, names: readonly Name[], seconds: number): boolean {
  const running = names.filter((name) => times[name] > 0);
  for (const name of running) times[name] -= seconds * 1000;
  return running.length > 0;
}

/** Like `countDown`, but a time of exactly 0 is counted once more, so that a reply with 0 still brings one tick. */
export function countPastZero<Name extends string>(
  times: Record<Name, number>,
  names: readonly Name[],
  seconds: number,
): boolean {
  const running = names.filter((name) => times[name] >= 0);
  for (const name of running) times[name] -= seconds * 1000;
  return running.length > 0;
}
