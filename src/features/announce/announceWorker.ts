import { MusicPlayer, SoundSwitch } from '../../common';
import { clock, timers } from '../../engine';
import { GraphWorker } from '../../framework';
import { latest, onReply, runState } from '../../model';
import type { Reply } from '../../protocol';
import { AppConfig } from '../../tables';
import type { AnnounceFrame } from './announceFrame';

type Notice = Reply<'SYSTEM_NOTICE'>['noticeinfo'][number];

/** Added to every wait, so that a notice is surely due when it is tried again. */
const margin = 1000;

/** Broadcasts are news: during a battle, or while the player wants none, they are dropped and not kept for later. */
const areBroadcastsWanted = () => !MusicPlayer.getSoundStatus(SoundSwitch.broadcast) && !runState.fight_state;
const listed = () => latest('SYSTEM_NOTICE')?.noticeinfo ?? [];

/** Chooses what scrolls by: notices in turn, then what happened to other players. */
export class AnnounceGraphWorker extends GraphWorker<AnnounceFrame> {
  private playList: Notice[] = [];
  private broadcastList: string[] = [];
  /** The notice that scrolls, "broadcast" for a line of the other kind, or nothing. */
  private playing: Notice | 'broadcast' | undefined;
  private playTime = 0;
  /** When each notice, by its id, may come again; outlives the list it came with. */
  private readonly nextTime = new Map<number, number>();
  /** Owners of the timers of notices that are not due yet, by their ids. */
  private readonly waits = new Map<number, object>();

  constructor(frame: AnnounceFrame) {
    super('AnnounceGraphWorker', frame);
    onReply(this, 'SYSTEM_NOTICE', () => this.startup());
    onReply(this, 'SYSTEM_BROADCAST', ({ content }) => this.playBroadcast(content));
    frame.on('.complete', () => this.finished());
  }

  /** Takes over the server's list. */
  startup(): void {
    this.playList = [...listed()];
    this.stopWaiting();
    const { playing } = this;
    if (playing && playing !== 'broadcast' && !this.playList.some(({ nid }) => nid === playing.nid)) {
      this.base.stop();
      this.playing = undefined;
    }
    this.checkNext();
  }

  private playNotice(notice: Notice, again = false): void {
    const wait = this.waitFor(notice);
    if (wait > 0) {
      if (Number.isFinite(wait)) this.offerAfter(wait + margin, notice);
      this.checkNext();
      return;
    }
    this.playing = notice;
    if (!again) this.playTime = notice.times;
    this.base.tweenText(notice.content);
  }

  /** Milliseconds until the notice may scroll: 0 for now, infinite for not at all. */
  private waitFor({ nid, channel, starttime, endtime }: Notice): number {
    const now = clock.date();
    if ((channel !== 'all' && channel !== AppConfig.CHANNEL) || now > endtime) return Number.POSITIVE_INFINITY;
    return Math.max(0, starttime - now, (this.nextTime.get(nid) ?? 0) - now);
  }

  private offerAfter(delay: number, notice: Notice): void {
    const wait = this.waits.get(notice.nid) ?? {};
    this.waits.set(notice.nid, wait);
    timers.clear(wait);
    timers.once(delay, wait, () => {
      this.waits.delete(notice.nid);
      if (!this.playList.some(({ nid }) => nid === notice.nid)) this.playList.push(notice);
      this.checkNext();
    });
  }

  private playBroadcast(content: string): void {
    if (!areBroadcastsWanted()) return;
    this.broadcastList.push(content);
    this.checkNext();
  }

  private finished(): void {
    const { playing } = this;
    this.playing = undefined;
    this.playTime--;
    // The server may have edited the notice while it scrolled.
    const notice = playing === 'broadcast' ? undefined : listed().find(({ nid }) => nid === playing?.nid);
    if (notice) {
      if (this.playTime > 0) {
        this.playNotice(notice, true);
        return;
      }
      this.nextTime.set(notice.nid, clock.date() + notice.cdtime);
      this.offerAfter(notice.cdtime, notice);
    }
    this.checkNext();
  }

  private checkNext(): void {
    if (this.playing) return;
    const notice = this.playList.shift();
    if (notice) {
      this.playNotice(notice);
      return;
    }
    if (!areBroadcastsWanted()) this.broadcastList = [];
    const content = this.broadcastList.shift();
    if (content === undefined) {
      this.base.remove();
      return;
    }
    this.playing = 'broadcast';
    this.base.tweenText(content);
  }

  private stopWaiting(): void {
    for (const wait of this.waits.values()) timers.clear(wait);
    this.waits.clear();
  }

  override onRemove(): void {
    this.stopWaiting();
    this.base.stop();
    this.playing = undefined;
  }
}
