/*
 * Checks the shop from the outside: each test logs a player into a fresh world, sends commands
 * through a socket or places orders over HTTP, and then compares the replies. Time passes only by
 * moving the clock of the world, which lets a test cross a pause or a whole month at once. In the
 * expected values status 0 stands for success and 1 for a refusal, and many expectations compare
 * both in one array, so the order of the calls inside it matters.
 */
import { expect, it } from 'vitest';
import { FightTypeEnum } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Outcome } from '../../battle/table';
import { combatant } from '../../battle/testing';
import { fetchJson, logInAs, testWorld } from '../../testing';
import { day, hour } from '../clock';
import { gainDice } from '../dice/collection';
import { finishBattle } from '../modes/battles';
import { amountOf } from '../player/items';
import { gainExperience, gainTrophies } from '../player/progress';
import { leagueCommands } from '../seasons/league';
import { cardTrophies } from './cards';

const diamond = 1000002;

/**
 * Items are given as id:number through the developer route, which is why the world is made with
 * dev on. The returned self is the live player, so tests can read and change its record directly.
 */
async function shopper(items: string) {
  const { world, clock } = testWorld({ dev: true });
  const { socket, uid, token } = await logInAs(world, 'ann');
  await fetchJson(world, `/dev/give?account=ann&items=${items}`);
  const diamonds = () => amountOf(world.game.player(uid)!, diamond);
  // Asks anew on each call, so a result reflects the clock and purchases up to that moment; keep
  // the value if it is needed later.
  const shop = () => {
    socket.send('SHOP_INFO');
    return socket.last('SHOP_INFO')!;
  };
  // In these tests kind 0 buys diamonds, 1 a pack, 3 a card, 4 the season and 6 a growth pack. The
  // id matters only for packs.
  const order = (kind: number, amount: number, id = 0) =>
    fetchJson(world, `/order?token=${token}&rechargetype=${kind}&amount=${amount}&libaoid=${id}`);
  return { socket, clock, diamonds, shop, order, self: world.game.player(uid)!, realm: world.game.realm };
}

it('shows a monthly card on leaderboards until it expires, even if its owner is away', async () => {
  const { socket, clock, order, self, realm } = await shopper(`${diamond}:1`);
  const [friend] = realm.residents();
  await order(3, 30);
  socket.drop();
  // The owner's socket is dropped by now, so the ranking is asked for on behalf of another
  // resident by calling the command directly.
  const shown = () => leagueCommands.TROPHY_RANK!({ player: friend, realm }, {} as never)!.trophyrankinfo!;
  const hasCard = () => shown().find(({ serveruid }) => serveruid === self.uid)!.monthcard;
  gainTrophies(self, 100);
  expect(hasCard()).toBe(1);
  clock.now += 31 * day;
  expect(hasCard()).toBe(0);
});

it('sells each daily pack once, until the packs are refreshed', async () => {
  const { socket, clock, diamonds, shop, order } = await shopper(`${diamond}:500`);
  // The second, identical order is refused because the first one put pack 41 among those bought.
  expect([(await order(1, 6, 41)).status, (await order(1, 6, 41)).status]).toEqual([0, 1]);
  expect(shop().shopbagstatuss).toEqual([1, 0, 0]);
  const before = diamonds();
  socket.send('SHOP_REFRESH_LIMIT', { type: 1 });
  expect([shop().shopbagids, shop().shopbagstatuss]).toEqual([
    [44, 45, 46],
    [0, 0, 0],
  ]);
  // The refresh has cost 50 diamonds and started the pause, so the next attempt must fail without
  // taking another 50.
  expect([shop().islimitlook, diamonds()]).toEqual([0, before - 50]);
  socket.send('SHOP_REFRESH_LIMIT', { type: 1 });
  expect([socket.last('SHOP_REFRESH_LIMIT')!.status, diamonds()]).toEqual([1, before - 50]);
  clock.now += 4 * hour;
  expect(shop().islimitlook).toBe(1);
  socket.send('SHOP_REFRESH_LIMIT', { type: 0 });
  // The second refresh brings pack 41 back. It was bought at the start of the test, yet its status
  // is 0 again, which shows that a refresh forgets purchases of the packs it puts on show.
  expect([shop().shopbagids[0], shop().shopbagstatuss]).toEqual([41, [0, 0, 0]]);
  // Read before the clock moves on, because the flag is gone a week later.
  const isForNovices = shop().novicegiftflag;
  clock.now += 7 * day;
  expect([isForNovices, shop().novicegiftflag]).toEqual([1, 0]);
});

