/*
 * Checks that the events charge, pay and expire as they should: limits per day or week, prices in
 * tickets and diamonds, and prizes that arrive by mail. Most tests start from `visitor`, which
 * logs in one account with some items, and then act through its socket. Chance is taken out by
 * replacing `realm.random`, and time is moved through `clock.now`. Where a test needs the balance
 * or an item count, it reads the player object directly instead of an answer.
 */
import { expect, it, vi } from 'vitest';
import { Currency, PickState } from '../../../src/protocol';
import { fetchJson, logInAs, makeVeteran, testWorld } from '../../testing';
import { day, untilNext, week } from '../clock';
import { count } from '../player/counters';
import { amountOf } from '../player/items';
import { giveKoiTicket } from './koi';

/**
 * Each pair is the amount paid and the id of the pack, in the order in which `buy` takes them
 * apart.
 */
const [first, last] = [
  [6, 121],
  [68, 124],
];

it('sells each lucky pack once a day, and the last one only after the first', async () => {
  const { world, clock } = testWorld({ dev: true });
  const { socket, token } = await logInAs(world, 'ann');
  const states = () => {
    socket.send('LUCKSIGN_INFO');
    const { shop, shop2 } = socket.last('LUCKSIGN_INFO')!.luckshop!;
    return [...shop, ...shop2].map(({ type }) => type);
  };
  const buy = async ([amount, id]: number[]) => {
    await fetchJson(world, `/order?token=${token}&rechargetype=9&amount=${amount}&libaoid=${id}`);
    return states();
  };
  // State 0 is for sale, 1 is bought and 2 is locked. Paying for the last pack first changes
  // nothing; buying the first one unlocks it, and the next day both limits start over.
  expect(await buy(last)).toEqual([0, 0, 0, 2]);
  expect(await buy(first)).toEqual([1, 0, 0, 0]);
  expect(await buy(last)).toEqual([1, 0, 0, 1]);
  clock.now += day;
  expect(states()).toEqual([0, 0, 0, 2]);
});

it('turns the words and coins that an event leaves behind into gold', async () => {
  const { world, clock } = testWorld({ dev: true });
  const { socket, uid } = await logInAs(world, 'ann');
  const words = () => {
    socket.send('COLLECT_WORDS_INFO');
    return socket.last('COLLECT_WORDS_INFO')!.word.reduce((sum, { num }) => sum + num, 0);
  };
  words();
  await fetchJson(world, '/dev/give?account=ann&items=1000041:3,1000021:4,1000022:10');
  expect(words()).toBe(3);
  // This copies the number, so it stays the old balance while the record changes.
  const { gold } = world.game.player(uid)!.record;
  clock.now += 7 * day;
  // The order inside the array matters: `words()` asks for the event in its new week before the
  // gold is read. The words are then gone and the gold is up by 7000.
  expect([words(), world.game.player(uid)!.record.gold - gold]).toEqual([0, 7000]);
  socket.send('MAIL_HOME');
  expect(socket.last('MAIL_HOME')!.maillist.some(({ title }) => title === '集字换宝')).toBe(true);
});

/**
 * Logs in `ann` in a world of her own and gives her the items, written as `id:number` and
 * separated by commas. The returned `ann` is the player object of the realm, so tests can read and
 * set her record.
 */
async function visitor(items = '1000002:5000') {
  const { world, clock } = testWorld({ dev: true });
  const { socket, uid } = await logInAs(world, 'ann');
  await fetchJson(world, `/dev/give?account=ann&items=${items}`);
  const { realm } = world.game;
  return { socket, clock, world, realm, ann: realm.player(uid)! };
}

it.each([
  ['MID_TURN_START', 1000011, 100],
  ['WISH_POOL_REWARD', 1000012, 100],
  ['SEEKING_TREASURES_LOTTERY', 1000009, 30],
] as const)('%s is free once a day, then takes tickets, then diamonds for the missing ones', async (command, ticket, price) => {
  const { socket, realm, ann } = await visitor(`${ticket}:4`);
  // The last prize of the well and the first of the others are gold, so that no diamonds come back.
  vi.spyOn(realm, 'random').mockReturnValue(command === 'WISH_POOL_REWARD' ? 0.99 : 0);
  const after = (type: number) => {
    socket.send(command, { type });
    return [amountOf(ann, ticket), ann.record.diamond];
  };
  // Type 1 makes ten draws. With 3 tickets left, 7 draws have to be paid in diamonds, and the
  // balance is set one short of that: 699 at a price of 100, or 209 at 30.
  ann.record.diamond = 7 * price - 1;
  expect(after(0)).toEqual([4, 7 * price - 1]);
  expect(after(0)).toEqual([3, 7 * price - 1]);
  // One diamond short, the whole command is refused: neither the 3 tickets nor any diamonds may be
  // taken.
  expect(after(1)).toEqual([3, 7 * price - 1]);
  ann.record.diamond++;
  // With the missing diamond added, the 3 tickets and the 7 * price diamonds are both used up
  // exactly.
  expect(after(1)).toEqual([0, 0]);
});

