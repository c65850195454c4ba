/*
 * Handles the union chat: reading it, speaking, whispering and inviting to rooms. What a player
 * sends is turned into a `Content`, and `say` adds the sender's details and hands the line to
 * `speak`. Residents answer through the same `say`. Invitations are ordinary lines with a
 * `roomid`, and they go stale when the room is gone or has another owner.
 */
import { roomInvitation, UnionChatType } from '../../../src/protocol';
import { styleOf } from '../dice/looks';
import { type Commands, type Context, type Realm, refuse } from '../feature';
import { answerLater, emote, type Saying, sharedDice, sharedLineup, words } from '../friends/talk';
import type { Player } from '../player/player';
import { type Line, mayRead, membersOnline, ownUnion, residentsOf, speak, type Union } from './registry';

type Content = Saying & Pick<Line, 'subtype' | 'roomid' | 'roomtype'>;

/** Speaks to everybody, or whispers to a listener. */
function say(realm: Realm, union: Union, { uid, record }: Player, type: number, content: Content, listener?: Player) {
  const { playername, photo, unionposition } = record;
  // Without a listener this is undefined, and spreading it below adds no address to the line.
  const address = listener && { touid: listener.uid, toplayername: listener.record.playername };
  speak(realm, union, { ...content, type, senduid: uid, playername, photo, unionposition, ...address });
}

function invitation({ player, realm }: Context, roomid: number): Content {
  const room = realm.rooms.find(roomid);
  // Also refuses if there is no such room, because the owner is then undefined and differs from
  // the uid.
  if (room?.owner !== player.uid) refuse('房间不存在');
  return {
    content: '',
    img: 0,
    subtype: roomInvitation,
    roomid,
    roomtype: room.fighttype,
    userdice: sharedDice(player, room.group),
  };
}

/** An invitation to a room that nobody can join any more. */
const isStale = (realm: Realm, { roomid, senduid }: Line) => !!roomid && realm.rooms.find(roomid)?.owner !== senduid;

/** Lets a resident answer what the player has said. */
function letResidentAnswer({ player, realm }: Context, union: Union, listener?: Player) {
  const residents = residentsOf(realm, union);
  // A whisper can be answered only by the one it was meant for. Otherwise a random resident
  // speaks. With no residents the index is 0 and the speaker is undefined, which the next check
  // catches.
  const speaker = listener ?? residents[Math.floor(realm.random() * residents.length)];
  if (!residents.includes(speaker)) return;
  answerLater(realm, (answer) =>
    say(realm, union, speaker, listener ? UnionChatType.private : UnionChatType.text, answer, listener && player),
  );
}

export const unionTalkCommands: Commands = {
  UNION_CHAT_LIST({ player, realm }) {
    const union = ownUnion(realm, player);
    // Stale invitations are hidden here but stay in `union.chat`.
    const lines = union.chat.filter((line) => !isStale(realm, line));
    return { chatinfo: lines.filter(mayRead(player)), useexpressions: styleOf(player).emotes };
  },
  UNION_CHAT_SEND(context, { type, touid, img, content, roomid }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    // Faces and line-ups go to the whole union. They return early, so no resident answers them.
    if (type === UnionChatType.face) return void say(realm, union, player, type, emote(player, img));
    if (type === UnionChatType.lineUp) return void say(realm, union, player, type, sharedLineup(player, img));
    if (type !== UnionChatType.text && type !== UnionChatType.private) refuse('权限不足');
    const listener = type === UnionChatType.private ? realm.player(touid) : undefined;
    // An unknown `touid` is refused here too, as its missing record has no union.
    if (type === UnionChatType.private && listener?.record.unionid !== union.unionid) refuse('对方不是公会成员');
    // With a `roomid` the typed content is ignored and the line becomes an invitation, which
    // residents leave unanswered.
    say(realm, union, player, type, roomid ? invitation(context, roomid) : words(content), listener);
    if (!roomid) letResidentAnswer(context, union, listener);
  },
  /** Only invitations can be deleted: by the two players concerned, or by anybody once the room is gone. */
  UNION_CHAT_DELETE({ player, realm }, { lid }) {
    const union = ownUnion(realm, player);
    // A line without a room is treated as not found, which protects ordinary talk from deletion.
    const line = union.chat.find(({ id, roomid }) => id === lid && roomid) ?? refuse('邀请已失效');
    if (line.senduid !== player.uid && line.touid !== player.uid && !isStale(realm, line)) refuse('权限不足');
    union.chat = union.chat.filter((other) => other !== line);
    for (const member of membersOnline(realm, union)) member.push('UNION_CHAT_DELETE_PUSH', { id: lid });
  },
  UNION_CHAT_DELETE_ROOM({ player, realm }, { lid }) {
    const { chat } = ownUnion(realm, player);
    // Only the player to whom the invitation was addressed gets past this. The line stays in the
    // chat; the sender is merely told, if there still is such a player.
    const line = chat.find(({ id, touid, roomid }) => id === lid && touid === player.uid && roomid) ?? refuse('邀请已失效');
    realm.player(line.senduid!)?.push('UNION_CHAT_DELETE_ROOM', { id: lid, roomid: line.roomid });
    return { id: lid };
  },
};
