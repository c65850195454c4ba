/*
 * Plays the hall page through a test client joined to a game server in the same process. Each test
 * calls enter for a new client in the hall, then changes the server's record or the client's
 * model, lets time pass, and checks the visible texts or the messages sent. The account exists on
 * both sides, so a test must alter the side whose behaviour it examines, or both.
 */
import { expect, test, vi } from 'vitest';
import type { Outcome } from '../../../../server/battle/table';
import { day, untilNext } from '../../../../server/game/clock';
import type { AccountRecord } from '../../../../server/game/player/player';
import { seasonEnd } from '../../../../server/game/seasons/calendar';
import type { Node } from '../../../engine';

async function enter() {
  // The models are module-level objects. Resetting the modules and importing them afterwards gives
  // each test its own set; a static import at the top would hold another copy than the client
  // uses.
  vi.resetModules();
  const client = new (await import('../../../../test/node/client')).TestClient();
  const [dev, model, tables, functions] = await Promise.all([
    import('../../../dev'),
    import('../../../model'),
    import('../../../tables'),
    import('../functions'),
  ]);
  await client.enterHall();
  /** Changes the account on the server. */
  const change = async (record: Partial<AccountRecord>) => {
    Object.assign(client.player.record, record);
    // Changing the record alone would not reach the client; it is synchronised, and the short wait
    // lets the message arrive.
    client.world.game.synchronise(client.player);
    await client.pass(100);
  };
  const textsOf = (name: string) => dev.texts(name);
  return { ...model, ...tables, ...functions, dev, client, change, textsOf };
}

test('a chest unlocks over time, has a price for the time left, and opens', async () => {
  const { client, dev, chestList, send } = await enter();
  const { winChest } = await import('../../../../server/game/player/chests');
  // The chest is won on the server only, so the list has to be requested before the slots can show
  // it.
  winChest(client.player, () => 0);
  send('USER_CHEST_LIST');
  await client.pass(1500);
  dev.tap(dev.findAll('TimeTreasureElement').at(-1)!);
  await client.until('等级越高获得奖励越多');
  await client.tap('开始解锁');
  await client.pass(500);
  const [chest] = chestList.list;
  expect(chest.state).toBe(1);

  // Its window goes on counting when the list is loaded again.
  dev.tap(dev.findAll('TimeTreasureElement').at(-1)!);
  await client.until('距离宝箱开启剩余:');
  // The open window keeps the chest object it was given, so loading the list must update that
  // object rather than leave the window with a stale one.
  send('USER_CHEST_LIST');
  await client.pass(500);
  const clock = () => dev.texts(dev.findAll('距离宝箱开启剩余:')[0].parent as Node).find((text) => text.startsWith('00:'));
  const before = clock();
  await client.pass(2000);
  // Comparing strings works because clock texts of equal length sort in the order of their times.
  expect(clock()! < before!).toBe(true);
  await client.closeWindows();

  const { priceOf } = await import('./chestPanels');
  const priceAt = (time: number) => priceOf({ time, treasure: { money: 3600 } } as typeof chest);
  // Part of an hour costs as much as a whole one: 5401 / 3600 is just over 1.5 and gives 2, and a
  // single second still costs 1.
  expect([5401, 3600, 1].map(priceAt)).toEqual([2, 1, 1]);

  // When the time is up the client asks the server, whose clock decides.
  client.player.part<{ opensAt: number }[]>('chests', () => [])[0].opensAt = 0;
  chest.time = 1;
  // Nothing is tapped here, so the one message comes from the countdown itself.
  expect(await client.sentBy(() => {}, 2500)).toEqual(['USER_CHEST_LIST']);
  await client.tap('可领取');
  await client.until('LotteryPanel');
  await client.pass(500);
  // An article of 0 marks the slot as empty again.
  expect(chestList.list[0].articleid).toBe(0);
});

test('an unlocking chest opens at once for diamonds, after a confirmation and only if there are enough', async () => {
  const { client, dev, chestList, send, userInfo } = await enter();
  const { winChest } = await import('../../../../server/game/player/chests');
  winChest(client.player, () => 0);
  send('USER_CHEST_LIST');
  await client.pass(1500);
  const [{ id }] = chestList.list;
  send('USER_CHEST_START', { id });
  await client.pass(1500);
  const { priceOf } = await import('./chestPanels');
  const price = priceOf(chestList.list[0]);
  // Sets the balance on both sides, so that the client's check and the server's account agree.
  // Only the messages that follow the final confirmation are returned.
  const buy = async (diamonds: number) => {
    userInfo.diamond = client.player.record.diamond = diamonds;
    dev.tap(dev.findAll('TimeTreasureElement').at(-1)!);
    await client.tap('立即开启');
    return client.sentBy(() => client.tap('确定'));
  };
  // One diamond short, the player may confirm but nothing is sent.
  expect(await buy(price - 1)).toEqual([]);
  await client.closeWindows();
  expect(await buy(price)).toContain('USER_CHEST_OPEN');
  await client.until('LotteryPanel');
  // Paying with exactly the price leaves a balance of 0 and an empty slot.
  expect([userInfo.diamond, chestList.list[0].articleid]).toEqual([0, 0]);
});