it('counts the whole price of a draw as spent, also when it brings diamonds', async () => {
  const { socket, realm, ann } = await visitor('1000002:1000');
  const before = ann.record.diamond;
  vi.spyOn(realm, 'random').mockReturnValue(0.3);
  socket.send('MID_TURN_START', { type: 1 });
  // More than `before - 1000` is left, which proves that the draw paid diamonds back. Without
  // that, the check below would not tell the full price from the net one.
  expect(ann.record.diamond).toBeGreaterThan(before - 1000);
  socket.send('HALLOWEEN_INFO');
  expect(socket.last('HALLOWEEN_INFO')!.todayrecharge).toBe(1000);
});

it('gives each prize of the birthday wheel once before it is filled again', async () => {
  const { socket } = await visitor('1000035:13');
  for (let spin = 0; spin < 13; spin++) socket.send('YEAR_TURNT_EXTRACT');
  const cells = socket.all('YEAR_TURNT_EXTRACT').map(({ oldid }) => oldid);
  // The wheel has twelve cells, so the first twelve spins must each hit another one.
  expect(new Set(cells.slice(0, 12)).size).toBe(12);
  socket.send('YEAR_TURNT_INFO');
  // The thirteenth spin found the wheel filled again, so just its own cell is marked as taken.
  expect(socket.last('YEAR_TURNT_INFO')!.rewards.filter(({ state }) => state === 2)).toHaveLength(1);
});

it('clears the badges of the birthday wheel when its week is over, and not before', async () => {
  const { socket, clock, realm } = await visitor('1000035:3');
  const badgesAfter = (time: number) => {
    clock.now += time;
    socket.send('YEAR_TURNT_INFO');
    return socket.last('YEAR_TURNT_INFO')!.ticket;
  };
  // The first step ends one millisecond before the new week and the second lands on its first
  // millisecond, so both sides of the border are tested.
  expect([badgesAfter(untilNext(week, realm.now()) - 1), badgesAfter(1)]).toEqual([3, 0]);
});

it('charges more diamonds for each dig in the underground palace, until the next floor', async () => {
  const { socket, realm } = await visitor();
  // The chest lies under the last card.
  vi.spyOn(realm, 'random').mockReturnValue(0.6);
  socket.send('UNDERGROUND_SELECT_DICE', { id: 0 });
  // Each price is read after a dig, so it is that of the next one: 160 after the first, then 40
  // more each time up to 440. The ninth dig finds the chest, and on the next floor the price is
  // back at 160.
  const prices = Array.from({ length: 9 }, (_, id) => {
    socket.send('UNDERGROUND_DRAW_GRID', { id });
    socket.send('UNDERGROUND_DRAW_INFO');
    return socket.last('UNDERGROUND_DRAW_INFO')!.neednum;
  });
  expect(prices).toEqual([160, 200, 240, 280, 320, 360, 400, 440, 160]);
});

it('lets a player choose the six wishes of the wishing well only once', async () => {
  const { socket } = await visitor();
  socket.send('WISH_POOL_INFO');
  const ids = socket.last('WISH_POOL_INFO')!.lucklyreward.map(({ id }) => id);
  // The second round sends six other ids, so a choice that could be replaced would show up in the
  // check below.
  for (const first of [0, 6]) socket.send('WISH_POOL_CHOICE_REWARD', { intlist: ids.slice(first, first + 6) });
  socket.send('WISH_POOL_INFO');
  expect(socket.last('WISH_POOL_INFO')!.choicelucklyreward.map(({ id }) => id)).toEqual(ids.slice(0, 6));
});

it('keeps the luck of the wishing well, which wishes have paid for, when a new week begins', async () => {
  const { socket, clock } = await visitor();
  const luck = () => {
    socket.send('WISH_POOL_INFO');
    return socket.last('WISH_POOL_INFO')!.luckyvalue;
  };
  socket.send('WISH_POOL_REWARD', { type: 1 });
  clock.now += 7 * day;
  expect(luck()).toBe(110);
});

it('draws the lucky-carp tickets even if nobody has opened the event for days', async () => {
  const { socket, clock, realm, ann } = await visitor();
  for (let ticket = 0; ticket < 200; ticket++) giveKoiTicket({ player: ann, realm }, 6);
  // Five days later the round of the tickets is still among the six that are kept. Asking for the
  // event is what draws it here, and the letter must be there right after.
  clock.now += 5 * day;
  socket.send('LUCKY_CHARM_INFO');
  socket.send('MAIL_HOME');
  expect(socket.last('MAIL_HOME')!.maillist.some(({ title }) => title === '幸运锦鲤')).toBe(true);
});

