/*
 * Plays through the sign-in calendars, the login gifts, the vigil event and the returning player's
 * rewards with one client and its game world. The tests move the server's clock or edit the
 * player's records, open a window, press what it shows, and then check button texts, red dots and
 * sent commands. All tests share the client, so what one leaves behind, such as diamonds or
 * records, is there for the next. Each therefore starts in a new week and resets the records it
 * depends on.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { day, hour, periodOf, periodStart, timeInto, week } from '../../../../server/game/clock';
import { countVisit, fortnight, remindToSign } from '../../../../server/game/events/calendars';
import { welcomeBack } from '../../../../server/game/events/returning';
import { EventClient, hasDot } from '../../../../test/node/eventClient';
import { MusicPlayer } from '../../../common';
import { findAll, middleOf, texts } from '../../../dev';
import { Node, pointer } from '../../../engine';
import { factories } from '../../../framework';
import { latest, userInfo } from '../../../model';
import { ActivityEnum, Currency, create, RewardState } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { getTips } from '../registry';
import { MoreLoginLastElement } from './dayCell';
import { moreLogin } from './loginGifts';

let client: EventClient;
/**
 * Built anew at each call, because the client does not exist until beforeAll has run.
 */
const context = () => ({ player: client.player, realm: client.world.game.realm });
/**
 * Reversed so that the first day has index 0, which the tests rely on when they pick a cell by its
 * day.
 */
const cells = () => findAll('DayCell').reverse();

/** Counts calls for the next notice, but only from now on: a season's poster that closed at midnight may have made one too. */
function hearNextNotice() {
  const heard = vi.fn();
  factories.get('LoginNotifyFactory').actions.on('.next.step.event', {}, heard);
  return heard;
}

beforeAll(async () => {
  client = new EventClient();
  await client.enterHall();
});

beforeEach(async () => {
  // The daily calendar counts its weeks from the account's first day, which is about to be moved.
  client.player.part('calendar daily', () => ({ number: -1 })).number = -1;
  await client.nextWeek();
  // With no slot open, a missed day is made up for diamonds; the advert test fills this list
  // itself.
  AppConfig.advertiseState = [];
});

/** Seven days, and the reward for all of them. */
const cellCount = 8;

test.each([
  ['SignFactory', 60],
  ['OutingFactory', 48],
] as const)('%s can be signed for seven days, with a red dot only while a day waits', async (module, id) => {
  // On day 3, for example, two buttons say claimed and 8 - 3 + 1 = 6 cells are still open, today's
  // among them.
  for (let days = 1; days <= 7; days++) {
    remindToSign(context());
    await client.settle();
    await client.show(module);
    const open = client.count('待领取') + client.buttons('领取').length;
    expect([getTips(id), client.buttons('已领取').length, open]).toEqual([true, days - 1, cellCount - days + 1]);
    await client.press(findAll('领取', cells()[days - 1]).at(-1));
    // The reward for all seven days can be claimed only after the seventh, so it is the one claim
    // button left. Without this press the final count would be seven instead of eight.
    if (days === 7) await client.press(client.buttons('领取')[0]);
    await client.settle();
    expect(getTips(id)).toBe(false);
    if (days < 7) await client.nextDay();
  }
  expect(client.buttons('已领取')).toHaveLength(cellCount);
});