test('the counter on the battle button goes up after a win', async () => {
  const { client, textsOf } = await enter();
  // Picks the count out of the button's other texts by its form, digits on both sides of a slash.
  const flag = () => textsOf('pvpGrid').find((text) => /^\d+\/\d+$/.test(text));
  expect(flag()).toMatch(/^0\//);
  const outcome = { fighttype: 0, won: true, crowns: 3, lives: 3, rounds: 1, summons: 1, bosses: 0 };
  // The battle is settled on the server directly, so the new count can reach the button only by a
  // message from there.
  client.world.game.finish(client.player.uid, outcome as Outcome);
  await client.pass(300);
  expect(flag()).toMatch(/^[1-9]/);
});

test('the co-op button shows its lock, then the tries left, and sells new ones when none is left', async () => {
  const { client, userInfo, change, textsOf } = await enter();
  expect(textsOf('CoopEntry')).toEqual(['等级达到2级开启', '合作', '5/5']);
  await change({ coordinationtime: 0 });
  // Lock and price are both present now, and their order does not matter here.
  expect(textsOf('CoopEntry')).toEqual(expect.arrayContaining(['等级达到2级开启', '0/5', `${userInfo.coordinationdiamond}`]));
  // The required level is lowered to the player's own, which lifts the lock without changing the
  // account's level.
  userInfo.coordinationlv = 1;
  await change({ coordinationtime: 1 });
  expect(textsOf('CoopEntry')).toEqual(['合作', '1/5']);
  await change({ coordinationtime: 0 });
  // The price and its caption have replaced the name.
  expect(textsOf('CoopEntry')).toEqual(['重置次数', '50', '0/5']);
  await client.tap('CoopEntry');
  await client.tap('确定');
  expect(textsOf('CoopEntry')).toEqual(['合作', '5/5']);
});

test('the co-op chest tells how many keys are missing', async () => {
  const { client, userInfo } = await enter();
  const open = async () => {
    await client.tap('CooperationChest');
    return client.sentBy(() => client.tap('开启'));
  };
  userInfo.keynum = userInfo.keyneednum - 1;
  // The elements are evaluated in order, so the hint is looked for after the tap that brings it
  // up.
  expect([await open(), client.sees('还差1把钥匙')]).toEqual([[], true]);
  userInfo.keynum++;
  expect(await open()).toEqual(['OPEN_COOP_CHEST']);
});

test('a monthly card replaces the advert for one co-op try', async () => {
  const { client, change } = await enter();
  const watch = async () => {
    // Using up the tries again brings the advert button back for the second round.
    await change({ monthcard: 1, coordinationtime: 0 });
    return client.sentBy(() => client.tap('btnAd'), 3000);
  };
  expect(await watch()).toEqual(['WATCH_COOPTIMES_AD']);
  // The card's free turn is spent, so the request no longer goes out by itself.
  expect(await watch()).not.toEqual(['WATCH_COOPTIMES_AD']);
});

test('gift buttons are hidden during the first lessons, and the three-day gift while purchases are closed', async () => {
  const { AppConfig, FCollection, userInfo } = await enter();
  const gifts = () => FCollection.getOpenList().filter((id) => id >= 315);
  const during = (step: number) => {
    AppConfig.TUTOR_STEP = step;
    return gifts();
  };
  // The gifts are missing at step 5 but present at 1003 and -1, so the steps cannot be compared as
  // plain rising numbers.
  expect([5, 1003, -1].map(during)).toEqual([[], [315, 316], [315, 316]]);
  userInfo.recharge = 1;
  expect(gifts()).toEqual([315]);
});

test('tapping the name below a side button opens its window', async () => {
  const { client } = await enter();
  await client.tap('任务');
  await client.until('TaskPanel');
});

test('the menu stays open when an entry needs a higher level, and closes when another is opened', async () => {
  const { client } = await enter();
  await client.tap('btnMenu');
  await client.tap('排行榜');
  // The refused entry shows its hint and leaves the menu where it was.
  expect([client.sees('等级到达2级开启'), client.sees('NewMenuFun')]).toEqual([true, true]);
  await client.tap('历史战绩');
  await client.until('暂无历史战绩');
  expect(client.sees('NewMenuFun')).toBe(false);
});

test('the gazette opens a second time without a wait for the answer to the first', async () => {
  const { client } = await enter();
  // With answers five seconds away, a window that waited for one would show the loading sign that
  // is checked for below.
  client.delay = () => 5000;
  for (let times = 1; times <= 2; times++) {
    await client.tap('btnMenu');
    await client.tap('骰子小报');
    await client.until('ReportNewsPanel');
    expect([client.timesSent('REMOVE_REPORT_TIP'), client.sees('TurnLoad')]).toEqual([times, false]);
    await client.closeWindows();
  }
});

test('a player who stays in the hall gets the new day’s tries, and the poster of a new season', async () => {
  const { client, userInfo, change, textsOf } = await enter();
  const { servers } = client;
  userInfo.coordinationlv = 1;
  await change({ coordinationtime: 0 });
  // Moves the server's clock to the start of the next day; the test itself sends no request for
  // the new tries.
  servers.time += untilNext(day, servers.time);
  await client.pass(300);
  expect(textsOf('CoopEntry')).toContain('5/5');
  // A new day within the same season must not bring up the poster.
  expect(client.sees('本赛季不再提醒')).toBe(false);

  const season = userInfo.rankcycle;
  servers.time = seasonEnd(servers.time);
  await client.until('本赛季不再提醒');
  // The end of one season is the first moment of the next, hence the 1 taken off the last moment.
  expect(userInfo).toMatchObject({ rankcycle: season + 1, rankseason: season + 1, rankendtime: seasonEnd(servers.time) - 1 });
  expect(userInfo.rankremainingtime).toBeGreaterThan(29 * day);
});
