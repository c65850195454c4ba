/*
 * Plays a swap between two logged-in members through the socket commands and compares their dice
 * counts before and after. It covers refused takings, a completed swap, a refused offer and an
 * offer that runs out, in that order, and each stage builds on the counts left by the one before.
 */
import { expect, it } from 'vitest';
import { DataBase } from '../../../src/tables';
import { fetchJson, logInAs, testWorld } from '../../testing';
import { collectionOf } from '../dice/collection';
import { amountOf } from '../player/items';
import { exchangeCoin } from './swaps';

it('swaps copies of dice between members of a union, and loses none when an offer ends', async () => {
  const { world, clock } = testWorld({ dev: true });
  const [wanted, offered, other] = DataBase.getTableByName('dice').filter(({ quality }) => quality === 1);
  const people = [await logInAs(world, 'ann'), await logInAs(world, 'ben')];
  const [{ socket: ann }, { socket: ben }] = people;
  // One copy more than the 250 that a swap of quality 1 moves.
  const items = [wanted, offered, other].map(({ articleid }) => `${articleid}:251`).join(',');
  // 1000045 is `exchangeCoin(1)`. Ann needs both coins: one for the swap and one for the offer
  // that runs out.
  for (const name of ['ann', 'ben']) await fetchJson(world, `/dev/give?account=${name}&items=${items},1000045:2,1000004:5000`);
  for (const { socket } of people) socket.send('UNION_APPLY', { lid: 100_001 });
  const counts = () =>
    people.map(({ uid }) => {
      const { dice } = collectionOf(world.game.player(uid)!);
      return [wanted, offered, other].map(({ id }) => dice.find(({ diceid }) => diceid === id)!.hasnum);
    });
  const before = counts();
  const post = () => {
    ann.send('UNION_CHANGE_SEND', { id: wanted.id, str: `${offered.id},${other.id}` });
    return ann.last('UNION_CHANGE_SEND')!.exinfo!.id;
  };

  const lid = post();
  // Ann may not take her own offer, and Ben names a die that is not among the offered ones.
  ann.send('UNION_CHANGE_DICE', { id: offered.id, lid });
  ben.send('UNION_CHANGE_DICE', { id: wanted.id, lid });
  expect([ann, ben].map((socket) => socket.last('UNION_CHANGE_DICE')!.status)).toEqual([1, 1]);
  ben.send('UNION_CHANGE_DICE', { id: offered.id, lid });
  // The first taking removed the offer, so the same request now fails.
  ben.send('UNION_CHANGE_DICE', { id: offered.id, lid });
  expect(ben.all('UNION_CHANGE_DICE').map(({ status }) => status)).toEqual([1, 0, 1]);
  // The third die is unchanged for Ann because its 250 held copies came back when Ben chose the
  // other one.
  const after = [
    [before[0][0] + 250, before[0][1] - 250, before[0][2]],
    [before[1][0] - 250, before[1][1] + 250, before[1][2]],
  ];
  expect(counts()).toEqual(after);

  // Not enough copies of the second kind are left, and a refused offer takes nothing.
  ann.send('UNION_CHANGE_SEND', { id: wanted.id, str: `${other.id},${offered.id}` });
  expect(ann.last('UNION_CHANGE_SEND')).toMatchObject({ status: 1 });
  expect(counts()).toEqual(after);
  ann.send('UNION_CHANGE_SEND', { id: wanted.id, str: String(other.id) });
  expect(counts()[0][2]).toBe(before[0][2] - 250);
  clock.now += 2 * 86_400_000;
  ben.send('UNION_HELP_LIST');
  expect(ben.last('UNION_HELP_LIST')!.exchangeinfo.filter(({ uid }) => uid === people[0].uid)).toEqual([]);
  // The 250 copies that the offer held are back with Ann.
  expect(counts()).toEqual(after);
  // One coin paid for the swap; the one for the offer that ended is back.
  expect(amountOf(world.game.player(people[0].uid)!, exchangeCoin(1))).toBe(1);
});
