import { expect, it, onTestFinished, vi } from 'vitest';
import { diamond, gold, ironChest } from '../../../content/tables/itemIds';
import type { CommandName, Message, ReplyName } from '../../../src/protocol';
import {
  ActivityEnum,
  DiscountPayment,
  FightTypeEnum,
  QuizRequest,
  QuizState,
  RED_DOTS,
  RechargeType,
  RefreshPayment,
  SignClaim,
  StickGift,
  StickPayment,
} from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { fetchJson, logInAs, makeVeteran, testWorld } from '../../testing';
import { inLanguage } from '../../translation';
import { day, hour, untilNext, week } from '../clock';
import { collectionOf } from '../dice/collection';
import { count, type Deed } from '../player/counters';
import { grant } from '../player/items';
import { noteForHonours } from '../seasons/honours';
import { purchase } from '../shop/purchases';
import { noteForLadders } from './ladders';

const [saturday, monday] = [2, 4];

/** A player whose first day is `weekday` days after a Thursday, on which the weeks of events begin. */
async function newcomer(weekday = monday) {
  const test = testWorld();
  const { clock, world } = test;
  clock.now += week - (clock.now % week) + weekday * day + day / 2;
  const { socket, uid } = await logInAs(world, 'ann');
  const context = { player: world.game.player(uid)!, realm: world.game.realm };
  const ask = <C extends CommandName>(command: C, fields: object = {}) => {
    clock.now += 200;
    (socket.send as (command: C, fields: object) => void)(command, fields);
    return socket.last(command) as Message<ReplyName<C>>;
  };
  const does = (deeds: Partial<Record<Deed, number>>) => {
    for (const [deed, times] of Object.entries(deeds)) count(context.player, clock.now, deed as Deed, times);
  };
  return { ...test, socket, context, ask, does };
}

it.each([
  [monday, 0, 20],
  [saturday, 1, 40],
])('on day %i of the event week (doubled: %i) the sharing task brings %i points', async (weekday, isdouble, points) => {
  const { ask } = await newcomer(weekday);
  const { id } = ask('DAILY_LIST').tasklist.find(({ type }) => type === 1000)!;
  expect(ask('DAILY_GET', { id }).status).toBe(1);
  ask('TASK_WECHAT', { id: 1 });
  expect(ask('DAILY_GET', { id }).status).toBe(0);
  expect(ask('DAILY_LIST')).toMatchObject({ isdouble, integral: points });
});

it('rewards binding an account once, and remembers the binding at the next log-in', async () => {
  const { ask, context, world } = await newcomer();
  const isBound = async () => (await fetchJson(world, '/Index/qorToken?account=ann&password=secret')).data.isbind;
  expect(ask('BIND_AOUNT_REWARD').status).toBe(1);
  context.realm.settings.accountBinding = true;
  expect(await isBound()).toBe(0);
  const { socket } = await logInAs(world, 'ann');
  for (const _ of [1, 2]) socket.send('BIND_AOUNT_REWARD');
  expect(socket.all('BIND_AOUNT_REWARD').map(({ status }) => status)).toEqual([0, 1]);
  expect(await isBound()).toBe(1);
});

it('opens the chests of the day one after the other, each once', async () => {
  const { ask, does } = await newcomer();
  does({ battles: 3, wins: 2, summons: 60 });
  for (const id of [1, 2, 3]) ask('DAILY_GET', { id });
  expect([2, 1, 1, 2].map((id) => ask('TASK_BOX_REWARD', { id }).status)).toEqual([1, 0, 1, 1]);
  expect(ask('DAILY_LIST')).toMatchObject({ taskboxid: 2, integral: 60, needintegral: 100 });
});

