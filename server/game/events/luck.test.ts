/*
 * Plays the lucky packs and the word event through a test world's socket and web requests, moving
 * its clock to reach the next day or week.
 */
import { expect, it } from 'vitest';
import { player, testWorld, web } from '../../testing';
import { day } from '../counters';

/**
 * Each pair is the amount and the pack id, which an order must match together.
 */
const [first, last] = [
  [6, 121],
  [68, 124],
];

it('sells each lucky pack once a day, and the last one only to who has the first', async () => {
  const { world, clock } = testWorld({ dev: true });
  const { socket, token } = await player(world, 'ann');
  const states = () => {
    socket.send('LUCKSIGN_INFO');
    const { shop, shop2 } = socket.last('LUCKSIGN_INFO')!.luckshop!;
    return [...shop, ...shop2].map(({ type }) => type);
  };
  const buy = async ([amount, id]: number[]) => {
    await web(world, `/order?token=${token}&rechargetype=9&amount=${amount}&libaoid=${id}`);
    return states();
  };
  // The order for the last pack comes too early and changes nothing: it still shows 2, locked.
  expect(await buy(last)).toEqual([0, 0, 0, 2]);
  expect(await buy(first)).toEqual([1, 0, 0, 0]);
  expect(await buy(last)).toEqual([1, 0, 0, 1]);
  clock.now += day;
  // Yesterday's purchases no longer count, so the last pack is locked again too.
  expect(states()).toEqual([0, 0, 0, 2]);
});

it('turns the words that an event leaves behind into gold', async () => {
  const { world, clock } = testWorld({ dev: true });
  const { socket } = await player(world, 'ann');
  const words = () => {
    socket.send('COLLECT_WORDS_INFO');
    return socket.last('COLLECT_WORDS_INFO')!.word.reduce((sum, { num }) => sum + num, 0);
  };
  words();
  await web(world, '/dev/give?account=ann&items=1000041:3');
  expect(words()).toBe(3);
  // A full week always lands in the next week number, wherever the clock started.
  clock.now += 7 * day;
  expect(words()).toBe(0);
  socket.send('MAIL_HOME');
  expect(socket.last('MAIL_HOME')!.maillist.some(({ title }) => title === '集字换宝')).toBe(true);
});
