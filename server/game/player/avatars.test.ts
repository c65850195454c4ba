/*
 * Plays a logged-in user through the avatar commands: nothing is marked and 1009 is refused until
 * a month card and rank 6 bring both avatars.
 */
import { expect, it } from 'vitest';
import { logInAs, testWorld } from '../../testing';

it('keeps an earned avatar, and marks it as new until it has been seen', async () => {
  const { world } = testWorld();
  const { socket, uid } = await logInAs(world, 'ann');
  const { record } = world.game.player(uid)!;
  const marked = () => {
    socket.send('PHOTO_INFO');
    return socket.last('PHOTO_INFO')!.photolist.flatMap(({ id, isred }) => (isred ? id : []));
  };
  const refusal = () => {
    socket.send('USE_PHOTO', { id: 1009 });
    return socket.last('USE_PHOTO')!.info;
  };
  expect([marked(), refusal()]).toEqual([[], '尚未拥有该头像']);
  Object.assign(record, { monthcard: 1, rank: 6 });
  // The first reply empties the unseen list, so the second marks nothing.
  expect([marked(), marked()]).toEqual([[1006, 1009], []]);
  // Ownership was recorded above, so it outlasts the card.
  record.monthcard = 0;
  expect(refusal()).toBe('');
});
