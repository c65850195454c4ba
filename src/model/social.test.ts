/*
 * Feeds server replies to the real models and checks the lists that screens read from them.
 * `arrive` stands for the server: it encodes a reply, decodes it again and stores it through
 * `sock`, so the bindings of replies.ts run too. Tests that need table rows parse them first,
 * because the models look entries up there. The models are shared by the whole file and are not
 * reset between tests; only the clock is.
 */
import { beforeEach, expect, test } from 'vitest';
import { clock } from '../engine';
import { Factory, factories } from '../framework';
import { type CommandName, decode, encodeReply, type Fields, type ReplyName } from '../protocol';
import { AppConfig, DataBase } from '../tables';
import {
  activityList,
  activityPushes,
  comments,
  friendList,
  friendRecommends,
  HIDDEN_ACTIVITY_CHANGE,
  honorList,
  photoList,
  rankLevelRewards,
  recommendList,
  sock,
  treasureBook,
} from '.';

function arrive<C extends CommandName>(command: C, fields?: Fields<ReplyName<C>>) {
  // The round trip through the codec gives the models a real message, in which fields left out by
  // a test read as their defaults.
  const { id, message } = decode(encodeReply(command, fields));
  sock.update2(id, message!);
}

/**
 * Builds a table as XML: `rows('honor', 'id="1"')` gives `<honors><honor id="1"/></honors>`. The
 * plural is a bare s, hence `activitys`.
 */
const rows = (name: string, ...lines: string[]) => `<${name}s>${lines.map((line) => `<${name} ${line}/>`).join('')}</${name}s>`;

const day = 24 * 60 * 60 * 1000;

beforeEach(() => {
  clock.takeOver(10 * day);
  clock.reset();
});

const friend = (serveruid: number, more: object) => ({ serveruid, fuid: serveruid, ...more });

test('friends are sorted by unread messages, then by activity, and offline ones by time away', () => {
  arrive('FRIEND_LIST', {
    buddy: [
      friend(1, { Offlinetime: 2 * day, friendliness: 99 }),
      friend(2, { Offlinetime: 1000 }),
      friend(3, { loginstate: 1, trophy: 5 }),
      friend(4, { loginstate: 1, trophy: 5, friendliness: 1 }),
      friend(5, { loginstate: 2 }),
      friend(6, { chatstate: 1, Offlinetime: 9 * day }),
      friend(7, { loginstate: 1, trophy: 5 }),
    ],
    friendadd: [1, 2, 3],
  });
  // Friend 6 leads through an unread message despite nine days away. Of the equals with 5
  // trophies, 4 wins by friendliness, while 3 and 7 keep their order of arrival. Friend 2, away
  // for a second, precedes 1, whose friendliness of 99 does not help.
  expect(friendList.list.map(({ serveruid }) => serveruid)).toEqual([6, 5, 4, 3, 7, 2, 1]);
  expect([friendList.onlineNum, friendList.getFriendaddValue(3), friendList.getFriendaddValue(4)]).toEqual([3, 3, 0]);
});

test('the opened conversation stays first while messages come in', () => {
  const now = clock.date();
  arrive('FRIEND_LIST', {
    buddy: [
      friend(1, { chattime: now - 3 * day }),
      friend(2, { chattime: now - 60_000 }),
      friend(3, {}),
      friend(4, { chattime: now - day }),
    ],
  });
  // Friend 3 has never written, and is listed only because the conversation is opened. Friend 1,
  // silent for three days, is left out, while one day of silence still counts as recent.
  friendList.initChat(3);
  const order = () => friendList.chatList.map(({ player }) => player.serveruid);
  expect(order()).toEqual([3, 2, 4]);
  arrive('FRIEND_CHAT_PUSH', { uid: 4, chatinfo: { senduid: 4, sendtime: 20, content: 'b' } });
  // Sent before the previous message but received after it; the conversation is ordered by
  // `sendtime`, so it reads a, b.
  arrive('FRIEND_CHAT_PUSH', { uid: 4, chatinfo: { senduid: 4, sendtime: 10, content: 'a' } });
  // A message from somebody who is not a friend adds no conversation.
  arrive('FRIEND_CHAT_PUSH', { uid: 99, chatinfo: {} });
  expect(order()).toEqual([3, 4, 2]);
  expect(friendList.getChat(4)).toMatchObject({ player: { chatstate: 1 }, list: [{ content: 'a' }, { content: 'b' }] });
  // The full conversation replaces the pushed messages and marks the friend as read.
  arrive('FRIEND_CHAT_LIST', { touid: 4, chatlist: [{ content: 'c' }] });
  expect(friendList.getChat(4)).toMatchObject({ player: { chatstate: 0 }, list: [{ content: 'c' }] });
});

