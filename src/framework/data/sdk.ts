import type { NativeMessageType } from '../actionCollection';
import { DataWorker } from '../workers';
import { platform } from './platform';

/** The bridge to the phone's native code. Its messages are announced as ".sdk" and their type. */
export class SDKDataWorker extends DataWorker<'.sdk'> {
  private readonly messages = new Map<NativeMessageType, object>();

  constructor(name: string, command: '.sdk') {
    super(name, command);
    (globalThis as Record<string, unknown>).sdkCallback = (value: unknown) => this.callback(value);
  }

  /** The phone's system, or nothing in a browser. */
  get os(): string {
    return platform.bridge()?.os ?? '';
  }

  send(name: string, argument?: string | number): void {
    const bridge = platform.bridge();
    if (!bridge) console.info(`${name}: 未获取到脚步代理`);
    else if (!argument) bridge.call(name);
    else if (bridge.os === 'ios') bridge.call(`${name}:`, argument);
    else bridge.call(name, `${argument}`);
  }

  /** The last message of a type: the phone pushes some before anybody listens. */
  latest<Message>(type: NativeMessageType): Message | undefined {
    return this.messages.get(type) as Message | undefined;
  }

  callback(value: unknown): void {
    const message = parse(value);
    // Only the type is logged: messages carry sessions, tokens and birth dates.
    console.info(`收到SDK的回调========================>回调值==================>${message?.type}`);
    if (!message?.type) return;
    this.messages.set(message.type, message);
    this.dispatchAction(`${this.command}${message.type}`, message);
  }
}

function parse(value: unknown): { type?: NativeMessageType } | undefined {
  if (typeof value !== 'string') return value as { type?: NativeMessageType };
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}