test('the eight-day calendar pays for each day on which the player is there, even after a gap', async () => {
  // With the gap below, the eight claims fall on days 0, 1, 2, 5, 6, 7, 8 and 9 from the start.
  // Begun in the second week of a fortnight, they would run into the next one, which has its own
  // list of visits.
  if (timeInto(fortnight, client.servers.time) > week) await client.nextWeek();
  const visits = client.player.periodic<number[]>('visits', fortnight, client.servers.time, () => []);
  // Emptied in place, because the player's record holds this same array; a new array would not
  // reach it.
  visits.length = 0;
  // Further log-ins on the same day do not count.
  for (let logIn = 0; logIn < 2; logIn++) countVisit(context());
  for (let index = 0; index < cellCount; index++) {
    await client.settle();
    await client.show('MidSignFactory');
    // Exactly one claim button proves that a second log-in on the same day has not opened a second
    // gift.
    expect([getTips(ActivityEnum.Activity_MIDSIGN), client.buttons('领取').length]).toEqual([true, 1]);
    await client.press(findAll('领取', cells()[index]).at(-1));
    await client.settle();
    expect([getTips(ActivityEnum.Activity_MIDSIGN), client.buttons('已领取').length]).toEqual([false, index + 1]);
    // After the third claim three days pass. Of the last three visits the first two are then
    // removed, so that only today's remains and the next gift is still the fourth.
    for (let days = index === 2 ? 3 : 1; days > 0; days--) await client.nextDay();
    // The player was away on two of these days.
    if (index === 2) visits.splice(-3, 2);
  }
});

// The first day is left unsigned by moving on a day, which is why the command carries id 0. Its
// type is 2 for diamonds, and 3 in the advert test below.
test('a missed day can be made up for diamonds, and closing the calendar brings the next notice', async () => {
  await client.give({ id: Currency.diamond, num: 100 });
  await client.nextDay();
  const nextNotice = hearNextNotice();
  await client.show('SignFactory');
  // Copies the number before the purchase; userInfo itself changes, so reading it later would give
  // nothing to compare.
  const { diamond } = userInfo;
  await client.tap('补签');
  await client.tap('NCostButton');
  expect([client.lastSent('SIGN_REWARD'), userInfo.diamond < diamond]).toMatchObject([{ id: 0, type: 2 }, true]);
  expect(await client.sentBy(() => client.tap('已领取'))).toEqual([]);
  await client.tapShade();
  expect([factories.get('SignFactory').isStart, nextNotice.mock.calls.length]).toEqual([false, 1]);
});

test('a missed day can be made up with an advert where its slot is open', async () => {
  // Twenty open slots, so that the test need not know which one this calendar uses.
  AppConfig.advertiseState = Array(20).fill(1);
  await client.nextDay();
  const nextNotice = hearNextNotice();
  await client.show('OutingFactory');
  await client.tap('补签');
  expect(client.lastSent('OUTING_SIGN_GET')).toMatchObject({ id: 0, type: 3 });
  await client.tapShade();
  // Closing this calendar does not call for the next notice, unlike the one in the test above.
  expect(nextNotice).not.toHaveBeenCalled();
});

test('a day in an unknown state is shown as claimed, but as missed in the weekend calendar', async () => {
  // State 3 lies one above claimed, which is 2. The two calendars read it differently, so the same
  // list is given to both.
  const odd = [{ id: Currency.gold, num: 1, state: 3 }];
  await client.show('MidSignFactory');
  client.tell('NEW_MID_SIGN_INFO', { signinfo: odd });
  expect(client.buttons('已领取').map(({ disabled }) => disabled)).toEqual([true]);
  await client.show('WeekendSignFactory');
  client.tell('WEEKEND_SIGN_INFO', { articlelist: odd, opneday: [6] });
  expect(texts(cells()[0])).toContain('未签到');
});

test('the weekend calendar pays for each day and for both, and its grey button explains the gift', async () => {
  const sound = vi.spyOn(MusicPlayer, 'playSound');
  // One step here and one at the start of the loop lead to Saturday, so the week set up by
  // beforeEach has to begin two days before it.
  await client.nextDay();
  for (const _ of ['Saturday', 'Sunday']) {
    await client.nextDay();
    await client.show('WeekendSignFactory');
    expect(getTips(17)).toBe(true);
    await client.press(client.buttons('领取')[0]);
  }
  // Both days are claimed by now, so the first claim button is that of the gift for the whole
  // weekend.
  await client.press(client.buttons('领取')[0]);
  await client.settle();
  expect([client.buttons('已领取').length, getTips(17)]).toEqual([3, false]);
  // Forgets the sounds of the earlier presses, so that a click heard below comes from the grey
  // button.
  sound.mockClear();
  await client.press(client.buttons('已领取')[1]);
  expect([client.sees('TreasurePanel'), sound.mock.calls]).toEqual([true, expect.arrayContaining([['click']])]);
});

