/*
 * Models a chat message whose side, relative to the player, is worked out from its two ids at each
 * read and not stored.
 */
import type { Message } from '../protocol';
import { DataBase } from '../tables';
import { userInfo } from './userInfo';

export enum SendType {
  others,
  own,
  toPlayer,
}

/** A message in any of the chats. */
export class ChatVo {
  senduid = 0;
  touid = 0;
  playername = '';
  toplayername = '';
  photo = 0;
  /** The emote's id. */
  img = 0;
  content = '';
  type = 0;
  subtype = 0;
  userdice: Message<'Userdicechat'>[] = [];

  get sendtype(): SendType {
    // The sender is checked first, so a message with the player at both ends counts as `own`, not
    // `toPlayer`.
    if (this.senduid === userInfo.serveruid) return SendType.own;
    return this.touid === userInfo.serveruid ? SendType.toPlayer : SendType.others;
  }
  get face() {
    return DataBase.getElementById('expression', this.img);
  }
}
