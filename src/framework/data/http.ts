import { timers } from '../../engine';
import type { RequestTag } from '../actionCollection';
import { hooks } from '../hooks';
import { DataWorker } from '../workers';
import { platform, startBusy, stopBusy } from './platform';

const timeout = 3000;
const attempts = 3;

export interface HttpOptions {
  /** Added to the address; values are encoded here, and only here. */
  query?: Record<string, string | number>;
  body?: string | URLSearchParams;
  headers?: Record<string, string>;
  method?: 'get' | 'post';
  /** Shows the busy spinner. */
  loading?: boolean;
  /** Never retries: for requests that send a text message, spend a code or pay a reward. */
  noRetry?: boolean;
}

interface HttpRequest extends HttpOptions {
  name: RequestTag;
  url: string;
  attempt: number;
}

export const withQuery = (url: string, query: Record<string, string | number> = {}): string => {
  const pairs = Object.entries(query).map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`);
  return pairs.length ? `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}` : url;
};

/** Sends one request at a time. Announces ".http" and the request's name, or ".miss" and the name when it is given up. */
export class HttpDataWorker extends DataWorker<'.http'> {
  /** The last reply under each name. */
  private readonly messages = new Map<RequestTag, object>();
  private readonly queue: HttpRequest[] = [];
  private current: HttpRequest | undefined;

  send(name: RequestTag, url: string, options: HttpOptions = {}): void {
    this.queue.push({ ...options, name, url: withQuery(url, options.query), attempt: 1 });
    this.next();
  }

  /**
   * Posts an event to the game server with its value as JSON; with GET, the value's fields are added to the query. Nothing calls
   * this or the next two methods at present: features reach the game server through its socket.
   */
  sendMessage(name: RequestTag, value?: Record<string, string | number>, options: HttpOptions = {}): void {
    const { address, token } = hooks.server();
    const event = { eventID: name, token };
    const data = value && { data: JSON.stringify(value) };
    if (options.method === 'get') this.send(name, address, { ...options, query: { ...event, ...value } });
    else this.send(name, address, { ...options, method: 'post', body: new URLSearchParams({ ...event, ...data }) });
  }

  /** Asks the game server with a query that is encoded already. */
  sendLinkMessage(name: RequestTag, text: string, options?: HttpOptions): void {
    this.send(name, `${this.ownAddress()}&${text}`, options);
  }

  /** Asks the game server at once, past the queue. Failures are ignored. */
  leadSend(name: RequestTag, text: string, options?: HttpOptions): void {
    this.run({ ...options, url: this.ownAddress() + text }).then(
      (reply) => this.announce(name, reply),
      () => {},
    );
  }

  getDataByMessage(name: RequestTag): object | undefined {
    return this.messages.get(name);
  }

  setMessageData(name: RequestTag, value: object): void {
    this.messages.set(name, value);
  }

  private ownAddress(): string {
    const { address, token } = hooks.server();
    return withQuery(address, { token });
  }

  private next(): void {
    if (this.current) return;
    const request = this.queue.shift();
    if (!request) return;
    this.current = request;
    if (request.loading ?? true) startBusy('msg', 10);
    timers.once(timeout, this, this.failed, request);
    const { attempt } = request;
    this.run(request).then(
      (reply) => this.arrived(request, reply),
      () => attempt === request.attempt && this.failed(request),
    );
  }

  private async run({
    url,
    method = 'get',
    body,
    headers,
  }: HttpOptions & { url: string }): Promise<{ eventID?: RequestTag } | undefined> {
    const response = await platform.fetch(url, { method: method.toUpperCase(), body, headers });
    if (!response.ok) throw new Error(response.statusText);
    const text = await response.text();
    return text && text !== '{}' ? JSON.parse(text) : undefined;
  }

  private arrived(request: HttpRequest, reply: { eventID?: RequestTag } | undefined): void {
    // The answer to a `noRetry` request counts even after it was given up: the server has acted on it.
    if (!this.finish(request) && !request.noRetry) return;
    this.next();
    this.announce(request.name, reply);
  }

  private announce(asked: RequestTag, reply: { eventID?: RequestTag } | undefined): void {
    if (!reply) return;
    const name = reply.eventID || asked;
    this.setMessageData(name, reply);
    this.dispatchAction(`${this.command}${name}`, reply);
  }

  private failed(request: HttpRequest): void {
    if (!this.finish(request)) return;
    const again = !request.noRetry && request.attempt++ < attempts;
    if (again) this.queue.unshift(request);
    this.next();
    if (!again) this.dispatchAction(`.miss${request.name}`);
  }

  /** False when the request was answered or given up before. */
  private finish(request: HttpRequest): boolean {
    if (this.current !== request) return false;
    this.current = undefined;
    timers.clear(this, this.failed);
    stopBusy('msg');
    return true;
  }
}