it.each([
  ['LEGEND_DICE_GET', 0],
  ['NOVICE_COMBINATION_GET', 0],
  ['ACTIVITY_GROWUP_GET_FREE_REWARD', 0],
  ['NEW_OPENCHEST_GETREWARD', 0],
  ['NEW_CONTINUOUS_RECHARGE_LOADING', 0],
] as const)('pays %s to a newcomer, but not after the newcomer events are over', async (command, id) => {
  // Each case gets a new world, so the claim on day 0 cannot affect the one on day 30.
  const answerOnDay = async (days: number) => {
    const { socket, clock, ann, world } = await visitor();
    clock.now += days * day;
    makeVeteran(world, ann);
    // The deeds are counted after the clock has moved, so they fall on the day of the claim, and
    // 9999 is meant to reach any goal. A refusal on day 30 then comes from the date and not from
    // missing progress.
    for (const deed of ['upgrades', 'chestPoints', 'money'] as const) count(ann, clock.now, deed, 9999);
    // The cast picks one name out of the union, so that the compiler can settle on a single type
    // for the fields.
    socket.send(command as 'LEGEND_DICE_GET', { id });
    return socket.last(command)!.info;
  };
  expect([await answerOnDay(0), await answerOnDay(30)]).toEqual(['', '活动已结束']);
});

it('counts time online, not time away, towards wishes and daily gifts', async () => {
  const minute = 60_000;
  const { socket, clock, world } = await visitor();
  clock.now += minute;
  socket.drop();
  clock.now += 60 * minute;
  const back = (await logInAs(world, 'ann')).socket;
  clock.now += minute / 2;
  back.send('WISHING_TREE_INFO');
  back.send('DAILY_LIST');
  // One minute before the drop and half a minute after it make 1.5 minutes online. That leaves 0.5
  // of 2 minutes for the wish, and 3.5 of 5 and 28.5 of 30 for the gifts. Had the hour away
  // counted, nothing would be left to wait for.
  expect(back.last('WISHING_TREE_INFO')).toMatchObject({ state: 0, endtime: minute / 2 });
  expect(back.last('DAILY_LIST')!.taskgiftcds.slice(1)).toEqual([3.5 * minute, 28.5 * minute]);
});

it('brings another wish from the wishing tree whenever the player asks for one', async () => {
  const { socket, realm } = await visitor();
  // With chance fixed, a plain random pick would bring the same wish each time. The test passes if
  // the wish shown last is kept out of the choice.
  vi.spyOn(realm, 'random').mockReturnValue(0);
  socket.send('WISHING_TREE_REWARD_INFO');
  for (const _ of [1, 2]) socket.send('WISHING_TREE_BARRAGE');
  const wishes = [socket.last('WISHING_TREE_REWARD_INFO')!, ...socket.all('WISHING_TREE_BARRAGE')].map(({ barrage }) => barrage);
  expect([wishes[1] === wishes[0], wishes[2] === wishes[1]]).toEqual([false, false]);
});

it('mails the prizes of the evening draws once, even if the player never opens them again', async () => {
  const { socket, clock, world, realm, ann } = await visitor('1000013:4');
  socket.send('LUCKY_DICE_INFO');
  socket.send('LUCKY_DICE_SELECT_DICE', { id: socket.last('LUCKY_DICE_INFO')!.dicelist[0] });
  // Nothing is decided before the evening: now the first die on offer is drawn.
  realm.random = () => 0;
  for (let ticket = 0; ticket < 200; ticket++) giveKoiTicket({ player: ann, realm }, 6);
  const lettersAfterADay = () => {
    clock.now += day;
    // `world.step()` has to draw and mail by itself, because neither event is asked for before the
    // letters are counted.
    world.step();
    socket.send('MAIL_HOME');
    const { maillist } = socket.last('MAIL_HOME')!;
    return ['幸运骰子', '幸运锦鲤'].map((sender) => maillist.filter(({ title }) => title === sender).length);
  };
  const letters = lettersAfterADay();
  expect([letters[0], letters[1] > 0]).toEqual([1, true]);
  // The window reads the draw that was paid, and makes no new one.
  realm.random = () => 0.9;
  socket.send('LUCKY_DICE_INFO');
  const { daydice, openday } = socket.last('LUCKY_DICE_INFO')!;
  expect(daydice[openday - 1].selectdice.map(({ state }) => state)).toEqual([PickState.hit]);
  // Another day and another step must not mail the same prizes again.
  expect(lettersAfterADay()).toEqual(letters);
});

it('puts event words, shown in the reveal, and up to 20 cookies a day into co-op chests', async () => {
  const { socket, ann } = await visitor(`${Currency.key}:9999`);
  socket.send('OPEN_COOP_CHEST', { id: 15 });
  const shown = socket.all('DICE_CHEST_OPEN_INFO').flatMap(({ articlelist }) => articlelist.filter(({ id }) => id === 1000041));
  expect(shown.length).toBeGreaterThan(0);
  // Each word in the reveal stands for one item, so the number of entries must match what the
  // player now owns.
  expect(amountOf(ann, 1000041)).toBe(shown.length);
  expect(amountOf(ann, 1000021)).toBe(20);
});