it('counts tasks to upgrade or awaken dice as done when no die is left to improve', async () => {
  const { ask, context, world } = await newcomer();
  const statuses = () => [
    ask('DAILY_GET', { id: 5 }).status,
    ask('AWAKENING_TASK_GET', { id: 2 }).status,
    ask('JIG_SA_INFO').jigsawtasklist.find(({ id }) => id === 5)!.status,
  ];
  makeVeteran(world, context.player);
  const { dice } = collectionOf(context.player);
  for (const die of dice) {
    const { awakenArr } = DataBase.getElementById('dice', die.diceid)!;
    Object.assign(die, { level: 15, awakennum: awakenArr.length });
  }
  dice[0].level--;
  expect(statuses()).toEqual([1, 0, 0]);
  dice[0].level++;
  expect(statuses()).toEqual([0, 1, 1]);
});

it('follows a claimed achievement with the next of its kind, in the player’s language', async () => {
  const { ask, does } = await newcomer();
  const battles = () => ask('ACHIEVE_LIST').dailytasklist.find(({ type }) => type === 1)!;
  does({ battles: 60 });
  expect([1, 2, 3].map(() => ask('ACHIEVE_GET', { id: 1 }).status)).toEqual([0, 0, 1]);
  expect(battles()).toMatchObject({ hasnum: 60, num: 100, status: 0 });
  expect([2, 3].map((language) => inLanguage(battles().describe, language))).toEqual(['完成100場對戰', 'Play 100 battles']);
  does({ battles: 1000 });
  expect([1, 2, 3, 4].map(() => ask('ACHIEVE_GET', { id: 1 }).status)).toEqual([0, 0, 0, 1]);
  expect(battles().status).toBe(2);
});

it('pays a day of the growth plan when its tasks are done, and sells each pack once, from its day on', async () => {
  const { ask, does, context, clock } = await newcomer();
  const [first, second] = ask('ACTIVITY_GROWUP').seven;
  const whole = first.taks.find(({ tasktype }) => tasktype === 101)!;
  const claim = ({ id }: { id: number }) => ask('ACTIVITY_GROWUP_GET_TASK_REWARD', { id }).status;
  does({ battles: 3, summons: 60, wins: 3 });
  expect([claim(whole), claim(second.taks[0])]).toEqual([1, 1]);
  does({ upgrades: 1 });
  expect([claim(whole), claim(whole)]).toEqual([0, 1]);

  const buy = ({ id }: { id: number }) => purchase(context, 8, DataBase.getElementById('shop', id)!.num, id);
  expect([buy(first.gift[0]), buy(first.gift[0]), buy(second.gift[0])]).toEqual([true, false, false]);
  clock.now += day;
  expect([buy(first.gift[0]), buy(second.gift[0]), claim(second.taks[0])]).toEqual([false, true, 0]);
});

it('runs the newcomers’ awakening event from day 8 to day 14', async () => {
  const { ask, does, clock } = await newcomer();
  does({ awakenings: 3, upgrades: 5, wins: 15, chests: 15 });
  const first = clock.now;
  const seen = [7, 8, 14, 15].map((number, index) => {
    clock.now = first + (number - 1) * day;
    const isListed = ask('ACTIVITY_MAIN').huodonglist.some(({ id }) => id === 63);
    return [isListed, ask('NEW_AWAKENING_TASK_GET', { id: index + 1 }).status];
  });
  expect(seen).toEqual([
    [false, 1],
    [true, 0],
    [true, 0],
    [false, 1],
  ]);
});

it('pays the gifts for watching adverts once, and starts them over when their week ends', async () => {
  const { ask, clock } = await newcomer();
  const seen = [1, 2, 3].map(() => {
    ask('ADVERTISE_CHEST_LOTTERY');
    const { hasnum, issuetask, issueendtime } = ask('ADVERTISE_CHEST_LIST');
    const paid = [1, 2].map(() => ask('ADVERTISE_CHEST_NEW_REWARD', { id: 0 }).status);
    clock.now += issueendtime;
    return [hasnum, issuetask[0].status, ...paid];
  });
  expect(seen).toEqual([1, 2, 3].map(() => [1, 1, 0, 1]));
});

