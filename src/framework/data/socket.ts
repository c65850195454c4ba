import { clock, timers } from '../../engine';
import type { SocketPrefix } from '../actionCollection';
import { runIsolated } from '../actions';
import { hooks } from '../hooks';
import { DataWorker } from '../workers';
import { platform, startBusy, stopBusy } from './platform';

/** `WebSocket.OPEN`, which Node 20 does not have. */
const openState = 1;
const lateAfter = 1000;
const missingAfter = 3000;
const lateAnswersUntilNotice = 3;
/** A reconnection that takes longer than this counts as a lost connection. */
const longestReconnection = 15_000;
const replySpinnerSeconds = 5;

/** How the messages of a socket are read and kept; the worker itself only moves frames. */
export interface SocketProtocol {
  frameId(frame: Uint8Array): number;
  /** The decoded message, or nothing when the payload is broken. */
  decode(frame: Uint8Array): object | undefined;
  /** Keeps a message; the result is what listeners get. */
  store(id: number, message: object): unknown;
  /** Whether a late answer to the command counts as a sign of a weak network. */
  isWatched(id: number): boolean;
  isQuiet(id: number): boolean;
  /** Frames that the next one replaces, and that are dropped while the page is hidden. */
  isMomentary(id: number): boolean;
  /** The connection was given up, and with it all answers that were still to come. */
  lost(socket: SocketDataWorker): void;
  /** The log-in command, if the socket has one: after a reconnection other commands wait for its answer. */
  logInId?: number;
}

/** One connection to a server. Announces ".connect", ".close" (body 1: sent without connection) and every reply by its id. */
export class SocketDataWorker extends DataWorker<SocketPrefix> {
  /** The address last connected to. */
  url = '';
  /** From `reconnect` until the server has accepted the player again. */
  reconnecting = false;
  private connection: WebSocket | undefined;
  private readonly waiting: { frame: Uint8Array; busy: boolean }[] = [];
  /** When the last watched command was sent; undefined once anything has arrived. */
  private sendTime: number | undefined;
  private lateAnswers = 0;

  constructor(
    name: string,
    command: SocketPrefix,
    private readonly protocol: SocketProtocol,
  ) {
    super(name, command);
  }

  isConnect(): boolean {
    return this.connection?.readyState === openState;
  }

  connect(url: string): void {
    this.disconnect();
    this.url = url;
    if (this.reconnecting) {
      startBusy('reconnect');
      timers.once(longestReconnection, this, this.closed);
    }
    try {
      const connection = platform.openSocket(url);
      this.connection = connection;
      connection.binaryType = 'arraybuffer';
      const ifCurrent = (run: () => void) => () => connection === this.connection && run();
      connection.onopen = ifCurrent(() => this.opened());
      connection.onclose = ifCurrent(() => this.closed());
      connection.onerror = ifCurrent(() => this.failed());
      connection.onmessage = ({ data }) => connection === this.connection && this.receive(new Uint8Array(data));
    } catch (error) {
      console.error(error);
      timers.once(0, this, this.closed);
    }
  }

  /** Replaces a lost connection. Other commands wait for the answer to the log-in or, without one, for the connection. */
  reconnect(): void {
    this.reconnecting = true;
    this.connect(this.url);
  }

  /** The close is announced asynchronously, so that a module which closes the socket on dispose does not hear it. */
  close(): void {
    if (!this.connection) return;
    this.disconnect();
    timers.once(0, this, this.closed);
  }

  send(frame: Uint8Array, busy = false): void {
    const id = this.protocol.frameId(frame);
    if (this.reconnecting && id !== this.protocol.logInId) {
      this.waiting.push({ frame, busy });
      if (busy) startBusy(id, replySpinnerSeconds);
      return;
    }
    if (!this.isConnect()) {
      console.info('网络已断开，无法发送消息');
      this.dispatchAction(`${this.command}.close`, 1);
      return;
    }
    this.connection!.send(frame as Uint8Array<ArrayBuffer>);
    if (busy) startBusy(id, replySpinnerSeconds);
    if (!this.protocol.isWatched(id)) return;
    this.sendTime = clock.now();
    timers.once(missingAfter, this, this.countLate);
  }

  /** Called when the player taps again before the answer: shows the spinner, and notes whether the answer is late. */
  noteRepeat(id: number): void {
    startBusy(id, replySpinnerSeconds);
    if (this.sendTime !== undefined && clock.now() - this.sendTime > lateAfter) this.countLate();
  }

  /** Keeps a message and announces it, as if it had just arrived. */
  update2(id: number, message: object): void {
    let body: unknown = message;
    runIsolated(() => {
      body = this.protocol.store(id, message);
    });
    this.dispatchAction(`${this.command}${id}`, body);
  }

  private receive(frame: Uint8Array): void {
    const { protocol } = this;
    const id = frame.length > 2 ? protocol.frameId(frame) : undefined;
    timers.clear(this, this.countLate);
    if (id !== undefined && protocol.isMomentary(id) && platform.hidden()) {
      stopBusy(id);
      return;
    }
    if (id !== undefined) this.read(id, frame);
    this.judgeDelay(id === undefined || protocol.isWatched(id));
  }

  private read(id: number, frame: Uint8Array): void {
    const message = this.protocol.decode(frame);
    if (message) {
      if (hooks.isLogging() && !this.protocol.isQuiet(id)) console.info(id, message);
      this.update2(id, message);
    } else {
      console.error(`${this.command}${id}: unreadable`);
    }
    stopBusy(id);
    // Only after the listeners have heard the log-in's answer: they look at `reconnecting`.
    if (this.reconnecting && id === this.protocol.logInId) this.resume((message as { status?: number })?.status === 0);
  }

  private resume(accepted: boolean): void {
    this.reconnecting = false;
    timers.clear(this, this.closed);
    for (const { frame, busy } of this.waiting.splice(0)) {
      if (accepted) this.send(frame, busy);
      else if (busy) stopBusy(this.protocol.frameId(frame));
    }
  }

  private judgeDelay(watched: boolean): void {
    if (watched && this.sendTime !== undefined) {
      if (clock.now() - this.sendTime > lateAfter) this.countLate();
      else this.lateAnswers = 0;
    }
    this.sendTime = undefined;
  }

  private countLate(): void {
    this.lateAnswers++;
    if (this.lateAnswers >= lateAnswersUntilNotice) hooks.weakNetwork();
  }

  private opened(): void {
    console.info('网络连接成功');
    this.stopReconnectSpinner();
    const ready = this.protocol.logInId === undefined;
    if (ready) this.reconnecting = false;
    this.dispatchAction(`${this.command}.connect`);
    if (ready) this.resume(true);
  }

  /** Browsers report the close right after an error; the native runtime may take long. */
  private failed(): void {
    console.info('网络连接错误');
    this.stopReconnectSpinner();
    if (platform.bridge()) this.close();
  }

  /** The spinner's key is shared: it belongs to the socket that reconnects. */
  private stopReconnectSpinner(): void {
    if (this.reconnecting) stopBusy('reconnect');
  }

  private closed(): void {
    console.info('网络连接断开');
    this.disconnect();
    this.stopReconnectSpinner();
    this.resume(false);
    this.dispatchAction(`${this.command}.close`, 0);
  }

  /** Closes the connection and ignores its remaining events. */
  private disconnect(): void {
    const { connection } = this;
    this.connection = undefined;
    this.sendTime = undefined;
    timers.clear(this);
    this.protocol.lost(this);
    connection?.close();
  }
}
