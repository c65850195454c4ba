import { type Message, Presence } from '../protocol';
import { DataBase } from '../tables';
import { copyFields } from './store';
import { userInfo } from './userInfo';

/** Another player in a list of friends, applicants, recommendations or blocked players. */
export class PlayerVo {
  serveruid = 0;
  /** The id shown to players. */
  fuid = 0;
  avatar = 0;
  rank = 0;
  trophy = 0;
  level = 0;
  playername = '';
  state = 0;
  /** The `HeartState` of the heart that this friend gave today. */
  getstate = 0;
  /** 1 once the player gave this friend a heart today. */
  givingstate = 0;
  /** A `Presence`. */
  loginstate = 0;
  /** Milliseconds since the player went offline. */
  Offlinetime = 0;
  sid = 0;
  /** 1 while messages of this friend are unread. */
  chatstate = 0;
  friendliness = 0;
  friendlv = 0;
  /** When the last message was written, milliseconds since 1970. */
  chattime = 0;
  /** Which status line the friend chose. */
  onlinemsg = 0;
  /** Whether the player has sent this one a friend request. */
  applyed = false;

  get rankVo() {
    return DataBase.getElementById('rank', this.rank);
  }
  get photo() {
    return DataBase.getElementById('photo', this.avatar);
  }
  get hasUnread(): boolean {
    return this.chatstate === 1;
  }

  get online(): boolean {
    return this.loginstate > Presence.offline;
  }
  get isself(): boolean {
    return this.serveruid === userInfo.serveruid;
  }
}

export const toPlayers = (entries: Message<'Buddylist'>[]): PlayerVo[] =>
  entries.map((entry) => copyFields(new PlayerVo(), entry));

export const byUid = (players: PlayerVo[]): Map<number, PlayerVo> => new Map(players.map((one) => [one.serveruid, one]));