it('offers the gift for the whole weekend only to players who can still sign in on both days', async () => {
  const [early, late] = await Promise.all([newcomer(saturday), newcomer(saturday + 1)]);
  expect([early, late].map(({ ask }) => ask('WEEKEND_SIGN_INFO').Bonus?.state)).toEqual([0, 3]);
});

it('starts weekly tasks over as Monday begins', async () => {
  const { ask, does, clock } = await newcomer();
  does({ wins: 3 });
  const wins = () => ask('WEEKEND_TASK_INFO').tasks.find(({ id }) => id === 102)?.num;
  clock.now += ask('WEEKEND_TASK_INFO').endtime - 1;
  const before = wins();
  clock.now += 1;
  expect([before, wins(), new Date(clock.now).getDay(), new Date(clock.now).getHours()]).toEqual([3, 0, 1, 0]);
});

it('keeps a newcomer’s claims beyond the week, and clears the red dots when the newcomer events end', async () => {
  const { ask, does, clock, pass, socket } = await newcomer();
  const isLit = (id: number) => {
    pass(1500);
    return (
      socket
        .all('NEW_TIP')
        .flatMap(({ reds }) => reds)
        .findLast((dot) => dot.id === id)?.type === 1
    );
  };
  does({ chestPoints: 20 });
  const claim = () => ask('NEW_OPENCHEST_GETREWARD', { id: 0 }).status;
  expect(claim()).toBe(0);
  clock.now += 4 * day;
  does({ chestPoints: 20 });
  expect([claim(), isLit(RED_DOTS.NOVICELOGIN_TIP_ID)]).toEqual([1, true]);
  clock.now += 4 * day;
  expect(ask('ACTIVITY_MAIN').huodonglist.some(({ id }) => id === 67)).toBe(false);
  expect(isLit(RED_DOTS.NOVICELOGIN_TIP_ID)).toBe(false);
});

it('gives a newcomer one present on each day with a purchase', async () => {
  const { ask, context, clock } = await newcomer();
  const present = () => ask('NEW_CONTINUOUS_RECHARGE_LOADING').status;
  for (const days of [1, 2]) {
    expect(present()).toBe(1);
    purchase(context, 0, 6, 0);
    expect([present(), present(), ask('NEW_CONTINUOUS_RECHARGE_INFO').daynum]).toEqual([0, 1, days]);
    clock.now += day;
  }
});

it('counts only royal chests bought with diamonds for the chest rewards, king’s chests also for their own', async () => {
  const { ask, context } = await newcomer();
  const [goldenChest, kingsChest, kingsKey] = [1, 3, 1000034];
  grant(
    context.player,
    [
      { id: 1000002, num: 5000 },
      { id: kingsKey, num: 1 },
    ],
    context.realm.random,
  );
  const bought = [{ id: goldenChest }, { id: kingsChest }, { id: kingsChest, num: 1 }].map((order) =>
    ask('SHOP_BUY', { type: 4, ...order }),
  );
  expect(bought.map(({ status }) => status)).toEqual([0, 0, 0]);
  expect([ask('CHEST_GIFT_INFO').number, ask('KING_BOX_INFO').number]).toEqual([110, 1]);
});

it('counts only ranked wins for the winner’s gifts, and only results of a mode for its badge', async () => {
  const { ask, context } = await newcomer();
  for (const outcome of [{ fighttype: 0 }, { fighttype: 0, room: true }, { fighttype: 5 }, { fighttype: 5 }]) {
    for (const hook of [noteForLadders, noteForHonours]) hook(context, { won: true, ...outcome } as never);
  }
  for (const rounds of [60, 30]) noteForHonours(context, { fighttype: 1, rounds } as never);
  expect(ask('VICTORY_INFO').victorynum).toBe(1);
  const reached = (badge: number) => ask('HONOR_LIST').honorlist.find(({ id }) => id === badge)?.hasnum;
  expect([reached(10), reached(4)]).toEqual([2, 90]);
});