test('a newcomer’s gifts count days with a log-in, not calendar days', async () => {
  client.player.part('firstDays', () => ({ done: [] })).done = [];
  await client.nextDay();
  // The clock jumps four days at once, after one ordinary day. Five days have passed, but only
  // three gifts are ready, since the days in between had no log-in.
  client.servers.time += 4 * day;
  await client.settle();
  await client.show('NoviceLoginFactory');
  expect(latest('NOVICELOGIN_INFO')?.rewardlist.map(({ state }) => state)).toEqual([1, 1, 1, 0, 0, 0, 0]);
  for (const cell of [0, 1, 2]) await client.press(cells()[cell]);
  await client.settle();
  expect([client.timesSent('NOVICELOGIN_GET_REWARDS'), getTips(67)]).toEqual([3, false]);
});

test.each([
  ['NoviceLoginFactory', 'NOVICELOGIN_INFO', 'firstDays', { done: [] }, 7],
  ['MoreLoginFactory', 'LOGINGIFT_INFO', 'loginGifts', { days: 1, claimed: [] }, 14],
] as const)('%s has one gift for each day, from the first to the last', async (module, info, record, fresh, length) => {
  // Fills the existing record instead of replacing it, and clones the fresh values so that the
  // game cannot change the arrays in the table above.
  Object.assign(
    client.player.part(record, () => ({})),
    structuredClone(fresh),
  );
  for (let index = 0; index < length; index++) {
    await client.show(module);
    // Lists the places of all cells with a dot, so a dot that is missing, extra or on the wrong
    // day fails the test.
    expect(cells().flatMap((cell, place) => (hasDot(cell) ? [place] : []))).toEqual([index]);
    await client.press(cells()[index]);
    if (index < length - 1) await client.nextDay();
  }
  expect(latest(info)?.rewardlist.map(({ state }) => state)).toEqual(Array(length).fill(RewardState.claimed));
});

test('each slot of the vigil event opens by itself at its hour, and expires if it is not claimed', async () => {
  // Looks for a whole text, not a part of one, so 0:00 does not find the row of 20:00.
  const slot = (from: number) => findAll('StayingUpElement').find((row) => texts(row).includes(`${from}:00`))!;
  const waits = () => getTips(ActivityEnum.Activity_StayingUp);
  const midnight = periodStart(day, periodOf(day, client.servers.time) + 1);
  // Opens the window four seconds before the hour and lets five pass, so the slot has to change
  // while it is on show. For 12 that is from 11:59:56 to about 12:00:01. The result is what the
  // rows said before the hour.
  const watchUntil = async (time: number) => {
    client.servers.time = midnight + time * hour - 4000;
    await client.settle();
    await client.show('StayingUpFactory');
    const before = findAll('StayingUpElement').map((row) => texts(row));
    await client.pass(5000);
    await client.settle();
    return before;
  };
  const claim = async (from: number) => {
    expect(waits()).toBe(true);
    await client.press(findAll('领取', slot(from)).at(-1));
    await client.until('获得奖励');
    await client.settle();
    expect([texts(slot(from)), waits()]).toEqual([expect.arrayContaining(['已领取']), false]);
  };
  await watchUntil(1);
  await claim(0);
  for (const from of [12, 18, 20]) {
    expect(await watchUntil(from)).toContainEqual(expect.arrayContaining([`${from}:00`, '待领取']));
    await claim(from);
  }
  // The slot of 22:00 can still be claimed just before 23:00. Nobody claims it, so afterwards it
  // has neither a button nor a red dot.
  expect(await watchUntil(23)).toContainEqual(expect.arrayContaining(['22:00', '领取']));
  expect([findAll('Button', slot(22)), waits()]).toEqual([[], false]);
  // Hour 25 is one o'clock on the following day, when all five slots have begun again: one open
  // and four ahead.
  await watchUntil(25);
  expect([client.buttons('领取').length, client.buttons('待领取').length]).toEqual([1, 4]);
});

