import { MusicPlayer, SoundSwitch } from '../../common';
import { clock, timers } from '../../engine';
import { GraphWorker } from '../../framework';
import { latest, onReply, runState } from '../../model';
import type { Reply } from '../../protocol';
import { AppConfig } from '../../tables';
import type { AnnounceFrame } from './announceFrame';

type Notice = Reply<'SYSTEM_NOTICE'>['noticeinfo'][number];

/** Milliseconds added when a notice is not due yet, so that it certainly is at the next try. */
const extraWait = 1000;

/** Broadcasts are dropped, not kept for later, during a battle and while the player has them switched off. */
const areBroadcastsWanted = () => !MusicPlayer.getSoundStatus(SoundSwitch.broadcast) && !runState.fight_state;
const allNotices = () => latest('SYSTEM_NOTICE')?.noticeinfo ?? [];

/** Chooses what scrolls next: the notices in turn, then the broadcasts about other players. */
export class AnnounceGraphWorker extends GraphWorker<AnnounceFrame> {
  private playList: Notice[] = [];
  private broadcastList: string[] = [];
  /** The notice that is scrolling, 'broadcast' during a broadcast, or nothing. */
  private playing: Notice | 'broadcast' | undefined;
  private playTime = 0;
  /** When each notice may scroll again, by its id. Kept when a new list arrives. */
  private readonly nextTime = new Map<number, number>();
  /** Timer owners of the notices that are not due yet, by notice id. */
  private readonly timerOwners = new Map<number, object>();

  constructor(frame: AnnounceFrame) {
    super('AnnounceGraphWorker', frame);
    onReply(this, 'SYSTEM_NOTICE', () => this.startup());
    onReply(this, 'SYSTEM_BROADCAST', ({ content }) => this.playBroadcast(content));
    frame.on('.complete', () => this.onComplete());
  }

  /** Replaces the play list with the server's. */
  startup(): void {
    this.playList = [...allNotices()];
    this.stopWaiting();
    const { playing } = this;
    if (playing && playing !== 'broadcast' && !this.playList.some(({ nid }) => nid === playing.nid)) {
      this.base.stop();
      this.playing = undefined;
    }
    this.checkNext();
  }

  private playNotice(notice: Notice, again = false): void {
    const wait = this.timeUntil(notice);
    if (wait > 0) {
      if (Number.isFinite(wait)) this.queueAfter(wait + extraWait, notice);
      this.checkNext();
      return;
    }
    this.playing = notice;
    if (!again) this.playTime = notice.times;
    this.base.tweenText(notice.content);
  }

  /** Milliseconds until the notice may scroll: 0 for now, infinite for never. */
  private timeUntil({ nid, channel, starttime, endtime }: Notice): number {
    const now = clock.date();
    if ((channel !== 'all' && channel !== AppConfig.CHANNEL) || now > endtime) return Number.POSITIVE_INFINITY;
    return Math.max(0, starttime - now, (this.nextTime.get(nid) ?? 0) - now);
  }

  private queueAfter(delay: number, notice: Notice): void {
    const owner = this.timerOwners.get(notice.nid) ?? {};
    this.timerOwners.set(notice.nid, owner);
    timers.clear(owner);
    timers.once(delay, owner, () => {
      this.timerOwners.delete(notice.nid);
      if (!this.playList.some(({ nid }) => nid === notice.nid)) this.playList.push(notice);
      this.checkNext();
    });
  }

  private playBroadcast(content: string): void {
    if (!areBroadcastsWanted()) return;
    this.broadcastList.push(content);
    this.checkNext();
  }

  private onComplete(): void {
    const { playing } = this;
    this.playing = undefined;
    this.playTime--;
    // The server may have edited the notice while it scrolled.
    const notice = playing === 'broadcast' ? undefined : allNotices().find(({ nid }) => nid === playing?.nid);
    if (notice) {
      if (this.playTime > 0) {
        this.playNotice(notice, true);
        return;
      }
      this.nextTime.set(notice.nid, clock.date() + notice.cdtime);
      this.queueAfter(notice.cdtime, notice);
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
    for (const owner of this.timerOwners.values()) timers.clear(owner);
    this.timerOwners.clear();
  }

  override onRemove(): void {
    this.stopWaiting();
    this.base.stop();
    this.playing = undefined;
  }
}