it('refuses all rewards for adverts while adverts are off, and charges for a second fortune stick', async () => {
  const { ask, context } = await newcomer();
  const { record } = context.player;
  context.realm.settings.adverts = false;
  Object.assign(record, { coordinationtime: 0, diamond: 200 });
  ask('LUCKSIGN_SIGN');
  ask('LUCKSIGN_GIFT_REWARD', { type: StickGift.sign });
  ask('LUCKY_DISCOUNT_EXTRACT');
  const { diamond } = record;
  const claims = [
    ['LUCKSIGN_AD', { type: StickPayment.advert }],
    ['LUCKY_DISCOUNT_EXTRACT', { type: DiscountPayment.advert }],
    ['SIGN_REWARD', { id: 0, type: SignClaim.double }],
    ['ADVERTISE_CHEST_LOTTERY', {}],
    ['FREE_CHEST_OPEN', { id: 1 }],
    ['SHOP_REFRESH', { type: RefreshPayment.free }],
    ['SHOP_REFRESH_LIMIT', { type: RefreshPayment.free }],
    ['WATCH_COOPTIMES_AD', {}],
    ['WATCH_VIDEO_SUCCESS', {}],
  ] as const;
  for (const [command, fields] of claims)
    expect([command, ask(command, fields)]).toMatchObject([command, { info: '功能未开启' }]);
  expect(record.diamond).toBe(diamond);
  expect([ask('LUCKSIGN_AD', { type: 7 }).status, record.diamond]).toEqual([0, diamond - 20]);
});

it('stops the quiz clock at the last answer, not when the result is opened', async () => {
  const { ask, clock } = await newcomer();
  ask('RIDDLEANSWER_RIDDLE_STATUS', { type: QuizRequest.begin });
  const begun = clock.now;
  for (let id = 1; id <= 10; id++) ask('RIDDLEANSWER_ANSWER', { id, type: 0 });
  const needed = clock.now - begun;
  clock.now += 60_000;
  expect(ask('LANTERNRIDDLE_INFO').answertime).toBe(needed);
});

it('shows others the whole time for a quiz that a player never finished', async () => {
  const { ask, world, clock } = await newcomer();
  ask('RIDDLEANSWER_RIDDLE_STATUS', { type: QuizRequest.begin });
  for (const [index, type] of [1, 2, 1, 0, 2, 1, 0, 2, 1].entries()) ask('RIDDLEANSWER_ANSWER', { id: index + 1, type });
  clock.now += hour;
  const { socket } = await logInAs(world, 'ben');
  socket.send('LANTERNRIDDLE_INFO');
  expect(socket.last('LANTERNRIDDLE_INFO')!.ranklist.find(({ playname }) => playname === 'ann')?.time).toBe(120_000);
});

it('continues a quiz that was begun in an earlier version', async () => {
  const { ask, clock, context } = await newcomer();
  const { player: ann } = context;
  ann.periodic('quiz', day, clock.now, () => ({ state: QuizState.running, at: clock.now, used: 0, next: 6 }));
  expect(ask('RIDDLEANSWER_INFO')).toMatchObject({ num: 7, type2: 1 });
  expect(ask('RIDDLEANSWER_RIDDLE_STATUS', { type: QuizRequest.begin }).status).toBe(1);
});

it('offers the daily quiz again after a clock that was weeks ahead is corrected', async () => {
  const { ask, clock } = await newcomer();
  const begin = () => ask('RIDDLEANSWER_RIDDLE_STATUS', { type: QuizRequest.begin }).status;
  clock.now += 20 * day;
  expect([begin(), begin()]).toEqual([0, 1]);
  clock.now -= 20 * day;
  expect(begin()).toBe(0);
});