test('a returning player gets a present on each of three days and a last one for all three, none of them early', async () => {
  for (const days of [1, 2, 3]) {
    // Only the first call reports a long absence of 30 days; the later ones report a single day,
    // and the rewards must carry on.
    welcomeBack(context(), days === 1 ? 30 : 1);
    await client.show('RegressFactory');
    if (days < 3) expect(await client.sentBy(() => client.press(client.buttons('未领取')[0]))).toEqual([]);
    await client.press(client.buttons('领取')[0]);
    await client.nextDay();
  }
  // The three daily presents are gone, so this is the gift for all of them. Its id is 3, after the
  // indexes 0 to 2 of the days.
  await client.press(client.buttons('领取')[0]);
  expect([client.lastSent('REGRESSION_GET')?.id, client.buttons('已领取').length]).toEqual([3, 4]);
});

test('the vigil event’s buttons react in every state, and its countdown does not interrupt a press', async () => {
  const slot = (type: number, status: number) => ({ type, status, cdtime: 60_000, articlelist: [{ id: 1002102, num: 1 }] });
  await client.show('StayingUpFactory');
  // From top to bottom: over and claimed, over and unclaimed, open but not marked ready, and still
  // ahead.
  client.tell('STAYINGUP_INFO', { stayup: [slot(2, 2), slot(2, 0), slot(1, 0), slot(0, 0)] });
  const rows = findAll('StayingUpElement').sort((a, b) => a.y - b.y);
  const press = (index: number) => client.sentBy(() => client.press(findAll('Button', rows[index])[0]));
  const before = client.count('已领取');
  // A claimed slot sends nothing but adds a message, hence one more such text on the screen; the
  // expired one has no button at all.
  expect([await press(0), client.count('已领取') > before, findAll('Button', rows[1])]).toEqual([[], true, []]);
  expect(await press(3)).toEqual([]);
  await client.until('待开启', 3000);
  expect(await press(2)).toEqual(['STAYINGUP_GETREWARD', 'STAYINGUP_INFO']);

  await client.show('StayingUpFactory');
  client.tell('STAYINGUP_INFO', { stayup: [slot(1, 1)] });
  const { x, y } = middleOf(findAll('PackageGrid', findAll('StayingUpElement')[0])[0]);
  pointer.down(x, y);
  // Holds the pointer for more than a second, long enough for the countdown to tick. If the tick
  // rebuilt the rows, the pressed item would be gone and its panel would not open.
  await client.pass(1100);
  pointer.up(x, y);
  await client.until('TreasurePanel', 1000);
});

test('the wide last cell of the login gifts shows its day like the others', () => {
  const cell = new MoreLoginLastElement(new Node(null), { title: 'Last', item: { id: Currency.gold, num: 9 } });
  expect([cell.width, cell.height, texts(cell).sort()]).toEqual([200, 160, ['Last', '×9']]);
});

test('the hall’s button for the login gifts shows which gift comes next', () => {
  const gifts = (day: number, claimed: number[]) => {
    // Claimed holds day numbers from 1. Every other gift gets state 0, even one whose day has been
    // reached.
    const rewardlist = Array.from({ length: 14 }, (_, index) => ({ id: index + 1, state: claimed.includes(index + 1) ? 2 : 0 }));
    moreLogin.setInfo(create('LoginGiftMain', { rewardlist, day }));
    return [moreLogin.getshowHintPicIndex(), moreLogin.nextGift()?.hint];
  };
  expect(gifts(1, [])).toEqual([2, '次日领取']);
  // Day 2 is claimed, so 7 is the next major day, and 7 - 3 leaves four days to wait.
  expect(gifts(3, [1, 2])).toEqual([7, '4天后领取']);
  expect(gifts(14, [2, 7, 11, 14])).toEqual([14, '已领取']);
  // The menu stays although the four major gifts are claimed, because ten others are not.
  expect(moreLogin.canShowMenu()).toBe(true);
});