it('offers a growth pack for a limited time from its level on, and sells it once', async () => {
  const { socket, clock, shop, order, self } = await shopper(`${diamond}:1`);
  // The amount comes from the table, since an order with any other price would be refused for that
  // reason and hide what is tested.
  const buy = async (id: number) => (await order(6, DataBase.getElementById('shop', id)!.num, id)).status;
  expect(await buy(61)).toBe(1);
  // Climbs level by level, so the offers of levels 10 and 20 both start, at the same moment of the
  // clock. The last push is the one for level 20.
  while (self.record.level < 20) gainExperience(self, self.record.nextexp);
  const { id, time } = socket.last('SHOP_PUSH_UPGRADEPACK')!.upgradepack!;
  // Leaves exactly one hour on both offers, which the next line expects as their time.
  clock.now += time - hour;
  expect(shop().upgradepack).toMatchObject([61, id].map((one) => ({ id: one, time: hour })));
  // The offered pack sells once, and 63, which was never offered, does not sell at all.
  expect([await buy(id), await buy(id), await buy(63)]).toEqual([0, 1, 1]);
  clock.now += hour;
  // Pack 61 was not bought, but its offer has run out.
  expect([shop().upgradepack, await buy(61)]).toEqual([[], 1]);
});

it('sells the dice boost pack once each time it is offered', async () => {
  const { socket, order, self } = await shopper(`${diamond}:1`);
  // The first pack is bought before the second die arrives. An offer that still ran would not be
  // announced again.
  for (const diceid of [1301, 1302]) {
    gainDice(self, diceid, 1);
    const { id } = socket.last('SHOP_PUSH_DICE_PACK')!.dicepack!;
    expect([(await order(1, 98, id)).status, (await order(1, 98, id)).status]).toEqual([0, 1]);
  }
});

it('offers the pack with the line-up closest to the winner’s after the first ranked defeat of a day', async () => {
  const { shop, order, self, realm } = await shopper(`${diamond}:1`);
  self.record.novicefightnum = 0;
  // The rival plays exactly the dice of row 92, so that row shares the most with them.
  const rival = combatant(7, DataBase.getElementById('shop', 92)!.format!.diceids);
  const offerAfter = (won: boolean) => {
    const outcome = { fighttype: FightTypeEnum.PVP_FIGHT, won, rival, crowns: 0, lives: 0, rounds: 1, summons: 0, bosses: 0 };
    return finishBattle(self, { ...outcome, standings: [] } as unknown as Outcome, realm).recommendlibaoid ?? 0;
  };
  // A win offers nothing, the first defeat brings pack 92, and the second defeat on the same day
  // brings nothing.
  expect([true, false, false].map(offerAfter)).toEqual([0, 92, 0]);
  expect(shop().squadgiftlist).toMatchObject([{ id: 92, time: 2 * hour }]);
  expect([(await order(1, 30, 91)).status, (await order(1, 30, 92)).status]).toEqual([1, 0]);
});

it('recommends only offers that can still be bought, and double diamonds only where they apply', async () => {
  const { socket, order, diamonds } = await shopper(`${diamond}:1`);
  const offer = (kind: number) => {
    socket.send('RECHARGE_INFO');
    return socket.last('RECHARGE_INFO')!.propslist.find(({ type }) => type === kind);
  };
  // Price and id come from the offer itself, so each round buys what is advertised at that moment.
  // After three rounds no pack is left to recommend.
  for (let packs = 3; packs > 0; packs--) expect((await order(1, Number(offer(1)!.num), offer(1)!.num2)).status).toBe(0);
  for (let heaps = 2; heaps > 0; heaps--) {
    const [before, { rmb, num2 }] = [diamonds(), offer(0)!];
    await order(0, rmb);
    // The offer names the plain number of diamonds, and the purchase brings twice that.
    expect(diamonds()).toBe(before + 2 * num2);
  }
  await order(4, Number(offer(5)!.num));
  expect([offer(1), offer(5)]).toEqual([undefined, undefined]);
});

it('gives a free chest after each pause, up to five times a day', async () => {
  const { socket, clock, shop } = await shopper(`${diamond}:1`);
  const take = () => {
    socket.send('FREE_CHEST_OPEN', { id: 1 });
    return socket.last('FREE_CHEST_OPEN')!.status;
  };
  // Starts an hour after a multiple of 24 hours. The take after the loop is refused only while the
  // same day lasts, so the five pauses must fit into it.
  clock.now = Math.ceil(clock.now / (24 * hour)) * 24 * hour + hour;
  for (let time = 0; time < 5; time++) {
    // The second take of each pair comes without a pause and fails.
    expect([take(), take()]).toEqual([0, 1]);
    clock.now += shop().treasurelist[0].cd;
  }
  expect(take()).toBe(1);
  clock.now += 24 * hour;
  expect(take()).toBe(0);
});