it('announces the turn of the advert wheel that pays double', async () => {
  const { ask, clock } = await newcomer();
  const turns = [1, 2, 3].map(() => {
    clock.now += 5 * 60_000;
    const announced = ask('ADVERTISE_CHEST_LIST').crit;
    return [announced, ask('ADVERTISE_CHEST_LOTTERY').crit];
  });
  expect(turns).toEqual([
    [0, 0],
    [0, 0],
    [1, 1],
  ]);
});

it('keeps the waves that a newcomer has left at the fortune cat when a new week begins', async () => {
  const { ask, context, clock } = await newcomer();
  purchase(context, 0, 30, 0);
  ask('NEW_FORTUNECAT_REWARD');
  const before = ask('NEW_FORTUNECAT_INFO').times;
  clock.now += 4 * day;
  expect([before, ask('NEW_FORTUNECAT_INFO').times]).toEqual([3, 3]);
});

it('ends the daily calendar a week after a player’s first day, whatever the day', async () => {
  const { ask } = await newcomer();
  const { time } = ask('ACTIVITY_MAIN').huodonglist.find(({ id }) => id === ActivityEnum.Activity_New_Sign)!;
  expect(Math.ceil(time / day)).toBe(7);
});

it('at midnight mails the paid rewards that were not claimed, and tells of the next day of the three-day gift', async () => {
  const { ask, context, clock, world, socket } = await newcomer();
  purchase(context, RechargeType.diamonds, 30, 0);
  purchase(context, RechargeType.specialGift, 12, 0);
  ask('RI_CHONG_GET', { id: 0 });
  clock.now += day;
  world.step();
  const [{ articlelist }] = ask('MAIL_HOME').maillist.filter(({ title }) => title === '活动');
  expect(articlelist.map(({ id, num }) => [id, num])).toEqual([
    [gold, 10_000],
    [ironChest, 1],
  ]);
  expect(socket.last('SPECIALGIFT_INFO')!.specialgiftreward.map(({ state }) => state)).toEqual([1, 1, 0]);
});

it('mails what the purchases of a week have earned once, also when a battle ends in the next week without the player', async () => {
  const { context, clock, world, socket } = await newcomer();
  purchase(context, RechargeType.diamonds, 6, 0);
  socket.drop();
  clock.now += week;
  world.game.finish(context.player.uid, { fighttype: FightTypeEnum.PVP_FIGHT, won: false, standings: [] } as never);
  for (const _ of [1, 2]) {
    clock.now += day;
    const back = (await logInAs(world, 'ann')).socket;
    back.send('MAIL_HOME');
    const letters = back.last('MAIL_HOME')!.maillist.filter(({ title }) => title === '活动');
    expect(letters.map(({ articlelist }) => articlelist.map(({ id, num }) => [id, num]))).toEqual([
      [
        [ironChest, 5],
        [gold, 2888],
        [diamond, 66],
      ],
    ]);
  }
});

it('mails them too when midnight comes while the server looks for red dots', async () => {
  const evening = 1_800_000_000_000;
  const midnight = evening + untilNext(day, evening);
  const time = vi.spyOn(Date, 'now').mockReturnValue(evening);
  onTestFinished(() => time.mockRestore());
  const { world } = testWorld({ now: undefined });
  const { socket, token } = await logInAs(world, 'ann');
  await fetchJson(world, `/order?token=${token}&rechargetype=0&amount=30&libaoid=0`);
  let looks = 0;
  time.mockImplementation(() => (looks++ < 10 ? midnight - 1 : midnight));
  world.step();
  await Promise.resolve();
  time.mockReturnValue(midnight);
  world.step();
  socket.send('MAIL_HOME');
  expect(socket.last('MAIL_HOME')!.maillist.map(({ title }) => title)).toContain('活动');
});

it('counts chests that come as presents as opened', async () => {
  const { ask } = await newcomer();
  const opened = () => ask('ACTIVITY_GROWUP').seven[1].taks.find(({ describe }) => describe.includes('宝箱'))!.completenum;
  const before = opened();
  ask('THE_PLAYER_LETTER_GET');
  expect([before, opened()]).toEqual([0, 1]);
});
