import type { Reply } from '../protocol';
import { byUid, type PlayerVo, toPlayers } from './players';
import { ClientObject } from './store';

/** Players whom the player could befriend: recommended or searched for. */
export class FriendRecommendList extends ClientObject {
  list: PlayerVo[] = [];
  searchList: PlayerVo[] = [];
  /** Milliseconds until new recommendations may be asked for. */
  cdtime = 0;
  /** Whether the search result is shown in place of the recommendations. */
  showsSearch = false;

  setInfo({ addbuddylist, cdtime }: Reply<'FRIEND_RECOMMEND_LIST'>): void {
    this.list = toPlayers(addbuddylist);
    this.cdtime = cdtime;
    this.showsSearch = false;
  }

  setSearch({ buddy }: Reply<'FRIEND_SEARCH_LIST'>): void {
    this.searchList = toPlayers(buddy ? [buddy] : []);
    this.showsSearch = true;
  }

  apply({ uid }: Reply<'FRIEND_APPLY'>): void {
    const shown = byUid(this.showsSearch ? this.searchList : this.list);
    for (const id of uid) Object.assign(shown.get(id) ?? {}, { applyed: true });
  }
}

export const friendRecommends = new FriendRecommendList();

/** Players who want to become the player's friend. */
export class FriendApplyList extends ClientObject {
  list: PlayerVo[] = [];
  /** 1 while applications are blocked. */
  shieldingstate = 0;
  applymax = 0;

  setInfo({ addbuddylist, shieldingstate, applymax }: Reply<'FRIEND_APPLY_LIST'>): void {
    this.list = toPlayers(addbuddylist);
    Object.assign(this, { shieldingstate, applymax });
  }
}

export const friendApplies = new FriendApplyList();

export class BlackList extends ClientObject {
  list: PlayerVo[] = [];
  maxnum = 0;

  setInfo({ blackLis, friendnum }: Reply<'FRIEND_BLACK_LIST'>): void {
    this.list = toPlayers(blackLis);
    this.maxnum = friendnum;
  }
}

export const blackList = new BlackList();
