import { bindReplies, copyFields, countDown, messageModel, type Timed, userInfo } from '../../model';
import { FullFirePhase, ModeState, type Reply, RoyalePhase } from '../../protocol';
import { ActiveType, activeModes, activeOrder } from './modes';

/** Which modes are open to the player, and until when. */
export class ActivityInfo extends messageModel('Activitymain') implements Timed {
  openList: ActiveType[] = [];
  unopenList: ActiveType[] = [];

  setInfo(reply: Reply<'ACTIVE_INFO'>): void {
    copyFields(this, reply, true);
    const withState = (state: number) => activeOrder.filter((type) => this.getOpen(type) === state).sort(this.sortType);
    this.openList = withState(ModeState.open);
    this.unopenList = withState(ModeState.coming);
  }

  getUnlockLv(type: ActiveType): number {
    return this.read(activeModes[type].levelField);
  }

  getUnlock(type: ActiveType): boolean {
    return userInfo.level >= this.getUnlockLv(type);
  }

  /** A `ModeState`. Full fire counts as open while it pays out. */
  getOpen(type: ActiveType): number {
    const open = this.read(activeModes[type].openField);
    return type === ActiveType.fullFire && open === FullFirePhase.payingOut ? ModeState.open : open;
  }

  /** Whole seconds until the mode opens or closes. */
  getTime(type: ActiveType): number {
    const { timeField } = activeModes[type];
    return timeField ? Math.max(0, Math.floor(this.read(timeField) / 1000)) : 0;
  }

  /** Whether the time of a mode has run out, so that the info is out of date. The boss has phases without a time. */
  get isOutdated(): boolean {
    return activeOrder.some((type) => {
      const { timeField, openField } = activeModes[type];
      if (!timeField || type === ActiveType.worldBoss) return false;
      if (type === ActiveType.royale && this.newfightstate === RoyalePhase.running) return false;
      return (
        this.read(timeField) <= 0 &&
        this.read(openField) <= (type === ActiveType.fullFire ? FullFirePhase.payingOut : ModeState.open)
      );
    });
  }

  refreshTime(seconds: number): boolean {
    const times = activeOrder.flatMap((type) => activeModes[type].timeField ?? []);
    return countDown(this as unknown as Record<string, number>, [...times, 'bloodyovertime'], seconds);
  }

  private read(field: string): number {
    return (this as unknown as Record<string, number>)[field];
  }

  /** Unlocked modes first; the others by the level that unlocks them. */
  private readonly sortType = (a: ActiveType, b: ActiveType): number => {
    const unlocked = [a, b].map((type) => this.getUnlock(type));
    if (unlocked[0] !== unlocked[1]) return unlocked[0] ? -1 : 1;
    return unlocked[0] ? 0 : this.getUnlockLv(a) - this.getUnlockLv(b);
  };
}

export const activityInfo = bindReplies(new ActivityInfo(), { ACTIVE_INFO: (info, reply) => info.setInfo(reply) });
