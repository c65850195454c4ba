/*
 * Plays the events through a test world: each test logs in one account, sends commands over its
 * socket as a client would, and checks the answers that come back. Days and weeks pass when a test
 * changes `clock.now`. In the answers checked here, status 0 stands for a command that went
 * through and status 1 for one that was refused.
 */
import { expect, it } from 'vitest';
import { ActivityEnum, type commands } from '../../../src/protocol';
import { takeErrors } from '../../../test/node/errors';
import { seeded } from '../../random';
import { fetchJson, logInAs, testWorld } from '../../testing';
import { handlers } from '../features';
import { giveKoiTicket } from './koi';

const day = 86_400_000;

async function ann() {
  const test = testWorld({ dev: true });
  const one = await logInAs(test.world, 'ann');
  await fetchJson(test.world, '/dev/give?account=ann&items=1000002:9000');
  // A function, because the balance has to be read anew after every purchase.
  const diamonds = () => test.world.game.player(one.uid)!.record.diamond;
  return { ...test, ...one, diamonds };
}

// The numbers mix plausible ids with negative and far too large ones. `seeded(3)` repeats the same
// choices on each run, so a failure can be reproduced.
it('answers every command without an error, whatever numbers it carries', async () => {
  const { clock, socket } = await ann();
  const random = seeded(3);
  const numbers = [0, 1, 2, 3, 5, -1, 1001, 10_001, 2_000_000_000];
  const any = () => numbers[Math.floor(random() * numbers.length)];
  const names = Object.keys(handlers).filter((name) => name !== 'USER_LOGIN') as (keyof typeof commands)[];
  const send = socket.send.bind(socket) as (name: string, fields: object) => void;
  for (const name of names) {
    for (let time = 0; time < 6; time++) {
      clock.now += 500;
      const before = socket.all(name).length;
      const fields = { id: any(), type: any(), lid: any(), str: String(any()), intlist: [any(), any(), any(), any(), any()] };
      send(name, fields);
      // The answer must be there by the time `send` returns. The name serves as the message, so a
      // failure tells which command stayed silent.
      expect(socket.all(name).length, name).toBeGreaterThan(before);
    }
  }
  expect(takeErrors()).toEqual([]);
});

it.each([
  ['the fortnight', ActivityEnum.Activity_MIDSIGN, '2027-01-14,2027-01-27'],
  ['the week', ActivityEnum.Activity_OUTING, '2027-01-14,2027-01-20'],
  ['the weekend', ActivityEnum.Activity_Weekend_Sign, '2027-01-16,2027-01-17'],
])('lists the event of %s with its first and its last day', async (_, event, dates) => {
  const { clock, socket } = await ann();
  // This is a Sunday: the last day of the weekend event, and inside the other two ranges as well,
  // so one moment serves all three rows.
  clock.now = Date.UTC(2027, 0, 17, 12);
  socket.send('ACTIVITY_MAIN');
  expect(socket.last('ACTIVITY_MAIN')!.huodonglist.find(({ id }) => id === event)?.timestr).toBe(dates);
});

it('pays for each day of the calendar once, and for a missed one after it is made up for diamonds', async () => {
  const { clock, socket, diamonds } = await ann();
  const sign = (id: number, type = 0) => {
    socket.send('SIGN_REWARD', { id, type });
    return socket.last('SIGN_REWARD')!.status;
  };
  const states = () => {
    socket.send('SIGN_INFO');
    return socket.last('SIGN_INFO')!.signinlist.map(({ articlelist }) => articlelist!.state);
  };
  expect(states()).toEqual([1, 0, 0, 0, 0, 0, 0]);
  clock.now += day;
  expect(states()).toEqual([0, 1, 0, 0, 0, 0, 0]);
  // Ids count from 0, so on the second day id 1 is today. It pays once; the repeat, tomorrow (2)
  // and the missed day (0) are refused.
  expect([sign(1), sign(1), sign(2), sign(0)]).toEqual([0, 1, 1, 1]);
  const before = diamonds();
  // Type 2 is what makes up a missed day; the same id without it was refused just above.
  expect(sign(0, 2)).toBe(0);
  expect(diamonds()).toBe(before - 20);
  // Days 2 to 6 complete the row of seven. Then the extra reward pays once, and a day later a
  // fresh calendar begins.
  for (let next = 2; next < 7; next++) {
    clock.now += day;
    expect(sign(next)).toBe(0);
  }
  for (const _ of [1, 2]) socket.send('SIGN_EXTRA_REWARD', {});
  expect(socket.all('SIGN_EXTRA_REWARD').map(({ status }) => status)).toEqual([0, 1]);
  clock.now += day;
  expect(states()).toEqual([1, 0, 0, 0, 0, 0, 0]);
});

