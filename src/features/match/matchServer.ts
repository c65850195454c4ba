import { timers } from '../../engine';
import type { GraphWorker, RequestTag, RequestTags } from '../../framework';
import { http, platform } from '../../framework/data';
import { runState, sock } from '../../model';
import { MatchState } from '../../protocol';
import { AppConfig } from '../../tables';

/** What the match server says of a battle; `socketurl` is there as soon as `state` is 1. */
export interface MatchData {
  state: number;
  type?: number;
  socketurl: string;
  id: number;
  roomid: number;
  topariserverid: number;
  wssid: number;
  robot: number;
  groupid: number;
}

export interface MatchReply {
  status: number;
  info: string;
  data?: MatchData;
}

export type Query = Record<string, number | string>;

/** Sends the fields of the query in their order. The answer comes as the action ".http" followed by the tag. */
export function askMatchServer(tag: RequestTag, query: Query, noRetry = false): void {
  const { SERVERUID: serveruid, SERVERID: sid } = AppConfig;
  http.send(tag, runState.match_http_server, { query: { serveruid, sid, ...query }, loading: false, noRetry });
}

export const hasBattle = (data?: MatchData): data is MatchData => data?.state === MatchState.found && Boolean(data.socketurl);

const pollInterval = 1000;
/** A request may be lost or get an empty answer, so the next one follows after this time. */
const longestSilence = 4000;

interface Listener {
  found(data: MatchData): void;
  /** The server has refused the request. The search still has to be stopped and cancelled. */
  refused(info: string): void;
  /** There is no battle yet. */
  waiting?(data?: MatchData): void;
  /** Keeps asking while the page is hidden or offline. Otherwise the search pauses: the battle would begin without the player. */
  whileAway?: boolean;
}

/** Asks for a battle until there is one: again a second after each answer, and when an answer is overdue. */
export class Search {
  private runs = 0;
  private tag: RequestTag | undefined;
  private query: Query = {};

  constructor(
    private readonly worker: GraphWorker<unknown>,
    private readonly listener: Listener,
  ) {}

  start(tag: keyof RequestTags, query: Query): void {
    this.stop();
    // Each search has its own name: an answer to one that was given up must not reach the next.
    this.tag = `${tag}${++this.runs}`;
    this.query = query;
    this.worker.on(`.http${this.tag}`, (reply: MatchReply) => this.answered(reply));
    this.ask();
  }

  /** Returns whether a search was running. */
  stop(): boolean {
    timers.clear(this);
    if (!this.tag) return false;
    return this.worker.off(`.http${this.tag}`);
  }

  private ask(): void {
    // The request is sent once: the next poll is its retry, and repeated attempts would only delay a cancel.
    const isPaused = !this.listener.whileAway && (platform.hidden() || !(sock.isConnect() || sock.reconnecting));
    if (this.tag && !isPaused) askMatchServer(this.tag, this.query, true);
    timers.once(isPaused ? pollInterval : longestSilence, this, this.ask);
  }

  private answered({ status, info, data }: MatchReply): void {
    if (status !== 0) this.listener.refused(info);
    else if (hasBattle(data)) {
      this.stop();
      this.listener.found(data);
    } else {
      timers.once(pollInterval, this, this.ask);
      this.listener.waiting?.(data);
    }
  }
}
