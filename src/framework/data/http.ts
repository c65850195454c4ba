import { timers } from '../../engine';
import type { RequestTag } from '../actionCollection';
import { DataWorker } from '../workers';
import { platform, startBusy, stopBusy } from './platform';

const timeout = 3000;
const attempts = 3;

export interface HttpOptions {
  /** Added to the address; values are encoded here, and only here. */
  query?: Record<string, string | number>;
  body?: string;
  headers?: Record<string, string>;
  method?: 'get' | 'post';
  /** Shows the busy spinner. */
  loading?: boolean;
  /** A failed attempt is not tried again: for what sends a text message, spends a code or pays a reward. */
  once?: boolean;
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

/** Requests in turn, one at a time. Announces ".http" and the request's name, or ".miss" and the name of one given up. */
export class HttpDataWorker extends DataWorker<'.http'> {
  private readonly queue: HttpRequest[] = [];
  private current: HttpRequest | undefined;

  send(name: RequestTag, url: string, options: HttpOptions = {}): void {
    this.queue.push({ ...options, name, url: withQuery(url, options.query), attempt: 1 });
    this.next();
  }

  private next(): void {
    if (this.current) return;
    const request = this.queue.shift();
    if (!request) return;
    this.current = request;
    if (request.loading ?? true) startBusy('msg', 10);
    timers.once(timeout, this, this.failed, request);
    this.run(request).then(
      (reply) => this.arrived(request, reply),
      () => this.failed(request),
    );
  }

  private async run({ url, method = 'get', body, headers }: HttpRequest): Promise<{ eventID?: RequestTag } | undefined> {
    const response = await platform.fetch(url, { method: method.toUpperCase(), body, headers });
    if (!response.ok) throw new Error(response.statusText);
    const text = await response.text();
    return text && text !== '{}' ? JSON.parse(text) : undefined;
  }

  private arrived(request: HttpRequest, reply: { eventID?: RequestTag } | undefined): void {
    if (!this.finish(request)) return;
    this.next();
    if (reply) this.dispatchAction(`${this.command}${reply.eventID || request.name}`, reply);
  }

  private failed(request: HttpRequest): void {
    if (!this.finish(request)) return;
    const again = !request.once && request.attempt < attempts;
    if (again) this.queue.unshift({ ...request, attempt: request.attempt + 1 });
    this.next();
    if (!again) this.dispatchAction(`.miss${request.name}`);
  }

  /** False for an answer that comes after its request was given up. */
  private finish(request: HttpRequest): boolean {
    if (this.current !== request) return false;
    this.current = undefined;
    timers.clear(this, this.failed);
    stopBusy('msg');
    return true;
  }
}