const diamondsIn = (rewards: { id: number; num: number }[]) =>
  rewards.reduce((sum, { id, num }) => sum + (id === 1000002 ? num : 0), 0);

it('sells and opens each mystery box once, and counts the diamonds for the spending rewards', async () => {
  const { socket, diamonds } = await ann();
  const before = diamonds();
  socket.send('BLIND_BOX_GET', { type: 0, id: 4 });
  socket.send('BLIND_BOX_GET', { type: 0, id: 4 });
  expect(socket.all('BLIND_BOX_GET').map(({ status }) => status)).toEqual([0, 1]);
  const first = diamondsIn(socket.all('BLIND_BOX_GET')[0].rewards);
  // The box may hold diamonds itself, so its contents are added back to the price of 50.
  expect(diamonds()).toBe(before - 50 + first);
  // Id -1 with type 1 opens what is left: 11 boxes at 100 each, without charging for the open one
  // again.
  socket.send('BLIND_BOX_GET', { type: 1, id: -1 });
  const { rewards } = socket.last('BLIND_BOX_GET')!;
  expect(rewards).toHaveLength(11);
  expect(diamonds()).toBe(before - 50 - 11 * 100 + first + diamondsIn(rewards));
  socket.send('RI_XIAO_INFO');
  expect(socket.last('RI_XIAO_INFO')!.rewardinfo[0].status).toBe(1);
});

it('opens all boxes at once for what they cost one by one', async () => {
  const { socket, diamonds } = await ann();
  const before = diamonds();
  socket.send('BLIND_BOX_INFO');
  socket.send('BLIND_BOX_GET', { type: 1, id: -1 });
  // Balance before, plus diamonds won, minus balance after leaves the bare price: 50 + 11 * 100 =
  // 1150.
  const paid = before + diamondsIn(socket.last('BLIND_BOX_GET')!.rewards) - diamonds();
  expect([socket.last('BLIND_BOX_INFO')!.alldiamond, paid]).toEqual([1150, 1150]);
});

it('hides the wished die under one of twelve cards, and turns each card once', async () => {
  const { socket, clock } = await ann();
  socket.send('LOCKY_LUCK_DRAW', { id: 0 });
  expect(socket.last('LOCKY_LUCK_DRAW')).toMatchObject({ status: 1 });
  for (let deck = 0; deck < 5; deck++) {
    clock.now += 10_000;
    socket.send('LUCKY_BOX_CHOICE', { id: deck });
    // Card 0 is sent twice and the repeat must be refused, so 13 commands turn 12 cards.
    for (const id of [0, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]) socket.send('LOCKY_LUCK_DRAW', { id });
    socket.send('LOCKY_BOX_DRAW_INFO');
    const { articlelist, articleone, reset } = socket.last('LOCKY_BOX_DRAW_INFO')!;
    expect(articlelist.filter(({ id }) => id === articleone!.id)).toHaveLength(1);
    expect(reset).toBe(1);
    socket.send('LOCKY_BOX_DRAE_RESET');
  }
  // Five decks of 12 cards make 60; the draw before any die was chosen and the five repeats are
  // not among them.
  expect(socket.all('LOCKY_LUCK_DRAW').filter(({ status }) => status === 0)).toHaveLength(60);
});

it('draws the lucky-carp tickets of a day in the evening, then lists and mails the prizes', async () => {
  const { clock, socket, world, uid } = await ann();
  const { realm } = world.game;
  const player = realm.player(uid)!;
  for (let ticket = 0; ticket < 60; ticket++) giveKoiTicket({ player, realm }, 6);
  const days = () => {
    socket.send('NEW_LUCKY_CHARM_INFO');
    return socket.last('NEW_LUCKY_CHARM_INFO')!.listbrocad;
  };
  expect(days().at(-1)).toMatchObject({ open: 0, thewinning: [{}, {}, {}] });
  clock.now += day;
  const [yesterday, today] = days().slice(-2);
  // The first three tiers end at places 1, 3 and 6, which leaves them 1, 2 and 3 winners.
  expect(yesterday.thewinning.map(({ thewinning1 }) => thewinning1.length)).toEqual([1, 2, 3]);
  expect(today.oneself).toEqual([]);
  // State 1 covers all twelve winning places, also those of the fourth tier, which `thewinning`
  // leaves out. Each winning ticket has a letter of its own.
  const won = yesterday.oneself.filter(({ state }) => state === 1).length;
  expect(won).toBeGreaterThan(0);
  socket.send('MAIL_HOME');
  expect(socket.last('MAIL_HOME')!.maillist.filter(({ title }) => title === '幸运锦鲤')).toHaveLength(won);
  // Asking again must show the stored draw, not a new one.
  expect(days().at(-2)).toEqual(yesterday);
});
