import { Module } from '../../../framework';
import { sock } from '../../../model';
import { FriendInfoGraphWorker, MemberInfoGraphWorker } from './cardWorkers';
import { FriendInfoPanel, MemberInfoPanel } from './panels';
import type { Member } from './sections';

/** Shows another player on one of two cards, as soon as the server has sent the player's data. */
export default class MemberInfoModule extends Module {
  private readonly worker = new MemberInfoGraphWorker(new MemberInfoPanel());
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.worker, new FriendInfoGraphWorker(new FriendInfoPanel())];

  /** `openedFrom` is `fromFriendList` if the friend list opens the card. */
  override start(uid: number, openedFrom = 0): void {
    this.worker.startup(uid, openedFrom);
  }

  override startAgain(_uid: number, openedFrom = 0): void {
    this.worker.remember(openedFrom);
  }
}

/** The short card alone, for a player whose data is already there. */
export class FriendInfoModule extends Module {
  private readonly worker = new FriendInfoGraphWorker(new FriendInfoPanel());
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.worker];

  override start(member: Member, openedFrom = 0): void {
    this.worker.startup(member, openedFrom);
  }
}