test('sending a friend request marks the player in the list that is shown', () => {
  arrive('FRIEND_RECOMMEND_LIST', { addbuddylist: [friend(1, {})] });
  arrive('FRIEND_SEARCH_LIST', { buddy: friend(1, {}) });
  // Player 1 is in both lists as two separate objects, and only the one in the search result is
  // marked. Player 2 is in neither list and is passed over.
  arrive('FRIEND_APPLY', { uid: [1, 2] });
  expect([friendRecommends.searchList[0].applyed, friendRecommends.list[0].applyed]).toEqual([true, false]);
});

test('the hall is told when one of its activities is added, changed or removed', () => {
  DataBase.parse(
    'activity',
    rows(
      'activity',
      'id="1" priority="5" clientdisplay="0"',
      'id="2" priority="3" clientdisplay="0"',
      'id="8" clientdisplay="1"',
      'id="9" clientdisplay="1"',
    ),
  );
  // The change is announced to the factory of this name, so one has to be registered before the
  // first list arrives.
  const scene = new Factory('SceneFactory');
  factories.add(scene);
  const changed: unknown[] = [];
  scene.actions.on(HIDDEN_ACTIVITY_CHANGE, scene, (id) => changed.push(id));
  const list = (...huodonglist: object[]) => arrive('ACTIVITY_MAIN', { huodonglist });
  // Activity 0 has no row in the table and is dropped. Rows with `clientdisplay` 1 stay out of
  // `huodonglist` and are announced instead.
  list({ id: 1, sort: 5, isopen: 1 }, { id: 2, sort: 9 }, { id: 8, time: 5000 }, { id: 9, time: 5000 }, { id: 0 });
  // `splice(0)` empties the array while reading it, so each check sees only the changes since the
  // last one.
  expect(changed.splice(0)).toEqual([8, 9]);
  // The reply's `sort` decides, larger first: 9 before 5, although the table's priorities, 3 and
  // 5, would say the reverse.
  expect(activityList.huodonglist.map(({ id }) => id)).toEqual([2, 1]);
  expect(activityList.openList.map(({ id }) => id)).toEqual([1]);
  clock.advance(2000);
  expect([8, 9].map((id) => activityList.getActiveById(id)?.time)).toEqual([3000, 3000]);
  // Activity 8 loses its remaining time, which is not announced; 9 opens, which is.
  list({ id: 8 }, { id: 9, isopen: 1 });
  expect(changed.splice(0)).toEqual([9]);
  // Activity 8 is missing and so counts as removed, while 9 is unchanged and stays silent.
  list({ id: 9, isopen: 1 });
  expect(changed).toEqual([8]);

  arrive('ACTIVITY_PUSH', { huodonglist: [{ id: 1, isopen: 1 }] });
  arrive('ACTIVITY_PUSH', { huodonglist: [{ id: 2, isopen: 1 }] });
  expect(activityPushes.showActivity?.id).toBe(2);
  // A push without `isopen` closes activity 2, and the one pushed before it shows again.
  arrive('ACTIVITY_PUSH', { huodonglist: [{ id: 2 }] });
  expect(activityPushes.showActivity?.id).toBe(1);
});

