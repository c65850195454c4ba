/*
 * Plays one session in the comment window against a test client: the first page, scrolling for
 * more, a like and a new comment. The steps build on each other, since the list, the scroll guards
 * and the like state carry over.
 */
import { expect, test } from 'vitest';
import { TestClient } from '../../../../test/node/client';
import { findAll, tap, texts } from '../../../dev';
import type { Input, List } from '../../../engine';
import { userInfo } from '../../../model';

test('comments on a die load page by page, and can be liked and posted once', async () => {
  const client = new TestClient();
  await client.enterHall();
  client.player.record.level = userInfo.level = 10;
  const die = 1201;
  client.start('CommentFactory', die);
  await client.until('暂无记录');
  await client.pass(500);
  const said = (from: number) => [...Array(12).keys()].map((i) => ({ commentid: from + i, content: `${from + i}\nwords` }));
  client.tell('COMMENT_MAIN_INFO', {
    hotcommentlist: [{ commentid: 3, content: 'hot' }],
    commentlist: said(1),
    type: 1,
    commenttype: 1,
  });
  const board = findAll('List', findAll('CommentPanel')[0])[0] as List<{ commentid: number }>;
  // Comment 3 is both hot and in the normal list; it must come first and appear once.
  expect(board.items.map(({ commentid }) => commentid)).toEqual([3, 1, 2, 4, 5, 6, 7, 8, 9, 10, 11, 12]);
  // The line break in the content is shown as five spaces.
  expect(texts(board)).toContain('1     words');

  const more = 'COMMENT_MORE';
  const scrollTo = (part: number) =>
    client.sentBy(() => {
      board.offset = board.end * part;
    });
  // Half of 12 rows is row 6, and 6 + 4 is short of 12, so nothing is requested; at the end, row
  // 12 passes the test.
  expect(await scrollTo(0.5)).toEqual([]);
  expect(await scrollTo(1)).toEqual([more]);
  // The cursor is the id of the last comment, 12.
  expect(client.lastSent(more)).toMatchObject({ id: die, type: 12 });
  // Row 12 has been reached before, so returning to it requests nothing.
  expect([await scrollTo(0), await scrollTo(1)]).toEqual([[], []]);

  await client.pass(300);
  client.tell('COMMENT_MAIN_INFO', { commentlist: [{ commentid: 7, fabulous: 4 }], commenttype: 1 });
  const like = () => client.sentBy(() => tap(findAll('Button', board)[0]));
  expect(await like()).toEqual(['COMMENT_ZAN']);
  client.tell('COMMENT_ZAN', {});
  // The 4 likes become 5 although the reply is empty, as the client counts its own like.
  expect(texts(board)).toContain('5');
  // A second tap on a liked comment must not reach the server.
  expect(await like()).toEqual([]);

  await client.tap('添加评论');
  await client.until('AddCommentPanel');
  expect(await client.sentBy(() => client.tap('发布评论'))).toEqual([]);
  (findAll('Input', findAll('AddCommentPanel')[0])[0] as Input).type('x'.repeat(101));
  await client.tap('发布评论');
  // Of the 101 characters typed, the field keeps 100.
  expect(client.lastSent('COMMENT_ADD')).toMatchObject({ id: die, str: 'x'.repeat(100) });
  await client.until('已评论');
  await client.pass(500);
  expect(client.sees('AddCommentPanel')).toBe(false);
});