it('offers six different daily goods, with a legendary die at least every ten refreshes', async () => {
  const { socket, shop, clock } = await shopper(`${diamond}:5000`);
  const hasLegend = () => shop().everydayshoplist.some((id) => DataBase.getElementById('everydayshop', id)!.type === 5);
  let waits = 0;
  for (let time = 0; time < 100; time++) {
    clock.now += 9 * hour;
    // Read after the clock has moved but before the refresh, so the comparison below covers the
    // refresh alone. A hundred refreshes at 20 diamonds cost 2000 of the 5000.
    const left = shop().needrefreshnum;
    socket.send('SHOP_REFRESH', { type: 1 });
    waits = hasLegend() ? 0 : waits + 1;
    expect(new Set(shop().everydayshoplist).size).toBe(6);
    expect(waits).toBeLessThan(10);
    expect(shop().needrefreshnum).toBe(hasLegend() ? 10 : left - 1);
  }
});

it('refuses to recruit without diamonds for the full price', async () => {
  const { socket, diamonds } = await shopper(`${diamond}:1400`);
  const before = diamonds();
  socket.send('UP_SHOP_DRAW', { type: 1 });
  expect([socket.last('UP_SHOP_DRAW')!.rewards.length, diamonds()]).toEqual([10, before - 1350]);
  for (let time = 0; time < 2; time++) socket.send('UP_SHOP_DRAW', { type: 0 });
  // Ten draws for 1350 and one for 150 make 1500. The second single draw finds less than 150 left
  // and is refused with nothing taken.
  expect([socket.last('UP_SHOP_DRAW')!.status, diamonds()]).toEqual([1, before - 1500]);
});

it('changes the dice tokens of earlier draws into points for the exchange', async () => {
  const { shop, clock } = await shopper('1000015:5');
  clock.now += 24 * hour;
  expect(shop().mallacticle).toMatchObject({ num: 20 });
});

it('melts spare legendary dice into souls, shown at once and at the next log-in', async () => {
  const { socket } = await shopper('1000401:8');
  // Seven of the eight copies become ten souls, which must show up in the reply, in the pushed
  // update and in the list asked for afterwards.
  socket.send('AWAKENINGBOX_BACK', { dice: [{ diceid: 1301, num: 7 }] });
  const [souls] = socket.last('AWAKENINGBOX_BACK')!.articlelist;
  expect([DataBase.getElementById('article', souls.id)!.isMaterial, souls.num]).toEqual([true, 10]);
  expect(socket.last('DICE_AWAKE_METERIAL_UPDATE')!.awakenbaclist).toMatchObject([souls]);
  socket.send('DICE_AWAKE_METERIAL_LIST');
  expect(socket.last('DICE_AWAKE_METERIAL_LIST')!.awakenbaclist).toMatchObject([souls]);
  socket.send('AWAKENINGBOX_INFO');
  expect(socket.last('AWAKENINGBOX_INFO')!.num).toBe(2);
});

it('sells privilege packs only to card holders, and the month card brings an emote marked as new', async () => {
  const { socket, order } = await shopper(`${diamond}:1`);
  const looks = () => {
    socket.send('USER_INDIVIDUATION');
    const { expressionlist, expressionnew } = socket.last('USER_INDIVIDUATION')!;
    return [expressionlist.includes(1021), expressionnew];
  };
  expect([(await order(1, 68, 97)).status, looks()]).toEqual([1, [false, []]]);
  await order(3, 30);
  // The same order for pack 97 that failed above succeeds once the month card is there.
  expect([(await order(1, 68, 97)).status, looks()]).toEqual([0, [true, [1021]]]);
  socket.send('REMOVE_FACE_NEW', { id: 1021 });
  // Removing the mark leaves the emote itself in place.
  expect(looks()).toEqual([true, []]);
});

it('adds trophies for the big monthly card to each win, up to a limit', async () => {
  const { socket, order, self, clock } = await shopper(`${diamond}:1`);
  const wins = (count: number) => Array.from({ length: count }, () => cardTrophies(self, clock.now)).reduce((a, b) => a + b);
  expect(wins(1)).toBe(0);
  await order(3, 68);
  // Each win brings 3 trophies, so two bring 6. Another 200 would bring 600, but only 294 are left
  // up to the limit of 300.
  expect([wins(2), wins(200)]).toEqual([6, 294]);
  socket.send('MONTH_BIG_INFO');
  expect(socket.last('MONTH_BIG_INFO')).toMatchObject({ trophy: 300, maxntrophy: 300 });
});