test('claimable rewards come first in their lists', () => {
  arrive('USER_RANK_GROW_REWARD', {
    ranklist: [
      { type: 2, rankid: 3 },
      { type: 0, rankid: 5 },
      { type: 1, rankid: 4 },
      { type: 0, rankid: 2 },
    ],
  });
  // Type 1 is claimable and comes first, type 0 is still to earn, type 2 is claimed. The two of
  // type 0 are ordered by `rankid`, 2 before 5.
  expect(rankLevelRewards.ranklist.map(({ rankid }) => rankid)).toEqual([4, 2, 5, 3]);

  DataBase.parse('honor', rows('honor', 'id="1" sort="1"', 'id="2" sort="9"', 'id="3" sort="5"'));
  AppConfig.advertiseState = {};
  // Sent twice unchanged, so the difference comes from `advertiseState` alone: honor 3 needs an
  // advertisement and is hidden until the state has an entry for it. It then leads as claimable,
  // although its sort of 5 is below 9.
  const honorlist = [{ id: 1 }, { id: 2, status: 2 }, { id: 3, status: 1, isadvertising: 1 }];
  arrive('HONOR_LIST', { honorlist });
  expect(honorList.list.map(({ id }) => id)).toEqual([2, 1]);
  AppConfig.advertiseState = { 1: 1 };
  arrive('HONOR_LIST', { honorlist });
  expect(honorList.list.map(({ id }) => id)).toEqual([3, 2, 1]);

  DataBase.parse('photo', rows('photo', 'id="1" sort="3"', 'id="2" sort="2"', 'id="3" sort="1"'));
  arrive('PHOTO_INFO', { photolist: [{ id: 3 }, { id: 1, ishas: 1 }, { id: 2, ishas: 1 }] });
  // Owned photos come first, by ascending sort; photo 3 has the smallest sort but is not owned.
  expect(photoList.photolist.map(({ id }) => id)).toEqual([2, 1, 3]);
});

test('hot comments are not repeated, and the next page starts after the last comment received', () => {
  arrive('COMMENT_MAIN_INFO', { hotcommentlist: [{ commentid: 7 }], commentlist: [{ commentid: 9 }, { commentid: 7 }], type: 1 });
  expect(comments.allComment.map(({ commentid }) => commentid)).toEqual([7, 9]);
  // Comment 7 is dropped from the page as a repeat of the hot one, yet it was the last received.
  // Continuing after 9, the last one shown, would fetch 7 again.
  expect(comments).toMatchObject({ lastCommentId: 7, nextMore: true });
  comments.updateCommentLike(9);
  expect(comments.getComment(9)).toMatchObject({ fabulous: 1, fabuloustype: 1 });
});

test('the codex and the recommended line-ups keep the states that a reply does not name', () => {
  DataBase.parse(
    'knowledge',
    rows(
      'knowledge',
      'id="1" type="0" subtype="0" sort="2"',
      'id="2" type="0" subtype="1" sort="1"',
      'id="3" type="0" subtype="0" sort="1"',
      'id="4" type="1"',
    ),
  );
  arrive('TREASUREBOOK_INFO', { list: [{ id: 4, rewardtype: 1 }] });
  // Entry 77 is not in the table and is ignored. Entry 4 is not named here, and must keep its
  // claimable reward for `getTips` to report type 1.
  arrive('TREASUREBOOK_INFO', { list: [{ id: 77, rewardtype: 1 }] });
  expect(treasureBook.getSubTypes(0)).toEqual([1, 0]);
  expect(treasureBook.getSubTypeList(0, 0).map(({ id }) => id)).toEqual([3, 1]);
  expect(treasureBook.getTips()).toEqual([false, true]);

  DataBase.parse('recommenddice', rows('recommenddice', 'id="1" functiontype="2" dice="1"', 'id="2" functiontype="0"'));
  arrive('LIKE_RECOMMEND_INFO', { praiselist: [{ id: 1, num: 5, type: 1 }, { id: 9 }] });
  // Names only line-up 2, so line-up 1 must keep the 5 likes from the reply before.
  arrive('LIKE_RECOMMEND_INFO', { praiselist: [{ id: 2, num: 1 }] });
  expect(recommendList.getListByType(1)).toMatchObject([{ id: 1, num: 5, type: 1, isHave: false }]);
});
