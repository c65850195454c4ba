/*
 * Plays the weekday offers through a test world: a player logs in, the clock moves to a chosen
 * weekday, and the replies and the player's record are compared with the expected prices and
 * gains. `ann` builds a separate world for each test, but the steps inside a test share one player
 * and one clock, so their order matters.
 */
import { expect, it } from 'vitest';
import { enter, fetchJson, logInAs, testWorld } from '../../testing';
import { day } from '../clock';
import { weekday } from './calendars';

const [monday, tuesday, wednesday, thursday, friday] = [1, 2, 3, 4, 5];

async function ann() {
  const { world, clock, pass } = testWorld({ dev: true });
  const { socket, token, uid, match } = await logInAs(world, 'ann');
  await fetchJson(world, '/dev/give?account=ann&items=1000002:9000');
  const { record } = world.game.player(uid)!;
  const goTo = (next: number) => {
    // Moves at least one day before it looks at the weekday, so asking for the current one lands a
    // week later.
    do clock.now += day;
    while (weekday(world.game.realm) !== next);
  };
  const listed = (id: number) => {
    socket.send('ACTIVITY_MAIN');
    return socket.last('ACTIVITY_MAIN')!.huodonglist.find((row) => row.id === id);
  };
  const shop = () => {
    socket.send('SHOP_INFO');
    return socket.last('SHOP_INFO')!;
  };
  // Measures the change in diamonds, so a purchase paid with them comes out negative.
  const gainOf = async (act: () => unknown) => {
    const before = record.diamond;
    await act();
    return record.diamond - before;
  };
  const topUp = () => gainOf(() => fetchJson(world, `/order?token=${token}&rechargetype=0&amount=30&libaoid=0`));
  return { world, socket, uid, match, pass, record, goTo, listed, shop, gainOf, topUp };
}

it('sells a royal chest for the price shown, with discounts for newcomers and on the sale day', async () => {
  const { socket, goTo, listed, shop, gainOf } = await ann();
  const offer = async () => [
    [16, 53].filter(listed),
    shop().activityboxdiscount[0],
    await gainOf(() => socket.send('SHOP_BUY', { id: 1, type: 1 })),
  ];
  // The full price is 250: a newcomer pays 7 tenths, 175, and the Wednesday sale at 5 tenths, 125,
  // takes precedence over that. On the Friday neither applies.
  expect(await offer()).toEqual([[53], 7, -175]);
  goTo(wednesday);
  expect(await offer()).toEqual([[16, 53], 5, -125]);
  goTo(friday);
  expect(await offer()).toEqual([[], 10, -250]);
});

it('doubles top-ups on Tuesday without using up the first-purchase bonus, and pays a rebate on Thursday', async () => {
  const { socket, goTo, listed, shop, topUp } = await ann();
  goTo(tuesday);
  expect([listed(12)?.isopen, shop().diamondlist[0].activitedouble]).toEqual([1, 0]);
  // Without a bonus this top-up brings 320. Both are doubled on Tuesday, and the first-purchase
  // bonus is left for later.
  expect([await topUp(), await topUp()]).toEqual([640, 640]);
  goTo(thursday);
  // The first top-up uses up the saved bonus, the second brings the plain 320. The rebate counts
  // only that day's money: (30 + 30) * 2 = 120.
  expect([await topUp(), await topUp(), listed(19)?.num]).toEqual([640, 320, 120]);
  goTo(friday);
  await topUp();
  socket.send('MAIL_HOME');
  // One mail for each of the two Thursday top-ups; Friday's adds none.
  expect(socket.last('MAIL_HOME')!.maillist.filter(({ title }) => title === '充值返利')).toHaveLength(2);
});

it('dresses the monsters up only on their event day', async () => {
  const { world, uid, match, goTo, pass } = await ann();
  const lookOn = async (day: number) => {
    goTo(day);
    const battle = enter(world, (await match('type=0&state=0&groupid=0&robot=1')).data, uid);
    pass(500);
    battle.send('CROSS_PVP_START');
    battle.send('CROSS_PVP_GIVE_UP');
    return battle.last('CROSS_PVP_ENTER')!.huodongtype;
  };
  expect([await lookOn(monday), await lookOn(tuesday)]).toEqual([1, 0]);
});

it('shows the poster of the offer at the first log-in of a day', async () => {
  const { world, record, goTo } = await ann();
  await fetchJson(world, '/dev/give?account=ann&items=1000004:9000');
  const posterAtLogIn = async () => {
    await logInAs(world, 'ann');
    return record.upactivityshopid;
  };
  goTo(monday);
  // The second log-in falls on the same day, so it has no poster.
  expect([await posterAtLogIn(), await posterAtLogIn()]).toEqual([81, 0]);
});
